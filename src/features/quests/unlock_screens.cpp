/*
 * Celebrates a new feature or skill: its picture shows large, then leaves for its place on the
 * HUD. Init fills the parts through Prepare, which hides them and switches touches off; it has to
 * run before the panel opens, since the coroutines read what it stored. Show fades the picture and
 * texts in and ends in LeaveAfter, where a touch or the timer reaches OnGetClick. That lets Leave
 * run once per showing; Leave starts the flight and the coroutine Close, which hides the panel. If
 * both panels are open, the feature's waits for the skill's to go.
 */
#include "features/quests/unlock_screens.h"

#include "app/steps.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "features/mounts/gift_mount.h"
#include "features/quests/guide_manager.h"
#include "features/skills/skill_locks.h"
#include "hud/panel_attack.h"
#include "hud/panel_player_info_simple.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_MenuUnLock)
COMPONENT(Panel_SkillUnLock)

namespace {
constexpr float FadeTime = 0.5f;
constexpr const char* Appears = "Effect/UI/effect/UI_effect/UI_effect_skill_get";
constexpr const char* Arrives = "Effect/UI/effect/UI_effect/UI_effect_lianggejinengzuhe";

float Top() { return UiRoot::Current()->ScreenSize().y / 2; }
}  // namespace

// --- what both have

bool UnlockScreen::IsAnyShown() {
  return UI::IsPanelVisible<Panel_MenuUnLock>() || UI::IsPanelVisible<Panel_SkillUnLock>();
}
void UnlockScreen::OnAwake() {
  // The kind completes the names of the parts: "Menu" finds Sprite_MenuIcon, Label_MenuName and
  // Label_MenuNote. A further kind would be registered as the skill's panel here.
  UI::AddPanel(m_kind == "Menu" ? "Panel_MenuUnLock" : "Panel_SkillUnLock", this);
  mask = Child("Sprite_Mask");
  m_winEffect = Child("Eff_Win");
  titleEff = Child("Eff_Title");
  icon = Child<Sprite>("Sprite_" + m_kind + "Icon");
  name = Child<Label>("Label_" + m_kind + "Name");
  m_note = Child<Label>("Label_" + m_kind + "Note");
  m_nameBg = Child<Sprite>("Sprite_TitleBg");
  Clicks({{"Mask", &UnlockScreen::OnGetClick}});
}
void UnlockScreen::Prepare(const std::string& nameText, const std::string& noteText) {
  m_winEffect->SetActive(false);
  icon->SetAlpha(0);
  for (Ptr<Widget> text : {Ptr<Widget>(name), Ptr<Widget>(m_note), Ptr<Widget>(m_nameBg)}) text->SetAlpha(0);
  // The last showing left the picture moved and scaled, so it goes back to its start first.
  icon->object->ResetLocal();
  name->SetText(nameText);
  m_note->SetText(noteText);
  // LeaveAfter switches touches on, so a tap during the entrance can't start the flight early.
  mask->Get<Collider>()->SetEnabled(false);
  isGeting = false;
}
void UnlockScreen::ShowTexts() {
  for (auto& text : {name->object, m_note->object, m_nameBg->object}) Tween::Alpha(text, FadeTime, 1);
}
void UnlockScreen::HideTexts() {
  for (auto& text : {name->object, m_note->object, m_nameBg->object}) Tween::Alpha(text, FadeTime, 0);
}
void UnlockScreen::Burst(std::string_view effect, std::string_view sound, float seconds) {
  SOUND::PlaySound(sound);
  if (auto shown = OBJ::CreateObject(effect, icon->object, true)) {
    shown->SetLayer(object->Layer(), Reach::Tree);
    engine::Destroy(shown, seconds);
  }
}
Routine UnlockScreen::LeaveAfter(float seconds) {
  mask->Get<Collider>()->SetEnabled(true);
  co_await Seconds(seconds);
  // After a touch the timer still runs out and comes here too; isGeting makes the second call do
  // nothing.
  OnGetClick();
}
void UnlockScreen::OnGetClick() {
  if (!std::exchange(isGeting, true)) Leave();
}

// --- a feature

void Panel_MenuUnLock::Init(int LimitID) {
  mLimitID = LimitID;
  Row row = DataListManager::inst.GetData("Limit", LimitID);
  Prepare(TEXT::LABEL(row.Get("label")), TEXT::LABEL(row.Get("labelNote")));
  icon->SetSpriteName(row.Get("icon"));
  auto hud = UI::Hud();  // the place it flies to has to be seen
  if (!hud) return;
  if (!hud->Function_IsMenuVisible()) hud->SetToggleFunction();
  if (hud->Action_IsShowTime()) hud->ActionToggleClick();
}
void Panel_MenuUnLock::OnOpen() { Start(Show()); }

static void Explain(int feature) {
  static constexpr std::pair<int, const char*> voices[] = {
      {89, "Sound/guide/1060"}, {91, "Sound/guide/1080"}, {12, "Sound/guide/200"}};
  for (auto& [id, voice] : voices)
    if (id == feature) SOUND::PlayGuideSound(voice);
}
Routine Panel_MenuUnLock::Show() {
  // The quest that brings a feature may bring a skill, too, and that comes first.
  Child("Shade")->SetActive(false);
  // A skill's panel may open in the same moment. Without this pause the check below could pass
  // before that panel is visible, and both would play at once.
  co_await Seconds(0.1);
  co_await Until([] { return !UI::IsPanelVisible<Panel_SkillUnLock>(); });
  Child("Shade")->SetActive(true);
  UI::AddEffect(titleEff, "Eff_UI_KaiQiXinGongNeng", "UI_Overstory");
  co_await Seconds(0.7);
  if (auto hud = UI::Hud(); hud && hud->GetGuideIcon() == icon->SpriteName()) hud->DestroyGuide();
  m_winEffect->SetActive(true);
  co_await Seconds(0.7);
  Burst(Appears, SOUND_PATH::EquipReinforce_JiHuo, 1);
  Tween::Alpha(icon->object, FadeTime, 1);
  ShowTexts();
  co_await Seconds(FadeTime);
  Explain(mLimitID);
  co_await LeaveAfter(2);
}

void Panel_MenuUnLock::Leave() {
  constexpr int Arena = 89;
  SOUND::PlaySound("Sound/system/wind");
  // The place from the HUD is converted to the space of the picture's parent, in which the tween
  // moves it. Without a HUD the picture shrinks where it is.
  if (auto hud = UI::Hud())
    Tween::Position(icon->object, 1, icon->object->Parent()->ToLocal(hud->PlaceOfFeature(mLimitID)));
  const float size = mLimitID == Arena ? 0.5f : 0.85f;
  Tween::Scale(icon->object, 0.8f, {size, size, size});
  HideTexts();
  Start(Close());
}
Routine Panel_MenuUnLock::Close() {
  co_await Seconds(0.2);
  m_winEffect->SetActive(false);
  co_await Seconds(0.8);
  // The waits of 0.2 and 0.8 seconds add up to the 1 second of the flight in Leave, so the burst
  // comes as the picture lands. Change them together.
  Burst(Arrives, "Sound/system/forge_sucess", 0.8f);
  Tween::Alpha(icon->object, FadeTime, 0);
  if (auto hud = UI::Hud()) hud->Invalidate_Function();
  co_await Seconds(0.8);
  GuideManager::CheckGuideTrigger(true);
  SetVisible(false);
}

// --- a skill

void Panel_SkillUnLock::Init(Shared<SkillInfo> skill) {
  info = skill;
  Prepare("[b]" + skill->skillName + "[/b]", skill->Note);
  UI::UpdateItemIconSprite(icon, skill->AtlasName, skill->icon);
}
void Panel_SkillUnLock::OnOpen() {
  Start(Show());
  UI::AddEffect(titleEff, "Eff_UI_HuoDeXinJINeng", "UI_Overstory");
}
// Left alone, the picture leaves after 2 seconds: 0.2 + 0.2 + 0.6, the fade of 0.5, and 0.5 in
// LeaveAfter.
Routine Panel_SkillUnLock::Show() {
  co_await Seconds(0.2);
  m_winEffect->SetActive(true);
  co_await Seconds(0.2);
  Burst(Appears, SOUND_PATH::EquipReinforce_JiHuo, 1);
  Tween::Alpha(icon->object, FadeTime, 1);
  co_await Seconds(0.6);
  ShowTexts();
  co_await Seconds(FadeTime);
  co_await LeaveAfter(0.5f);
}

// The button around the attack button, by the skill's place in its job: the fourth digit of its id.
static Vector3 PlaceOfButton(int skillID) {
  const std::string id = ToText(skillID);
  auto attack = UI::GetPanelExist<Panel_Attack>();
  const bool isThere = attack && attack->IsVisible();  // not in a town: then to where it would be
  const float right = isThere ? attack->object->LocalPosition().x : UiRoot::Current()->ScreenSize().x / 2;
  const float x = right - 640, y = -Top();
  // An id of 1203 has '3' as its fourth digit. On a screen of 1280 by 720 without the attack
  // panel, x is 640 - 640 = 0 and y is -360, so the picture flies to (455, -105). Shorter ids and
  // other digits take the first button.
  switch (id.size() > 3 ? id[3] : '1') {
    case '2': return {x + 380, y + 175, 0};
    case '3': return {x + 455, y + 255, 0};
    case '4': return {x + 570, y + 260, 0};
    default: return {x + 375, y + 70, 0};
  }
}
static void OpenSkills() {
  PLAYER::UpdateBasicSkillLockStatus(PLAYER::CurrentActorInfo()->level, PLAYER::SkillsOpen::Silently);
}
void Arrival::SkillLocks() { OpenSkills(); }

void Panel_SkillUnLock::Leave() {
  mask->Get<Collider>()->SetEnabled(false);
  // An ultimate skill fades out where it is instead of flying, and Close leaves out its landing
  // burst to match.
  if (info->IsUltimate) {
    Tween::Alpha(icon->object, FadeTime, 0);
  } else {
    SOUND::PlaySound("Sound/system/wind");
    Tween::Position(icon->object, 0.8f, PlaceOfButton(info->skillID));
    Tween::Scale(icon->object, 0.6f, {1.03f, 1.03f, 1.03f});
  }
  HideTexts();
  Start(Close());
}
Routine Panel_SkillUnLock::Close() {
  co_await Seconds(0.2);
  m_winEffect->SetActive(false);
  // After 0.2 + 0.5 seconds the burst starts, 0.1 before the flight of 0.8 ends.
  co_await Seconds(0.5);
  if (!info->IsUltimate) Burst(Arrives, "Sound/system/forge_sucess", 0.8f);
  co_await Seconds(0.7);
  // This waits for the landing, or the button would unlock while its picture is still on the way.
  OpenSkills();
  for (auto event : {RedEvent::Level, RedEvent::Gold, RedEvent::Card}) RedEventManager::Raise(event);
  co_await Seconds(0.2);
  SetVisible(false);
}
