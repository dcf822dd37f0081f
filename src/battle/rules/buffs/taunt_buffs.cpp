/*
 * Makes the two taunt buffs from one class. The table gives each id its stat changes, and the
 * class renews the taunt on each update, so enemies that come into range later are bound as well.
 */
#include "battle/rules/buffs/makers.h"
#include "battle/rules/buffs/stat_buff.h"

namespace {

// Binds the enemies around to the carrier for the time that is left. Split_Tick is the radius.
class Taunt : public StatBuff {
 public:
  using StatBuff::StatBuff;
  void onUpdate(float deltaTime) override {
    if (!Lasts(deltaTime)) return;
    for (Ptr<IFieldObject> enemy :
         owner.GetEnemyInRange(owner.Position, static_cast<float>(buff.Split_Tick), -1, 15, true)) {
      if (!enemy->IsAlive()) continue;
      enemy->SetEnemy(owner.type, owner.Instance_id);
      // With a duration of 5 and 2 already kept, 3 remain for the enemy.
      enemy->SetSarcasmTime(durationTime - keepTime);
    }
  }
};

constexpr StatBuff::Changes NONE{};
constexpr StatBuff::Changes TENTH_OF_DEFENCE{
    {{NatureType::EFF_DEF_RATIO, +1, Amount::Share, NatureType::PRO_DEF, 0.1}}};

constexpr BuffMaker TAUNTS[] = {
    {{5903, "ChaoFeng"}, MadeAs<Taunt, NONE>},
    {{5953, "SChaoFeng"}, MadeAs<Taunt, TENTH_OF_DEFENCE>},
};

}  // namespace

MadeBuff MakeTauntBuff(int buffId, IBuff& buff, IFieldObject& owner) { return MakeListed(TAUNTS, buffId, buff, owner); }
