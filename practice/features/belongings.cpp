// What everybody owns: the first clothes and weapon, some things in the bag, the skills of the job, pets and a mount.
#include "practice/belongings.h"

#include "base/date_time.h"
#include "net/messages/actors.h"
#include "net/messages/character.h"
#include "net/messages/mounts.h"
#include "net/messages/pets.h"
#include "practice/feature.h"
#include "practice/looks.h"

namespace practice {

base::List<PKS_ZC_ITEM> StartingItems(const Player& player) {
  constexpr int Worn[] = {30131, 30101, 30141, 30121, 30111};  // into the slots 1 to 5
  // Something for everything that can be done with items.
  constexpr std::pair<int, int> Carried[] = {
      {31001, 20}, {31002, 10}, {31003, 8}, {50004, 10}, {50011, 5}, {50010, 3},  {71000, 30}, {31101, 3}, {64001, 12},
      {64002, 9},  {64101, 4},  {30401, 1}, {31401, 5},  {31103, 1}, {71031, 12}, {72011, 6},  {31201, 1}, {30301, 15},
      {30303, 31}, {61201, 4},  {54102, 9}, {30102, 1},  {30112, 1}, {30132, 1},  {31301, 3}};
  World& world = *player.world;
  base::List<PKS_ZC_ITEM> items;
  auto add = [&](int type, int slot, int count) {
    if (!world.tables["Card"][type].Id()) return;
    items.push_back({.uid = std::uint64_t(player.character->uid) * 1000 + items.size() + 1,
                     .type_id = type,
                     .owner_uid = player.character->uid,
                     .equip_index = slot,
                     .pileNum = count,
                     .Strengthen = PKS_ZC_ITEM_STRENGTHEN{},
                     .generateTime = static_cast<int>(base::DateTime::Now().Unix())});
  };
  add(WeaponOf(world.tables["Job"][std::string_view(player.character->job)]), 0, 1);
  for (int slot = 1; int type : Worn) add(type, slot++, 1);
  for (auto [type, count] : Carried) add(type, -1, count);
  return items;
}

namespace {

constexpr int Stag = 50001001, Fox = 40001001;

PKS_ZC_MOUNT_PET MountOf(const Player& player) {
  return {.TypeId = Stag, .EquipIndex = player.character->mount ? 0 : -1, .Level = 1};
}

void ShowPower(Player& player) { player.Send(PKS_ZC_POWER{.Power = player.attack * 8 + player.maxHp / 2}); }

void ShowPets(Player& player) {
  const std::string now = base::DateTime::Now().ToString();
  player.Send(PKS_ZC_PET_LIST{.PcUid = player.character->uid,
                              .Pets = {{.Uid = std::uint64_t(player.character->uid) * 1000 + 900,
                                        .TypeId = Fox,
                                        .Type = 1,
                                        .PileNum = 1,
                                        .EquipIndex = -1,
                                        .Strengthen = PKS_ZC_PET_STRENGTHEN{},
                                        .Level = 1,
                                        .DeadTime = "",
                                        .HelpIndex = -1}},
                              .FruitTime = now,
                              .CrystalTime = now,
                              .FruitFreeNum = 1,
                              .Mounts = {MountOf(player)},
                              .PcCreateTime = now,
                              .LegendPetState = ""});
}

// Up, or down again. The others see the new figure, and how fast it is now.
void Ride(Player& me, const PKS_CZ_PET_MOUNTS& m) {
  World& world = *me.world;
  if (me.Dead() || m.TypeId != Stag) return;
  me.character->mount = me.character->mount ? 0 : Stag;
  BindNumbers(world, me);
  world.Place(me, me.zone, me.At(world.now));
  me.Send(PKS_ZC_PET_MOUNTS{});
  me.Send(PKS_ZC_UPDATE_MOUNT_PET_LIST{.Pets = {MountOf(me)}});
  const auto full = DescribeFully(me);
  me.Send(*full.info);
  me.Send(*full.nature);
  world.Tell(me.zone, Describe(me), &me);
}

const Answers answers{Ride};
const Feature feature{{.entersWorld = ShowPets, .arrives = ShowPower}};

}  // namespace
}  // namespace practice
