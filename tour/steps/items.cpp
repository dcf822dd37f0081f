// The bag and the workshop: looking at things, using, selling, combining and forging them.
#include "features/equipment/forge.h"
#include "features/equipment/panel_equip_info_tip.h"
#include "features/equipment/quick_prompts.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_get_material.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {
namespace {

// Goes through the bag, the workshop, the wardrobe and some single prompts, with a picture at each
// stage. The ids are item types: TapItem turns one into the place of its cell in the bag, so
// Panel_PackageNew has to exist and the item has to be in it, while two steps look up cards by
// them. A tap near the left edge lands beside an open panel to dismiss it. The steps for forging
// at once, suits, currency and materials fill their panels in code instead of reaching them
// through the bag.
enum { Potion = 31001, Chest = 31101, Present = 31103, Ruby = 64001, Hat = 30401, Iron = 71031, Armour = 30102, Refining = 71000, Worn = 30101 };

// Counts filled cells only, because that is how the tap counts them: in a bag of an empty cell, a
// potion and a ruby, the ruby has index 1 and not 2. Of several cells with the same type the first
// is taken.
void TapItem(int type) {
  auto cells = UI::FindPanel("Panel_PackageNew")->object->AllBelow<ListItem_ItemNew>();
  std::erase_if(cells, [](auto& cell) { return !cell->mCardInfo; });  // an empty one takes no taps
  for (std::size_t i = 0; i < cells.size(); ++i)
    if (cells[i]->mCardInfo->type_id == type)
      return Tap("Panel_PackageNew/ListItem_ItemNew(Clone)", static_cast<int>(i));
  // Reached only when no cell matched, since a match returns from inside the loop.
  throw Lost("the bag shows no item " + std::to_string(type));
}

void See(const char* picture) {
  // Gives what the last tap opened time to appear before the picture.
  Wait(0.6f);
  Picture(picture);
}

}  // namespace

static const Step bag(210, "the bag", [] {
  Tap("Sprite_Inventory");
  Wait(2);
  Picture("the bag");
  TapItem(Potion);
  See("a potion");
  Tap("Panel_ItemDetail/Sprite_Func");
  See("how many potions");
  Tap("Panel_UseItem/Sprite_Reduce");
  Tap("Panel_UseItem/Sprite_UseBtn");
  Wait(1);
  TapItem(Chest);
  Tap("Panel_ItemDetail/Sprite_Func");
  Tap("Panel_MessageBox/Button_Yes");
  See("what was in the chest");
  Wait(3);
  Open("Panel_PackageNew");  // it has closed for the effect
  Wait(0.5f);
  TapItem(Present);
  See("something for later");
  TapAt(0.02f, 0.5f);
  TapItem(Armour);
  See("armour");
  TapAt(0.02f, 0.5f);
  TapItem(Worn);
  See("what is worn");
  Tap("Panel_ItemDetail/Sprite_Func");
  // The offer comes up by itself after the item is taken off, so the step waits for the panel and
  // not for a fixed time.
  WaitFor("Panel_EquipFast");
  See("taken off, and offered again");
  // Puts the item back on, so that the character doesn't go on without it.
  Tap("Panel_EquipFast/Sprite_Equip");
  Wait(3);
  Picture("put on again");
  Tap("Panel_PackageNew/Tab5");
  See("things to wear for their looks");
  // The ruby is looked for under the first tab again, not among the things worn for their looks.
  Tap("Panel_PackageNew/Tab1");
  TapItem(Ruby);
  See("a jewel");
  Tap("Panel_ItemDetail/Sprite_GetWay");
  See("where it can be got");
  TapAt(0.02f, 0.5f);
  Tap("Panel_PackageNew/Sprite_Add");
  See("more room");
  Tap("Panel_MessageBox/Button_No");
  Tap("Panel_PackageNew/Sprite_Close");
});

static const Step workshop(211, "the workshop", [] {
  // The step before closed the bag, and both the buttons and TapItem need it.
  Open("Panel_PackageNew");
  Wait(0.5f);
  Tap("Panel_PackageNew/Sprite_Decompose");
  See("taking apart");
  Tap("Panel_ItemOperation/Sprite_Combine");
  See("taken apart");
  Tap("Panel_ItemOperation/Sprite_Close");
  // The bag has to be free for the finger again before the next item in it is tapped.
  Wait(0.5f);
  TapItem(Ruby);
  Tap("Panel_ItemDetail/Sprite_Combine");
  See("combining jewels");
  Tap("Panel_ItemOperation/Sprite_RandomIcon1");
  See("what goes in");
  TapAt(0.02f, 0.5f);
  Tap("Panel_ItemOperation/Sprite_RandomIcon2");
  See("what comes out");
  TapAt(0.02f, 0.5f);
  Tap("Panel_ItemOperation/Sprite_Third");
  See("four at once");
  Tap("Panel_ItemOperation/Sprite_RandomCombine");
  See("combined");
  Tap("Panel_ItemOperation/Sprite_Tips");
  See("how it works");
  TapAt(0.02f, 0.5f);
  Tap("Panel_ItemOperation/Sprite_Close");
  Wait(0.5f);
  TapItem(Iron);
  // What this button does depends on the item: it used the potion and took off the armour, and
  // here it leads to forging.
  Tap("Panel_ItemDetail/Sprite_Func");
  See("forging");
  Tap("Panel_ItemOperation/Sprite_Close");
  Wait(0.5f);
  Tap("Panel_PackageNew/Sprite_Sell");
  See("selling");
  Tap("Panel_ItemOperation/Sprite_SellConfirm");
  See("sold");
  Tap("Panel_ItemOperation/Sprite_Close");
  Wait(0.5f);
  Tap("Panel_PackageNew/Sprite_Close");
});

static const Step wardrobe(212, "the wardrobe", [] {
  Open("Panel_Package");
  See("the wardrobe");
  Tap("Panel_Package/ListItem_Items(Clone)");
  See("something to wear");
  Tap("Panel_PackageDetail/Sprite_Btn2");
  Wait(1);
  Tap("Panel_Package/Sprite_Tab2");
  See("the materials in it");
  Tap("Panel_Package/Sprite_Close");
});

static const Step forge(215, "forging at once", [] {
  auto prompt = UI::GetPanel<Panel_ForgeFast>();
  // The prompt is filled before it is shown, with the first entry found for the iron, so there has
  // to be at least one.
  prompt->Init(PLAYER::GetCardsFromMaterial(Iron).EntryAt(0).value);
  prompt->SetVisible(true);
  See("an offer to forge");
  Tap("Panel_ForgeFast/Sprite_Equip");
  See("what it takes");
  TapAt(0.02f, 0.5f);
});

static const Step suits(216, "whole suits", [] {
  // One panel serves both modes. It is filled anew and shown in each round, and the tap at the
  // edge dismisses it before the next.
  for (auto mode : {Panel_EquipInfoTip::Mode::RaiseStar, Panel_EquipInfoTip::Mode::Inlay}) {
    UI::GetPanel<Panel_EquipInfoTip>()->Init(mode, nullptr);
    UI::SetVisiblePanel<Panel_EquipInfoTip>(true);
    See(mode == Panel_EquipInfoTip::Mode::Inlay ? "jewels in a whole suit" : "stars of a whole suit");
    TapAt(0.02f, 0.5f);
  }
});

static const Step currency(214, "a currency", [] {
  // This cell hangs directly below the root and belongs to no list, so the step itself has to
  // remove it at the end.
  auto cell = UI::CreateListItem<ListItem_ItemNew>(UI::GetRoot(), {100, 60, 0});
  cell->Init(static_cast<int>(CurrenciesType::Diamond), 500, true);
  Wait(0.2f);
  Tap("ListItem_ItemNew(Clone)");
  See("a currency");
  TapAt(0.02f, 0.5f);
  // If it stayed, it would remain on the screen, and later taps that look for a cell by this name
  // could find it.
  engine::Destroy(cell->object);
});

static const Step material(213, "ways to get a material", [] {
  auto ways = UI::GetPanel<Panel_GetMaterial>();
  // Only the page for resources names a currency; the empty braces give the others the enum's zero
  // value.
  const struct {
    int section;
    CurrenciesType coin;
    const char* picture;
  } pages[] = {{Panel_GetMaterial::Material, {}, "where a material is found"},
               {Panel_GetMaterial::Resources, CurrenciesType::VirtueValue, "where virtue comes from"},
               {Panel_GetMaterial::MonsterCard, {}, "where monster cards come from"},
               {Panel_GetMaterial::SkillBook, {}, "where skill books come from"}};
  for (auto& page : pages) {
    // All four pages start from the same card, which has to exist because it is dereferenced; only
    // the section and the currency change.
    ways->Init(DropInfo(*PLAYER::GetCardByID(Refining)), page.coin, page.section);
    ways->SetVisible(true);
    See(page.picture);
    ways->SetVisible(false);
  }
});

}  // namespace tour
