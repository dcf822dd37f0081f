#pragma once
#include "features/shop/exchanger.h"
#include "ui/elements.h"
#include "ui/message_box.h"
#include "ui/panel.h"

class Panel_MessageBoxInfo2;
struct PKS_ZC_EXCHANGERESULT;
namespace engine {
class CentreOnChild;
class Label;
}  // namespace engine

// Sells gold for diamonds, once or in a series. Its second page asks whether to buy any other currency.
class Panel_BuyCoin final : public IPanel {
 public:
  void Init();  // the page of gold; the caller shows the screen
  void OpenBoxInfo(std::string_view message, std::string_view message1, std::string_view icon1, std::string_view icon2,
                   int price1, int price2, bool isCanBuy, MessageCallback_YesNo callback);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;

  // --- nothing in the game calls these: the box closes this one at any answer
  void MsgBoxCallback(bool isYes) {
    if (isYes) SetVisible(false);
  }

 private:
  void ShowOffer();
  void OnRefreshGold();
  void OnBuyClick();
  void OnRepeatClick();
  void OnRepeatYes();
  void OnRepeatNo();
  void OnCloseClick();
  void OfferSeries();
  void Confirm(std::string_view yesKey);
  void OnBuySuccess(const PKS_ZC_EXCHANGERESULTLIST& m, bool isSeries);
  void ShowResults(bool shown);
  void MoveRows();
  Routine DoItemMove();
  void EnableButtons(bool on);

  UI::Elements<Label> mLabels;
  Ref<Object> main, msgBox, grid;
  Ref<CentreOnChild> coc;
  Ref<Panel_MessageBoxInfo2> boxInfo;
  Shared<Exchanger::Question> ask1;  // of the series while its box is open
  int curItemIdx = 0;                // the next row to drop into its place
  bool isCanBuy = false, m_moving = false;
};

// What one purchase has cost and given.
class ListItem_BuyCoin final : public View {
 public:
  void Init(const PKS_ZC_EXCHANGERESULT& result);
  void EnableDrag(bool on);
};
