// The free gifts, the day's liveness and the holiday.
#include "features/welfare/welfare.h"

#include "base/format.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/pets/pet_list.h"
#include "features/welfare/activity_manager.h"
#include "practice/ledger.h"
#include "tour/chapter.h"
#include "tour/player.h"
#include "tour/playing.h"
#include "tour/servers.h"

namespace tour {
namespace {

// Expects the row of function buttons to be in reach, so the steps close their screens before
// another one opens this.
void OpenWelfare() { Tap("Widget_Function/Sprite_welfare"); }

// Looks for the dot again until it is as wanted, because it may change a moment after a gift is
// taken. The message names the tab and the state hoped for.
void ExpectDot(std::string_view tab, bool shown) {
  Expect(Format("the dot of {0} is {1}", tab, shown ? "on" : "out"),
         [&] { return Sees(Format("{0}/red", tab)) == shown; });
}

// The row with the ribbon is next in line.
void ClaimNext(std::string_view screen, const int& taken) {
  // The parameter refers to the game's own counter, while this is a copy from before the tap. Rows
  // count from 0, so with 2 gifts taken row #2 is the next, and the counter has to reach 3. A
  // passed temporary would never change.
  const int before = taken;
  Tap(Format("{0}/ListItem_Welfare#{1}/Sprite_GetBtn", screen, before));
  ExpectEqual(
      "gifts taken", [&] { return taken; }, before + 1);
}

// --- a newcomer's first days

void FirstDay() {
  // The dot is checked on both sides of the claim: on while the gift waits, out once it is taken.
  OpenWelfare();
  ExpectDot("Panel_Welfare/Tab1", true);
  Picture("the first seven days");
  const int gold = Gold();
  ClaimNext("Panel_Welfare", PLAYER::ReceiveDaySeven);
  ExpectEqual("gold", Gold, gold + 5000);
  ExpectDot("Panel_Welfare/Tab1", false);
  CloseScreens();
}

void FirstMinute() {
  // The gift falls due after a minute online, and 70 leaves some room beyond that.
  WaitFor("Sprite_Welfare/[可以领取]", 70);
  Tap("Widget_Action_new/Sprite_Welfare");
  ClaimNext("Panel_Welfare", PLAYER::ReceiveTimeOnline);
  CloseScreens();
  // For the next step, where making up the missed day costs 50.
  practice::Give(OnServer(), practice::Diamonds, 100);
}

// With one gift taken on the first day and one day missed, the missed one is made up first, which
// brings the counter to 2. The day's own gift is then row #2 and makes it 3.
void TwoDaysLater() {
  OpenWelfare();
  ExpectText("Panel_Welfare/Reissue", "可补领 1 天");
  Picture("a missed day");
  const int diamonds = Diamonds();
  Tap("Panel_Welfare/Sprite_GetBtn1");
  Tap("[确定]");
  ExpectEqual(
      "days taken", [] { return PLAYER::ReceiveDaySeven; }, 2);
  // Price and gift cancel out, so the number is the same as before. It is compared before the next
  // gift is claimed, which might change it.
  ExpectEqual("diamonds: the price, and the day's gift", Diamonds, diamonds - 50 + 50);
  ClaimNext("Panel_Welfare", PLAYER::ReceiveDaySeven);
  CloseScreens();
}

// The restart moves the newcomer on to the day of the missed gift. What was taken before has to
// survive it, since the last step counts on from there.
const Chapter firstDays("first_days", {.player = Newcomer},
                        {{"the first day's gift", FirstDay},
                         {"a minute online", FirstMinute},
                         Restart("sat 12:00"),
                         {"making up a day", TwoDaysLater}});

// --- the veteran's gifts

void SignIn() {
  WaitFor("Panel_Welfare/Month");  // it greets the player
  Picture("signing in");
  // Both are copies from before the first tap, and the later sums are made from them.
  const int days = PLAYER::ReceiveDaySign, diamonds = Diamonds();
  Tap("Panel_Welfare/Sprite_GetBtn2");
  Tap("[确定]");
  ExpectEqual(
      "days", [] { return PLAYER::ReceiveDaySign; }, days + 1);
  ExpectEqual("diamonds", Diamonds, diamonds - 50);
  // Making up a day has raised the counter by one, so the next row is one further. With 5 days at
  // the start, the counter is now 6, row #6 is tapped and the counter becomes 7.
  Tap(Format("Panel_Welfare/ListItem_Welfare1#{0}", days + 1));
  ExpectEqual(
      "days", [] { return PLAYER::ReceiveDaySign; }, days + 2);
  // Long enough for the screen to close by itself, if it were going to.
  Wait(4);
  Expect("it stays for the gifts on other pages", [] { return Sees("Panel_Welfare"); });
  CloseScreens();
}

void LevelsAndTimeOnline() {
  OpenWelfare();
  ExpectDot("Panel_Welfare/Tab2", false);
  Tap("Panel_Welfare/Tab3");
  Picture("gifts for levels");
  // The counter is read anew in each round, so two rows in turn are claimed. After the second
  // nothing is due and the dot goes out.
  for (int i = 0; i < 2; ++i) ClaimNext("Panel_Welfare", PLAYER::ReceiveLevel);
  ExpectDot("Panel_Welfare/Tab3", false);

  Tap("Panel_Welfare/Tab4");
  // The gift for time online is due already and needs no waiting, unlike the newcomer's.
  ExpectDot("Panel_Welfare/Tab4", true);
  ClaimNext("Panel_Welfare", PLAYER::ReceiveTimeOnline);
  ExpectDot("Panel_Welfare/Tab4", false);
  Picture("waiting for the next gift", 2.5f);
  CloseScreens();
}

void TimeAway() {
  WaitFor("Panel_OfflineExp");
  Picture("time away");
  // The promised gold is read while the panel is still up, as the button's reward is compared with
  // what the panel said.
  const int gold = Gold(), diamonds = Diamonds(), promised = NumberIn("Panel_OfflineExp/Diamond/ListItem_ItemNew#1");
  Tap("Panel_OfflineExp/Sprite_DiamondBtn");
  ExpectEqual("diamonds", Diamonds, diamonds - 60);
  ExpectEqual("gold", Gold, gold + promised);
  // The two gifts claimed before the restart are part of these 12, so the veteran has to begin
  // with 10. Another number of claims there changes this one.
  Expect("the levels' gifts are kept", [] { return PLAYER::ReceiveLevel == 12; });
  CloseScreens();
}

const Chapter welfare("welfare", {.at = "2026-12-14 12:00", .greeted = true, .gifted = true},
                      {{"signing in", SignIn},
                       {"levels and time online", LevelsAndTimeOnline},
                       Restart("2026-12-14 20:20"),
                       {"the time away", TimeAway}});

// --- liveness

void OpenLiveness() { Tap("Widget_Function/Sprite_Journal"); }

// Claims the reward of one quest and waits for the mark on its row. With the panel gone, the next
// quest's row can be tapped.
void ClaimOfQuest(std::string_view quest, std::string_view picture) {
  Tap(Format("ListItem_Activity[{0}]/Sprite_Func", quest));
  Picture(picture, 2);
  Tap("Panel_ActivityReward/Sprite_Btn");
  WaitUntilGone("Panel_ActivityReward");
  WaitFor(Format("ListItem_Activity[{0}]/ok", quest));
}

// Leaves the screen open, and the two steps after it go on from there.
void FillLiveness() {
  constexpr int SweepTicket = 50004;
  OpenLiveness();
  Picture("the day's quests");
  const int stamina = Coins(CurrenciesType::Physical), tickets = Owned(SweepTicket);
  ClaimOfQuest("饭点到了", "a meal");
  // At least 50 more, not exactly, so stamina gained from elsewhere in the meantime does no harm.
  Expect("stamina has come", [&] { return Coins(CurrenciesType::Physical) >= stamina + 50; });
  ClaimOfQuest("领扫荡券", "tickets");
  Expect("tickets have come", [&] { return Owned(SweepTicket) > tickets; });
  // A fixed total, so it depends on what the player has done that day before this chapter as well
  // as on the two quests.
  ExpectText("Label_TodayActivityValue", "45/100");
}

void OpenChest() {
  constexpr int CandyCane = 63102;
  Tap("Panel_Activity/box4");
  Tap("Panel_BoxPreview/Sprite_CurReward0");
  Picture("what a chest holds", 2.5f);
  // Two things lie over the screen, the preview of the chest and the details of a reward in it,
  // and each takes a tap to close.
  TapOutside();
  TapOutside();
  // Counted after the preview and right before the claim, which has to bring three.
  const int candy = Owned(CandyCane);
  Picture("a chest is due");
  Tap("Panel_Activity/Sprite_GetReward");
  ExpectEqual(
      "candy", [] { return Owned(CandyCane); }, candy + 3);
  Expect("no other is due", [] { return !ActivityManager::CanOpenBox(); });
}

// The next meal can be had, too, and counts again.
void HaveSupper() {
  // Six in the evening of the same day. The quest's row, marked as done at noon, can then be
  // claimed once more.
  ServerWorld().SetClock(ServerWorld().Clock().Date().AddHours(18));
  const int points = ActivityManager::curActivityValue;
  Tap("ListItem_Activity[饭点到了]/[领取]");
  Tap("Panel_ActivityReward/Sprite_Btn");
  ExpectEqual(
      "liveness", [] { return ActivityManager::curActivityValue; }, points + 10);
  WaitFor("ListItem_Activity[饭点到了]/ok");
}

// The start at ten past one falls in the time of the midday meal. The order matters: the chest is
// due through the liveness gained in the first step.
const Chapter liveness("liveness", {.at = "thu 13:10"},
                       {{"filling the liveness", FillLiveness}, {"a chest", OpenChest}, {"the next meal", HaveSupper}});

// --- the holiday

constexpr int Snowflake = 63101, SnowflakeBox = 31151, HolidayBear = 50032099, KirinPiece = 40911001;

// Reaches the screen in two ways, through the messenger and through the button. The second time it
// stays open for the steps that follow.
void HolidayGift() {
  TalkTo("节日使者 雪铃", "Panel_ChristmasActivity");
  CloseScreens();
  Tap("Widget_Function/Sprite_ChristmasActivity");
  Picture("the holiday's gifts");
  ClaimNext("Panel_ChristmasActivity", PLAYER::ReceiveChristmas);
  ExpectDot("Panel_ChristmasActivity/Tab1", false);
}

void ExchangeBoxes() {
  Tap("Panel_ChristmasActivity/Tab2");
  Picture("the exchange", 2);
  TapItem("Panel_ChristmasActivity", Snowflake);
  Picture("a material");
  TapOutside();
  TapItem("Panel_ChristmasActivity", SnowflakeBox);
  Picture("what a box holds");
  Tap("Panel_ChrismasGift/Sprite_Close");
  Tap("ListItem_ChristmasExchange[雪花礼盒]/Sprite_Exchange");
  // As many as the snowflakes allow. That makes three boxes, counted from none, and leaves too few
  // for another.
  Tap("Panel_CombineItem/Sprite_MaxBtn");
  Picture("how many");
  Tap("Panel_CombineItem/Sprite_CombineBtn");
  ExpectEqual(
      "boxes", [] { return Owned(SnowflakeBox); }, 3);
  // With the snowflakes used up nothing can be exchanged, so the dot is out and the same button
  // now shows where to get more.
  ExpectDot("Panel_ChristmasActivity/Tab2", false);
  Tap("ListItem_ChristmasExchange[雪花礼盒]/Sprite_Exchange");
  Picture("where to get more", 2);
  TapOutside();
}

void HolidayMount() {
  WaveOffNewItems();
  Tap("Panel_ChristmasActivity/Tab3");
  Picture("the holiday's mount");
  Tap("Panel_ChristmasActivity/Sprite_Switch");
  Tap("Panel_ChristmasActivity/Sprite_Summon");
  Tap("[确定]");
  // The game's own record is asked, since the mount has to be the player's before it can be
  // ridden.
  Expect("the mount is the player's", [] { return PetTree::Pets.At(HolidayBear)->IsHave; });
  Tap("Panel_ChristmasActivity/Sprite_Ride");
  // The button now offers to dismount, which shows that the player is riding.
  ExpectText("Panel_ChristmasActivity/Sprite_Ride", "下马");
  Picture("the mount is ridden", 2);
  Tap("Panel_ChristmasActivity/Sprite_Detail");
  Tap("Panel_MountNew/Sprite_Exit");
}

void HolidayPet() {
  Tap("Panel_ChristmasActivity/Tab6");
  Picture("the holiday's pet");
  // Too few pieces yet, so the call leads to the ways of getting them. After 200 are given the dot
  // comes on and the same button calls the pet.
  Tap("Panel_ChristmasActivity/Sprite_Call");
  WaitFor("Panel_GetMaterialNew");
  TapOutside();
  practice::Give(OnServer(), KirinPiece, 200);
  ExpectDot("Panel_ChristmasActivity/Tab6", true);
  Tap("Panel_ChristmasActivity/Sprite_Call");
  Tap("Panel_Pet/Sprite_Close");
  WaitFor("Panel_ChristmasActivity/Sprite_Call");  // its page, not the first one
  // A moment for the screens to settle, so that the bar of money is looked for after the pet's
  // screen has gone.
  Wait(0.5f);
  WaitFor("Panel_Resources");
  CloseScreens();
}

// One screen is used from the first step to the last and is closed at the very end, so a step
// can't be moved or run without the one that opens it.
const Chapter holiday(
    "holiday", {},
    {{"a gift", HolidayGift}, {"the exchange", ExchangeBoxes}, {"the mount", HolidayMount}, {"the pet", HolidayPet}});

}  // namespace
}  // namespace tour
