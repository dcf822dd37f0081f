#pragma once
#include "base/list.h"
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
  void DetailResult(Shared<Email> letter);
  void OnGetAllReward(const PKS_ZC_UPDATE_EMAILITEMS& m);  // also for one pile

  // --- nothing in the game calls these
  Routine DoMsg(bool isAll);  // tells what the open letter brings, one thing a second; or what all have brought
  static std::string GetResName(int id);

 private:
  enum Tab { Letters, Items };
  void OnTab(int index);
  void ShowGongGao();
  void ShowWuZi();
  void LookForLetters();
  void OpenResult();
  void Init();
  void InitWuZi();
  void ShowList(std::string_view grid, const List<Shared<Email>>& mails, int description);
  void UpdateTabRed();
  void SetTabRed(int index, bool enable);
  void OnCloseClick() { SetVisible(false); }

  void ShowDetail();
  void Browse(int step);
  void OnLeftClick() { Browse(-1); }
  void OnRightClick() { Browse(1); }
  void OnFuncBtnClick();
  void ReceiveResult(const PKS_ZC_ATTACHMENT_PICKUP& m);
  void OnMaskBtnClick();  // puts the open letter away
  void OnBindWXClick() { Start(DoBindWX()); }
  Routine DoBindWX();
  void OnGetAllBtnClick();

  Ref<TabBar> tabGroup;
  Shared<Email> curEmail;     // the open letter, or null
  bool m_hasLetters = false;  // the server has listed them since it was opened
};

// A letter, or a pile of items.
class ListItem_Email final : public View {
 public:
  void Init(Panel_Email& panel, Shared<Email> mail, bool isOpen);

 private:
  void OnBgClick();
  void OnGetBtnClick();
  Ref<Panel_Email> myPanel;
  Shared<Email> myInfo;
};
