/*
 * Fills two kinds of leaderboard for a camp, one by prestige and one by the honour battle. Select
 * asks the manager for the data and puts up a wait; Refresh then reads the manager's shared list
 * and makes a row for each entry. Apart from the grid, a separate line shows the player itself if
 * it belongs on the board. A click on a row of the prestige board opens that player's details.
 */
#include "features/camps/rank_grids.h"

#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_id.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/ranks/list_item_rank_item.h"
#include "features/ranks/panel_ranks.h"
#include "hud/friend_answers.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ListItem_CampRankItem)
COMPONENT(ListItem_CampRank)
COMPONENT(ListItem_HonorRankItem)
COMPONENT(ListItem_HonorRankRes)

void ShowCampMember(int uid) {
  constexpr int FirstRobot = 9900000;
  // Robots start at 9900000, so 9899999 is the highest id whose details can be opened; 0 and
  // negative ids are ignored as well.
  if (uid <= 0 || uid >= FirstRobot) return;
  if (uid == PLAYER::current_character_uid) UI::FloatingMessage("IsMyself");
  else ShowPlayerDetail(uid);
}

// On a board without the player, a note replaces the player's own line.
static void SetOnBoard(Object& line, bool isOn) {
  line.SetActive(isOn);
  line.Parent()->Find("absent")->SetActive(!isOn);
}

// Used by both boards. It switches the line on again first, because an earlier Refresh for another
// camp may have hidden it. The last argument of Show marks the row as the player's own.
static void ShowOwnLine(Object& line, int rank, int value) {
  const auto me = PLAYER::CurrentActorInfo();
  SetOnBoard(line, true);
  line.Get<RankRow>()->Show(rank, me->name, ToText(value), true);
  line.Get<RankRow>()->Face()->Show(PLAYER::faceUrl, me->hudIcon);
}

// --- prestige

void ListItem_CampRankItem::Select(const std::string& parent, const std::string& child) {
  ListItem_RankItem::Select(parent, child);
  UI::Wait();
  // The child's name is the camp's id in digits, such as "1" from the first tab of Panel_RankList.
  CampManager::LeaderBoard(ToInt(child));
}

void ListItem_CampRankItem::Refresh() {
  auto& board = CampManager::celebrityList;
  FillList<ListItem_CampRankRes>(grid, board.Count(), [&](auto& row, int i) { row.Init(board[i]); });
  list->Reset();
  // The player can't be on the board of another camp, so the note takes over and the rest of the
  // line needs no filling.
  if (CampManager::curCampId != static_cast<int>(PLAYER::campType)) return SetOnBoard(*bottom, false);
  const bool famous = CampManager::isCelebrity;
  ShowOwnLine(*bottom, famous ? CampManager::celebrityRank : 0, PLAYER::HeldCoin(CurrenciesType::Prestige));
  // A player of this camp who is no celebrity keeps the line, with a text for the rank. This has
  // to come after ShowOwnLine, which fills the row with rank 0.
  if (!famous) bottom->Find("rank")->Get<Label>()->SetText(TEXT::LABEL("NoRank"));
  mLabels["Own1"]->SetText(TEXT::MESSAGE(famous ? "CampFamousMember" : "CampFamousCondi"));
  mLabels["Own2"]->SetText(CampManager::CampLvName());
}

void ListItem_CampRank::Init(const CampCelebrity& celebrity) {
  targetID = celebrity.Uid;
  auto row = object->Get<RankRow>();
  // Rank counts from 0 here, so the first player's 0 is shown as 1. The honour board shows its
  // ranks as they come.
  row->Show(celebrity.Rank + 1, celebrity.Name, ToText(celebrity.Prestige), targetID == PLAYER::current_character_uid);
  row->Face()->Show(celebrity.FaceUrl, FaceOfJob(celebrity.Job));
  Child<Label>("Label_Peerage")->SetText(CampManager::GetPeerage(celebrity.Prestige));
  Listen(object).click = Bind(this, &ListItem_CampRank::TargetDetail);
}

void ListItem_CampRank::TargetDetail() { ShowCampMember(targetID); }

// --- honour

void ListItem_HonorRankItem::Select(const std::string& parent, const std::string& child) {
  ListItem_RankItem::Select(parent, child);
  // A child with another name leaves the camp as it was, which is Freedom at first.
  if (child == "HonorFreedom") mCampType = CampId::Freedom;
  if (child == "HonorRoyal") mCampType = CampId::Royal;
  HonorBattleManager::SendRank(mCampType);
  UI::Wait();
  // The end of a drag asks for further ranks. RefreshRankList reads mCampType when it runs, so it
  // asks for the camp selected last.
  UI::GetPanel<Panel_Ranks>()->OnDragFinishEvent = Bind(this, &ListItem_HonorRankItem::RefreshRankList);
}

void ListItem_HonorRankItem::Refresh() {
  auto& ranks = HonorBattleManager::RankList;
  FillList<ListItem_HonorRankRes>(grid, ranks.Count(), [&](auto& row, int i) { row.Init(ranks.EntryAt(i).value); });
  auto& own = HonorBattleManager::RankOwnInfo;
  // A rank below 1 means that the player isn't on the board, even if it is the board of its own
  // camp.
  if (mCampType != static_cast<int>(PLAYER::campType) || own.Rank < 1) return SetOnBoard(*bottom, false);
  ShowOwnLine(*bottom, own.Rank, own.Scroe);
  mLabels["Own1"]->SetText(ToText(own.KilledCnt));
  mLabels["Own2"]->SetText(ToText(own.DeadCnt));
}

void ListItem_HonorRankRes::Init(const HonorBattleManager::RankResInfo& info) {
  constexpr int LastCounted = 10000;
  auto row = object->Get<RankRow>();
  row->Show(info.Rank, info.Name, ToText(info.Scroe));
  // Rank 10000 still shows its number; from 10001 on a text replaces it, so this has to follow
  // Show.
  if (info.Rank > LastCounted) Child<Label>("rank")->SetText(TEXT::LABEL("JJCRankBeyond"));
  row->Face()->Show(info.faceUrl, FaceOfJob(info.Hud));
  Child<Label>("Label_Kill")->SetText(ToText(info.KilledCnt));
  Child<Label>("Label_Dead")->SetText(ToText(info.DeadCnt));
}
