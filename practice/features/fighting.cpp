// Blows and skills: whom they hit, the numbers, death, rewards, new levels, and getting up again.
#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/skills.h"
#include "practice/teams.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace practice {

// More strength always helps.
static float Odds(int mine, int theirs) {
  // The result lies between 0 and 1: 100 against 300 gives 0.25. With nothing of one's own it is
  // 0, which also avoids dividing by zero, and a negative value on the other side counts as 0.
  return mine > 0 ? static_cast<float>(mine) / static_cast<float>(mine + std::max(0, theirs)) : 0;
}

// Only works out the numbers and changes neither unit. Hurt then takes the life, and Settle draws
// the consequences.
Blow Strike(World& world, const Unit& from, const Unit& at, float strength) {
  constexpr float MostDodged = 0.2f, MostCritical = 0.6f;
  // Equal dodge and hit give a chance of 0.2 × 0.5, or 10%. However large dodge grows, it stays
  // below 20%.
  if (world.chance.RangeFloat(0, 1) < MostDodged * Odds(at.dodge, from.hit)) return {.dodged = true};
  const bool critical = world.chance.RangeFloat(0, 1) < MostCritical * Odds(from.critical, at.tenacity);
  const float spread = world.chance.RangeFloat(0.85f, 1.15f);
  // Each level of difference counts 5%, up to ten levels, so the factor stays between 0.5 and 1.5.
  const float harder = 1 + 0.05f * static_cast<float>(std::clamp(from.level - at.level, -10, 10));
  // The target is looked at first: whoever strikes a monster gets 1.8, and 0.2 is for monsters
  // striking anybody else.
  const float kindness = at.kind == Unit::MONSTER     ? 1.8f
                         : from.kind == Unit::MONSTER ? 0.2f
                                                      : 0.8f;  // beginners are to win
  // A defence of 0 lets everything through, and 1000 halves the damage.
  const float armour = 1000 / static_cast<float>(1000 + at.defence);
  // For example, attack 500 with strength 1 against a monster of the same level with defence 1000
  // and a spread of 1 makes 500 × 0.5 × 1.8 = 450, or 675 if critical.
  const float damage =
      static_cast<float>(from.attack) * armour * strength * spread * harder * kindness * (critical ? 1.5f : 1);
  // A blow that isn't dodged takes at least 1, however strong the armour.
  return {.damage = std::max(1, static_cast<int>(damage)), .critical = critical};
}

// Takes the life and returns the entry for the message, but does nothing about a death. Whoever
// deals real damage must call Settle afterwards. A blow without damage merely reports how the
// target stands, which TellOfDeath makes use of.
PKS_ZC_DAMAGE Hurt(World&, Unit& target, Blow blow) {
  using Kind = PKS_ZC_DAMAGE::RESULT_TYPE;
  target.hp = std::max(0, target.hp - blow.damage);
  // Read after the life was taken, and in this order: a critical blow that kills is reported as
  // DEAD, with is_critical still set.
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

// Both must be able to fight each other, so one unwilling side is enough to prevent it. As pets
// don't fight monsters, monsters don't fight pets either.
bool AreFoes(const Unit& one, const Unit& other) {
  const auto fights = [](const Unit& unit, const Unit& foe) {
    if (unit.side == Bystanders || unit.Dead()) return false;
    if (unit.kind == Unit::PET) return foe.kind != Unit::MONSTER;
    if (unit.kind != Unit::PLAYER) return unit.kind == Unit::MONSTER;
    const auto& player = static_cast<const Player&>(unit);
    // While the game of a player is still loading, the player can neither strike nor be struck.
    return player.arrived || player.Wanders();
  };
  return one.zone == other.zone && one.side != other.side && fights(one, other) && fights(other, one);
}

void Heal(Player& player, int life) {
  // Healing doesn't raise the dead; that is left to GetUp.
  if (player.Dead()) return;
  player.hp = std::min(player.maxHp, player.hp + life);
  player.world->Tell(player.zone,
                     PKS_ZC_CHARACTER_HP{.instance_id = player.id, .max_hp = player.maxHp, .hp = player.hp});
}

// Rolls anew on each call and gives nothing by itself. A monster of level 10 with a roll of 6
// yields 65 gold, a boss 20 times that, 1300, and two stones.
Amounts LootOf(const Player& victor, const Row& monster) {
  constexpr int Heaps = 20, RefiningStone = 71000;
  const int gold = monster.Int("level") * victor.world->chance.Range(3, 9) + 5;
  const Amount experience = Obtainable(victor, {Experience, std::max(1, monster.Int("EXP"))});
  if (monster.Int("IsBoss") == 1) return {experience, {Gold, gold * Heaps}, {RefiningStone, 2}};
  return {experience, {Gold, gold}};
}

static void Drop(Player& player, const Monster& monster) {
  constexpr int WhiteFeather = 30302;
  // Rolled once and used for both the message and Give, so that the game shows just what the
  // player receives.
  Amounts drops = LootOf(player, monster.row);
  if (player.world->chance.Range(1, 4) == 1) drops.push_back({WhiteFeather, 1});
  player.Send(PKS_ZC_REWARD{
      .OwnerId = player.id, .TargetId = monster.id, .RewardId = IdsOf(drops), .RewardNum = CountsOf(drops)});
  Give(player, drops);
}

// The game shows the fall when the last blow lands. Sent earlier, the message would make the monster fall too soon.
static void TellOfFall(World& world, const Monster& monster) {
  constexpr double BlowHasLanded = 1.5;
  // Zone and id are copied because Settle removes the monster from the world long before this
  // runs.
  world.After(BlowHasLanded, [&world, zone = monster.zone, id = monster.id] {
    world.Tell(zone, PKS_ZC_MONSTER_REMOVE{.instance_id = id, .isDead = true});
  });
}

// A companion's kill counts for the player whom it follows, and a player's kill for its team, too.
static void Die(World& world, Monster& monster, Unit& by) {
  TellOfFall(world, monster);
  const auto* companion = dynamic_cast<Companion*>(&by);
  // If the followed player can't be found, the cast gives null and nobody is rewarded.
  auto* player = dynamic_cast<Player*>(companion ? world.Find(companion->follows) : &by);
  if (!player || player->Wanders()) return;
  const Instance* instance = InstanceOf(world, monster);
  // Outside an instance monsters always pay; inside, the instance decides. The deed below counts
  // in either case.
  if (!instance || instance->MonstersPay()) Drop(*player, monster);
  constexpr float InSight = 30;
  const Deed kill{.what = "KILL", .id = monster.row.Id(), .name = monster.name};
  Did(*player, kill);
  // The killer is left out here, having been credited just above. Mates must be in the same zone
  // and less than 30 away.
  for (Player* mate : Teammates(*player))
    if (mate != player && mate->zone == player->zone && Distance(mate->At(world.now), monster.At(world.now)) < InSight)
      Did(*mate, kill);
}

// Draws the consequences of a blow that Hurt has already applied. A fallen monster is removed at
// the end, so callers must not use the target afterwards.
void Settle(World& world, Unit& target, Unit& by, int damage) {
  if (target.zone < 0) return;
  Instance* instance = target.kind == Unit::PET ? nullptr : InstanceOf(world, target);  // no battle counts pets
  // The instance hears of the damage first, also of the blow that kills, and of the fall only
  // later.
  if (instance) instance->Struck(target, by, damage);
  if (!target.Dead()) {
    const Unit* foe = world.Find(target.target);
    const bool keepsToIt = target.kind == Unit::MONSTER && foe && foe->kind == Unit::PLAYER && AreFoes(target, *foe);
    // Whoever has no target turns on the striker. After that only a player's blow can divert it,
    // and not a monster that is already after a player it can fight. If that player dies, the next
    // blow by another player draws the monster away.
    if (!target.target || (by.kind == Unit::PLAYER && !keepsToIt)) target.target = by.id;
    return;
  }
  // Pins the fallen to the spot reached by now, so that it doesn't walk on.
  world.Place(target, target.zone, target.At(world.now));
  target.target = 0;
  // From here GetUp counts the time that the player has waited.
  if (auto* player = dynamic_cast<Player*>(&target)) player->fellAt = world.now;
  auto* monster = dynamic_cast<Monster*>(&target);
  if (monster) Die(world, *monster, by);
  if (instance) instance->Fell(target, by);
  if (!monster) return;
  ComeAgain(world, *monster);
  // Comes last, since Die, the instance and ComeAgain all still need the monster.
  world.Remove(monster->id);
}

namespace {

// The game may name the target. Otherwise the skill hits all in its circle, or in its sector in front of the caster.
std::vector<Unit*> Targets(Player& me, const PKS_CZ_CHARACTER_SKILL& m, const Row& skill) {
  constexpr float Slack = 5;  // game and server don't have everybody at quite the same place
  World& world = *me.world;
  const Point at = me.At(world.now);
  const float reach = std::max(skill.Float("CastRange"), skill.Float("SplashRange")) + Slack;
  // At least one target and at most ten, whatever the table says.
  const auto most = static_cast<std::size_t>(std::clamp(skill.Int("DamageLimitCnt"), 1, 10));
  std::vector<Unit*> hit;
  auto aim = [&](Unit* foe) {
    // Nulls, those who aren't foes, the distant and duplicates are dropped, so the ids from the
    // message need no other check. The order is kept: the first becomes the goal of a charge.
    if (foe && AreFoes(me, *foe) && hit.size() < most && Distance(foe->At(world.now), at) < reach &&
        std::find(hit.begin(), hit.end(), foe) == hit.end())
      hit.push_back(foe);
  };
  aim(world.Find(m.target_instance_id));
  for (int id : m.panList) aim(world.Find(id));
  // The search below runs only if none of the named targets passed.
  if (!hit.empty()) return hit;

  const bool elsewhere = skill.Text("Start") == "Position";
  const Point middle = elsewhere ? Point{m.posX, m.posY} : at;
  const float range = std::max(skill.Float("SplashRange"), 2.0f) + 1;
  // The cosine of half the angle: a Pan of 90 gives about 0.71. For a full circle −1 lets every
  // direction pass.
  const float part = skill.Text("SplashType") == "Pan" ? std::cos(skill.Float("Pan") / 2 * 3.14159f / 180) : -1;
  for (Unit* foe : world.In(me.zone)) {
    const Point there = foe->At(world.now);
    const float far = Distance(there, middle);
    // The distance along the direction of the blow. Comparing it with far × part tests the angle
    // without computing it, provided that the direction has length 1.
    const float ahead = (there.x - at.x) * m.angleX + (there.y - at.y) * m.angleY;
    // Closer than 1 the direction doesn't matter. A circle placed elsewhere has no sector, but aim
    // still demands that the foe be within reach of the caster.
    if (far < range && (elsewhere || far < 1 || ahead >= far * part)) aim(foe);
  }
  return hit;
}

// Where a charge ends: in front of its target, or as near as one can stand.
Point EndOfCharge(const Ground& ground, Point from, Point foe, float apart) {
  constexpr float Step = 0.5f;
  const float far = Distance(from, foe);
  // From 10 away with apart 1.6 it tries 8.4, then 7.9 and so on, and takes the first free spot.
  // Someone already closer than that stays put, as the loop doesn't run.
  for (float way = far - apart; way > 0; way -= Step)
    if (const Point at{from.x + (foe.x - from.x) * way / far, from.y + (foe.y - from.y) * way / far}; ground.Free(at))
      return at;
  return from;
}
// Moves the caster at once and rewrites the skill's message, so it must run before Cast sends
// that.
void Charge(Player& me, const Unit& foe, const Row& skill, PKS_ZC_CHARACTER_SKILL& shown) {
  World& world = *me.world;
  const Row& special = world.tables["SkillSpecial"][skill.Id()];
  const Point from = me.At(world.now);
  constexpr float Room = 1, Reach = 1.6f;  // before its body, but where the next blow reaches it
  // A body of 0.5 gives 1.5, and one of 2 is held to 1.6. A larger DisToTarget overrides both.
  const float apart = std::max(special.Float("DisToTarget"), std::min(BodyOf(foe) + Room, Reach));
  const Point to = EndOfCharge(world.GroundOf(me.zone), from, foe.At(world.now), apart);
  world.Place(me, me.zone, to);
  shown.type = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE::NEEDCHARGE;
  shown.PosX = to.x;
  shown.PosY = to.y;
  const PKS_ZC_VEC2 end{.x = to.x, .y = to.y};
  const PKS_ZC_FieldObject_MOVE arrival{.instance_id = me.id,
                                        .target_id = foe.id,
                                        .destination = end,
                                        .position = end,
                                        .speed_scale = 1,
                                        .movetype = PKS_ZC_FieldObject_MOVE::MoveType::Charge};
  world.After(special.Float("PreAnimTime"), [&world, arrival, zone = me.zone] { world.Tell(zone, arrival); });
}

// The medicine protects from being stunned. Its buff is only shown: nothing here stuns.
void ShowProtection(Player& me, const Row& medicine) {
  constexpr int ImmuneControl = 46;
  const float lasts = medicine.Float("SkillParam1");
  if (lasts > 0)
    me.world->Tell(me.zone,
                   PKS_ZC_BUFFS{.OwnerId = me.id,
                                .Buffs = {{.Uid = ImmuneControl, .Time = lasts, .Id = ImmuneControl, .Count = 1}}});
}

// The order matters: choose the targets, charge, strike them all, tell the zone, and only then
// settle.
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
  if (harms) EndWalk(me);  // the game stops to strike
  const auto hit = harms ? Targets(me, m, skill) : std::vector<Unit*>();
  if (!harms) ShowProtection(me, skill);
  // The targets were chosen from the old place, so the charge doesn't change who is hit.
  if (!hit.empty() && skill.Text("MoveType") == "charge") Charge(me, *hit[0], skill, shown);
  const float strength = PlainBlowsIn(me, skill);
  for (Unit* foe : hit) shown.damage_list.push_back(Hurt(world, *foe, Strike(world, me, *foe, strength)));
  world.Tell(me.zone, shown);
  // The entries of damage_list match those of hit one by one. Settling may remove a monster, so it
  // waits until all blows are dealt and told.
  for (std::size_t i = 0; i < hit.size(); ++i) Settle(world, *hit[i], me, shown.damage_list[i].damage);
}

// Getting up on the spot costs diamonds, unless the player has waited.
void GetUp(Player& me, const PKS_CZ_REVIVE& m) {
  World& world = *me.world;
  auto answer = [&](ReviveResult result, Point at) {
    const PKS_ZC_REVIVE said{.result = result, .instance_id = me.id, .revivePosX = at.x, .revivePosY = at.y};
    // Everybody in the zone sees the rising, but a refusal concerns only the one who asked.
    if (result == Revived) world.Tell(me.zone, said);
    else me.Send(said);
  };
  if (!me.Dead()) return answer(NotDead, {});
  const Row& rules = world.tables["Revive"][std::max(1, world.ZoneRow(me.zone).Int("Revive"))];
  const auto waits = base::SplitInts(rules.Text("Time"), "|");
  // With "10|30|60" the first rise takes a wait of 10, the second 30, and all later ones 60.
  // Without any times nobody counts as having waited; the test for that must come first, or size()
  // − 1 would wrap around.
  const bool hasWaited = !waits.empty() && world.now >= me.fellAt + waits[std::min(me.timesRisen, waits.size() - 1)];
  enum { InTown = 1, AtTheEntrance, OnTheSpot };
  // Pay stands last, so diamonds are taken only on the spot and before the wait is over.
  if (m.type == OnTheSpot && !hasWaited && !Pay(me, Diamonds, rules.Int("Cost"))) return answer(NoDiamondsToRevive, {});
  ++me.timesRisen;
  me.hp = me.maxHp;
  const Point at = m.type == AtTheEntrance ? StartOf(me, me.zone) : me.At(world.now);
  world.Place(me, me.zone, at);
  // Must precede EnterZone, as the answer goes to the zone where the player fell.
  answer(Revived, at);
  if (m.type == InTown) EnterZone(me, 1);
}

// The last blow may have been lost with the connection. If the player has already asked to get up, that comes first.
void TellOfDeath(Player& me) {
  me.After(0.5, [](Player& me) {
    // Checked only now, since the player may have got up in the meantime. The empty blow takes
    // nothing and reports DEAD.
    if (me.Dead()) me.Send(PKS_ZC_CHARACTER_ATTACK{.damage_list = {Hurt(*me.world, me, {})}});
  });
}

// Those who aren't fighting recover, unless their games are loading and would miss the message.
void Recover(World& world) {
  if (!world.Every(3)) return;
  // Those whom a monster or a companion has as its target don't recover.
  std::set<int> chased;
  for (const Unit* unit : world.In(0))
    if (unit->kind == Unit::MONSTER || dynamic_cast<const Companion*>(unit)) chased.insert(unit->target);
  for (Player* player : world.In<Player>(0))
    if (player->hp < player->maxHp && !chased.contains(player->id) && (player->arrived || player->Wanders()))
      Heal(*player, player->maxHp / 20 + 1);
}

const Answers answers{Cast, GetUp};
const Feature feature{{.step = Recover, .arrives = TellOfDeath, .leaves = [](Player& me) { me.timesRisen = 0; }}};

}  // namespace
}  // namespace practice
