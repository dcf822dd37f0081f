#pragma once
#include "practice/world.h"

// All that a player gets or gives passes through here, by the ids that the tables use for rewards and prices. Each
// change is sent to the player, and passed to the features as the deeds "GAIN" and "SPEND".
namespace practice {

enum Coin { Experience = 1, Stamina, Gold, Diamonds };
constexpr bool IsCurrency(int id) { return id > 0 && id < 1000; }

struct Amount {
  int id = 0, count = 0;
  bool operator==(const Amount&) const = default;
  KEEP(id, count)
};
using Amounts = std::vector<Amount>;

// A cell of a table: entries joined by "|", each "id:count" or "id:_:least:most:chance" with the chance in
// ten-thousandths. "JOB" in an id stands for the two digits of the player's job. What it can't obtain is left out.
Amounts Roll(const Player& player, std::string_view rewards);
Amounts Times(Amounts amounts, int times);
Amounts Summed(const Amounts& amounts);  // each id once

Amount Obtainable(const Player& player, Amount gain);  // experience ends with the last level

int Held(Player& player, int id);  // what is worn doesn't count
// Experience brings its level at once. Items for which the bag has no room go to the mailbox.
void Give(Player& player, int id, int count);
void Give(Player& player, const Amounts& amounts);
Amounts Reward(Player& player, std::string_view rewards);  // rolls them, gives them, and returns them

int Lacking(Player& player, const Amounts& price);             // the first id of which there is too little; 0: none
[[nodiscard]] bool Pay(Player& player, const Amounts& price);  // all of it, or nothing; a count below 0 is refused
[[nodiscard]] bool Pay(Player& player, int id, int count);

void SetCounter(Player& player, int currency, int value);  // one of the currencies that count entries and purchases
void AddToCounter(Player& player, int currency, int change = 1);

// In the format of the messages.
base::List<PKS_ZC_REWARD_ITEM> AsRewardItems(const Amounts& amounts);
base::List<int> IdsOf(const Amounts& amounts);
base::List<int> CountsOf(const Amounts& amounts);

// --- single items

constexpr int BagPlaces = 22;                              // a currency: how often the bag was enlarged
int FreePlaces(Player& player);                            // in the bag
bool HasRoomFor(Player& player, const Amount& gain);       // so that nothing of it goes to the mailbox
PKS_ZC_ITEM* FindItem(Player& player, std::uint64_t uid);  // null: it has none; valid until the bag changes
PKS_ZC_ITEM* Worn(Player& player, int place);              // null: nothing is worn there
void Wear(Player& player, int type);                       // a new one, in the place of the old; the player isn't told
void Tell(Player& player, const PKS_ZC_ITEM& item);        // sends its current state
[[nodiscard]] bool TakeItem(Player& player, std::uint64_t uid, int count);  // no more than that stack holds

// --- what is neither a currency nor an item: pets, mounts, cards

// The feature that keeps such things registers here. The ledger asks it before looking into the bag.
//   const Holding holding{{.is = IsPet, .held = CountPets, .change = ChangePets}};
class Holding {
 public:
  struct Ways {
    bool (*is)(World&, int id);
    int (*held)(Player&, int id);
    void (*change)(Player&, int id, int count);  // and tells the player; below 0: never more than it holds
  };
  Holding(Ways ways);
};

}  // namespace practice
