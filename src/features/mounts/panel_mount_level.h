#pragma once
#include "base/list.h"
#include "player/prop_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

class TabBar;
namespace engine {
class Label;
}
namespace Share {
class CardInfo;
class PetInfo;
}  // namespace Share

// Raises the level and the stars that all mounts share. The server chooses what is spent.
class Panel_MountLevel final : public IPanel {
 public:
  Shared<Share::PetInfo> petInfo;  // set before it is shown
  void playEff();

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;
  Callback<void()> PageNow() override;

 private:
  bool OnStars() const;
  void ShowColumns();
  void ShowLevelTab();
  void ShowStarTab();
  struct Cost {
    Shared<Share::CardInfo> item;
    std::string count;
  };
  void ShowCosts(const List<Cost>& costs);
  void RefreshRedDot();
  void MaterialClick(Shared<Share::CardInfo> item);
  void OnBtnClick();
  void RaiseLevel();
  void RaiseStar();

  UI::Elements<Label> mLabels;
  Ref<TabBar> m_tabs;
};
