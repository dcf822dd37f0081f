// What the player has, as the game shows it and as the server has booked it: after each step both agree.
#include "app/game_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/recharge/vip_manager.h"
#include "player/card_info.h"
#include "player/coin.h"
#include "player/inventory.h"
#include "player/player.h"
#include "practice/ledger.h"
#include "practice/pets.h"
#include "tour/servers.h"
#include "tour/stage.h"

namespace tour {
namespace {

using Books = std::map<std::string, std::string>;  // the value of each entry, by its name

// The common form of a card in the game and an item on the server. Both are turned into it before
// they become text, so a property that is missing here is not compared.
struct Thing {
  int type, count, place, refined, stars;
  std::vector<int> jewels, grades;  // of its open sockets, and of its baptized lines
};

std::string Listed(const std::vector<int>& numbers) {
  std::vector<std::string> texts;
  for (const int number : numbers) texts.push_back(ToText(number));
  return Join(texts, " ");
}

// The text is what gets compared, so both sides have to come through here. A uid that occurs twice
// on one side keeps only its last text.
void Add(Books& books, std::uint64_t uid, const Thing& thing) {
  std::string& text = books[Format("the thing {0}", uid)];
  text = Format("{0} of {1} at {2}", thing.count, thing.type, thing.place);
  // Such a thing gets the short text, as in "5 of 1001 at -1". Stars 0 and 1 thus count as the
  // same, and baptized lines alone do not bring the long text.
  if (thing.place < 0 && thing.refined == 0 && thing.stars <= 1 && thing.jewels.empty()) return;
  text += Format(", refined {0}, stars {1}, jewels ({2}), baptized ({3})", thing.refined, thing.stars,
                 Listed(thing.jewels), Listed(thing.grades));
}

Thing AsTheGameHasIt(const Share::CardInfo& card) {
  Thing thing{card.type_id, card.pileNum, card.equip_index, card.RefineLevel, card.Star, {}, {}};
  for (const auto* sockets : {&card.jewelList, &card.jewelVIPList})
    for (const auto& jewel : *sockets) thing.jewels.push_back(jewel ? jewel->type_id : 0);
  for (const auto& line : card.baptizeList) thing.grades.push_back(line.grade);
  return thing;
}

Thing AsTheServerHasIt(const PKS_ZC_ITEM& item) {
  constexpr int Closed = -1;
  const auto& state = *item.Strengthen;
  Thing thing{item.type_id, item.pileNum, item.equip_index, state.StrengthenLevel, state.StarLevel, {}, {}};
  // Only closed sockets are dropped: 3, 0, -1 becomes "3 0", which is what the game's list gives
  // for one jewel and one empty socket.
  for (const auto* sockets : {&state.Mosaics, &state.VipMosaics})
    std::ranges::remove_copy(*sockets, std::back_inserter(thing.jewels), Closed);
  for (const auto& line : state.baptizes) thing.grades.push_back(line.grade);
  return thing;
}

void AddCoin(Books& books, int id, int count) {
  // A currency at zero is left out, so that it makes no difference whether a side lists it with 0
  // or not at all.
  if (count != 0) books["the currency " + Coin::QueryCoinName(id)] = ToText(count);
}

// Both sides fill in this one pattern. Its eight values must be passed in the same order by both,
// or equal pets would look different.
constexpr const char* kPet = "{0} of {1}: level {2} with {3}, {4} stars with {5}, fights at {6}, helps at {7}";
std::string Pet(std::uint64_t uid) { return Format("the pet {0}", uid); }
std::string Mount(int type) { return Format("the mount {0}", type); }

// Stamina comes back by the game's own clock, which begins with each login: it may be a point ahead.
int AsBooked(int id, int count) {
  // Just this one point is forgiven, and in this direction only: 81 against the server's 80 is
  // booked as 80, while 82 or 79 stays and shows up as a difference.
  return id == practice::Stamina && count == OnServer().Currency(id) + 1 ? count - 1 : count;
}

// Needs the player's currencies to be loaded and a player on the server, which CompareBooks makes
// sure of first.
Books OfTheGame() {
  Books books{{"the VIP level", ToText(VIPManager::VIPLevel)}};
  for (const auto& [id, value] : PLAYER::Currrencise()->dic) AddCoin(books, id, AsBooked(id, value.count));
  // The game keeps two inventories where the server has a single list of items, so both go into
  // the same books.
  for (const auto* cards : {&PLAYER::inven, &PLAYER::invenInvisible})
    for (const auto& [uid, card] : *cards) Add(books, uid, AsTheGameHasIt(*card));
  for (const auto* pets : {&PLAYER::m_pet_list, &PLAYER::pet_piece_list})
    for (const auto& pet : *pets)
      books[Pet(pet->Uid)] = Format(kPet, pet->PieceCount, pet->Id(), pet->Level, pet->LevelEXP, pet->Stars,
                                    pet->QualityEXP, pet->EquipIndex, pet->HelpIndex);
  for (const auto& mount : PLAYER::m_petInfo_list)
    if (mount->IsHave) books[Mount(mount->ID())] = "one";
  return books;
}

// Must use the same names for its entries as OfTheGame, and leave out what that leaves out; each
// deviation would be reported as a mistake.
Books OfTheServer() {
  const practice::Character& character = *OnServer().character;
  Books books{{"the VIP level", ToText(character.vip)}};
  for (const auto& [id, count] : character.currencies) AddCoin(books, id, count);
  for (const PKS_ZC_ITEM& item : character.items) Add(books, item.uid, AsTheServerHasIt(item));
  for (const PKS_ZC_PET& pet : practice::PetsOf(OnServer()))
    books[Pet(pet.Uid)] = Format(kPet, pet.PileNum, pet.TypeId, pet.Level, pet.Strengthen->Exp,
                                 pet.Strengthen->StarLevel, pet.Strengthen->ReiforceExp, pet.EquipIndex, pet.HelpIndex);
  // Goes through the whole table of mounts and asks for each whether it is held, since the game's
  // side, too, enters only those that the player has.
  for (const practice::Row& mount : ServerWorld().tables["PetMounts"].rows)
    if (practice::Held(OnServer(), mount.Id()) > 0) books[Mount(mount.Id())] = "one";
  return books;
}

// Gives a missing entry a text of its own, so that something known to one side only differs from
// the other and can be named in the message.
std::string In(const Books& books, const std::string& entry) {
  const auto found = books.find(entry);
  return found == books.end() ? "nothing" : found->second;
}

}  // namespace

void CompareBooks() {
  const auto canCompare = [] {  // the server may still keep the place of a player who has gone to the login scene
    return ServersRun() && IsInWorld() && IsOnline() && GameManager::CurrentScene() == "Zone" && PLAYER::Currrencise();
  };
  // Counts as agreement while there is nothing to compare, so a step that ends on the login screen
  // passes. Otherwise both books are made afresh at each call, as either side may have changed
  // meanwhile.
  const auto agree = [&] { return !canCompare() || OfTheGame() == OfTheServer(); };
  if (ComesToPass(agree)) return;
  // Taken once more for the report, so all its lines describe one moment.
  const Books shown = OfTheGame(), booked = OfTheServer();
  // The names from both sides, each once: an entry that only the server has is found as well as
  // one that only the game has.
  std::set<std::string> entries;
  for (const Books* books : {&shown, &booked})
    for (const auto& [entry, text] : *books) entries.insert(entry);
  for (const std::string& entry : entries)
    if (In(shown, entry) != In(booked, entry))
      Mistake(Format("{0}: the game has {1}, the server {2}", entry, In(shown, entry), In(booked, entry)));
}

}  // namespace tour
