/*
 * Init fills the cells and counts from the list and lights the button if CanForge finds enough of
 * each material. A click compares the gold with the price and either sends the request or asks
 * about the missing gold. The answer comes to OnForge, where a success plays its presentation and
 * then closes the panel. The list given to Init is kept, since the check and the click read it
 * again.
 */
#include "features/equipment/panel_equip_forge.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/list_item_item_new.h"
#include "net/messages/items.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/presentation.h"
#include "ui/purchase.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_EquipForge)

void Panel_EquipForge::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  m_cards = Child("Cards");
  Clicks({{"Mask", &Panel_EquipForge::OnCloseClick},
          {"Close", &Panel_EquipForge::OnCloseClick},
          {"Forge", &Panel_EquipForge::OnForgeClick}});
}

void Panel_EquipForge::Init(const PLAYER::CardList& forgeList) {
  // Init may run again while the panel is open, and new cells would otherwise pile up on the old
  // ones.
  ClearCells();
  cardList = forgeList;
  constexpr const char* Places[] = {"Above", "Bottom1", "Bottom2", "Bottom3"};
  for (std::size_t i = 0; i < cardList.size() && i < std::size(Places); ++i) {
    auto& card = cardList[i];
    UI::CreateListItem<ListItem_ItemNew>(m_cards->Find(Places[i]), {})->Init(card, false, false, true);
    // The product at index 0 has no count; the labels ItemNum1 to ItemNum3 belong to the
    // materials.
    if (i > 0)
      mLabels["ItemNum" + ToText(static_cast<int>(i))]->SetText(
          UI::HeldOfNeeded(card->CurrentCount(), card->ForgeNeedCnt));
  }
  mLabels["ForgeCost"]->SetText(TEXT::LABEL("costGoldText") + ToText(cardList.at(0)->Evolution_Price));
  UI::SetUsable(mSprites["Forge"], CanForge());
}

bool Panel_EquipForge::CanForge() const {
  // The search starts behind the product, so the list must hold at least that one entry. A product
  // without materials counts as ready.
  return std::all_of(cardList.begin() + 1, cardList.end(),
                     [](auto& material) { return material->CurrentCount() >= material->ForgeNeedCnt; });
}

void Panel_EquipForge::OnForgeClick() {
  auto product = cardList.at(0);
  if (PLAYER::HeldCoin(CurrenciesType::GOLD) >= product->Evolution_Price) {
    // Room is checked before the request, because the forged piece may itself change how full the
    // bag is by the time the answer is here.
    isPackFull = !PLAYER::CheckPackageVolume(1);
    return product->Forge(Bind(this, &Panel_EquipForge::OnForge));
  }
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), "MESSAGE_YES", "MESSAGE_NO", UI::MsgBoxCallback);
}

void Panel_EquipForge::OnForge(const PKS_ZC_ITEM_FORGE& m) {
  if (m.result == PKS_ZC_ITEM_FORGE::RESULT::SUCCESS) Start(DoSuccess());
  else if (m.result == PKS_ZC_ITEM_FORGE::RESULT::FAIL) UI::FloatingMessage("ForgeFail");
}
Routine Panel_EquipForge::DoSuccess() {
  const Presentation show(*this);
  UI::SetUsable(mSprites["Forge"], false);  // the materials that it shows are used up
  SOUND::PlaySound("Sound/system/forge_loop");
  Start(SOUND::PlaySoundDelay("Sound/system/forge_sucess", 0.6f));
  auto path = "Effect/UI/effect/UI_effect/UI_effect_zhuangbeicailiaohechen_duocailiao";
  // The effect lives as long as the pause below, so the message appears when it ends.
  if (auto effect = OBJ::CreateObject(path, object, true)) engine::Destroy(effect, 1.5);
  co_await show.Pause(1.5);
  UI::FloatingMessage(isPackFull ? "PackFullBuy" : "ForgeSuccess");
  co_await show.Pause(0.6);
  SetVisible(false);
}

void Panel_EquipForge::ClearCells() {
  for (auto& cell : m_cards->AllBelow<ListItem_ItemNew>(true)) engine::Destroy(cell->object);
}
