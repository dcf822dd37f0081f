/*
 * Feeds server messages straight to the client and checks the player state, next scene, message
 * boxes and screens that come of them. Most tests build a ZoneWorld, whose small tables hold the
 * rows that the messages refer to, and pass it messages through Receive; Entry() makes a complete
 * zone message that a test may then change or spoil. Much of what is checked is static (PLAYER,
 * MapManager, GameManager, RefreshTimer), so the order of the messages counts, and a test sets
 * back by hand what an earlier step left behind.
 */
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/ui_adapter_util.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/platform/window.h"
#include "engine/widgets/widget.h"
#include "login/panel_barracks.h"
#include "login/panel_loading.h"
#include "login/session.h"
#include "login/zone_connection.h"
#include "net/messages/barrack.h"
#include "net/messages/records.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/panel_stack.h"
#include "ui/screen_fit.h"
#include "ui/wait.h"
#include "world.h"

namespace {

// The tables and Entry() belong together: zones 1 and 2, the job "ChuXinZ" and the uid 7 occur in
// both. Whoever changes one side has to change the other.
struct ZoneWorld : World {
  ZoneWorld() {
    PrepareScreens();
    Table(R"(<idspace id="Zone"><row id="1" name="Oak Town" fileName="Town" LoadingPicture="1"/>
      <row id="2" name="Meadow" fileName="Field" LoadingPicture="1"/></idspace>)");
    Table(R"(<idspace id="Job"><row id="100" name="ChuXinZ" JobName="Novice"/></idspace>)");
    Table(R"(<idspace id="Card"><row id="5" IsVisible="1"/></idspace>)");
    PLAYER::current_character_uid = 7;
  }
  static PKS_ZC_ENTER_ZONE Entry(int zone = 1) {
    PKS_ZC_ENTER_ZONE m{.zoneID = zone, .channel = 3, .totalchannel = 4};
    // Give() puts a value into an optional record and returns it. A record without one throws
    // MissingValue when it is read, so each record that the handler reads has to be given here.
    auto& myself = m.myself.Give();
    auto& info = myself.info.Give();
    info.uid = 7;
    info.id = 70;
    info.jobID = "ChuXinZ";
    myself.stat.Give();
    myself.nature.Give();
    myself.currencies.Give();
    return m;
  }
  // Gives "" when no box is open, so a test can ask for the absence of a box in the same way as
  // for its text.
  std::string Box() {
    auto found = UI::GetRoot()->FindDeep("Panel_MessageBox(Clone)");
    return found ? Part(found)["Label_Message"].Text() : "";
  }
};

}  // namespace

TEST(WorldEntry, LeadsToTheMapOfTheZone) {
  ZoneWorld world;
  // Type 5 has a row in "Card" and type 6 has none, so one item lands in each of the two
  // inventories.
  PKS_ZC_ENTER_WORLD entered{.items_list = {{.uid = 1, .type_id = 5}, {.uid = 2, .type_id = 6}}};
  entered.MountStrengthen.Give();
  world.Receive(entered);
  EXPECT_TRUE(PLAYER::EnterFromWorld);
  EXPECT_EQ(PLAYER::inven.Count(), 1);
  EXPECT_EQ(PLAYER::invenInvisible.Count(), 1);  // no such row in "Card"

  world.Receive(ZoneWorld::Entry());
  EXPECT_TRUE(PLAYER::MapTransforming);
  EXPECT_EQ(MapManager::zoneID, 1);
  EXPECT_EQ(GameManager::NextScene(), "Town");
  EXPECT_EQ(PLAYER::Channel, 3);
  EXPECT_EQ(PLAYER::PassWorldMapNum, 1);
  ASSERT_TRUE(PLAYER::CurrentActorInfo());
  EXPECT_EQ(PLAYER::CurrentActorInfo()->uid, 7);

  // Entry() gave the character the id 70, and this message brings 71. The character must still be
  // found under its uid 7.
  world.Receive(PKS_ZC_NEW_INSTANCE_ID{.instanceId = 71});  // the connection was lost, and is back
  EXPECT_EQ(PLAYER::CurrentActorInfo()->uid, 7);
  EXPECT_TRUE(PLAYER::MapTransforming);  // the zone is still to be loaded
  // The server may hear that the map is loaded only after it really is. A return in the middle of
  // loading must not report it early.
  EXPECT_FALSE(world.Sent<PKS_CZ_MAP_LOADING_DONE>());
}

// A player far from the first server's zones is sent on before it sees any.
TEST(WorldEntry, TheNextZonesServerDoesntGreetAgain) {
  ZoneWorld world;
  PKS_ZC_ENTER_WORLD entered;
  entered.MountStrengthen.Give();
  // Reads the flag and clears it in one step, so each call tells what its own message did and not
  // what an earlier one left.
  const auto isGreeted = [&] {
    world.Receive(entered);
    return std::exchange(PLAYER::EnterFromWorld, false);
  };
  EXPECT_TRUE(isGreeted());
  // A repeated message alone doesn't suppress the greeting; that takes the zone entry and the
  // journey that follow.
  EXPECT_TRUE(isGreeted());
  world.Receive(ZoneWorld::Entry());
  NET::GAME_REQ::HeadFor("ZhenZhang", PathTarget::Npc);
  EXPECT_FALSE(isGreeted());
  EXPECT_TRUE(PLAYER::isAutoPathfinding) << "it is still on its way";
  // Forgets the visit, so the next message counts as a new arrival and greets again.
  GameManager::ClearSaveInfo();
  EXPECT_TRUE(isGreeted());
}

TEST(WorldEntry, GivesUpAZoneServerThatSaysNothing) {
  ZoneWorld world;
  NET::Init();
  // No connection is made. The host alone is set, so that the wait is one for a zone server.
  NET::m_protocol->Host = Protocol::ZONE;
  NET::GAME_RES::AwaitZone();
  // The first run stops one second before the limit and the second ends one second after it, so
  // the box has to appear between the two.
  world.Run(UI::kPatience - 1);
  EXPECT_EQ(world.Box(), "");
  world.Run(2);
  EXPECT_EQ(world.Box(), "DISCONNECTED");
}

TEST(WorldEntry, WithoutThePlayersCharacterChangesNothing) {
  ZoneWorld world;
  auto entry = ZoneWorld::Entry();
  // Empties one record that the handler needs. It has to find that out before it changes anything,
  // or the client would be left between two maps; hence the checks of the flag and the scene after
  // the throw.
  entry.myself->stat = {};
  EXPECT_THROW(world.Receive(entry), MissingValue);
  EXPECT_FALSE(PLAYER::MapTransforming);
  EXPECT_EQ(GameManager::NextScene(), "");
}

TEST(WorldEntry, TurnsNewCharactersToTheirWay) {
  // Only the first case is turned, from 10 to 80. The second stands 0.031 further along y, the
  // third on the same spot in another zone, and both keep the angle that the server sent.
  struct {
    int zone;
    float x, y;
    int angle;
  } const cases[] = {{2, 0.492f, 3.169f, 80}, {2, 0.492f, 3.2f, 10}, {1, 0.492f, 3.169f, 10}};
  ZoneWorld world;
  for (auto& c : cases) {
    auto entry = ZoneWorld::Entry(c.zone);
    entry.myself->info->posX = c.x;
    entry.myself->info->posY = c.y;
    entry.myself->info->angle = 10;
    world.Receive(entry);
    EXPECT_EQ(PLAYER::CurrentActorInfo()->lookAngle, c.angle);
  }
}

TEST(WorldEntry, RefusedLeadsBackToTheLogin) {
  using Result = PKS_ZC_ENTER_WORLD::RESULT;
  for (auto [result, text] : {std::pair(Result::FAIL_NO_ZONE, "人数满了"),
                              {Result::FAIL_NO_CHARACTER, "NOTFOUND_CHARACTER"},
                              {Result::FREEZE, "CharFreeze"}}) {
    ZoneWorld world;
    // The flag is static and the first two rounds leave it true. Without this line the round with
    // FREEZE, which must not set it, would fail.
    PLAYER::EnterFromWorld = false;
    // The message lacks the MountStrengthen record that accepted entries carry, so a refusal has
    // to be handled without reading it.
    world.Receive(PKS_ZC_ENTER_WORLD{.result = result});
    EXPECT_EQ(PLAYER::EnterFromWorld, result != Result::FREEZE);
    EXPECT_EQ(world.Box(), text);
    // Removes the box, so that Box() can't find the old text in the next round.
    engine::Destroy(UI::GetRoot()->FindDeep("Panel_MessageBox(Clone)"));
  }
}

TEST(WorldEntry, KeepsTheServersTime) {
  ZoneWorld world;
  // The two times differ on purpose: the argument becomes LastSyncTime, while "now" sets the clock
  // that GetSyncTime reads.
  world.Receive(PKS_ZC_SEND{.commandID = 1001, .argsString = {"2026-02-03 04:05:06"}, .now = "2026-03-01 10:00:00"});
  EXPECT_EQ(RefreshTimer::LastSyncTime, DateTime(2026, 2, 3, 4, 5, 6));
  // One and a half seconds after 10:00:00 the clock reads 10:00:01, as the fraction is cut off and
  // not rounded.
  world.Run(1.5f);
  EXPECT_EQ(RefreshTimer::GetSyncTime().ToString(), "2026-03-01 10:00:01");
  // Without an argument and with an unreadable time, the former LastSyncTime is dropped instead of
  // kept, and nothing is thrown.
  world.Receive(PKS_ZC_SEND{.commandID = 1001, .now = "soon"});
  EXPECT_FALSE(RefreshTimer::LastSyncTime);
  world.Receive(PKS_ZC_HEARTBEAT{});
  EXPECT_TRUE(world.Sent<PKS_CZ_HEARTBEAT>());
}

TEST(Loading, HoldsBelowTheEndUntilTheSceneIsThere) {
  ZoneWorld world;
  world.Table(R"(<idspace id="GameConfig"><row id="50" name="loading_town"/></idspace>)");
  // The mounts pick the labels. Row 1 has TipMount 1 and ProMount 2, so its tip stands in Tip/Tip1
  // and its progress in Progress/Pro2; row 2 puts its tip into Tip/Tip2.
  world.Table(R"(<idspace id="Zone_LoadingPic"><row id="1" name="town" TipMount="1" ProMount="2"/>
    <row id="2" name="first" TipMount="2" ProMount="1"/></idspace>)");
  world.Table(R"(<idspace id="LoadingText"><row id="1" text="a tip"/></idspace>)");
  auto loading = UI::GetPanel<Panel_Loading>();
  // Static, so that the callback can count in it without a capture.
  static int finished = 0;
  PLAYER::PassWorldMapNum = 1;
  PLAYER::EnterWorldMap = true;
  loading->Init(1);
  EXPECT_FALSE(PLAYER::EnterWorldMap);
  loading->OnFinish = [](int) { ++finished; };
  loading->SetVisible(true);
  Part screen = loading->object;
  EXPECT_EQ(screen["Tip/Tip1"].Text(), "a tip");
  // However long it takes, the progress stops at 99% while IsEnd is false.
  world.Run(10);
  EXPECT_EQ(screen["Progress/Pro2"].Text(), "99%");
  loading->IsEnd = true;
  // The full 100% is shown for a moment before the panel closes: after 0.3 seconds OnFinish hasn't
  // been called yet, after another 1.2 it has.
  world.Run(0.3f);
  EXPECT_EQ(screen["Progress/Pro2"].Text(), "100%");
  EXPECT_EQ(finished, 0);
  UI::HidePanelWithNpc();  // somebody speaks to the player already
  world.Run(1.2f);
  EXPECT_FALSE(loading->IsVisible());
  EXPECT_EQ(finished, 1) << "or the player would never arrive";

  // The first Init has cleared EnterWorldMap, so this one picks the other row of pictures.
  loading->Init(1);  // the second map of the visit, before the first purchase
  loading->SetVisible(true);
  EXPECT_EQ(screen["Tip/Tip2"].Text(), "a tip");
}

TEST(Characters, StandBeforeAPictureThatCoversAnyWindow) {
  ZoneWorld world;
  world.ui->Add<VekUIScale>();
  auto picture = world.Open<Panel_Barracks>()["Sprite_Background"].Get<Widget>();
  // The shapes reach from 1024 x 768, a ratio of 1.33, to 1680 x 720, a ratio of 2.33.
  for (auto [width, height] : {std::pair{1280, 695}, {1680, 720}, {1024, 768}, {1280, 720}}) {
    Screen::SetResolution(width, height, false);
    world.Run(0.2f);
    // The screen's middle is at 0, so it reaches from -edge to edge, and a picture that is off the
    // middle needs more height. With an edge of 360 and a middle of 20, half the height must be at
    // least 380.
    const float middle = picture->object->LocalPosition().y, half = static_cast<float>(picture->Height()) / 2;
    const float edge = UIAdapterUtil::GetFullScreenSize().y / 2;
    EXPECT_TRUE(middle + half >= edge && middle - half <= -edge) << width << " x " << height;
  }
}

TEST(Characters, AreChosenAndSentIntoTheWorld) {
  ZoneWorld world;
  // ZoneWorld has set 7, which is Anna's uid. With 0 nobody is chosen beforehand, and the screen
  // itself has to select the first place.
  PLAYER::current_character_uid = 0;
  world.Receive(PKS_BC_USER_LOGIN{.account_uid = 1,
                                  .character_list = {{.uid = 7, .jobID = "ChuXinZ", .charName = "Anna"},
                                                     {.uid = 8, .jobID = "ChuXinZ", .charName = "Bert"}}});
  auto screen = world.Open<Panel_Barracks>();
  using State = ListItem_CharSelectBtn::State;
  auto place = [&](const char* name) { return screen["ItemGrid"]->Find(name)->Get<ListItem_CharSelectBtn>(); };
  EXPECT_EQ(place("1")->StateInfo, State::Select);
  EXPECT_EQ(place("2")->StateInfo, State::UnSelect);
  // Two characters fill two places, and the next one offers to create another.
  EXPECT_EQ(place("3")->StateInfo, State::Add);
  EXPECT_EQ(Part(place("2")->object)["Label_Name"].Text(), "Bert");

  Part(place("2")->object).Click("Sprite_UnSelect");
  EXPECT_EQ(place("2")->StateInfo, State::Select);
  EXPECT_EQ(place("1")->StateInfo, State::UnSelect);
  world.Run(0.5f);
  screen.Click("Btn_Start");
  auto request = world.Sent<PKS_CB_TO_ZONE>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->character_uid, 8);
  // Comes from the "Job" table, where the row named "ChuXinZ", Bert's jobID, has the JobName
  // "Novice".
  EXPECT_EQ(PLAYER::actorData.Get("JobName"), "Novice");
  // A refusal has to leave the screen usable: the tap on the free place must still work after it.
  world.Receive(PKS_BC_TO_ZONE{.result = PKS_BC_TO_ZONE::RESULT::FAIL_WRONG_CHARACTER_UID});
  world.Run(0.5f);
  Part(place("3")->object).Click("Sprite_Add");
  EXPECT_EQ(GameManager::NextScene(), "CreateCharacter");
}
