/*
 * Holds the model of the pet tree: nodes with the forms of a pet and the places of its books,
 * built from the tables by Init. AllNodes, Pets and AbilityBooks share the same objects, so a
 * change made through one is seen through the others. A node judges its state partly by its
 * neighbours' numbers. The daily harvest goes from CanHarvest through the request to
 * ResGetSomethingEveryDay, with the claim kept in local storage.
 */
#include "features/pet_tree/pet_tree.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/platform/storage.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/need_material.h"
#include "net/requests/pet_tree.h"
#include "player/currencies.h"
#include "player/player.h"

OrderedMap<int, Shared<PetNode>> PetTree::AllNodes;
OrderedMap<int, Shared<Share::PetInfo>> PetTree::Pets;
AbilityBookMap PetTree::AbilityBooks;
AbilityBookMap PLAYER::AbilityBooks;
bool PLAYER::isOpenNewPet = false;

namespace {

Callback<void(const PKS_ZC_PetResourcesList&)> callbackGetSomethingEveryDay;

// The character's id is part of both keys, so characters on one device don't share a claim.
std::string ClaimKey() { return "PetGetDay" + ToText(PLAYER::current_character_uid); }
std::string ClaimTimeKey() { return "PetGetTime" + ToText(PLAYER::current_character_uid); }
int booksLimit() { return DataListManager::inst.GetData("GameConfig", "PetTreebooksLimit").GetInt("default"); }

Shared<PetNode> NodeNumbered(int number) {
  auto node = PetTree::AllNodes.Find(number);
  return node ? *node : nullptr;
}
// A node may be named first by a pet or by a book, and both tables must end up at the same one.
Shared<PetNode> NodeMadeFor(int number) {
  if (auto node = NodeNumbered(number)) return node;
  return PetTree::AllNodes.Set(number, Make<PetNode>(number));
}

}  // namespace

// --- a node

Shared<Share::PetInfo> PetNode::Form(int subType) const {
  auto pet = Petlist.Find(subType);
  return pet ? *pet : nullptr;
}

Shared<Share::PetInfo> PetNode::CurrentPet() const {
  if (Petlist.Empty()) return nullptr;
  // If the first form isn't owned, it is returned without a look at the others. With forms 1 and 2
  // owned out of three, the walk starts at 1, moves to 2 and passes over 3.
  auto current = Petlist.EntryAt(0).value;
  if (!current->IsHave) return current;
  for (auto& [subType, pet] : Petlist)
    if (pet->IsHave && subType > current->SubType()) current = pet;
  return current;
}

int PetNode::StarCount() const { return CurrentPet()->StarCount(); }

bool PetNode::IsHasPet() const {
  auto pet = CurrentPet();
  return pet && pet->IsHave;
}
bool PetNode::IsShadow() const {
  // Node 1 finds no node 0 and so can't be a shadow.
  auto before = NodeNumbered(NodeNum - 1);
  return before && !before->IsHasPet();
}
bool PetNode::IsReady() const {
  auto pet = CurrentPet();
  return pet && !IsShadow() && pet->CanGet();
}

float PetNode::LineLong() const {
  auto next = NodeNumbered(NodeNum + 1);
  // Without a next pet there is nothing to reach for, and the line is full.
  if (!next || !next->CurrentPet()) return 1;
  const auto [held, own] = CurrentPet()->GetVirtueValue();
  const float span = static_cast<float>(next->CurrentPet()->GetVirtueValue().needed) - static_cast<float>(own);
  // The next threshold is no higher than this one, and dividing would give infinity, a wrong sign
  // or no number. Otherwise, with own at 100, 300 needed next and 150 held, the result is 50 / 200
  // = 0.25.
  if (span <= 0) return 1;
  return std::clamp((static_cast<float>(held) - static_cast<float>(own)) / span, 0.f, 1.f);
}

// --- the tree

void TablesReady::MountTree() { PetTree::Init(); }

void PetTree::Init() {
  if (auto table = DataListManager::inst.GetDataList("PetMounts"))
    for (Row row : *table) {
      auto pet = Make<Share::PetInfo>(row);
      pet->PetNode = NodeMadeFor(pet->Position());
      pet->PetNode->Petlist.Set(pet->SubType(), pet);
      // The server's messages name a pet by this id, while the node keeps it by its form.
      Pets.Set(row.ID(), pet);
    }
  if (auto table = DataListManager::inst.GetDataList("AbilitySlot"))
    for (Row row : *table) {
      auto book = Make<AbiltyBook>(row);
      book->PetNode = NodeMadeFor(book->Position());
      book->PetNode->BookList.Set(book->SubType(), book);
      AbilityBooks.Set(row.ID(), book);
    }
}

void PetTree::Forget() {
  // The places come from the tables and stay; only what the player had in them goes.
  for (auto& [id, book] : AbilityBooks) book->Reset();
  PLAYER::AbilityBooks.Clear();
}

void PetTree::Close() {
  for (auto& [number, node] : AllNodes) node->Resetting();
}

int PetTree::CoinCount() {
  auto currencies = PLAYER::Currrencise();
  // Zero until the currencies have arrived and contain this coin.
  if (!currencies || !currencies->ContainKey(CurrenciesType::WisdomValue)) return 0;
  return currencies->Get(CurrenciesType::WisdomValue, MyRefershCoin);
}

const AbilityBookMap& PetTree::BookDic() { return PLAYER::AbilityBooks; }
bool PetTree::IsCanUseBookshelf() { return BookDic().Count() >= booksLimit(); }

bool PetTree::IsHaveRedPoint() {
  for (auto& [number, node] : AllNodes) {
    if (node->IsReady()) return true;
    for (auto& [place, book] : node->BookList)
      if (!node->IsShadow() && book->CanOpen() && book->Book()->CanCombine()) return true;
  }
  // The flag is only up while a purchase is being announced, so this reports the very first pet
  // and no later one.
  return PLAYER::isOpenNewPet && PLAYER::GetPetCount() == 1;
}

void DailyReset::TreeHarvest() { Store::Delete(ClaimKey()); }

bool PetTree::IsGetEveryday() {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::REFRESH_PETGET);
  // That reset misses mornings at which the game wasn't running.
  DateTime claimed;
  TimeSpan morning;
  Row timing = DataListManager::inst.GetData("RefershTiming", "Pets_Reward_Refresh");
  const bool known = timing && TimeSpan::TryParse(timing.Get("Timing1"), morning) &&
                     DateTime::TryParse(Store::GetText(ClaimTimeKey()), claimed);
  // Both times are moved back by the hour of the reset, so that a plain comparison of dates counts
  // days from that hour. With a reset at 05:00, a claim at 04:00 and a check at 06:00 become 23:00
  // of the day before and 01:00, and the claim is dropped. If the setting or the stored time can't
  // be read, the claim stays as it is.
  if (known && (RefreshTimer::GetSyncTime() - morning).Date() > (claimed - morning).Date()) Store::Delete(ClaimKey());
  return Store::GetInt(ClaimKey()) == 1;
}
bool PetTree::CanHarvest() {
  if (IsGetEveryday()) return false;
  for (auto& [number, node] : AllNodes)
    if (node->IsHasPet()) return true;
  return false;
}
void PetTree::GetSomethingEveryDay(Callback<void(const PKS_ZC_PetResourcesList&)> done) {
  // In this case done is neither kept nor called.
  if (!CanHarvest()) return;
  NET::GAME_REQ::PetGetResource();
  callbackGetSomethingEveryDay = std::move(done);
}
void PetTree::ResGetSomethingEveryDay(const PKS_ZC_PetResourcesList& m) {
  // The claim is written before the callback runs, so that a screen which asks CanHarvest in it
  // already gets false.
  Store::SetInt(ClaimKey(), 1);
  Store::SetText(ClaimTimeKey(), RefreshTimer::GetSyncTime().ToString());
  callbackGetSomethingEveryDay(m);
}
