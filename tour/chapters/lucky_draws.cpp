// The wheels, the wishing pool and the wall of red packets.
#include <cmath>
#include <numbers>

#include "base/format.h"
#include "engine/core/object.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/lucky_draw/turntable_screen.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// The server announces each win, so the newest line of the winners is what it has named.
void ExpectArrowOnThePrize(Turntable& wheels, int group) {
  // The mask marks the lit prize. One left from an earlier draw would satisfy the second wait at
  // once, and the old prize would be held against the new winner, so it has to go first.
  WaitUntilGone("ListItem_DrawRewardItem/Sprite_BgMask");
  WaitFor("ListItem_DrawRewardItem/Sprite_BgMask");
  if (wheels.Winners(group).empty()) throw Lost("no winner has been announced");
  // The list is known to hold something here, which back() needs. The copy stays the same even if
  // another win is announced meanwhile.
  const LuckDrawMsg won = wheels.Winners(group).back();
  if (won.PlayerName != OnServer().name) Mistake("the newest winner is " + won.PlayerName);

  const auto lit = The("ListItem_DrawRewardItem/Sprite_BgMask")->Parent();
  // The lit item's Area is its index among the slots, so this is the prize the wheel itself puts
  // there, to be held against the one announced.
  const LuckyDrawRewardInfo& shown = wheels.Slots(group)[lit->Get<ListItem_DrawRewardItem>()->Area];
  if (shown.Id != won.ItemId || shown.Num != won.ItemNum) Mistake("another prize is lit");
  const Vector3 prize = lit->LocalPosition();
  // With x before y the angle is counted clockwise from straight up: a prize at (0, 1) gives 0,
  // one at (1, 0) gives 90.
  const float towardsPrize = std::atan2(prize.x, prize.y) * 180 / std::numbers::pi_v<float>;
  // Euler angles grow counterclockwise, hence the minus. The remainder folds whole turns away:
  // with z at 270 and the prize at 90, -270 - 90 is -360, which becomes 0.
  const float off = std::remainder(-The("Wheel/Sprite_Arrow")->LocalEuler().z - towardsPrize, 360.f);
  if (std::abs(off) > 2) Mistake(Format("the arrow misses the prize by {0} degrees", off));
}

void SingleDraws() {
  Tap("Widget_Function/Sprite_DiamondLuckyDraw");
  Picture("the wheel for diamonds");
  Tap("Sprite_Single");
  Tap("Panel_DiamondLuckyDraw/Sprite_Close");  // refused while it turns
  ExpectArrowOnThePrize(LuckDraw::Inst(), DrawGroup::DiamondNor);
  Picture("the free draw");
  // The draw just made cost nothing. With it used up, the button has to show a price.
  ExpectText("Panel_DiamondLuckyDraw/Sprite_Single/Cost", "20");
}

void TenDraws() {
  Tap("Panel_DiamondLuckyDraw/Sprite_Switch");
  WaitFor("Wheel/advanced");
  // This counter goes up as diamonds are spent, so ten draws must add 4900 to it.
  const int spent = Coins(CurrenciesType::DailyUsedDiamond);
  Tap("Sprite_Ten");
  // The prizes light up one after another, and each round compares the newest winner. The list
  // therefore has to grow in step with the wheel, not by ten at once.
  for (int i = 0; i < 10; ++i) ExpectArrowOnThePrize(LuckDraw::Inst(), DrawGroup::DiamondAdv);
  Picture("after ten draws", 2);
  ExpectEqual(
      "diamonds spent", [] { return Coins(CurrenciesType::DailyUsedDiamond); }, spent + 4900);
  CloseScreens();
}

void DrawsForRecharging() {
  Tap("Widget_Function/Sprite_LuckyDraw");
  Picture("the wheel for recharging");
  // Read before the first turn, as the label is checked against it after two: from 5 it must come
  // to 3.
  const int draws = LuckDraw::Inst().RestTime(DrawGroup::Normal);
  Tap("Panel_LuckyDraw/Sprite_Start");
  ExpectArrowOnThePrize(LuckDraw::Inst(), DrawGroup::Normal);
  WaitUntilGone("ListItem_DrawRewardItem/Sprite_BgMask");  // the next one begins by itself
  Tap("Panel_LuckyDraw/Sprite_Start");
  ExpectArrowOnThePrize(LuckDraw::Inst(), DrawGroup::Normal);
  // Time in which a third draw would show. The count may be down by two only, so the second tap
  // must not have led to another turn.
  Wait(4);
  ExpectText("Panel_LuckyDraw/Sprite_Start", Format("开始转动({0}次)", draws - 2));
  CloseScreens();
}

void PutIn(CurrenciesType coin) {
  // Both numbers are read before the tap, which changes the purse and moves the pool on.
  const int before = Coins(coin), sum = GoddessPool::CurPutNum();
  Tap("Panel_GoddessPool/Sprite_Btn");
  ExpectEqual(
      "what is left", [&] { return Coins(coin); }, before - sum);
  // Putting in and taking out use the same button. Waiting for the mark of the next state keeps
  // the following tap from meaning the wrong one.
  WaitFor("Panel_GoddessPool/Take");
}
void TakeOut(CurrenciesType coin) {
  const int before = Coins(coin), sum = GoddessPool::curGetNum;
  Tap("Panel_GoddessPool/Sprite_Btn");
  ExpectEqual(
      "what has come", [&] { return Coins(coin); }, before + sum);
  WaitFor("Panel_GoddessPool/Unknown");
}

void Wish() {
  Tap("Widget_Function/Sprite_GoddessPool");
  Picture("the wishing pool");
  for (int pool = 0; pool < 2; ++pool) {
    PutIn(CurrenciesType::GOLD);
    if (pool == 0) Picture("a wish is granted");
    TakeOut(CurrenciesType::GOLD);
  }
  // These diamonds stay in the pool on purpose: NextDay takes them out after the restart.
  PutIn(CurrenciesType::Diamond);
  Picture("a wish for tomorrow", 3);
  Expect("it can't be taken yet", [] { return !CanTap("Panel_GoddessPool/Sprite_Btn"); });
  CloseScreens();
}

void OpenPackets() {
  Tap("Widget_Function/Sprite_RedPackWall");
  Picture("the wall of red packets");
  // CanOpen ends the loop, not a number of packets. The list on the screen counts from 0 and Pack
  // from 1, so place 3 is ListItem_RedPack#3 and Pack(4).
  for (int place = 0; RedPackManager::CanOpen(); ++place) {
    if (RedPackManager::Pack(place + 1).isOpen) continue;
    Tap(Format("ListItem_RedPack#{0}", place));
    Tap("[确定]");
    WaitUntil("the packet", [&] { return RedPackManager::Pack(place + 1).isOpen; });
    // The item's id follows from the star: 2 stars make 49036.
    Expect("it is in the bag", [&] { return Owned(49034 + RedPackManager::Pack(place + 1).star) > 0; });
  }
  Wait(3);
  WaveOffNewItems();
  Picture("today's packets are open");
  Tap("Panel_RedPackWall/Sprite_Reset");
  Tap("[确定]");
  ExpectText("Label_RPWHistory", "0 / 28");
  CloseScreens();
}

void NextDay() {
  Tap("Widget_Function/Sprite_GoddessPool");
  TakeOut(CurrenciesType::Diamond);
  CloseScreens();
  Expect("the free draw is back", Turntable::HasFreeDraw);
}

const Chapter draws("lucky_draws", {},
                    {{"single draws", SingleDraws},
                     {"ten draws", TenDraws},
                     {"draws for recharging", DrawsForRecharging},
                     {"a wish", Wish},
                     {"red packets", OpenPackets},
                     Restart("fri 08:00"),
                     {"the next day", NextDay}});

void YoungWheel() {
  Tap("Widget_Function/Sprite_DiamondLuckyDrawNew");
  Tap("Panel_DiamondLuckyDrawNew/Sprite_Single");
  // The check takes any Turntable, so this wheel is held to the same rules as the others.
  ExpectArrowOnThePrize(LuckyDrawNew::Inst(), DrawGroup::DiamondNor);
  Picture("the wheel of a young server");
  CloseScreens();
}

const Chapter young("lucky_draws_new", {.server = 3}, {{"a young server's wheel", YoungWheel}});

}  // namespace
}  // namespace tour
