#pragma once
#include "ui/view.h"

class PetInfoNew;

// The pieces of one pet: how many are still missing, and the call once they are complete.
class ListItem_PetPiece final : public View {
 public:
  void Init(Shared<PetInfoNew> piece);
  void SetRed(bool enable) { Child("Sprite_Red")->SetActive(enable); }

 protected:
  void Created() override;

 private:
  void OnCallClick();
  void OnAddClick();
  Shared<PetInfoNew> petInfo;
};
