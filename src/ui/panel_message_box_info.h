#pragma once
#include "ui/elements.h"
#include "ui/panel.h"
#include "ui/purchase.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What a buy costs, what it gives and how many are left today.
class Panel_MessageBoxInfo final : public IPanel {
 public:
  void SetMessage(MESSAGE_BUYTYPE buy, MESSAGE_TARGETTYPE target, const UI::Offer& offer);
  void SetText(const Ref<Label>& label, std::string_view key);
  void BindCallback(MessageCallback_YesNo callback) { m_callback_yesno = std::move(callback); }
  void OnYes() { Answer(true); }
  void OnNo() { Answer(false); }
  void OnAwake() override;
  void AfterClose() override;

  // --- nothing in the game calls this
  void BindCallback(MessageCallback callback) { m_callback = std::move(callback); }

 private:
  void Answer(bool isYes);
  Ref<Label> m_label_cost, m_label_costVal, m_label_buy, m_label_buyVal, m_label_rest, m_label_restVal;
  Ref<Sprite> m_sprite_cost;
  MessageCallback m_callback;
  MessageCallback_YesNo m_callback_yesno;
};

// What is paid and what is got, side by side; stands on the screen that sells gold.
class Panel_MessageBoxInfo2 final : public Component {
 public:
  struct Exchange {
    std::string_view message, message1;
    std::string_view icon1, icon2;  // of what is paid and what is got
    int price1 = 0, price2 = 0;
    bool isCanBuy = true;  // false: no buys left today
  };
  void Init(const Exchange& exchange);
  void BindCallback(MessageCallback_YesNo callback) { m_callback_yesno = std::move(callback); }
  void OnYes() { Answer(true); }
  void OnNo() { Answer(false); }

 private:
  void Answer(bool isYes);
  void SetPrice(std::string_view label, std::string_view icon, int price);
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  MessageCallback_YesNo m_callback_yesno;
};
