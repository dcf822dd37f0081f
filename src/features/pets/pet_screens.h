#pragma once
#include <string_view>

#include "base/ref.h"

class DropInfoNew;
class IPanel;

// What the screens of pets do alike.
namespace PetScreens {

// False after it has asked whether to get more. Gold must exceed the price; diamonds only with `mustExceed`.
bool CanPayDraw(int count, bool isDiamond, bool mustExceed = false);
void OfferGold();
void ShowWays(base::Ptr<IPanel> from, base::Shared<DropInfoNew> ways);

void Refresh(std::string_view screen);  // if it is shown

}  // namespace PetScreens
