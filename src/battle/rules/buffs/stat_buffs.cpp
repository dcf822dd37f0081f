/*
 * Lists the buffs that are nothing but stat changes, one row for each id, and builds a StatBuff
 * from the row that matches. The row says which stat changes, in which direction and where the
 * amount comes from; the buff itself brings the figures, such as Damage or Param1. StatBuff then
 * does all the work, so a new buff of this kind needs only a row.
 */
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

namespace {

using enum NatureType;

struct StatRow : BuffRow {
  // Room for two changes. One that a row leaves out has no stat, and StatBuff skips it.
  StatBuff::Changes changes;
  // When true, StatBuff reaches through the carrier's Owner at the start and again on removal, so
  // the carrier must have one both times.
  bool forMaster = false;
};

// Rows are found by id; names may repeat, as SQianKunYZ does. Share takes a fixed part: JianGong
// on an attack of 500 takes away 100, and PoJia, with the default share of 1, takes the whole
// defence. DamageShare lets the buff name the part: Damage 1500 on an attack of 400 takes away 60.
constexpr StatRow STAT_ROWS[] = {
    {{53, "DEF"}, {{{EFF_DEF_VALUE, +1}}}},
    {{54, "SPD"}, {{{speed, -1, Amount::Rewrite, EFF_MOVING_SPEED_VALUE}}}},
    {{55, "ASPD"}, {{{attackSpeed, -1, Amount::Rewrite, EFF_ATK_FREQUENCY_VALUE}}}},
    {{58, "JianGong"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.2}}}},
    {{97, "SaoSheLianShe"}, {{{EFF_CRIT_VALUE, +1, Amount::Share, PRO_CRIT, 0.3}}}},
    {{211, "JianMingZhong"}, {{{EFF_HIT_VALUE, -1, Amount::Share, PRO_HIT, 0.2}}}},
    {{212, "PoJia"}, {{{EFF_DEF_VALUE, -1, Amount::Share, PRO_DEF}}}},

    // Left by the skills of pets.
    {{5910, "FangYuZH"}, {{{EFF_DEF_VALUE, +1}}}},
    {{5911, "GongJiZH"}, {{{EFF_ATK_VALUE, +1}}}},
    {{5912, "ChaoFengDATK"}, {{{EFF_ATK_VALUE, -1, Amount::DamageShare, PRO_ATK}}}},
    {{5913, "ChaoFengDDEF"}, {{{EFF_DEF_VALUE, -1, Amount::DamageShare, PRO_DEF}}}},
    {{5952, "SQianKunYZ"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5954, "SHuiFuTX"}, {{{EFF_DEF_VALUE, +1, Amount::Share, PRO_DEF, 0.1}}}},
    {{5955, "SKongQiP"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5956, "SJianTa"}, {{{EFF_DEF_VALUE, -1, Amount::Share, PRO_DEF, 0.1}}}},
    {{5957, "SJuFeng"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5960, "SFangYuZH"}, {{{EFF_DEF_VALUE, +1}}}},
    {{5961, "SGongJiZH"}, {{{EFF_ATK_VALUE, +1}}}},
    {{5962, "SChaoFengDATK"}, {{{EFF_ATK_VALUE, -1, Amount::DamageShare, PRO_ATK}}}},
    {{5963, "SChaoFengDDEF"}, {{{EFF_DEF_VALUE, -1, Amount::DamageShare, PRO_DEF}}}},
    {{5982, "SQianKunYZ"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5985, "SRKongQiP"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5987, "SRJuFeng"}, {{{EFF_ATK_VALUE, -1, Amount::Share, PRO_ATK, 0.1}}}},
    {{5990, "SRFangYuZH"}, {{{EFF_DEF_VALUE, +1}}}},
    {{5992, "SRChaoFengDATK"}, {{{EFF_ATK_VALUE, -1, Amount::DamageShare, PRO_ATK}}}},

    // Auras of a pet: a share of its stats for its master …
    {{5011, "OwnerHP", 6}, {{{EFF_MAX_HP_VALUE, +1, Amount::LevelShare, PRO_MAX_HP}}}, true},
    {{5021, "OwnerATK", 6}, {{{EFF_ATK_VALUE, +1, Amount::LevelShare, PRO_ATK}}}, true},
    {{5031, "OwnerDEF", 6}, {{{EFF_DEF_VALUE, +1, Amount::LevelShare, PRO_DEF}}}, true},
    {{5041, "OwnerHaD", 6},
     {{{EFF_HIT_VALUE, +1, Amount::LevelShare, PRO_HIT}, {EFF_DODGE_VALUE, +1, Amount::LevelShare, PRO_DODGE}}},
     true},
    {{5051, "OwnerCaT", 6},
     {{{EFF_CRIT_VALUE, +1, Amount::LevelShare, PRO_CRIT}, {EFF_TENACITY_VALUE, +1, Amount::LevelShare, PRO_TENACITY}}},
     true},
    // … and more of its own.
    {{5061, "PetsHP", 6}, {{{EFF_MAX_HP_RATIO, +1, Amount::Level}}}},
    {{5071, "PetsATk", 6}, {{{EFF_ATK_RATIO, +1, Amount::Level}}}},
    {{5081, "PetsDEF", 6}, {{{EFF_DEF_RATIO, +1, Amount::Level}}}},
    {{5091, "PetsHaD", 6}, {{{EFF_HIT_RATIO, +1, Amount::Level}, {EFF_DODGE_RATIO, +1, Amount::Level}}}},
    {{5101, "PetsCaT", 6}, {{{EFF_CRIT_RATIO, +1, Amount::Level}, {EFF_TENACITY_RATIO, +1, Amount::Level}}}},
    {{5111, "PetsSuck", 6}, {{{PRO_ABSORB_LEVEL, +1, Amount::Level}}}},
    {{5121, "PetsRehit", 6}, {{{PRO_REBOUND_LEVEL, +1, Amount::Level}}}},
};

}  // namespace

MadeBuff MakeStatBuff(int buffId, IBuff& buff, IFieldObject& owner) {
  const StatRow* row = FindBuffRow(STAT_ROWS, buffId);
  if (!row) return nullptr;
  // The buff refers to the changes inside the row and does not copy them, which works because the
  // table lives as long as the program.
  return std::make_unique<StatBuff>(*row, row->changes, buff, owner, row->forMaster);
}
