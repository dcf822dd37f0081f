#pragma once
#include "player/bag.h"

// Items that are worth wearing or using at once are offered in small prompts.
namespace PLAYER {

enum class QuickEquipMode {
  NewItem,  // these have just come
  OnLine,   // a look at the whole bag
  UnEquip,  // the first of these was taken off
};
void CheckFastList(QuickEquipMode mode, const CardList& cards = {});
void RememberWhatIsOff();  // as the player comes in: it is offered, but isn't put on by itself before a level opens it
void CheckPackageFast(int level, int passed = 1);          // what the levels passed on the way to this one have opened
bool IsWorthOffering(const base::Shared<CardInfo>& card);  // it is there, and nothing better is worn or on offer by now
bool IsPutOnByItself(const base::Shared<CardInfo>& card);  // when nobody answers; not what the player has taken off
bool IsAboutToEquip();                                     // new equipment is on offer, or will be once the HUD is free

extern CardList fastList;      // to offer, one after another
extern CardList matForgeList;  // forge materials that came since the player was last asked

base::Shared<CardInfo> GetBest(const CardList& cards);  // better than the worn piece, or null

}  // namespace PLAYER
