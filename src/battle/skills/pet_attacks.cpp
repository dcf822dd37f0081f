/*
 * Defines the attacks of pets as two tables. PetHit strikes at once, after adding the buff its row
 * may name, and fills that buff in MakeBuff. The rows of PET_CHANNELS use ChannelSkill to cast a
 * hit repeatedly. Both kinds of object refer to their table row for as long as they live.
 */
#include "battle/skills/channel_skill.h"
#include "battle/skills/families.h"

namespace {

// All grades hit alike; the better ones also weaken, stun or burn the target first.
struct PetHitRow {
  int id;
  const char* name;
  const char* added = nullptr;  // the buff
  float duration = 0;
};
// A row without a buff needs no duration. Rows may share a buff: 5986 adds the same "SJianTa"
// under another skill name, and both 59870 and 59970 add "SRJuFeng".
constexpr PetHitRow PET_HITS[] = {
    {5902, "QianKunYZ"},
    {5903, "ZhangYu"},
    {5905, "KongQiP"},
    {5906, "JianTa"},
    {5908, "PenHuo"},
    {5909, "YunShi"},
    {5914, "Xixuegui"},
    {5952, "SQianKunYZ", "SQianKunYZ", 2},
    {5953, "SZhangYu"},
    {5955, "SKongQiP"},
    {5956, "SJianTa"},
    {5958, "SPenHuo"},
    {5959, "SYunShi"},
    {5964, "SXixuegui"},
    {5982, "SQianKunYZ", "SQianKunYZ", 2},
    {5983, "SRZhangYu", "XuanYun", 2},
    {5985, "SRKongQiP", "SRKongQiP", 2},
    {5986, "SRJianTa", "SJianTa", 2},
    {5988, "SRPenHuo", "ZhuoShao", 5},
    {5989, "SRYunShi", "XuanYun", 2},
    {5994, "SRXixuegui", "XuanYun", 2},
    {59070, "JuFengDc"},
    {59570, "SJuFengDc"},
    {59870, "SRJuFengDc", "SRJuFeng", 1},
    {59950, "XShuwaDc"},
    {59960, "SXShuwaDc"},
    {59970, "SRXShuwaDc", "SRJuFeng", 1},
};

using enum ChannelRow::Start;
// Ten casts 0.5 seconds apart take about 5 seconds, so the count runs out long before this does.
constexpr float UntilStopped = 9999;
// 5901 and 5951 cast the same hit and differ in the count, three against four. The others each
// have a hit of their own, at the id times ten.
constexpr ChannelRow PET_CHANNELS[] = {
    {5901, "DuoChongGJ", FollowingTarget, {59010, 3, 0.1, UntilStopped}},
    {5951, "SDuoChongGJ", FollowingTarget, {59010, 4, 0.1, UntilStopped}},
    {5907, "JuFeng", OncePerCast, {59070, 10, 0.5, UntilStopped}},
    {5957, "SJuFeng", OncePerCast, {59570, 10, 0.5, UntilStopped}},
    {5987, "SRJuFeng", OncePerCast, {59870, 10, 0.5, UntilStopped}},
    {5995, "XShuwa", OncePerCast, {59950, 10, 0.5, UntilStopped}},
    {5996, "SXShuwa", OncePerCast, {59960, 10, 0.5, UntilStopped}},
    {5997, "SRXShuwa", OncePerCast, {59970, 10, 0.5, UntilStopped}},
};

class PetHit : public DefaultSkill {
 public:
  explicit PetHit(const PetHitRow& row) : DefaultSkill(row.name), m_row(row) {}
  DamageRecord Damage(const SkillCast& cast, Unit target) const override {
    // Added before the roll, so the hit meets a target that already carries the buff.
    if (m_row.added) target->AddBuff(m_row.added, cast, target);
    const DamageRecord roll = RollSkill(cast, target);
    // The figure is in ten-thousandths. SkillParam1 12000 and SkillParam2 600 at level 6 make
    // 15000, so 1.5 times the attack part.
    const float strength = LevelFigure(*cast.skill, cast.levelLast) / 10000;
    return FinishHit(roll, roll.atkCAL_DAMAGE * double(strength), cast, target);
  }
  void MakeBuff(IBuff& buff) const override {
    // The length belongs to the row and not to the key, so the same buff can last differently when
    // another skill adds it.
    buff.DurationTime = m_row.duration;
    // A burn takes whole points, so it only hurts when the skill does more than its plain damage.
    if (buff.Key == "ZhuoShao") buff.Damage = LevelFigure(*buff.Skill, buff.LevelFirst) / 10000;
  }

 private:
  const PetHitRow& m_row;
};

}  // namespace

void AddPetAttacks(SkillTable& table) {
  // By reference, since PetHit stores the address of the row and not a copy.
  for (const auto& row : PET_HITS) table[row.id] = std::make_unique<PetHit>(row);
  for (const auto& row : PET_CHANNELS) table[row.id] = std::make_unique<ChannelSkill>(row);
}
