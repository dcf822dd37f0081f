#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/card_info.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ItemNew;

// One half of the tooltip below: all that there is to say of a piece, down and to the right of its object.
class EquipCard final : public View {
 public:
  void Show(const Share::CardInfo& card, bool withJewels);
  int TextHeight() const { return m_height; }
  void SetHeight(int height);
  void SetMark(std::string_view text);  // in the corner; "" hides it

 private:
  void Place(std::string_view block, bool shown);
  void SetBasicInfo(const Share::CardInfo& card);
  void SetBasicProp(const Share::CardInfo& card);
  void SetInlayInfo(const Share::CardInfo& card);
  void SetBaptize(const Share::CardInfo& card);
  void SetDetail(const Share::CardInfo& card);

  int m_height = 0;
};

// What a piece of equipment is, beside the one that the player wears.
class Panel_EquipDetail final : public IPanel {
 public:
  // Once it shows, at the cell's corner. isOthers: jewels are shown also before the player may use any.
  void Init(Ptr<ListItem_ItemNew> item, Vector2 direction, bool showBtns, bool isOthers);
  void Stretch(int height);  // it is at least so high
  static std::optional<std::string> SellWarning(const Share::CardInfo& card);

  void OnAwake() override;
  void OnClose() override;
  void OnUpdate() override;

 private:
  void ShowButtons(const Share::CardInfo& card);
  void OnEquipBtnClick();
  void OnSellBtnClick();
  bool CheckNeedConfirm(const Share::CardInfo& card);  // true: the player is being asked
  void Sell(std::uint64_t uid);
  void CloseOver(std::uint64_t uid);
  void OnDecomposeBtnClick();
  void OnEquipRefine();

  Ref<EquipCard> leftPanel, rightPanel;  // the worn piece, and the one that was tapped
  Ref<Object> mBtns;
  Ref<ListItem_ItemNew> myItem;  // is let go when it closes
  std::uint64_t m_shownUid = 0;  // the cell may show another piece by the time of a tap
  bool m_wornIsBetter = false;
};
