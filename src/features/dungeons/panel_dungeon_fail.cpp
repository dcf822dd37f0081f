/*
 * Presents the outcome of a dungeon with a picture, a word, an effect and sounds, then leads the
 * player out. OnAwake finds the pictures that Init fills, and Init has to come before opening,
 * because OnOpen picks the effect and the crowd sound from the flag it stores. The timer and a
 * touch on the mask end in the same method, so both leave alike.
 */
#include "features/dungeons/panel_dungeon_fail.h"

#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "hud/auto_hunt.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonFail, DelayCloseTime)

void Panel_DungeonFail::OnAwake() {
  UI::AddPanel(this);
  mResImg = Child<Picture>("ResImg");
  mResWord = Child<Picture>("ResWord");
  Clicks({{"Mask", &Panel_DungeonFail::OnBackBtnClick}});
}
void Panel_DungeonFail::Init(bool isWin) {
  m_isWin = isWin;
  const std::string pictures = "UI/Texture/JJC/";
  mResImg->SetMaterial(Resource::Load<Material>(pictures + (isWin ? "jjc_img_victory" : "jjc_img_failed")));
  mResWord->SetMaterial(Resource::Load<Material>(pictures + (isWin ? "jjc_word_vicotry" : "jjc_word_failed")));
}
void Panel_DungeonFail::OnOpen() {
  Child("Sprite_Mask")->GetOrAdd<engine::TapRest>()->Begin(1.5f);  // the player may still be tapping to attack
  PLAYER::StopAutoHunt();
  SOUND::PauseAllSound();
  UI::AddEffect(object, m_isWin ? "Eff_UI_ShengLi_JieSuan3" : "Eff_UI_ShiBai3");
  SOUND::PlaySound("Sound/New_Skill/skl_1015_bomb");
  // The two delayed sounds follow the first at 0.1 and 0.3 seconds; only the last depends on the
  // outcome.
  Start(SOUND::PlaySoundDelay("Sound/system/boom_shot", 0.1f));
  Start(SOUND::PlaySoundDelay(m_isWin ? "Sound/system/jjc_huanhu" : "Sound/system/jjc_xusheng", 0.3f));
  Start(DelayClose());
}
Routine Panel_DungeonFail::DelayClose() {
  co_await Seconds(DelayCloseTime);
  OnBackBtnClick();
}
void Panel_DungeonFail::OnBackBtnClick() {
  PLAYER::SetDungeonEnd();
  SetVisible(false);  // ends the waiting, too
  PLAYER::SendDungeonLeave();
}
