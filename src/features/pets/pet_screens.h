#pragma once
#include <string_view>

#include "base/ref.h"

class DropInfoNew;
class IPanel;

// What the screens of pets do alike.
namespace PetScreens {

// A screen that takes the place of another has one of these as its close event, so that the back key leads back, too.
void BackToHub();
void BackToDetail();
void CloseWithout(IPanel& screen, void (*wayBack)());  // for whoever has somewhere else to go

// The bar of money stays for as long as one of the windows is shown in which the player spends it.
void UpdateMoneyBar();

// False after it has asked whether to get more. Gold must exceed the price; diamonds only with `mustExceed`.
bool CanPayDraw(int count, bool isDiamond, bool mustExceed = false);
void OfferGold();
void ShowWays(base::Ptr<IPanel> from, base::Shared<DropInfoNew> ways);

void Refresh(std::string_view screen);  // if it is shown

}  // namespace PetScreens
