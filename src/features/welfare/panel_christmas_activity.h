#pragma once
#include "ui/panel.h"

class PetInfoNew;
class TabBar;
namespace Share {
class PetInfo;
}

// The holiday: its seven gifts, its exchange, its mount and its pet.
class Panel_ChristmasActivity final : public IPanel {
 public:
  enum Page { GiftPage = 1, ExchangePage, MountPage, PetPage = 6 };
  int TargetPage = -1;  // for the next refresh; it also shows a tab that is still locked
  void Init(int page);
  void SetTabEvent(int mode, bool enable);

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnUpdate() override;
  Callback<void()> PageNow() override;

 private:
  int CurrentPage() const;
  void ShowPage();
  void ShowPage1();
  void ShowPage2();

  // --- holiday_mount.cpp
  void ShowPage3();
  void ShowMountFigure();
  void ShowRiding();
  void OnClickSwitch();
  void OnClickDetail();
  void OnClickBuy();
  void OnBuyClick();
  void OnClickRide();
  void OnGoToClick();

  // --- holiday_pet.cpp
  void ShowPage6();
  void OnGetPet();
  void OnPetDetail();
  void LeaveFor(Ptr<IPanel> screen);

  Ref<TabBar> m_tabs;
  Shared<Share::PetInfo> petInfo;  // the mount; null when the tables name none
  Shared<PetInfoNew> petInfoNew;   // the pet, likewise
  bool isSwitch = true;            // the mount is shown with its rider
  bool m_showsRidden = false;
};
