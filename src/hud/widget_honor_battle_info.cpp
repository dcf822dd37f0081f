/*
 * Fills three ranking rows from HonorBattleManager::RankInfos. Created finds the widgets of each
 * row by path, and every Enabled passes the leading entries through UpdatePlayerInfo to
 * UpdateSingleInfo, which writes one row.
 */
#include "hud/widget_honor_battle_info.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

COMPONENT(Widget_HonorBattleInfo)

void Widget_HonorBattleInfo::Created() {
  static constexpr const char* Names[] = {"Fir", "Sec", "Third"};
  for (int i = 0; i < 3; ++i) {
    const std::string place = Names[i];
    m_places[i] = {Child<Label>(place + "/Label_Name"), Child<Label>(place + "/Label_Score"),
                   Child<Sprite>(place + "/Sprite_Camp"), Child(place)};
  }
}
void Widget_HonorBattleInfo::Enabled() { UpdatePlayerInfo(); }
void Widget_HonorBattleInfo::UpdatePlayerInfo() {
  // The list may be shorter than three, so the loop ends with it: two entries write places 1 and
  // 2.
  for (int i = 0; i < std::min(3, HonorBattleManager::RankInfos.Count()); ++i)
    UpdateSingleInfo(HonorBattleManager::RankInfos[i], i + 1);
}
void Widget_HonorBattleInfo::UpdateSingleInfo(const HonorBattleManager::RankInfo& rank, int place) {
  // Places count from 1, so place 3 is m_places[2], and other values must not reach the array.
  if (place < 1 || place > 3) return;
  const Info& info = m_places[place - 1];
  info.Parent->SetActive(!rank.Name.empty());
  if (rank.Name.empty()) return;
  info.Name->SetText(rank.Name);
  info.Score->SetText(Format(TEXT::LABEL("HonorScore"), rank.Score));
  if (rank.Camp == Util::CampType::Royal) info.Camp->SetSpriteName("hjwd");
  if (rank.Camp == Util::CampType::Freedom) info.Camp->SetSpriteName("zylm");
}
