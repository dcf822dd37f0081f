#pragma once
#include "features/quests/guide_hook.h"
#include "ui/view.h"

class PetInfoNew;

// A pet as a small cell that can be ticked.
class ListItem_PetItem final : public View {
 public:
  enum Type {
    FightToggle,  // a tap sends it to fight, or calls it back
    Feed,         // … chooses it to be eaten
    Look,         // … shows it large
  };
  static inline GuideCallBackWrapper GuideDoneList;

  void Init(Shared<PetInfoNew> pet, Type type);
  void Select();
  Shared<PetInfoNew> petInfo;
  bool isSelected = false;

 protected:
  void Created() override;

 private:
  void OnIconClick();
  void ToggleFighting();
  void ToggleFeed();
  void Mark(bool selected);
  Type myType = Look;
};
