#pragma once
#include <string>
#include <vector>

#include "features/recharge/gift_pack.h"
#include "ui/rewards.h"
#include "ui/view.h"

// What a row says of one slot of a pack, and what its button does.
struct PackRow {
  enum Button { None, Claim, Pay, Grey };
  std::string title, note;
  std::string rewards, tips;  // as in the tables
  Button button = None;
  std::string caption;
  int price = 0;                        // diamonds, in the caption's place
  bool taken = false, soldOut = false;  // the stamp in the button's place
  bool shimmers = false;
  Callback<void()> click;
};
PackRow RowOf(Shared<GiftPack> pack, const PackSlot& slot);
std::vector<PackRow> RowsOf(Shared<GiftPack> pack);  // the rows that its page shows

std::string PackText(const GiftPack& pack, std::string_view key);  // the new mode has texts of its own
// "id:type:least:most:ratio|…"; an entry that is cut short is left out.
std::vector<UI::Reward> PackRewards(std::string_view cell);

class ListItem_WelfareActivity : public View {
 public:
  void Init(const PackRow& row);
  void OnClick() { m_click(); }

 private:
  Callback<void()> m_click;
};

// Below a gift of the shop: the reward for diamonds spent that its purchase brings nearer.
class ListItem_ShopActivity final : public ListItem_WelfareActivity {
 public:
  void InitGift9(Shared<GiftPack> pack, const PackSlot& slot);
};

// The same for a member's card, upright.
class ListItem_MemberCard final : public View {
 public:
  void Init(Shared<GiftPack> pack, const PackSlot& slot);
  void OnClick() { m_click(); }

 private:
  Callback<void()> m_click;
};
