/*
 * Collects what has changed as bits in s_raised and turns it into lit or unlit nodes in UIRed. Run
 * wakes twice a second and calls Pass, which takes the bits, runs the checks in kChecks whose mask
 * shares one of them, and then lets ShowRedMarks bring the changed nodes to the widgets. Raise
 * works even before Init, but the nodes have to exist before a pass, so Init makes them before it
 * starts the routine.
 */
#include "notify/red_event_manager.h"

#include <cstdint>

#include "actors/actor.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/date_time.h"
#include "base/log.h"
#include "notify/red_checks.h"
#include "notify/red_nodes.h"
#include "player/player.h"

namespace {

using Events = std::uint64_t;  // a bit for each
static_assert(static_cast<int>(RedEvent::Count) <= std::numeric_limits<Events>::digits);
template <class... E>
constexpr Events On(E... events) {
  return (... | (Events{1} << static_cast<int>(events)));
}
// Sets the bits from first to last, both included: for bits 2 and 4 it gives 32 - 4 = 28, which is
// bits 2, 3 and 4. It depends on the order of EventType, so a member put between the two joins the
// range.
constexpr Events FromTo(RedEvent first, RedEvent last) { return (On(last) << 1) - On(first); }

using enum RedEvent;
struct Check {
  Events events;
  void (*run)();
  const char* name;
};
#define CHECK(name, ...) \
  { __VA_ARGS__, RedChecks::name, "red dots: " #name }
constexpr Check kChecks[] = {
    CHECK(Equipment, On(Gold, Card, Level)),
    CHECK(Skills, On(Gold, Card, Level, SkillLevel)),
    CHECK(Pets, On(Gold, Card, Level, PetUpdate, Time)),
    CHECK(CampCharge, On(Charge, Card)),
    CHECK(DungeonBox, On(DungeonUpdate)),
    CHECK(ActivityBox, On(RedEvent::ActivityBox)),
    CHECK(Quests, On(CampDaily)),
    CHECK(Welfare, FromTo(Welfare7Day, WelfareOnLine) | On(Time)),
    CHECK(Holiday, On(Card, Christmas7Day, ChristmasExchange, ChristmasMount, HolidayLimitTimePet)),
    CHECK(Friends, On(Friend)),
    CHECK(FamilyApplications, On(Apply)),
    CHECK(VIPGifts, On(VIPChanage)),
    CHECK(RechargeGifts, FromTo(Gift1, GiftNew13) | On(Time)),
    CHECK(Stronger, On(RedEvent::Stronger)),
    CHECK(LuckyDraw, On(Recharge)),
    CHECK(DiamondLuckyDraw, On(Diamond, Time)),
    CHECK(Shop, On(RedEvent::Shop, Time)),
    CHECK(Mounts, On(Gold, Card, Level, Mount)),
    CHECK(FamilyDungeon, On(FamilyDungeonRefresh)),
};
#undef CHECK

constexpr double kDelta = 0.5, kTimeDelta = 3;  // seconds between two passes, and at least between two Time events
Events s_raised = 0;
bool s_quit = false;
DateTime s_lastTime;

// A fault that comes back with every pass is logged once.
bool Try(const char* name, void (*run)()) {
  try {
    run();
    return true;
  } catch (const std::exception& e) {
    LogOnce(LogLevel::Error, std::string(name) + ": " + e.what());
    return false;
  }
}

Routine Run() {
  while (true) {
    co_await Seconds(kDelta);
    if (s_quit) co_return;
    RedEventManager::Pass();
  }
}

void RaiseTime() {
  const DateTime now = RefreshTimer::GetSyncTime();
  if ((now - s_lastTime).TotalSeconds() <= kTimeDelta) return;
  RedEventManager::Raise(Time);
  s_lastTime = now;
}

}  // namespace

OrderedMap<std::string, UIRedInfo> RedEventManager::UIRed;

bool UIRedInfo::Any() const {
  for (auto& [name, on] : Condition)
    if (on) return true;
  return false;
}

void RedEventManager::Raise(EventType type) { s_raised |= On(type); }
bool RedEventManager::IsRaised(EventType type) { return s_raised & On(type); }
void RedEventManager::SetQuit(bool quit) { s_quit = quit; }

OrderedMap<std::string, UIRedInfo> RedEventManager::Afresh() {
  // The checks write straight into UIRed, so the shown nodes are copied first, Done flags
  // included, and put back at the end.
  auto shown = UIRed;
  for (auto& check : kChecks)  // applications light their dots on arrival; a later check no longer finds them
    if (check.run != RedChecks::FamilyApplications) Try(check.name, check.run);
  return std::exchange(UIRed, std::move(shown));
}

void RedEventManager::Init() {
  UIRed = MakeRedNodes();
  s_quit = false;
  // Another call would start a second routine beside the first, so FirstEntry asks IsInit before
  // it, and CharacterEnd replaces the nodes without coming here.
  GameManager::Host().Start(Run());
}
void FirstEntry::RedDots() {
  if (!RedEventManager::IsInit()) RedEventManager::Init();
}
void CharacterEnd::RedDots() {
  if (RedEventManager::IsInit()) RedEventManager::UIRed = MakeRedNodes();
}

void RedEventManager::Pass() {
  if (!PLAYER::CurrentActor()) return;  // raised events wait for the player
  const Events raised = std::exchange(s_raised, 0);
  // Just the events that the failed check listens to are put back. If Skills throws on Gold, Gold
  // stays raised and the next pass runs Equipment again too.
  for (auto& check : kChecks)
    if ((raised & check.events) && !Try(check.name, check.run)) s_raised |= raised & check.events;  // tried again
  Try("red dots", ShowRedMarks);
  // Comes after s_raised was taken, so a Time event raised here is served by the next pass.
  RaiseTime();
}
