#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class PetChest;
class TabBar;

// The hub of battle pets: the summoning chests, the roster, a page of advice, and the pieces. Beside roster and pieces
// stand the places to fight, or those to assist.
class Panel_Pet final : public IPanel {
 public:
  enum Tab { ChestTab, ListTab, AdviceTab, PieceTab };
  static inline GuideCallBackWrapper GuideDoneList;
  static inline Signal<> CloseEvent;  // by its button

  void Init(int tab);  // for the next opening
  int tabIndex = ChestTab;
  void UpdateRedDot(std::string_view str, bool enable);  // "FreePet", "OP" or "PetPiece"
  void PetHelpFirstUnlock();                             // shows the pets flying into the assist slots

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void OnButtonClose() override;

 private:
  enum LeftTab { FightSlots, HelpSlots };
  void OnTab(int index);
  void OnHelpToggleValueChange(int index);
  void UpdatePage1();
  void UpdatePage2();
  void UpdatePage4();
  void UpdateSelPet();
  void RefreshHelpGrid();
  Routine FirstUnlock();
  void OnClickSelect();

  // --- the best that the chests hold
  void OnClickPetPreview();
  void OnClickClose1();
  void ShowPreviewList(bool shown);

  Ref<TabBar> m_tabs, m_leftTabs;
  Ref<Object> m_petGrid, m_helpGrid, previewGrid;
  Ref<PetChest> m_chests[2];
  int curLeftTogIdx = FightSlots;
};
