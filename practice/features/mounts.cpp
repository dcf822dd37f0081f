// Mounts: everybody has a stag.
#include "net/messages/mounts.h"

#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/numbers.h"

namespace practice {
namespace {

constexpr int Stag = 50001001;

struct Stable {
  int ridden = 0;  // 0: none
  KEEP(ridden)
};
const Kept<Stable> stables("Mounts");

PKS_ZC_MOUNT_PET MountOf(Player& me) { return {.TypeId = Stag, .EquipIndex = stables(me).ridden ? 0 : -1, .Level = 1}; }

// Up, or down again.
void Ride(Player& me, const PKS_CZ_PET_MOUNTS& m) {
  World& world = *me.world;
  if (me.Dead() || m.TypeId != Stag) return;
  stables(me).ridden = stables(me).ridden ? 0 : Stag;
  world.Place(me, me.zone, me.At(world.now));
  me.Send(PKS_ZC_PET_MOUNTS{});
  me.Send(PKS_ZC_UPDATE_MOUNT_PET_LIST{.Pets = {MountOf(me)}});
  TellLooks(me);
}

void AddHaste(Player& me, Numbers& numbers) {
  numbers.haste += me.world->tables["PetMounts"][stables(me).ridden].Int("EFF_MOVING_SPEED_RATIO");
}
void ShowRidden(Player& me, PKS_ZC_CHARACTER_INFO& looks) { looks.dummyMount = looks.lastMount = stables(me).ridden; }
void ListMounts(Player& me, PKS_ZC_PET_LIST& list) { list.Mounts = {MountOf(me)}; }
void ShowTraining(Player&, PKS_ZC_ENTER_WORLD& welcome) {
  welcome.MountStrengthen = PKS_ZC_PET_MOUNTS_STRENGTHEN{.Level = 1};
}

const Answers answers{Ride};
const Additions additions{ShowRidden, ListMounts, ShowTraining};
const Feature feature{{.numbers = AddHaste}};

}  // namespace
}  // namespace practice
