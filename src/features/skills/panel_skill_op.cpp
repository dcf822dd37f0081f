/*
 * Runs the skill window that slides in from the right edge. OnOpen puts it behind the edge, and
 * OnInvalidate hands the mode to the three lists and then either lets it wait there or starts the
 * slide. While HideMode holds, a pull on the handle or by the finger that opened it brings it in
 * through PullOut. Closing slides it back first and hides it after. The page that explains a skill
 * and the combos share one place, which ShowPage settles.
 */
#include "features/skills/panel_skill_op.h"

#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/panel_arena.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_inventory_lists.h"
#include "hud/auto_hunt.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_SkillOP)

static constexpr float kSlideSeconds = 0.2f;
static constexpr float kHalfWidth = 616;  // of the window
static constexpr Vector3 kOpen{0, 0, 0};

void Panel_SkillOP::OnAwake() {
  UI::AddPanel(this);
  mSlots = Child<SkillInventorySlots>("Slot");
  mLeft = Child<SkillInventoryLeftPanel>("BasicSkill");
  mRight = Child<SkillInventoryRightPanel>("ComboSkill");
  mDetailInfo = Child<SkillDetailInfo>("SkillDetailInfo");
  mBasicLabel = Child("BasicSkill/Sprite_BasicLabel");
  mLevelUpLabel = Child("BasicSkill/Sprite_LevelUpLabel");
  mBtn = Child("Btn");
  mSkillLevelUp = Child("Btn/LevelUp");
  mBack = Child("Btn/Back");
  mEvent = Child<Sprite>("Btn/LevelUp/Sprite_Event");
  mDrag = Child("Drag");
  m_hint = Child("Hint");
  m_gold = Child<Label>("Money/Label_Gold");
  m_mask = Child<Sprite>("Sprite_Mask");
  Clicks({{"Btn/LevelUp/Sprite_BtnBG", &Panel_SkillOP::OnModeClick},
          {"Btn/Back/Sprite_BtnBG", &Panel_SkillOP::OnModeClick},
          {"Sprite_Mask", &Panel_SkillOP::OnMaskClick}});
  Listen(mDrag).drag = Bind(this, &Panel_SkillOP::OnDrag);
  mDetailInfo->object->SetActive(false);
  mDrag->SetActive(false);
}

void Panel_SkillOP::OnOpen() {
  // The position is that of the window's middle: with the right edge at 640 it is 1256, and the
  // window's left side just touches the edge.
  m_closed = {GetRight(UI::GetRootPanel()).x + kHalfWidth, 0, 0};  // of the screen's present shape
  // Kept for AfterClose, since OnClose sets the mode back to Normal.
  m_isForArena = PLAYER::SkillInventoryMode == PLAYER::InventoryMode::JJC;
  SOUND::PlaySound("Sound/system/skill_onopen2");
  m_finger = Pointer::Touch().id;
  mTouchPos = Pointer::Touch().position;
  object->SetLocalPosition(m_closed);
  Invalidate();
  PLAYER::StopAutoHunt();
}

// How much of the screen the player has reached: none of it, the basic skills, or also the combos.
int Panel_SkillOP::Phase() {
  // The lower of the two limits counts: job 3 at level 12 gives BasicSkills, and so does job 2 at
  // level 20. Combos take job 3 and level 13.
  const int job = PLAYER::actorData.GetInt("Level"), level = PLAYER::CurrentActorInfo()->level;
  return std::min(job < 2   ? NotYet
                  : job < 3 ? BasicSkills
                            : Combos,
                  level < 5    ? NotYet
                  : level < 13 ? BasicSkills
                               : Combos);
}

void Panel_SkillOP::OnInvalidate() {
  const int phase = Phase();
  mSkillLevelUp->SetActive(!mInLevelUpMode);
  // Outside the world, skills are only chosen: with a single tab, none is shown.
  const bool tabs = PLAYER::SkillInventoryMode == PLAYER::InventoryMode::Normal;
  mBasicLabel->SetActive(tabs && !mInLevelUpMode);
  Child("BasicSkill/choose")->SetActive(!tabs);
  mBack->SetActive(mInLevelUpMode);
  mLevelUpLabel->SetActive(mInLevelUpMode);
  mBtn->SetActive(tabs);
  // The lists read this flag when they refresh, so it is set before their OnInvalidate.
  mLeft->LevelUpMode = mRight->LevelUpMode = mSlots->LevelUpMode = mInLevelUpMode;
  mSlots->OnInvalidate();
  mLeft->OnInvalidate();
  if (phase == Combos) mRight->OnInvalidate();
  m_showsCombos = phase == Combos && !mInLevelUpMode;  // only basic skills can be raised
  // Keeps an open page open; otherwise the combos appear or go by the value just set.
  ShowPage(mDetailInfo->object->Active());
  m_hint->SetActive(!m_showsCombos);
  m_hint->Find("look")->SetActive(!mInLevelUpMode);
  m_hint->Find("raise")->SetActive(mInLevelUpMode);
  m_gold->SetText(UI::CoinFormat(static_cast<std::uint64_t>(PLAYER::HeldCoin(CurrenciesType::GOLD))));

  mDrag->SetActive(HideMode);
  m_mask->SetAlpha(HideMode ? 0 : 0.6f);
  // The slide starts only from exactly the closed place, so a refresh of an open or moving window
  // does not start it again. In phase NotYet it stays behind the edge.
  if (HideMode) object->SetLocalPosition(m_closed);
  else if (object->LocalPosition() == m_closed && phase > 0) Slide(kOpen, "Sound/system/skill_window_open");
}
void Panel_SkillOP::Slide(const Vector3& to, const char* sound) {
  SOUND::PlaySound(sound);
  Tween::Position(object, kSlideSeconds, to);
}

// --- pulling it out

void Panel_SkillOP::PullOut() {
  // With HideMode off and the window still at its closed place, the refresh starts the slide.
  HideMode = false;
  m_finger = kNoTouch;
  mDrag->SetActive(false);
  Invalidate();
}
// Only a pull to the left counts, but its length is taken in both directions: (-3, 4) is 5 long,
// enough for the handle's 2.5 and too little for the finger's 10.
static bool IsPull(Vector2 way, float least) { return way.x < 0 && way.Length() > least; }

void Panel_SkillOP::OnDrag(Ptr<Object>, Vector2 pixels) {
  if (IsPull(pixels, 2.5f)) PullOut();
}
void Panel_SkillOP::OnUpdate() {
  const auto* finger = Pointer::Find(m_finger);
  // Once lifted, the finger is forgotten, so a later touch can't carry on its pull.
  if (!finger) m_finger = kNoTouch;
  else if (IsPull(finger->position - mTouchPos, 10)) PullOut();
}

// --- closing

void Panel_SkillOP::OnMaskClick() {
  mInLevelUpMode = false;
  Slide(m_closed, "Sound/system/skill_window_close");
  Start("close", CloseLater());
}
Routine Panel_SkillOP::CloseLater() {
  // As long as the slide, so that the window is out of sight before it is hidden.
  co_await Seconds(kSlideSeconds);
  SetVisible(false);
}
void Panel_SkillOP::OnClose() {
  HideMode = false;
  mInLevelUpMode = false;
  mDrag->SetActive(false);
  DisableDetailInfo();
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::Normal;
}
void Panel_SkillOP::AfterClose() {
  if (!m_isForArena) UI::SetVisiblePanel<Panel_SkillSlot>(true);
  else if (auto arena = UI::GetPanelExist<Panel_Arena>()) arena->ResetModeRoot();
}

void Panel_SkillOP::OnModeClick() {
  mInLevelUpMode = !mInLevelUpMode;
  // Must come before the refresh, which would keep an open page open.
  DisableDetailInfo();
  Invalidate();
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
}
void Panel_SkillOP::SetBtnEvent(bool isShown) {
  // While raising, the button that bears this mark is hidden, and the mark keeps its last state.
  if (!mInLevelUpMode) mEvent->SetAlpha(isShown ? 1 : 0);
}

void Panel_SkillOP::ShowPage(bool isShown) {
  mDetailInfo->object->SetActive(isShown);
  mRight->object->SetActive(m_showsCombos && !isShown);
}
void Panel_SkillOP::UpdateDetailInfo(Shared<SkillInfo> skill) {
  m_shown = skill;
  ShowPage(true);
  mDetailInfo->OnInvalidate(skill);
}
void Panel_SkillOP::DisableDetailInfo() {
  ShowPage(false);
  mDetailInfo->EnableMask(true);
}
bool Panel_SkillOP::Explains(const SkillInfo& skill) const {
  // m_shown stays set after the page closes, so the page itself is asked first. Ids are compared
  // because the same skill may come in another record.
  return mDetailInfo->object->Active() && m_shown && m_shown->skillID == skill.skillID;
}
