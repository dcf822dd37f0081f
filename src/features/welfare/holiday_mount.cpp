// The holiday's page of its mount, which is made of the holiday's tokens.
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/widgets/label.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/mount_preview.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/welfare/holiday.h"
#include "features/welfare/holiday_exchange.h"
#include "features/welfare/panel_christmas_activity.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

// The configured number is compared with the first part of a mount's condition, the item it is
// made of, and not with the mount's own ID. The first match wins; null if there is none.
static Shared<Share::PetInfo> FindHolidayMount() {
  const int mountPieceNum = GameManager::GetFirstHolidayMountID(DataListManager::inst.GetData("WelfareConfig", 1));
  for (auto& [id, mount] : PetTree::Pets)
    if (mount->ConditionKVP().first == mountPieceNum) return mount;
  return nullptr;
}

static void ShowInGallery(const Share::PetInfo& mount) {
  // The mount is chosen before the gallery is shown, so that it opens on this one.
  UI::GetPanel<Panel_MountNew>()->SetCurMount(mount.ID());
  UI::SetVisiblePanel<Panel_MountNew>(true);
}

// Finds the mount anew each time the page is shown and keeps it in petInfo for the click handlers.
// Without a mount the parts that deal with one are hidden and the empty notice takes their place.
void Panel_ChristmasActivity::ShowPage3() {
  petInfo = FindHolidayMount();
  auto page = Child("Pages/Page3");
  for (auto part : {"Info", "Sprite_Switch", "Sprite_Detail"}) page->Find(part)->SetActive(bool(petInfo));
  page->Find("empty")->SetActive(!petInfo);
  // Comes before the null check on purpose: without a mount it clears the figure left from an
  // earlier showing.
  ShowMountFigure();
  if (!petInfo) return;

  const MountActivation way(*petInfo);
  Child<Label>("Pages/Page3/Info/Label_MountName")->SetText(petInfo->Name());
  Child<Label>("Pages/Page3/Info/Label_Intro")->SetText(petInfo->Description());
  Child<Label>("Pages/Page3/Info/Label_ActiveLimit1")->SetText(way.NeedOfItems());
  // Owned and Offer exclude each other: a mount the player has can be ridden, another shows its
  // price.
  Child("Pages/Page3/Info/Owned")->SetActive(petInfo->IsHave);
  Child("Pages/Page3/Info/Offer")->SetActive(!petInfo->IsHave);
  Child<PriceTag>("Pages/Page3/Info/Offer/Price")->Show(way.type, way.amount);
  Child("Pages/Page3/Info/Offer/Sprite_Summon/red")->SetActive(petInfo->OtherCondition());
  ShowRiding();
}

// Draws from petInfo and isSwitch alone, so both the page and the switch button can call it after
// changing either of them.
void Panel_ChristmasActivity::ShowMountFigure() {
  auto preview = Child<MountPreview>("Pages/Page3/MainModel");
  if (!petInfo) preview->Clear();
  else if (isSwitch) preview->ShowRider(petInfo->ID());
  else preview->ShowMount(petInfo->ID());
}

// Needs a mount, so ShowPage3 calls it only past its null check. The state that was drawn is kept
// in m_showsRidden, and the button is gold while the mount isn't ridden.
void Panel_ChristmasActivity::ShowRiding() {
  m_showsRidden = petInfo->IsRidden();
  Child<Label>("Pages/Page3/Info/Owned/Sprite_Ride/Label_RideTxt")
      ->SetText(TEXT::LABEL(m_showsRidden ? "HolidayDismount" : "HolidayRide"));
  UI::SetGold(Child("Pages/Page3/Info/Owned/Sprite_Ride"), !m_showsRidden);
}

void Panel_ChristmasActivity::OnClickSwitch() {
  // The choice isn't reset by ShowPage3, so it outlasts a redraw of the page.
  isSwitch = !isSwitch;
  ShowMountFigure();
}

void Panel_ChristmasActivity::OnClickDetail() { ShowInGallery(*petInfo); }

void Panel_ChristmasActivity::OnGoToClick() {
  // The holiday's screen closes in either case; the gallery follows only for a mount that the
  // player has.
  SetVisible(false);
  if (petInfo->IsHave) ShowInGallery(*petInfo);
}

void Panel_ChristmasActivity::OnClickRide() { PLAYER::ToggleRide(*petInfo); }

// If something has to be earned first, shows the ways to it; otherwise requests the mount.
void Panel_ChristmasActivity::OnClickBuy() {
  if (auto ways = MountActivation(*petInfo).Ways()) ShowHolidayWays(ways);
  else petInfo->Activate();
}

void Panel_ChristmasActivity::OnBuyClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // With the condition unmet there is nothing to confirm, so OnClickBuy decides between the ways
  // to earn it and the request.
  if (!petInfo->OtherCondition()) return OnClickBuy();
  const std::string question = Format(TEXT::MESSAGE("BuyMount"), TEXT::LABEL("ChristmasPetPiece"),
                                      petInfo->ConditionKVP().second, petInfo->Name());
  // The condition is met, and the mount will cost pieces, so the request waits for a yes; a no
  // changes nothing.
  UI::MessageBoxInfo1(question, "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory", Bind(this, [this](bool isYes) {
                        if (isYes) petInfo->Activate();
                      }));
}
