/*
 * Draws the rows of skills and the places of the skill bar, and turns touches on them into
 * requests or into a page of explanation. The lists set LevelUpMode first and then call
 * OnInvalidate, which stores the skill and settles which sprites, labels and controls are on.
 * Touches and the work of each frame rely on what that call stored. A row and its screen share
 * LevelUpSkillID, by which a touch to raise a skill leads to a flash when the row is next redrawn.
 */
#include "features/skills/skill_inventory_cells.h"

#include "base/format.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/drag_item.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_upgrade.h"
#include "login/session.h"
#include "net/requests/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_SkillInventoryItem, ComboIndex, UnLockLevel, JobUnLockLevel)
COMPONENT(ListItem_SkillInventorySlot, EquippedSlotID)

// --- skills

void ListItem_SkillInventoryItem::Created() {
  // The elements are looked up once and kept, since OnInvalidate and Frame use them without
  // searching again. The row must lie below a Panel_SkillOP.
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Equipped = Child("Equipped");
  m_chosen = Child("chosen");
  m_screen = object->GetAbove<Panel_SkillOP>();
  mDrag = mSprites["Icon"]->object->Get<DragItem>();
  mCollider = mSprites["Icon"]->object->Get<Collider>();
  Clicks({{"Icon", &ListItem_SkillInventoryItem::OnClick}});
}
// What keeps the row closed; "" when it is open.
std::string ListItem_SkillInventoryItem::Missing() const {
  // The job is checked first, so a row that lacks both shows the job's text. The default limits of
  // -1 keep nothing closed for levels from 0 up.
  if (PLAYER::actorData.GetInt("Level") < JobUnLockLevel)
    return std::to_string(JobUnLockLevel) + TEXT::MESSAGE("JOBCHANGING_UNLOCKLEVEL");
  if (PLAYER::CurrentActorInfo()->level < UnLockLevel) return Format(TEXT::LABEL("UnlockSkillTip"), UnLockLevel);
  return "";
}

void ListItem_SkillInventoryItem::OnInvalidate(Shared<SkillInfo> skill) {
  Skill = skill;
  // A row has three forms: closed, it stays visible with its lock and the reason; open with a
  // skill, it shows the skill; open without one, it is hidden altogether.
  const bool isUnlocked = Missing().empty(), isShown = isUnlocked && skill;
  // Combos have no level of their own to raise, so in LevelUpMode they keep their usual texts.
  const bool isRaised = LevelUpMode && !IsCombo() && isShown;
  object->SetActive(isShown || !isUnlocked);
  // ShowCost and OnClick read this flag, so it has to be set before either text is chosen. The
  // test of isRaised also guards the dereference of a null skill.
  mCanLevelUp = isRaised && PLAYER::JudgeSkillUpgrade(*skill);
  // The cover starts off at each redraw; Frame turns it on again while the skill is cooling down.
  mSprites["coolTime"]->SetEnabled(false);
  mSprites["Lock"]->SetEnabled(!isUnlocked);
  mSprites["Icon"]->SetEnabled(isShown);
  mSprites["CurTip"]->SetEnabled(mCanLevelUp);
  mSprites["LevelUp"]->SetEnabled(false);
  mCollider->SetEnabled(isShown);
  mLabels["LockInfo"]->SetEnabled(!isUnlocked);
  mLabels["Title"]->SetEnabled(isShown);
  mLabels["Des"]->SetEnabled(isShown);
  if (!isUnlocked) mLabels["LockInfo"]->SetText(COLOR::NSkillInventoryWordSmall + Missing() + COLOR::NEnd);

  const bool isEquipped = isShown && PLAYER::CheckInventorySkillEquipped(skill->skillID);
  // The mark for an equipped skill gives way while the row shows a cost.
  Equipped->SetActive(isEquipped && !isRaised);
  // A skill already on the bar can't be dragged there a second time, and in LevelUpMode a touch
  // means raising, not moving.
  mDrag->SetEnabled(isShown && !LevelUpMode && !isEquipped);
  // From here on the skill is known to be there; a closed row may have none.
  if (!isShown) return;
  UI::UpdateItemIconSprite(mSprites["Icon"], skill->AtlasName, skill->icon);
  if (isRaised) ShowCost();
  else ShowTexts();
  // OnClick left the id of the touched skill on the screen. Clearing it makes the flash play once
  // and not again at later redraws.
  if (isRaised && m_screen->LevelUpSkillID == skill->skillID) {
    m_screen->LevelUpSkillID = -1;
    Start("flash", Flash());
  }
}
void ListItem_SkillInventoryItem::ShowTexts() {
  struct Kind {
    const char *colour, *key;
  };
  static constexpr Kind kKinds[] = {{COLOR::NSkillInventoryGreen, "SKILLTYPE_SINGLE"},
                                    {COLOR::NSkillInventoryRed, "SKILLTYPE_MUL"},
                                    {COLOR::NSkillInventoryBlue, "SKILLTYPE_ASSIST"}};
  const int tag = Skill->Info.GetInt("Tag");
  std::string title;
  // Tags 1 to 3 pick entries 0 to 2, so tag 2 gives the red SKILLTYPE_MUL. Any other tag leaves
  // the title without a bracketed kind. The inner parentheses are needed because two plain C
  // strings can't be added.
  if (tag >= 1 && tag <= 3)
    title = kKinds[tag - 1].colour + ("[" + TEXT::MESSAGE(kKinds[tag - 1].key)) + "] " + COLOR::NEnd;
  mLabels["Title"]->SetText(title + COLOR::NSkillInventoryWordBig + Skill->skillName + COLOR::NEnd);
  mLabels["Des"]->SetText(COLOR::NSkillInventoryWordSmall + Skill->Note + COLOR::NEnd);
}
void ListItem_SkillInventoryItem::ShowCost() {
  const int level = PLAYER::CurrentActorInfo()->level;
  const int gold = PLAYER::CurrentActorInfo()->currencies.Get(CurrenciesType::GOLD);
  mLabels["Title"]->SetText(COLOR::NSkillInventoryWordBig + TEXT::MESSAGE("SKILLUP_LEVEL") +
                            std::to_string(Skill->Level) + " " + Skill->skillName + COLOR::NEnd);
  const std::string cost = std::to_string(PLAYER::GetSkillUpgradeNeededMoney(Skill->Level));
  std::string note;
  // The order of the cases gives the reason. If the skill can't be raised though the gold passes
  // its check, the level is what fails, and the text names the player's level plus one: with
  // player and skill both at 10 it says 11. Otherwise the gold is named.
  if (mCanLevelUp) {
    note = COLOR::NSkillInventoryCostYellow + TEXT::MESSAGE("UI_COST") + cost;
  } else if (PLAYER::JudgeSkillUpgradeMoney(gold, Skill->Level)) {
    note = COLOR::NSkillInventoryCostRed + TEXT::MESSAGE("UI_Need_Lv") + std::to_string(level + 1) +
           TEXT::MESSAGE("UI_Need_Lv1");
  } else {
    note = COLOR::NSkillInventoryCostRed + TEXT::MESSAGE("UI_Need_Gold") + cost;
  }
  mLabels["Des"]->SetText(note + COLOR::NEnd);
}
// Runs as a coroutine started by OnInvalidate, so the half second passes without holding up the
// game.
Routine ListItem_SkillInventoryItem::Flash() {
  mSprites["LevelUp"]->SetEnabled(true);
  co_await Seconds(0.5);
  mSprites["LevelUp"]->SetEnabled(false);
}

void ListItem_SkillInventoryItem::OnClick() {
  if (!LevelUpMode) return m_screen->UpdateDetailInfo(Skill);
  // This also stops combos, for which mCanLevelUp stays false.
  if (!mCanLevelUp) return;
  // The id is noted before the request, so that it is in place when the answer redraws the rows.
  m_screen->LevelUpSkillID = Skill->skillID;
  NET::GAME_REQ::Request_SkillUpgrade(Skill->skillID);
}
void ListItem_SkillInventoryItem::Frame() {
  m_chosen->SetActive(Skill && m_screen->Explains(*Skill));
  if (!Skill || !Skill->IsOnCD()) return;
  // OnInvalidate may have allowed dragging before the cooldown began, so it is withdrawn here
  // frame by frame.
  mDrag->SetEnabled(false);
  mSprites["coolTime"]->SetEnabled(true);
}

// --- places

void ListItem_SkillInventorySlot::Created() {
  mSprites = UI::GetUIElement<Sprite>(object);
  mDrag = mSprites["Icon"]->object->Get<DragItem>();
  Clicks({{"Icon", &ListItem_SkillInventorySlot::OnClick}});
}
void ListItem_SkillInventorySlot::OnInvalidate(Shared<SkillInfo> skill) {
  Skill = skill;
  State = skill ? STATE::EQUIPPED : STATE::NONE;
  mSprites["coolTime"]->SetEnabled(false);
  mSprites["Add"]->SetEnabled(!skill);
  // An empty place has nothing to drag, and in LevelUpMode the bar can't be rearranged.
  mDrag->SetEnabled(skill && !LevelUpMode);
  if (skill) UI::UpdateItemIconSprite(mSprites["Icon"], skill->AtlasName, skill->icon);
  else mSprites["Icon"]->SetSpriteName("");
}
void ListItem_SkillInventorySlot::OnClick() {
  if (LevelUpMode) return;
  if (Skill) return UI::GetPanel<Panel_SkillOP>()->UpdateDetailInfo(Skill);
  // A touch on an empty place fills it with the first free skill. With none free this is the id of
  // none, on which the arena's mode sends no request.
  const int free = PLAYER::CheckCanUsedSkillID();
  if (PLAYER::SkillInventoryMode == PLAYER::InventoryMode::JJC && PLAYER::IsEmptySkillID(free)) return;
  PLAYER::Request_SkillInventoryEquipSkill(EquippedSlotID, free);
  SOUND::PlaySound("Sound/system/item_equip");
}
void ListItem_SkillInventorySlot::Frame() {
  if (Skill && Skill->IsOnCD() && Skill->IsEquipped()) mSprites["coolTime"]->SetEnabled(true);
}
void ListItem_SkillInventorySlot::PlaySkillCombo() {
  // The effect is made under this place and removed after 0.6 seconds, so repeated combos don't
  // pile up objects.
  auto effect = OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_lianggejinengzuhe", object, true);
  if (effect) engine::Destroy(effect, 0.6);
}
