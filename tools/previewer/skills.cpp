// The skill screens of a player who has come some way.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "features/skills/list_item_skill_icon.h"
#include "features/skills/panel_job_skill_preview.h"
#include "features/skills/panel_skill_detail_info.h"
#include "features/skills/panel_skill_details.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/panel_skill_slot.h"
#include "features/skills/skill_locks.h"
#include "features/skills/skill_slots.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "states.h"
#include "ui/ui.h"

// Sets up player 7 at level 24 with the given job. Info and actor are listed under the same id,
// and both the actor and PLAYER get the job's row.
static void Player(int job) {
  auto info = Make<Actor_Info>();
  info->id = info->uid = PLAYER::current_character_Id = PLAYER::current_character_uid = 7;
  info->level = 24;
  info->currencies.Set(CurrenciesType::GOLD, 6200);
  auto actor = Object::Make("player")->Add<Actor>();
  actor->Info = info;
  actor->jobData = PLAYER::actorData = DataListManager::inst.GetData("Job", job);
  CharacterManager::m_actorInfo_list.Set(info->id, info);
  CharacterManager::m_actor_list.Set(info->id, actor);
  List<Shared<SkillInfo>> skills;
  // Count() is read before the push, so the last argument runs from 0 to 5. The middle one is 18
  // for 1101, 24 for 1103 and 9 for the rest.
  for (int id : {1101, 1102, 1103, 1104, 1105, 9999})
    skills.push_back(Make<SkillInfo>(id, id == 1103 ? 24 : id == 1101 ? 18 : 9, skills.Count()));
  PLAYER::UpdateBasicSkillList(skills);
  // Follows the list, since it settles the locks of the skills just put there.
  PLAYER::UpdateBasicSkillLockStatus(info->level, 0);
}

// The slot in chosen counts only without isLevelUp; "skills-raise" passes 0 for it and nothing
// reads that.
static void Open(bool isLevelUp, int chosen) {
  Player(103);
  auto screen = UI::SetVisiblePanel<Panel_SkillOP>(true);
  screen->CheckValidate();
  if (isLevelUp) screen->OnModeClick();
  else screen->UpdateDetailInfo(PLAYER::GetBasicSkillInfoBySlot(chosen));
}

// The skill is made on the spot and needn't be in the player's list: 1113 isn't among the ids that
// Player gives out.
static void Detail(int id) {
  Player(103);
  OpenSkillDetail(Make<SkillInfo>(id, 9, 0), Panel_BaseSkillDetail::STATE::REMOVE, {300, 0, 0}, 84);
}

// Constructing the elements registers the names. Each state calls Player first, directly or
// through Open or Detail, because the screens read the player's data as they open. "skills-job"
// takes job 102, the others 103.
static const ShownByCode kSkillStates[] = {
    {"skills", [] { Open(false, 1); }},
    {"skills-raise", [] { Open(true, 0); }},
    {"skills-combos",
     [] {
       Player(103);
       UI::SetVisiblePanel<Panel_SkillOP>(true)->CheckValidate();
     }},
    {"skills-job",
     [] {
       Player(102);
       OBJ::CreateObject("UI/Sample/Sample_Skills", UI::GetRoot(), true);
       UI::GetPanel<Panel_JobSkillPreview>()->Init();
     }},
    {"skills-card",
     [] {
       Player(103);
       UI::SetVisiblePanel<Panel_SkillDetailInfo>(true)->Show(PLAYER::GetBasicSkillInfoBySlot(2));
     }},
    {"skills-detail", [] { Detail(1103); }},
    {"skills-detail-combo", [] { Detail(1113); }},
    {"skills-bar",
     [] {
       Player(103);
       UI::SetVisiblePanel<Panel_SkillSlot>(true);
     }},
};
