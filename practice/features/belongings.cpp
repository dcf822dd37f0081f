// What everybody begins with, and what the worn things add.
#include "net/messages/character.h"
#include "net/messages/items.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/numbers.h"

namespace practice {
namespace {

void Begin(Player& me) {
  for (const int type : {WeaponOf(me.Job()), 30131, 30101, 30141, 30121, 30111}) Wear(me, type);
  if (me.Wanders()) return;
  Give(me, {{Stamina, 120}, {Gold, 5000}, {Diamonds, 500}});
  // Something for everything that can be done with items. No gear is better than what is worn: the game ticks plain
  // pieces to sell, and leads players without stones to where gear is taken apart.
  Reward(me,
         "31001:20|31002:10|31003:8|50004:10|50011:5|50010:3|71000:30|31101:3|64001:12|64002:9|64101:4|30401:1|31401:5|"
         "31103:1|71031:12|72011:6|30301:15|30303:31|61201:4|54102:9|30111:1|30131:1|31301:3");
}

void FillVeteransBag(Player& me) {
  SetCounter(me, BagPlaces, 20);
  Reward(me,
         "31001:60|50004:50|31102:5|30302:40|30304:30|30305:20|71030:60|71031:40|71032:20|72010:30|72011:30|72012:8");
}

void AddWorn(Player& me, Numbers& numbers) {
  for (const auto& item : me.character->items)
    if (item.equip_index >= 0) numbers.Add(me.world->tables["Card"][item.type_id]);
}

// A large bag holds more than fits into one message.
constexpr std::size_t ItemsAtOnce = 80;  // a piece with its jewels and baptized lines takes some 300 bytes
base::List<PKS_ZC_ITEM> ItemsFrom(Player& me, std::size_t first) {
  const auto& all = me.character->items;
  base::List<PKS_ZC_ITEM> some;
  for (auto i = first; i < std::min(all.size(), first + ItemsAtOnce); ++i) some.push_back(all[i]);
  return some;
}
void ShowItems(Player& me, PKS_ZC_ENTER_WORLD& welcome) { welcome.items_list = ItemsFrom(me, 0); }
void ShowFurtherItems(Player& me) {
  for (auto first = ItemsAtOnce; first < me.character->items.size(); first += ItemsAtOnce)
    me.Send(PKS_ZC_ITEM_UPDATE{.items_list = ItemsFrom(me, first)});
}

void ShowPower(Player& me) { me.Send(PKS_ZC_POWER{.Power = me.power}); }

const Additions additions{ShowItems};
const Feature feature{{.created = Begin,
                       .veteran = FillVeteransBag,
                       .numbers = AddWorn,
                       .entersWorld = ShowFurtherItems,
                       .arrives = ShowPower}};

}  // namespace
}  // namespace practice
