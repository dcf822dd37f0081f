/*
 * Lets the player choose a number from one up to the size of a stack, and uses that many. Opening
 * starts with the whole stack, and the buttons move mUseNum within it. If the stack shrinks,
 * OnHeldChanged lowers the choice, or closes the panel once nothing is left.
 */
#include "features/items/panel_use_item.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/items/panel_package_new.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "ui/ui.h"

COMPONENT(Panel_UseItem)

void Panel_UseItem::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  Clicks({{"Mask", &Panel_UseItem::OnClickMask},
          {"Reduce", &Panel_UseItem::OnClickReduce},
          {"Add", &Panel_UseItem::OnClickAdd},
          {"MaxBtn", &Panel_UseItem::OnClickMax},
          {"UseBtn", &Panel_UseItem::OnClickUseSure}});
  Follow(Bind(this, &Panel_UseItem::Held), Bind(this, &Panel_UseItem::OnHeldChanged));
}
// Item keeps the card alive after it has left the inventory, so pileNum counts only while the uid
// is still found there.
int Panel_UseItem::Held() { return Item && PLAYER::GetCardByUID(Item->uid) ? Item->pileNum : 0; }
void Panel_UseItem::OnHeldChanged() {
  if (Held() < 1) return SetVisible(false);
  mMaxNum = Held();
  // With 8 of 10 chosen, a fall to 5 shows 5/5, and a fall to 9 leaves 8/9.
  mUseNum = std::min(mUseNum, mMaxNum);
  UpdateNum();
}
void Panel_UseItem::OnOpen() {
  if (!Item) return;
  mUseNum = mMaxNum = Item->pileNum;
  mLabels["name"]->SetText(Item->Name());
  UpdateNum();
}
void Panel_UseItem::UpdateNum() { mLabels["UseNum"]->SetText(ToText(mUseNum) + "/" + ToText(mMaxNum)); }

void Panel_UseItem::OnClickReduce() {
  if (mUseNum > 1) --mUseNum;
  UpdateNum();
}
void Panel_UseItem::OnClickAdd() {
  if (mUseNum < Item->pileNum) ++mUseNum;
  UpdateNum();
}
void Panel_UseItem::OnClickMax() {
  mUseNum = Item->pileNum;
  UpdateNum();
}
void Panel_UseItem::OnClickUseSure() {
  // The callback holds the card itself, because Item may be another one when the answer comes.
  Item->Use(mUseNum, Bind(this, [this, item = Item] { OnUse(*item); }), Share::UseType::Plain);
}

void Panel_UseItem::OnUse(const Share::CardInfo& used) {
  if (auto bag = UI::GetPanelExist<Panel_PackageNew>()) bag->Invalidate();
  if (Item.Get() != &used) return;  // the screen asks about the next one
  // Copied first, as closing empties OnUseSuccess.
  auto done = OnUseSuccess;
  SetVisible(false);
  done();
}
void Panel_UseItem::OnClose() { OnUseSuccess = nullptr; }
