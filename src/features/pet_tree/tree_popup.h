#pragma once
#include "features/pet_tree/ways_beside.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class PetInfo;
}

// A pop-up of the pet tree. It is a part of its host's template, and is shown and hidden by its own object: by a tap
// on "Sprite_Mask" or "Sprite_Close", and with the host.
class TreePopup : public View {
 public:
  void Close() { object->SetActive(false); }
  virtual void OnButtonClose() { Close(); }  // its close button, the shade and the back key
  bool IsOpen() const { return object->Active(); }

 protected:
  void Show() { object->SetActive(true); }
  virtual void OnAwake() {}
  virtual void OnClose() {}
  Ref<WaysBeside> Ways() const { return Child<WaysBeside>("Sheet"); }  // of those whose sheet has them

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;

 private:
  void Created() final;
  void Disabled() final;
};

// A screen that only carries pop-ups. It is there as long as one of them is. The back key closes the latest of them.
class PopupHost : public IPanel {
 public:
  void OnButtonClose() override;
  void OnUpdate() override;
};

// The part FormStage: one form of a pet with its name, stage, speed and stars.
void ShowForm(const Object& stage, const Share::PetInfo& form);
void ClearForm(const Object& stage);
