/*
 * Builds an area from its table row and fills its star boxes, then answers for either mode how
 * many stars were earned and whether a box waits to be opened. The constructor reads the texts and
 * limits first and then lets InitBoxReward pick the area's boxes from a table shared by all areas.
 */
#include "features/dungeons/dungeon_map.h"

#include <algorithm>

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/dungeon_store.h"
#include "player/limit_id.h"
#include "player/verification.h"

void RewardBoxInfo::GetRewardList(RewardBoxInfo& info, std::string_view str) {
  info.Reward.Clear();
  for (auto& entry : Split(str, "|", EmptyParts::Drop)) {
    auto parts = SplitInts(entry, ":");
    // The first number is the id and the fourth the count, so "5:0:0:10|7:1" gives 10 of id 5 and
    // skips the second entry as too short.
    if (parts.size() > 3) info.Reward.Set(parts[0], parts[3]);
  }
}

std::string RewardBoxInfo::NameOf(int id) {
  Row card = ItemRow(id);
  return card ? card.GetString("ItemName") : TEXT::LABEL("Coin" + ToText(id));
}
std::string RewardBoxInfo::Contents() const {
  std::string text;
  for (auto& [id, count] : Reward) text += (text.empty() ? "" : "\n") + NameOf(id) + " x " + ToText(count);
  return text;
}

DungeonMap::DungeonMap(int index) : Index(index) {
  Row row = DataListManager::inst.GetData("DungeonMap", index);
  Title = PLAYER::InLanguage(row, "Name");
  BG = row.Get("TitleBG");
  EliteBG = row.Get("MapBGElite");
  NormalCnt = row.GetInt("NormalCnt");
  EliteCnt = row.GetInt("EliteCnt");
  UnlockLevel = Verification::GetLimitLevel(LIMIT::FirstArea + index - 1);
  InitBoxReward();
}

void DungeonMap::InitBoxReward() {
  int boxes[] = {0, 0, 0};  // by mode
  auto table = DataListManager::inst.GetDataList("StageStarReward");
  if (!table) return;
  for (Row row : *table) {
    const int mode = row.GetInt("StageType");
    // The mode is checked before it serves as an index into boxes. Rows beyond the third box of a
    // mode are ignored.
    if (row.GetInt("AreaID") != Index || mode < DEF_DUNGEON::Normal || mode > DEF_DUNGEON::Elite ||
        boxes[mode] == MaxBoxCnt)
      continue;
    RewardBoxInfo& box = BoxInfo(mode)[boxes[mode]++];
    box.UnLockStarNum = row.GetInt("StarsNum");
    box.AreaID = Index;
    RewardBoxInfo::GetRewardList(box, row.Get("Reward_Preview"));
  }
}

bool DungeonMap::IsHaveEvent(int mode) const {
  return std::ranges::any_of(BoxInfo(mode), [](auto& box) { return box.Status == RewardBoxStatus::UNOPEN; });
}
int DungeonMap::GetPassedStar(int mode) const {
  int stars = 0;
  // The stage is used without a check, so the list may hold only ids that DungeonsOf knows for
  // this mode.
  for (int id : List(mode)) stars += PLAYER::DungeonsOf(mode).At(id)->StarNum;
  return stars;
}
