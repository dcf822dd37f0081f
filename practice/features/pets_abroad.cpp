// Fighting pets walk with their players, and join in their fights. Only other players strike back at them.
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/monster.h"
#include "practice/pets.h"
#include "practice/room.h"
#include "practice/walking.h"

namespace practice {
namespace {

struct Follower final : Unit {
  Follower() : Unit(PET) {}
  int owner = 0;    // as a unit
  double fell = 0;  // struck down by another player; it gets up again by itself
  PKS_ZC_PET record;
};

PKS_ZC_PET_SIMPLE_INFO DescribeFollower(const World& world, const Follower& pet) {
  const Point at = pet.At(world.now);
  return {.petInfo = PKS_ZC_PET_INFO{.instance_id = pet.id,
                                     .pet_uid = pet.record.Uid,
                                     .type_id = pet.record.TypeId,
                                     .hp = pet.hp,
                                     .hp_max = pet.maxHp,
                                     .level = pet.level,
                                     .pos = PKS_ZC_VEC2{.x = at.x, .y = at.y},
                                     .owner_instance_id = pet.owner,
                                     .isExist = 1}};
}

// Each of the three has its own side of the player, unless a wall or somebody else is there.
Point PlaceBeside(World& world, const Player& owner, const Follower& pet) {
  constexpr Point Sides[] = {{1.3f, 1.1f}, {-1.1f, -1.3f}, {-1.3f, 1.3f}};
  const Point side = Sides[(pet.record.EquipIndex + 2) % 3];
  std::optional<Point> ground;
  for (const float turn : {0.0f, 0.7f, -0.7f, 1.4f, -1.4f, 2.1f, -2.1f, 2.8f, -2.8f}) {
    const float cos = std::cos(turn), sin = std::sin(turn);
    const Point place{owner.to.x + side.x * cos - side.y * sin, owner.to.y + side.x * sin + side.y * cos};
    if (!world.GroundOf(owner.zone).Free(place)) continue;
    if (GapAt(world, owner.zone, place, pet) >= Brush) return place;
    if (!ground) ground = place;
  }
  return ground.value_or(owner.to);
}

void LetOut(World& world, Player& owner, const PKS_ZC_PET& record) {
  const Row& row = world.tables["Pet"][record.TypeId];
  auto made = std::make_unique<Follower>();
  made->owner = owner.id;
  made->record = record;
  made->level = record.Level;
  const float raised = 1 + world.tables["PetRaiseStar"][record.Strengthen->StarLevel].Float("Ratio") / 10000;
  const float grown = static_cast<float>(10 + record.Level) / 10 * raised;
  made->hp = made->maxHp = static_cast<int>(row.Float("PRO_MAX_HP") * grown);
  made->attack = static_cast<int>(row.Float("PRO_ATK") * grown / 4);
  SetOdds(*made, row, grown);
  made->speed = row.Int("BasicSPD");
  const Point place = PlaceBeside(world, owner, *made);
  world.Tell(owner.zone, DescribeFollower(world, world.Add(std::move(made), owner.zone, place)));
}

void CallBack(World& world, Follower& pet) {
  world.Tell(pet.zone, PKS_ZC_PET_REMOVE{.instance_id = pet.id, .owner_instance_id = pet.owner});
  world.Remove(pet.id);
  auto* owner = dynamic_cast<Player*>(world.Find(pet.owner));
  if (!owner || !pet.Dead()) return;
  // The game counts it as dead, so it gets the record again. The pet may have grown since it was sent out.
  for (const PKS_ZC_PET& record : PetsOf(*owner))
    if (record.Uid == pet.record.Uid) TellPet(*owner, record);
}

// In the open world a monster counts only while it is after the player, who may have struck it just once.
Unit* FoeOf(World& world, const Player& owner) {
  constexpr float Sight = 8;
  const bool inTheOpen = owner.zone == ZoneId(owner.zone);
  for (Unit* unit : world.In(owner.zone)) {
    const bool isStruckBack = owner.target == unit->id && unit->kind != Unit::MONSTER;
    const bool fights = unit->target == owner.id || isStruckBack || (!inTheOpen && unit->target);
    if (fights && AreFoes(owner, *unit) && Distance(unit->At(world.now), owner.At(world.now)) < Sight) return unit;
  }
  return nullptr;
}

void FollowOrFight(World& world, Follower& pet, Player& owner) {
  constexpr float Near = 0.8f, Reach = 1.8f;
  constexpr int Pace = 1200;  // milliseconds between two blows
  if (Unit* foe = FoeOf(world, owner)) {
    if (!TakePlace(world, pet, *foe, Reach) || world.now < pet.nextBlow) return;
    pet.nextBlow = world.now + Pace * 0.001;
    const auto damage = Hurt(world, *foe, Strike(world, pet, *foe));
    world.Tell(pet.zone, PKS_ZC_CHARACTER_ATTACK{.attacker_id = pet.id, .attack_speed = Pace, .damage_list = {damage}});
    return Settle(world, *foe, owner, damage.damage);  // it counts for the player
  }
  const Point place = PlaceBeside(world, owner, pet);
  if (Distance(pet.Goal(), place) < Near) return;
  pet.speed = owner.speed;
  Lead(world, pet, place);
}

bool Rests(const World& world, Follower& pet) {
  constexpr double Rest = 30;
  if (!pet.Dead()) return false;
  if (!pet.fell) pet.fell = world.now;
  return world.now <= pet.fell + Rest;
}
bool CanGoOn(const World& world, const Follower& pet, const PKS_ZC_PET& record, const Player& owner) {
  constexpr float LeftBehind = 16;
  return !pet.Dead() && pet.record.TypeId == record.TypeId && pet.level == record.Level &&
         pet.record.Strengthen->StarLevel == record.Strengthen->StarLevel &&
         Distance(pet.At(world.now), owner.At(world.now)) < LeftBehind;
}

std::vector<Player*> Owners(const World& world) {
  std::vector<Player*> owners = world.Guests();
  for (Companion* one : world.In<Companion>(0))
    if (one->hasPets) owners.push_back(one);
  return owners;
}

// A pet that is left far behind, has grown, or has recovered from its fall is called back and sent out again.
void LeadPets(World& world) {
  std::vector<Follower*> out = world.In<Follower>(0);
  for (Follower* pet : out)
    if (const Unit* owner = world.Find(pet->owner)) pet->side = owner->side;
  if (!world.Every(0.2)) return;
  for (Player* owner : Owners(world)) {
    if (!owner->arrived || !IsSeen(*owner)) continue;
    for (const PKS_ZC_PET& record : FightersOf(*owner)) {
      if (!record.DeadTime.empty()) continue;
      const auto found = std::ranges::find_if(out, [&](Follower* pet) {
        return pet->owner == owner->id && pet->zone == owner->zone && pet->record.Uid == record.Uid;
      });
      const bool isOut = found != out.end(), rests = isOut && Rests(world, **found);
      const bool goesOn = isOut && CanGoOn(world, **found, record, *owner);
      if (goesOn) FollowOrFight(world, **found, *owner);
      if (rests || goesOn) out.erase(found);
      else LetOut(world, *owner, record);
    }
  }
  for (Follower* pet : out) CallBack(world, *pet);
}

void ShowFollowers(Player& player) {
  PKS_ZC_PET_INFOList list;
  for (const Follower* pet : player.world->In<Follower>(player.zone))
    list.pet_list.push_back(DescribeFollower(*player.world, *pet));
  if (!list.pet_list.empty()) player.Send(list);
}

void TakeFollowersAlong(Player& player) {
  for (Follower* pet : player.world->In<Follower>(0))
    if (pet->owner == player.id) CallBack(*player.world, *pet);
}

const Feature followerFeature{{.step = LeadPets, .looks = ShowFollowers, .leaves = TakeFollowersAlong}};

}  // namespace
}  // namespace practice
