/*
 * Draws the happiness ranking from the lists that WeddingManager holds. OnGetLoverRanking replaces
 * those lists and then invalidates the panel, which redraws the player's own row at the bottom and
 * the whole list above it. Both use Listitem_HappinessRank, and a flag tells the own row from the
 * rest.
 */
#include "features/wedding/panel_lover_ranking.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/wedding/wedding_manager.h"
#include "ui/list.h"
#include "ui/small_panels.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_LoverRanking)
COMPONENT(Listitem_HappinessRank)

void Panel_LoverRanking::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_LoverRanking::OnButtonClose}, {"I", &Panel_LoverRanking::OnClickRankingDetail}});
}

void Panel_LoverRanking::OnInvalidate() {
  InitBottom();
  InitList();
}

void Panel_LoverRanking::InitBottom() {
  const auto& own = WeddingManager::myRankingInfo;
  // Without an own rank, the row gives way to the Label_NoContent text and isn't filled.
  SetSelfRankingVisible(own.has_value());
  if (own) Child<Listitem_HappinessRank>("Bottom/Content")->Init(*own, true);
}

void Panel_LoverRanking::SetSelfRankingVisible(bool visible) {
  Child("Bottom/Content")->SetActive(visible);
  Child("Bottom/Label_NoContent")->SetActive(!visible);
}

void Panel_LoverRanking::InitList() {
  using WeddingManager::rankings;
  FillList<Listitem_HappinessRank>(Child("ScrollView/Grid"), static_cast<int>(rankings.size()),
                                   [](auto& row, int i) { row.Init(rankings[i]); });
  // Comes after the list is filled, so that the scroll view is reset with the new rows in place.
  Child<ScrollView>("ScrollView")->Reset();
}

void Panel_LoverRanking::OnClickRankingDetail() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("RankingRuleTitle"), TEXT::LABEL("RankingRuleDetail"));
}

void Listitem_HappinessRank::Init(const WeddingManager::RankingInfo& info, bool isOwn) {
  InitBasic(info);
  UpdateSprites(info, isOwn);
}

void Listitem_HappinessRank::UpdateSprites(const WeddingManager::RankingInfo& info, bool isOwn) {
  constexpr int LastCounted = 49;
  // Ranks 1 to 3 get a medal instead of a number: rank 2 shows "medal_2" and an empty label, rank
  // 12 shows no medal and "12".
  const bool hasMedal = info.rank >= 1 && info.rank <= 3;
  Child<Sprite>("Sprite_Bg")->SetSpriteName(isOwn ? "row_on" : "row");
  Child("Sprite_Rank")->SetActive(hasMedal);
  if (hasMedal) Child<Sprite>("Sprite_Rank")->SetSpriteName("medal_" + ToText(info.rank));
  // Only the player's own row can swap a high rank for a fixed text; listed couples keep their
  // number.
  Child<Label>("Label_Rank")
      ->SetText(hasMedal                           ? ""
                : isOwn && info.rank > LastCounted ? TEXT::LABEL("RankOutOf50")
                                                   : ToText(info.rank));
}

void Listitem_HappinessRank::InitBasic(const WeddingManager::RankingInfo& info) {
  Child<Label>("Label_Name1")->SetText(info.name1);
  Child<Label>("Label_Name2")->SetText(info.name2);
  Child<FaceIcon>("Face1")->Show(info.faceUrl1, FaceOfJob(info.job1));
  Child<FaceIcon>("Face2")->Show(info.faceUrl2, FaceOfJob(info.job2));
  Child<Label>("Label_HappinessValue")->SetText(Format(TEXT::LABEL("HappinessValue"), info.happyValue));
}
