#pragma once
#include "base/list.h"
#include "ui/panel.h"

struct PKS_ZC_ADD_DEALNUM;
struct PKS_ZC_CARD_DEAL;
struct PKS_ZC_GET_TAVERN_BOX;
struct PKS_ZC_INVITE_HUNTER;
struct PKS_ZC_TAVERN_BOX_INFO;

// The part WonCard: a card that was just bought, for two seconds.
class WonCard final : public View {
 public:
  void Expect();  // before the request: the card itself may arrive sooner than the answer
  void Show(int cardId, Callback<void()> afterwards = nullptr);

 private:
  void Disabled() override { object->SetActive(false); }
  Routine Stay(Callback<void()> afterwards);
  List<int> m_heldBefore;
};

// Over the tavern's room.
class Panel_Hunter final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;

 private:
  void InitLabels();
  void UpdateTradeCnt();
  void UpdateVerify();
  void ChangeHunter();
  Routine DoNPCWords();
  void EnableUI(bool on);
  void OnBuyCardClick();
  void OnBuyMonsterCard(const PKS_ZC_CARD_DEAL& m);
  Routine AwaitCard();
  void DeleteCard();  // the sale is over
  void OnAddGoldClick();
  void OnAddCntClick();
  void AddCntCallBack(bool isYes);
  void OnBuyTradeCnt(const PKS_ZC_ADD_DEALNUM& m);
  void OnInviteClick();
  void OnInvite(const PKS_ZC_INVITE_HUNTER& m);
  void OnBoxClick();
  void OnBoxOpen(const PKS_ZC_TAVERN_BOX_INFO& m);
  void OnHelpClick();
  void OnClickReturn();
};

// The hunters' box: four cards, of which a draw gives one.
class Panel_HunterBox final : public IPanel {
 public:
  void Init(const PKS_ZC_TAVERN_BOX_INFO& m);
  void OnAwake() override;

 private:
  void OnClickRefresh();
  void OnClickCardBuy();
  void OnCardBuy(const PKS_ZC_GET_TAVERN_BOX& m);
  void OnHelpClick();
};
