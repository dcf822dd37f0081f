/*
 * Derives all that the practice panel shows from an entry's Exp, the family's level and what the
 * player holds. Nothing here updates itself, so GetInfo must run again after any of these change.
 */
#include "features/family/practice_info.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "features/family/family_manager.h"
#include "player/calc.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"

void PracticeInfo::GetInfo() {
  constexpr const char* Curve = "familyPractice";
  const auto row = [](int level) { return DataListManager::inst.GetData("FamilyPractice", level); };
  const int familyLevel = FamilyManager::CurInfo ? FamilyManager::CurInfo->Level : FamilyManager::RealTimeLevel;
  const Calc::Level reached = Calc::GetLevelByExp(Curve, Exp);
  // Level -1 marks the end of the curve. The level shown is then the one reached just below
  // reached.min: with a min of 5000, that of 4999.
  IsFinalLastLevel = reached.level == -1;
  Level = IsFinalLastLevel ? Calc::GetLevelByExp(Curve, reached.min - 1).level : reached.level;
  MaxLevel = DataListManager::inst.GetData("FamilyLevel", familyLevel).GetInt("PracticeMaxLevel");
  CurExpRange = reached.max - reached.min;
  CurExpInRange = reached.cur;
  BaseProp = row(Level).GetInt(PropName);
  NextProp = row(Level + 1).GetInt(PropName);

  IsLastLevel = !IsFinalLastLevel && Level >= MaxLevel;
  NextFamilyLevel = familyLevel + 1;
  IsLock = !IsFinalLastLevel && !IsLastLevel && familyLevel < UnlockLevel;

  NextAddProp = -1;
  const auto table = DataListManager::inst.GetDataList("FamilyPractice");
  // Finds the nearest level above with a bonus: from level 3, with bonuses at 5 and 10, it stops
  // at 5.
  for (int level = Level + 1; table && level < table->Count() && NextAddProp < 0; ++level)
    if (const int bonus = row(level).GetInt("addProp" + ToText(Index)); bonus > 0) {
      NextAddProp = bonus;
      NextAddPropLevel = level;
    }
  // Comes after the properties were read, so only the cost and the book below follow level 1.
  if (IsLock) Level = 1;

  GoldCost = row(Level).GetInt("goldCost");
  MatId = row(Level).GetInt("matId");
  const int gold = PLAYER::HeldCoin(CurrenciesType::GOLD);
  OneGoldEnough = gold >= GoldCost;
  TenGoldEnough = gold >= std::int64_t{10} * GoldCost;
  const auto books = PLAYER::GetCardByID(MatId);
  CurMatNum = books ? books->pileNum : 0;
  OneMatEnough = CurMatNum >= 1;
  TenMatEnough = CurMatNum >= 10;
  CurContributionNum = PLAYER::HeldCoin(CurrenciesType::FamilyContribution);
}
