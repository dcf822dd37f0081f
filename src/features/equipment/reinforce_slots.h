#pragma once
#include "features/equipment/reinforce.h"
#include "ui/panel.h"

// One of the six materials on the screen of reinforcing.
class ListItem_EquipReInforceSlot final : public View {
 public:
  int SlotID = -1;  // by the template
  void OnInvalidate(const Share::CardInfo& piece);
  void PlayFireEFF();

 private:
  void Created() override;
  void UpdateMode(PLAYER::ReinforceSlot::STATUS status);
  void UpdateSlotInfo(const PLAYER::ReinforceSlot& slot);
  void OnClickItem();
};

// What such a material is and gives, with the one thing that can be done about it now.
class MaterialDetail final : public View {
 public:
  Callback<void()> close;
  void Show(const PLAYER::ReinforceSlot& shown);
  bool standsAlone = false;  // as a screen of its own, it lets the phase say whether a missing material is combined

 private:
  using ActionCallback = void (MaterialDetail::*)() const;
  void Created() override;
  bool CheckInCombineXML() const;
  void UpdateStatus();
  void UpdateSlotInfo();
  void OnClickMask() { close(); }
  void OnClickConfirm();
  void Active() const;
  void Combine() const;
  void GetPath() const;

  PLAYER::ReinforceSlot m_slot;
  ActionCallback confirmCallBack = nullptr;
};

// The same as a screen of its own.
class Panel_EquipMaterialDetail final : public IPanel {
 public:
  void OnAwake() override;

  // --- nothing in the game calls this
  void Init(const PLAYER::ReinforceSlot& slot) { Child<MaterialDetail>("Detail")->Show(slot); }  // then show it
};

void ShowWhereToGet(int material);
