/*
 * Asks the makers in turn for the behaviour of a buff id; the first that returns one wins, so a
 * second maker for an id is not asked. Ids that all decline get a do-nothing object, not null.
 */
#include "battle/rules/buffs/makers.h"

namespace {

class NoBehaviour : public IBuffWrapper {
  void onFirst() override {}
  void onUpdate(float) override {}
  void onApply(BattleEvent) override {}
  void onRemove() override {}
  void ResetKeepTime() override {}
};

}  // namespace

std::unique_ptr<IBuffWrapper> BuffControl::Init(int buffId, IBuff& buff, Ptr<IFieldObject> owner) {
  for (auto make : {MakeStatBuff, MakeEventStatBuff, MakeControlBuff, MakeOverTimeBuff, MakeSummonBuff, MakeTauntBuff,
                    MakeChannelBuff, MakeCardStatBuff, MakeCardTrigger, MakeCardFollowUp, MakeCardEffect})
    if (auto behaviour = make(buffId, buff, *owner)) return behaviour;
  return std::make_unique<NoBehaviour>();
}
