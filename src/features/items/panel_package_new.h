#pragma once
#include "base/list.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ItemNew;
class Presentation;
struct PKS_ZC_ADD_INVENTORY_COUNT;
struct PKS_ZC_CARD_EQUIP;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// The bag: the player's figure with what it wears, and everything that it carries, in five tabs.
class Panel_PackageNew final : public IPanel {
 public:
  // The piece flies to its place, and then it is worn. One flies after another; what still waits when the player
  // touches the screen, or when the bag closes, is put on at once.
  void PlayEquipAnim(Shared<Share::CardInfo> Equip);
  void OnPackBuy(const PKS_ZC_ADD_INVENTORY_COUNT& m);
  void BuyRoom();                            // asks first
  static void MakeWayFor(IPanel& workshop);  // an open bag goes, and comes back when that closes
  Vector3 DetailPlace() const;               // of tooltips: their top left corner, in the world
  int DetailHeight() const;

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override { WearTheRest(); }
  Callback<void()> PageNow() override;
  void OnInvalidate() override;
  void OnUpdate() override;

  void OnTogValueChanged();
  void OnCloseClick() { SetVisible(false); }
  void OnFashionClick();
  void OnDecomposeClick();
  void OnCombineClick();
  void OnSellClick();
  void OnAddClick() { BuyRoom(); }
  void OnTipStarClick();
  void OnTipJewelClick();
  void OnMessagebadge0();
  void OnMessagebadge1();
  void OnMessagebadge2();

 private:
  void ShowNumbers();
  void MakeCharacter();
  void InitEquip();
  void ClearEquip();
  void InitPackageItems();
  void InitTip();
  void ResetScollView();

  // --- putting something on
  Routine PutOnAll();
  Ref<Object> CellOf(const Share::CardInfo& equip) const;
  Routine CreateReplica(Shared<Share::CardInfo> equip, Ref<Object> cell, const Presentation* show);
  void Wear(Shared<Share::CardInfo> equip);
  void WearTheRest();
  void OnEquip(const PKS_ZC_CARD_EQUIP& m);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> characterObj, mainModel, equipGrid;
  Ref<Grid> packageGrid;
  Ref<ScrollView> scrollView;
  Ref<ListItem_ItemNew> item_replica;
  Vector3 originSVPos;
  int originSVBgHeight = 0;
  int curTabKey = 0;  // the class of items on show; 0: all but fashion
  List<Shared<Share::CardInfo>> m_toPutOn;
  TaskHandle m_puttingOn;
  bool m_awaitsAnswer = false;
};
