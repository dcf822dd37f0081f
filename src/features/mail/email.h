#pragma once
#include <cstdint>
#include <string>

#include "base/callback.h"
#include "base/date_time.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"

struct PKS_ZC_ATTACHMENT_PICKUP;
struct PKS_ZC_EMAIL_ITEM;
struct PKS_ZC_EMAIL_READ;
struct PKS_ZC_EMAILITEM;
struct PKS_ZC_UPDATE_EMAILITEMS;

// What lies in the mailbox: a letter, or a pile of items that didn't fit into the bag.
struct Email : base::Tracked {
  // Null when the date can't be read, or the item is unknown.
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
  const char* Icon() const { return IsRead ? "e_Open" : "e_Close"; }
  void GetDetail(base::Callback<void(base::Shared<Email>)> read) const;  // null: it has left the list
  void DetailResult(const PKS_ZC_EMAIL_READ& msg);
  void SetDetail(std::string text) { Detail = std::move(text); }
  void Receive(base::Callback<void(const PKS_ZC_ATTACHMENT_PICKUP&)> answer) const;
  void ReceiveResult(const PKS_ZC_ATTACHMENT_PICKUP& msg);

  // --- items
  std::uint64_t RewardUid = 0;
  Row data;  // of "Card"
  int Count = 0, InfoType = 0;
  std::string RewardName() const { return data.GetString("ItemName"); }
  std::string Description() const;                                              // where they come from
  std::string DelTime() const;                                                  // how long they are kept
  using ItemsCallback = base::Callback<void(const PKS_ZC_UPDATE_EMAILITEMS&)>;  // also runs for items that come unasked
  void Get(ItemsCallback answer) const;
  void GetResult(const PKS_ZC_UPDATE_EMAILITEMS& msg);

  // --- nothing in the game calls these
  int Type() const;  // a letter brings 0 nothing, 1 currencies, 2 items, 3 both; of items their id
  std::string AtlasName() const { return data.GetString("AtlasName"); }
  std::string IconName() const { return data.GetString("icon"); }
  const char* BorderName() const;  // "" for an unknown quality
};
using IEmail = Email;
