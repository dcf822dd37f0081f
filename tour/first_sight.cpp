// A screen is filled before anybody sees it. Otherwise it shows for a moment what its template holds: somebody's gold,
// or a card without a word.
#include "base/format.h"
#include "engine/platform/resource.h"
#include "engine/templates/template_index.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tour/stage.h"

namespace tour {
namespace {

std::string Content(const Widget& widget) {
  if (auto* label = dynamic_cast<const Label*>(&widget)) return label->Text();
  auto* sprite = dynamic_cast<const Sprite*>(&widget);
  return sprite ? sprite->SpriteName() : "";
}
bool IsSeen(const Widget& widget) { return widget.IsActive() && widget.FinalAlpha() > 0.05f; }

// What a screen has shown in its first picture.
struct FirstSight {
  Ref<Object> screen;
  std::vector<std::pair<Ref<Widget>, std::string>> contents;

  explicit FirstSight(const Ref<Object>& screen) : screen(screen) {
    for (auto& widget : screen->AllBelow<Widget>())
      if (IsSeen(*widget)) contents.emplace_back(widget, Content(*widget));
  }
  bool IsFromTemplate(const std::string& content) const {
    std::string text;
    for (const std::string& path : TemplatesNamed(NameOf(*screen)))
      if (Resource::Read(path + ".xml", text))
        for (const char* attribute : {" text", " title", " sprite"})  // samples are for previews only
          if (text.find(Format("{0}=\"{1}\"", attribute, content)) != text.npos) return true;
    return false;
  }
  void CompareWithTheNext() const {
    constexpr int Few = 2;  // texts that may come by themselves
    int late = 0;           // where news moves the things in a list along, as many texts go as come
    for (auto& [widget, content] : contents) {
      if (!widget || !IsSeen(*widget) || Content(*widget) == content) continue;
      if (Content(*widget).empty()) --late;
      if (content.empty()) ++late;
      else if (IsFromTemplate(content))
        Fault(Format("{0} shows \"{1}\" before it is filled", PathTo(*widget->object), content));
    }
    if (late > Few) Fault(NameOf(*screen) + " is seen before its texts are there");
  }
};

// Behind the loading screen, and in the dark around it, all may come as it likes.
bool IsCurtainDown() {
  return std::ranges::any_of(OpenScreens(), [](auto& name) { return name == "Panel_Loading" || name == "Panel_Fade"; });
}

}  // namespace

void WatchFirstSights() {
  static auto& before = *new std::vector<Ref<Object>>;
  static auto& sights = *new std::vector<FirstSight>;
  for (auto& sight : sights)
    if (sight.screen) sight.CompareWithTheNext();
  sights.clear();
  std::vector<Ref<Object>> open;
  for (const DrawPanel* panel : DrawPanel::InOrder())
    if (panel->object->name.starts_with("Panel_")) open.push_back(panel->object);
  if (!IsCurtainDown())
    for (auto& screen : open)
      if (!std::ranges::count(before, screen)) sights.emplace_back(screen);
  before = std::move(open);
}

}  // namespace tour
