#pragma once
#include "features/recharge/vip_manager.h"
#include "ui/elements.h"
#include "ui/money_bar.h"
#include "ui/panel.h"

struct MemberCard;
namespace engine {
class Label;
}

// Over the products: a card that the player holds, with today's diamonds or its renewal.
class MsgPanel final : public View {
 public:
  void Show(const MemberCard& card);

 protected:
  void Created() override;

 private:
  void OnClickOk();
  void OnClickMask() { object->SetActive(false); }
  Callback<void()> m_action;
};

// Recharging, what each VIP level gives, and the orders so far.
class Panel_VIP final : public IPanel {
 public:
  enum class State { Normal = 1, Preview, Record };
  void Init(State state);  // the caller shows the screen
  void OnPowerClick() { Init(State::Preview); }
  void SetPowerEvent(bool enable);
  void ShowMsgPanel(const MemberCard& card);
  static inline Callback<void()> OnPayFinish;  // runs once, when the screen is next closed

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

 private:
  void UpdateVIPInfo();
  void ShowProducts();
  void ShowLevel();
  void ShowRecords();
  void OnRecordClick() { Init(State::Record); }
  void OnReturnClick() { Init(State::Normal); }
  void Turn(int levels);
  void OnLeftClick() { Turn(-1); }
  void OnRightClick() { Turn(1); }
  void OnObtainClick() { VIPManager::GetVIPReward(mCurLevel); }
  void OnDragFinish();

  UI::Elements<Label> mLabels;
  State mState = State::Normal;
  int mCurLevel = 0;  // on the page of gifts
  MoneyBar m_moneyBar;
};

class ListItem_VIPItem final : public View {
 public:
  void Init(const RechargeItem& item);
  void OnItemClick();

 private:
  RechargeItem mItem;
};

class ListItem_RechargeRecord final : public View {
 public:
  void InitWidget(const RechargeRecord& record);
  void OnRemoveClick() { VIPManager::RemoveRecord(m_order); }

 private:
  std::string m_order;
};
