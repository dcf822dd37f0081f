// The bag and the workshop: looking at things, using, selling, combining and forging them.
#include "tour/chapter.h"

namespace tour {
namespace {

enum { Potion = 31001 };

void DrinkPotions() {
  const int potions = Owned(Potion);
  Tap("Sprite_Inventory");
  Picture("the bag", 2);
  TapItem("Panel_PackageNew", Potion);
  Picture("a potion");
  Tap("Panel_ItemDetail/[使用]");
  Picture("how many potions");
  Tap("Panel_UseItem/Sprite_UseBtn");
  Expect("potions are used", [&] { return Owned(Potion) < potions; });
  Tap("Panel_PackageNew/Sprite_Close");
}

const Chapter chapter("bag", {.player = Newcomer}, {{"drinking potions", DrinkPotions}});

}  // namespace
}  // namespace tour
