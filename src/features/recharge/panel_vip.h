#pragma once
#include "features/recharge/vip_manager.h"
#include "ui/panel.h"

class MsgPanel;
class VIPContent;
class VIPPreview;
class VIPRecord;

// Recharging, what each VIP level gives, and the orders so far: the player's level above one of these three pages.
class Panel_VIP final : public IPanel {
 public:
  enum class State { Normal = 1, Preview, Record };
  void Init(State state);  // the caller shows the screen
  void OnPowerClick() { TurnTo(State::Preview); }
  void SetPowerEvent(bool enable);
  void ShowMsgPanel(const RechargeItem& card);
  void UpdateRecord();
  static inline Callback<void()> OnPayFinish;  // runs once, when the screen is next closed

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;

  // --- nothing in the game calls these: whatever opens lies above this one, and on the upper layer nothing would
  void ChangeLayerToUI();
  void ChangeLayerToUI_Overstory();

 private:
  void TurnTo(State state);
  void UpdateBtn();
  void UpdateVIPInfo();
  void OnRecordClick() { TurnTo(State::Record); }
  void OnReturnClick() { TurnTo(State::Normal); }

  State mState = State::Normal;
  Ref<VIPContent> mContent;
  Ref<VIPPreview> mPreview;
  Ref<VIPRecord> mRecord;
  Ref<MsgPanel> msgPanel;
};
