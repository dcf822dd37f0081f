/*
 * Asks before the player leaves the family's party, and shows on request what the party has given
 * so far.
 */
#include "hud/widget_leave_party.h"

#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_pve_reward.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/family/family_party_rewards.h"
#include "features/family/panel_family_party_res.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/ui.h"

COMPONENT(Widget_LeaveParty)

void Widget_LeaveParty::Created() {
  Clicks({{"Leave", &Widget_LeaveParty::OnClickLeave}, {"CheckReward", &Widget_LeaveParty::OnPVERewardClick}});
}
void Widget_LeaveParty::OnClickLeave() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  PLAYER::EndsWithRun(UI::AskToLeave("LeaveFamilyParty", Bind(this, [](bool isYes) {
                                       // Looked up when the answer comes, not when the question
                                       // opens: a yes opens the result panel only if the player is
                                       // still in a FamilyParty dungeon. No request to leave is
                                       // sent from here.
                                       auto dungeon = PLAYER::CurDungeonInfo;
                                       if (isYes && dungeon && dungeon->DungeonType == DEF_DUNGEON::FamilyParty)
                                         UI::SetVisiblePanel<Panel_FamilyPartyRes>(true);  // it leads out
                                     })));
}
void Widget_LeaveParty::OnPVERewardClick() {
  // The last argument is the gold, which is 0 here as the party's gains are passed as rewards and
  // experience only.
  UI::SetVisiblePanel<Panel_PVEReward>(true)->Init(PLAYER::FamilyPartyRewards, PLAYER::FamilyPartyExp, 0);
}
