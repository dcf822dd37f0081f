/*
 * Shows the outcome of a fight and takes the player out of it. Init has to come before the panel
 * opens, because OnOpen picks its effect and sounds by m_isWin; SetReward then fills the reward
 * box that Init hid. A tap on the mask and the timer started in OnOpen both end in OnBackBtnClick,
 * which clears the state of the fight and asks the server to leave. m_isLeaving holds back a
 * second request for three seconds.
 */
#include "features/arena/panel_arena_result.h"

#include "actors/actor.h"
#include "base/format.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "hud/auto_hunt.h"
#include "net/requests/dungeons.h"
#include "player/coin.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/icons.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

COMPONENT(Panel_ArenaResult, DelayCloseTime)

void Panel_ArenaResult::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_ArenaResult::OnBackBtnClick}});
}

void Panel_ArenaResult::Init(bool isWin, bool backToArena) {
  PLAYER::StopAutoHunt();
  m_isWin = isWin;
  mBackToArena = backToArena;
  // The same panel can serve another fight, whose first tap must not be held back by the leaving
  // of the last one.
  m_isLeaving = false;
  Child("reward")->SetActive(false);
  const std::string pictures = "UI/Texture/JJC/";
  Child<Picture>("ResImg")->SetMaterial(
      Resource::Load<Material>(pictures + (isWin ? "jjc_img_victory" : "jjc_img_failed")));
  Child<Picture>("ResWord")->SetMaterial(
      Resource::Load<Material>(pictures + (isWin ? "jjc_word_vicotry" : "jjc_word_failed")));
}

void Panel_ArenaResult::SetReward(const List<int>& ids, const List<int>& counts) {
  constexpr const char* Captions[] = {"競技幣：", "金幣："};
  // The shorter list decides, so two ids with one count show a single reward. The box has two
  // places; further rewards are not shown, and an unused place loses its icon and text.
  const int came = std::min(ids.Count(), counts.Count());
  Child("reward")->SetActive(came > 0);
  for (int i = 0; i < 2; ++i) {
    auto icon = Child<Sprite>(Format("reward/Sprite_Reward{0}", i + 1));
    icon->object->SetActive(i < came);
    if (i < came) icon->SetSpriteName(Coin::QueryCoinIcon(ids[i]));
    Child<Label>(Format("reward/Label_Reward{0}", i + 1))
        ->SetText(i < came ? Format("{0}{1}", Captions[i], counts[i]) : "");
  }
}

void Panel_ArenaResult::OnOpen() {
  PLAYER::DisableJoystick(false);
  SlowMotion::EndAll();
  // This has to precede the sounds started below, or they would be paused along with those of the
  // fight.
  SOUND::PauseAllSound();
  Child("Sprite_Mask")->GetOrAdd<engine::TapRest>()->Begin(1.5f);  // the player may still be tapping to attack
  Start("close", DelayClose());
  UI::AddEffect(object, m_isWin ? "Eff_UI_ShengLi_JieSuan" : "Eff_UI_ShiBai");
  SOUND::PlaySound("Sound/New_Skill/skl_1015_bomb");
  Start(SOUND::PlaySoundDelay("Sound/system/boom_shot", 0.1f));
  Start(SOUND::PlaySoundDelay(m_isWin ? "Sound/system/jjc_huanhu" : "Sound/system/jjc_xusheng", 0.3f));
}

Routine Panel_ArenaResult::DelayClose() {
  co_await Seconds(DelayCloseTime);
  OnBackBtnClick();
}

void Panel_ArenaResult::OnBackBtnClick() {
  if (m_isLeaving) return;
  // After a tap the countdown has to end, or it would call this method again later. When the
  // countdown itself led here, it has nothing left to do.
  Stop("close");
  Start(AwaitLeaving());
  SlowMotion::EndAll();
  JJCManager::isJJC = false;
  if (auto player = PLAYER::CurrentActor()) player->SetTarget(nullptr);
  SOUND::PauseAllSound();
  MapManager::RecoverMeshCollider();
  UI::RemoveVisiblePanel(this);
  // On the way back to the arena just a flag is set. Otherwise the replay is reset and the camera
  // is put back on the player here.
  if (mBackToArena) PLAYER::IsFromArena = true;
  else BackToTheWorld();
  if (JJCManager::IsReplay()) UI::RecoverAll(true);
  UI::ForgetVisiblePanels();
  VekGameCamera::inst().MoveMainCamera(false);
  // The request is sent even when no dungeon info is held; the id is then 0, and DungeonUid goes
  // along in both cases.
  NET::GAME_REQ::Request_DungeonLeave(PLAYER::CurDungeonInfo ? PLAYER::CurDungeonInfo->ID : 0, PLAYER::DungeonUid);
  PLAYER::StopAutoHunt();
}

// When the server doesn't answer, another tap asks again.
Routine Panel_ArenaResult::AwaitLeaving() {
  m_isLeaving = true;
  co_await Seconds(3);
  m_isLeaving = false;
}

void Panel_ArenaResult::BackToTheWorld() {
  JJCManager::Reset();  // the player is no longer a fighter of the replay, whatever the server answers
  // A screen that isn't found is skipped, so this works from wherever the fight was started.
  for (auto name : {"Panel_Friends", "Panel_FriendsInfo", "Panel_ArenaResult"})
    if (auto screen = UI::FindPanel(name)) screen->CloseAll();
  if (auto player = PLAYER::CurrentActor())
    VekGameCamera::inst().Init(player->object, VekGameCamera::CameraMode::Default);
}
