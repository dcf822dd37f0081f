/*
 * Decides whether a skill can be raised and carries the server's answers about skills into the
 * player's data. A request stores a callback and shows the wait; the answer ends the wait and, on
 * success, updates the level, runs the callback and redraws the screen. Lists of skills and
 * breakthroughs replace SkillInfo objects instead of editing them, so level, slot and cooldown
 * have to be carried over by hand. The panels are redrawn after the data is in place.
 */
#include "features/skills/skill_upgrade.h"

#include "actors/actor.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/quests/stronger_manager.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/panel_skill_preview.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_locks.h"
#include "features/skills/skill_slots.h"
#include "hud/panel_attack.h"
#include "net/messages/skills.h"
#include "net/requests/combat.h"
#include "net/subjects.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/own_job.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace PLAYER {

static Row Cost(int level) { return DataListManager::inst.GetData("SkillCost", level); }

bool JudgeSkillUpgradeMoney(int gold, int skillLevel) {
  Row cost = Cost(skillLevel);
  // A level without a row in the table can't be paid for, whatever the gold.
  return cost && gold >= cost.GetInt("cost");
}
// A skill has to stay below the player before it is raised: at player level 10 a skill of level 9
// passes and one of 10 doesn't.
bool JudgeSkillUpgradeLevel(int playerLevel, int skillLevel) { return skillLevel < playerLevel; }
bool JudgeSkillUpgrade(int gold, int playerLevel, int skillLevel) {
  return JudgeSkillUpgradeMoney(gold, skillLevel) && JudgeSkillUpgradeLevel(playerLevel, skillLevel);
}
bool JudgeSkillUpgrade(const SkillInfo& skill) {
  auto player = CurrentActorInfo();
  return JudgeSkillUpgrade(player->currencies.Get(CurrenciesType::GOLD), player->level, skill.Level);
}
int GetSkillUpgradeNeededMoney(int skillLevel) { return Cost(skillLevel + 1).GetInt("cost"); }

bool JobAllowsNextSkill(const SkillInfo& skill) {
  // The dashes make the id match as a whole: "-1-" isn't found in "-11-12-". Entries of
  // NextJobList therefore need a dash on both sides of each id.
  const std::string job = "-" + std::to_string(OwnJob().ID()) + "-";
  return std::ranges::any_of(skill.NextJobList, [&](auto& jobs) { return jobs.find(job) != jobs.npos; });
}
bool HasBooksFor(const SkillInfo& skill) {
  auto books = GetCardByID(skill.UpgradeItemID);
  // Having no such item counts as too few, even if the number needed is 0.
  return books && books->pileNum >= skill.UpgradeNeedNum;
}

LevelUpCB SkillLevelUpCB;
static const NET::Subjects ofUpgrades(SkillLevelUpCB);
void RequestSkillLevelUp(int skillID, LevelUpCB done) {
  UI::Wait();
  // There is one place for a callback, so a second request before the answer replaces the first
  // one's. It is stored before sending, ready for the reply.
  SkillLevelUpCB = std::move(done);
  NET::GAME_REQ::Request_SkillUpgrade(skillID);
}
void OnSkillLevelUp() { SkillLevelUpCB(); }

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnSkillUpgrade(const PKS_ZC_SKILLUP& m) {
  UI::ReleaseWait();
  if (m.Result != PKS_ZC_SKILLUP::RESULT::SUCCESS) {
    // A refusal is shown as a lack of level, naming the player's level plus one.
    UI::FloatingBox(Format(TEXT::MESSAGE("NeedPCLevel"), PLAYER::CurrentActorInfo()->level + 1));
  } else {
    // The level is written before the callback and the redraw, so both see the new value.
    if (auto skill = PLAYER::GetSkillInfoByID(m.skillid)) skill->Level = m.skilllevel;
    PLAYER::OnSkillLevelUp();
    if (auto panel = UI::GetPanelExist<Panel_SkillOP>()) panel->Invalidate();
  }
  RedEventManager::Raise(RedEvent::SkillLevel);
  StrongerManager::UpdateSkillInfo();
}

static void ShowChangedSkills() {
  // Panels that don't exist yet are left alone and not created just to be refreshed.
  if (auto panel = UI::GetPanelExist<Panel_SkillPreview>())
    panel->Init(PLAYER::OwnJob(), Panel_SkillPreview::Mode::Cur);
  if (auto panel = UI::GetPanelExist<Panel_Attack>()) panel->Invalidate();
  if (auto panel = UI::GetPanelExist<Panel_SkillOP>()) panel->Invalidate();
  if (auto panel = UI::GetPanelExist<Panel_SkillSlot>()) panel->Invalidate();
  RedEventManager::Raise(RedEvent::Level);
  RedEventManager::Raise(RedEvent::Gold);
}

void OnSkillChangeList(const PKS_ZC_SKILL_LIST& m) {
  const int ids[] = {m.SkillId1, m.SkillId2, m.SkillId3, m.SkillId4, m.SkillId5, m.SkillId6};
  // Replaced skills stay in the map, as no originID is passed below. Without this reset they would
  // still claim their old place.
  for (auto& [id, skill] : PLAYER::GetBasickSkills())
    skill->Slot = -1;  // skills that aren't named again are off the bar
  for (int slot = 0; slot < std::ssize(ids); ++slot) {
    const int id = ids[slot];
    auto old = PLAYER::GetBasicSkillInfoBySlot(slot);
    Shared<SkillInfo> skill;
    if (!PLAYER::IsEmptySkillID(id)) {
      // The level belongs to the slot: if slot 2 held a skill of level 7, a different id arriving
      // there starts at 7 too. A slot that was empty starts at 1.
      skill = Make<SkillInfo>(id, old ? old->Level : 1, slot);
      // The cooldown is kept just for the same skill; a different one doesn't inherit it.
      if (old && old->skillID == id) skill->LastTime = old->LastTime;
    }
    PLAYER::SetSkillBySlot(slot, skill, -1);
  }
  // The objects made above start out locked by default, so the locks are worked out again, without
  // unlock screens.
  PLAYER::UpdateBasicSkillLockStatus(PLAYER::CurrentActorInfo()->level, PLAYER::SkillsOpen::Silently);
  ShowChangedSkills();
}

void OnSkillBreakThrough(const PKS_ZC_SKILL_BREAKTHROUGH& m) {
  if (m.Result != PKS_ZC_SKILL_BREAKTHROUGH::RESULT::SUCCESS) return UI::FloatingBox("Skill break through failed");
  UI::FloatingMessage("UpgradeSuccess");
  auto old = PLAYER::GetSkillInfoByID(m.SkillId);
  // If the old skill isn't known, the new one goes to the ultimate's slot at level 1 and nothing
  // is removed.
  const int slot = old ? old->Slot : PLAYER::UltimateSlot;
  auto skill = Make<SkillInfo>(m.NextId, old ? old->Level : 1, slot);
  // IsLocked is true by default and no update of the locks follows here, so the skill is opened by
  // hand.
  skill->IsLocked = false;
  // The new skill has another id, so the old id is passed along to be taken out of the map.
  PLAYER::SetSkillBySlot(slot, skill, old ? m.SkillId : -1);
  ShowChangedSkills();
  StrongerManager::UpdateSkillInfo();
}

}  // namespace NET::GAME_RES
