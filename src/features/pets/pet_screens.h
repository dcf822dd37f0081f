#pragma once
#include <string_view>

#include "base/ref.h"

// What the screens of pets do alike.
namespace PetScreens {

// False after it has asked whether to get more. Gold must exceed the price; diamonds only with `mustExceed`.
bool CanPayDraw(int count, bool isDiamond, bool mustExceed = false);

void Refresh(std::string_view screen);  // if it is shown

}  // namespace PetScreens
