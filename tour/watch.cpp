// What is a mistake at any moment of any chapter, and what the tour counts on its way.
#include <regex>

#include "base/format.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "tour/hero.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/rough/ways.h"
#include "tour/stage.h"

namespace tour {
namespace {

struct SlowFrame {
  double seconds = 0;
  std::string what;
};
auto& g_shown = *new std::set<std::string>;
auto& g_withinReach = *new std::map<std::string, double>;  // screens, and since when
auto& g_slowest = *new std::map<std::string, SlowFrame>;   // of each step

// "BagFull", "MESSAGE_YES", "Pray failed", a text with a "{0}" that nothing has filled, or with the "%M01" of a picture
// that isn't there.
bool IsKey(const std::string& text) {
  static const std::regex name("[A-Za-z][A-Za-z0-9]*(_[A-Za-z0-9]+)+|([A-Z][a-z]+){2,}[0-9]*");
  static const std::regex english("[A-Za-z']{2,}( [A-Za-z']{2,})+[.!]*");
  if (text.find("{0") != text.npos) return text.find(kTypedBraces) == text.npos;
  if (text.find("%M") != text.npos || std::regex_match(text, english)) return true;
  if (text.empty() || text.front() < 'A' || text.front() > 'z') return false;
  const std::string meant = TEXT::HasLABEL(text) ? TEXT::LABEL(text) : TEXT::MESSAGE(text);
  return meant.empty() ? std::regex_match(text, name) : meant != text;
}

// A screen may fade in, and more slowly while a victory is shown in slow motion. One that stays invisible takes the
// touches all the same, or fails to say what it was opened for.
void LookForUnseenScreens() {
  constexpr float Longest = 1;
  static auto& unseen = *new std::map<std::string, double>;  // since when
  std::map<std::string, double> still;
  for (const DrawPanel* panel : DrawPanel::InOrder()) {
    const std::string name(panel->object->name);
    if (!name.starts_with("Panel_") || panel->FinalAlpha() > 0.01f) continue;
    const auto before = unseen.find(name);
    still[name] = before == unseen.end() ? Time::Now() : before->second;
    if (Time::Now() - still[name] > Longest) Fault(name + " is open, and stays invisible");
  }
  unseen = std::move(still);
}

}  // namespace

void LookAtWidgets() {
  if (!UiRoot::Current()) return;
  for (auto& widget : UiRoot::Current()->object->AllBelow<Widget>()) {
    if (!widget->IsActive() || widget->FinalAlpha() < 0.05f) continue;
    if (auto* sprite = dynamic_cast<Sprite*>(widget.Get())) {
      const std::string& name = sprite->SpriteName();
      if (!name.empty() && name != "none" && !sprite->Picture())
        Fault("there is no sprite \"" + name + "\" for " + PathTo(*sprite->object));
    } else if (auto* label = dynamic_cast<Label*>(widget.Get())) {
      if (IsKey(label->Text()) && !label->object->GetAbove<Input>())
        Fault(PathTo(*label->object) + " shows \"" + label->Text() + "\" instead of a text");
    }
  }
}

void Watch(double frameSeconds) {
  constexpr int FramesBetweenLooks = 10;
  std::string opened;
  for (const std::string& screen : OpenScreens()) {
    if (g_shown.insert(screen).second) opened += " " + screen;
    if (!g_withinReach.contains(screen) && CanTouch(screen)) g_withinReach[screen] = TheStage().clock.seconds;
  }
  if (SlowFrame& slowest = g_slowest[TheStage().step]; frameSeconds > slowest.seconds)
    slowest = {frameSeconds, opened.empty() ? "" : ", opening" + opened};
  if (!IsOrdinaryTour()) return;
  LookForUnseenScreens();
  WatchFirstSights();
  WatchRedDots();
  WatchHero();
  if (Time::FrameCount() % FramesBetweenLooks == 0) LookAtWidgets();
}

void EndWatch() {
  const Report report(TheStage().folder);
  for (const std::string& screen : g_shown) report.Add("shown", screen);
  for (const auto& [screen, seconds] : g_withinReach) Ways::Note(report, screen, seconds);
  for (const auto& [step, frame] : g_slowest)
    report.Add("slow", Format("{0} ms  {1}: {2}{3}", std::lround(frame.seconds * 1000),
                              TheStage().folder.filename().string(), step, frame.what));
}

}  // namespace tour
