#pragma once
#include "features/equipment/panel_equip_info_tip.h"
#include "features/friends/friend.h"
#include "ui/panel.h"

// What another player wears.
class Panel_PlayerDetailInfo final : public IPanel {
 public:
  static inline Shared<Friend> player;  // set before it opens
  static inline Signal<> closed;        // for a screen that has stepped back meanwhile

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override { closed(); }

  // --- nothing in the game calls this
  void SetPostionZ();  // before the arena's figures

 private:
  void InitEquipItems();
  void InitTip();
  void CreateCharacter();
  void ShowSuit(Panel_EquipInfoTip::Mode mode);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<Friend> m_shown;     // null while it is closed
  List<Ref<Object>> m_built;  // the figure and the cells of this opening
};
