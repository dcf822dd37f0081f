/*
 * Shows an item that is still locked, with a countdown and one of two buttons. Init fills the
 * texts and places the panel; after that OnUpdate keeps calling ShowTime, which decides which
 * button is on view. Remaining is read from the synchronised time and feeds countdown, price and
 * buttons alike. Both buttons end in the same Use request.
 */
#include "features/items/panel_item_unlock.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "features/items/tooltip_layout.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ItemUnlock)

void Panel_ItemUnlock::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  btns = object->FindDeep("btns");
  Clicks({{"UseImm", &Panel_ItemUnlock::OnImmClick}, {"UseBtn", &Panel_ItemUnlock::OnUseClick}});
}

void Panel_ItemUnlock::Init(Shared<Share::CardInfo> card, Vector2 direction) {
  mCardInfo = card;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  Tooltip::ShowTexts(*card, mLabels, mSprites);
  auto player = PLAYER::CurrentActorInfo();
  // While there is no actor info, the level is shown white, as if it were high enough.
  mLabels["Level"]->SetColour(player && player->level < card->levelLimit ? COLOR::PaleRedColor : COLOR::WhiteColor);
  ShowTime();
  Tooltip::LayOut(mLabels, mSprites, btns);
  auto& ground = mSprites["Bg"];
  Vector2 size{static_cast<float>(ground->Width()), static_cast<float>(ground->Height())};
  float half = static_cast<float>(UiRoot::Current()->ManualHeight()) / 2;
  // The offset is added to the present position, so a second Init without placing the panel anew
  // would shift it further.
  object->SetLocalPosition(object->LocalPosition() + GetScrConstraintOffset(direction, half, object, size));
}

TimeSpan Panel_ItemUnlock::Remaining() const { return mCardInfo->TotalUnlockTime() - RefreshTimer::GetSyncTime(); }
// Falls as the wait runs down, so a price is never kept: label and click each ask again.
int Panel_ItemUnlock::Cost() const { return Share::CardInfo::GetUnlockCost(Saturate(Remaining().TotalSeconds())); }

void Panel_ItemUnlock::OnUpdate() {
  if (Tooltip::IsPressedOutside(btns)) SetVisible(false);
  else if (mCardInfo) ShowTime();
}

void Panel_ItemUnlock::ShowTime() {
  TimeSpan left = Remaining();
  // Three states: open gives a usable UseBtn; locked and payable gives UseImm with its price;
  // locked and not payable leaves UseBtn in view but unusable.
  bool isOpen = left <= TimeSpan{}, canPay = !isOpen && mCardInfo->NeedCostDiamond();
  auto& use = mSprites["UseBtn"];
  use->object->SetActive(!canPay);
  UI::SetUsable(use, isOpen);
  mSprites["UseImm"]->object->SetActive(canPay);
  if (canPay) mLabels["UseImm"]->SetText(Format(TEXT::LABEL("ItemUnlockCost"), Cost()));
  if (isOpen) mLabels["Time"]->SetText("");
  else if (left.Days() >= 1)
    mLabels["Time"]->SetText(Format(TEXT::LABEL("ItemUnlockDayTime"), left.Days(), left.Hours(), left.Minutes()));
  else mLabels["Time"]->SetText(Format(TEXT::LABEL("ItemUnlockTime"), left.Hours(), left.Minutes(), left.Seconds()));
}

void Panel_ItemUnlock::OnUseClick() {
  mCardInfo->Use(1, nullptr, Share::UseType::Plain);
  SetVisible(false);
}

// The server names its own price and asks before it takes anything.
void Panel_ItemUnlock::OnImmClick() {
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) < Cost()) {
    UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_PAY", "MESSAGE_NO", UI::PayBoxCallBack);
    return;
  }
  // Read before the request: only when the wait was already over does the panel close.
  bool isOpen = Remaining() <= TimeSpan{};
  mCardInfo->Use(1, nullptr, Share::UseType::Plain);
  if (isOpen) SetVisible(false);
}
