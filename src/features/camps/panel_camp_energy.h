#pragma once
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class CampTotem;
struct PKS_ZC_TOTEM_CHARGED;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Charging the totems of the player's camp, each on a tab.
class Panel_CampEnergy final : public IPanel {
 public:
  void Init(int index) { tabIndex = index; }  // from 0, for the next showing
  void SetRed(int index, bool enable);        // from 1
  static inline GuideCallBackWrapper GuideDoneList;

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;

  // --- nothing in the game calls this
  void UpdateRedDot() {}

 private:
  CampTotem& Totem() const;
  void OnTab(int index);
  void ShowProperties();
  void ShowBars();
  void OnClickEnergyItem(int bar);  // from 1
  void OnClickEnergy();
  void OnEnergy(const PKS_ZC_TOTEM_CHARGED& m);
  void OnInfoClick();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  int tabIndex = 0;
};
