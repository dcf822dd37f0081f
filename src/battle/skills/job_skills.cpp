/*
 * Defines the skills of the jobs as tables and the class that plays the hits. ACTIVE_HITS strike
 * at once through JobHit. CHANNELS go through ChannelSkill, whose buffs cast an id from
 * CHANNEL_HITS again and again, and that id is a JobHit too. AddJobSkills registers all three
 * tables, and the skill objects keep references to the rows.
 */
#include <cmath>

#include "battle/skills/channel_skill.h"
#include "battle/skills/families.h"

namespace {

// Which level feeds the bonus: with 4 and 7 coming in, Last takes 7 and Mean takes 5.
enum Level { Last, Mean };

// Each pair is time, then range. Stays has time 0, which makes KnockBack return at once.
constexpr Knock Stays{}, Tap{0.05f, 0.15f}, Push{0.1f, 0.15f}, Throw{0.15f, 0.3f}, Hurl{0.25f, 0.45f};

// Skills that hit. An active skill has four grades, ten ids apart; the hits of the channels below have one.
struct HitRow {
  int id;
  const char* name;
  Level level;
  Knock knock = Stays;
  const char* control = nullptr;  // a buff that the target gets before it is hit, for SkillParam1 seconds
  double factor = 1;
  bool hidesCritical = false;
};
// These are the ids of the first grade: 1101 also stands for 1111, 1121 and 1131.
constexpr HitRow ACTIVE_HITS[] = {
    {1101, "HengSaoN", Mean, Throw},
    {1104, "BaoLieJN", Last, Stays, "XuanYun"},
    {1201, "ShenPanN", Last, Throw},
    {1202, "ShengGuangBYZN", Mean},
    {1203, "ShenYouHKN", Last},
    {1204, "SuiGuZJN", Mean, Stays, "XuanYun"},
    {2101, "LianYuZHN", Mean, Throw},
    {2102, "HuoYanMCN", Mean, Hurl},
    {2104, "LieYanYSSN", Mean, Stays, "XuanYun"},
    {2203, "HeiAnBPN", Mean, Throw, nullptr, 1, true},
    {2204, "KongJuALN", Last, Stays, "KongJu"},
    {3102, "JiZhongSJ", Last, Throw},
    {3104, "ZhenDangSSN", Last, Stays, "XuanYun"},
    {3203, "JinChengSJN", Last, Throw},
    {3204, "BaoLieSJN", Last, Stays, "XuanYun"},
};
// Each id here is the skill of a row in CHANNELS. The factor scales a single hit, so 22010 strikes
// at double and 11050 at half strength.
constexpr HitRow CHANNEL_HITS[] = {
    {11010, "XuanFengDcN", Last, Push},
    {11020, "BaoCiDcN", Last},
    {11050, "LiuXingYJDcN", Last, Stays, nullptr, 0.5},
    {12050, "ShenPanZJDcN", Mean},
    {21030, "LieYanZDcN", Last},
    {21050, "YanMoTXDcN", Mean},
    {22010, "MengYanLYDcN", Mean, Tap, nullptr, 2},
    {22020, "MingJieTLDcN", Mean, Tap},
    {22050, "AnMieTYDcN", Mean, Tap, nullptr, 0.5},
    {31010, "JianYuDcN", Mean},
    {31030, "ZhiMingLWDcN", Last},
    {31050, "LeiShenZJDcN", Mean},
    {32010, "SaoSheDcN", Last},
    {32020, "LianSheDcN", Last, Push},
    {32050, "DanMuLWDcN", Mean},
};

// Far longer than any count of ticks below needs, so the count ends the channel and not the time.
constexpr float Endless = 9999;
using enum ChannelRow::Start;
// The inner braces hold skill, count, tick, duration and aim. 1102 thus casts 11020 three times,
// 0.3 seconds apart. Only 1205 has a second pair of braces and so gets the delayed buff as well.
constexpr ChannelRow CHANNELS[] = {
    {1102, "BaoCiN", FollowingTarget, {11020, 3, 0.3, Endless}},
    {1103, "XuanFengN", OncePerCast, {11010, 8, 0.5, SkillChannel::BySkill, SkillChannel::AtCaster}},
    {1105, "LiuXingYJN", OncePerCast, {11050, 4, 0.6f, Endless}},
    {1205, "ShenPanZJN", OncePerCast, {12050, 1, 1.4, Endless}, {12050, 0, 1.6f, 0.5f}},
    {2103, "LieYanZN", OncePerCast, {21030, 5, 0.3, 5}},
    {2105, "YanMoTXN", OncePerCast, {21050, 6, 0.3, 3}},
    {2201, "MengYanLYN", OncePerCast, {22010, 4, 0.4, 2}},
    {2202, "MingJieTLN", OncePerCast, {22020, 2, 0.3, 3}},
    {2205, "AnMieTYN", OncePerCast, {22050, 6, 0.5, 5}},
    {3101, "JianYuN", OncePerCast, {31010, 5, 0.25, 3}},
    {3103, "ZhiMingLWN", OncePerCast, {31030, 4, 0.5, 3}},
    {3105, "LeiShenZJN", OncePerCast, {31050, 3, 0.3, 3}},
    {3201, "SaoSheN", OncePerCast, {32010, 3, 0.3, Endless}},
    {3202, "LianSheN", FollowingTarget, {32020, 6, 0.1, Endless, SkillChannel::AtCaster}},
    {3205, "DanMuLWN", OncePerCast, {32050, 3, 0.2, 3}},
};

class JobHit : public DefaultSkill {
 public:
  explicit JobHit(const HitRow& row) : DefaultSkill(row.name), m_row(row) {}
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // The buff comes before the roll and before FinishHit reads the target's Nature, so whatever
    // it changes there counts for this very hit.
    if (m_row.control) target->AddBuff(m_row.control, cast, target);
    const DamageRecord roll = RollSkill(cast, target);
    const int level = m_row.level == Mean ? MeanLevel(cast) : cast.levelLast;
    const double raw = roll.atkCAL_DAMAGE * double(cast.skill->AtkParam) + LevelBonus(cast.skill->DamageParam, level);
    DamageRecord record = FinishHit(roll, raw, cast, target, m_row.factor);
    // Only the flag goes; the damage stays multiplied. That is why this has to come after
    // FinishHit.
    if (m_row.hidesCritical) record.is_critical = false;
    KnockBack(m_row.knock, cast, target);
    return record;
  }
  void MakeBuff(IBuff& buff) const override {
    buff.DurationTime = buff.Skill->SkillParam1;
    buff.Split_Count = 9999;
    buff.Damage = 0;
  }

 private:
  static double LevelBonus(double base, int level) {
    // The level must not be negative: a negative number to the power of 4.55 is not a number, and
    // the max below would pass it on.
    const double grown = base * ((200.0 * level + std::pow(level, 4.55) * 0.001) * 0.03 + 2);
    // A base of 100 at level 10 grows to about 6306. A base of 0 stays 0 however high the level,
    // and then the level itself is the bonus, here 10.
    return std::max(grown, level + base);
  }
  const HitRow& m_row;
};

template <class Skill, class Row>
void AddGrades(SkillTable& table, const Row& row) {
  // All four grades share one row, so they differ only by what the cast brings along, such as its
  // skill and levels.
  for (int grade = 0; grade < 4; ++grade) table[row.id + 10 * grade] = std::make_unique<Skill>(row);
}

}  // namespace

void AddJobSkills(SkillTable& table) {
  // The loops must bind by reference. A copy of the row would die with the loop step and leave the
  // skill's m_row dangling.
  for (const auto& row : ACTIVE_HITS) AddGrades<JobHit>(table, row);
  for (const auto& row : CHANNELS) AddGrades<ChannelSkill>(table, row);
  for (const auto& row : CHANNEL_HITS) table[row.id] = std::make_unique<JobHit>(row);
}
