// The four lucky wheels. A draw of ten comes as ten requests, each paid separately. The company draws as well.
#include <algorithm>
#include <deque>

#include "net/messages/lucky_draw.h"
#include "net/messages/recharge.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"
#include "practice/recharge.h"

namespace practice {
namespace {

// These numbers are also the slots' "Group" and, less one, the index into Prizes in Win, so they
// must stay consecutive from 1.
enum Wheel { RechargeNormal = 1, RechargeAdvanced, DiamondNormal, DiamondAdvanced };

struct Draws {
  // A recharge counts in full for both, and each wheel spends only its own.
  int normalCredit = 0, advancedCredit = 0;    // recharged, and not yet drawn for
  int normalSingles = 0, advancedSingles = 0;  // for diamonds, today
  KEEP(normalCredit, advancedCredit, normalSingles, advancedSingles)
};
const Kept<Draws> draws("Draws");

struct Winners {
  std::map<int, std::deque<PKS_ZC_TURNTABLE_ITEM>> byWheel;  // the oldest first
  KEEP(byWheel)
};
const Kept<Winners> winners("Winners");

// A young server has wheels of its own.
bool HasYoungWheels(Player& me) {
  // Without this row there is no such event, and the ordinary tables apply, even on YoungServer.
  const Row& event = me.world->tables["TurntableNew"][1];
  if (!event.Id()) return false;
  if (me.character->server == YoungServer) return true;
  const double age = (me.world->Clock() - OpeningOf(me).Date()).TotalDays();
  // Counted in fractions from the midnight before the opening, with both bounds included: an end
  // of 7 still admits 7.0, but not 7.5.
  return age >= event.Int("DiamondStartDate") && age <= event.Int("DiamondEndDate");
}
const Row& EventOf(Player& me) { return me.world->tables[HasYoungWheels(me) ? "TurntableNew" : "Turntable"][1]; }
const Table& SlotsOf(Player& me) { return me.world->tables[HasYoungWheels(me) ? "TurntableExtNew" : "TurntableExt"]; }

// By the column "Weight". Null for a wheel without slots.
const Row* RollSlot(Player& me, int wheel) {
  // One pass is enough: each slot replaces the chosen one with the chance of its weight in the
  // total so far. With weights 1 and 3, the first is taken for certain, then the second replaces
  // it in 3 of 4 cases. Weights below 1 are never drawn.
  const Row* chosen = nullptr;
  int total = 0;
  for (const Row& slot : SlotsOf(me).rows) {
    if (slot.Int("Group") != wheel || slot.Int("Weight") < 1) continue;
    total += slot.Int("Weight");
    if (me.world->chance.Range(1, total) <= slot.Int("Weight")) chosen = &slot;
  }
  return chosen;
}

void NoteWinner(World& world, const std::string& name, const Row& slot) {
  constexpr std::size_t Remembered = 20;
  auto& list = winners(world).byWheel[slot.Int("Group")];
  list.push_back({.Name = name, .Id = slot.Id(), .Group = slot.Int("Group")});
  if (list.size() > Remembered) list.pop_front();
}

void ShowWinners(Player& me, const PKS_CZ_GET_TURNTABLE_HISTORY& m) {
  constexpr int FirstWinners = 8;
  PKS_ZC_TURNTABLE_HISTORY history{.PcUid = me.Uid(), .Group = m.Group};
  // Checked before the lookup, because byWheel[] would create and keep a list for whatever number
  // the game sends.
  if (m.Group < RechargeNormal || m.Group > DiamondAdvanced) return me.Send(history);
  const auto& list = winners(*me.world).byWheel[m.Group];
  // An empty list is filled with draws of the company, which are only noted and give nobody
  // anything. `list` refers to the kept one, so it shows what NoteWinner adds. At level 40, wheel
  // 3 asks for company near level 25.
  if (list.empty())
    for (Player* other : CompanyNear(*me.world, me.level - 5 * m.Group, FirstWinners))
      if (const Row* slot = RollSlot(me, m.Group)) NoteWinner(*me.world, other->name, *slot);
  history.Infos.assign(list.begin(), list.end());
  me.Send(history);
}

// Expects a draw that is already paid and counted, so that the status told after the prize
// includes it.
void Win(Player& me, const Row& slot, bool isTen) {
  constexpr News Prizes[] = {News::RechargePrize, News::GreatRechargePrize, News::DiamondPrize,
                             News::GreatDiamondPrize};
  const int wheel = slot.Int("Group");
  me.Send(PKS_ZC_GET_TURNTABLE_REWARD{.Group = wheel, .Id = slot.Id(), .IsTen = isTen});
  Give(me, slot.Int("ItemsID"), slot.Int("Num"));
  TellRecharge(me);
  NoteWinner(*me.world, me.name, slot);
  TellNews(*me.world, Prizes[wheel - 1], {me, slot.Id(), slot.Int("Num")});
  Did(me, {.what = "DRAW", .name = "Wheel"});
}

void RefuseDraw(Player& me, int wheel) {
  me.Send(PKS_ZC_GET_TURNTABLE_REWARD{.Result = PKS_ZC_GET_TURNTABLE_REWARD::RESULT::ERROR, .Group = wheel});
}

void DrawForCredit(Player& me, const PKS_CZ_GET_TURNTABLE_REWARD& m) {
  const bool isNormal = m.Group == RechargeNormal;
  int& credit = isNormal ? draws(me).normalCredit : draws(me).advancedCredit;
  const int cost = EventOf(me).Int(isNormal ? "NormalCost" : "AdvancedCost");
  // Any other wheel gets no slot and is refused below, before the advanced credit chosen above for
  // it is touched.
  const Row* slot = isNormal || m.Group == RechargeAdvanced ? RollSlot(me, m.Group) : nullptr;
  if (!slot || credit < cost) return RefuseDraw(me, m.Group);
  credit -= cost;
  Win(me, *slot, false);
}

// "1:0|2:20" are the prices of the day's first ones.
int SinglePrice(const Row& event, const std::string& wheel, int number) {
  // The bar in front keeps "1:" from matching inside "11:". For number 2, "|2:" is found in
  // "|1:0|2:20" and stoi reads 20, stopping at a following bar if there is one. Number 3 isn't
  // listed and costs the usual "DiamondCost".
  const std::string prices = "|" + event.Text(wheel + "DiamondCostSingle"), key = "|" + std::to_string(number) + ":";
  const auto found = prices.find(key);
  return found == prices.npos ? event.Int(wheel + "DiamondCost") : std::stoi(prices.substr(found + key.size()));
}

void DrawForDiamonds(Player& me, const PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD& m) {
  const bool isNormal = m.Group == DiamondNormal;
  const std::string wheel = isNormal ? "Normal" : "Advanced";
  int& singles = isNormal ? draws(me).normalSingles : draws(me).advancedSingles;
  // The first single of the day is number 1, hence the + 1. A request of a ten pays the discounted
  // price, whatever was drawn before.
  const int price = m.IsTen ? EventOf(me).Int(wheel + "DiamondDiscount") : SinglePrice(EventOf(me), wheel, singles + 1);
  const Row* slot = isNormal || m.Group == DiamondAdvanced ? RollSlot(me, m.Group) : nullptr;
  // Pay comes last, so a wheel without a slot costs nothing. A refusal returns before the count
  // below and doesn't use up one of the day's first prices.
  if (!slot || !Pay(me, Diamonds, price)) return RefuseDraw(me, m.Group);
  if (!m.IsTen) ++singles;
  Win(me, *slot, m.IsTen);
}

void AddDraws(Player& me, PKS_ZC_VIP_RECHARGE& status) {
  status.accumulate_turntable1 = draws(me).normalCredit;
  status.accumulate_turntable2 = draws(me).advancedCredit;
  status.daily_turntable3 = draws(me).normalSingles;
  status.daily_turntable4 = draws(me).advancedSingles;
}

void EarnDraws(Player& me, const Deed& deed) {
  if (deed.what != "RECHARGE") return;
  draws(me).normalCredit += deed.count;
  draws(me).advancedCredit += deed.count;
}

// Replaces the whole record, so the singles start at 0.
void DrawsOfVeteran(Player& me) { draws(me) = {.normalCredit = 260, .advancedCredit = 1260}; }

// Only the singles start again, and with them the prices of the day's first ones. Credit stays
// until it is drawn for.
void NewDrawingDay(Player& me) {
  draws(me).normalSingles = draws(me).advancedSingles = 0;
  TellRecharge(me);
}

const Answers answers{ShowWinners, DrawForCredit, DrawForDiamonds};
const Additions additions{AddDraws};
const Feature feature{{.veteran = DrawsOfVeteran, .newDay = NewDrawingDay, .deed = EarnDraws}};

}  // namespace
}  // namespace practice
