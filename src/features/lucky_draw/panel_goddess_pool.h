#pragma once
#include "ui/money_bar.h"
#include "ui/panel.h"

class Panel_GoddessPool final : public IPanel {
 public:
  void PlayGeteff();

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override { m_moneyBar.Hide(); }
  void OnInvalidate() override;

 private:
  void ShowGlow(bool shown);
  void OnWaitOver();
  void OnLifeOver();
  void OnClickBtn();

  Ref<Object> btnEff;
  MoneyBar m_moneyBar;
};
