#pragma once
#include "player/bag.h"
#include "ui/elements.h"
#include "ui/panel.h"

struct PKS_ZC_CARD_EQUIP;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Offers to wear or use an item at once. New equipment is put on by itself when nobody answers for a while.
class Panel_EquipFast final : public IPanel {
 public:
  void Init(base::Shared<Share::CardInfo> card, int index);  // its place in PLAYER::fastList, which it works through
  base::Shared<Share::CardInfo> Offered() const { return card; }

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void OnEquipClick();
  void OnUseClick();
  void OnCloseClick();  // on to the next one
  void OnButtonClose() override { OnCloseClick(); }

 private:
  void TakePlace();  // above the lower edge of the screen, also when a window changes its shape
  void UpdateBorder();
  bool IsWorthIt();
  Routine DoTimer();
  Routine LetPass();
  void OnEquip(const PKS_ZC_CARD_EQUIP& m, Ref<Share::CardInfo> offered);
  void MoveOnFrom(Ref<Share::CardInfo> offered);  // unless the next one is on offer already
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Shared<Share::CardInfo> card;
  int myIdx = 0;
};

// Offers to forge what the bag has everything for.
class Panel_ForgeFast final : public IPanel {
 public:
  void Init(const PLAYER::CardList& forgeList);  // what comes out, and its materials
  void OnAwake() override;
  void OnOpen() override;
  void OnForgeClick();
  void OnCloseClick();
  void OnButtonClose() override { OnCloseClick(); }

 private:
  bool CanForge();
  PLAYER::CardList list;
};
