// The gallery's button for a mount that the player hasn't yet.
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/usable.h"

// The condition that isn't met, or the items that are needed.
static std::string NeedOfOffer(const MountActivation& way) {
  // Vip and CampLeader give an empty text once they are met. Activity gives its text either way,
  // and the remaining kinds leave the wording to NeedOfItems.
  switch (way.kind) {
    case MountActivation::Vip: return way.IsMet() ? "" : Format(TEXT::MESSAGE("NeedVIP"), way.amount);
    case MountActivation::CampLeader: return way.IsMet() ? "" : TEXT::MESSAGE("NeedCampLeader");
    case MountActivation::Activity: return TEXT::MESSAGE("ActivityMount");
    default: return way.NeedOfItems();
  }
}
static std::string NeedBesideLevel(const MountActivation& way) {
  // Used while the player's level is too low, so the further condition is named whether or not it
  // is already met. Of the currencies only diamonds get a text here.
  switch (way.kind) {
    case MountActivation::Vip: return Format(TEXT::MESSAGE("NeedVIP"), way.amount);
    case MountActivation::CampLeader: return TEXT::MESSAGE("NeedCampLeader");
    case MountActivation::LoversItem: return TEXT::MESSAGE("LoversActivityMount");
    case MountActivation::Currency:
      return way.type == static_cast<int>(CurrenciesType::Diamond) ? Format(TEXT::MESSAGE("NeedDiamondBuy"), way.amount)
                                                                   : "";
    default: return way.NeedOfItems();
  }
}

// The level comes before everything else: while it is too low, the first label names the level and
// the second the other condition. Once it is reached, the first label takes over that condition
// and the second is emptied.
void Panel_MountNew::ShowOffer() {
  const MountActivation way(*curMount);
  const bool oldEnough = curMount->LevelCondition();
  // A price shows only from the required level on; below it the button keeps its "MountActivate"
  // caption even for a mount that is sold.
  const bool priced = oldEnough && way.IsPurchase();
  mLabels["ActiveLimit1"]->SetText(oldEnough ? NeedOfOffer(way)
                                             : Format(TEXT::MESSAGE("MountLvLimit"), curMount->LevelLimit()));
  mLabels["ActiveLimit1"]->SetColour(oldEnough && way.IsMet() ? COLOR::BeigeColor : COLOR::Tip_Orange);
  mLabels["ActiveLimit2"]->SetText(oldEnough ? "" : NeedBesideLevel(way));

  Child("Sprite_RedBtn/Price")->SetActive(priced);
  if (priced) {
    UI::UpdateItemIconSprite(mSprites["Diamond"], MountActivation::Atlas, way.GetCoinSpriteName());
    mLabels["Diamond"]->SetText(ToText(way.amount));
  }
  const bool past = oldEnough && way.kind == MountActivation::PastHoliday;
  mLabels["RedBtn"]->SetText(priced ? "" : TEXT::LABEL(past ? "HolidayMountTimeOut" : "MountActivate"));
  const bool usable = oldEnough && way.kind != MountActivation::Unknown;
  UI::SetUsable(mSprites["RedBtn"], usable);
  // A purchase isn't greyed for lack of money, since a click then leads to ways of getting it.
  // Other kinds turn grey until they are met.
  if (usable) UI::SetGrey(mSprites["RedBtn"], !priced && !way.IsMet());
}

void Panel_MountNew::OnRedBtnClick() {
  // The condition is worked out anew at the click, so money or items gained since the last redraw
  // count.
  const MountActivation way(*curMount);
  // Purchases branch off before IsMet is asked, because OnBuyClick has to ask for confirmation
  // even when the player can pay.
  if (way.IsPurchase()) return OnBuyClick(way);
  if (way.IsMet()) return OnActiveClick();
  switch (way.kind) {
    case MountActivation::Vip: OnPayClick(); break;
    // The type picks the message: type 3 shows "HolidayMount3".
    case MountActivation::PastHoliday: UI::FloatingMessage("HolidayMount" + ToText(way.type)); break;
    default: UI::FloatingBox(NeedOfOffer(way));
  }
}

void Panel_MountNew::OnPayClick() {
  UI::MessageBox_YesNo("VIPLevelNotEnough", "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack, SOUND_PATH::BuyFaild);
}

void Panel_MountNew::OnActiveClick() {
  curMount->Activate();
  // The guide is told right after the call of Activate; the server's answer, handled in
  // OnActivateMounts, doesn't do it.
  GuideDoneList.Done();
}

void Panel_MountNew::OnBuyClick(const MountActivation& way) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  if (way.IsMet()) {
    // The callback holds its own copy of curMount, so a yes activates the mount that the question
    // named, even if another has been selected by then.
    UI::MessageBoxInfo1(Format(TEXT::MESSAGE("BuyMount"), way.Unit(), way.amount, curMount->Name()), "MESSAGE_YES",
                        "MESSAGE_NO", false, "UI_Overstory", Bind(this, [mount = curMount](bool isYes) {
                          if (isYes) mount->Activate();
                        }));
  } else if (way.type == static_cast<int>(CurrenciesType::Diamond)) {
    // What is offered depends on what is lacking: payment for diamonds, the gold box for gold, and
    // the ways to get it for anything else.
    UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  } else if (way.type == static_cast<int>(CurrenciesType::GOLD)) {
    UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), "MESSAGE_YES", "MESSAGE_NO", UI::MsgBoxCallback);
  } else {
    UI::ShowWaysToGet(way.Ways(), this);
  }
}
