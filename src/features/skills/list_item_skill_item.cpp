/*
 * Shows one skill with its icon and name and, in CurUnlock mode, its progress and the single
 * action open to it. Init stores the mode and the skill and draws; UpdateCurInfo then chooses
 * between levelling up, breaking through and nothing, and ShowAction keeps that choice in m_action
 * for the button to act on. A level-up tests the character's level and gold before the request
 * goes out, and its callback draws the entry again through Init.
 */
#include "features/skills/list_item_skill_item.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/ways_to_get.h"
#include "features/skills/panel_skill_detail_info.h"
#include "features/skills/skill_upgrade.h"
#include "net/requests/combat.h"
#include "player/actor_info.h"
#include "player/own_job.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(ListItem_SkillItem)

GuideCallBackWrapper ListItem_SkillItem::GuideDoneList;
static const GuideKeys kKeysOfSkillItem(ListItem_SkillItem::GuideDoneList, "skillupgrade_click");

static constexpr Color kEnough{239 / 255.f, 193 / 255.f, 126 / 255.f};
static constexpr const char* kSkillUpSound = "Sound/system/button_click_skill_up_ok";

static int Gold() { return PLAYER::CurrentActorInfo()->currencies.Get(CurrenciesType::GOLD); }

void ListItem_SkillItem::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mTip = Child("Tip");
  mCurInfo = Child("Cur");
  Listen(mSprites["Btn"]).click = Bind(this, &ListItem_SkillItem::OnUpgradeClick);
  // The background listens for press rather than click, because the handler needs the release as
  // well.
  Listen(mSprites["Bg"]).press = Bind(this, &ListItem_SkillItem::OnItemBgClick);
}

void ListItem_SkillItem::Init(Mode mode, Shared<SkillInfo> skill) {
  mMode = mode;
  mSkillInfo = skill;
  OnInvalidate();
}

void ListItem_SkillItem::OnInvalidate() {
  // Level, progress and action belong to CurUnlock alone; the two locked modes show a tip in their
  // place.
  mLabels["Level"]->SetEnabled(mMode == Mode::CurUnlock);
  mCurInfo->SetActive(mMode == Mode::CurUnlock);
  mTip->SetActive(mMode == Mode::CurLock || mMode == Mode::Lock);
  if (mMode == Mode::CurLock) mLabels["Tip"]->SetText(Format(TEXT::LABEL("UnlockSkillTip"), mSkillInfo->OpenLevel));
  if (mMode == Mode::Lock) mLabels["Tip"]->SetText(TEXT::LABEL("SkillNextTip"));
  if (mMode == Mode::CurUnlock) UpdateCurInfo();
  UpdateIcon();
}
void ListItem_SkillItem::UpdateIcon() {
  static constexpr const char* kGrounds[] = {"level_green", "level_blue", "level_purple", "level_orange", "level_gold"};
  constexpr int kFirst = 2, kGold = 6;
  const int grade = mSkillInfo->IsUltimate ? kGold : mSkillInfo->ColorLevel;
  // The table starts at grade 2: grade 2 takes index 0, level_green, and grade 6 takes index 4,
  // level_gold. An ultimate skill counts as 6 whatever its ColorLevel, and grades outside 2 to 6
  // get an empty sprite name.
  mSprites["IconBg"]->SetSpriteName(grade >= kFirst && grade <= kGold ? kGrounds[grade - kFirst] : "");
  mLabels["Name"]->SetColour(COLOR_CARD::GetQualityColor(grade));
  UI::UpdateItemIconSprite(mSprites["Icon"], mSkillInfo->AtlasName, mSkillInfo->icon);
  mLabels["Name"]->SetText(mSkillInfo->skillName);
  mLabels["Level"]->SetText("LV." + std::to_string(mSkillInfo->Level));
}

void ListItem_SkillItem::UpdateCurInfo() {
  const int level = mSkillInfo->Level, most = mSkillInfo->MaxLevel;
  mLabels["Progress"]->SetText(std::to_string(level) + "/" + std::to_string(most));
  // The casts keep the fraction, so 3 of 10 fills 0.3 where whole numbers would give 0. A maximum
  // of 0 shows an empty bar instead of dividing by it.
  mSprites["Progress"]->SetFillAmount(most > 0 ? static_cast<float>(level) / static_cast<float>(most) : 0);
  if (level != most) {
    // The cost row is that of the present level: going from 3 to 4 reads row 3.
    const int cost = DataListManager::inst.GetData("SkillCost", level).GetInt("cost");
    ShowAction(Action::LevelUp, "coin", std::to_string(cost), Gold() >= cost);
  } else if (PLAYER::JobAllowsNextSkill(*mSkillInfo)) {
    ShowAction(Action::BreakThrough, "book", std::to_string(mSkillInfo->UpgradeNeedNum),
               PLAYER::HasBooksFor(*mSkillInfo));
  } else {
    // At the highest level with no break-through allowed, the note asks for a job upgrade only if
    // the skill has further jobs listed and the player's own job has a next one. Otherwise it
    // calls the skill the best.
    const bool goesOn = !mSkillInfo->NextJobList.empty() && !PLAYER::OwnJob().Get("NextJob").empty();
    ShowAction(Action::None, "", TEXT::LABEL(goesOn ? "NeedJobUpgradeTip" : "SkillIsBest"), true);
  }
}
void ListItem_SkillItem::ShowAction(Action action, std::string_view icon, std::string_view note, bool isEnough) {
  static constexpr const char* kButtons[] = {"btn_off", "btn_gold", "btn_gold"};
  m_action = action;
  // The button names are indexed by the value of Action, so their order must follow that enum, and
  // a new action needs an entry here.
  mSprites["Btn"]->SetSpriteName(kButtons[static_cast<int>(action)]);
  mSprites["Plus"]->SetEnabled(action == Action::LevelUp);
  mSprites["Break"]->SetEnabled(action == Action::BreakThrough);
  mSprites["Flag"]->SetSpriteName(icon);
  mLabels["Flag"]->SetText(note);
  mLabels["Flag"]->SetColour(isEnough ? kEnough : COLOR::Tip_Red);
}

void ListItem_SkillItem::OnUpgradeClick() {
  // Action::None matches neither test, so the button then does nothing.
  if (m_action == Action::LevelUp) LevelUp();
  if (m_action == Action::BreakThrough) BreakThrough();
}
void ListItem_SkillItem::BreakThrough() {
  // The books are counted again at the click, as they may have changed since the entry was drawn.
  // Without enough of them the click leads to the ways to get the item.
  if (PLAYER::HasBooksFor(*mSkillInfo)) {
    NET::GAME_REQ::Request_SkillBreakThrough(mSkillInfo->skillID);
    SOUND::PlaySound(kSkillUpSound);
    ShowEffect();
    return;
  }
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::ShowWaysToGet(mSkillInfo->UpgradeItemID, "Panel_RoleInfo");
}
void ListItem_SkillItem::LevelUp() {
  const int level = PLAYER::CurrentActorInfo()->level;
  // Level comes before gold, so a player short of both is told about the level first. The message
  // names the next character level: at 20 it asks for 21.
  if (!PLAYER::JudgeSkillUpgradeLevel(level, mSkillInfo->Level))
    return UI::FloatingBox(Format(TEXT::MESSAGE("NeedPCLevel"), level + 1));
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  if (!PLAYER::JudgeSkillUpgradeMoney(Gold(), mSkillInfo->Level)) {
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), "MESSAGE_YES", "MESSAGE_NO", UI::MsgBoxCallback);
    return;
  }
  // The guide step counts as done only here, after both tests have passed, and not for a click
  // that was turned down.
  GuideDoneList.Done();
  PLAYER::RequestSkillLevelUp(mSkillInfo->skillID, Bind(this, &ListItem_SkillItem::OnLeveledUp));
  // Sound and effect follow the request at once and do not wait for OnLeveledUp, which only
  // redraws.
  SOUND::PlaySound(kSkillUpSound);
  ShowEffect();
}
// Draws the same skill object again, so level, cost and next action are worked out anew from its
// present values.
void ListItem_SkillItem::OnLeveledUp() { Init(Mode::CurUnlock, mSkillInfo); }
void ListItem_SkillItem::ShowEffect() { UI::AddEffect(Child("Item/Sprite_Icon"), "Eff_UI_ChongWu_jineng_02"); }

void ListItem_SkillItem::OnItemBgClick(Ptr<Object>, bool isPressed) {
  // Pressing opens the card and letting go closes it; it is filled only when it opens.
  auto card = UI::SetVisiblePanel<Panel_SkillDetailInfo>(isPressed);
  if (isPressed) card->Show(mSkillInfo);
}
