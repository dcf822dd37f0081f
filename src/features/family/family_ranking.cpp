/*
 * Shows the rank board's page for families and the rows on it. Select asks the server for one
 * camp's ranking and starts a wait; Refresh ends the wait and draws what has arrived in
 * FamilyManager's RankList and RankOwnInfo. The rows and the line for the player's own family
 * share ShowFamilyRank, so their columns stay alike.
 */
#include "features/family/family_ranking.h"

#include <algorithm>

#include "base/format.h"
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
#include "features/family/family_manager.h"
#include "features/family/panel_family_info.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(ListItem_FamilyRankItem)
COMPONENT(ListItem_FamilyRankRes)

void ShowFamilyRank(Object& line, const FamilyInfo& family, const FamilyRankTexts& texts) {
  constexpr int LastRank = 10000;
  const auto row = line.Get<RankRow>();
  row->Show(family.Rank, family.Name, texts.contribution, family.ID == FamilyManager::RealTimeFamilyId);
  // Must follow Show, which has already written the number that this text replaces. Rank 10000
  // still appears as a number, 10001 doesn't.
  if (family.Rank > LastRank) line.Find("rank")->Get<Label>()->SetText(TEXT::LABEL("JJCRankBeyond"));
  row->Face()->Show(family.TopOne->faceUrl, FaceOfJob(family.TopOne->JobID));
  line.Find("Label_Own1")->Get<Label>()->SetText(texts.leader);
  line.Find("Label_Own2")->Get<Label>()->SetText(texts.level);
}

void ListItem_FamilyRankItem::Select(const std::string& parent, const std::string& child) {
  ListItem_RankItem::Select(parent, child);
  // Any other child leaves the camp as it was, and the request then repeats the last one.
  if (child == "Freedom") mCampType = CampId::Freedom;
  if (child == "Royal") mCampType = CampId::Royal;
  FamilyManager::SendRank(mCampType);
  UI::Wait();
}

void ListItem_FamilyRankItem::Refresh() {
  const auto texts = [](const FamilyInfo& family, std::string contribution) -> FamilyRankTexts {
    return {TEXT::LABEL("ZuZhang") + family.TopOne->Name, TEXT::LABEL("FamilyLevel2") + ToText(family.Level),
            std::move(contribution)};
  };
  UI::ReleaseWait();
  const FamilyInfo& own = *FamilyManager::RankOwnInfo;
  // The player's own line belongs only on the board of the player's camp. An ID of 0 is the empty
  // record of somebody without a family.
  bottom->SetActive(mCampType == static_cast<int>(PLAYER::campType) && own.ID > 0);
  if (bottom->Active())
    ShowFamilyRank(*bottom, own, texts(own, TEXT::LABEL("GongXian") + " " + ToText(own.HistoryContribution)));

  auto& families = FamilyManager::RankList;
  // Sorts the shared list itself, highest contribution first. The rank shown in a row is still the
  // one the server sent, not the position in this order.
  std::ranges::stable_sort(families, std::greater(), [](auto& family) { return family->HistoryContribution; });
  FillList<ListItem_FamilyRankRes>(grid, families.Count(), [&](auto& row, int i) {
    const FamilyInfo& family = *families[i];
    row.Init(families[i], texts(family, Format(TEXT::LABEL("Contribution"), family.HistoryContribution)));
  });
  list->Reset();
}

void ListItem_FamilyRankRes::Init(Shared<FamilyInfo> info, const FamilyRankTexts& texts) {
  // The row shares the record, so the card can still be opened from it after RankList has been
  // replaced.
  mInfo = info;
  ShowFamilyRank(*object, *info, texts);
  Listen(object).click = Bind(this, [this](Ptr<Object>) { TargetDetail(); });
}

void ListItem_FamilyRankRes::TargetDetail() {
  constexpr int LastPlayer = 9899999;
  const int leader = mInfo->TopOne->Uid;
  // A leader's uid outside 1 to 9899999 opens no card and gives no message, which covers the 0 of
  // a record without a leader.
  if (leader < 1 || leader > LastPlayer) return;
  if (leader == PLAYER::current_character_uid) UI::FloatingMessage("IsMyself");
  else UI::SetVisiblePanel<Panel_FamilyInfo>(true)->Init(mInfo, true);
}
