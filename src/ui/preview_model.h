#pragma once
#include <array>
#include <string_view>

#include "engine/core/object.h"

// Figures on screens. A preview stands in its idle pose below a root, on the layer "UI", and belongs to the screen that
// made it. Null when it can't be built; then no part of it remains.
namespace VekUtil {

// Hair, hair colour, eyes, weapon left and right, head top, middle and bottom, mount, root. A character with head top 0
// wears what its job has.
using LookIds = std::array<int, 10>;

Ptr<Object> MakePreviewCharacter(std::string_view type, const LookIds& infoId, Ptr<Object> root, bool isPreviewModel,
                                 bool isShowWeapon);
Ptr<Object> MakePreviewMonster(std::string_view type, const LookIds& infoId, Ptr<Object> root, bool isPreviewModel);
// By the name of a row of "Pet" or "PetMounts".
Ptr<Object> MakePreviewPet(std::string_view petName, Ptr<Object> root, bool isPreviewModel, bool isEff);

// --- nothing in the game calls this
// monType: 1 a trigger, 2 derived, 3 a pet, else a plain one.
Ptr<Object> MakePreviewCharacter(std::string_view type, int monType, Ptr<Object> root, bool isPreviewModel,
                                 bool isShowWeapon);

}  // namespace VekUtil
