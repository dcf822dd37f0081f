#pragma once
#include <string>

#include "base/ordered_map.h"
#include "config/data_list.h"

struct PKS_ZC_GET_VIP_REWARD;
struct PKS_ZC_RECHARGE_HISTORY;
struct PKS_ZC_VIP_RECHARGE;

struct VIPInfo {
  int Level = 0;
  bool Obtain = false;  // its gift is claimed
  std::string Rewards;  // as in the tables
};

// What money buys: a row of "VipRecharge".
struct RechargeItem {
  enum Tags { Card, Bonus, Recommended };
  Row data;
  int Tag() const { return data.GetInt("Tag"); }
  int Type() const { return data.GetInt("Type"); }  // by which the server and the channel know it
  int Cost() const { return data.GetInt("Money"); }
  int Diamond() const { return data.GetInt("Diamond"); }
  float Dollar() const { return data.GetFloat("Dollar"); }  // 0 where nothing is sold in dollars
  std::string Price() const;                                // as the shop shows it
  std::string Name() const { return data.Name(); }
  std::string Dec() const { return data.GetString("Dec"); }
  std::string Icon() const { return data.GetString("Icon"); }
  int LimitTime() const {
    return data.GetInt("limit");
  }  // this many purchases come with LimitExt more, the others with Ext
  int LimitExt() const { return data.GetInt("limitExtDiamond"); }
  int Ext() const { return data.GetInt("ExtDiamond"); }
  int RestTime() const;  // how many of these are left
  bool Charged() const;  // a card: it was ever bought; a bonus: it is used up
  void Pay() const;

  // --- nothing in the game calls this
  int Pos() const { return data.GetInt("Sort"); }
};

struct RechargeRecord {
  enum class State { SUCCESS, FAILED, PROCESSING };
  State StateInfo = State::PROCESSING;
  std::string ID, Time;
  int Cost = 0;
};

// What the player has recharged, and the VIP level that comes of it. Every purchase for money begins here; its goods
// come from the server alone, with the next status.
class VIPManager {
 public:
  static void Init();  // from the tables
  static void Update(const PKS_ZC_VIP_RECHARGE& msg);
  static inline bool IsInited = false;  // a status has come, and the player is there
  static void Release();                // of the character that leaves

  // --- levels
  static inline int VIPExp = 0;  // all money recharged
  static inline int VIPLevel = 0, MaxLevel = 15;
  static inline base::OrderedMap<int, VIPInfo> VIP;
  // A gift waits: at any level that is reached, at a lower one than this, at a higher one.
  static bool VIPGiftObtainEvent();
  static bool LeftRed(int curLevel);
  static bool RightRed(int curLevel);
  static void GetVIPReward(int level);
  static void OnGetVIPReward(const PKS_ZC_GET_VIP_REWARD& msg);

  // --- products
  static inline base::OrderedMap<int, RechargeItem> RechargeItems;  // the visible ones, by their type
  static void PayForProduct(const std::string& productId, const std::string& productName, int productPrice);
  static void SendOrderId(const std::string& order);

  // --- the members' cards: diamonds a day, and the days before their end from which they are offered again
  static int WeekCardDiamondPerDay();
  static int MonthCardDiamondPerDay();
  static int PermanentCardDiamondPerDay();
  static int WeekCardNotifyDays();
  static int MonthCardNotifyDays();
  static const RechargeItem* MonthCard();  // or null

  // --- for the turntables: money recharged towards each, and today's single draws for diamonds
  static inline int NormalAccumulate = 0, AdvancedAccumulate = 0, NormalFreeCnt = 0, AdvancedFreeCnt = 0;

  // --- the orders, as far as they are loaded; pages count from 1
  static inline base::OrderedMap<std::string, RechargeRecord> Records;
  static inline int curRecPage = 0, totalRecPage = 0;
  static void RequestFirstPage();
  static void RequestNextPage();
  static void OnNextPage(const PKS_ZC_RECHARGE_HISTORY& msg);
  static void RemoveRecord(const std::string& order);
  static void OnRefreshRecord();
  static void Clear() { Records.Clear(); }

  // --- nothing in the game calls this
  static void SendRecord();  // shows the orders that are loaded
};
