/*
 * Plays an actor's departure and arrival, with WrapInfo telling which of them is due. For the
 * player's own actor the end of the departure clip leads through Leave to Ask, which sends the
 * request, or to Stay if there is nowhere to go. If no answer comes in time, GiveUp puts the actor
 * back. The touch lock is taken in Start and let go on arrival, in Stay or when the state ends.
 */
#include "actors/actor.h"
#include "actors/journeys.h"
#include "actors/states/states.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "ui/touch_lock.h"
#include "ui/wait.h"

using Wrap = Actor_Info::QuestWrapStatus;

namespace {

// Teleporting: out of one place (WrapInfo Start) and into another (Process).
class State_Wrap final : public IFsm {
  static constexpr float kPatience = 5;  // seconds, as long as the wait sign turns
  UI::TouchLock m_lock;                  // while the player's character is on its way
  std::optional<float> m_askedAt;

  void Start(CharacterState) override {
    m_askedAt.reset();
    Actor_Info& info = *actor->Info;
    if (info.WrapInfo == Wrap::Start) {
      if (actor->IsMyActor()) PLAYER::StopAutoHunt();  // else it would strike instead
      auto hud = UI::Hud();
      if (hud && hud->Action_IsShowTime()) hud->ActionToggleClick();
      // A rider has to get off first, so this returns before a clip is played or the lock is
      // taken.
      if (info.mountId != 0)
        return CharacterManager::StartJourney(CharacterManager::PlayUnmountWrap(actor->Info, info.WrapInfo));
      actor->SetVisibleTitle(false);
      actor->PlayWrapAnim("chuansong1", 0.2f);
    } else if (info.WrapInfo == Wrap::Process) {
      actor->SetVisibleTitle(true);
      actor->PlayWrapAnim("chuansong2", 0);
    }
    if (actor->IsMyActor()) m_lock.Take();
  }

  void Update(float) override {
    // Comes before the clip test, because the wait outlasts the clip. Asked at 2 seconds, it gives
    // up after 7, unless a next scene is already named.
    if (m_askedAt && ElapsedTime() - *m_askedAt > kPatience && GameManager::NextScene().empty()) return GiveUp();
    if (actor->BodyTime("chuansong1") < 1.1f && actor->BodyTime("chuansong2") < 1.1f) return;
    Actor_Info& info = *actor->Info;
    // Only the player's own actor sends a request; another's stays here with its departure played.
    if (info.WrapInfo == Wrap::Start && actor->IsMyActor()) {
      Leave();
    } else if (info.WrapInfo == Wrap::Process) {
      if (actor->IsMyActor()) m_lock.Release();
      // Cleared at once, so that the arrival is handled a single time.
      info.WrapInfo = Wrap::None;
      if (info.SavedMountID == -1) actor->CheckNextAfterWrap();
      else CharacterManager::StartJourney(CharacterManager::GetOnMountFromWrap(actor->Info));
    } else if (actor->BodyTime("chuansong2") >= 1.1f) {
      // The actor has stayed where it was.
      if (info.SavedMountID == -1) actor->ChangeState(CharacterState::IDLE, false);
      else if (!std::exchange(m_remounting, true))
        CharacterManager::StartJourney(CharacterManager::GetOnMountFromWrap(actor->Info));
    }
  }
  void Leave() {
    // A destination picked on the world map goes before the quest's. It is taken out here, so the
    // next departure doesn't use it again.
    if (PLAYER::WrapToWorldMapIndex != -1)
      return Ask(PathTarget::WorldMap, std::exchange(PLAYER::WrapToWorldMapIndex, -1));
    auto quest = PLAYER::curQuestInfo;
    if (!quest) return Stay();
    // Entry 1 is the way for a completed quest, entry 0 the way for one still open.
    auto& way = quest->TransStatus[quest->IsComplete ? 1 : 0];
    if (way.Status != Quest::TRANS_NONE) Ask(way.Status, way.TargetID);
    else Stay();
  }
  void Ask(int status, int target) {
    UI::Wait(true);
    NET::GAME_REQ::Request_QuestWrap(status, target);
    // The departure clip remains finished, so without this the next Update would call Leave and
    // ask again. From here on m_askedAt stands for the open request.
    actor->Info->WrapInfo = Wrap::None;
    PLAYER::NeedWrap = true;
    m_askedAt = ElapsedTime();
  }
  void GiveUp() {
    m_askedAt.reset();
    // If the connection is lost or stalls, the answer may still come: the player keeps its plans for the other place.
    const auto& line = NET::m_protocol;
    // A line silent for 1 second is alive and has given no answer, so the plans are dropped; after
    // 6 seconds of silence, or while it is returning, they are kept. With no line at all they are
    // dropped.
    if (!line || (line->Phase() != Protocol::RETURNING && line->Silence() < kPatience)) RunSteps(Moment::JourneyOff);
    Stay();
  }
  void Stay() {
    // Allows one new journey back onto the mount, which Update starts when the clip below has
    // ended.
    m_remounting = false;
    actor->SetVisibleTitle(true);
    actor->PlayWrapAnim("chuansong2", 0);
    actor->Info->WrapInfo = Wrap::None;
    m_lock.Release();
  }

  void End(CharacterState next) override {
    if (!actor->IsMyActor()) return;
    // Covers an exit before arrival, such as death on the way.
    m_lock.Release();
    if (PLAYER::curQuestInfo) PLAYER::curQuestInfo->WrapPressed = false;
    if (next != CharacterState::DEAD) actor->ChangeState(CharacterState::IDLE, true);  // whatever else was requested
  }

  bool m_remounting = false;
};

}  // namespace

std::shared_ptr<IFsm> NewWrap() { return std::make_shared<State_Wrap>(); }
