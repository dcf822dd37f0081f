#pragma once
#include <limits>

#include "base/callback.h"

struct PKS_ZC_ADD_DEALNUM;
struct PKS_ZC_CARD_DEAL;
struct PKS_ZC_GET_TAVERN_BOX;
struct PKS_ZC_INVITE_HUNTER;
struct PKS_ZC_TAVERN_BOX_INFO;
struct PKS_ZC_TAVERN_INFO;

// The tavern, where five hunters sell cards in turn: a room that is laid far off over the zone, and ends with it.
class HunterManager {
 public:
  static constexpr int kHunters = 5;
  static inline int restTradeCnt = 0;
  static inline int curHunterIdx = 0, lastHunterIdx = -1;
  static inline bool isIgnoreTradeCnt = false;  // the hunter was invited: it asks for neither a trade nor gold
  static inline int curCardPrice = 0;
  static int InvitePrice();
  static int TradeCntCost();   // diamonds for one more trade
  static int TotalTradeCnt();  // how many may be bought in a day

  static bool IsHunter();  // the player is there, or on the way; the zone takes no moves
  static constexpr int IdOf(int hunter) { return std::numeric_limits<int>::max() - hunter; }
  static bool IsOne(int id) { return id > IdOf(kHunters); }  // no server knows them
  static void Init();                                        // nothing happens while that is so
  static void Recover();                                     // back to the zone
  static void Forget();                                      // all data from the server
  static void UpdateCardPrice();
  static void CallNextHunter();
  static inline base::Callback<void()> onInitFinish, onHunterChanged;

  template <class Message>
  using Reply = base::Callback<void(const Message&)>;
  static void BuyTradeCnt(Reply<PKS_ZC_ADD_DEALNUM> done);
  static void BuyMonsterCard(Reply<PKS_ZC_CARD_DEAL> done);  // `done` runs when the hunter has handed it over
  static void InvitateHunter(Reply<PKS_ZC_INVITE_HUNTER> done);
  static void OpenBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done);
  static void RefreshBox(Reply<PKS_ZC_TAVERN_BOX_INFO> done);
  static void BuyBoxCard(Reply<PKS_ZC_GET_TAVERN_BOX> done);

  // --- messages from the server
  static void SetInfo(const PKS_ZC_TAVERN_INFO& m);
  static void OnBuyTradeCnt(const PKS_ZC_ADD_DEALNUM& m);
  static void OnBuyMonsterCard(const PKS_ZC_CARD_DEAL& m);
  static void ExeBuyCardCallback(const PKS_ZC_CARD_DEAL& m);
  static void OnInvitateHunter(const PKS_ZC_INVITE_HUNTER& m);
  static void OnBox(const PKS_ZC_TAVERN_BOX_INFO& m);
  static void OnBuyBoxCard(const PKS_ZC_GET_TAVERN_BOX& m);
};
