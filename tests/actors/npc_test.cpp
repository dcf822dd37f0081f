/*
 * Plays the messages a server sends when somebody in a town is spoken to, and checks the talk
 * panel, the lists and the requests that come of them. Town builds on Zone: it puts a mayor, a
 * smith and a mushroom in place, Lines and MainQuest load the tables a talk reads, and Says
 * delivers the message and lets a frame pass. Tables and quests have to be set up before the
 * message that uses them. Quests, guides and the player's state are globals, which the tests set
 * directly. Sent hands over a request and takes it away, so that a second call tells whether
 * another one went out.
 */
#include "actors/npc/interaction.h"
#include "actors/npc/panel_collection.h"
#include "actors/npc/panel_interaction_info.h"
#include "actors/npc/panel_interaction_warp_list.h"
#include "actors/npc/panel_npc_history.h"
#include "actors/own_way.h"
#include "actors/zone.h"
#include "app/zone_touch.h"
#include "base/random.h"
#include "config/text.h"
#include "engine/controls/slider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "net/messages/dungeons.h"
#include "net/messages/quests.h"
#include "net/requests/world.h"
#include "player/currencies.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "ui/panel_stack.h"

namespace {

// A town with some people in it.
struct Town : Zone {
  // Ids of actors in the zone, not rows of a table. Tests that need further people take 52 and 53,
  // which are free here.
  static constexpr int Mayor = 50, Smith = 51, Mushroom = 60;

  Town() {
    PrepareScreens();
    MapManager::m_ZoneData = DataListManager::inst.GetData("Zone", 1);
    Person(Mayor, "ZhenZhang");
    Person(Smith, "TieJiang");
    Receive(PKS_ZC_NPC_INFOList{.goods_list = {{.InstanceId = Mushroom, .Name = "GlowMushroom", .X = 1, .Y = 2}}});
    // Actors come to life in a frame after their message, not on its arrival. Without these frames
    // a talk would begin before the mayor is there.
    Frame(3);
  }
  void Person(int id, const std::string& name) {
    Receive(PKS_ZC_NPC_INFO{.instance_id = id, .npcName = name, .x = 1, .y = 1, .angle = 180});
  }
  // The number comes before the text here, unlike in the message itself. What it means depends on
  // the message: the line to begin with for NPC_QuestInfo, the skill for Collect.
  void Says(int who, const std::string& message, int number = 0, const std::string& text = "", float fraction = 0) {
    Receive(PKS_ZC_INTERACTION{
        .sender_instance_id = who, .message = message, .argString = text, .argInt = number, .argFloat = fraction});
    Frame();
  }
  // The main quest, to be handed in to the mayor.
  Shared<Quest> MainQuest(bool complete, const std::string& guide = "") {
    // The quest is handed in to whoever has complete_trigger as npcName, so it must be the name
    // the constructor gives the mayor. The guide text goes into the attribute as it is and must
    // hold no quotes.
    Table(R"(<idspace id="Quest"><row id="100" complete_trigger="ZhenZhang" dialog_complete="1" Guide=")" + guide +
          R"(" caption_title="First steps"/></idspace>)");
    auto quest = base::Make<Quest>();
    quest->ID = 100;
    quest->data = DataListManager::inst.GetData("Quest", 100);
    quest->IsComplete = complete;
    // One reward, so a RewardGrid with one entry shows this quest and one with two entries
    // another.
    quest->RewardList.push_back(PLAYER::ParseReward("3:1:200:200:10000"));
    return QuestManager::curMainQuest = quest;
  }
  // Lines 1, 2, … one after the other.
  void Lines(std::initializer_list<const char*> lines) {
    std::string rows;
    int id = 1;
    for (auto line : lines) {
      // The last line gets next_id 0, which ends the talk. Three lines thus become 1→2, 2→3 and
      // 3→0. The texts are put into the XML unescaped.
      bool last = id == static_cast<int>(lines.size());
      rows += "<row id=\"" + std::to_string(id) + "\" next_id=\"" + std::to_string(last ? 0 : id + 1) +
              "\" npc_pos=\"1\" msg_chs=\"" + line + "\"/>";
      ++id;
    }
    Table("<idspace id=\"TextEmotion\">" + rows + "</idspace>");
  }
  Part Talk() { return ui["Panel_Interaction_Info(Clone)"]; }
  std::string Line() { return Talk()["Label_InfoLeft"].Text(); }
  // A touch on a line that is still being typed shows the whole of it; the next touch goes on. A
  // freshly typed line therefore takes two.
  void Touch() {
    Talk().Click("Sprite_Mask");
    Frame();
  }
  bool Talking() { return UI::IsPanelVisible<Panel_Interaction_Info>(); }
};

}  // namespace

// --- talks

TEST(Npc, TypesALineAndShowsItAllAtATouch) {
  Town town;
  town.Lines({"Welcome!"});
  town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  ASSERT_TRUE(town.Talking());
  town.Run(0.3f);
  EXPECT_TRUE(std::string("Welcome!").starts_with(town.Line()));
  // "Welcome!" has 8 characters, so fewer mean that it is still being typed after 0.3 seconds.
  EXPECT_LT(town.Line().size(), 8u);
  town.Touch();
  EXPECT_EQ(town.Line(), "Welcome!");
  // The line is complete and has no next one, so this touch closes the panel.
  town.Touch();
  EXPECT_FALSE(town.Talking());
}

// A talk that comes in during a guide step is held back, not dropped. When the guide is gone it
// opens, unless the guide left another panel open, here the history: then the player was led
// elsewhere and the talk stays away. Both kinds of message have to follow this.
TEST(Npc, WaitsUntilAGuideHasPointedItsWay) {
  Town town;
  town.Lines({"Welcome!"});
  auto history = UI::GetPanel<Panel_NPCHistory>();
  town.MainQuest(true);
  for (const auto word : {"NPC_QuestInfo", "NPC_DungeonOpen"})
    for (const bool ledElsewhere : {true, false}) {
      GuideManager::CurGuideInfo = Make<GuideInfo>();
      GuideManager::CurGuideInfo->CurStep.Start = 1;
      town.Says(Town::Mayor, word, 1, "100");
      town.Run(0.3f);
      EXPECT_FALSE(town.Talking()) << word;
      history->SetVisible(ledElsewhere);
      GuideManager::CurGuideInfo = nullptr;
      town.Run(0.3f);
      EXPECT_EQ(town.Talking(), !ledElsewhere) << word;
      // The round before ended with an open talk, and the next word begins by expecting none.
      UI::HidePanel<Panel_Interaction_Info>();
    }
}

// Else the next zone would send the player back.
TEST(Npc, EndsTheWayThatLedThere) {
  Town town;
  // The mayor speaks both times. A way to his own npcName has reached its goal and ends; one to
  // the smith is none of his business and goes on.
  for (const auto& [target, goesOn] : {std::pair("ZhenZhang", false), {"TieJiang", true}}) {
    NET::GAME_REQ::Request_AutoPathFinding(target, PathTarget::Npc);
    town.Says(Town::Mayor, "QuestInfo");
    EXPECT_EQ(PLAYER::isAutoPathfinding, goesOn) << target;
  }
}

TEST(Npc, TheLastLineOfATalkOnlyShowsWithAReward) {
  for (bool reward : {false, true}) {
    Town town;
    town.Lines({"One", "Two", "Thanks"});
    if (reward) town.MainQuest(true);
    town.Says(Town::Mayor, "NPC_QuestInfo", 1);
    town.Touch();  // all of the first …
    town.Touch();  // … and on
    town.Touch();
    EXPECT_EQ(town.Line(), "Two");
    town.Touch();
    EXPECT_EQ(town.Talking(), reward);
    if (!reward) continue;
    // Far too short to type a line, as the first test shows, so the complete text proves that this
    // one isn't typed.
    town.Run(0.1f);
    EXPECT_EQ(town.Line(), "Thanks") << "at once";
    EXPECT_EQ(town.Talk()["RewardGrid"]->ChildCount(), 1);
    // One touch is enough here, because the line is already complete. It hands the quest in and
    // closes the panel.
    town.Touch();
    EXPECT_EQ(town.Sent<PKS_CZ_QUEST_COMPLETE>()->quest_id, 100);
    EXPECT_FALSE(town.Talking());
  }
}

TEST(Npc, AnErrandWaitingForBagSpaceBlocksNoOther) {
  constexpr int Errand = 300, Main = 100;
  Town town;
  town.Lines({"Thanks"});
  // With no room in the bag the errand's reward can't be taken, so the talk with the smith ends in
  // a question instead of a hand-in.
  town.Table(R"(<idspace id="ConstConfig"><row id="1" InitialBagLimit="0"/></idspace>)");
  town.Table(R"(<idspace id="Quest"><row id="100" complete_trigger="ZhenZhang" dialog_complete="1"/>
    <row id="300" Tag="3" complete_trigger="TieJiang" dialog_complete="1" Reward="31001:1:1:1:10000"/></idspace>)");
  const auto complete = [](int id) {
    auto quest = base::Make<Quest>();
    quest->ID = id;
    quest->data = DataListManager::inst.GetData("Quest", id);
    quest->IsComplete = true;
    return quest;
  };
  QuestManager::questDic.Set(Errand, complete(Errand));
  QuestManager::curMainQuest = complete(Main);
  town.Says(Town::Smith, "NPC_QuestInfo", 1);
  town.Touch();
  town.Run(0.5f);
  town.ui.Click("Button_Yes");  // to the bag
  // Going to the bag leaves the errand open: it stays in questDic, finished but not handed in.
  EXPECT_FALSE(town.Sent<PKS_CZ_QUEST_COMPLETE>());
  UI::CloseAllPanel(false);
  town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  town.Run(0.5f);
  town.Touch();
  // The id is what counts. If the waiting errand were still remembered as the one to hand in, this
  // would be 300 or nothing.
  EXPECT_EQ(town.Sent<PKS_CZ_QUEST_COMPLETE>()->quest_id, Main);
}

// The main quest may lead to the same person later on.
TEST(Npc, PromisesTheRewardOfTheErrandThatIsDone) {
  // Both quests name ZhenZhang as the person to hand them in to, but the main quest isn't
  // finished. The talk has to pick the errand by its being complete, not by the person alone.
  constexpr int Errand = 300;
  Town town;
  town.Lines({"Thanks"});
  town.MainQuest(false);
  town.Table(
      R"(<idspace id="Quest"><row id="300" Tag="3" complete_trigger="ZhenZhang" dialog_complete="1"/></idspace>)");
  auto errand = base::Make<Quest>();
  errand->ID = Errand;
  errand->data = DataListManager::inst.GetData("Quest", Errand);
  errand->IsComplete = true;
  for (auto reward : {"1:1:80:80:10000", "3:1:300:300:10000"})
    errand->RewardList.push_back(PLAYER::ParseReward(reward));
  QuestManager::questDic.Set(Errand, errand);
  town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  // The errand has two rewards and the main quest one, so the count tells whose are on show.
  EXPECT_EQ(town.Talk()["RewardGrid"]->ChildCount(), 2);
  town.Touch();
  EXPECT_EQ(town.Sent<PKS_CZ_QUEST_COMPLETE>()->quest_id, Errand);
}

// A quest leads to its person as soon as it has news, even in the middle of a talk.
TEST(Npc, GoesOnWhenAskedAgain) {
  Town town;
  town.Lines({"One", "Two", "Three"});
  // The second request for the same line must not start the talk anew. Of the three touches that
  // follow, the first completes "One", the second goes on and the third completes "Two".
  for (int asked = 0; asked < 2; ++asked) town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  for (int touch = 0; touch < 3; ++touch) town.Touch();
  EXPECT_EQ(town.Line(), "Two");
  town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  EXPECT_EQ(town.Line(), "Two");
  // A request for a line further on does move the talk. It is typed like any other, hence the
  // touch before the check.
  town.Says(Town::Mayor, "NPC_QuestInfo", 3);
  town.Touch();
  EXPECT_EQ(town.Line(), "Three");
}

TEST(Npc, ABrokenOffTalkLeavesNoRewardBehind) {
  Town town;
  town.Lines({"Thanks", "Welcome!"});
  town.MainQuest(true);
  town.Says(Town::Mayor, "NPC_QuestInfo", 1);
  // Held on to across the change of speaker, so that the check below is about this very entry and
  // not about whatever the grid holds later.
  const Part reward = town.Talk()["RewardGrid"]->Child(0);
  EXPECT_TRUE(reward.Shown());
  town.Says(Town::Smith, "NPC_QuestInfo", 2);
  EXPECT_FALSE(reward.Shown());
  town.Run(0.1f);
  // The reward line before it came up at once. That must not carry over to the smith's line, which
  // can't be complete after 0.1 seconds.
  EXPECT_NE(town.Line(), "Welcome!") << "it is typed, so that a touch shows all of it";
}

TEST(Npc, CanSpeakBeforeItAppears) {
  constexpr int Baker = 52, Nobody = 53;
  Town town;
  town.Lines({"Welcome!"});
  town.Person(Baker, "MianBaoS");
  // The baker's message has arrived, but no frame has passed since, so he isn't there when he is
  // made to speak. The second speaker never comes at all, and waiting for him must not cost the
  // baker his talk.
  for (const int who : {Baker, Nobody}) town.Says(who, "NPC_QuestInfo", 1);
  town.Run(0.5f);
  EXPECT_TRUE(town.Talking());
}

TEST(Npc, AnEmptyLineEndsTheTalkAtOnce) {
  Town town;
  // This test loads no line for the number, so there is nothing to say, and no empty panel may
  // stay open.
  town.Says(Town::Mayor, "NPC_QuestInfo", 123456);
  EXPECT_FALSE(town.Talking());
}

TEST(Npc, OffersServicesAndFights) {
  struct {
    const char *function, *fight;
    std::vector<std::string> buttons;
  } cases[] = {{"0", "0", {}}, {"1", "0", {"Btn2"}}, {"0", "1001", {"Btn3"}}, {"1", "1001", {"Btn1", "Btn2"}}};
  for (auto& c : cases) {
    Town town;
    // Rounds without a fight leave their talk open, as nobody touches it.
    UI::HidePanel<Panel_Interaction_Info>();
    town.Lines({"Hello"});
    town.Table(R"(<idspace id="NPC"><row id="1" name="TieJiang" NpcName="Smith" FunctionType=")" +
               std::string(c.function) + R"(" FightID=")" + c.fight + R"("/></idspace>)");
    town.Says(Town::Smith, "NPC_QuestInfo", 1);
    std::vector<std::string> shown;
    for (auto name : {"Btn1", "Btn2", "Btn3"})
      if (town.Talk()["Sprite_" + std::string(name)].Shown()) shown.push_back(name);
    EXPECT_EQ(shown, c.buttons) << c.function << " " << c.fight;
    if (std::string_view(c.fight) == "0") continue;
    // The first button in the list is the fight in both cases that get here: Btn3 when it stands
    // alone, Btn1 beside a service.
    town.Talk().Click("Sprite_" + c.buttons[0]);
    EXPECT_EQ(town.Sent<PKS_CZ_ENTER_DUNGEON>()->DungeonId, 1001);
    EXPECT_FALSE(town.Talking());
  }
}

TEST(Npc, AnUnfinishedQuestMayLeadToAFightWithItsGiver) {
  Town town;
  town.Lines({"Show me", "…"});
  town.MainQuest(false, "6:1003:1");
  town.Says(Town::Mayor, "NPC_QuestInfo", 999);
  ASSERT_TRUE(town.Talking());
  town.Touch();
  EXPECT_FALSE(town.Sent<PKS_CZ_QUEST_COMPLETE>());
  EXPECT_EQ(town.Sent<PKS_CZ_ENTER_DUNGEON>()->DungeonId, 1003);
}

// --- other answers

TEST(Npc, KeepersOfDungeonsAskForAQuest) {
  Town town;
  town.MainQuest(false);
  // The text names the quest the dungeon asks for. The player is on quest 100, so 101 is refused
  // and 100 let through.
  town.Says(Town::Mayor, "NPC_DungeonOpen", 1, "101", 1);
  EXPECT_FALSE(PLAYER::SendTriggerWrap);
  town.Says(Town::Mayor, "NPC_DungeonOpen", 1, "100", 1);
  EXPECT_TRUE(PLAYER::SendTriggerWrap);
  // No answer comes from the server in this test, so the flag has to fall by the passing of time.
  town.Run(4);
  EXPECT_FALSE(PLAYER::SendTriggerWrap) << "whatever comes of it, the player can walk again";
}

TEST(Npc, TappingAPersonOnTheRunStopsTheHeroOnTheServerToo) {
  Town town;
  Actor& me = town[Zone::Me];
  NET::GAME_REQ::ResetMovePoint();
  NET::GAME_REQ::Move({9, 0, 0});
  town.Run(0.5f);
  NET::GAME_REQ::Process(1);
  // Takes the report of the run itself out of the way, so that the one read below can only come
  // from the stop.
  town.Sent<PKS_CZ_CHARACTER_MOVE>();
  PLAYER::SetInput(&town[Town::Mayor], {}, false, true);
  ProcessInput();
  town.Frame(2);
  EXPECT_EQ(me.State(), CharacterState::IDLE);
  const auto told = town.Sent<PKS_CZ_CHARACTER_MOVE>();
  ASSERT_TRUE(told);
  // The server has to hear the very place where the hero stands, or the two would disagree about
  // it from then on.
  EXPECT_EQ(Vec2(told->x, told->y), me.Pos());
  EXPECT_TRUE(town.Sent<PKS_CZ_CHARACTER_TRIGGER>());
}

// On a slow line, too: after a run through it, the list opens again on the way back.
TEST(Npc, RunningIntoADungeonsMouthWaitsForItsList) {
  constexpr int Mouth = 52;
  Town town;
  town.MainQuest(true);
  town.Person(Mouth, "MineDungeon");
  town.Enter(Zone::Me, {1, 1});
  town.Frame(3);
  // Put far back, so that no recent trigger keeps the first check from sending one.
  PLAYER::LastSendTrigger = -10;
  EXPECT_TRUE(CheckEnterTriggerWrap());
  EXPECT_TRUE(town.Sent<PKS_CZ_CHARACTER_TRIGGER>());
  town.Run(1);
  EXPECT_TRUE(CheckEnterTriggerWrap()) << "the thumb still pushes";
  town.Says(Mouth, "NPC_DungeonOpen", 1, "101", 1);
  EXPECT_FALSE(CheckEnterTriggerWrap()) << "it is refused, and can walk out again";
  // The first trigger was taken out above, so one found here would be new. Somebody who was
  // refused must not ask again just by standing in the mouth.
  EXPECT_FALSE(town.Sent<PKS_CZ_CHARACTER_TRIGGER>());
}

TEST(Npc, SaysWhatBelongsToTheHour) {
  Town town;
  // Ticks of 100 nanoseconds: 432,000,000,000 of them are 43,200 seconds, or twelve hours.
  town.clock.unixTicks = 432'000'000'000;  // noon
  // The table bears the name of the person. At twelve both of the first two rows fit and the
  // second has to win; its StartTime counts as inside, while the third row hasn't begun yet.
  town.Table(R"(<idspace id="ZhenZhang"><row id="1" StartTime="8" EndTime="20" TextID="NPCF1"/>
             <row id="2" StartTime="12" EndTime="13" TextID="NPCF2"/><row id="3" StartTime="13" EndTime="14" TextID="NPCF3"/>
             </idspace>)");
  town.Says(Town::Mayor, "QuestInfo");
  EXPECT_EQ(town.ui["Label_Message"].Text(), TEXT::LABEL("NPCF2"));
  town.Run(2.2f);
  EXPECT_FALSE(town.ui.Has("Label_Message"));
}

TEST(Npc, IgnoresUnknownMessagesAndGoneSpeakers) {
  Town town;
  town.Says(Town::Mayor, "QuestComplete", 0, "NPC");
  town.Says(Town::Mayor, "nobody knows this", 1, "x");
  town.Says(999, "NPC_QuestInfo", 1);  // has gone
  EXPECT_FALSE(town.Talking());
}

// --- gathering

TEST(Npc, GatheringFillsABar) {
  Town town;
  town.Table(R"(<idspace id="Skill"><row id="9000" CastingTime="2"/></idspace>)");
  town.Says(Town::Mushroom, "Collect", 9000);
  auto& player = town[Zone::Me];
  EXPECT_TRUE(player.IsCollecting);
  EXPECT_EQ(player.CollectTargetID, Town::Mushroom);
  auto panel = town.ui["Panel_Collection(Clone)"];
  town.Run(1);
  // Half of the CastingTime of 2 seconds. The margin allows for the frame that Says has already
  // let pass.
  EXPECT_NEAR(panel.Get<Slider>()->Value(), 0.5f, 0.05f);
  EXPECT_TRUE(panel.Shown());
  town.Run(1.2f);
  EXPECT_FALSE(panel.Shown());
}

TEST(Npc, DiggingEndsWithTheTreasureHunt) {
  Town town;
  QuestManager::IsTreasuring = true;
  // Digging has no target, hence the null. The bar must cope with that and closes when
  // IsTreasuring falls.
  INTERACTION::OnNPCCollect(nullptr, 9000);
  town.Frame(2);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_Collection>());
  QuestManager::IsTreasuring = false;
  town.Frame(2);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Collection>());
}

// --- lists

TEST(Npc, TheChosenPlaceGoesBackToTheServer) {
  Town town;
  town.Run(3);  // the player has arrived
  town.Table(R"(<idspace id="WARP"><row TargetZone="1" Gold="0"/><row TargetZone="3" Gold="50"/></idspace>)");
  PLAYER::CurrentActorInfo()->currencies.Set(CurrenciesType::GOLD, 5);
  town.Says(Town::Mayor, "Warp");
  auto list = town.ui["Panel_Interaction_WarpList(Clone)"];
  EXPECT_EQ(list["Label_gold"].Text(), "5");
  list.Click("Sprite_Warp");
  EXPECT_FALSE(town.Sent<PKS_CZ_INTERACTION>()) << "nothing is chosen";
  // Entries go by their place in the list, not by TargetZone: the second row leads to zone 3, but
  // it is clicked and sent as 2.
  list.Click("2");
  list.Click("Sprite_Warp");
  auto sent = town.Sent<PKS_CZ_INTERACTION>();
  ASSERT_TRUE(sent);
  EXPECT_EQ(sent->message, "2");
  EXPECT_EQ(sent->argInt, 2);
  EXPECT_FALSE(list.Shown());

  // The list is opened a second time with another sum, which shows that the gold is read at each
  // opening and not just at the first.
  PLAYER::CurrentActorInfo()->currencies.Set(CurrenciesType::GOLD, 7);
  town.Says(Town::Mayor, "Warp");
  EXPECT_EQ(list["Label_gold"].Text(), "7");
  town.Walk(Zone::Me, {0, 0}, {0, 5}, 2);
  town.Frame(3);
  EXPECT_FALSE(list.Shown()) << "the player walks away";
}

TEST(Npc, TheBookOfErrandsListsEachPersonsQuests) {
  Town town;
  auto book = town.Open<Panel_NPCHistory>();
  book.Click("ZhenZhang");
  town.Frame();
  EXPECT_EQ(book["questName"].Text(), "镇长的账本");
  book.Click("ZhenZhang");
  // Counted from the same table the book reads, so this holds however many rows it has. The title
  // above does depend on its contents.
  EXPECT_EQ(book["Quests"]["Grid"]->ChildCount(), DataListManager::inst.GetDataList("ZhenZhang")->Count());
}
