#pragma once
#include <memory>

#include "battle/rules/default_buff.h"

// Each makes the behaviours of its own buff ids and returns null for all others.
using MadeBuff = std::unique_ptr<IBuffWrapper>;
MadeBuff MakeStatBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeEventStatBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeControlBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeOverTimeBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeSummonBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeTauntBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeChannelBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeCardStatBuff(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeCardTrigger(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeCardFollowUp(int buffId, IBuff& buff, IFieldObject& owner);
MadeBuff MakeCardEffect(int buffId, IBuff& buff, IFieldObject& owner);

// For buffs with a class of their own: a row names the buff, its class, and the class's further settings.
struct BuffMaker : BuffRow {
  MadeBuff (*make)(BuffRow row, IBuff& buff, IFieldObject& owner);
};
template <class Buff, const auto&... Settings>
MadeBuff MadeAs(BuffRow row, IBuff& buff, IFieldObject& owner) {
  return std::make_unique<Buff>(row, Settings..., buff, owner);
}
template <std::size_t N>
MadeBuff MakeListed(const BuffMaker (&makers)[N], int buffId, IBuff& buff, IFieldObject& owner) {
  const BuffMaker* row = FindBuffRow(makers, buffId);
  return row ? row->make(*row, buff, owner) : nullptr;
}
