#pragma once
#include "features/recharge/vip_manager.h"
#include "ui/view.h"

// The page of Panel_VIP that sells diamonds and the members' cards.
class VIPContent final : public View {
 public:
  void Init();
};

class ListItem_VIPItem final : public View {
 public:
  void Init(const RechargeItem& item);
  void OnItemClick();

  // --- nothing in the game calls this
  const RechargeItem& Info() const { return mItem; }

 private:
  RechargeItem mItem;
};

// Over the products: a card that the player holds, with today's diamonds or its renewal.
class MsgPanel final : public View {
 public:
  void Init(const RechargeItem& card);

 protected:
  void Created() override;

 private:
  enum class Role { Close, Claim, Renew };  // of its one button
  void Refresh();
  void OnButtonClick();
  void OnClickOk() { object->SetActive(false); }

  RechargeItem myItem;
  Role m_role = Role::Close;
};
