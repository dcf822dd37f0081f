#include "practice/looks.h"

namespace practice {

int LevelOf(World& world, const Character& character) {
  const Row& curve = world.tables["exp"][1];
  auto held = character.currencies.find(1);
  const int experience = held == character.currencies.end() ? 0 : held->second;
  int level = 1;
  while (curve.Int("level" + std::to_string(level)) > 0 && curve.Int("level" + std::to_string(level)) <= experience)
    ++level;
  return level;
}

int WeaponOf(const Row& job) { return std::max(job.Int("PreviewWeaponL"), job.Int("PreviewWeaponR")); }

namespace {
int Attribute(World& world, const Player& player, std::string_view name) {
  return world.tables["Job"][std::string_view(player.character->job)].Int(name) +
         world.tables["PlayerProperty"][player.level].Int(name);
}
}  // namespace

void BindNumbers(World& world, Player& player) {
  player.name = player.character->name;
  player.level = LevelOf(world, *player.character);
  player.maxHp = std::max(1, Attribute(world, player, "PRO_MAX_HP"));
  player.attack = Attribute(world, player, "PRO_ATK");
  player.speed = std::max(1, Attribute(world, player, "BasicSPD"));
  if (const int mount = player.character->mount)  // in ten-thousandths
    player.speed -= player.speed * world.tables["PetMounts"][mount].Int("EFF_MOVING_SPEED_RATIO") / 10000;
}

PKS_ZC_CHARACTER_ENTER DescribeFully(Player& player) {
  World& world = *player.world;
  const Character& c = *player.character;
  const Point at = player.At(world.now);
  PKS_ZC_CHARACTER_INFO info{.uid = c.uid,
                             .id = player.id,
                             .name = c.name,
                             .jobID = c.job,
                             .level = player.level,
                             .exp = static_cast<std::uint32_t>(player.Currency(1)),
                             .zoneID = player.zone,
                             .channel = 1,
                             .posX = at.x,
                             .posY = at.y,
                             .angle = player.angle,
                             .dummyHead = c.hair,
                             .hairColor = c.hairColor,
                             .dummyEye = c.eyes,
                             .dummyBLWeapon = WeaponOf(world.tables["Job"][std::string_view(c.job)]),
                             .dummyMount = c.mount,
                             .lastMount = c.mount,
                             .faceUrl = "",
                             .MainId = c.server};
  PKS_ZC_NATURELIST nature{.InstanceId = player.id};
  for (const Row& attribute : world.tables["NatureORM"].rows)
    if (const int value = Attribute(world, player, attribute.Name()))
      nature.list.push_back({.key = attribute.Id(), .value = value});
  const Row& job = world.tables["Job"][std::string_view(c.job)];
  for (auto [key, value] :
       {std::pair{22, player.speed}, {23, job.Int("BasicASPD")}, {24, job.Int("BasicRANGE")}, {32, player.hp}})
    nature.list.push_back({.key = key, .value = value});
  PKS_ZC_Currencies currencies;
  constexpr int LastCurrency = 69;
  for (int id = 1; id <= LastCurrency; ++id)
    currencies.Currencies.push_back({.CoinNum = id, .Count = player.Currency(id)});
  return {.info = std::move(info),
          .stat = PKS_ZC_CHARACTER_STAT{.instance_id = player.id,
                                        .property_list = {{.key = "EP", .value = 100}, {.key = "MaxEP", .value = 100}}},
          .nature = std::move(nature),
          .currencies = std::move(currencies)};
}

PKS_ZC_CHAR_SIMPLE_INFO Describe(const Player& player) {
  World& world = *player.world;
  const Character& c = *player.character;
  const Point at = player.At(world.now);
  PKS_ZC_CHAR_SIMPLE_INFO info{.uid = c.uid ? c.uid : 9000000 + player.id,
                               .id = player.id,
                               .name = c.name,
                               .jobID = c.job,
                               .level = player.level,
                               .posX = at.x,
                               .posY = at.y,
                               .angle = player.angle,
                               .dummyHead = c.hair,
                               .dummyBLWeapon = WeaponOf(world.tables["Job"][std::string_view(c.job)]),
                               .dummyMount = c.mount,
                               .hp = player.hp,
                               .maxHp = player.maxHp,
                               .speed = player.speed,
                               .lastMount = c.mount,
                               .faceUrl = "",
                               .MainId = c.server};
  if (player.Walks(world.now))
    info.moveInfo = PKS_ZC_CHAR_SIMPLE_INFO::MOVE_INFO{.destX = player.to.x,
                                                       .destY = player.to.y,
                                                       .speedScale = 1,
                                                       .duration = static_cast<float>(player.arrives - world.now)};
  return info;
}

}  // namespace practice
