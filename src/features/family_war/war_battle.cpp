// In a battle: the circle that scores, the things that give buffs, and the result.
#include "actors/actor.h"
#include "actors/npc/panel_collection.h"
#include "app/popups.h"
#include "app/screens.h"
#include "base/number.h"
#include "features/dungeons/victory.h"
#include "features/family/reward_lists.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle.h"
#include "features/family_war/panel_family_battle_entry.h"
#include "features/family_war/panel_family_battle_score_loading.h"
#include "features/family_war/panel_family_battle_settle_accounts.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_leave_dungeon.h"
#include "net/messages/family_war.h"
#include "net/requests/family_war.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"

using War = FamilyBattleManager;

namespace {

// What a request or an answer about collecting is for. The numbers are shared with the server:
// they go out in Request_CollectItem and come back as the message's type, so CentreHeld must stay
// 2.
enum Collected { BuffItem = 1, CentreHeld };

// Without an actor the answer is yes, so a success that arrives at such a moment is still counted.
bool CanActInWar() {
  const auto me = PLAYER::CurrentActor();
  return !me || (!me->IsDead() && !me->Info->IsDizzy());
}
// The edge of the circle counts as inside; without an actor the answer is no.
bool IsInScoreCircle() {
  const auto me = PLAYER::CurrentActor();
  return me && Util::Vec2::GetRange(War::scorePoint, me->Pos()) <= War::radius;
}

List<War::BattleMemInfo> ReadWarRanking(const List<PKS_ZC_FAMILY_WAR_ITEM>& items) {
  List<War::BattleMemInfo> ranking;
  for (auto& item : items) ranking.push_back({item.name, item.num, item.fid});
  return ranking;
}

// Leaves own untouched when the player is not in the ranking, so the count kept here survives a
// list without them.
void ReadOwn(const List<PKS_ZC_FAMILY_WAR_ITEM>& ranking, int& own) {
  const auto mine = std::ranges::find(ranking, PLAYER::current_character_uid, &PKS_ZC_FAMILY_WAR_ITEM::uid);
  if (mine != ranking.end()) own = mine->num;
}

}  // namespace

// Starts a battle from zero. IsDone must be cleared here: while it is set, CheckScoreRange starts
// no hold and OnFamilyBattleInfo does not bring up the battle panel.
void War::ShowBattleInfo() {
  UI::HidePanel<Panel_FamilyBattleEntry>();
  IsDone = isScoreLoading = false;
  myScore = myCollection = 0;
  UI::SetVisiblePanel<Panel_FamilyBattle>(true)->Invalidate();
  if (IsAudience) ShowScreen("Panel_Attack", false);
  if (auto hud = UI::Hud()) hud->LeaveDungeon->object->SetActive(false);
}

void War::ForgetBattle() {
  isScoreLoading = false;
  FamilyNameList = {};
  FamilyScoreList = {};
  AudienceCnt = 0;
  top3Score.clear();
  top3Collection.clear();
  // The slots themselves stay and just run out of time, because OnFamilyBattleBuffInfo looks them
  // up and adds none.
  for (auto& [slot, buff] : buffInfo) buff.RestTime = 0;
}

// Spectators and the dead can't hold the circle.
void War::CheckScoreRange() {
  // isScoreLoading lets one hold run at a time, however often this is called; CheckSendScore
  // clears it when the bar is full.
  if (isScoreLoading || IsAudience || IsDone || !IsInScoreCircle()) return;
  if (const auto me = PLAYER::CurrentActor(); me && me->IsDead()) return;
  isScoreLoading = true;
  UI::SetVisiblePanel<Panel_FamilyBattleScoreLoading>(true);
}

void War::CheckSendScore() {
  // Cleared whether or not a request follows, so that the next hold can begin.
  isScoreLoading = false;
  // The player must be in the circle at the end of the hold as well, and the bar must still be
  // shown. OnFamilyBattleReward hides it, so a battle that is over sends no request.
  if (IsInScoreCircle() && UI::IsPanelVisible<Panel_FamilyBattleScoreLoading>())
    NET::GAME_REQ::Request_CollectItem(CentreHeld, 0);
}

void War::CollectItem(int goodsId) { NET::GAME_REQ::Request_CollectItem(BuffItem, goodsId); }
void War::Request_OBReward() { NET::GAME_REQ::Request_FamilyBattleObserver(); }

namespace NET::GAME_RES {

// Raises the player's own counts at once, without waiting for the next OnFamilyBattleInfo, which
// replaces them with the server's numbers if its lists hold the player.
void OnFamilyWarCollect(const PKS_ZC_COLLECT_ITEM& m) {
  if (m.Result != PKS_ZC_COLLECT_ITEM::RESULT::SUCCESS || !CanActInWar()) return;
  if (m.type == BuffItem) {
    ++War::myCollection;
    // A sort of 0 has a text of its own; others put their number into the key, so 2 shows
    // FamilyBattleBuffTip2.
    UI::FloatingMessage(m.sort == 0 ? "FamilyBattleNullBuffTip" : "FamilyBattleBuffTip" + ToText(m.sort));
  }
  if (m.type == CentreHeld) War::myScore += War::CenterScore;
  if (auto hud = UI::GetPanelExist<Panel_FamilyBattle>()) hud->Invalidate();
}

void OnFamilyBattleInfo(const PKS_ZC_FAMILY_WAR_SORCE& m) {
  War::FamilyNameList = {m.fname1, m.fname2};
  War::FamilyScoreList = {m.source1, m.source2};
  War::AudienceCnt = m.obsercerCount;
  War::top3Score = ReadWarRanking(m.Sources);
  War::top3Collection = ReadWarRanking(m.Count);
  ReadOwn(m.Sources, War::myScore);  // a restarted game has lost its own score
  ReadOwn(m.Count, War::myCollection);
  // The numbers above are stored in either case, but a message that comes after the result must
  // not put the battle panel over the settlement.
  if (War::IsDone || !War::isInFamilyWar()) return;
  UI::HidePanel<Panel_FamilyBattleEntry>();
  UI::SetVisiblePanel<Panel_FamilyBattle>(true)->Invalidate();
}

void OnFamilyBattleBuffInfo(const PKS_ZC_ADD_FAMILY_WAR_BUFF& m) {
  // A sort without a slot is passed over.
  if (auto* slot = War::buffInfo.Find(m.sort)) slot->RestTime = static_cast<float>(m.time);
}

void OnFamilyBattleBuffsInfo(const PKS_ZC_FAMILY_WAR_BUFFS& m) {
  for (auto& buff : m.Buffs) OnFamilyBattleBuffInfo(buff);
}

void OnFamilyBattleReward(const PKS_ZC_FAMILY_WAR_REWARD& m) {
  // Result is filled before the settlement panel is shown at the end, since that panel reads it
  // while opening. IsDone is also set before the battle's panels are hidden, so no new hold starts
  // after this.
  War::Result = {.Score1 = m.source1,
                 .Score2 = m.source2,
                 .FName1 = m.fname1,
                 .FName2 = m.fname2,
                 .OwnScore = m.Source,
                 .OwnCollect = m.Count,
                 .SourceRank = ReadWarRanking(m.SourceItems),
                 .CollectRank = ReadWarRanking(m.CountItems),
                 .ScoreReward = AsRewards(m.SourceRewards),
                 .FamilyReward = AsRewards(m.WarRewards),
                 .IsWin = m.IsWin == 1};
  War::IsDone = true;
  PLAYER::DecideRun(War::Result.IsWin);
  Actor::DestroyAutoHunt();
  UI::HidePanel<Panel_Collection>();
  UI::HidePanel<Panel_FamilyBattleScoreLoading>();
  UI::HidePanel<Panel_FamilyBattle>();
  UI::SetVisiblePanel<Panel_FamilyBattleSettleAccounts>(true);
}

void OnFamilyBattleOBReward(const PKS_ZC_GET_FAMILY_WAR_OBSERVER_REWARD& m) {
  using Result = PKS_ZC_GET_FAMILY_WAR_OBSERVER_REWARD::RESULT;
  // ERROR is told to the player; other results short of SUCCESS end here silently.
  if (m.Result == Result::ERROR) UI::FloatingMessage("FBObserverRewardFailed");
  if (m.Result != Result::SUCCESS) return;
  std::vector<GameManager::Gain> gains;
  for (auto [id, count] : ParseRewardRanges(m.FamilyWar)) gains.push_back({NameOfReward(id, false), ToText(count)});
  GameManager::DoMsg(std::move(gains));
}

}  // namespace NET::GAME_RES
