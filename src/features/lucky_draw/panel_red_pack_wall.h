#pragma once
#include "ui/money_bar.h"
#include "ui/panel.h"

// The wall of red packets, with its prizes and prices.
class Panel_RedPackWall final : public IPanel {
 public:
  void Init();  // shows the wall as it is now

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override { m_moneyBar.Hide(); }

 private:
  void OnInfoClick();
  void OnResetClick();
  void MsgBoxCallback(bool isYes);

  MoneyBar m_moneyBar;
};

class ListItem_RedPack final : public View {
 public:
  void Init(int index);  // from 1

 protected:
  void Clicked() override;

 private:
  void MsgBoxCallback(bool isYes);
  void OnOpen();
  Routine Unwrap(int star);

  int m_index = 1;
};
