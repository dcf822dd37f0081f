// The HUD's smaller widgets, alone.
#include "actors/zone.h"
#include "app/steps.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/wonderland.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_boss.h"
#include "features/teams/team_manager.h"
#include "hud/ui_medicine.h"
#include "hud/widget_cal_power.h"
#include "hud/widget_device_info_bar.h"
#include "hud/widget_leave_dungeon.h"
#include "hud/widget_quest.h"
#include "hud/widget_team.h"
#include "hud/widget_world_boss.h"
#include "net/messages/dungeons.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

namespace {
// A Zone whose screens are prepared first, so that a widget can be hung straight on the UI root
// without the rest of the HUD around it.
struct WidgetHud : Zone {
  WidgetHud() { PrepareScreens(); }
  template <class T>
  Ptr<T> Hang() {
    return UI::CreateObjectItem<T>(UI::GetRoot());
  }
};
}  // namespace

// The middle figures fit a first step of a twentieth of the difference, cut to a whole number but
// never zero: 107 / 20 gives 5 and 1005, -40 / 20 gives -2 and 998, while 7 / 20 would give 0 and
// still moves by 1.
TEST(HudPower, CountsToTheNewValue) {
  struct {
    int from, to;
    const char *change, *afterOneStep;
  } cases[] = {{1000, 1100, "+100", "1005"},
               {1000, 1107, "+107", "1005"},
               {1000, 1007, "+7", "1001"},
               {1000, 960, "-40", "998"}};
  WidgetHud hud;
  for (auto& c : cases) {
    auto power = hud.Hang<Widget_CalPower>();
    power->OnInit(c.from, c.to);
    hud.Frame();
    Part part(power->object);
    EXPECT_EQ(part[c.to > c.from ? "Up" : "Down"].Text(), c.change);
    EXPECT_EQ(part["Middle"].Text(), c.afterOneStep);
    // The count has to land on the target itself, also where the steps don't divide it: twenty
    // steps of 5 from 1000 reach 1100 and not 1107.
    hud.Run(3.5f);
    EXPECT_EQ(part["Middle"].Text(), std::to_string(c.to));
    // Fading out ends in the destruction of the object, which the Part then reports as missing.
    // The next case therefore begins with a widget of its own.
    power->QuickFadeOut();
    hud.Run(0.3f);
    EXPECT_FALSE(part.object);
  }
}

// The upper bounds 100, 150 and 250 belong to the better level, so each bound is tried together
// with the value after it. A negative time gives no bars, though it is below every bound.
TEST(HudDevice, NearServersHaveMoreBars) {
  struct {
    int milliseconds, level;
  } cases[] = {{-1, 0}, {0, 3}, {100, 3}, {101, 2}, {150, 2}, {151, 1}, {250, 1}, {251, 0}};
  for (auto& c : cases) EXPECT_EQ(Widget_DeviceInfoBar::LevelOf(c.milliseconds), c.level) << c.milliseconds;
}

// Quest 1 counts towards its prog_arg1 and shows 3/10. Quest 3 has the same CurCount, but its
// TRIGGER type has no number to reach, so its row shows the plain objective. Quest 2 differs by
// its Tag and gets no row.
TEST(HudQuests, ShowTheirProgressAndAreFollowed) {
  WidgetHud hud;
  hud.Table(R"(<idspace id="Quest">
    <row id="1" Tag="1" caption_title="Slimes" caption_objective="Slay" caption_complete="Go back" prog_type1="KILL" prog_arg1="10"/>
    <row id="2" Tag="4" caption_title="Daily"/>
    <row id="3" Tag="1" caption_title="Talk" caption_objective="Talk to Ann" caption_complete="Done" prog_type1="TRIGGER"/></idspace>)");
  for (int id : {1, 2, 3}) {
    auto quest = base::Make<Quest>();
    quest->ID = id;
    quest->data = DataListManager::inst.GetData("Quest", id);
    quest->CurCount = 3;
    QuestManager::questDic.Set(id, quest);
  }
  auto tracker = hud.Hang<Widget_Quest>();
  tracker->OnInit();
  hud.Frame();
  auto grid = Part(tracker->object)["Grid"].object;
  ASSERT_EQ(grid->ChildCount(), 2);  // those of activities have a screen of their own
  Part first(grid->Child(0));
  EXPECT_EQ(first["Label_mainlabel2"].Text(), "Slay[FA4122](3/10)[-]");
  EXPECT_EQ(Part(grid->Child(1))["Label_mainlabel2"].Text(), "Talk to Ann");
  // The tap makes the row's quest the current one; the comparison is with the very object in
  // questDic, not with an equal copy.
  first.Click();
  EXPECT_EQ(PLAYER::curQuestInfo, QuestManager::questDic[1]);
  QuestManager::questDic[1]->IsComplete = true;
  tracker->OnInvalidate();
  EXPECT_EQ(first["Label_mainlabel2"].Text(), "Go back") << "the same row: a finger may be on it";
}

// The quest's Guide names stage 101, so a tap on its row opens the dungeon's entry panel. Further
// taps in quick succession must leave the panel open, and a tap after a longer pause closes it.
TEST(HudQuests, TappingOnDoesntCloseTheDungeonJustOpened) {
  WidgetHud hud;
  hud.Table(
      "<idspace id='Stage'><row id='101' Type='1' AreaID='1' StageOrder='1' PreStage='-1' NextStage='-1'/></idspace>");
  hud.Table("<idspace id='DungeonText'><row id='101'/></idspace>");
  TablesReady::DungeonMap();
  hud.Table("<idspace id='Quest'><row id='1' Tag='1' Guide='2:101'/></idspace>");
  auto quest = base::Make<Quest>();
  quest->ID = 1;
  quest->data = DataListManager::inst.GetData("Quest", 1);
  QuestManager::questDic.Set(1, quest);
  auto tracker = hud.Hang<Widget_Quest>();
  tracker->object->SetLocalPosition({-600, 0, 0});  // beside the dungeon's window
  tracker->OnInit();
  hud.Run(1);
  // The row's place on the screen is taken once, while no window is open. The taps go to that
  // pixel and not to the row object, so they reach whatever lies there, as a finger would.
  const Vector2 row = Part(Part(tracker->object)["Grid"].object->Child(0)).Pixel();
  const auto tap = [&](float pause) {
    hud.TapAt(row, pause);
    return UI::IsPanelVisible("Panel_DungeonEntry");
  };
  // The taps run from left to right, and the first failure ends the row. The long pause of the
  // third one sets the fourth apart from it.
  EXPECT_TRUE(tap(0.5f) && tap(0.5f) && tap(1.2f));
  EXPECT_FALSE(tap(1.2f)) << "after a pause it is meant";
}

// The icon follows the current main quest through the tip whose task is the quest's ID. The last
// pair repeats quest 2 as a new object, so the icon must also hold when the quest is replaced by
// one with the same ID.
TEST(HudQuests, TellWhatOpensNext) {
  WidgetHud hud;
  hud.Table(R"(<idspace id="Quest"><row id="1" Tag="1"/><row id="2" Tag="1"/></idspace>)");
  hud.Table(R"(<idspace id="QuestLevelTip">
    <row id="1" levelLimitMin="1" levelLimitMax="80" task="1" text="A new job" icon="job"/>
    <row id="2" levelLimitMin="1" levelLimitMax="80" task="2" text="The first mount" icon="mount"/></idspace>)");
  auto tracker = hud.Hang<Widget_Quest>();
  tracker->OnInit();
  for (auto [id, icon] : {std::pair(1, "job"), std::pair(2, "mount"), std::pair(2, "mount")}) {
    auto quest = base::Make<Quest>();
    quest->ID = id;
    quest->data = DataListManager::inst.GetData("Quest", id);
    QuestManager::questDic = {};
    // One expression sets the main quest and files it in questDic, so both hold the same object.
    // The dictionary was emptied just before, which leaves the previous main quest nowhere.
    QuestManager::questDic.Set(id, QuestManager::curMainQuest = quest);
    tracker->OnInvalidate();
    hud.Run(0.5f);
    EXPECT_EQ(tracker->GuideIcon(), icon);
  }
}

// The player is in memberList too but gets no row: uid 8 fills member1, uid 9 member2, and member3
// stays hidden.
TEST(HudTeam, ShowsTheOthers) {
  WidgetHud hud;
  TeamManager::myTeam = base::Make<Team>();
  for (int uid : {Zone::Me, 8, 9}) {
    auto member = base::Make<TeamMember>();
    member->uid = uid;
    member->name = "m" + std::to_string(uid);
    // Uid 8 gets 50 of 100, a gauge filled to 0.5. Uid 9 has no hp at all, and its row tells that
    // it is out of sight instead of giving a number.
    member->hp = uid == 8 ? 50 : 0;
    member->maxHp = 100;
    TeamManager::myTeam->memberList.push_back(member);
  }
  auto team = hud.Hang<Widget_Team>();
  team->OnInit();
  hud.Run(0.5f);
  Part part(team->object);
  EXPECT_EQ(part["member1"]["Label_name"].Text(), "m8");
  EXPECT_FLOAT_EQ(part["member1"]["Sprite_hpGauge"].Get<Sprite>()->FillAmount(), 0.5f);
  EXPECT_EQ(part["member2"]["Label_hp"].Text(), "超出可視範圍");
  EXPECT_FALSE(part["member3"].Shown());
  part.Click("member1");
  EXPECT_TRUE(part["Sprite_Equip"].Shown());
  EXPECT_FALSE(part["Sprite_Kick"].Shown());  // the player doesn't lead
}

// The question depends on the mode as well as on the dungeon's type. The first and last cases are
// both of type TeamBoss, but the WonderLand mode turns the question into the general
// LEAVE_DUNGEON.
TEST(HudWayOut, AsksWhatFitsTheDungeon) {
  using namespace PLAYER;
  struct {
    int type;
    DungeonMode mode, resultMode;
    const char* question;
  } cases[] = {{DEF_DUNGEON::TeamBoss, DungeonMode::Dungeon, DungeonMode::None, "LEAVE_DUNGEON_CNT"},
               {DEF_DUNGEON::TeamGuard, DungeonMode::Dungeon, DungeonMode::None, "LevelTeamGuardDungeon"},
               {DEF_DUNGEON::Family, DungeonMode::Dungeon, DungeonMode::Dungeon, "FamilyLeaveDungeon"},
               {DEF_DUNGEON::TeamBoss, DungeonMode::WonderLand, DungeonMode::None, "LEAVE_DUNGEON"}};
  WidgetHud hud;
  auto out = hud.Hang<Widget_LeaveDungeon>();
  IsInDungeon = true;
  CurDungeonInfo = base::Make<DungeonInfo>();
  for (auto& c : cases) {
    CurDungeonInfo->DungeonType = c.type;
    DungeonModeInfo = c.mode;
    DungeonResMode = c.resultMode;
    hud.Frame(2);
    Part(out->object).Click("Sprite_LeaveDungeon");
    hud.Run(0.3f);
    auto box = hud.ui["Panel_MessageBox(Clone)"];
    EXPECT_TRUE(box.Has("Label_Message")) << c.question;
    EXPECT_EQ(box["Label_Message"].Text(), TEXT::MESSAGE(c.question));
    EXPECT_EQ(box["Button_No"].Get<Sprite>()->SpriteName(), "btn_gold") << "staying is the safe answer";
    EXPECT_EQ(box["Button_Yes"].Get<Sprite>()->SpriteName(), "btn_dark");
    // The boxes of all rounds bear the same name, so an old one left standing could be found in
    // place of the next.
    engine::Destroy(box.object);
  }
}

// Its end is reported, and the server's verdict is still to come, or was a refusal.
TEST(HudWayOut, LeadsOutOfARunThatIsOver) {
  using namespace PLAYER;
  WidgetHud hud;
  auto out = hud.Hang<Widget_LeaveDungeon>();
  // Goes the player's whole way: the button, the box, the Yes. It returns the dungeon named in the
  // request, or 0 if none was sent, which is why the IDs below are not 0.
  const auto leaves = [&] {
    hud.Frame(2);
    Part(out->object).Click("Sprite_LeaveDungeon");
    hud.Run(0.3f);
    hud.ui["Panel_MessageBox(Clone)"].Click("Button_Yes");
    hud.Run(0.5f);
    const auto request = hud.Sent<PKS_CZ_LEAVE_DUNGEON>();
    return request ? request->DungeonId : 0;
  };
  // The player still stands in the dungeon although no run is going on. What is left to tell the
  // kind of dungeon is DungeonResMode.
  IsInDungeon = true;
  DungeonModeInfo = DungeonMode::None;

  // Without a CurDungeonInfo the ID has to come from CurWLDungeonInfo, and the missing one must
  // not be touched.
  CurDungeonInfo = nullptr;
  CurWLDungeonInfo = base::Make<WLDungeonInfo>();
  CurWLDungeonInfo->ID = 7;
  DungeonResMode = DungeonMode::WonderLand;
  EXPECT_EQ(leaves(), 7);

  // CurWLDungeonInfo still holds 7 here. Getting 8 shows that DungeonResMode picks between the
  // two, not the mere presence of an object.
  CurDungeonInfo = base::Make<DungeonInfo>();
  CurDungeonInfo->ID = 8;
  CurDungeonInfo->DungeonType = DEF_DUNGEON::OnHook;
  DungeonResMode = DungeonMode::Dungeon;
  EXPECT_EQ(leaves(), 8);
}

// The banner starts in the middle and after three seconds has moved to its dock, 140 to the left
// of the given point: 560 becomes 420. The boss is due after five seconds, so the widget is
// disabled at three and enabled at six.
TEST(HudBoss, IsAnnouncedThenWaitsThenComes) {
  WidgetHud hud;
  auto boss = hud.Hang<Widget_WorldBoss>();
  boss->OnInit();
  boss->DockAt({560, 104, 0});
  EXPECT_FALSE(boss->IsVisible());
  boss->Show(true, false, TimeSpan::FromSeconds(5));
  EXPECT_EQ(boss->object->LocalPosition(), Vector3());
  hud.Run(3);
  EXPECT_EQ(boss->object->LocalPosition(), Vector3(420, 104, 0));
  EXPECT_FALSE(boss->IsEnable());
  hud.Run(3);
  EXPECT_TRUE(boss->IsEnable());
  boss->Hide();
  EXPECT_FALSE(boss->IsVisible());
}

// One second is less than the banner takes, so the boss arrives while it is still unfolded. The
// widget must be enabled by then and the background must fade all the same. The hide time of sixty
// seconds lies far beyond the three that run here.
TEST(HudBoss, TheBannerFoldsEvenIfTheBossComesAtOnce) {
  WidgetHud hud;
  auto boss = hud.Hang<Widget_WorldBoss>();
  boss->OnInit();
  GameManager::teamBossHideTime = TimeSpan::FromSeconds(60);
  boss->Show(true, false, TimeSpan::FromSeconds(1));
  hud.Run(3);
  EXPECT_TRUE(boss->IsVisible() && boss->IsEnable());
  EXPECT_EQ(Part(boss->object)["Sprite_Bg"].Get<Sprite>()->Alpha(), 0);
}

// The label starts at 10 and half the time is gone after 5 seconds, so CurValue is near 0.5. The
// tolerance leaves room for the steps of 0.2 seconds. After 13 seconds the time is over and the
// mask is gone.
TEST(HudMedicine, ComesBack) {
  WidgetHud hud;
  auto ground = hud.NewObject("medicine");
  for (auto name : {"Sprite_HP", "Sprite_HPMask"}) hud.Make<Sprite>(name, ground);
  hud.Make<Label>("Label_Num", ground);
  auto medicine = ground->Add<UI_Medicine>();
  medicine->Interval = 0.2f;
  medicine->Run();
  EXPECT_EQ(Part(ground)["Label_Num"].Text(), "10");
  hud.Run(5);
  EXPECT_NEAR(medicine->CurValue, 0.5f, 0.1f);
  hud.Run(8);
  EXPECT_FALSE(Part(ground)["Sprite_HPMask"].Shown());
}
