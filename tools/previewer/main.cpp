// Draws templates alone, off screen, with sample data, and names what looks wrong:
//   previewer FOLDER Panel_ShopSystem ListItem_Shop …
#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "findings.h"
#include "states.h"
#include "ui/icons.h"
#include "ui/ui.h"

namespace {
// "Panel_ShopSystem", "ListItem_Shop" or a whole path.
std::string PathOf(const std::string& name) {
  // A name with a slash counts as a path already and isn't looked up.
  if (name.find('/') != name.npos) return name;
  // The slash before the name keeps "Item_Shop" from matching "ListItem_Shop.xml". The first match
  // wins and loses the four characters of ".xml"; a name without a match goes back unchanged.
  for (auto& file : Resource::Files("UI"))
    if (file.ends_with("/" + name + ".xml")) return file.substr(0, file.size() - 4);
  return name;
}

// Each table is read when it is first needed.
void LoadTables() {
  // Client and server files of the same table are both parsed, the client's first. A file that
  // can't be read is passed over without a message.
  DataListManager::inst.CustomParseXml = [](const std::string& table) {
    for (auto folder : {"XML/Client/", "XML/Server/"}) {
      std::string file = folder + table + ".xml", text;
      if (Resource::Read(file, text)) DataListManager::inst.Parse(file, std::move(text));
    }
  };
  TEXT::missingReadAsKeys = true;
  Guarded("texts", [] { TEXT::BindTable(); });
}

// The screens whose template is still to be made.
int ListMissing() {
  // Bare file names without their folders, to compare with the type names below.
  std::set<std::string> files;
  for (auto& file : Resource::Files("UI")) files.insert(file.substr(file.rfind('/') + 1));
  for (auto& name : ComponentType::Names()) {
    // Whether a type is an IPanel shows only on an instance, so one is made of each and freed at
    // the end of its turn.
    std::unique_ptr<Component> sample(ComponentType::Find(name)->make());
    const bool isScreen = name.starts_with("Panel_") && dynamic_cast<IPanel*>(sample.get());
    if (isScreen && !files.contains(name + ".xml")) std::printf("%s\n", name.c_str());
  }
  return 0;
}

// Without records, a screen would show the notes for empty lists over its sample rows.
void HideEmptyNotes(const Object& root) {
  // A grid without children keeps its note, as there the note is true.
  for (auto& grid : root.AllBelow<Grid>())
    if (auto list = grid->object->Parent(); list && grid->object->ChildCount() > 0)
      if (auto note = list->Find("empty")) note->SetActive(false);
}

// Returns 1 if the object has gone or has findings, otherwise 0. The Ref is tested after the
// frames, because a notice may remove itself while they run.
int Show(Ref<Object> made, const std::string& name, const std::string& folder) {
  // Fifteen undrawn frames are half a second; a single drawn one then makes the picture.
  Window::drawing = false;  // until its motion has ended
  for (int i = 0; i < 15; ++i) RunFrame(1.0 / 30);
  if (made) HideEmptyNotes(*made);
  Window::drawing = true;
  Window::Frame(1.0 / 30);
  std::string file = folder + "/" + name.substr(name.rfind('/') + 1) + ".png";
  Window::SavePicture(file);
  std::printf("%s\n", file.c_str());
  if (!made) {
    std::printf("  it ended by itself\n");
    return 1;
  }
  auto findings = Findings(*made);
  for (auto& finding : findings) std::printf("  %s\n", finding.c_str());
  // Destroyed only after Findings has read it; the frame that follows clears it away before the
  // next name is drawn.
  engine::Destroy(made);
  Window::Frame(1.0 / 30);
  return !findings.empty();
}

// A state goes before a template of the same name. With four children on the root beforehand,
// Child(4) is the first that the state added; if it added none, Show gets null and reports that.
int Draw(const std::string& name, const std::string& folder) {
  if (State state = FindState(name)) {
    int before = UI::GetRoot()->ChildCount();
    state();
    return Show(UI::GetRoot()->ChildCount() > before ? UI::GetRoot()->Child(before) : nullptr, name, folder);
  }
  std::string path = PathOf(name);
  Ref<Object> made = OBJ::CreateObject(path, UI::GetRoot(), false);
  if (!made) return 1;
  try {
    if (auto panel = made->Get<IPanel>()) panel->SetVisible(true);
  } catch (const MissingValue&) {  // it needs a player, and keeps its samples
  }
  // Drops the position from the template, so that it is drawn at the root's origin.
  made->SetLocalPosition({});
  return Show(made, name, folder);
}
}  // namespace

// Exits with 2 when called without arguments, and with 1 when the window can't open, a drawing had
// findings or an error was logged. A folder alone lists the missing screens and opens no window.
int main(int argc, char** argv) {
  if (argc < 2) {
    std::printf("previewer FOLDER [1024x768] TEMPLATE …\n");
    return 2;
  }
  std::string folder = argv[1];
  Resource::AddShippedContent();
  if (argc == 2) return ListMissing();
  ShowSamples(true);
  int width = 1280, height = 720;
  // "1024x768" yields both numbers, so the names start at argv[3]. A template name yields none,
  // which leaves 1280x720 and starts at argv[2].
  const int first = std::sscanf(argv[2], "%dx%d", &width, &height) == 2 ? 3 : 2;
  if (!Window::Open({.width = width, .height = height, .offScreen = true})) return 1;
  LoadTables();
  UI::MakeRoot();
  UI::InitScene();
  UI::LoadItemIconAtlas();
  Files::MakeFolder(folder);
  int wrong = 0;
  // The |= calls Draw for every name, even after one has gone wrong.
  for (int i = first; i < argc; ++i) wrong |= Draw(argv[i], folder);
  Window::Close();
  return wrong || LoggedErrors() > 0;
}
