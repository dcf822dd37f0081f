#pragma once
#include "ui/panel.h"

class TabBar;
struct Email;
struct PKS_ZC_ATTACHMENT_PICKUP;
struct PKS_ZC_UPDATE_EMAILITEMS;

// The mailbox: letters, one of which lies open beside their list, and items that wait.
class Panel_Email final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void Read(const Email& letter);
  void Collect(const Email& item);

 private:
  enum Tab { Letters, Items };
  void OnTab(int index);
  void AskForLetters();
  void DetailResult(Shared<Email> letter);
  void ShowDetail();
  void Browse(int step);
  void OnLeftClick() { Browse(-1); }
  void OnRightClick() { Browse(1); }
  void OnFuncBtnClick();
  void ReceiveResult(const PKS_ZC_ATTACHMENT_PICKUP& m);
  void CloseDetail();
  void OnGetAllBtnClick();
  void OnGetAllReward(const PKS_ZC_UPDATE_EMAILITEMS& m);
  void OnBindWXClick() { Start(DoBindWX()); }
  Routine DoBindWX();

  Ref<TabBar> tabGroup;
  Shared<Email> curEmail;     // that lies open, or none
  bool m_hasLetters = false;  // the server has listed them since it was opened
};

// A letter, or a pile of items.
class ListItem_Email final : public View {
 public:
  void Init(Panel_Email& panel, Shared<Email> mail, bool isOpen);
};
