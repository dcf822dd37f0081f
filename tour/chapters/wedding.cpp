// A wedding from the proposal to the draw, and what follows it; and another one's, as a guest.
#include "net/messages/wedding.h"
#include "actors/character_manager.h"
#include "features/teams/team_manager.h"
#include "features/wedding/wedding_manager.h"
#include "practice/ledger.h"
#include "practice/teams.h"
#include "practice/weddings.h"
#include "scene/map_manager.h"
#include "tour/chapter.h"
#include "tour/servers.h"
#include "tour/stage.h"
#include "tour/wedding_page.h"

namespace tour {
namespace {

// The player's own engagement uses up the ring, and the suitor in the other chapter is given one
// of each before proposing. The wine is also what is bought in the lovers' shop.
enum { RoseRing = 63001, WeddingWine = 63002 };

// So many seconds after the start of the slot at one o'clock.
void SkipInCeremony(int seconds) {
  // The time of day is dropped and set afresh, so the clock can go back as well as forward, but
  // stays on the same day. 150 seconds give 13:02:30.
  ServerWorld().SetClock(ServerWorld().Clock().Date().AddHours(13).AddSeconds(seconds));
}

// On a bad line it may come too late. Then the next stage, from 0 on, asks for another gift.
enum Turn { OfTheCouple, OfTheGuests = 20 };  // so many seconds after the stage's beginning
// Sets the clock to the stage, gives, and tries the next stage if no lots have come. Stage 2 with
// the guests' turn is 60 + 2 * 45 + 20 = 170 seconds. After the last stage, number 5, it returns
// without a complaint; the callers' checks of lots or diamonds tell whether the gift arrived.
void GiveInTime(int stage, Turn turn, void (*give)()) {
  constexpr int FirstStage = 60, StageLasts = 45, Stages = 6;
  // Lots are the sign of an accepted gift. None may be held at the start, or the first try would
  // count as a success whatever became of it.
  const auto hasGiven = [] { return !WeddingManager::myNums.empty(); };
  do {
    SkipInCeremony(FirstStage + stage * StageLasts + turn);
    give();
  } while (!ComesToPass(hasGiven) && ++stage < Stages);
}

// Shows the application first without a partner and then with one, travels to the priest and
// registers. The steps after it in this chapter build on the lover gained here.
void RegisterWithThePriest() {
  OpenWeddingPage();
  Picture("page");
  Tap("Sprite_WeddingApply");
  Picture("alone");
  Tap("Panel_WeddingGoRegistry/Sprite_Close");
  practice::TeamUp(OnServer(), Sweetheart());
  // The team is made on the server, so the game has to learn of the partner before the application
  // is opened again.
  WaitUntil("the two are a team", [] { return bool(WeddingManager::Partner()); });
  CloseScreens();
  Tap("Panel_MiniMap/Sprite_WorldMap");
  Tap("Panel_WorldMap/Map_2");
  Tap("Panel_WorldMap/SubMenu/[雾松林]");  // the way to the priest leads back
  Arrive();
  OpenWeddingPage();
  Tap("Sprite_WeddingApply");
  Picture("registry");
  Tap("Sprite_GoRegistry");
  Arrive();
  Tap("Panel_WeddingPriestCheck/Sprite_ChooseDate");
  Picture("dates");
  Tap("Panel_ChooseWeddingDate/Sprite_Sure");
  // No date was picked, just confirmed, so this is the slot offered at first: the third of the
  // day.
  ExpectText("Panel_WeddingPriestCheck/Label_Time", "第 3 场");
  Picture("priest");
  Tap("Panel_WeddingPriestCheck/Sprite_Registry");
  ExpectText("Panel_ConfirmWeddingInvite/Label_Name", Sweetheart().name);
  Picture("yes");
  Tap("Sprite_Acknowledged");
  // The registration costs the player the ring. A count of 0 also means that no more than one was
  // held.
  ExpectEqual(
      "rings", [] { return Owned(RoseRing); }, 0);
  Expect("it has a lover", [] { return bool(WeddingManager::GetLoverInfo()); });
}

void MakeItKnown() {
  const int diamonds = Diamonds();
  OpenWeddingPage();
  // The page opens before its record has arrived; the invitation is tapped once the record is
  // there.
  WaitUntil("the record has come", [] { return WeddingManager::weddingInfo.has_value(); });
  Tap("Sprite_WeddingInvitation");
  Picture("invitation");
  Tap("Sprite_SendInvitation");
  Tap("Sprite_WeddingTrumpet");
  Picture("trumpet", 2);
  Tap("Sprite_SendTrumpet");
  // The 60 are for the invitation and the trumpet together, as the count was taken before both.
  ExpectEqual("diamonds", Diamonds, diamonds - 60);
  CloseScreens();
}

void MarryInTheGarden() {
  // Exactly one o'clock, when the player is asked to come to the wedding and then about the team.
  SkipInCeremony(0);
  Tap("Panel_MessageBox[婚礼]/Button_Yes");
  Tap("Panel_MessageBox[队伍]/Button_Yes");
  Arrive();
  Expect("both stand there", [] { return CharacterManager::GetActor(900001) && CharacterManager::GetActor(900002); });
  Picture("waiting");

  // Taken before the gift, so the sums further down include its 90.
  const int diamonds = Diamonds();
  GiveInTime(0, OfTheCouple, [] {
    WaitFor("Sprite_HostSelect");
    Picture("first stage");
    Tap("Sprite_HostSelect");
    Tap("Panel_WeddingSelectHostItem/Toggle3");
    Picture("gift");
    Tap("Panel_WeddingSelectHostItem/Sprite_Sure");
  });
  // The third choice of gift brings three lots, which are drawn in the next step.
  ExpectEqual(
      "lots", [] { return std::ssize(WeddingManager::myNums); }, 3);
  Type("Panel_Wedding/Input", "谢谢大家来！");
  Tap("Sprite_SendBtn");
  WaitFor("Widget_Barrage[谢谢大家来]");
  Tap("Panel_Wedding/Sprite_Firework");
  Picture("fireworks");
  Wait(16);
  Tap("Panel_ChooseFirework/Toggle1");
  Tap("Panel_ChooseFirework/Sprite_Sure");
  // The first firework adds nothing to the sum: from 1000 diamonds, 90 for the gift and 50 for the
  // second firework leave 860. The third then leaves 760.
  ExpectEqual("diamonds after the second firework", Diamonds, diamonds - 90 - 50);
  Tap("Panel_Wedding/Sprite_Firework");
  Tap("Panel_ChooseFirework/Toggle2");
  Tap("Panel_ChooseFirework/Sprite_Sure");
  ExpectEqual("diamonds after the third", Diamonds, diamonds - 90 - 50 - 100);
  // The line at the top changes as the feast goes on, so it is watched until it contains the name
  // of the chosen gift.
  WaitUntil("the gift is told of", [] {
    return TextOf("Panel_Wedding/Label_TopMiddle").find(WeddingManager::name1GiftSelected) != std::string::npos;
  });
  Picture("celebration", 1);
}

void DrawTheLots() {
  // This is second 371. The six stages end at 60 + 6 * 45 = 330, and the draw is awaited from four
  // seconds before another such span is over.
  SkipInCeremony(60 + 7 * 45 - 4);
  WaitFor("Panel_WeddingReward");
  Picture("cards");
  // The cards are up before they are turned. The count on one of them shows that the draw has
  // taken place.
  WaitFor("Panel_WeddingReward/Card2/Sprite_Count");
  Picture("draw");
  Tap("Panel_WeddingReward/Sprite_Close");
  Tap("Sprite_LeaveDungeon");
  Tap("Panel_MessageBox/Button_Yes");
  Arrive();
  Expect("it is in the town", MapManager::IsTown);
}

// Runs after a restart, so the lover found here comes from what was kept and not from the session
// of the wedding.
void LiveHappily() {
  const int checks = Owned(practice::LoverCheck);
  Expect("it still has its lover", [] { return bool(WeddingManager::GetLoverInfo()); });
  OpenWeddingPage();
  WaitUntil("the record has come", [] { return WeddingManager::weddingInfo.has_value(); });
  Tap("Sprite_LoversGift");
  Picture("certificate");
  Tap("Panel_MarriageCertificate/Sprite_GetGift");
  ExpectEqual(
      "lover checks", [] { return Owned(practice::LoverCheck); }, checks + 2);
  // The gift is for one day; this label takes over once it has been fetched.
  WaitFor("Label_TomorrowGet");
  Tap("Panel_MarriageCertificate/Sprite_Close");
  Tap("Sprite_HappyRank");
  // The lover's name is in the second place if the player is the husband and in the first if she
  // is the wife.
  const bool isHusband = OnServer().Job().Text("Gender") == "m";  // the husband stands first
  ExpectText(isHusband ? "Panel_LoverRanking/Bottom/Label_Name2" : "Panel_LoverRanking/Bottom/Label_Name1",
             Sweetheart().name);
  Picture("ranking", 2);
  Tap("Panel_LoverRanking/Sprite_Close");
}

// Tries on a dress without buying it, buys one bottle of wine, and then follows the page's way to
// the mounts.
void VisitTheLoverShop() {
  const int wine = Owned(WeddingWine);
  OpenWeddingPage();
  Tap("Sprite_LoversShop");
  Tap("Panel_LoverShop/ListItem_Shop[春日礼服]");
  Picture("trying on");
  Tap("Panel_ShopChildren/Sprite_Close");
  Tap("Panel_LoverShop/Tab2");
  Tap("Panel_LoverShop/ListItem_Shop[誓约之酒]");
  Picture("wine");
  Tap("Panel_ShopChildren/Sprite_Buy");
  ExpectEqual(
      "wine", [] { return Owned(WeddingWine); }, wine + 1);
  Picture("shop");
  Tap("Panel_LoverShop/Sprite_close");
  Tap("Sprite_LoversMount");
  WaitFor("Panel_MountNew");
  Picture("mount", 1);
  CloseScreens();
}

// Has to be the last step, since the gifts and the shop before it are visited as a married player.
void PartWays() {
  const int diamonds = Diamonds();
  OpenWeddingPage();
  Tap("Sprite_LoversGift");
  Tap("Panel_MarriageCertificate/Sprite_Divorce");
  Picture("divorce");
  Tap("Panel_Divorce/Sprite_confirm");
  ExpectEqual("diamonds", Diamonds, diamonds - 500);
  Expect("it has no lover", [] { return !WeddingManager::GetLoverInfo(); });
  CloseScreens();
}

// --- as a guest

void BeCourted() {
  // One slot is chosen at the start and serves for both the refusal and the proposal that
  // succeeds.
  const std::string time = practice::SlotsFrom(ServerWorld(), ServerWorld().Clock(), 1).at(3).time;
  // The refusal is sent straight to the game, so its screen can be seen without the player's
  // having proposed to anybody.
  OnServer().Send(PKS_ZC_LOVER_GET_MARRIED_ANSWER{PKS_ZC_LOVER_GET_MARRIED_ANSWER::RESULT::REFUSE, "青禾", time});
  WaitFor("Panel_RefuseWeddingInvite");
  Picture("no");
  Tap("Sprite_Acknowledged");
  practice::Give(Sweetheart(), {{RoseRing, 1}, {WeddingWine, 1}});
  // A date long past: accepting it has to bring the message that the registration is too late, and
  // no engagement.
  practice::Propose(Sweetheart(), OnServer(), "2020.5.20:1");
  TapAndRead("Sprite_Willing", "[登记超时]");
  WaitUntilGone("Panel_ConfirmWeddingInvite");
  practice::Propose(Sweetheart(), OnServer(), time);
  WaitFor("Panel_WeddingInvite");
  Picture("proposal");
  Tap("Sprite_Willing");
  ExpectText("Panel_ConfirmWeddingInvite/Label_Name", Sweetheart().name);
  Tap("Sprite_Acknowledged");
  Expect("it has a lover", [] { return bool(WeddingManager::GetLoverInfo()); });
}

// Enters at the beginning of stage 2, which is second 150, and gives when the guests' turn comes
// at 170. The 60 diamonds are the price of the guest's gift.
void AttendAsAGuest() {
  const int diamonds = Diamonds();
  SkipInCeremony(60 + 2 * 45);
  OpenWeddingPage();
  Tap("Sprite_JoinWedding");
  Arrive();
  GiveInTime(2, OfTheGuests, [] {
    WaitFor("Sprite_GuestSelect2");
    Picture("guest", 3);
    Tap("Sprite_GuestSelect2");
  });
  ExpectEqual("diamonds", Diamonds, diamonds - 60);
  WaitUntilGone("Sprite_GuestSelect2");
  // Two seconds before the eight minutes are over. The player is then taken out without tapping
  // anything.
  SkipInCeremony(8 * 60 - 2);
  Arrive();
  Expect("the garden has closed", MapManager::IsTown);
}

const Chapter wedding("wedding", {},
                      {{"the engagement", RegisterWithThePriest},
                       {"invitations", MakeItKnown},
                       {"the ceremony", MarryInTheGarden},
                       {"the draw", DrawTheLots},
                       Restart("fri 12:00"),
                       {"married life", LiveHappily},
                       {"the shop", VisitTheLoverShop},
                       {"a divorce", PartWays}});
const Chapter weddingGuest("wedding-guest", {}, {{"a proposal", BeCourted}, {"another one's wedding", AttendAsAGuest}});

}  // namespace
}  // namespace tour
