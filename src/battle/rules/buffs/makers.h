#pragma once
#include <memory>

#include "battle/rules/buff.h"

// Each makes the behaviours of its own buff ids and returns none for all others.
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
