#pragma once
#include "player/bag.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_ITEM_FORGE;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Forges one thing: the list begins with it, its three materials follow.
class Panel_EquipForge final : public IPanel {
 public:
  void Init(const PLAYER::CardList& forgeList);  // once it shows
  bool CanForge() const;                         // the player has all materials

  void OnAwake() override;
  void OnClose() override { ClearCells(); }
  void OnForgeClick();
  void OnCloseClick() { OnButtonClose(); }

 private:
  void OnForge(const PKS_ZC_ITEM_FORGE& m);
  Routine DoSuccess();
  void ClearCells();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> m_cards;
  PLAYER::CardList cardList;
  bool isPackFull = false;  // when the request was sent
};
