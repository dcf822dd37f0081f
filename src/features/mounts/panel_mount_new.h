#pragma once
#include "base/list.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class MountPreview;
struct MountActivation;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class PetInfo;
}

// All mounts that the player may know of: here they are activated and ridden.
//   UI::GetPanel<Panel_MountNew>()->SetCurMount(50032099);   // then show it
class Panel_MountNew final : public IPanel {
 public:
  void SetCurMount(int id);  // a row of "PetMounts": chosen at once, or at the next opening that lists it
  void ShowModel(bool isVisible);
  static GuideCallBackWrapper GuideDoneList;

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void OnUpdate() override;
  Callback<void()> PageNow() override;
  void OnCultureClick();

 private:
  void ChooseFirst();
  int GetCurItem();
  void OnTogValueChanged(Shared<Share::PetInfo> mount);
  void DoSVPos(int row);
  void ShowAttributes();
  void RefreshRedDot();
  void OnGreenBtnClick();
  void OnUpgradeClick();
  void OnDetailBtnClick();

  // For a mount that the player hasn't yet: mount_purchase.cpp
  void ShowOffer();
  void OnRedBtnClick();
  void OnActiveClick();
  void OnPayClick();
  void OnBuyClick(const MountActivation& way);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> grid;
  Ref<MountPreview> mainModel;
  List<Shared<Share::PetInfo>> m_mounts;
  Shared<Share::PetInfo> curMount;
  std::optional<int> specificMountID;
  int m_riddenShown = 0;
};

class ListItem_MountNew final : public View {
 public:
  void Init(Shared<Share::PetInfo> mount, bool isChosen);
  Callback<void(Shared<Share::PetInfo>)> chosen;

 private:
  void Clicked() override { chosen(petInfo); }
  Shared<Share::PetInfo> petInfo;
};
