#pragma once
#include "base/list.h"

struct PKS_ZC_EMAILITEM;

class EmailManager {
 public:
  static bool IsHaveRedPoint();
  static std::string UnreadCnt();  // "" for none
  static void BindRewards(const base::List<PKS_ZC_EMAILITEM>& items);  // mails that wait for the player
};
