// The server's messages about the pet tree go to the pet or book that they name.
#include "base/format.h"
#include "base/log.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/pet_tree.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "player/player.h"
#include "ui/ui.h"

namespace NET::GAME_RES {

// An unknown place is only logged, so the other books of a list are still taken in.
static void InitBook(const PKS_ZC_AbilityBook& book) {
  if (auto place = PetTree::AbilityBooks.Find(book.positionid)) (*place)->Init(book);
  else LogWarning(Format("the pet tree has no place {0} for a book", book.positionid));
}
void OnEnterWordAbilityBooksInfo(const PKS_ZC_EnterWordAbilityBooksInfo& m) {
  for (auto& book : m.books) InitBook(book);
}

// A newly opened book is looked up among all places. The messages below go through the player's
// own books, so the book must already be among those.
void OnAbilityBook(const PKS_ZC_AbilityBook& m) { PetTree::AbilityBooks.At(m.positionid)->ResOpen(m); }
void OnRecastResult(const PKS_ZC_RecastResult& m) {
  // The first entry names the book that receives the whole message.
  if (m.books.empty()) LogWarning("the result of a re-roll names no book");
  else PLAYER::AbilityBooks.At(m.books[0].positionid)->ResRecast(m);
}
void OnAbilityOpenSlot2(const PKS_ZC_AbilityOpenSlot2& m) {
  PLAYER::AbilityBooks.At(m.positionid)->ResOpenAbilityAttribute2(m);
}
void OnAbilityOpenSlot3(const PKS_ZC_AbilityOpenSlot3& m) {
  PLAYER::AbilityBooks.At(m.positionid)->ResOpenAbilityAttribute3(m);
}
void OnAbilityOpenSlot2And3(const PKS_ZC_AbilityOpenSlot2And3& m) {
  PLAYER::AbilityBooks.At(m.positionid)->ResOpenAbilityAttribute2And3(m);
}

void OnPKS_ZC_PetBuy(const PKS_ZC_PetBuy& m) {
  // The pet is brought up to date first, so whatever the announcement below sets off already
  // counts it.
  PetTree::Pets.At(m.pet_info->type_id)->ResOpenPet(m);
  auto hud = UI::Hud();
  // Without a HUD or an actor there is nobody to tell, but the purchase itself has been recorded.
  if (!hud || !PLAYER::CurrentActor()) return;
  // PetTree::IsHaveRedPoint reads this flag, so it treats the first pet as news only during this
  // check.
  PLAYER::isOpenNewPet = true;
  Guarded("a new pet", [&] { hud->action->CheckCharEvent(); });
  PLAYER::isOpenNewPet = false;
}
// The id names the form that the pet has now, as each form has its own entry in Pets.
void OnPKS_ZC_PetHatch(const PKS_ZC_PetHatch& m) { PetTree::Pets.At(m.pet_info->type_id)->ResIllusion(m); }

// Records today's claim and then runs the callback that the requesting screen left behind.
void OnPetResourcesList(const PKS_ZC_PetResourcesList& m) { PetTree::ResGetSomethingEveryDay(m); }

// These two only matter as parts of other messages.
void OnAbiltyAttribute(const PKS_ZC_AbiltyAttribute&) {}
void OnPetResource(const PKS_ZC_PetResource&) {}

}  // namespace NET::GAME_RES
