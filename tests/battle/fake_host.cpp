/*
 * Carries out what the rules ask of a unit, at once and in memory. A cast runs through the skill's
 * handler, whose steps may hurt units or give them buffs; buffs then hear events and updates and
 * may cast in turn, which leads back to FakeHost::Cast. Units share the host's random source and
 * find each other through the host by their ids. Since handlers can change the list of buffs they
 * are called from, the loops run over copies and removed buffs are kept alive.
 */
#include "fake_host.h"

#include "base/log.h"

int BuffIdOf(std::string_view key) {
  static const auto ids = [] {
    std::map<std::string, int, std::less<>> found;
    FakeHost host;
    FakeUnit& unit = host.Add(Util::TYPE::PC);
    IBuff buff;
    buff.ParamList.assign(11, 1);
    // Ids are tried one by one up to 10000 and in tens after that. If two ids share a name, the
    // lower one is kept.
    for (int id = 1; id < 91000; id += id < 10000 ? 1 : 10)
      if (auto made = BuffControl::Init(id, buff, &unit); !made->Name.empty())
        found.try_emplace(std::string(made->Name), id);
    return found;
  }();
  auto found = ids.find(key);
  // 0 stands for an unknown name.
  return found == ids.end() ? 0 : found->second;
}

LiveBuff& FakeUnit::Give(int buffId, Ptr<IFieldObject> caster, Ptr<ISkill> skill,
                         const std::function<void(IBuff&)>& set) {
  auto live = std::make_shared<LiveBuff>();
  live->figures = {.Id = buffId,
                   .DurationTime = 3,
                   .ParamList = List<float>(11, 100),
                   .Caster = caster,
                   .Target = this,
                   .Owner = this,
                   .Skill = skill};
  // The changes come before Init, so the behaviour is made from the final figures. onFirst runs
  // before the buff is listed, so events raised in it do not reach the buff itself.
  if (set) set(live->figures);
  live->behaviour = BuffControl::Init(buffId, live->figures, this);
  live->behaviour->onFirst();
  buffs.push_back(live);
  return *live;
}

void FakeUnit::AddBuff(std::string_view key, const SkillCast& cast, Ptr<IFieldObject> target) {
  Log("buff " + std::string(key));
  // Give first names this unit as the target; the given target replaces it, and the skill's
  // handler has the last word on the figures. The cast must have a skill.
  Give(BuffIdOf(key), cast.attacker, cast.skill, [&](IBuff& buff) {
    buff.Key = key;
    buff.Target = target;
    buff.LevelFirst = cast.levelFirst;
    buff.LevelLast = cast.levelLast;
    SkillControl::Handler(cast.skill->Id).MakeBuff(buff);
  });
}

void FakeUnit::BuffRemove(IBuff& buff) {
  // A buff is known by the address of its figures, so a copy of them would not be found. A second
  // removal finds nothing, and onRemove runs once.
  auto found = std::find_if(buffs.begin(), buffs.end(), [&](auto& live) { return &live->figures == &buff; });
  if (found == buffs.end()) return;
  m_gone.push_back(*found);  // it may be the caller
  buffs.erase(found);
  m_gone.back()->removed = true;
  m_gone.back()->behaviour->onRemove();
}

void FakeUnit::BuffApply(BattleEvent event) {
  events.push_back(event);
  // Buffs that are added during the event are not in the copy and miss it; those removed meanwhile
  // are skipped by their flag.
  for (auto& live : std::vector(buffs))
    if (!live->removed) Guarded("buff", [&] { live->behaviour->onApply(event); });
}

void FakeUnit::Update(float deltaTime) {
  for (auto& live : std::vector(buffs))
    if (!live->removed) Guarded("buff", [&] { live->behaviour->onUpdate(deltaTime); });
}

Ptr<ISkill> FakeUnit::GetSkillInfo(int skillId) const { return &host.Skill(skillId); }

void FakeUnit::BuffCastSkill(IBuff& buff) {
  Log(Line("cast", {buff.Memory.SkillId, buff.Memory.TargetId}));
  if (!host.castsHit) return;
  const int skill = buff.Memory.SkillId, level = buff.LevelFirst;
  host.deepest = std::max(host.deepest, ++host.depth);
  // Ids start at 1 and indexes at 0, so this is the unit after this one, and the last wraps round
  // to the first: of three units, 3 % 3 = 0 is unit 1. A lone unit hits itself.
  FakeUnit& next = *host.units[Instance_id % host.units.size()];
  Guarded("hit", [&] { host.Cast(*this, next, skill, level); });
  --host.depth;
}

void FakeUnit::CreatPKS(int skill, Util::TYPE, int attacker, Util::TYPE, int target, int damage, int buff) {
  Log(Line("hurt", {target, damage, attacker, skill, buff}));
  if (FakeUnit* unit = host.Find(target)) unit->OnHit(host.Find(attacker), damage, DamageType::Buff);
}

Ptr<IFieldObject> FakeUnit::GetNearbyFieldObject(Util::TYPE, int id) const { return host.Find(id); }

List<Ptr<IFieldObject>> FakeUnit::GetFieldObjectInRange(Vec2, float, Util::TYPE kind, int id, int limit) const {
  List<Ptr<IFieldObject>> found;
  // Place and range play no part. Units come in the order they were added, up to the limit.
  for (auto& unit : host.units)
    if (unit->type == kind && unit->Instance_id != id && found.Count() < limit) found.push_back(unit.get());
  return found;
}

List<Ptr<IFieldObject>> FakeUnit::GetEnemyInRange(Vec2 center, float range, int id, int limit, bool) const {
  return GetFieldObjectInRange(center, range, type == Util::TYPE::MONSTER ? Util::TYPE::PC : Util::TYPE::MONSTER, id,
                               limit);
}

Ptr<IFieldObject> FakeUnit::GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const {
  // No unit has the id -1, so a unit of the wanted kind can find itself.
  auto found = GetFieldObjectInRange(center, range, kind, -1, 1);
  return found.empty() ? nullptr : found[0];
}

FakeUnit& FakeHost::Add(Util::TYPE kind, int health) {
  units.push_back(std::make_unique<FakeUnit>(*this, kind, static_cast<int>(units.size()) + 1));
  units.back()->Random = &random;
  units.back()->SetHealth(health, health);
  return *units.back();
}

void FakeHost::Roll(int hit, int variance, int critical) {
  // Tries seeds until the first three draws fit, then starts the real source from that seed. The
  // order of the draws must be that of the damage rules. Values outside the ranges never match, so
  // the search would not end.
  for (std::uint64_t seed = 1;; ++seed) {
    RandomSource tried(seed);
    if (tried.Range(0, 100) != hit || tried.Range(0, 10) != variance || tried.Range(0, 100) != critical) continue;
    random.Seed(seed);
    return;
  }
}

DamageRecord FakeHost::Cast(FakeUnit& attacker, FakeUnit& target, int skillId, int levelFirst, int levelLast) {
  const SkillCast cast{&attacker, &Skill(skillId), attacker.aim, levelFirst, levelLast};
  const ISkillWrapper& skill = SkillControl::Handler(skillId);
  skill.Special(cast);
  skill.Before(cast, &target);
  const DamageRecord record = skill.Damage(cast, &target);
  // Only the damage that is passed on becomes 0 for a dodge or block; the returned record stays as
  // it was. It is noted on the target before Hit and After run.
  const int damage = record.is_dodge || record.is_block ? 0 : std::max(record.damage, 0);
  target.SKILL_DAMAGE = damage;
  skill.Hit(cast, &target, damage);
  skill.After(cast, &target);
  return record;
}

DamageRecord FakeHost::Cast(FakeUnit& attacker, FakeUnit& target, int skillId, int level) {
  return Cast(attacker, target, skillId, level, level);
}
