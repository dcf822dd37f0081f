// The wall of red packets. What comes off it is a packet for the bag, of one to five stars.
#include <algorithm>

#include "net/messages/welfare.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"

namespace practice {
namespace {

// Gives a player a wall of 28 places to open for diamonds, each yielding a packet whose stars are
// rolled at that moment. The VIP row limits the openings, and their price follows the count since
// the day began or the wall was last replaced. A new wall can be bought once few enough places
// remain, and a new month brings one by itself. StateOfWall reports the result to both the welfare
// status and the answer to an opening.
constexpr int PacketsOnWall = 28, CopperPacket = 49035, MostStars = 5;

struct PacketWall {
  std::map<int, int> stars;  // place, from 1 → stars of the packet opened there
  int today = 0, resets = 0;
  base::DateTime hung;  // on the first of its month
  KEEP(stars, today, resets, hung)
};
const Kept<PacketWall> walls("PacketWall");

PKS_ZC_REDPACKET_WALL StateOfWall(Player& me) {
  const PacketWall& wall = walls(me);
  std::string opened;
  // Gives "2:3|5:1" for three stars at place 2 and one at place 5, in order of place because the
  // map is sorted.
  for (const auto& [place, star] : wall.stars)
    opened += (opened.empty() ? "" : "|") + std::to_string(place) + ":" + std::to_string(star);
  return {.HistoryCount = static_cast<int>(wall.stars.size()),
          .DaylyCount = wall.today,
          .OpenInfo = opened,
          .ResetCount = wall.resets};
}

int RollStar(Player& me) {
  // The repeats are the weights: one star comes up 4 times in 13, five stars once.
  constexpr int Stars[] = {1, 1, 1, 1, 2, 2, 2, 3, 3, 3, 4, 4, 5};
  return Stars[me.world->chance.Range(0, std::size(Stars) - 1)];
}

void OpenPacket(Player& me, const PKS_CZ_GET_REDPACKET_WALL& m) {
  using Result = PKS_ZC_GET_REDPACKET_WALL::RESULT;
  PacketWall& wall = walls(me);
  // Pay stands last, so a wrong place or a used-up day costs nothing. The first opening reads row
  // 1 of the costs.
  const bool opens = m.index >= 1 && m.index <= PacketsOnWall && !wall.stars.contains(m.index) &&
                     wall.today < me.world->tables["VIP"][me.character->vip].Int("RedPacketWallOpenNum") &&
                     Pay(me, Diamonds, me.world->tables["RedPacketWallCost"][wall.today + 1].Int("cost"));
  if (opens) {
    ++wall.today;
    wall.stars[m.index] = RollStar(me);
    // The packets have consecutive ids by stars: one star is 49035, five stars 49039.
    Give(me, CopperPacket + wall.stars[m.index] - 1, 1);
    if (wall.stars[m.index] == MostStars) TellNews(*me.world, News::PacketOpened, {me, MostStars});
  }
  me.Send(PKS_ZC_GET_REDPACKET_WALL{.Result = opens ? Result::SUCCESS : Result::ERROR, .Info = StateOfWall(me)});
}

void HangNewWall(Player& me, const PKS_CZ_RESET_REDPACKET_WALL&) {
  using Result = PKS_ZC_RESET_REDPACKET_WALL::RESULT;
  PacketWall& wall = walls(me);
  const Row& rules = me.world->tables["RedPacketWallConfig"][1];
  const bool may = me.character->vip > rules.Int("resetMinVipLV") && wall.resets < rules.Int("resetMaxCount") &&
                   PacketsOnWall - std::ssize(wall.stars) < rules.Int("resetMinRemainingNums");
  if (!may || !Pay(me, Diamonds, me.world->tables["RedPacketWallResetCost"][wall.resets + 1].Int("cost")))
    return me.Send(PKS_ZC_RESET_REDPACKET_WALL{.Result = Result::ERROR});
  // Also sets today to 0, so the openings and their prices start over. The month must be kept:
  // without it BeginPacketDay would take the wall for a fresh one and carry it into the next
  // month.
  wall = {.resets = wall.resets + 1, .hung = wall.hung};
  me.Send(PKS_ZC_RESET_REDPACKET_WALL{.Result = Result::SUCCESS});
}

// So many packets are open that the veteran can get a new wall after opening a few more today.
void WallOfVeteran(Player& me) {
  // Spreads the stars without chance: place 3 gets 1 + 9 % 5 = 5, place 10 gets 1. Thirteen places
  // stay closed.
  for (const int place : {2, 3, 6, 8, 10, 11, 14, 16, 17, 19, 21, 22, 25, 26, 28})
    walls(me).stars[place] = 1 + place * 3 % 5;
}

// Each month has its own wall.
void BeginPacketDay(Player& me) {
  PacketWall& wall = walls(me);
  wall.today = 0;
  const base::DateTime day = me.world->Day(), month(day.Year(), day.Month(), 1);
  // A wall without a month is new and keeps its stars, as the veteran's does on the first day. A
  // change of month clears the count of resets too.
  if (wall.hung && wall.hung != month) wall = {};
  wall.hung = month;
}

void AddWall(Player& me, PKS_ZC_WELFARE& status) { status.RedPacketWall = StateOfWall(me); }

const Answers answers{OpenPacket, HangNewWall};
const Additions additions{AddWall};
const Feature feature{{.veteran = WallOfVeteran, .newDay = BeginPacketDay}};

}  // namespace
}  // namespace practice
