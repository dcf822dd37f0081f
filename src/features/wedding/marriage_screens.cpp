/*
 * Shows a married couple's certificate and the panels that cost diamonds: divorce, invitations and
 * the trumpet. Each Init fills its labels from the WeddingInfo handed to it, and no panel keeps a
 * copy. The paid buttons share one path: look up the price, check the diamonds held, pass the
 * request to WeddingManager, then hide the panel. When the diamonds don't suffice, the path stops
 * at the check and the panel stays open.
 */
#include "features/wedding/marriage_screens.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/dungeons/item_count.h"
#include "features/items/ways_to_get.h"
#include "features/wedding/wedding_manager.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/purchase.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_MarriageCertificate)
COMPONENT(Panel_Divorce)
COMPONENT(Panel_WeddingInvitation)
COMPONENT(Panel_WeddingTrumpet)

static constexpr int kLoverCheck = 49065;  // an item

// The column names a price in the wedding config. Each panel uses one column for both the label
// and the check, so the price shown is the price tested.
static int WeddingPrice(std::string_view column) {
  return WeddingManager::PriceIn(WeddingManager::weddingConfig().Get(column));
}

// If not, offers more diamonds.
static bool CanPayForMarriage(int price) {
  // Holding exactly the price is enough: for a price of 100, 100 diamonds pass and 99 bring up the
  // offer. Nothing is deducted here.
  const bool enough = PLAYER::HeldCoin(CurrenciesType::Diamond) >= price;
  if (!enough) UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  return enough;
}

// --- the certificate

void Panel_MarriageCertificate::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"bg", &Panel_MarriageCertificate::OnButtonClose},
          {"Close", &Panel_MarriageCertificate::OnButtonClose},
          {"GetGift", &Panel_MarriageCertificate::OnClickGetGift},
          {"Divorce", &Panel_MarriageCertificate::OnClickGetDivorce},
          {"Add", &Panel_MarriageCertificate::OnClickAdd}});
}

void Panel_MarriageCertificate::Init(const WeddingManager::WeddingInfo& record) {
  const auto labels = UI::GetUIElement<Label>(object);
  const auto me = PLAYER::CurrentActorInfo();
  // The player takes GroomBg and the lover BrideBg, whatever the sex of either.
  Child<FaceIcon>("GroomBg")->Show(PLAYER::faceUrl, me->hudIcon);
  Child<FaceIcon>("BrideBg")->Show(record.faceUrl, FaceOfJob(record.jobID));
  labels["PlayerName"]->SetText(me->name);
  labels["LoverName"]->SetText(record.loverName);
  labels["NamesValue"]->SetText(Format(TEXT::LABEL("WeddingCertificateNames"), me->name, record.loverName));
  labels["DateValue"]->SetText(WeddingManager::TimeText("WeddingDateFormat", record.weddingTime));
  labels["CertificateNum"]->SetText(record.loverCardID);
  labels["HappyValue"]->SetText(ToText(record.happinessValue));
  // The record says whether the gift is already taken, while the sprites want to know whether it
  // can still be, hence the negation.
  ShowGiftCanOpen(!record.isGiftBagAlreadyOpen);
}

void Panel_MarriageCertificate::ShowLoverChecks() {
  // Counts the items held at this moment, so it has to run again whenever the number may have
  // changed: on opening and after the gift.
  Child<Label>("Label_LoverCheck")->SetText(Format(TEXT::LABEL("LoverCheckLabel"), PLAYER::GetItemNum(kLoverCheck)));
}

void Panel_MarriageCertificate::ShowGiftCanOpen(bool state) {
  // Exactly one of the two sprites is active at a time.
  Child("Sprite_GetGift")->SetActive(state);
  Child("Sprite_GetGift2")->SetActive(!state);
  ShowLoverChecks();  // the gift holds some
}

void Panel_MarriageCertificate::OnClickGetGift() { WeddingManager::GetMarriageGift(); }
void Panel_MarriageCertificate::OnClickGetDivorce() { WeddingManager::ShowDivorceConfirmPanel(); }

// Passes this panel's name along with the item; OnOpen counts the checks again when the
// certificate is next opened.
void Panel_MarriageCertificate::OnClickAdd() { UI::ShowWaysToGet(kLoverCheck, "Panel_MarriageCertificate"); }

// --- divorce

void Panel_Divorce::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"confirm", &Panel_Divorce::OnClickConfirm}, {"cancel", &Panel_Divorce::OnButtonClose}});
}

// The price needs no marriage record, so it's set on opening and the panel has no Init.
void Panel_Divorce::OnOpen() { Child<Label>("Cost/Label_Money")->SetText(ToText(WeddingManager::WeddingCost())); }

void Panel_Divorce::OnClickConfirm() {
  if (!CanPayForMarriage(WeddingManager::WeddingCost())) return;
  // This hides the certificate too, so after a confirmed divorce both panels are gone.
  WeddingManager::SendDivorceRequest();
  SetVisible(false);
}

// --- making it known

void Panel_WeddingInvitation::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_WeddingInvitation::OnButtonClose},
          {"SendInvitation", &Panel_WeddingInvitation::OnClickSendInvitation}});
}

void Panel_WeddingInvitation::Init(const WeddingManager::WeddingInfo& record) {
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Name1"]->SetText(PLAYER::CurrentActorInfo()->name);
  labels["Name2"]->SetText(record.loverName);
  // Formatted twice: the time becomes a date through WeddingDateFormat, and that date is then put
  // into the InvitationContent sentence.
  labels["Tip1"]->SetText(
      Format(TEXT::LABEL("InvitationContent"), WeddingManager::TimeText("WeddingDateFormat", record.weddingTime)));
  labels["Money"]->SetText(ToText(WeddingPrice("WeddingInvitationCost")));
}

void Panel_WeddingInvitation::OnClickSendInvitation() {
  // Returns before anything is sent, so the player can buy diamonds and press again.
  if (!CanPayForMarriage(WeddingPrice("WeddingInvitationCost"))) return;
  WeddingManager::SendWeddingInvitation();
  SetVisible(false);
}

void Panel_WeddingTrumpet::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_WeddingTrumpet::OnButtonClose}, {"SendTrumpet", &Panel_WeddingTrumpet::OnClickSendTrumpet}});
}

void Panel_WeddingTrumpet::Init(const WeddingManager::WeddingInfo& record) {
  const auto labels = UI::GetUIElement<Label>(object);
  labels["Tip1"]->SetText(
      Format(TEXT::LABEL("WeddingTip"), WeddingManager::TimeText("WeddingDateFormat", record.weddingTime)));
  // The trumpet has its own price column, separate from that of the invitations.
  labels["Money"]->SetText(ToText(WeddingPrice("WeddingSpeakerCost")));
}

void Panel_WeddingTrumpet::OnClickSendTrumpet() {
  if (!CanPayForMarriage(WeddingPrice("WeddingSpeakerCost"))) return;
  WeddingManager::SendWeddingTrumpet();
  SetVisible(false);
}
