#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "net/messages/records.h"

namespace Share {

// One item of the player.
class CardInfo : public base::Tracked {
 public:
  std::uint64_t uid = 0;
  int equip_index = -1;  // the slot in which it is worn
  int type_id = 0;       // the row of the table "Card"
  int pileNum = 0;
  int RefineLevel = 0, Star = 1;
  base::List<PKS_ZC_BAPTIZE_NatureGrade> baptizeList;
  base::List<base::Shared<CardInfo>> jewelList, jewelVIPList;  // by socket; none in an empty one

  int levelLimit() const;
  int sexLimit() const;  // see Actor_Info::CheckGender
};

}  // namespace Share
