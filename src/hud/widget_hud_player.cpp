/*
 * Drives the player's own card: name, level, power, VIP level, health, face and experience bar.
 * Created finds the parts, OnInit hooks up the clicks and writes the first values, and the
 * OnInvalidate methods refresh them later. A click on the face toggles the HUD's actions, and the
 * event dot depends on the same check, MenuIsOpen, plus the current map mode.
 */
#include "hud/widget_hud_player.h"

#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/character/change_icon_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/recharge/panel_vip.h"
#include "hud/panel_player_info_simple.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/power.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Widget_Hud_Player)

GuideCallBackWrapper Widget_Hud_Player::GuideDoneList;

void Widget_Hud_Player::Created() {
  FindParts();
  m_clampsText = false;
  lable_power = Child<Label>("Label_power");
  label_VIP = Child<Label>("Label_VIP");
  sprite_event = Child<Sprite>("Sprite_event");
  sprite_Captain = Child<Sprite>("Sprite_Captain");
  sprite_Captain->object->SetActive(false);
  Texture_job = Child<Picture>("Texture_job");
  // The width is kept before OnInitHud resizes the picture, as both face sizes derive from it.
  m_faceSize = Texture_job->Width();
  spriteExp = Child<Sprite>("exp_bg/Sprite_exp_bar");
}
void Widget_Hud_Player::PlaceExp(Vector2 screen) {
  auto ground = Child<Widget>("exp_bg");
  // Taking off the card's own position turns the screen's lower left corner into a place inside
  // the card. With a screen of 1000 by 600 and the card at (-400, 250), the bar goes to (-100,
  // -550). Moving the card afterwards would carry the bar along.
  ground->object->SetLocalPosition(Vector3(-screen.x / 2, -screen.y / 2, 0) - object->LocalPosition());
  for (auto part : {ground, Ref<Widget>(spriteExp), Child<Widget>("exp_bg/ticks")})
    part->SetWidth(static_cast<int>(screen.x));
}

void Widget_Hud_Player::OnInit(std::string_view hudIcon, std::string_view name, int lv, int hp, int maxHp, int power) {
  SetClickEnable(true);
  Listen(label_VIP).click = Bind(this, &Widget_Hud_Player::OpenVip);
  OnInitValues(hudIcon, name, lv, hp, maxHp, power);
  if (PLAYER::DungeonResMode != PLAYER::DungeonMode::None || MapManager::PVPType != Util::PVPType::None)
    sprite_event->object->SetActive(false);
}
void Widget_Hud_Player::OnInitValues(std::string_view hudIcon, std::string_view name, int lv, int hp, int maxHp,
                                     int power) {
  lable_name->SetText(name);
  SetTexts(lv, power);
  SetHealth(hp, maxHp);
  OnInitHud(hudIcon, false);
}
void Widget_Hud_Player::SetTexts(int lv, int power) {
  lable_lv->SetText(LevelText(lv));
  lable_power->SetText(TEXT::LABEL("Combat") + " " + std::to_string(power));
}
void Widget_Hud_Player::OnInitHud(std::string_view hudIcon, bool isNewIcon) {
  // The built-in faces leave a margin, which photos don't have.
  const int size = PLAYER::faceUrl.empty() ? m_faceSize : m_faceSize * 7 / 8;
  // The size starts from the saved width, not the current one, so repeated calls don't shrink a
  // photo further: 80 gives 70 each time.
  Texture_job->SetSize(size, size);
  ChangeIconManager::UpdateFaceIcon(Texture_job, PLAYER::faceUrl, hudIcon, nullptr, isNewIcon);
}
void Widget_Hud_Player::OnInvalidate(int hp, int maxHp, int lv, int vipLevel) {
  SetTexts(lv, PLAYER::Power);
  FollowHealth(hp, maxHp);
  label_VIP->SetText("V" + std::to_string(vipLevel));
}
void Widget_Hud_Player::OnInvalidateExp() {
  auto info = PLAYER::CurrentActorInfo();
  // Without an actor or an Exp entry the bar keeps its last fill.
  if (!info || !info->currencies.ContainKey(CurrenciesType::Exp)) return;
  const float exp = static_cast<float>(info->currencies[CurrenciesType::Exp] - PLAYER::exp_min);
  const int all = PLAYER::exp_max - PLAYER::exp_min;
  // The fill is the share of the current level: with bounds 1000 and 1500, 1200 points give 200 /
  // 500 = 0.4. Equal bounds would divide by zero, so they leave the bar alone.
  if (all != 0) spriteExp->SetFillAmount(exp / static_cast<float>(all));
}
void Widget_Hud_Player::OnUpdateName(std::string_view name) { lable_name->SetText(name); }
void Widget_Hud_Player::ShowCaptain(bool isVisible) { sprite_Captain->object->SetActive(isVisible); }

void Widget_Hud_Player::SetClickEnable(bool enable) {
  // This has to be a reference, as assigning to a copy would leave the picture's handler
  // unchanged.
  auto& click = Listen(Texture_job).click;
  if (enable) click = Bind(this, &Widget_Hud_Player::OnFaceClick);
  else click = nullptr;
}
// The dot and the click share this test, so the dot isn't switched on while a click would be
// refused.
static bool MenuIsOpen() { return Verification::Verify(LIMIT::Profile) && !UI::IsPanelVisible("Panel_Arena"); }

void Widget_Hud_Player::SetEvent(bool flag) {
  // The conditions are read only at this moment, so a change of map or panel shows on the dot only
  // after another call. A false flag hides it in any case.
  sprite_event->object->SetActive(flag && MenuIsOpen() && !PLAYER::IsInDungeonMode() && !MapManager::InPVPMap());
}
void Widget_Hud_Player::OnFaceClick() {
  if (!MenuIsOpen()) return;
  // The guide's callback is optional, and runs only after the menu check has passed and before the
  // toggle.
  if (GuideDoneList.Done) GuideDoneList.Done();
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  UI::Hud()->ActionToggleClick();
}
void Widget_Hud_Player::OpenVip() {
  auto vip = UI::GetPanel<Panel_VIP>();
  vip->SetVisible(true);
  vip->OnPowerClick();
}
