#pragma once
#include "ui/panel.h"

class Friend;
class TabBar;

// The player's friends, the players nearby, a search by name, and today's hearts.
class Panel_Friends final : public IPanel {
 public:
  bool isChat = false;              // set before it opens: a partner for a private talk is to be chosen
  bool isInvalidateDelete = false;  // a removal was answered: back to the plain list
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;

 private:
  enum Tab { MyFriends, NearPlayer, Find, Love };
  void OnToggleChange(int index);
  void OnMyFriendsClick();
  void OnNearPlayerClick();
  void OnFindClick();
  void OnLoveClick();
  void OnCloseClick() { SetVisible(false); }
  void ResetDel() { isDel = false; }
  void UpdateRedDot();
  void OnHeartCame();
  void OnNearbyResult();
  void OnDeleteClick();
  void OnFindOkClick();
  void FindResult(Shared<Friend> found);
  void ShowCounts();

  Ref<TabBar> togRoot;
  Shared<Friend> m_found;
  bool isDel = false;
};
