#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class WonderLandMap;
namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

// One map of the wonderland to choose.
class ListItem_WonderLandMap final : public View {
 public:
  void Init(const WonderLandMap& map, int reached);
  void SetChosen(bool chosen);
  void OnClick();
  int Number = 0;  // from 1

 private:
  bool m_open = false;
};

// The maps of the wonderland.
class Panel_WonderLandMap final : public IPanel {
 public:
  int curstage = 0;                    // the one that is chosen, from 0
  void SwitchStage(int number);        // from 1
  void OpenForPet() { SetDepth(40); }  // above the pop-up that leads here
  static GuideCallBackWrapper GuideDoneList, GuideBackList;

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnInvalidate() override;
  void OnClickStage(int number);
  void OnClickEnter();
  void OnClickPray();
  void OnClickShop();
  void OnButtonClose() override;

 private:
  void ShowStage();
  Ref<Grid> m_maps;
};
