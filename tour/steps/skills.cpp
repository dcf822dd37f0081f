// The skill screens, as somebody sees them who has come further than this tour.
#include "actors/actor.h"
#include "config/data_list_manager.h"
#include "features/skills/panel_job_skill_preview.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/skill_locks.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// Only the game believes it; the server goes on as before.
static void Become(const Row& job, int level) {
  // The job is held in two places, by PLAYER and by the actor, and both have to change together.
  PLAYER::actorData = PLAYER::CurrentActor()->jobData = job;
  PLAYER::CurrentActorInfo()->level = level;
  // Comes last, when the new job and level are already in place.
  PLAYER::UpdateBasicSkillLockStatus(level, 0);
}

// Keeps the real job and level, shows the skill screens as a character of job 102 at level 24, and
// puts the real ones back at the end.
static const Step skills(158, "the player's skills", [] {
  // Held by value, since Become assigns over actorData.
  const Row job = PLAYER::actorData;
  const int level = PLAYER::CurrentActorInfo()->level;
  Become(DataListManager::inst.GetData("Job", 102), 24);
  Open("Panel_SkillOP");
  Wait(0.5f);
  Tap("BasicSkill/Basic3/Sprite_Icon");
  Wait(0.3f);
  Picture("a skill and what it does");
  Tap("Panel_SkillOP/LevelUp/Sprite_BtnBG");
  Wait(0.3f);
  Picture("what the next levels cost");
  Tap("BasicSkill/Basic1/Sprite_Icon");
  Wait(0.5f);
  Picture("the answer to raising a skill");
  UI::GetPanel<Panel_SkillOP>()->OnButtonClose();
  WaitUntilGone("Panel_SkillOP");
  Picture("the skill bar of the zone");
  // Shown for the picture above, and hidden before the next screen opens.
  UI::FindPanel("Panel_SkillSlot")->SetVisible(false);

  Open("Panel_JobSkillPreview");
  UI::GetPanel<Panel_JobSkillPreview>()->Init();
  Wait(0.5f);
  Picture("the jobs of the player");
  // Ends what Init began, before the panel is hidden.
  UI::GetPanel<Panel_JobSkillPreview>()->Release();
  UI::FindPanel("Panel_JobSkillPreview")->SetVisible(false);
  Open("Panel_SkillPreview");
  Wait(0.3f);
  Picture("the skills of its job");
  UI::FindPanel("Panel_SkillPreview")->SetVisible(false);
  // Also works out the skill locks again, for the real level.
  Become(job, level);
});

}  // namespace tour
