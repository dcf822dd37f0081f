/*
 * Keeps the state of the two summoning chests and works out when a draw is free and what it costs.
 * The numbers come from the chests' config row, the times are held against the synchronised clock.
 * Both red dots rest on IsFreeDrawDue and that on UntilFreeDraw, so a change to the waiting time
 * reaches them all.
 */
#include "features/pets/pet_chest.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "features/pets/pet_list.h"
#include "login/server_manager.h"
#include "net/subjects.h"
#include "player/limit_id.h"
#include "player/verification.h"

namespace PLAYER {

DateTime fruitTime, crystalTime;
int fruitFreeNum = 0, fruitNum = 0, crystalNum = 0;
bool firstCrystalTen = false, isCostDiamond = false, isFreeDraw = false;
static const NET::Subjects ofDraws(isCostDiamond);

static Row ChestConfig() { return DataListManager::inst.GetData("PetConfig", 1); }

void ReadServerTime(std::string_view text, DateTime& time) {
  if (DateTime read; DateTime::TryParse(text, read)) time = read;
}

void InitPetTimer(std::string_view fruit, std::string_view crystal) {
  ReadServerTime(fruit, fruitTime);
  ReadServerTime(crystal, crystalTime);
}

int FruitFreeNum() { return ChestConfig().GetInt("FruitFreeNum"); }
int FruitCostOne() { return ChestConfig().GetInt("FruitCostOne"); }
int FruitCostTen() { return ChestConfig().GetInt("FruitCostTen"); }
int CrystalCostOne() { return ChestConfig().GetInt("CrystalCostOne"); }
int CrystalCostTen() { return ChestConfig().GetInt("CrystalCostTen"); }

List<int> OrangeList() {
  List<int> types;
  for (auto& type : Split(ChestConfig().Get("Preview"), "|", EmptyParts::Drop)) types.push_back(ToInt(type));
  return types;
}

TimeSpan UntilFreeDraw(bool isDiamond) {
  const std::int64_t used = std::int64_t{FruitFreeNum()} - fruitFreeNum;  // each free draw of a day lengthens the wait
  // With 5 free draws a day and 3 left, 2 are used and FruitFreeInterval2 applies. Before the
  // first one the difference is 0, and column 1 is read instead.
  const int wait =
      ChestConfig().GetInt(isDiamond ? "CrystalFreeInterval" : Format("FruitFreeInterval{0}", used == 0 ? 1 : used));
  const DateTime last = isDiamond ? crystalTime : fruitTime;
  // Drops the fraction of a second, so the wait ends on a full second: 12:00:00.7 and 300 seconds
  // give 12:05:00.
  const DateTime wholeSecond(last.ticks - last.ticks % TimeSpan::FromSeconds(1).ticks);
  return wholeSecond.AddSeconds(wait) - RefreshTimer::GetSyncTime();
}

// Only the gold chest has a daily number; once it is used up, no wait makes a draw free.
bool IsFreeDrawDue(bool isDiamond) { return (isDiamond || fruitFreeNum > 0) && UntilFreeDraw(isDiamond) <= TimeSpan(); }
bool ShowPetTreasure() { return IsFreeDrawDue(false) || IsFreeDrawDue(true); }
bool FruitRedDot() { return Verification::Verify(LIMIT::PetChests) && IsFreeDrawDue(false); }
bool CrystalRedDot() { return Verification::Verify(LIMIT::PetChests) && IsFreeDrawDue(true); }

DateTime GetDiscountCloseTime() {
  auto server = ServerManager::Instance().CurServer;
  // Without a server the default time is returned, which is long past, so the discount is off.
  if (!server) return {};
  // Cut to midnight: with 7 days and an opening at 10:00, the discount ends 10 hours short of
  // seven full days.
  return DateTime::Parse(server->OpenTime).AddDays(ConstConfig().GetInt("PetTreasureDay")).Date();
}
bool IsPetDiscountOn() { return RefreshTimer::GetSyncTime() < GetDiscountCloseTime(); }

static int Discounted(int price) {
  return Saturate(static_cast<double>(ConstConfig().GetFloat("PetTreasureDiscount") * price));
}
// Applying the factor to 10 gives the tenths to display, so 0.8 becomes 8.
int PetDiscountNumber() { return Discounted(10); }

int PetDrawPrice(int count, bool isDiamond) {
  // Any count other than 1 is priced as ten.
  if (!isDiamond) return count == 1 ? FruitCostOne() : FruitCostTen();
  if (count == 1) return CrystalCostOne();
  return IsPetDiscountOn() ? Discounted(CrystalCostTen()) : CrystalCostTen();
}

}  // namespace PLAYER
