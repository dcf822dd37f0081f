#pragma once
#include "ui/preview_model.h"

// Places in VekUtil::LookIds.
namespace Look {
enum : std::size_t { WeaponLeft = 3, WeaponRight, HeadTop, HeadMiddle, HeadBottom, Mount };
}

// A character on the shared part Stage, which takes no touches itself; null when it can't be built.
Ptr<Object> StandFigure(std::string_view job, const VekUtil::LookIds& looks, Ptr<Object> stage,
                        float height = -108.52f);
// The player, always as it is now: in its job, on its mount, in what it has just put on.
Ptr<Object> StandPlayer(Ptr<Object> stage, float height = -108.52f);
