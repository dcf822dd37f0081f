#include "actors/actor.h"
#include "actors/journeys.h"
#include "actors/states/states.h"
#include "engine/core/scene.h"
#include "engine/widgets/ui_root.h"
#include "features/quests/panel_guide_mask.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "ui/ui.h"
#include "ui/wait.h"

using Wrap = Actor_Info::QuestWrapStatus;

namespace {

// No touches while the player's character is on its way.
void EnableMask(bool enable) {
  auto& cameras = EventCamera::All();
  if (!cameras.empty()) cameras.front()->eventMask = enable ? 1 << LayerNumber("Guide") : LayerNumber("Everything");
  if (!enable) {
    if (auto mask = UI::GetPanelExist<Panel_GuideMask>()) mask->SetVisible(false);
    return;
  }
  auto mask = UI::GetPanel<Panel_GuideMask>();
  mask->SetMode(1, false);
  mask->SetVisible(true);
  mask->object->SetLayer(LayerNumber("Guide"));
}

// Teleporting: out of one place (WrapInfo Start) and into another (Process).
class State_Wrap final : public IFsm {
  void Start(CharacterState) override {
    Actor_Info& info = *actor->Info;
    if (info.WrapInfo == Wrap::Start) {
      auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>();
      if (hud && hud->Action_IsShowTime()) hud->ActionToggleClick();
      if (info.mountId != 0)
        return CharacterManager::StartJourney(CharacterManager::PlayUnmountWrap(actor->Info, info.WrapInfo));
      actor->SetVisibleTitle(false);
      actor->PlayWrapAnim("chuansong1", 0.2f);
    } else if (info.WrapInfo == Wrap::Process) {
      actor->SetVisibleTitle(true);
      actor->PlayWrapAnim("chuansong2", 0);
    }
    if (actor->IsMyActor()) EnableMask(true);
  }

  void Update(float) override {
    if (actor->BodyTime("chuansong1") < 1.1f && actor->BodyTime("chuansong2") < 1.1f) return;
    Actor_Info& info = *actor->Info;
    if (info.WrapInfo == Wrap::Start && actor->IsMyActor()) {
      Leave();
    } else if (info.WrapInfo == Wrap::Process) {
      if (actor->IsMyActor()) EnableMask(false);
      info.WrapInfo = Wrap::None;
      if (info.SavedMountID == -1) actor->CheckNextAfterWrap();
      else CharacterManager::StartJourney(CharacterManager::GetOnMountFromWrap(actor->Info));
    } else if (actor->BodyTime("chuansong2") >= 1.1f) {
      // It has stayed.
      if (info.SavedMountID == -1) actor->ChangeState(CharacterState::IDLE, false);
      else if (!std::exchange(m_remounting, true))
        CharacterManager::StartJourney(CharacterManager::GetOnMountFromWrap(actor->Info));
    }
  }
  void Leave() {
    if (PLAYER::WrapToWorldMapIndex != -1) return Ask(4, std::exchange(PLAYER::WrapToWorldMapIndex, -1));
    auto quest = PLAYER::curQuestInfo;
    if (!quest) return Stay();
    auto& way = quest->TransStatus[quest->IsComplete ? 1 : 0];
    way.Status != 0 ? Ask(way.Status, way.TargetID) : Stay();
  }
  void Ask(int status, int target) {
    UI::Wait(true);
    NET::GAME_REQ::Request_QuestWrap(status, target);
    actor->Info->WrapInfo = Wrap::None;
    PLAYER::NeedWrap = true;
  }
  void Stay() {
    m_remounting = false;
    actor->SetVisibleTitle(true);
    actor->PlayWrapAnim("chuansong2", 0);
    actor->Info->WrapInfo = Wrap::None;
    EnableMask(false);
  }

  void End(CharacterState) override {
    if (!actor->IsMyActor()) return;
    EnableMask(false);
    if (PLAYER::curQuestInfo) PLAYER::curQuestInfo->WrapPressed = false;
    actor->ChangeState(CharacterState::IDLE, true);
  }

  bool m_remounting = false;
};

}  // namespace

std::shared_ptr<IFsm> NewWrap() { return std::make_shared<State_Wrap>(); }
