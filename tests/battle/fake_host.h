/*
 * Stands in for the server behind the interface that the battle rules call. FakeHost owns units
 * and skills, and each FakeUnit refers back to it to find others and to pass casts on. Health and
 * buffs really change, while most other effects are written down as a log line, an event or a lock
 * for a test to look up. Units are to be made with FakeHost::Add, which gives them a matching id,
 * health and the shared random source.
 */
#pragma once
#include "base/number.h"
#include "battle/rules/buff.h"
#include "battle/rules/field_object.h"
#include "battle/rules/integration_manager.h"
#include "battle/rules/skill.h"

// The least of a battle server that the rules can work with: units on one spot of a map, buffs that live, casts that
// hit everybody else. Reports are kept as lines of text.
class FakeHost;

struct FakeSkill : ISkill {
  explicit FakeSkill(int id = 0) { Id = id; }
  int castRange = 0;
  // Each column reads as the cast range, whatever its name.
  int GetInt(std::string_view) const override { return castRange; }
};

// The behaviour is made from these figures, and removal compares their address, so a LiveBuff
// stays where it was created and is passed around by shared pointer.
struct LiveBuff {
  IBuff figures;
  std::unique_ptr<IBuffWrapper> behaviour;
  bool removed = false;
};

class FakeUnit : public IFieldObject {
 public:
  FakeUnit(FakeHost& h, Util::TYPE kind, int id) : host(h) {
    type = kind;
    Instance_id = Uid = id;
    // Null until FakeHost::Add sets it.
    Random = nullptr;
  }
  FakeHost& host;
  Util::CharacterState state = Util::CharacterState::IDLE;
  float stateTime = 0;
  int level = 1, mapId = 2;
  // The columns that GetDataInt finds; a test fills in those it needs, and the others read as 0.
  std::map<std::string, int, std::less<>> data;
  std::vector<std::shared_ptr<LiveBuff>> buffs;
  // The time last set for each lock. Nothing here counts it down or stops an action because of it.
  std::map<std::string, float> locks;
  std::vector<std::string> log;
  std::vector<BattleEvent> events;
  // The place that casts and GetInput use. Without a value the unit has no input.
  std::optional<Vec2> aim = Vec2(5, 5);

  void Log(std::string line) { log.push_back(std::move(line)); }
  bool Logged(std::string_view line) const { return std::find(log.begin(), log.end(), line) != log.end(); }
  bool Heard(BattleEvent event) const { return std::find(events.begin(), events.end(), event) != events.end(); }
  // Writes the stats directly, so buffs do not hear onChangeHp and health may exceed the maximum.
  void SetHealth(int hp, int full) {
    Nature.Set(NatureType::PRO_MAX_HP, full);
    Nature.Set(NatureType::CAL_HP, hp);
  }
  int operator[](NatureType stat) const { return Nature[stat]; }

  // Adds a buff by its id. `set` may change its figures before the behaviour is made.
  LiveBuff& Give(int buffId, Ptr<IFieldObject> caster, Ptr<ISkill> skill = nullptr,
                 const std::function<void(IBuff&)>& set = {});
  void Update(float deltaTime);
  int Buffs() const { return static_cast<int>(buffs.size()); }

  Util::CharacterState State() const override { return state; }
  float StateElapsedTime() const override { return stateTime; }
  void ChangeState(Util::CharacterState newState, bool) override { state = newState; }
  int GetLevel() const override { return level; }
  int GetDataInt(std::string_view column) const override {
    auto found = data.find(column);
    return found == data.end() ? 0 : found->second;
  }
  int CurrentMapId() const override { return mapId; }

  // Takes the value as it is; AddHP is the one that keeps the limits. Buffs hear of it even if the
  // health stays the same.
  void SetHP(int hp) override {
    Nature.Set(NatureType::CAL_HP, hp);
    BuffApply(BattleEvent::onChangeHp);
  }
  void AddHP(int delta) override {
    // The sum is made in 64 bits so that a huge change cannot overflow. The result stays between 0
    // and the maximum: 980 + 50 of 1000 gives 1000, and 20 - 50 gives 0. A negative maximum counts
    // as 0, since clamp needs its bounds in order.
    SetHP(static_cast<int>(std::clamp<std::int64_t>(std::int64_t{Nature[NatureType::CAL_HP]} + delta, 0,
                                                    std::max(Nature[NatureType::PRO_MAX_HP], 0))));
  }
  void OnHit(Ptr<IFieldObject>, int damage, DamageType) override {
    // Invincible units lose nothing and hear no change of health.
    if (!isInvincible) AddHP(-damage);
  }
  void AddBuff(std::string_view key, const SkillCast& cast, Ptr<IFieldObject> target) override;
  void BuffRemove(IBuff& buff) override;
  void BuffApply(BattleEvent event) override;
  // Only noted: the buffs stay.
  void Dissipate(int num, bool isDebuff) override {
    Log("dispel " + std::to_string(num) + (isDebuff ? " debuffs" : " buffs"));
  }

  void SetNotAttack(float t) override { Lock("attack", t); }
  void SetNotSkill(float t) override { Lock("skill", t); }
  void SetNotMove(float t) override { Lock("move", t); }
  void SetNotUseItem(float t) override { Lock("item", t); }
  void SetInvincible(float t) override { Lock("invincible", t); }
  void SetImmuneControl(float t) override { Lock("control", t); }
  void SetImmunityDebuff(float t) override { Lock("debuff", t); }

  std::optional<Vec2> GetInput(Ptr<ISkill>) const override { return aim; }
  Ptr<ISkill> GetSkillInfo(int skillId) const override;
  void BuffCastSkill(IBuff& buff) override;
  Ptr<IFieldObject> CreateDerive(std::string_view name, const SkillCast&, Ptr<IFieldObject>, int, bool) override {
    Log("derive " + std::string(name));
    // There is no derived unit, so callers get null.
    return nullptr;
  }
  Vec2 GetNewInputPosition(Vec2 input, Ptr<IFieldObject>, float, bool, bool) const override { return input; }
  void KnockFly(Ptr<IFieldObject> target, double range) override {
    Log("knock " + std::to_string(target->Instance_id) + " " + ToText(static_cast<float>(range)));
  }

  // Looks the target up by its id each time. Without a unit of that id it is null.
  Ptr<IFieldObject> GetTarget() const override { return GetNearbyFieldObject(TargetType, TargetId); }
  Ptr<IFieldObject> GetNearbyFieldObject(Util::TYPE kind, int id) const override;
  void OnSetEnemy(Util::TYPE kind, int id) override {
    TargetType = kind;
    TargetId = id;
  }
  void SetSarcasmTime(double time) override { Log("taunted " + ToText(time)); }
  List<Ptr<IFieldObject>> GetFieldObjectInRange(Vec2, float, Util::TYPE kind, int id, int limit) const override;
  List<Ptr<IFieldObject>> GetEnemyInRange(Vec2, float, int id, int limit, bool alive) const override;
  Ptr<IFieldObject> GetNearestFieldObjectInRange(Vec2 center, float range, Util::TYPE kind) const override;

  void BroadCastHP() override { Log("hp"); }
  void BroadCastStop() override { Log("stop"); }
  void CreatPKSAddHp(int skill, int, int id, int hp, int buff) override { Log(Line("healed", {id, hp, skill, buff})); }
  void CreatPKS(int skill, Util::TYPE, int attacker, Util::TYPE kind, int target, int damage, int buff) override;
  void ChangeSkillIcon(int skillId, int pc) override { Log(Line("icon", {skillId, pc})); }
  void CritCntInDungeon(Ptr<IFieldObject>, Ptr<IFieldObject>) override {}
  void DodgeCntInDungeon(Ptr<IFieldObject>, Ptr<IFieldObject>) override {}
  void DamageCntInDungeon() override {}

  // Joins the numbers with single spaces, which is the form Logged has to be given: id 1, health
  // 25, skill 11450 and buff 154 become "healed 1 25 11450 154".
  static std::string Line(std::string text, std::initializer_list<int> numbers) {
    for (int n : numbers) text += " " + std::to_string(n);
    return text;
  }

 private:
  void Lock(const char* what, float time) { locks[what] = time; }
  // Removed buffs stay here until the unit ends, because a buff may remove itself while one of its
  // own methods is still running.
  std::vector<std::shared_ptr<LiveBuff>> m_gone;
};

class FakeHost {
 public:
  // A fixed seed, so that tests which do not call Roll repeat as well.
  RandomSource random{7};
  // The unit with id n stands at index n - 1, so none may be taken out or reordered. The pointers
  // keep references to units valid while more are added.
  std::vector<std::unique_ptr<FakeUnit>> units;
  std::map<int, FakeSkill> skills;
  bool castsHit = false;  // casts by buffs hit the next unit and are not only noted
  // How many casts by buffs are nested right now, and the most there have been. Only casts that
  // hit are counted.
  int depth = 0, deepest = 0;

  FakeUnit& Add(Util::TYPE kind, int health = 1000);
  // Made at the first use and kept, so a cast range set beforehand holds for later casts.
  // References stay valid, as a map does not move its entries.
  FakeSkill& Skill(int id) { return skills.try_emplace(id, id).first->second; }
  // Null for ids that no unit has, including 0 and negative ones.
  FakeUnit* Find(int id) { return id > 0 && id <= static_cast<int>(units.size()) ? units[id - 1].get() : nullptr; }
  // The next damage roll draws these: hit 0 … 100, variance 0 … 10 (5 changes nothing), critical 0 … 100.
  void Roll(int hit, int variance, int critical);

  // A whole cast on one target, as a battle server drives it.
  DamageRecord Cast(FakeUnit& attacker, FakeUnit& target, int skillId, int level = 1);
  // Two levels, for casts whose first and last level differ; the shorter form passes the same
  // level for both.
  DamageRecord Cast(FakeUnit& attacker, FakeUnit& target, int skillId, int levelFirst, int levelLast);
};

// Buff rows are named like their behaviour; this finds the id of a name.
int BuffIdOf(std::string_view key);
