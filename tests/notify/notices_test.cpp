// Notices to everybody: their texts, the queue in which they show, and their lines in the chat.
#include "engine/widgets/label.h"
#include "features/chat/tab_channel_data_manager.h"
#include "net/messages/chat.h"
#include "notify/notice_manager.h"
#include "notify/notice_panels.h"
#include "notify/notice_type.h"
#include "notify/panel_advert.h"
#include "player/player_world.h"

namespace {
// The fixture holds the tables the notices are made from. `Announce` gives each kind its text, and
// the numbered places in it are filled from the message's parameters in order. `Pet` and `Card`
// turn ids among those parameters into names.
struct Notices : PlayerWorld {
  Notices() {
    Table(R"(<idspace id="ChatConfig"><r name="Front" showCnt="9"/></idspace>)");
    Table(R"(<idspace id="Announce"><r id="0" dec="{0}{1}: {2}" type="1" speed="50"/>
      <r id="4" dec="{0}{1} has {2}" type="2" casting_time="5"/><r id="62" dec="{1} wins {2}" type="2" casting_time="5"/>
      <r id="63" dec="It begins {0}" type="2" casting_time="5"/><r id="92" dec="{3}" type="2" casting_time="5"/>
      </idspace>)");
    Table(R"(<idspace id="Pet"><r id="40000001" PetName="Cat" Quality="2"/></idspace>)");
    Table(R"(<idspace id="Card"><r id="31000" ItemName="Box" Quality="1"/></idspace>)");
    // With `ShowAnnounce` at 0, winning prize 7 must leave no trace, neither in the chat nor in a
    // queue.
    Table(R"(<idspace id="TurntableExt"><r id="7" ItemsID="31000" ShowInPanel="0" ShowAnnounce="0"/></idspace>)");
    PrepareScreens();
  }
  // Goes in through `Receive`, as a message from the server would, so a test covers the whole way
  // to the chat and the queues. Ids are passed as text too. The first parameter fills {0}, and the
  // tests leave it empty or put a %M01 mark there.
  void Tell(int type, std::initializer_list<const char*> params) {
    PKS_ZC_ANNOUNCEMENT m{.type = type};
    for (auto param : params) m.list.push_back(wire::Text(param));
    Receive(m);
  }
  // Lists the chat's lines in their order. The cast is to a reference, so a line of another kind
  // throws and fails the test instead of being passed over.
  List<std::string> Chat() {
    List<std::string> lines;
    for (auto& line : TabChannelDataManager::NotifyList()) lines.push_back(dynamic_cast<TextMsgData&>(*line).text);
    return lines;
  }
};
}  // namespace

// Four notices go in and three come out. The third parameter, 40000001, is found in `Pet` and
// shows as Cat. A notice without parameters keeps its {0} as it stands.
TEST(Notices, EachTypeShowsNamesForItsIds) {
  Notices world;
  world.Tell(NoticeType::PetOrange, {"", "Ann", "40000001"});
  world.Tell(NoticeType::CampBattleStart, {});
  // The text of this kind is only {3}, so the fourth parameter alone is seen, and the box 31000
  // goes unmentioned.
  world.Tell(NoticeType::OpenRewardBox, {"", "Ann", "31000", "40000001", ""});
  world.Tell(NoticeType::LuckyDraw, {"", "Ann", "7", "1"});  // that prize isn't worth a notice
  EXPECT_EQ(world.Chat(), (List<std::string>{"Ann has [57A957]Cat", "It begins {0}", "[57A957]Cat[-]"}));
  EXPECT_EQ(NoticeManager::Inst().BelowQue.size(), 3u);
}

TEST(Notices, ThePlayersOwnBroadcastIsntRepeatedInTheChat) {
  Notices world;
  // The player is 7, so the first call is the player's own broadcast and the second somebody
  // else's. Both run across the screen, hence two in `AboveQue`, but only the one from 8 gets a
  // line in the chat.
  for (auto uid : {"7", "8"}) world.Tell(NoticeType::Speaker, {"%M01", uid, "Ann", "30", "face", "hello", ""});
  EXPECT_EQ(world.Chat(), List<std::string>{"hello"});
  EXPECT_EQ(NoticeManager::Inst().AboveQue.size(), 2u);
}

TEST(Notices, ABroadcastersNameIsShownWithoutMarkup) {
  Notices world;
  world.Tell(NoticeType::Speaker, {"%M01", "8", "[ff0000]Ann", "30", "face", "hello", ""});
  // Measures a text in a label of its own, so nothing is left over from an earlier text.
  const auto width = [](const std::string& text, bool markup) {
    auto label = Object::Make("line")->Add<Label>();
    label->SetMarkup(markup);
    label->SetText(text);
    return label->Width();
  };
  // The kept name, drawn with markup on, must be as wide as the raw name drawn with markup off.
  // Had the tag been obeyed, its characters would take no room and the first width would be
  // smaller. Comparing widths leaves open how the name is escaped.
  EXPECT_EQ(width(TabChannelDataManager::NotifyList()[0]->playerInfo->NickName, true), width("[ff0000]Ann", false));
}

// Each of the two has a `casting_time` of 5. The first is up at 0.1 s, the second has taken its
// place at 5.1 s, and at 10.3 s nothing waits any more and the box hides.
TEST(Notices, ABoxShowsOneAfterTheOther) {
  Notices world;
  world.Tell(NoticeType::PetOrange, {"%M01", "Ann", "40000001"});
  world.Tell(NoticeType::CampBattleStart, {});
  world.Run(0.1f);
  auto box = UI::GetPanel<Panel_NoticeBelow>();
  auto text = [&] { return box->object->FindDeep("Label_Content")->Get<Label>()->Text(); };
  // The eight spaces stand where the %M01 mark was.
  EXPECT_EQ(text(), "        Ann has [57A957]Cat");
  world.Run(5);
  EXPECT_EQ(text(), "It begins {0}");
  world.Run(5.2f);
  EXPECT_FALSE(box->IsVisible());
}

// The short run brings up the box for the first notice while the queue still holds something. The
// assertion in the middle matters: with a queue already empty, the last check would pass without
// the box clearing anything.
TEST(Notices, WaitingNoticesEndWithTheirBox) {
  Notices world;
  world.Tell(NoticeType::PetOrange, {"%M01", "Ann", "40000001"});
  world.Tell(NoticeType::CampBattleStart, {});
  world.Run(0.1f);
  ASSERT_FALSE(NoticeManager::Inst().BelowQue.empty());
  engine::Destroy(UI::GetPanel<Panel_NoticeBelow>()->object);  // as the end of a zone does
  EXPECT_TRUE(NoticeManager::Inst().BelowQue.empty());
}

// The checks fall at 14.5, 15.3 and 18.3 s. The band still stands at its starting place of 280 at
// the first, has moved left by the second, and is gone with both texts by the third.
TEST(Notices, OnlyTheFirstOfManyWaitsBeforeItRuns) {
  Notices world;
  // The text has a bare percent sign and ends like a %M01 mark cut short, so neither may upset the
  // band.
  for (int i = 0; i < 2; ++i) world.Tell(NoticeType::Speaker, {"", "8", "Ann", "30", "face", "100% true %M0", ""});
  auto band = UI::GetPanel<Panel_NoticeAbove>();
  auto place = [&] { return band->object->FindDeep("Widget")->LocalPosition().x; };
  world.Run(14.5f);
  EXPECT_EQ(place(), 280);
  world.Run(0.8f);
  EXPECT_LT(place(), 280);
  world.Run(3);
  EXPECT_FALSE(band->IsVisible()) << "both have passed";
}

TEST(Notices, CommonGainsStayOffTheHud) {
  Notices world;
  NoticeManager::Inst().ShowDailyNotice("ResourceGold", "5");
  EXPECT_TRUE(world.Chat().empty()) << "too common for the HUD";
  NoticeManager::Inst().ShowDailyNotice("CampMission", "x");
  // Exactly one line also shows that the gain of gold didn't arrive late.
  EXPECT_EQ(world.Chat().Count(), 1);
}

// Row 1 is switched off and the time of row 3 is over, which leaves row 2, the one without dates.
TEST(Advert, ShowsTheFirstOneThatIsCurrent) {
  World world;
  world.Table(R"(<idspace id="Advert"><r id="1" switch="0"/><r id="2" switch="1"/>
    <r id="3" switch="1" advertStartTime="2001-01-01 00:00:00" advertOverTime="2001-02-01 00:00:00"/></idspace>)");
  EXPECT_EQ(Panel_Advert::data().ID(), 2) << "one without a time stands in";
  // Now rows 3 and 4 are both current. A row with running dates goes before the undated row 2,
  // although that comes first in the table, and of the two the earlier one wins.
  world.Table(R"(<idspace id="Advert"><r id="2" switch="1"/>
    <r id="3" switch="1" advertStartTime="2001-01-01 00:00:00" advertOverTime="2999-02-01 00:00:00"/>
    <r id="4" switch="1" advertStartTime="2001-01-01 00:00:00" advertOverTime="2999-02-01 00:00:00"/></idspace>)");
  EXPECT_EQ(Panel_Advert::data().ID(), 3);
}

// `Choose` keeps its first answer. The table that comes in afterwards has only row 2, and still
// the second call leads to the screen of row 1, so picture and target can't come from different
// rows.
TEST(Advert, LeadsWhereItsPictureWasChosenFor) {
  World world;
  world.Table(R"(<idspace id="Advert"><r id="1" switch="1" advertPanel="Panel_Pet"/></idspace>)");
  Panel_Advert::Choose();
  world.Table(R"(<idspace id="Advert"><r id="2" switch="1" advertPanel="Panel_ShopSystem"/></idspace>)");
  EXPECT_EQ(Panel_Advert::Choose().screen, "Panel_Pet");
}

TEST(Advert, ATouchEndsIt) {
  PlayerWorld world;
  world.Table(R"(<idspace id="Advert"><r id="1" switch="1" advertPanel="Panel_QuestDetail" parm=""/></idspace>)");
  auto advert = world.Open<Panel_Advert>();
  world.Run(0.5f);
  advert.Click("Texture");
  EXPECT_FALSE(advert->IsVisible()) << "an unknown screen only ends it";
}
