/*
 * Shows the outcome that the battle's last message has left in War::Result: both families' scores,
 * the player's own numbers, the rewards and the top three of two rankings. OnAwake sets the
 * captions that stay the same, and OnOpen reads the rest from Result, so Result must be filled
 * before the panel is shown. Rewards and ranking take turns through SwitchView. The close button
 * and the end of the countdown both send the request to leave the dungeon.
 */
#include "features/family_war/panel_family_battle_settle_accounts.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/run_rewards.h"
#include "features/family_war/family_battle_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyBattleSettleAccounts)

using War = FamilyBattleManager;

void Panel_FamilyBattleSettleAccounts::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Close", &Panel_FamilyBattleSettleAccounts::OnCloseClick},
          {"Rank", &Panel_FamilyBattleSettleAccounts::OnRankClick}});
  // Left is the label's name under this panel, right the key of its text. The spellings differ, so
  // neither can be derived from the other.
  constexpr std::pair<const char*, const char*> captions[] = {{"MyBuffTotleScore", "MyBuffTotalScore"},
                                                              {"MyTotleScore1", "MyTotalScore"},
                                                              {"MyTotleScore2", "FamilyBattleResTitle3"},
                                                              {"Team0TotleScore2", "FamilyBattleTeamScore"},
                                                              {"Team1TotleScore2", "FamilyBattleTeamScore"},
                                                              {"NotEnterRank", "FBNoSourceReward"},
                                                              {"CountDown", "BackTimer"}};
  for (auto [label, key] : captions) mLabels[label]->SetText(TEXT::LABEL(key));
}

void Panel_FamilyBattleSettleAccounts::OnOpen() {
  const auto& result = War::Result;
  Child<Sprite>("Sprite_Victory")->SetSpriteName(result.IsWin ? "win" : "fail");
  Child<Picture>("Ribbon")->SetTexture(
      Resource::Load<Texture>(result.IsWin ? "UI/Texture/JJC/jjc_img_victory" : "UI/Texture/JJC/jjc_img_failed"));
  mLabels["Team0TotleScore1"]->SetText(result.FName1);
  mLabels["Team1TotleScore1"]->SetText(result.FName2);
  mLabels["Team0TotleScoreValue"]->SetText(ToText(result.Score1));
  mLabels["Team1TotleScoreValue"]->SetText(ToText(result.Score2));
  mLabels["MyTotleScoreValue"]->SetText(ToText(result.OwnScore));
  mLabels["MyBuffTotleScoreValue"]->SetText(ToText(result.OwnCollect));
  ShowRewards();
  ShowRanking();
  // The view is set anew on each opening, since isRankClick still holds the last one.
  SwitchView(false);
  Start("countdown", CountDown());
}

void Panel_FamilyBattleSettleAccounts::ShowRewards() {
  const auto& result = War::Result;
  const auto me = PLAYER::CurrentActorInfo();
  // The player is found by name. Without a match, mine is the end of the list and place is one
  // past its last entry, so both count only where placed is true. The third entry gives place 3
  // and the sprite "no.3"; the fourth gives an empty sprite name.
  const auto mine = std::ranges::find(result.SourceRank, me ? me->name : "", &War::BattleMemInfo::Name);
  const int place = static_cast<int>(mine - result.SourceRank.begin()) + 1;
  const bool placed = !result.ScoreReward.empty() && mine != result.SourceRank.end();
  Child<Sprite>("ChampionFamilyReward/Sprite_No")->SetSpriteName(placed && place <= 3 ? "no." + ToText(place) : "");
  mLabels["ScoreRank"]->SetText(placed ? mine->Name : "");
  mLabels["NotEnterRank"]->object->SetActive(result.ScoreReward.empty());
  FillRewards(Child("ChampionFamilyReward/Rewards"), result.ScoreReward);

  // The final's result may come when the week has begun anew.
  const bool isFinal = War::myState == War::State::FinalProcess || War::myState == War::State::SelectStart;
  // The row is chosen by isFinal and the column by IsWin: a lost final reads [1][0], FBSecReward,
  // and a won semi-final [0][1], FBSemiReward.
  constexpr const char* Titles[2][2] = {{"FBAttendReward", "FBSemiReward"}, {"FBSecReward", "FBFirReward"}};
  mLabels["MyTotleScore"]->SetText(TEXT::LABEL(Titles[isFinal][result.IsWin]));
  FillRewards(Child("FamilyReward/Rewards"), result.FamilyReward);
}

void Panel_FamilyBattleSettleAccounts::ShowRanking() {
  // All three rows are written even when the list is shorter, so that nothing from an earlier
  // battle stays. With two fighters, row 2 gets a dash and no score.
  const auto show = [&](const List<War::BattleMemInfo>& best, const std::string& name, const std::string& value) {
    for (int i = 0; i < 3; ++i) {
      mLabels[name + ToText(i)]->SetText(i < best.Count() ? best[i].Name : "—");
      mLabels[value + ToText(i)]->SetText(i < best.Count() ? ToText(best[i].Score) : "");
    }
  };
  show(War::Result.SourceRank, "Name", "Score");
  show(War::Result.CollectRank, "NameCollect", "CollectScore");
}

void Panel_FamilyBattleSettleAccounts::SwitchView(bool ranking) {
  isRankClick = ranking;
  mLabels["Rank"]->SetText(TEXT::LABEL(ranking ? "FHJL" : "CKPM"));
  Child("RankPanel")->SetActive(ranking);
  Child("ChampionFamilyReward")->SetActive(!ranking);
  // Without this test, coming back from the ranking would bring up an empty section for a family
  // that got nothing.
  Child("FamilyReward")->SetActive(!ranking && !War::Result.FamilyReward.empty());
}

void Panel_FamilyBattleSettleAccounts::OnCloseClick() {
  // The countdown is stopped first, or it could send a second request to leave.
  Stop("countdown");
  PLAYER::SendDungeonLeave();
}

Routine Panel_FamilyBattleSettleAccounts::CountDown() {
  constexpr int StartTime = 15;
  // Both ends count, so there are sixteen waits of a second, and the 0 stays on the screen for the
  // last of them.
  for (int left = StartTime; left >= 0; --left) {
    mLabels["CountDownValue"]->SetText(ToText(left));
    co_await Seconds(1);
  }
  PLAYER::SendDungeonLeave();
}
