// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "engine/core/describe.h"
#include "features/family/family_manager.h"
#include "features/family/family_parent.h"

MISSING_VALUE bool FamilyDungeonManager::LeaveFromRevive = false;
MISSING_VALUE bool FamilyManager::HasApplyEvent = false;
MISSING_VALUE Signal<> FamilyManager::OnRefreshMat;
MISSING_VALUE int FamilyDungeonManager::CurId = 0;
// −1 rather than 0, since the Fid of a ranked member starts at 0: the battle screen compares the
// two to colour the player's own family.
MISSING_VALUE int FamilyManager::RealTimeFamilyId = -1;
MISSING_VALUE int FamilyManager::RealTimeLevel = 0;
MISSING_VALUE bool FamilyManager::BlessOpenInQuest = false;
// Those that return something carry their answer as a last argument, here false throughout.
MISSING(void, FamilyDungeonManager::RequestLeaveDungeon())
MISSING(bool, FamilyDungeonManager::IsInFamilyDungeon(), false)
MISSING(void, FamilyDungeonManager::AddDamage(int, const std::string&, int))
MISSING(bool, FamilyManager::FunctionOpen(), false)
MISSING(bool, FamilyDungeonManager::RedEvent(), false)
MISSING(void, FamilyManager::SendPracticeInfo())
MISSING(bool, FamilyDungeonManager::IsFamilyLevelUnlock(int, int&), false)
MISSING(bool, FamilyDungeonManager::IsActorLevelUnlock(int&), false)
MISSING(void, FamilyDungeonManager::RequesetFamilyDungeonInfo())
MISSING_VALUE Shared<FamilyInfo> FamilyManager::CurInfo;
// Held by value, so it needs no null check. CurInfo above starts empty, and the screen that
// chooses the fighters tests it before it looks up faces.
MISSING_VALUE FamilyHelp FamilyManager::Help;
// The battle screen compares this with Top and Second when it opens, and gives the commander's
// voice button only on a match.
MISSING_VALUE int FamilyManager::RealTimeTitle = -1;
MISSING(void, FamilyHelp::SetInfo(int, int, float, float))
MISSING(void, FamilyHelp::GoToHelp())

COMPONENT(FamilyParent)
MISSING(void, FamilyParent::AskForPage())
MISSING(void, FamilyParent::Init(bool))
MISSING(void, FamilyParent::UpdateFamilyDungeonRedEvent())
MISSING(void, FamilyParent::UpdateSearchInfo(const List<Shared<FamilyInfo>>&, bool))
MISSING(void, FamilyParent::SetApplyBtnEvent(bool))
STUB Routine FamilyParent::ReflushMemList() { co_return; }
