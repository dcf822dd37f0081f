// Blows and skills: whom they hit, the numbers, death, rewards, new levels, and getting up again.
#include "net/messages/character.h"
#include "net/messages/combat.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/monster.h"
#include "practice/quests.h"
#include "practice/zones.h"

namespace practice {

Blow Strike(World& world, const Unit& from, const Unit& at, float strength) {
  if (world.chance.Range(1, 100) <= 6) return {.dodged = true};
  const bool critical = world.chance.Range(1, 100) <= 15;
  const float spread = world.chance.RangeFloat(0.85f, 1.15f);
  const float harder = 1 + 0.05f * static_cast<float>(std::clamp(from.level - at.level, -10, 10));
  const float kindness = at.kind == Unit::PLAYER ? 0.2f : 1.8f;  // beginners are to win
  const float damage = static_cast<float>(from.attack) * strength * spread * harder * kindness * (critical ? 1.5f : 1);
  return {.damage = std::max(1, static_cast<int>(damage)), .critical = critical};
}

PKS_ZC_DAMAGE Hurt(World&, Unit& target, Blow blow) {
  using Kind = PKS_ZC_DAMAGE::RESULT_TYPE;
  target.hp = std::max(0, target.hp - blow.damage);
  const Kind kind = blow.dodged     ? Kind::DODGE
                    : target.Dead() ? Kind::DEAD
                    : blow.critical ? Kind::Critical
                                    : Kind::NONE;
  return {.target_id = target.id,
          .type = kind,
          .is_critical = blow.critical,
          .is_hit = !blow.dodged,
          .damage = blow.damage,
          .damage_fixed = blow.damage,
          .hp_result = target.hp};
}

namespace {

void GainExperience(Player& player, int amount) {
  World& world = *player.world;
  const int before = player.level;
  player.Give(1, amount);
  BindNumbers(world, player);
  if (player.level == before) return;
  player.hp = player.maxHp;
  auto full = DescribeFully(player);
  player.Send(PKS_ZC_LEVELUP{.instance_id = player.id,
                             .info = std::move(full.info),
                             .stat = std::move(full.stat),
                             .currencies = std::move(full.currencies),
                             .nature = std::move(full.nature)});
  world.Tell(player.zone, PKS_ZC_LEVELUP_BROADCAST{.info = Describe(player)}, &player);
}

}  // namespace

void Die(World& world, Monster& monster, Player* by) {
  world.Tell(monster.zone, PKS_ZC_MONSTER_REMOVE{.instance_id = monster.id, .isDead = true});
  if (by && !by->Wanders()) {
    PKS_ZC_REWARD reward{.OwnerId = by->id, .TargetId = monster.id};
    auto drop = [&](int id, int count) {
      reward.RewardId.push_back(id);
      reward.RewardNum.push_back(count);
    };
    const int experience = std::max(1, monster.row.Int("EXP")), gold = monster.level * world.chance.Range(3, 9) + 5;
    drop(1, experience);
    drop(3, gold);
    if (world.chance.Range(1, 4) == 1) drop(30302, 1);  // a white feather
    by->Send(reward);
    by->Give(3, gold);
    GainExperience(*by, experience);
    Progress(*by, "KILL", monster.name);
  }
  world.Remove(monster.id);
}

namespace {

// The game may say whom it aims at. Otherwise the skill hits who stands in its circle, or in the part before the
// caster.
std::vector<Monster*> Targets(Player& me, const PKS_CZ_CHARACTER_SKILL& m, const Row& skill) {
  constexpr float Slack = 5;  // the two don't see everybody at quite the same place
  World& world = *me.world;
  const Point at = me.At(world.now);
  const float reach = std::max(skill.Float("CastRange"), skill.Float("SplashRange")) + Slack;
  const auto most = static_cast<std::size_t>(std::clamp(skill.Int("DamageLimitCnt"), 1, 10));
  std::vector<Monster*> hit;
  auto aim = [&](Monster* monster) {
    if (monster && monster->zone == me.zone && !monster->Dead() && hit.size() < most &&
        Distance(monster->At(world.now), at) < reach && std::find(hit.begin(), hit.end(), monster) == hit.end())
      hit.push_back(monster);
  };
  aim(dynamic_cast<Monster*>(world.Find(m.target_instance_id)));
  for (int id : m.panList) aim(dynamic_cast<Monster*>(world.Find(id)));
  if (!hit.empty()) return hit;

  const bool elsewhere = skill.Text("Start") == "Position";
  const Point middle = elsewhere ? Point{m.posX, m.posY} : at;
  const float range = std::max(skill.Float("SplashRange"), 2.0f) + 1;
  const float part = skill.Text("SplashType") == "Pan" ? std::cos(skill.Float("Pan") / 2 * 3.14159f / 180) : -1;
  for (Monster* monster : world.In<Monster>(me.zone)) {
    const Point there = monster->At(world.now);
    const float far = Distance(there, middle);
    const float ahead = (there.x - at.x) * m.angleX + (there.y - at.y) * m.angleY;
    if (far < range && (elsewhere || far < 1 || ahead >= far * part)) aim(monster);
  }
  return hit;
}

// Medicine and blessings.
void Help(Player& me, PKS_ZC_CHARACTER_SKILL& shown) {
  const int life = std::min(me.maxHp - me.hp, me.maxHp * 3 / 10);
  me.hp += life;
  shown.damage_list.push_back({.target_id = me.id,
                               .type = PKS_ZC_DAMAGE::RESULT_TYPE::ADDHP,
                               .is_hit = true,
                               .damage = life,
                               .damage_fixed = life,
                               .hp_result = me.hp});
}

void Cast(Player& me, const PKS_CZ_CHARACTER_SKILL& m) {
  World& world = *me.world;
  const Row& skill = world.tables["Skill"][m.skill_id];
  if (me.Dead() || !skill.Id()) return;
  PKS_ZC_CHARACTER_SKILL shown{.attacker_id = me.id,
                               .skill_id = m.skill_id,
                               .type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::COOLDOWN_SKILL,
                               .PosX = m.posX,
                               .PosY = m.posY,
                               .HoldTime = skill.Float("HoldTime"),
                               .angleX = m.angleX,
                               .angleY = m.angleY};
  const bool harms = skill.Text("Target") == "Enemy";
  const auto hit = harms ? Targets(me, m, skill) : std::vector<Monster*>();
  if (!harms) Help(me, shown);
  const float strength = std::max(0.3f, skill.Float("AtkParam"));
  for (Monster* monster : hit) {
    shown.damage_list.push_back(Hurt(world, *monster, Strike(world, me, *monster, strength)));
    monster->target = me.id;
  }
  world.Tell(me.zone, shown);
  for (Monster* monster : hit)
    if (monster->Dead()) Die(world, *monster, &me);
}

// 1: in the town, 2: where the zone begins, 3: on the spot, for diamonds.
void GetUp(Player& me, const PKS_CZ_REVIVE& m) {
  enum Result { DONE = 1, NOT_DEAD = 21, NO_DIAMONDS = 25 };
  World& world = *me.world;
  auto answer = [&](Result result, Point at) {
    const PKS_ZC_REVIVE said{.result = result, .instance_id = me.id, .revivePosX = at.x, .revivePosY = at.y};
    result == DONE ? world.Tell(me.zone, said) : me.Send(said);
  };
  if (!me.Dead()) return answer(NOT_DEAD, {});
  const int price = world.tables["Revive"][std::max(1, world.ZoneRow(me.zone).Int("Revive"))].Int("Cost");
  if (m.type == 3 && me.Currency(4) < price) return answer(NO_DIAMONDS, {});
  if (m.type == 3) me.Give(4, -price);
  me.hp = me.maxHp;
  const Row& zone = world.ZoneRow(me.zone);
  const Point at = m.type == 2 ? Point{zone.Float("begin_pos_x"), zone.Float("begin_pos_y")} : me.At(world.now);
  world.Place(me, me.zone, at);
  answer(DONE, at);
  if (m.type == 1) EnterZone(me, 1);
}

// Those who aren't fighting recover.
void Recover(World& world) {
  if (!world.Every(3)) return;
  std::set<int> chased;
  for (const Monster* monster : world.In<Monster>(0)) chased.insert(monster->target);
  for (Player* player : world.In<Player>(0)) {
    if (player->Dead() || player->hp >= player->maxHp || chased.contains(player->id)) continue;
    player->hp = std::min(player->maxHp, player->hp + player->maxHp / 20 + 1);
    world.Tell(player->zone, PKS_ZC_CHARACTER_HP{.instance_id = player->id, .max_hp = player->maxHp, .hp = player->hp});
  }
}

const Answers answers{Cast, GetUp};
const Feature feature{{.step = Recover}};

}  // namespace
}  // namespace practice
