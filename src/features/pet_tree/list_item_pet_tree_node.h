#pragma once
#include "features/quests/guide_hook.h"
#include "ui/view.h"

class AbiltyBook;
class PetNode;
struct PKS_ZC_AbilityBook;
namespace Share {
class PetInfo;
}

// A nest: its pet, the forms to choose from, and its books.
class ListItem_PetTreeNode final : public View {
 public:
  void Init(Shared<PetNode> node);
  void SetCurShowPet(int index);  // one of its forms, by its "SubType"
  bool CanGet() const { return isHighLight; }
  void SetEff_Highlight(bool shown);
  static GuideCallBackWrapper GuideDoneList;

 private:
  void Created() override;
  void InitPetStar();
  void InitHuanHuaGroup();
  void InitBookGroup();
  void SetVirtueLine(float rate);
  void OnIconBtnClick();
  static void OnBookBtnClick(Shared<AbiltyBook> book);  // the answer may come when the cell has gone
  static void OnOpenBook(const PKS_ZC_AbilityBook& m);

  Shared<PetNode> petNode;
  Shared<Share::PetInfo> m_shown;
  bool isHighLight = false;  // its pet can be obtained now
};

// The player's and shown; the player's; can be hatched; locked.
enum class PetHuanHuaState { Checked, UnChecked, Highlight, Shadow };

// The part FormChoice: one form of a nest's pet.
class ListItem_PetHuanHua final : public View {
 public:
  void Init(Shared<Share::PetInfo> form, bool isShown, Ptr<ListItem_PetTreeNode> petTreeNode);  // without one it hides
  void Select();

  // --- nothing in the game calls this
  PetHuanHuaState MyState() const { return myState; }

 private:
  void Clicked() override;
  void ChangeState();

  Shared<Share::PetInfo> petInfo;
  Ref<ListItem_PetTreeNode> myPetNodeItem;
  PetHuanHuaState myState = PetHuanHuaState::Shadow;
};
