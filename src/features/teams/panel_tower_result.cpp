/*
 * Fills the end screen of a tower defence from TowerDungeon::Result on opening, then counts down
 * to leaving the dungeon. OnAwake registers the panel and sets its fixed captions and buttons;
 * OnOpen rewrites the pictures, texts and lists, so the result has to be in place before the panel
 * opens. The countdown and the Close button both end in OnLeaveClick, which resets the tower's
 * state and sends the request to leave.
 */
#include "features/teams/panel_tower_result.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/run_rewards.h"
#include "features/teams/tower_dungeon.h"
#include "hud/auto_hunt.h"
#include "ui/captions.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_TowerResult)

void Panel_TowerResult::OnAwake() {
  UI::AddPanel(this);
  UI::SetCaptions(object, {{"KillMonster", "KillMonsterTotal"},
                           {"MyKillCaption", "TowerMyKill"},
                           {"MyRankCaption", "TowerMyRank"},
                           {"MyTotleScore", "ObtainedReward"},
                           {"CountDown", "BackTimer"}});
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Close", &Panel_TowerResult::OnLeaveClick}, {"Rank", &Panel_TowerResult::OnRankClick}});
}

void Panel_TowerResult::OnOpen() {
  PLAYER::StopAutoHunt();
  UpdateWin();
  UpdateName();
  UpdateScoreReward();
  UpdateFamilyReward();
  UpdateRanks();
  // This also resets isRankClick, so a panel that was left on the ranks opens on the rewards
  // again.
  ShowRanks(false);
  Start("leave", TimerDown());
}

void Panel_TowerResult::UpdateWin() {
  Child<Picture>("Texture")->SetTexture(Resource::Load<Texture>(
      TowerDungeon::Result.IsWin ? "UI/Texture/JJC/jjc_word_vicotry" : "UI/Texture/JJC/jjc_word_failed"));
  Child<Picture>("Ribbon")->SetTexture(Resource::Load<Texture>(
      TowerDungeon::Result.IsWin ? "UI/Texture/JJC/jjc_img_victory" : "UI/Texture/JJC/jjc_img_failed"));
}

void Panel_TowerResult::UpdateFamilyReward() {
  using TowerDungeon::Result;
  if (Result.RewardList.empty()) return;
  FillRewards(Child("FamilyReward/Rewards"), Result.RewardList);
  FillRewards(Child("ChampionFamilyReward/Rewards"), Result.RewardEx);
}

void Panel_TowerResult::UpdateRanks() {
  using TowerDungeon::Result;
  auto rows = Child("RankPanel");
  // The rows are fixed children of the panel: with 5 rows and 3 entries, rows 0 to 2 are filled
  // and the other two hidden. Entries beyond the last row are not shown.
  for (int i = 0; i < rows->ChildCount(); ++i) {
    rows->Child(i)->SetActive(i < std::ssize(Result.RankList));
    if (i >= std::ssize(Result.RankList)) continue;
    auto& member = Result.RankList[static_cast<std::size_t>(i)];
    rows->Child(i)->Get<RankRow>()->Show(member.rank, member.Name, ToText(member.killCnt),
                                         member.rank == Result.teamRank);
  }
}

void Panel_TowerResult::UpdateName() {
  using TowerDungeon::Result;
  const int waves = TowerDungeon::TotalWave();
  // Score1 is compared with the number of waves: 20 of 20 shows "20" under the success caption, 7
  // of 20 shows "7/20".
  const bool all = Result.Score1 == waves;
  mLabels["WaveInfo"]->SetText(TEXT::LABEL(all ? "DefendSuccess" : "CurWave"));
  mLabels["WaveInfoValue"]->SetText(all ? ToText(waves) : Format("{0}/{1}", Result.Score1, waves));
  mLabels["KillMonsterValue"]->SetText(ToText(Result.Score2));
  mLabels["MyKill"]->SetText(ToText(Result.ownKillCnt));
  mLabels["MyRank"]->SetText(ToText(Result.teamRank));
}

void Panel_TowerResult::UpdateScoreReward() {
  using namespace TowerDungeon;
  // One of the two labels gets a text and the other is emptied, since a label keeps what an
  // earlier opening wrote.
  const bool none = Result.RewardEx.empty();
  mLabels["NotEnterRank"]->SetText(none ? TEXT::LABEL("NoRewardEx") : "");
  mLabels["ScoreRank"]->SetText(none ? "" : Format(TEXT::LABEL("TowerRewardEx"), TotalScore() - restScore));
}

void Panel_TowerResult::ShowRanks(bool shown) {
  isRankClick = shown;
  mLabels["Rank"]->SetText(TEXT::LABEL(shown ? "FHJL" : "CKPM"));
  Child("RankPanel")->SetActive(shown);
  Child("ChampionFamilyReward")->SetActive(!shown);
  // Without rewards UpdateFamilyReward has filled no rows, so this block stays hidden on both
  // sides of the toggle.
  Child("FamilyReward")->SetActive(!shown && !TowerDungeon::Result.RewardList.empty());
}

Routine Panel_TowerResult::TimerDown() {
  constexpr int StartTime = 15;
  // Zero is shown for a second too: 15 down to 0 makes 16 steps, so the panel leaves about 16
  // seconds after it opens.
  for (int count = StartTime; count >= 0; --count) {
    mLabels["CountDownValue"]->SetText(ToText(count));
    co_await Seconds(1);
  }
  OnLeaveClick();
}

void Panel_TowerResult::OnLeaveClick() {
  // A click during the countdown has to end it, or the routine would reach OnLeaveClick a second
  // time.
  Stop("leave");
  TowerDungeon::ResetTowerInfo();
  PLAYER::SendDungeonLeave();
}
