#pragma once
#include <string_view>

#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_ItemNew;
struct PKS_ZC_CARD_EQUIP;
struct PKS_ZC_CARD_REMOVE;
struct PKS_ZC_CARD_UNEQUIP;
namespace engine {
class Label;
class Sprite;
}  // namespace engine
namespace Share {
class CardInfo;
}

// What an item is, and what can be done with it. Equipment has a tooltip of its own.
class Panel_ItemDetail final : public IPanel {
 public:
  // From a cell. Without a local position ("-179,123") it opens beside where it was put, in that direction.
  void Init(Ptr<ListItem_ItemNew> item, Vector2 direction, bool showBtns, bool fromPet, Ptr<IPanel> prevPanel,
            std::string_view localPos = {});
  // To read only.
  void Init(Shared<Share::CardInfo> card, Vector3 position, Ptr<IPanel> prevPanel);
  void Stretch(int height);  // at least so high
  void Close() { SetVisible(false); }

  void OnAwake() override;
  void OnClose() override;

  // --- buttons
  void OnUseClick();
  void OnSpeakerUse();
  void OnBagExpandUse();
  void OnFamilyParcticeUse();
  void OnMountDebris1();
  void OnEquipClick();
  void OnInlayClick();
  void OnRecastClick();
  void OnCombineBtnClick();
  void OnDecomposeBtnClick();
  void OnSellBtnClick();
  void OnGetWayBtnClick();
  void OnExchangeClick();

 protected:
  void Frame() override;

 private:
  void Fill();
  bool IsTaken();  // by the server, while the player looks at it
  void UpdateBtns();
  void InitForPet();
  void ShowMain(std::string_view captionKey, void (Panel_ItemDetail::*action)());
  void UseItemConfirm(bool isYes);
  void MsgBoxEnterCallback(bool isYes);
  void MsgBox(bool isYes);
  void OnEquip(const PKS_ZC_CARD_EQUIP& m);
  void OnUnequip(const PKS_ZC_CARD_UNEQUIP& m);
  void OnSell(const PKS_ZC_CARD_REMOVE& m);
  void CloseOver(std::uint64_t uid);

  Ref<ListItem_ItemNew> myItem;  // null when it is to read only
  Shared<Share::CardInfo> curCard;
  bool m_wasHeld = false;  // the player had it when it was shown
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> btns;
  Ref<IPanel> mPrevPanel;
};
