// Quests as the server reports them, and what the player's character does about them.
#include "net/messages/quests.h"
#include "actors/zone.h"
#include "app/steps.h"
#include "app/zone_touch.h"
#include "engine/controls/joystick.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_enter_world_map.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/list_item_quest.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/panel_treasure_reward.h"
#include "features/quests/quest_manager.h"
#include "features/quests/quest_rows.h"
#include "features/quests/treasure.h"
#include "net/messages/actors.h"
#include "net/messages/items.h"
#include "net/messages/world.h"
#include "net/requests/quests.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/joystick.h"
#include "scene/map_manager.h"
#include "scene/player_joystick.h"

namespace {

// Other tests count on these numbers: row 1 needs 3 kills, shown as (2/3), and its second reward
// carries the 20 that two tests look for. Row 2 alone has a Transmit, and row 4 names no
// complete_trigger.
constexpr const char* Quests = R"(<idspace id="Quest">
  <row id="1" Tag="1" caption_title="Slimes" caption_objective="Slay" caption_complete="Go back" prog_type1="KILL"
       prog_id1="Slime" prog_arg1="3" Guide="1:2001" complete_trigger="ZhenZhang" Reward="1:1:10:10:10000|3:1:20:20:10000"/>
  <row id="2" Tag="3" caption_title="Sheep" prog_type1="COLLECT" prog_arg1="2" Guide="7:2" Transmit="3:2|1:101"
       complete_trigger="ZhenZhang"/>
  <row id="3" Tag="3" caption_title="Letter" prog_type1="TRIGGER" Guide="6:0" complete_trigger="ZhenZhang"/>
  <row id="4" Tag="12" caption_title="Treasure" prog_type1="COLLECT" Guide="7:4"/>
  <row id="5" Tag="20" caption_title="Stones" prog_type1="COLLECT" Guide="7:11:12"/>
  <row id="11" Tag="11" caption_title="Camp A" prog_type1="KILL" prog_id1="Boar" prog_arg1="2" Guide="7:21"/>
  <row id="12" Tag="11" caption_title="Camp B" prog_type1="KILL" prog_id1="Slime" prog_arg1="2"/>
  <row id="13" Tag="11" caption_title="Camp C" prog_type1="KILL" prog_id1="Slime" prog_arg1="2"/></idspace>)";

struct Journal : Zone {
  Journal() {
    PrepareScreens();
    Table(Quests);
    MapManager::zoneName = "Field";
  }
  // The tag is looked up in the table that is loaded at the time of the call, so the message
  // agrees with its row. Count and completion are independent: State(1, 3) has all three kills and
  // still isn't complete.
  static PKS_ZC_QUEST State(int id, int count = 0, bool complete = false) {
    return {.quest_id = id,
            .complete_count = count,
            .is_complete = complete,
            .Tag = DataListManager::inst.GetData("Quest", id).GetInt("Tag")};
  }
  // Puts the player on the way to one quest. questDic is emptied first, so At(id) finds the record
  // that this list has brought, even on a second call in the same world. OnPressDo then acts on
  // the chosen quest, which may mean a walk, a teleport or handing it in.
  void Follow(int id, bool complete = false) {
    QuestManager::questDic = {};
    Receive(PKS_ZC_QUEST_LIST{.MainList = {State(id, 0, complete)}});
    PLAYER::SetOutFor(QuestManager::questDic.At(id));
    PLAYER::OnPressDo();
  }
};

std::vector<int> Ids(const OrderedMap<int, Shared<Quest>>& quests) {
  std::vector<int> ids;
  for (auto& [id, quest] : quests) ids.push_back(id);
  return ids;
}

}  // namespace

TEST(Quests, ComeInTheOrderInWhichTheyAreShown) {
  Journal world;
  // Branch quests are sent as 3, 2 and expected as 2, 3, so the order of arrival doesn't count.
  // The treasure and the acquisition task are placed between the main quest and the branches.
  world.Receive(
      PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1)},
                        .BranchList = {Journal::State(3), Journal::State(2)},
                        .CampDailyList = {Journal::State(11), Journal::State(12, 2, true), Journal::State(99)},
                        .AcquisitionTask = Journal::State(5),
                        .Treasure = Journal::State(4)});
  EXPECT_EQ(Ids(QuestManager::questDic), (std::vector{1, 4, 5, 2, 3}));
  EXPECT_EQ(Ids(QuestManager::campDailyDic), (std::vector{12, 11}));  // complete ones first; no row, no quest
  EXPECT_EQ(QuestManager::curMainQuest->ID, 1);
  EXPECT_EQ(QuestManager::campBuildQuest->ID, 5);
  EXPECT_TRUE(QuestManager::RedDot());
  EXPECT_EQ(QuestManager::curMainQuest->RewardList[1]->Num, "20");

  // An update changes what is held and doesn't replace it: quests it doesn't mention stay. One
  // RemoveList serves both maps, and with 12 the one complete quest goes, which puts out the red
  // dot.
  world.Receive(PKS_ZC_UPDATE_QUESTS{.UpdateList = {}, .RemoveList = {Journal::State(2), Journal::State(12)}});
  EXPECT_EQ(Ids(QuestManager::questDic), (std::vector{1, 4, 5, 3}));
  EXPECT_FALSE(QuestManager::RedDot());
}

TEST(Quests, DailyOnesPayByTheirStars) {
  Journal world;
  auto msg = Journal::State(11);
  msg.Daily = PKS_ZC_QUEST_DAILY{.Stars = 4,
                                 .RewardType1 = 1,
                                 .RewardValue1 = 70,
                                 .RewardType2 = 3,
                                 .RewardValue2 = 80,
                                 .RewardType3 = 38,
                                 .RewardValue3 = 9};
  world.Receive(msg);
  auto quest = QuestManager::campDailyDic.At(11);
  EXPECT_EQ(quest->StarCount, 4);
  ASSERT_EQ(quest->RewardList.Count(), 3);
  EXPECT_EQ(quest->RewardList[2]->Num, "9");
}

TEST(Quests, TakingTwoRewardsInARowStartsNoBounty) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{
      .CampDailyList = {Journal::State(11, 2, true), Journal::State(12, 2, true), Journal::State(13)}});
  UI::GetPanel<Panel_QuestDetail>()->SetTabIndex(Panel_QuestDetail::CampQuests);
  auto board = world.Open<Panel_QuestDetail>();
  world.Run(1);
  const auto rows = board->object->AllBelow<ListItem_Quest2>();
  ASSERT_EQ(rows.size(), 3u);
  // The place is noted while 12 stands second. Once 11 is handed in, the rows move up and the same
  // spot belongs to 13, which isn't complete: a tap there would set out for it and close the
  // board.
  const Vector2 second = Part(rows[1]->object)["Sprite_Finish"].Pixel();
  Part(rows[0]->object)["Sprite_Finish"].TapOn();
  world.Receive(PKS_ZC_INTERACTION_UIOPEN{.id = 11});
  world.TapAt(second, 0.4f);
  EXPECT_TRUE(board->IsVisible());
  world.Run(1);
  world.TapAt(second, 0.4f);
  EXPECT_FALSE(board->IsVisible()) << "by now it was seen, and is meant";
}

TEST(Quests, TappingOnAfterTheLastFreeStarsPaysNothing) {
  Journal world;
  auto& coins = PLAYER::CurrentActorInfo()->currencies;
  coins.Set(CurrenciesType::CampDailyQuestRefreshFreq, 1);
  coins.Set(CurrenciesType::Diamond, 100);
  world.Receive(PKS_ZC_QUEST_LIST{.CampDailyList = {Journal::State(11), Journal::State(12)}});
  UI::GetPanel<Panel_QuestDetail>()->SetTabIndex(Panel_QuestDetail::CampQuests);
  auto board = world.Open<Panel_QuestDetail>();
  const auto draws = [&](float pause, std::size_t bounty = 0) {
    world.Run(pause);
    Part(board->object->AllBelow<ListItem_Quest2>()[bounty]->object)["Sprite_Refresh"].TapOn();
    if (!world.Sent<PKS_CZ_REFRESH_DAILY_QUEST_STARS>()) return false;
    coins.Set(CurrenciesType::CampDailyQuestRefreshFreq, 0);
    world.Receive(Journal::State(11));
    return true;
  };
  EXPECT_TRUE(draws(1.1f));
  // The first draw has used up the free one, so the same button now costs diamonds. Taps within
  // about a second of that change are dropped, on the other row too, so that a hasty finger pays
  // nothing.
  EXPECT_FALSE(draws(0.3f, 1) || draws(0.3f) || draws(0.4f));
  EXPECT_TRUE(draws(1.1f)) << "it has looked";
  // Half a second is enough here: the draw before this one was paid for as well, so the price
  // hasn't changed under the finger.
  EXPECT_TRUE(draws(0.5f));
}

TEST(Quests, SettingOutForABountyClosesTheBoard) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.CampDailyList = {Journal::State(11)}});
  const auto activities = world.Open<Panel_EnterWorldMap>();
  Panel_QuestDetail::ShowQueslPanel();
  world.Run(1);
  auto board = UI::GetPanel<Panel_QuestDetail>();
  Part(board->object->AllBelow<ListItem_Quest2>().front()->object)["Sprite_Func"].TapOn();
  EXPECT_FALSE(board->IsVisible() || activities->IsVisible());
}

TEST(Quests, BountiesOpenByLevelNotByStory) {
  Zone world;
  QuestManager::UpdateQuest({.quest_id = 1013, .Tag = QuestTag::Main});
  for (const int level : {19, 20}) {
    world[Zone::Me].Info->level = level;
    EXPECT_EQ(QuestManager::IsCampDailyQuestOpen(), level == 20) << level;
  }
}

TEST(Quests, LeadToTheirPlaces) {
  // An open quest leads to its goal, a complete one to its complete_trigger: quest 1 goes to
  // FieldSlime1 and later to ZhenZhang. Quest 3 leads to its person even while it is open. kind
  // must match the target: 1 for the person, 2 for the slime, 3 for the sheep.
  struct {
    int quest;
    bool complete;
    const char* target;
    int kind;
  } cases[] = {
      {1, false, "FieldSlime1", 2}, {1, true, "ZhenZhang", 1}, {2, false, "LostSheep", 3}, {3, false, "ZhenZhang", 1}};
  Journal world;
  for (auto& c : cases) {
    world.Follow(c.quest, c.complete);
    // Sent takes the request out of what was sent, so the next case doesn't see it again and a
    // repeated call asks about a further one.
    auto way = world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>();
    ASSERT_TRUE(way) << c.quest;
    EXPECT_EQ(way->targetType, c.kind) << c.quest;
    EXPECT_EQ(way->targetName, c.target);
  }
  world.Follow(2, true);  // the mayor stands in another zone: a teleport comes first
  // Quest 1 ends with the same person and is walked. Quest 2 has a Transmit in its row, and the
  // teleport request goes out in place of the walk.
  EXPECT_FALSE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>());
  EXPECT_TRUE(world.Sent<PKS_CZ_QUEST_PLAY_WRAP>());
  // Row 4 names nobody to hand it in to, so pressing sends the completion straight away.
  world.Follow(4, true);
  EXPECT_EQ(world.Sent<PKS_CZ_QUEST_COMPLETE>()->quest_id, 4);
}

TEST(Quests, GoOnByThemselvesUntilThePlayerTakesOver) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1)}});
  auto quest = QuestManager::curMainQuest;
  PLAYER::LetQuestsLead(true);
  world.Receive(Journal::State(1, 1));  // one slime more: it is hunting already
  world.Run(0.7f);
  EXPECT_EQ(PLAYER::curQuestInfo, nullptr);
  world.Receive(Journal::State(1, 3, true));
  world.Run(0.7f);
  EXPECT_EQ(PLAYER::curQuestInfo, quest);
  EXPECT_EQ(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()->targetName, "ZhenZhang");

  world.Receive(Journal::State(1, 3, true));
  // The news above is still waiting when this list puts a new record in place of the old one. The
  // player must set out with the new record, so the check compares with curMainQuest and not with
  // the quest kept earlier.
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1, 3, true)}});  // a new zone brings new records
  world.Run(0.7f);
  EXPECT_EQ(PLAYER::curQuestInfo, QuestManager::curMainQuest);
  EXPECT_TRUE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>());

  // News that comes while one of these windows is open is held back, not lost. Two seconds bring
  // no walk, but after closing a tenth of a second is enough, since the usual delay has run out by
  // then.
  for (const char* read : {"Panel_QuestDetail", "Panel_StrongerDetail", "Panel_EquipForge", "Panel_GetMaterial"}) {
    auto window = UI::MadePanel(read);
    window->SetVisible(true);
    world.Receive(Journal::State(1, 3, true));
    world.Run(2);
    EXPECT_FALSE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << read;
    window->SetVisible(false);
    world.Run(0.1f);
    EXPECT_TRUE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << read;
  }

  BattleAssistManager::Enable = true;
  // A running assist state holds the quests back too. State and Enable are static and are put back
  // by hand, or the steps below would find the assist still at work.
  BattleAssistManager::Start(BattleAssistManager::State::Crystal, [] {});
  world.Receive(Journal::State(1, 3, true));
  world.Run(0.7f);
  EXPECT_FALSE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) << "it is led from one thing to the next";
  BattleAssistManager::SetCurState(BattleAssistManager::State::None);
  BattleAssistManager::Enable = false;

  PLAYER::LetQuestsLead(false);
  world.Receive(Journal::State(1, 3, true));
  world.Run(0.7f);
  EXPECT_FALSE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>());

  world.Receive(PKS_ZC_INTERACTION_UIOPEN{.id = 1, .RewardIds = {3}, .RewardNums = {50}});
  EXPECT_FALSE(QuestManager::ExistQuest(1));
  EXPECT_TRUE(UI::IsPanelVisible<Panel_TreasureReward>());
  world.Run(6);  // closes by itself
  EXPECT_FALSE(UI::IsPanelVisible<Panel_TreasureReward>());
  EXPECT_FALSE(QuestManager::isTreasureComplete);
}

TEST(Quests, LetThePlayerChooseAnother) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1)}, .BranchList = {Journal::State(3)}});
  const auto other = QuestManager::questDic.At(3);
  // The completed quest 1 is still waiting to lead, at once or 0.3 seconds after its news. The
  // player's own choice must outlast it, which the full second afterwards shows.
  for (const float later : {0.f, 0.3f}) {
    PLAYER::LetQuestsLead(world[Zone::Me].IsCollecting = true);
    world.Receive(Journal::State(1, 3, true));
    world.Run(later);
    PLAYER::FollowQuest(other);
    world.Run(1);
    EXPECT_EQ(PLAYER::curQuestInfo, other) << later;
    EXPECT_FALSE(world[Zone::Me].IsCollecting) << "it would lead back";
  }
}

// Acts out one thing the player may do, chosen by its words. A wish that matches none of them does
// nothing: the case called nothing relies on this, and a misspelt wish would pass for it.
static void Wish(Journal& world, std::string_view wish) {
  constexpr int Mayor = 20;
  if (wish == "a mount") world.Receive(PKS_ZC_CHARACTER_INFO{.uid = Zone::Me, .id = Zone::Me, .jobID = "QiShi"});
  if (wish == "another quest") {
    world.Receive(Journal::State(3));
    PLAYER::FollowQuest(QuestManager::questDic.At(3));
  }
  if (wish == "the ground") NormalTouchEvent({0.1f, 0, 0});
  if (wish == "somebody") {
    world.Receive(PKS_ZC_NPC_INFO{.instance_id = Mayor, .npcName = "ZhenZhang", .x = 1, .y = 0});
    world.Frame(2);
    PLAYER::SetInput(&world[Mayor], {}, false, true);
    ProcessInput();
    world.Walk(Zone::Me, {}, {99, 0}, 3);  // as the server leads it there
  }
  if (wish == "the stick") {
    auto place = Object::Make("VirtualJoystick");
    auto stick = Object::Make("ActorJoystick", place)->Add<engine::Joystick>();
    auto thumb = place->Add<PlayerJoystick>();
    PLAYER::EnableJoystick();
    stick->axis = {1, 0};
    thumb->JoystickStart(*stick);
    thumb->JoystickMove(*stick);
    PLAYER::DisableJoystick(false);
  }
}
// After the wish: the news may have been there already, or comes later.
static bool IsLedOn(const PKS_ZC_QUEST& news, std::string_view wish, bool isThere) {
  Journal world;
  world.Follow(news.quest_id);
  world.Frame(2);
  if (isThere) world.Receive(news);
  Wish(world, wish);
  // These frames let the requests caused by Follow and by the wish go out, and the loop then takes
  // them away. News that came before the wish is still waiting at this point, so a walk asked for
  // in the next second is due to the news.
  world.Frame(2);
  while (world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>()) continue;
  if (!isThere) world.Receive(news);
  world.Run(1);
  return world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>().has_value();
}
TEST(Quests, DontCallBackAPlayerBusyWithSomethingElse) {
  const PKS_ZC_QUEST aSheep = Journal::State(2, 1), lastSlime = Journal::State(1, 3, true);
  // byNewsThatWaits is the answer when the news came before the wish, byLaterNews when it came
  // after. A mount isn't other business and leaves both true. The stick cancels a waiting
  // lastSlime, while a later one leads on. With aSheep, which is one of two and completes nothing,
  // the stick ends the leading either way.
  const struct {
    const char* wish;
    PKS_ZC_QUEST news;
    bool byNewsThatWaits, byLaterNews;
  } cases[] = {
      {"nothing", aSheep, true, true},       {"a mount", aSheep, true, true},
      {"the stick", aSheep, false, false},   {"the ground", aSheep, false, false},
      {"somebody", aSheep, false, false},    {"another quest", aSheep, false, false},
      {"the stick", lastSlime, false, true},  // a fight may be won by hand
      {"somebody", lastSlime, false, false}, {"another quest", lastSlime, false, false},
  };
  for (auto& c : cases) {
    EXPECT_EQ(IsLedOn(c.news, c.wish, true), c.byNewsThatWaits) << c.wish << c.news.quest_id;
    EXPECT_EQ(IsLedOn(c.news, c.wish, false), c.byLaterNews) << c.wish << c.news.quest_id;
  }
}
TEST(Quests, GoOnWhenAMountEndsTheGathering) {
  Journal world;
  world.Follow(2);
  EXPECT_TRUE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>());
  // The gathering is set by hand after the request for the first walk has been taken. The mount
  // ends it, and the player must be sent to the sheep again although no news of the quest has
  // come.
  world[Zone::Me].IsCollecting = true;
  Wish(world, "a mount");
  world.Run(1);
  EXPECT_TRUE(world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>());
}

TEST(Quests, GoOnAsSoonAsTheLastOneIsHandedIn) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1, 3, true)}});
  const auto leadsOn = [&](int quest) {
    PLAYER::LetQuestsLead(true);
    world.Receive(Journal::State(quest, 3, true));
    world.Run(0.7f);
    return world.Sent<PKS_CZ_CHARACTER_AUTOPATHFINDING>().has_value();
  };
  // From this request until the server's answer, quest 1 counts as handed in, and further complete
  // records of it lead nowhere. The UIOPEN with its id ends this, so a quest with the same id can
  // lead again.
  NET::GAME_REQ::QuestComplete(1);
  EXPECT_FALSE(leadsOn(1)) << "its person has it already";
  EXPECT_TRUE(leadsOn(3)) << "that is another one";
  world.Receive(PKS_ZC_INTERACTION_UIOPEN{.id = 1});
  EXPECT_TRUE(leadsOn(1)) << "it has come again";
}

TEST(Quests, SomePeopleAndThingsAppearOnlyForQuests) {
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1), Journal::State(2, 2, true)},
                                  .AcquisitionTask = Journal::State(5, 1, true)});
  // Without quests the actor is shown. Otherwise one held quest is enough: {3, 1} is shown
  // although 3 isn't held. Goods vanish when a quest of theirs is complete, so {2} and {1, 2} hide
  // them, while a person with {2} stays. Quest 5, the acquisition task, is complete too and yet
  // keeps its goods.
  struct {
    List<int> quests;
    bool goods, shown;
  } cases[] = {{{}, false, true},  {{3}, false, false}, {{3, 1}, false, true}, {{2}, false, true},
               {{2}, true, false}, {{1}, true, true},   {{5}, true, true},     {{1, 2}, true, false}};
  for (auto& c : cases) {
    Actor_Info info;
    info.questList = c.quests;
    info.IsGoods = c.goods;
    EXPECT_EQ(QuestManager::IsContainsNPCQuest(info), c.shown) << c.quests.Count() << c.goods;
  }
}

TEST(Quests, TheJournalTellsTheirStories) {
  Journal world;
  world.Receive(
      PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1, 2), Journal::State(3)}, .CampDailyList = {Journal::State(11)}});
  auto journal = world.Open<Panel_QuestDetail>();
  EXPECT_EQ(journal["Label_Title"].Text(), "Slimes");
  EXPECT_EQ(journal["Label_Content"].Text(), "Slay (2/3)");
  EXPECT_EQ(journal["Label_Gold"].Text(), "20");
  Part(journal["quest1/ScrollView/Grid"].object->Child(1)).Click("Sprite_Bg");
  world.Receive(Journal::State(1, 3));
  world.Frame(2);
  EXPECT_EQ(journal["Label_Title"].Text(), "Letter") << "news of another one change nothing";
  Part(journal["quest1/ScrollView/Grid"].object->Child(0)).Click("Sprite_Bg");
  // The count goes from 3 back to 1: the page shows what the last message says about the quest
  // that is open.
  world.Receive(Journal::State(1, 1));
  world.Frame(2);
  EXPECT_EQ(journal["Label_Content"].Text(), "Slay (1/3)");
  journal["Tab2"].Click();
  world.Frame(2);
  ASSERT_EQ(journal["quest2/ScrollView/Grid"].object->ChildCount(), 1);
  journal["quest2/ScrollView/Grid"].Click("Sprite_Func");
  world.Frame();
  EXPECT_EQ(PLAYER::curQuestInfo->ID, 11);
  EXPECT_FALSE(journal->IsVisible());
}

TEST(Quests, APlayerShortOfDiamondsForStarsIsTold) {
  Journal world;
  world.Table(R"(<idspace id="ConstConfig"><row id="1" QuickDailyQuestRefreshCost="100"/></idspace>)");
  world.Table(R"(<idspace id="Limit"><row id="125"/></idspace>)");
  auto bounty = Journal::State(11);
  bounty.Daily = PKS_ZC_QUEST_DAILY{.Stars = 2};
  world.Receive(bounty);
  auto journal = world.Open<Panel_QuestDetail>();
  journal["Tab2"].Click();
  world.Frame(2);
  journal["quest2/ScrollView/Grid"].Click("Sprite_StarDiamond");
  world.Run(0.3f);
  // After Yes the request goes out and the notice appears as well. The test loads no wording for
  // NOTENOUGH_DIAMOND and expects the label to show the key itself.
  world.ui["Panel_MessageBoxInfo1(Clone)"].Click("Button_Yes");
  EXPECT_TRUE(world.Sent<PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS>());
  EXPECT_EQ(world.ui["Panel_MessageBox(Clone)"]["Label_Message"].Text(), "NOTENOUGH_DIAMOND");
}

TEST(Quests, SomeHaveToBeDoneInTime) {
  Journal world;
  world.Table(R"(<idspace id="Quest"><row id="1" caption_title="Hurry" time_limit="60" exp="5" gold="6"/></idspace>)");
  auto row = UI::CreateListItem<ListItem_Quest>(UI::GetRoot(), {});
  Part part(row->object);
  row->Bind({.quest_id = 1});
  world.Run(20.5f);
  // After 20.5 of 60 seconds, 39.5 are left and 39 is shown: the fraction is cut off, not rounded.
  // The text says how many seconds remain.
  EXPECT_EQ(part["Group_LeftTime/Label"].Text(), "剩余时间为: 39 秒");
  EXPECT_FALSE(part["Button_Complete"].Shown());
  row->Bind({.quest_id = 1, .is_complete = true});
  world.Frame(2);
  EXPECT_FALSE(part["Group_LeftTime"].Shown());
  part.Click("Button_Complete");
  EXPECT_EQ(world.Sent<PKS_CZ_QUEST_COMPLETE>()->quest_id, 1);
}

TEST(Treasure, IsGuardedNowAndThen) {
  Journal world;
  MapManager::zoneID = 2;
  world.Receive(PKS_ZC_USE_TREASURE{.ZoneId = 2, .PosX = 3, .PosY = 0, .ItemId = 77});
  EXPECT_TRUE(QuestManager::FindTreasureState);
  EXPECT_TRUE(PLAYER::SearchTreasure);
  // Ending the search asks the server for an event. The request carries the 77 of the map, which
  // has to be kept from the message that began the search.
  QuestManager::FindTreasureFinish();
  EXPECT_EQ(world.Sent<PKS_CZ_TREASURE_RANDOM_EVENT>()->ItemId, 77);

  world.Receive(PKS_ZC_TREASURE_KILL_MONSTER{.MonsterId = 5001, .MonsterNum = 2, .EventId = 2});
  // One call stands for one fallen guard. Of the two, the first brings no request; the second
  // reports event 2 and sets the monster's id back to -1.
  QuestManager::CheckTreasureType3Finish();
  EXPECT_FALSE(world.Sent<PKS_CZ_TREASURE_KILL_MONSTER>());
  QuestManager::CheckTreasureType3Finish();
  EXPECT_EQ(world.Sent<PKS_CZ_TREASURE_KILL_MONSTER>()->EventId, 2);
  EXPECT_EQ(QuestManager::TreasureMonsterID, -1);
}

TEST(Treasure, FollowingTheNextMapEndsTheDigging) {
  Journal world;
  MapManager::zoneID = 2;
  QuestManager::IsTreasuring = true;
  world.Receive(PKS_ZC_USE_TREASURE{.ZoneId = 2, .PosX = 3, .PosY = 0, .ItemId = 77});
  EXPECT_FALSE(QuestManager::IsTreasuring);
  EXPECT_TRUE(QuestManager::FindTreasureState);
}

TEST(Treasure, IsNotSoughtIfThePlayerHasSetOutElsewhere) {
  Journal world;
  Share::CardInfo map;
  map.Type = Share::Consumable;
  map.ItemType = 6;
  MapManager::zoneID = 2;
  // The round that sets out comes first, so FindTreasureState is still false when the second round
  // checks that it turns true. Reading the map again makes the answer count, in spite of the
  // journey begun before.
  for (const bool setsOut : {true, false}) {
    ReadTreasureMap(map);
    if (setsOut) MapManager::BeginJourney();
    world.Receive(PKS_ZC_USE_TREASURE{.ZoneId = 2, .PosX = 3, .PosY = 0, .ItemId = 77});
    EXPECT_EQ(QuestManager::FindTreasureState, !setsOut);
  }
}

// The hero runs when it reads the map, and stops to leave for the treasure's zone.
TEST(Treasure, IsDugForOnlyInItsOwnZone) {
  Journal world;
  MapManager::zoneID = 2;
  for (const int zone : {3, 2}) {
    // The hero has to be moving, so that OnMoveEnd has a move to end. In zone 2 the stop turns the
    // search into digging. For zone 3 it must not, and the search stays open for the journey.
    PLAYER::CurrentActor()->ChangeState(CharacterState::RUN, true);
    world.Frame();
    world.Receive(PKS_ZC_USE_TREASURE{.ZoneId = zone, .PosX = 3, .PosY = 0, .ItemId = 77});
    PLAYER::CurrentActor()->OnMoveEnd();
    EXPECT_EQ(QuestManager::IsTreasuring, zone == 2);
    EXPECT_EQ(QuestManager::FindTreasureState, zone == 3);
  }
}

TEST(Treasure, LiesOnlyOnItsOwnMap) {
  Journal world;
  for (const int arrivesOn : {3, 4}) {
    MapManager::zoneID = 2;
    world.Receive(PKS_ZC_USE_TREASURE{.ZoneId = 3, .PosX = 3, .PosY = 0, .ItemId = 77});
    PLAYER::IsInDungeon = true;
    PLAYER::DungeonModeInfo = PLAYER::DungeonMode::Dungeon;
    // The journey begins after the server's answer here, so it doesn't cancel the search. Arriving
    // in the dungeon must neither start the search nor give it up, because the arrival on map 3
    // has to find it still open.
    MapManager::BeginJourney();
    ArrivalDone::Treasure();  // the team has called meanwhile
    world.Run(1);
    EXPECT_FALSE(PLAYER::SearchTreasure);
    PLAYER::IsInDungeon = false;
    PLAYER::DungeonModeInfo = PLAYER::DungeonMode::None;
    MapManager::zoneID = arrivesOn;
    ArrivalDone::Treasure();
    world.Run(1);
    EXPECT_EQ(bool(PLAYER::SearchTreasure), arrivesOn == 3);
    // On map 4 the search is dropped altogether and not kept for a later arrival on map 3.
    EXPECT_EQ(QuestManager::FindTreasureState, arrivesOn == 3);
    if (PLAYER::SearchTreasure) Destroy(PLAYER::SearchTreasure.Get());
  }
}

TEST(Treasure, TheRewardScreenHoldsQuestsBackEveryTime) {
  Journal world;
  for (int time : {1, 2}) {
    world.Receive(PKS_ZC_INTERACTION_UIOPEN{.id = 4, .RewardIds = {3}, .RewardNums = {10}});
    EXPECT_TRUE(QuestManager::isTreasureComplete) << time;
    UI::HidePanel<Panel_TreasureReward>();
    EXPECT_FALSE(QuestManager::isTreasureComplete) << time;
  }
}

TEST(Treasure, TheNextMapIsUsedOnlyWhenThePlayerIsIdle) {
  constexpr int Map = 31301;
  // Three ways to spend the time after the reward: doing nothing, following a quest, moving the
  // stick. Two maps are in the bag, so a next one is there to be used.
  const std::function<void(Journal&)> plans[] = {
      [](Journal&) {}, [](Journal& world) { world.Follow(1); },
      [](Journal&) {
        Object::Make("ActorJoystick", Object::Make("VirtualJoystick"))->Add<engine::Joystick>();
        PLAYER::EnableJoystick();
        PLAYER::JoystickTouchMoved = true;
      }};
  for (const auto& plan : plans) {
    const auto number = &plan - plans;
    Journal world;
    PLAYER::AddCard({.uid = 5, .type_id = Map, .equip_index = -1, .pileNum = 2});
    world.Receive(PKS_ZC_TREASURE_EVENT_REWRD{.Type = 1, .Ids = {3}, .Nums = {10}});
    world.Run(1);
    plan(world);
    world.Run(1);
    // The stick is let go before the last seven seconds, and having been moved must still count.
    if (PLAYER::UsingJoystick()) PLAYER::DisableJoystick(false);
    world.Run(7);
    EXPECT_FALSE(UI::IsPanelVisible<Panel_TreasureReward>()) << number;
    EXPECT_EQ(bool(world.Sent<PKS_CZ_ITEM_USE>()), number == 0) << number;
  }
}

static int steps = 0;
TEST(BattleAssist, RepeatsItsStepOnTheMapsOfTheCamps) {
  using Assist = BattleAssistManager;
  Journal world;
  world.Receive(PKS_ZC_QUEST_LIST{.MainList = {Journal::State(1)}});
  auto news = [&] {
    steps = 0;
    world.Receive(Journal::State(1, 1));
    return steps;
  };
  Assist::SetEnable(501);
  Assist::Start(Assist::State::Crystal, [] { ++steps; });
  EXPECT_EQ(news(), 1);
  Assist::SetEnable(1);
  EXPECT_EQ(news(), 0);
  Assist::SetCurState(Assist::State::None);  // counts on those maps alone
  // None was set while on map 1, where it has no effect, so the step is still in place on map 502
  // and runs once more. Set there, None does end it.
  Assist::SetEnable(502);
  EXPECT_EQ(news(), 1);
  Assist::SetCurState(Assist::State::None);
  EXPECT_EQ(news(), 0);
}
