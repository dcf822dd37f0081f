/*
 * Keeps display work in a queue and lets a readiness check for its kind decide, on each pass,
 * whether it runs, waits or is dropped. Delay and DelayOnce append to the main queue. Process
 * takes requests off its front, looks up their check and routine in one table, and parks those
 * that must wait in a second queue. When the pass is over the parked ones return to the main
 * queue, so between passes the second one is empty.
 */
#include "ui/delayed_refresh.h"

#include "actors/actor.h"
#include "app/steps.h"
#include "base/callback.h"
#include "base/text.h"
#include "hud/panel_player_info_simple.h"
#include "player/player.h"
#include "ui/ui.h"

namespace UI {
namespace {
std::vector<DelayReflushUIMsg> DelayReflushQue, DelayReflushQueBck;

enum class Ready { Now, Later, Never };
Ready Always() { return Ready::Now; }
Ready WithActor() { return PLAYER::CurrentActor() ? Ready::Now : Ready::Later; }
Ready WithHud() {
  return PLAYER::CurrentActor() && IsPanelVisible<Panel_PlayerInfoSimple>() ? Ready::Now : Ready::Later;
}
Ready WithShownHud() {  // dropped while the HUD is hidden
  if (!PLAYER::CurrentActor()) return Ready::Later;
  return IsPanelVisible<Panel_PlayerInfoSimple>() ? Ready::Now : Ready::Never;
}
Ready LoggedIntoChat() { return PLAYER::AllLoginDone ? Ready::Now : Ready::Later; }

// The request must carry this very message type: std::get throws for any other content, the empty
// one included.
template <class Message>
const Message& As(const DelayParam& param) {
  return *std::get<std::shared_ptr<const Message>>(param);
}
template <void (*work)()>
void Run(const DelayParam&) {
  work();
}
template <class Message, void (*work)(const Message&)>
void Run(const DelayParam& param) {
  work(As<Message>(param));
}
// The text holds three numbers in a fixed order: "3:600:480" means 3 rewards, 600 minutes in total
// and 480 counted. With fewer numbers at() throws.
void OfflineExp(const DelayParam& param) {
  auto numbers = SplitInts(std::get<std::string>(param), ":");
  NotifyOfflineExp(numbers.at(0), numbers.at(1), numbers.at(2));
}

// By kind, in the order of DelayType.
constexpr struct {
  Ready (*ready)();
  void (*work)(const DelayParam&);
} kRoutines[] = {
    {Always, Run<ReflushEmail>},
    {Always, Run<ReflushQuickEquip>},
    {WithActor, Run<UpdateSkillLock>},
    {Always, Run<PKS_ZC_QUEST, ReflushQuest>},
    {Always, Run<ReflushExp>},
    {Always, Run<ReflushTargetHud>},
    {Always, Run<PKS_ZC_POWER, ReflushPower>},
    {Always, Run<UpdateChatterList>},
    {Always, Run<NotifySignWelfare>},
    {Always, OfflineExp},
    {WithShownHud, Run<CheckPetDie>},
    {WithHud, Run<CheckTeamInfo>},
    {WithHud, Run<CheckFamily>},
    {WithHud, Run<CheckVIP>},
    {WithActor, Run<NotifySDKName>},
    {WithActor, Run<NotifySDKCreate>},
    {WithActor, Run<PKS_ZC_CREATE_TEAM, UpdateCreateTeam>},
    {WithActor, Run<CheckStrongEquip>},
    {WithActor, Run<CheckDiscount>},
    {LoggedIntoChat, Run<UpdateTeamChannel>},
    {LoggedIntoChat, Run<UpdateFamilyChannel>},
    {LoggedIntoChat, Run<UpdateCampChannel>},
};
// This catches a missing or surplus row, but not two swapped ones: those would run the wrong
// routine for their kinds.
static_assert(std::size(kRoutines) == static_cast<std::size_t>(DelayType::Count));
}  // namespace

void Delay(DelayType type, DelayParam param) { DelayReflushQue.push_back({type, std::move(param)}); }
// Looks in both queues, since during a pass a request that must wait is already off the main one.
// A request whose work is running is in neither, so that work can ask for its own kind again.
void DelayOnce(DelayType type) {
  auto waitsIn = [&](auto& queue) { return std::ranges::count(queue, type, &DelayReflushUIMsg::Type) > 0; };
  if (!waitsIn(DelayReflushQue) && !waitsIn(DelayReflushQueBck)) Delay(type);
}

void Process() {
  // The count is taken before the pass: if 3 wait and the first adds another, that one stays for
  // the next frame. The test for an empty queue is needed because work may clear it meanwhile.
  for (auto left = DelayReflushQue.size(); left > 0 && !DelayReflushQue.empty(); --left) {
    // Moved out before the work runs, which may append to the vector and so move its elements.
    auto request = std::move(DelayReflushQue.front());
    DelayReflushQue.erase(DelayReflushQue.begin());  // it is short, and a deque would allocate while requests wait
    auto kind = static_cast<std::size_t>(request.Type);
    if (kind >= std::size(kRoutines)) continue;
    Ready ready = kRoutines[kind].ready();
    if (ready == Ready::Later) DelayReflushQueBck.push_back(std::move(request));
    if (ready == Ready::Now) Guarded("delayed refresh", [&] { kRoutines[kind].work(request.Param); });
  }
  // Parked requests go behind those added during the pass: if A waits and B was added, the next
  // pass begins with B.
  for (auto& request : DelayReflushQueBck) DelayReflushQue.push_back(std::move(request));
  DelayReflushQueBck.clear();
}

int Delayed() { return static_cast<int>(DelayReflushQue.size()); }

}  // namespace UI

void CharacterEnd::Refreshes() { UI::DelayReflushQue.clear(); }
