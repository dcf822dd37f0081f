// Gathering and taking flags: the player's character uses a skill for it, while a bar shows how far it is.
#include "actors/actor.h"
#include "actors/npc/interaction.h"
#include "actors/npc/panel_collection.h"
#include "actors/own_way.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/panel_flag_grab.h"
#include "features/quests/battle_assist_manager.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

namespace INTERACTION {

// Both ways of gathering need this before the state changes to SKILL, so that the skill is known
// when it begins. Heading nowhere ends the way that the player was following.
static void Prepare(Actor& player, int skillID) {
  player.CollectSkillID = skillID;
  player.SetSkill(PKS_ZC_CHARACTER_SKILL{.skill_id = skillID});
  player.SetSkill_Id(skillID);
  NET::GAME_REQ::HeadNowhere();
}

// Without goods the player digs: there is no target to note, and CollectTargetID stays as it was.
// A current actor is required, as it is dereferenced at once.
void OnNPCCollect(Ptr<Actor> goods, int skillID) {
  constexpr int Digging = 5211;
  Actor& player = *PLAYER::CurrentActor();
  player.IsCollecting = true;
  Prepare(player, skillID);
  auto panel = UI::GetPanel<Panel_Collection>();
  if (goods) {
    player.CollectTargetID = goods->Info->id;
    panel->text = goods->GoodsData.GetString("CollectionText");
  } else {
    panel->text = TEXT::LABEL(Digging);
    BattleAssistManager::NormalSetState(BattleAssistManager::State::None);
  }
  // The bar takes as long as the skill's casting, so the two have to share this value.
  panel->TotalTime = SkillRow(skillID).GetFloat("CastingTime");
  panel->SetVisible(true, true);  // from the beginning, when it shows already
  player.ChangeState(CharacterState::SKILL, true);
}

// IsCollectFlag sets this apart from other gathering. A move from the server that reaches the
// player while the panel shows hides it and clears the flag again.
void OnGrab(const Actor& flag, int skillID) {
  Actor& player = *PLAYER::CurrentActor();
  player.IsCollecting = player.IsCollectFlag = true;
  Prepare(player, skillID);
  player.CollectTargetID = flag.Info->id;
  auto panel = UI::GetPanel<Panel_FlagGrab>();
  panel->text = flag.GoodsData.GetString("CollectionText");
  panel->SetVisible(true);
  player.ChangeState(CharacterState::SKILL, true);
}

}  // namespace INTERACTION
