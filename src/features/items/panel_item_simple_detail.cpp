/*
 * Fills and places a tooltip for one item: Init only stores what OnOpen later turns into texts and
 * a position, so it has to come before the panel is shown, and a press outside the buttons closes
 * it again.
 */
#include "features/items/panel_item_simple_detail.h"

#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/tooltip_layout.h"
#include "features/items/ways_to_get.h"
#include "player/card_info.h"
#include "ui/ui.h"

COMPONENT(Panel_ItemSimpleDetail, DownOffset, UpOffset)

void Panel_ItemSimpleDetail::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  mBtns = object->FindDeep("btns");
  Clicks({{"GetWay", &Panel_ItemSimpleDetail::ClickGetWay}});
}

void Panel_ItemSimpleDetail::Init(Shared<Share::CardInfo> card, Mode mode, bool enableMaterial, Ptr<IPanel> prevPanel) {
  mCardInfo = card;
  mMode = mode;
  mEnableMaterial = enableMaterial;
  mPrevPanel = prevPanel;
}

void Panel_ItemSimpleDetail::OnOpen() {
  // Until an Init has brought an item, there is nothing to fill in or lay out.
  if (!mCardInfo) return;
  Tooltip::ShowTexts(*mCardInfo, mLabels, mSprites);
  mSprites["GetWay"]->object->SetActive(mEnableMaterial);
  Tooltip::LayOut(mLabels, mSprites, mBtns);
  // Center is what remains and gets no offset; the other two take theirs from the template.
  const Vector2 place = mMode == Mode::Up ? UpOffset : mMode == Mode::Down ? DownOffset : Vector2{};
  Tooltip::PutOnScreen(*object, mSprites, place);
}
void Panel_ItemSimpleDetail::OnUpdate() {
  if (Tooltip::IsPressedOutside(mBtns)) Close();
}

void Panel_ItemSimpleDetail::ClickGetWay() {
  UI::ShowWaysToGet(mCardInfo->dropInfo(), mPrevPanel);
  Close();
}
