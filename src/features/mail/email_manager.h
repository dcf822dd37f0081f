#pragma once
#include "base/list.h"

struct PKS_ZC_EMAILITEM;

class EmailManager {
 public:
  static std::string UnreadCnt();  // "" for none
  static bool isHaveRedPoint;  // there is mail to read
  static void BindRewards(const base::List<PKS_ZC_EMAILITEM>& items);  // mails that wait for the player
};
