// Pictures of the screen, and the mistakes that can be seen in them.
#include "base/format.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/core/scene.h"
#include "engine/platform/window.h"
#include "tools/previewer/findings.h"
#include "tour/rough/rough.h"
#include "tour/stage.h"
#include "ui/panel.h"

namespace tour {
namespace {

// One colour almost everywhere is no screen, unless it is the ground of a text.
bool IsEmpty(const Texture& picture) {
  std::map<int, int> colours;
  int all = 0;
  for (int x = 8; x < picture.Width(); x += 16)
    for (int y = 8; y < picture.Height(); y += 16, ++all) {
      const Color c = picture.Pixel(x, y);
      const auto part = [](float v) { return static_cast<int>(v * 31); };
      ++colours[part(c.r) << 10 | part(c.g) << 5 | part(c.b)];
    }
  return std::ranges::any_of(colours, [&](auto& colour) { return colour.second > all * 97 / 100; });
}

std::set<std::string> LookOver() {
  std::set<std::string> all;
  for (auto& panel : Scene::Root().AllBelow<IPanel>())
    if (panel->IsVisible())
      for (auto& finding : Findings(*panel->object))
        if (finding.find("Widget_MessageLine") == finding.npos)  // these rise over each other, and are gone
          all.insert(NameOf(*panel->object) + ": " + finding);
  return all;
}

void Photograph(const std::string& name, int number) {
  Window::drawing = true;
  Frame();
  Window::drawing = false;
  const auto picture = Window::Picture();
  const std::string file = Format("{0:D2}_{1}.png", number, Replace(Replace(name, " ", "_"), "/", "_"));
  std::ofstream(TheStage().folder / file, std::ios::binary) << picture->ToPng();
  if (IsEmpty(*picture) && (OpenScreens().empty() || TextOf(OpenScreens().back()).empty()))
    Mistake("\"" + name + "\" is an empty screen");
}

// What moves may pass over something else: only what stays so is a mistake.
void TellMistakes(const std::string& where) {
  static auto& known = *new std::set<std::string>;
  auto seen = LookOver();
  std::erase_if(seen, [&](auto& finding) { return known.contains(finding); });
  if (seen.empty()) return;
  Wait(0.7f);
  for (const auto& finding : LookOver())
    if (seen.contains(finding) && known.insert(finding).second) Mistake(finding + ", in \"" + where + "\"");
}

// Nothing is drawn for it: that would cost more than all the rest.
void LookInOtherShapes(const std::string& name) {
  const int width = Screen::Width(), height = Screen::Height();
  constexpr std::pair<int, int> shapes[] = {{1024, 768}, {1680, 720}};
  for (const auto& [w, h] : shapes) {
    ResizeWindow(w, h);
    Wait(kFrame);  // what follows an edge does so in the second frame
    TellMistakes(Format("{0} at {1}x{2}", name, w, h));
  }
  ResizeWindow(width, height);
  Wait(kFrame);
}

}  // namespace

void Picture(std::string_view title, float after) {
  const std::string name(title);
  const Options& options = TheStage().options;
  const int number = ++TheStage().pictures;
  Wait(after);
  LogInfo("picture: " + name);
  if (!IsOrdinaryTour()) {
    if (options.fine) Photograph(name, number);
    else Frame();
    if (IsRough() && !name.starts_with("lost")) Disturb();
    return;
  }
  if (name.starts_with("lost") || (options.pictures && name.find(options.only) != name.npos)) Photograph(name, number);
  else Frame();  // the game goes the same way

  TellMistakes(name);
  LookInOtherShapes(name);
}

}  // namespace tour
