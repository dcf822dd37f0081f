#pragma once
#include <map>
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ref.h"
#include "features/recharge/pack_rules.h"

struct MSG_ZC_ACTIVITY_COUNTER_ITEM;

enum class SlotState {
  Waiting,  // for a purchase, a sum, a level
  Ready,    // to be claimed; a bundle for diamonds: to be bought
  Done,     // for today, for the term or for good
};

// One reward of a pack.
struct PackSlot {
  Row row;
  SlotState state = SlotState::Waiting;
  int paid = -1, got = 0;  // today, of slots that allow "Num" claims a day; −1: they take no purchase before
  int rest = 0;            // claims that the whole server has left, of a target

  void SetGot(int count);
};

// A list of rewards for recharging, spending or growing. Most packs run in terms, each with slots of its own.
// PackRules has what differs from kind to kind.
class GiftPack : public base::Tracked {
 public:
  GiftPack(const PackRules& rules, const Row& row, bool isNew);

  const PackRules& rules;
  const Row mData;   // of "Recharge" or "RechargeNew"
  const bool isNew;  // of the new recharge mode
  PackKind Kind() const { return rules.kind; }
  int ID() const { return mData.ID(); }
  int Order() const { return mData.GetInt("order"); }
  std::string Name() const { return mData.GetString("Name"); }

  // --- the term
  base::DateTime startTime, endTime;
  std::string TotalValue;
  void Refresh();  // takes up the term of this moment; an earlier one than the loaded one keeps the slots
  bool IsOpen();
  bool CheckDisable() const;  // now lies outside the term, whose end still belongs to it
  bool CheckVisible() const;  // the term of a new pack is over
  bool HasTab();              // on its welfare screen
  std::string StartTime() const { return rules.Is(InTerms) ? startTime.ToString() : ""; }
  std::string EndTime() const { return rules.Is(InTerms) ? endTime.ToString() : ""; }
  std::string RestTime() const;  // until its end
  std::string WaitTime() const;  // until its start

  // --- the slots
  base::List<PackSlot> giftList;
  int AlreadyPay = 0;  // the sum that the slots are measured by
  bool IsPay = false;  // the growth fund is bought
  base::Ptr<PackSlot> Find(int rowID);
  bool Any(SlotState state) const;
  bool IsNotBuyAll() const;                                // some slot isn't done
  bool Event();                                            // there is something to do
  bool PopEvent() const { return !Any(SlotState::Done); }  // the santo fund is worth a poster
  bool IsAllPaid() const { return !Any(SlotState::Waiting); }
  bool CanGetAll() const { return Any(SlotState::Ready); }
  std::int64_t Missing(const PackSlot& slot) const;  // diamonds, until it is reached
  int TargetIdx() const;                             // the first slot that isn't done; 0 when all are
  int GetUIIdx() const;                              // the slot that the player will want to see

  void Update(const PKS_ZC_VIP_RECHARGE& status);
  void UpdateSpent(int diamonds);
  void UpdateProgress();  // the player's level, or its way to a target
  void SetRestRewardDic(const std::vector<MSG_ZC_ACTIVITY_COUNTER_ITEM>& counts);
  void CatchUp() const;  // a daily reset that is due happens now
  void ResetState();

  // --- paying and claiming, by the id of the slot's row
  void Pay(int rowID);
  void GetReward(int rowID);
  void GetAll();                 // one after the other
  void OnGetReward(bool given);  // the answer to a claim
  void OnClaimed(int rowID);

  // --- nothing in the game calls this
  std::map<int, Row> GiftListForDiscount() const;  // the slots that take more money, by their places

 private:
  void Load(int term);
  void Changed();  // updates the red dots and the screens

  int lastTimeID;
  bool isFirstTerm = false, isGetAll = false;
};
