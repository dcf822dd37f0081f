#pragma once
#include "features/quests/guide_hook.h"
#include "ui/view.h"

class AbiltyBook;
class Panel_Mount;
class PetNode;
struct PKS_ZC_PetResourcesList;
namespace Share {
class PetInfo;
}

// The branch with the nests, inside the stable's window: those that the player has, the next, and a shadow beyond it.
class Panel_PetTree final : public View {
 public:
  static Ptr<Panel_PetTree> Find();  // none while it isn't shown
  void Init(Ptr<Panel_Mount> stable);
  void Open();
  void Close();  // and its pop-ups
  void Refresh();
  void PlayGetEff(const Vector3& where);  // a pet has come; its nest changes after that

 private:
  void UpdateReward();
  void CentreOn(int cell);
  Routine ShowNewPet();
  void OnGetAssetsBtnClick();
  void OnGetAssets(const PKS_ZC_PetResourcesList& m);
  void OnBookshelfBtnClick();
  void OnHelpBtnClick();
  void OnCloseBtnClick();

  Ref<Panel_Mount> parentPanel;
  Ref<Object> petNodeGrid;
  bool isPlayEff = false;
};

// A nest: its pet, the forms to choose from, and its books.
class ListItem_PetTreeNode final : public View {
 public:
  void Init(Shared<PetNode> node);
  static GuideCallBackWrapper GuideDoneList;

 private:
  void Created() override;
  void SetCurShowPet(Shared<Share::PetInfo> form);
  void InitHuanHuaGroup();
  void InitBookGroup();
  void OnIconBtnClick();
  void OnFormClick(Shared<Share::PetInfo> form);

  Shared<PetNode> petNode;
  Shared<Share::PetInfo> m_shown;
};
