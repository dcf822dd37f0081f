#pragma once
#include <string>

#include "base/callback.h"
#include "base/date_time.h"
#include "base/list.h"
#include "config/data_list.h"
#include "player/reward_info.h"

class Shop;
struct PKS_CC_CARD_BUY;

// An entry in the result of opening a chest: an item or a pet.
class PetBoxReward : public base::Tracked {
 public:
  virtual ~PetBoxReward() = default;
  virtual std::string AtlasName() const = 0;
  virtual std::string IconName() const = 0;
  virtual std::string BorderName() const = 0;  // the frame of its quality; "" without one
  virtual std::string ItemName() const = 0;
  virtual bool IsPet() const = 0;
  virtual bool IsPiece() const = 0;
  virtual int CurrentCount() const = 0;
  virtual void SetCurrentCount(int count) = 0;
};

// What a shop sells: an item or a pet, by a row of that shop's table.
class IGoods : public PetBoxReward {
 public:
  using BuyReply = base::Callback<void(const PKS_CC_CARD_BUY&)>;

  virtual void InitGoods(base::Ref<Shop> shop, const Row& row);
  base::Ref<Shop> myShop;
  Row goodsData;

  // --- the thing itself
  virtual int ID() const = 0;
  virtual std::string Name() const { return ItemName(); }
  virtual std::string Describe() const = 0;
  virtual int HaveNum() const { return 1; }
  int ItemType = 0;  // of an item: its kind within its class

  // --- the offer
  int TypeId() const { return goodsData.ID(); }  // by which the server and the shop know it
  int Price() const { return goodsData ? goodsData.GetInt("Price") : 999; }
  int Price1() const { return goodsData.GetInt("Price1"); }  // before a reduction
  int Price2() const { return goodsData.GetInt("Price2"); }  // during a promotion
  int CurrentCurrenciesType() const { return goodsData.GetInt("Currency"); }
  int Num() const { return goodsData.GetInt("Num"); }                   // pieces in one purchase
  int Max() const { return goodsData.GetInt("Max"); }                   // of one purchase
  int Limit() const { return std::max(goodsData.GetInt("Limit"), 0); }  // purchases for each player; 0: any number
  std::string Ratio() const { return goodsData.GetString("Ratio"); }    // prices that rise, see PLAYER::GetNeedCost
  int ConditionID() const { return goodsData.GetInt("TruggerType"); }
  int GoodsOrder() const { return goodsData.GetInt("Order"); }

  bool IsBuy = false;  // was bought
  bool IsPromotion = false;
  int LimitCnt = 0;  // purchases that are left
  void Reset() { LimitCnt = Limit(); }
  base::DateTime EndTime;
  base::TimeSpan RestTime;
  int FamilyLimitLevel = -1;  // the level that the family needs to buy it
  std::string LimitInfo;      // says so to the player

  // --- paying
  int CoinCnt() const;  // what the player has of its currency; those from 54 on are items
  bool CheckCoin(int count) const;
  int GetBuyMax() const;

  void Buy(int count, BuyReply reply);
  virtual void ResBuy(const PKS_CC_CARD_BUY& m);

  virtual std::string SpecDescribe() const { return Describe(); }

  // --- nothing in the game calls these
  int VIPLevel() const { return goodsData.GetInt("VIPLevel"); }
  base::List<base::Shared<PLAYER::RewardInfo>> RewardList() const;  // what is in a gift
  void Buy(BuyReply reply) { Buy(1, std::move(reply)); }
  virtual int TypeForFrame() const = 0;
  bool fullmoney() const { return CoinCnt() >= Price(); }

 private:
  int UnitPrice() const { return IsPromotion ? Price2() : Price(); }
  BuyReply callback;
};
