/*
 * Builds the messages that show a player to its own game and to others, and sends them after a
 * change. DescribeLooks is the common base: DescribeFully adds stats, nature and currencies to it
 * for the player itself, while Describe copies a part of it into the shorter form for others and
 * adds life, speed and movement. TellLooks and ShowAnew tell the zone just when the player is in
 * one and can be seen.
 */
#include "practice/looks.h"

#include "net/messages/character.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/numbers.h"

namespace practice {

namespace {
// The 0 of an empty place goes into the messages as it is.
int TypeWornAt(const Player& player, int place) {
  for (const auto& item : player.character->items)
    if (item.equip_index == place) return item.type_id;
  return 0;
}

PKS_ZC_CHARACTER_INFO DescribeLooks(Player& player) {
  const Character& c = *player.character;
  // Worked out for this moment, since a walking player's position changes with time; taken once,
  // so that posX and posY belong together.
  const Point at = player.At(player.world->now);
  // Completed lets features add fields. Some that Describe copies, such as TitleId and dummyMount,
  // aren't set in this list and keep their defaults unless they are added there.
  return Completed(player, PKS_ZC_CHARACTER_INFO{.uid = c.uid,
                                                 .id = player.id,
                                                 .name = c.name,
                                                 .jobID = c.job,
                                                 .level = player.level,
                                                 .exp = static_cast<std::uint32_t>(player.Currency(1)),
                                                 .zoneID = ZoneId(player.zone),
                                                 .channel = 1,
                                                 .posX = at.x,
                                                 .posY = at.y,
                                                 .angle = player.angle,
                                                 .dummyHead = c.hair,
                                                 .hairColor = c.hairColor,
                                                 .dummyEye = c.eyes,
                                                 .dummyHeadTop = TypeWornAt(player, HatPlace),
                                                 .dummyHeadMiddle = TypeWornAt(player, GlassesPlace),
                                                 .dummyBLWeapon = WeaponOf(player),
                                                 .dummyRoot = TypeWornAt(player, CostumePlace),
                                                 .camp = c.camp,
                                                 .Fid = c.family,
                                                 .faceUrl = "",
                                                 .MainId = c.server});
}
}  // namespace

// A job may fill either column: 0 and 30101 give 30101. With both filled, the higher id wins.
int WeaponOf(const Row& job) { return std::max(job.Int("PreviewWeaponL"), job.Int("PreviewWeaponR")); }

int WeaponOf(const Player& player) { return TypeWornAt(player, WeaponPlace); }

PKS_ZC_CHARACTER_ENTER DescribeFully(Player& player) {
  PKS_ZC_Currencies currencies;
  constexpr int LastCurrency = 69;
  // Currencies at 0 are listed too. One with an id above 69 isn't in here; SetCounter sends it
  // when it is set.
  for (int id = 1; id <= LastCurrency; ++id)
    currencies.Currencies.push_back({.CoinNum = id, .Count = player.Currency(id)});
  return {.info = DescribeLooks(player),
          .stat = PKS_ZC_CHARACTER_STAT{.instance_id = player.id,
                                        .property_list = {{.key = "EP", .value = 100}, {.key = "MaxEP", .value = 100}}},
          .nature = DescribeNature(player),
          .currencies = std::move(currencies)};
}

PKS_ZC_CHAR_SIMPLE_INFO Describe(Player& player) {
  const World& world = *player.world;
  // Starting from the completed looks gives the others what features added there. Life and speed
  // aren't part of the looks and come from the player.
  const auto looks = DescribeLooks(player);
  PKS_ZC_CHAR_SIMPLE_INFO info{.uid = looks.uid,
                               .id = looks.id,
                               .name = looks.name,
                               .jobID = looks.jobID,
                               .level = looks.level,
                               .posX = looks.posX,
                               .posY = looks.posY,
                               .angle = looks.angle,
                               .dummyHead = looks.dummyHead,
                               .dummyHeadTop = looks.dummyHeadTop,
                               .dummyHeadMiddle = looks.dummyHeadMiddle,
                               .dummyBLWeapon = looks.dummyBLWeapon,
                               .dummyMount = looks.dummyMount,
                               .dummyRoot = looks.dummyRoot,
                               .hp = player.hp,
                               .maxHp = player.maxHp,
                               .speed = player.speed,
                               .isFlying = looks.isFlying,
                               .camp = looks.camp,
                               .brickId = looks.brickId,
                               .TitleId = looks.TitleId,
                               .Fid = looks.Fid,
                               .lastMount = looks.lastMount,
                               .faceUrl = looks.faceUrl,
                               .MainId = looks.MainId};
  // posX and posY are where it is now, so duration is just the rest of the way: arriving at 120.5
  // and described at 118, it has 2.5 left.
  if (player.Walks(world.now))
    info.moveInfo = PKS_ZC_CHAR_SIMPLE_INFO::MOVE_INFO{.destX = player.to.x,
                                                       .destY = player.to.y,
                                                       .speedScale = 1,
                                                       .duration = static_cast<float>(player.arrives - world.now)};
  return info;
}

void TellLooks(Player& player) {
  // Comes first, so that the messages are built from the recounted player.
  Recount(player);
  player.Send(DescribeLooks(player));
  // A player in no zone, or unseen, still gets its own message above.
  if (player.zone > 0 && IsSeen(player)) player.world->Tell(player.zone, Describe(player), &player);
}

// Neither recounts nor Sends the player its own looks; TellLooks does both.
void ShowAnew(Player& player) {
  if (player.zone <= 0 || !IsSeen(player)) return;
  player.world->Tell(player.zone, PKS_ZC_CHARACTER_CHANGEJOB_BROADCAST{.info = Describe(player)}, &player);
  player.world->Tell(player.zone, Describe(player), &player);
}

}  // namespace practice
