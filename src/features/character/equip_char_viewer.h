#pragma once
#include "ui/view.h"

// Shows the player on its child "MainModel" for as long as it is enabled.
class EquipCharViewer final : public View {
 public:
  void EnableCreateModelByJob(std::string job) { mJobID = std::move(job); }  // the next time: in that job, unarmed
  void ReplacePreview();

 private:
  void Enabled() override;
  void Disabled() override;
  void OnEquipCardDrag() { PutSlotsInFront(true); }
  void OnEquipCardRelease() { PutSlotsInFront(false); }
  void PutSlotsInFront(bool inFront);

  Ref<Object> characterObj;
  std::string mJobID;
};
