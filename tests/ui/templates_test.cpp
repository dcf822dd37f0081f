// Every template of the game builds, and every screen, row and widget finds in its template what its code looks for.
#include <regex>

#include "base/log.h"
#include "base/text.h"
#include "engine/controls/button.h"
#include "engine/controls/input_field.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/platform/resource.h"
#include "engine/templates/template.h"
#include "engine/templates/template_source.h"
#include "project_folder.h"
#include "ui/ui_label.h"
#include "world.h"

namespace {
std::string g_errors;
void Note(LogLevel level, std::string_view line) {
  if (level == LogLevel::Error) g_errors += std::string(line) + "\n";
}
struct All : World {
  All() {
    PrepareScreens();
    AddLogSink(Note);
    SetConsoleLog(false);
  }
};
// What a screen says of a name that its template lacks; effects and tables have their own tests.
std::string Missing() {
  std::string missing;
  for (auto& line : Split(std::exchange(g_errors, ""), "\n"))
    if (line.find(" has no ") != line.npos) missing += line + "\n";
  return missing;
}

// What the widgets of a screen call by name, and nothing above them has.
std::string Unbound(Ptr<Object> screen) {
  std::string unbound;
  auto check = [&](Component& widget, const std::string& operation) {
    bool found = operation.empty();
    for (auto o = widget.object; o && !found; o = o->Parent())
      for (auto& c : o->Components()) found |= c->Type() && c->Type()->Operation(operation);
    if (!found) unbound += widget.object->name + " calls " + operation + "\n";
  };
  for (auto& button : screen->AllBelow<Button>(true)) check(*button, button->clickOperation);
  for (auto& toggle : screen->AllBelow<Toggle>(true)) check(*toggle, toggle->changeOperation);
  for (auto& field : screen->AllBelow<Input>(true)) check(*field, field->changeOperation);
  return unbound;
}

// Buttons and toggles that make no sound when they are tapped. A shade is none, though a tap there closes its window.
std::string Silent(Ptr<Object> screen) {
  std::string silent;
  auto check = [&](const Object& widget) {
    bool isHeard = false;
    for (auto& c : widget.Components())
      isHeard |= c->Type() && (c->Type()->name == "ClickSound" || c->Type()->name == "Shade");
    if (!isHeard) silent += widget.name + " ";
  };
  for (auto& button : screen->AllBelow<Button>(true)) check(*button->object);
  for (auto& toggle : screen->AllBelow<Toggle>(true)) check(*toggle->object);
  return silent;
}

// The captions that stay empty, since their key has no text.
std::string Wordless(Ptr<Object> screen) {
  static const std::string texts = [] {
    std::ifstream table(ProjectFolder() + "/content/XML/Client/String_UILabel.xml");
    return std::string(std::istreambuf_iterator<char>(table), {});
  }();
  std::string wordless;
  for (auto& caption : screen->AllBelow<UI_Label>(true))
    if (texts.find("name=\"" + caption->key + "\"") == texts.npos) wordless += caption->key + " ";
  return wordless;
}
}  // namespace

TEST(Templates, AllOfThemBuild) {
  All world;
  for (auto& file : Resource::Files("UI")) {
    if (!file.ends_with(".xml") || IsPart(file)) continue;
    TemplateOf(file.substr(0, file.size() - 4));
  }
  EXPECT_EQ(g_errors, "");
}

TEST(Templates, ScreensFindTheirParts) {
  All world;
  std::map<std::string, std::string> paths;  // class → template
  for (auto& file : Resource::Files("UI"))
    if (file.ends_with(".xml") && !IsPart(file))
      paths[file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 5)] = file.substr(0, file.size() - 4);
  auto parent = world.NewObject("parent");
  for (auto& [name, path] : paths) {
    if (!ComponentType::Find(name)) continue;
    auto made = OBJ::CreateObject(path, parent, false);
    EXPECT_EQ(Missing(), "") << name;
    if (name.starts_with("Panel_")) EXPECT_EQ(Unbound(made), "") << name;
    EXPECT_EQ(Silent(made), "") << name;
    EXPECT_EQ(Wordless(made), "") << name;
    engine::Destroy(made);
    world.Frame();
  }
}

// The compiler checks the names of classes, but not those in strings and tables.
TEST(Templates, ScreensThatAreNamedExist) {
  All world;
  const std::regex screen(R"re("(Panel_\w+)")re"), noScreen(R"(^\s*//|Child|Find\(|starts_with)");
  int named = 0;
  for (const char* folder : {"/src", "/content/XML"})
    for (auto& file : std::filesystem::recursive_directory_iterator(ProjectFolder() + folder)) {
      if (!file.is_regular_file() || file.path().extension() == ".md") continue;
      std::ifstream text(file.path());
      for (std::string line; std::getline(text, line);) {
        if (line.find("\"Panel_") == line.npos || std::regex_search(line, noScreen)) continue;
        for (std::sregex_iterator at(line.begin(), line.end(), screen), end; at != end; ++at, ++named)
          EXPECT_TRUE(ComponentType::Find(at->str(1)) && UI::HasPanel(at->str(1))) << at->str(1) << " in " << file;
      }
    }
  EXPECT_GT(named, 0);
}
