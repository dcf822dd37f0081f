#pragma once
#include <string>

#include "base/ordered_map.h"

struct RankNode {
  std::string Name, CNName, GridName;
  int Index = 0;
};
struct RankTop {
  std::string Name, CNName, GridName;
  base::OrderedMap<std::string, RankNode> Children;
  int Index = 0;
};

// The tabs of the rank board, in the order of the table "Rank".
class RankManager {
 public:
  static RankManager& Inst();
  const base::OrderedMap<std::string, RankTop>& RankDic();
  void AddTop(const RankTop& top) { m_tops.Set(top.Name, top); }  // replaces one of its name, with all its children

 private:
  void InitRankNode();
  base::OrderedMap<std::string, RankTop> m_tops;
};
