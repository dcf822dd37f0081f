#pragma once
#include "ui/view.h"

// Shows the player on its child "MainModel" for as long as it is enabled.
class EquipCharViewer final : public View {
 public:
  void EnableCreateModelByJob(std::string job);  // the next time: in that job, unarmed

  // --- nothing in the game calls these
  void ReplacePreview();
  Routine ChangeAnim();  // the figure stands at ease

 private:
  void Enabled() override;
  void Disabled() override;
  void CreateCharacter(bool byJob);
  void OnEquipCardDrag() { PutSlotsInFront(true); }
  void OnEquipCardRelease() { PutSlotsInFront(false); }
  void PutSlotsInFront(bool inFront);

  Ref<Object> characterObj;
  bool mCreateModelByJob = false;
  std::string mJobID;
};
