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
  void OnClickItem();
};

// What such a material is and gives, with the one thing that can be done about it now.
class MaterialDetail final : public View {
 public:
  Callback<void()> close;
  void Show(const PLAYER::ReinforceSlot& shown);
  void Refresh() { Show(slot); }

 private:
  using Action = void (MaterialDetail::*)() const;
  void Created() override;
  void OnClickMask() { close(); }
  void OnClickConfirm();
  void Active() const;
  void Combine() const;
  void GetPath() const;

  PLAYER::ReinforceSlot slot;
  Action confirmCallBack = nullptr;
};

// The same as a screen of its own.
class Panel_EquipMaterialDetail final : public IPanel {
 public:
  void Init(const PLAYER::ReinforceSlot& slot) { Child<MaterialDetail>("Detail")->Show(slot); }  // then show it
  void OnAwake() override;
};

void ShowWhereToGet(int material);
