#pragma once
#include "ui/message_box.h"
#include "ui/panel.h"

// Sells gold for diamonds; also asks whether to buy other currencies.
class Panel_BuyCoin : public IPanel {
 public:
  void Init();
  void OpenBoxInfo(std::string_view message, std::string_view message1, std::string_view icon1, std::string_view icon2,
                   int price1, int price2, bool isCanBuy, MessageCallback_YesNo callback);
};
