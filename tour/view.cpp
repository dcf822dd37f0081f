/*
 * Writes down what is visible as a sorted multiset of lines, each a path with its text or sprite
 * name, and tells two such sets apart. Clocks are blanked out before a line is stored, so a
 * countdown that runs on makes no difference.
 */
#include "tour/view.h"

#include <regex>

#include "base/text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "tour/player.h"
#include "tour/stage.h"

namespace tour {

View Seen(std::string_view words) {
  // Takes a whole run of numbers with clock signs between them: 12:05:33 becomes one …, while a
  // lone 12 stays and is compared.
  static const std::regex clock(R"(\d+( ?(:|时|分) ?\d+)+)");
  static const std::regex changing(
      "^Panel_(MiniMap|Notice|Floating)|Widget_(DeviceInfoBar|Hud_Target|WorldBoss)|Label_Toast|ListItem_(FrontChatMsg|"
      "ChatText)|^Panel_ChatAbove/.*/empty|"
      "^Panel_Arena/(ModelRoot|.*MyRankValue)");
  View view;
  for (auto& widget : UiRoot::Current()->object->AllBelow<Widget>()) {
    if (!widget->IsActive() || widget->FinalAlpha() == 0) continue;
    const std::string path = PathTo(*widget->object);
    const auto* label = dynamic_cast<Label*>(widget.Get());
    const bool counts = label && !words.empty() && label->Text().find(words) != std::string::npos;
    // A label with `words` in it passes even outside the panels or on the list of changing things,
    // but its clocks are blanked all the same.
    if (!counts && (!path.starts_with("Panel_") || std::regex_search(path, changing))) continue;
    if (label) view.insert(path + " " + std::regex_replace(Replace(label->Text(), "\n", " "), clock, "…"));
    else if (auto* sprite = dynamic_cast<Sprite*>(widget.Get())) view.insert(path + " " + sprite->SpriteName());
    else view.insert(path);
  }
  return view;
}

void ExpectSameView(const std::string& sight, const View& before, const View& now) {
  constexpr std::size_t MostTold = 6;
  // set_difference needs sorted input, which a multiset gives, and it minds how often a line
  // occurs: three times here and twice there is told once.
  const auto tell = [&](const char* what, const View& one, const View& other) {
    std::vector<std::string> only;
    std::ranges::set_difference(one, other, std::back_inserter(only));
    only.resize(std::min(only.size(), MostTold));
    if (!only.empty()) Mistake(sight + what + Join(only, ", "));
  };
  tell(" also shows ", now, before);
  tell(" lacks ", before, now);
  if (now != before) Picture(sight, 0);
}

}  // namespace tour
