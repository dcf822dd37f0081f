/*
 * Shows what the next pet asks for in level, materials, virtue and gold, and requests it. From
 * Open to OnClose the panel follows the player's currencies, and each change redraws all the
 * conditions from myPetInfo. The button sends the request through the pet's record; OnPetBuy then
 * either closes the panel and plays the effect on the tree, or shows why it was refused. The
 * preview panel only displays one form of a pet.
 */
#include "features/pet_tree/panel_pet_get.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/panel_get_material.h"
#include "features/mounts/panel_mount.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_tree.h"
#include "net/messages/pet_tree.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "ui/item_cell.h"
#include "ui/message_box.h"
#include "ui/purchase.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_PetGet)
COMPONENT(Panel_PetPreview)

void Panel_PetGet::OnAwake() {
  Clicks({{"GetPet", &Panel_PetGet::OnGetPetBtnClick}, {"AddVirtue", &Panel_PetGet::OnAddVirtueBtnClick}});
}

void Panel_PetGet::Open(Shared<Share::PetInfo> petInfo, const Vector3& effectAt) {
  Show();
  myPetInfo = std::move(petInfo);
  EffPos = effectAt;
  ShowForm(*Child("Sheet/Form"), *myPetInfo);
  // Taken off before it is added, so that opening the panel twice without closing it doesn't leave
  // two subscriptions, of which OnClose would remove one.
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_PetGet::OnRefreshCurrencies);
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_PetGet::OnRefreshCurrencies);
  // Fills the panel now, without waiting for the next change of currency.
  OnRefreshCurrencies();
}

void Panel_PetGet::OnClose() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_PetGet::OnRefreshCurrencies);
  ClearForm(*object);
  myPetInfo = nullptr;
}

void Panel_PetGet::OnRefreshCurrencies() {
  // This is public and can be called with no pet set, before the first Open or after OnClose; the
  // refreshes below use myPetInfo unchecked.
  if (!myPetInfo) return;
  RefreshMaterial();
  RefreshVirtue();
  RefreshCoin();
  RefreshGetBtn();
}

void Panel_PetGet::RefreshVirtue() {
  const auto [held, needed] = myPetInfo->GetVirtueValue();
  mLabels["Virtue"]->SetText(TEXT::LABEL("Virtue"));
  Child<Label>("Sheet/Virtue/text")->SetText(Format("{0} / {1}", held, needed));
  // Used as it stands only when nothing is needed: the bar is then full if any virtue is held and
  // empty otherwise. In the other case the share replaces it, so 30 of 120 gives 0.25, and a
  // division by zero can't occur.
  float part = held == 0 ? 0 : 1;
  if (needed > 0) part = static_cast<float>(held) / static_cast<float>(needed);
  Child<Slider>("Sheet/Virtue")->SetValue(part);
}

void Panel_PetGet::RefreshCoin() {
  // Holding exactly the price is enough. Being poor changes the wording and the colour, but not
  // the button.
  const bool poor = PLAYER::HeldCoin(CurrenciesType::GOLD) < myPetInfo->CoinNum();
  mLabels["Coin"]->SetText(Format("{0}:{1}", TEXT::LABEL(poor ? "NeedCost" : "GetPetCost"), myPetInfo->CoinNum()));
  mLabels["Coin"]->SetColour(poor ? COLOR::LightRedColor : COLOR::Coin_GlodColor);
}

// Gold is no condition: the server's refusal offers more of it.
void Panel_PetGet::RefreshGetBtn() {
  // The required level is named only while the player is below it.
  mLabels["LevelValue"]->SetText(
      LevelCondition() ? "" : TEXT::LABEL("PetReqLevel") + ToText(myPetInfo->LevelLimit()) + TEXT::LABEL("Lv"));
  UI::SetUsable(mSprites["GetPet"], LevelCondition() && MaterialCondition() && VirtueCondition());
}
bool Panel_PetGet::LevelCondition() const { return myPetInfo && myPetInfo->FulfillLevel(); }
bool Panel_PetGet::MaterialCondition() const { return myPetInfo && myPetInfo->FulfillMaterial(); }
bool Panel_PetGet::VirtueCondition() const { return myPetInfo && myPetInfo->FulfillVirtueValue(); }

void Panel_PetGet::RefreshMaterial() {
  const auto materials = myPetInfo->GetMaterailList();
  auto group = Child("Sheet/MaterialGroup");
  mLabels["NoMaterial"]->object->SetActive(materials.empty());
  for (int i = 0; i < group->ChildCount(); ++i) {
    auto place = group->Child(i);
    place->SetActive(i < materials.Count());
    // A place is switched on only if i is below the number of materials, so this also keeps
    // materials[i] in range.
    if (!place->Active()) continue;
    auto item = materials[i]->Material;
    ItemLook look = LookOf(*item);
    look.count = UI::HeldOfNeeded(materials[i]->CurrentCount(), materials[i]->NeedCount);
    auto slot = place->GetBelow<ItemCell>();
    slot->Show(look);
    // The handler keeps its own hold on the item, since the local list is gone by the time of a
    // tap.
    slot->click = Bind(this, [this, item] { OnMatIconClick(*item); });
    place->Find("name")->Get<Label>()->SetText(item->CNName());
  }
}

void Panel_PetGet::OnMatIconClick(const Share::CardInfo& material) { Ways()->Show(DropInfo(material)); }
void Panel_PetGet::OnGetPetBtnClick() { myPetInfo->OpenPet(Bind(this, &Panel_PetGet::OnPetBuy)); }

void Panel_PetGet::OnPetBuy(const PKS_ZC_PetBuy& m) {
  auto refuse = [](const char* key, MessageCallback_YesNo answer = nullptr) {
    UI::MessageBox_YesNo(TEXT::LABEL(key), "MESSAGE_YES", "MESSAGE_NO", std::move(answer));
  };
  using enum PKS_ZC_PetBuy::RESULT;
  switch (m.result) {
    case SUCCESS:
      // OnClose drops myPetInfo, but PlayGetEff needs only EffPos, which stays.
      Close();
      PlayGetEff();
      break;
    case NOT_ENOUGH_VIRTUE: return refuse("NOT_ENOUGH_VIRTUE");
    case NOT_ENOUGH_ROLE_LV: return refuse("NOT_ENOUGH_ROLE_LV");
    case NOT_ENOUGH_MATERIAL: return refuse("NOT_ENOUGH_MATERIAL");
    // The one refusal whose answer leads on; the others pass no callback, so yes and no do the
    // same there.
    case NOT_ENOUGH_GOLD: return refuse("NOT_ENOUGH_GOLD", UI::MsgBoxCallback);
    case FAIL_UNKNOWN: return refuse("FAIL_UNKNOWN");
  }
}

void Panel_PetGet::PlayGetEff() {
  auto tree = Panel_PetTree::Find();
  // Without a tree there is no place for the effect, and the mount panel isn't told either.
  if (!tree) return;
  tree->ShowEffect("Effect/UI/effect/UI_effect/chongwuhuode_Bomb", EffPos);
  tree->Refresh();  // its nest has been paid, and mustn't ask for more meanwhile
  auto stable = UI::GetPanel<Panel_Mount>();
  stable->setPlayEff(true);
  stable->UpdatePetTree_delay();
}

// --- the preview

void Panel_PetPreview::Open(const Share::PetInfo& petInfo) {
  Show();
  auto sheet = Child("Sheet");
  ShowForm(*Child("Sheet/Form"), petInfo);
  // The last opening left the sheet at the origin, so it is lifted again before each fall.
  sheet->SetLocalPosition({0, 630, 0});
  Tween::Position(sheet, 0.3f, {});
}
void Panel_PetPreview::OnClose() { ClearForm(*object); }
