#pragma once
#include "base/list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_EquipIcon;
class Panel_EquipReInforceLeft;
class Panel_JobChangingSystem;

// The character's sheet: the player among the pieces that it wears, or among its looks. The attributes, the conditions
// of the next job, the wardrobe and the reinforcing of a piece slide out beside it; see character_sheet_slides.cpp.
class Panel_CharacterInfo final : public IPanel {
 public:
  static constexpr int kSlots = 13, EquipCnt = 6;
  Callback<void()> closed;  // by a close button
  int OffsetX = -200;       // where it stands while the job's leaf is out
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

  void SetPanelClose();
  void ShowFigure(bool shown);
  void OnClick_Exterior();  // between pieces and looks
  static bool CheckSlotOpen(int slot);

  void ResetPanel_ForJob();    // folds the job's leaf back
  void CloseHe();              // puts the wardrobe away
  void MoveAside(bool aside);  // with the attributes, while a piece is reinforced

  void OnAwake() override;
  void OnButtonClose() override { SetPanelClose(); }
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;

  // --- nothing in the game calls these
  void ReplacePreview(int equipIdx);  // in the mode that shows this slot
  void ShowJobChangingSystem();
  void ShowEquipSlot(int slot);
  void TweenInOut(Ptr<IPanel> pre, Ptr<IPanel> after, float offsetX, float offsetY);
  void MatchInventoryPos();
  void SetWinPos(float offsetX, float offsetY) { object->SetLocalPosition({offsetX, 0, offsetY}); }

 private:
  void Init_EquipSlot();
  void CloseChildrenPanel();
  void CheckDressOpen();
  void CheckEvent();
  void ChangeExpGauge(double fill);
  void ShowSlots();
  void UpdateChangingJobMode();
  void OnClickEquipSlot(int slot);
  void OnClickEquipSlot_Fashion(int slot);
  void OnClickJobChanging();
  float FoldJobPanel();  // the seconds that this takes

  Routine showJobChange(float delay);
  void StartPanelTween(Ptr<Panel_JobChangingSystem> panelJob);
  Routine showLefts(float delay, int slot);
  Ptr<Panel_EquipReInforceLeft> InitEquipReInforce(int slot, float seconds);
  Routine OpenReInforcePanel(Ref<Panel_EquipReInforceLeft> reinforce, float delay);
  Routine showPackage(float delay);
  Routine OpenPanelDelay(Ref<IPanel> panel, float delay, Vector3 place);
  Routine ClosePanelDelay(Ref<IPanel> panel, float delay);
  Routine SetDepthDelay(Ref<IPanel> panel, float delay, int depth);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  List<Ref<ListItem_EquipIcon>> equipSlot;
  bool m_isExterior = false, m_isAside = false;
};
