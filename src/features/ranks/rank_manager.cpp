/*
 * Builds the tabs of the rank board from the table "Rank" on first use.
 */
#include "features/ranks/rank_manager.h"

#include "config/data_list_manager.h"

RankManager& RankManager::Inst() {
  static RankManager manager;
  return manager;
}

const OrderedMap<std::string, RankTop>& RankManager::RankDic() {
  if (m_tops.Empty()) InitRankNode();
  return m_tops;
}

void RankManager::InitRankNode() {
  for (Row row : *DataListManager::inst.GetDataList("Rank")) {
    RankTop top{
        .Name = row.GetString("parent"), .CNName = row.GetString("parentName"), .Index = row.GetInt("parentIndex")};
    // Index 0 marks the row of the tab itself; other rows are its children.
    const int childIndex = row.GetInt("childIndex");
    if (childIndex == 0) {
      top.GridName = row.GetString("grid");
      AddTop(top);
      continue;
    }
    // Serves a parent that has no row of its own. If it has one, that row must stand before its
    // children, as AddTop would otherwise replace the tab and drop them.
    if (!m_tops.Contains(top.Name)) AddTop(top);
    m_tops.At(top.Name).Children.Set(row.Name(),
                                     {row.Name(), row.GetString("childName"), row.GetString("grid"), childIndex});
  }
}
