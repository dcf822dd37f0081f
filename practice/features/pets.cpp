// Pets: everybody has a fox.
#include "net/messages/actors.h"
#include "practice/feature.h"

namespace practice {
namespace {

constexpr int Fox = 40001001;

void ShowPets(Player& me) {
  const std::string now = me.world->Clock().ToString();
  me.Send(Completed(me, PKS_ZC_PET_LIST{.PcUid = me.Uid(),
                                        .Pets = {{.Uid = std::uint64_t(me.Uid()),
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
                                        .PcCreateTime = me.character->born.ToString(),
                                        .LegendPetState = ""}));
}

const Feature feature{{.entersWorld = ShowPets}};

}  // namespace
}  // namespace practice
