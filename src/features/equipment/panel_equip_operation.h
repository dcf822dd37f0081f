#pragma once
#include "ui/panel.h"

namespace Share {
class CardInfo;
}

// Everything that makes a piece of equipment better.
class Panel_EquipOperation : public IPanel {
 public:
  void Init(Shared<Share::CardInfo> card);
  void EnterFromEquipUI();
  void Init();                                        // the list of worn pieces, anew
  void OnEquipChanged(Shared<Share::CardInfo> card);  // that one is worked on
  void OpenInlay(std::uint64_t uid);                  // then show it
  void UpdateEquip();                                 // the player's items have changed
};
