// The free gifts: of the first seven days, for signing in, for levels, for being online, of the holiday, for the time
// away and for codes. Their days begin at midnight. The answers carry counters; a refusal leaves them as they are.
#include <algorithm>
#include <set>

#include "net/messages/character.h"
#include "net/messages/welfare.h"
#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/mail.h"

namespace practice {
namespace {

using base::DateTime;

// Days that are taken one after the other: one is free each day, those that were missed cost diamonds.
struct Days {
  int taken = 0;
  DateTime lastFree;
  KEEP(taken, lastFree)
};
struct Gifts {
  Days firstSeven, signing;
  DateTime signedMonth;
  int levels = 0;
  int onlineDay = 1, onlineTaken = 0;
  DateTime onlineSince;
  int holidayVisits = 0, holidayTaken = 0;
  DateTime lastVisit, lastSeen;
  int minutesAway = 0;               // of all absences that haven't been paid for
  std::optional<int> latestAbsence;  // set from the player's return until it is in its zone
  std::set<std::string> codes;
  KEEP(firstSeven, signing, signedMonth, levels, onlineDay, onlineTaken, onlineSince, holidayVisits, holidayTaken,
       lastVisit, lastSeen, minutesAway, codes)
};
const Kept<Gifts> gifts("Welfare");

DateTime Today(Player& me) { return me.world->Clock().Date(); }

const Row* GiftWhere(Player& me, const char* table, const char* column, int period, int number) {
  for (const Row& row : me.world->tables[table].rows)
    if (row.Int(column) == period && row.Int("Times") == number) return &row;
  return nullptr;
}

// Brings the calendars up to today.
Gifts& GiftsToday(Player& me) {
  Gifts& mine = gifts(me);
  const DateTime today = Today(me), month(today.Year(), today.Month(), 1);
  if (std::exchange(mine.signedMonth, month) != month) mine.signing = {};
  if (std::exchange(mine.lastVisit, today) != today) ++mine.holidayVisits;
  if (!mine.onlineSince) mine.onlineSince = me.world->Clock();
  KeepInThePast(*me.world, mine.onlineSince);
  const bool isOver =
      mine.onlineTaken > 0 && !GiftWhere(me, "OnlineReward", "Day", mine.onlineDay, mine.onlineTaken + 1);
  if (isOver && mine.onlineSince < today) {
    ++mine.onlineDay;
    mine.onlineTaken = 0;
  }
  return mine;
}

// --- days

enum Price { Free, Paid };

int Missed(Player& me, const Days& days, int open) {
  return std::max(0, open - days.taken - (days.lastFree == Today(me) ? 0 : 1));
}

bool TakeDay(Player& me, Days& days, int open, Price price) {
  if (days.taken >= open) return false;
  if (price == Free && std::exchange(days.lastFree, Today(me)) == Today(me)) return false;
  const int cost = me.world->tables["WelfareConfig"][1].Int("FirstSevenReparationCost");
  if (price == Paid && (Missed(me, days, open) == 0 || !Pay(me, Diamonds, cost))) return false;
  ++days.taken;
  return true;
}

// 0 once they are over.
int OpenOfFirstSeven(Player& me) {
  const int day = (Today(me) - me.character->born.Date()).Days() + 1;
  return day <= std::ssize(me.world->tables["FirstSevenDailyReward"].rows) ? day : 0;
}

PKS_ZC_FIRST_SEVEN_DAILY FirstSeven(Player& me) {
  const Days& days = gifts(me).firstSeven;
  const int open = OpenOfFirstSeven(me);
  return {.MaxDay = open, .ReceiveDay = days.taken, .ReparationDay = Missed(me, days, open)};
}
void TakeOfFirstSeven(Player& me, Price price) {
  Days& days = gifts(me).firstSeven;
  if (TakeDay(me, days, OpenOfFirstSeven(me), price))
    Reward(me, me.world->tables["FirstSevenDailyReward"][days.taken].Text("Reward"));
  me.Send(FirstSeven(me));
}
void ClaimFirstSeven(Player& me, const PKS_CZ_GET_FIRST_SEVEN_DAILY&) { TakeOfFirstSeven(me, Free); }
void BuyFirstSeven(Player& me, const PKS_CZ_REPARATION_FIRST_SEVEN_DAILY&) { TakeOfFirstSeven(me, Paid); }

PKS_ZC_SIGNING_DAILY Signing(Player& me) {
  const Days& days = GiftsToday(me).signing;
  const int open = Today(me).Day();
  return {
      .MaxDay = open, .ReceiveDay = days.taken, .ReparationDay = Missed(me, days, open), .Month = Today(me).Month()};
}
void SignFor(Player& me, Price price) {
  Days& days = GiftsToday(me).signing;
  const Row* day = GiftWhere(me, "SigningReward", "Month", Today(me).Month(), days.taken + 1);
  if (day && TakeDay(me, days, Today(me).Day(), price)) {
    const bool isDoubled = day->Int("VipLevel") > 0 && me.character->vip >= day->Int("VipLevel");
    Give(me, Times(Roll(me, day->Text("Reward")), isDoubled ? 2 : 1));
  }
  me.Send(Signing(me));
}
void SignToday(Player& me, const PKS_CZ_GET_SIGNING_DAILY&) { SignFor(me, Free); }
void SignMissedDay(Player& me, const PKS_CZ_REPARATION_SIGNING_DAILY&) { SignFor(me, Paid); }

// --- levels, time online, the holiday

void ClaimLevel(Player& me, const PKS_CZ_GET_LEVEL_REWARD&) {
  const Row& next = me.world->tables["LevelReward"][gifts(me).levels + 1];
  if (next.Id() && me.level >= next.Int("Level")) {
    ++gifts(me).levels;
    Reward(me, next.Text("Reward"));
  }
  me.Send(PKS_ZC_LEVEL_REWARD{.ReceiveLevel = gifts(me).levels});
}

PKS_ZC_ONLINE_REWARD OnlineGifts(Player& me) {
  const Gifts& mine = GiftsToday(me);
  return {.Day = mine.onlineDay, .ReceiveTime = mine.onlineTaken, .GetTime = mine.onlineSince.ToString()};
}
void ClaimOnline(Player& me, const PKS_CZ_GET_ONLINE_REWARD&) {
  constexpr int Leeway = 3;  // seconds: the game's clock is a little ahead
  Gifts& mine = GiftsToday(me);
  const Row* next = GiftWhere(me, "OnlineReward", "Day", mine.onlineDay, mine.onlineTaken + 1);
  if (next && me.world->Clock() >= mine.onlineSince.AddSeconds(next->Int("Second") - Leeway)) {
    ++mine.onlineTaken;
    mine.onlineSince = me.world->Clock();
    Reward(me, next->Text("Reward"));
  }
  me.Send(OnlineGifts(me));
}

PKS_ZC_CHRISTMAS_SEVEN_DAILY HolidayGifts(Player& me) {
  const auto days = static_cast<int>(me.world->tables["ChristmasReward"].rows.size());
  return {.MaxDay = std::min(GiftsToday(me).holidayVisits, days), .ReceiveDay = gifts(me).holidayTaken};
}
void ClaimHoliday(Player& me, const PKS_CZ_GET_CHRISMAS_DAILY&) {
  if (gifts(me).holidayTaken < HolidayGifts(me).MaxDay)
    Reward(me, me.world->tables["ChristmasReward"][++gifts(me).holidayTaken].Text("Reward"));
  me.Send(HolidayGifts(me));
}

void TellWelfare(Player& me) {
  me.Send(Completed(me, PKS_ZC_WELFARE{.FirstSeven = FirstSeven(me),
                                       .Signing = Signing(me),
                                       .Level = PKS_ZC_LEVEL_REWARD{.ReceiveLevel = gifts(me).levels},
                                       .Online = OnlineGifts(me),
                                       .ChristmasSeven = HolidayGifts(me)}));
}
void AskWelfare(Player& me, const PKS_CZ_GET_WELFARE&) {
  BeginDay(me);  // the game asks as soon as the day has begun
  TellWelfare(me);
}

// --- the time away: a share for each hour, up to six

constexpr int MinutesOfAShare = 60, MostShares = 6, AwayFromLevel = 20;

int SharesOf(Player& me) { return std::min(gifts(me).minutesAway / MinutesOfAShare, MostShares); }

int ByStep(int value, std::initializer_list<std::pair<int, int>> steps) {
  int found = 0;
  for (const auto& [from, amount] : steps)
    if (value >= from) found = amount;
  return found;
}

// The rewards that the game's screen works out and promises.
Amounts WagesOfAbsence(Player& me, bool free) {
  constexpr int FashionCoins = 14, CampCoins = 38;
  const int shares = SharesOf(me);
  const int experience = ByStep(
      me.level,
      {{0, 567}, {40, 792}, {50, 1227}, {60, 1902}, {70, 2948}, {80, 4570}, {90, 7083}, {100, 10978}, {110, 17016}});
  const int gold =
      ByStep(me.level, {{0, 833}, {40, 985}, {55, 1149}, {70, 1324}, {85, 1514}, {100, 1719}, {110, 1941}});
  const int percent =
      free ? 50 : ByStep(me.character->vip, {{0, 70}, {4, 85}, {7, 95}, {9, 105}, {12, 110}, {15, 115}});
  Amounts wages{{Experience, experience * shares}, {Gold, gold * shares}, {FashionCoins, 5 * shares}};
  if (!free) wages.push_back({CampCoins, shares * 2778 / 1000});
  for (Amount& wage : wages) wage.count = wage.count * percent / 100;
  return wages;
}

void ClaimAbsence(Player& me, const PKS_CZ_GET_OFFLINE_REWARD& m) {
  enum { Success = 1, TooFewDiamonds = 25, Refused = 63 };
  if (SharesOf(me) == 0) return me.Send(PKS_ZC_GET_OFFLINE_REWARD{.result = Refused});
  const int price = me.world->tables["VIP"][me.character->vip].Int("OfflineRewardDiamond") * SharesOf(me);
  if (!m.free && !Pay(me, Diamonds, price)) return me.Send(PKS_ZC_GET_OFFLINE_REWARD{.result = TooFewDiamonds});
  const Amounts wages = WagesOfAbsence(me, m.free);
  gifts(me).minutesAway = 0;
  Give(me, wages);
  me.Send(PKS_ZC_GET_OFFLINE_REWARD{.result = Success});
}

void NoteSeen(Player& me) { gifts(me).lastSeen = me.world->Clock(); }

void WelcomeBack(Player& me) {
  Gifts& mine = gifts(me);
  const int away = mine.lastSeen ? static_cast<int>((me.world->Clock() - mine.lastSeen).TotalMinutes()) : 0;
  if (away >= MinutesOfAShare && me.level >= AwayFromLevel) mine.minutesAway += away;
  NoteSeen(me);
  mine.latestAbsence = away;
  me.After(0, TellWelfare);  // after the message with the time, by which the game reads this one
}

// A moment after all else that greets the player, so that it lies on top. It shows the latest absence, or the time of
// all unclaimed wages if that is longer.
void OfferWages(Player& me) {
  const auto away = std::exchange(gifts(me).latestAbsence, {});
  if (!away || SharesOf(me) == 0) return;
  me.After(0.5, [away = *away](Player& me) {
    const int paid = SharesOf(me) * MinutesOfAShare;
    me.Send(PKS_ZC_OFFLINE_REWARD_INFO{
        .totalOfflineMinuntes = std::max(away, paid), .offlineMinutes = paid, .rewardCount = SharesOf(me)});
  });
}

// --- codes: the table "GiftCode", each once

void Redeem(Player& me, const PKS_CZ_ACTIVATION_CODE& m) {
  using Result = PKS_ZC_ACTIVATION_CODE::RESULT;
  const Row& code = me.world->tables["GiftCode"][std::string_view(m.CodeString)];
  if (!code.Id()) return me.Send(PKS_ZC_ACTIVATION_CODE{.Result = Result::NOT_FIND});
  if (!gifts(me).codes.insert(code.Name()).second)
    return me.Send(PKS_ZC_ACTIVATION_CODE{.Result = Result::HAS_BEEN_USED});
  SendMail(me, {.from = "橡木镇邮局",
                .title = "兑换码礼包",
                .body = code.Text("Text"),
                .attached = Roll(me, code.Text("Reward"))});
  me.Send(PKS_ZC_ACTIVATION_CODE{.Result = Result::SUCCESS});
}

// It has missed two days of this month, and has left some gifts of each kind for today.
void GiftsOfVeteran(Player& me) {
  Gifts& mine = GiftsToday(me);
  mine.signing.taken = std::max(0, Today(me).Day() - 3);
  mine.levels = 10;
  mine.onlineTaken = 1;
  mine.onlineSince = me.world->Clock().AddMinutes(-10);
  mine.holidayVisits = 3;
  mine.holidayTaken = 2;
  Give(me, {{63101, 26}, {63102, 12}, {63103, 2}, {63011, 16}});
}

void WatchPresence(World& world) {
  if (!world.Every(10)) return;
  for (Player* player : world.Guests()) NoteSeen(*player);
}

const Answers answers{AskWelfare, ClaimFirstSeven, BuyFirstSeven, SignToday,    SignMissedDay,
                      ClaimLevel, ClaimOnline,     ClaimHoliday,  ClaimAbsence, Redeem};
const Feature feature{
    {.step = WatchPresence, .veteran = GiftsOfVeteran, .entersWorld = WelcomeBack, .arrives = OfferWages}};

}  // namespace
}  // namespace practice
