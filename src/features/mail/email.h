#pragma once
#include <cstdint>
#include <string>

#include "base/date_time.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"

struct PKS_ZC_EMAIL_ITEM;
struct PKS_ZC_EMAILITEM;

// What lies in the mailbox: a letter, or a pile of items that didn't fit into the bag.
struct Email : base::Tracked {
  // None when the date can't be read, or the item is unknown.
  static base::Shared<Email> Letter(const PKS_ZC_EMAIL_ITEM& entry);
  static base::Shared<Email> Item(const PKS_ZC_EMAILITEM& entry);

  enum class Kind { Letter, Item } EmailType = Kind::Letter;
  base::DateTime SendTime;
  bool IsRead = false, IsReceive = false;

  // --- a letter
  int Uid = 0;
  std::string Title, SenderName;
  std::string Detail;                                      // its text, once it was opened
  base::OrderedMap<int, int> ResRewardDic, ItemRewardDic;  // how many of which currency; of which item or pet
  bool HasAttachment() const { return !ResRewardDic.Empty() || !ItemRewardDic.Empty(); }
  const char* Icon() const;

  // --- items
  std::uint64_t RewardUid = 0;
  Row data;  // of "Card"
  int Count = 0, InfoType = 0;
  std::string RewardName() const { return data.GetString("ItemName"); }
  std::string Description() const;  // where they come from
  std::string DelTime() const;      // how long they are kept
};
using IEmail = Email;
