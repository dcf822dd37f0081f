// One chapter, in this process.
#include "actors/actor.h"
#include "base/date_time.h"
#include "base/format.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/widgets/ui_root.h"
#include "player/player.h"
#include "practice/clock.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/stage.h"

namespace tour {
namespace {

// One list for each T, made at first use, so a static object in another file can register before
// main whatever the order of initialization. The list is never destroyed. It holds bare pointers
// to what registered, so that must stay where it is.
template <class T>
std::vector<T*>& Registered() {
  static auto& all = *new std::vector<T*>;
  return all;
}

// The clocks never go back.
void GoOnTo(std::string_view moment) {
  const DateTime now = DateTime::Now();
  DateTime then = practice::ParseMoment(moment);
  // A moment less than a day behind is read again from tomorrow's date: at 22:00, a moment that
  // came out as today's 08:00 means ten hours on, not fourteen back.
  if (then < now && now - then < TimeSpan::FromDays(1)) then = practice::ParseMoment(moment, now.Date().AddDays(1));
  TheStage().clock.unixTicks += (then - now).ticks;
}

void TellWhereItIsLost(const std::string& why) {
  Stage& stage = TheStage();
  const auto hero = PLAYER::CurrentActor();
  if (hero) LogInfo(Format("lost at {0}, {1} in state {2}", hero->Pos().x, hero->Pos().y, hero->CurState()));
  Mistake("LOST: " + why + ". Open: " + Join(OpenScreens(), " ") + ". See lost.txt");
  std::ofstream(stage.folder / "lost.txt", std::ios::app) << "--- What could be tapped at \"" << stage.step << "\":\n"
                                                          << AllThatCanBeTapped();
  Picture("lost at " + stage.step, 0);
}

// The books are compared inside the try, so an exception from there also makes the step a lost
// one. What isn't a std::exception goes through to the caller.
bool Try(const std::string& name, const std::function<void()>& walk) {
  BeginStep(name);
  try {
    walk();
    CompareBooks();
    return true;
  } catch (const std::exception& e) {
    if (IsOrdinaryTour()) Guarded("the place where the player is lost", [&] { TellWhereItIsLost(e.what()); });
    return false;
  }
}

// However a chapter ends, the player must be able to play on.
void CheckTheEnd() {
  if (IsQuitting()) return;
  Expect("the wait sign is gone", [] { return !Sees("Panel_Wait"); });
  Expect("time runs as usual", [] { return Time::Scale() == 1; });
  Expect("the touches are free, or the guide has them", [] {
    return EventCamera::All().front()->eventMask & 1 << Layer::UI || CanTap("Panel_GuideMask/Sprite_Skip");
  });
}

// When the player is lost twice in a row, the rest can't be found either: false.
bool WalkCarefully(const Chapter& chapter, int from, int to) {
  // Two losses count only in a row: lost at steps 3 and 5 with 4 done, the walk goes on; lost at 3
  // and 4, it stops. A player who can't even enter ends the chapter at once.
  constexpr int MostLost = 2;
  int lost = 0;
  if (chapter.setting.player != Nobody && !Try(TheStage().step, [&] { Enter(from > 0); })) return false;
  for (int next = from; next < to && lost < MostLost; ++next) {
    // What the lost step left open would stand in the way of the next. Whether the clearing
    // succeeds doesn't change the count.
    if (lost > 0) Try("a clear screen", CloseScreens);
    lost = Try(chapter.steps[next].name, chapter.steps[next].walk) ? 0 : lost + 1;
  }
  // After a loss in the last step the end isn't checked, but the result is still true, as one loss
  // is below the limit.
  if (lost == 0) Try("the end", CheckTheEnd);
  return lost < MostLost;
}

void DrawCharacter(Setting& setting, std::string_view chapter, const Options& options) {
  // The same seed and chapter name give the same character each time. With seed 1, a chapter "ab"
  // would make 1 * 31 + 97 = 128, then 128 * 31 + 98 = 4066. A visit takes the default seed,
  // whatever the options say.
  std::uint64_t key = static_cast<std::uint64_t>(options.visit.empty() ? options.seed : Options().seed);
  for (const char letter : chapter) key = key * 31 + static_cast<unsigned char>(letter);
  base::RandomSource chance(key);
  // Both are drawn even when the setting fixes one, so fixing the line doesn't change which sex
  // comes out.
  const auto line = static_cast<Line>(chance.Index(0, Lines));
  const auto sex = static_cast<Sex>(chance.Index(0, Sexes));
  if (setting.line == AnyLine) setting.line = line;
  if (setting.sex == AnySex) setting.sex = sex;
}

}  // namespace

void BeginStep(const std::string& name) {
  LetGoOfStick();  // if the player got lost with it
  TheStage().step = name;
  Report(TheStage().folder).Add("step", name);
  LogInfo("step: " + name);
}

Chapter::Chapter(const char* n, Setting s, std::vector<Step> all) : name(n), setting(s), steps(std::move(all)) {
  Registered<Chapter>().push_back(this);
}
const std::vector<Chapter*>& Chapter::All() { return Registered<Chapter>(); }

NoWayTo::NoWayTo(const char* p, void (*o)()) : panel(p), open(o) { Registered<NoWayTo>().push_back(this); }
const std::vector<NoWayTo*>& NoWayTo::All() { return Registered<NoWayTo>(); }

// Plays up to the next step without a walk, and returns the index after it as the `from` of the
// next call, or 0 when there is nothing to go on with. If step 2 of five has no walk, Walk from 0
// plays 0 and 1 and returns 3; the call with 3 starts at the moment of step 2.
int Walk(const Chapter& chapter, int from, const Options& options) {
  Stage& stage = TheStage();
  stage.options = options;
  stage.isRough = options.rough != Rough::No && options.visit.empty();
  stage.setting = chapter.setting;
  DrawCharacter(stage.setting, chapter.name, options);
  if (options.width > 0) std::tie(stage.setting.width, stage.setting.height) = std::pair(options.width, options.height);
  if (options.notch > 0) stage.setting.notch = options.notch;
  stage.folder = options.folder / chapter.name;
  stage.step = "the way in";
  const Report report(stage.folder);
  Clock::Use(&stage.clock);
  // The saved ticks go back in before GoOnTo adds to them; the other way round they would
  // overwrite its jump. The picture count goes on too, instead of starting anew.
  if (from > 0) {
    stage.clock.unixTicks = std::stoll(report.Last("clock"));
    stage.pictures = std::stoi(report.Last("pictures"));
  }
  if (const char* at = from > 0 ? chapter.steps[from - 1].at : chapter.setting.at) GoOnTo(at);
  if (!Begin()) return 0;

  int to = from;
  while (to < std::ssize(chapter.steps) && chapter.steps[to].walk) ++to;
  bool goesOn = false;
  try {
    // When Arrived cuts this short, `goesOn` stays false, so Walk returns 0 after the visit.
    goesOn = IsRough() ? WalkRoughly(chapter, from, to) : WalkCarefully(chapter, from, to);
  } catch (const Arrived&) { PayAVisit(options.visit); }
  EndWatch();
  End();
  // The clock and the picture count are what the next call reads back when its `from` is above 0.
  report.Add("clock", std::to_string(stage.clock.unixTicks));
  report.Add("pictures", std::to_string(stage.pictures));
  report.Add("played", std::to_string(stage.clock.seconds));
  return goesOn && to < std::ssize(chapter.steps) ? to + 1 : 0;
}

}  // namespace tour
