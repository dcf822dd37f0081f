#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/card_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_EquipReInforceSlot;
class MaterialDetail;

// Reinforces a worn piece: when its six materials are in, it becomes the piece of the next phase. The character's sheet
// opens it, and stands aside meanwhile.
class Panel_EquipReInforceLeft final : public IPanel {
 public:
  int SelectedIndexID = -1;  // the piece's slot; set before it shows
  int OffsetX = 10, OffsetY = 0, OffsetXR = 10, OffsetYR = 0;
  static inline Signal<> CloseEvent;

  void SlideLeftIn(float seconds);  // the piece; the other half waits
  void SlideRightIn(float seconds);
  void ShowDetail(int slotID);
  void InitDetail();  // shows the detail of the same slot anew
  void HideDetail();
  void HideDetailOf(std::uint64_t piece, int slotID);  // unless it shows another one by now

  // The server has said yes; in this order.
  void PlayItemReinforceEFF();
  int OriginItemID = -1, NewItemID = -1;
  void InitRes();
  void OpenRes(float delaytime);

  void OnAwake() override;
  void OnOpen() override;
  void AfterClose() override;
  void OnInvalidate() override;

 private:
  Shared<Share::CardInfo> Piece() const;
  void ShowAttributes(const Share::CardInfo& piece);
  void ShowButton(const Share::CardInfo& piece);
  void OnClickReinforce();
  void OnClickPreview();
  void OnClosePreview() { Child("Preview")->SetActive(false); }
  void OnCloseRes() { Child("Res")->SetActive(false); }
  Routine DropResIn(float delay);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  List<Ref<ListItem_EquipReInforceSlot>> mSlots;
  Ref<MaterialDetail> mDetail;
  int SlotID = -1;  // of the detail
};
