/*
 * Plays against the practice server over local sockets and checks both its answers and its inner
 * state. Requests go out through NET::Send, and answers are read back by type with Next, while
 * Until waits for a condition on the world itself. Ask joins a request to its answer. Forget drops
 * messages that came earlier, so that the following Next reads a new one. Me and There give the
 * player and the world on the server's side, which tests also change directly to reach a situation
 * quickly. Server and tests share a thread, so nothing moves unless something steps the server.
 */
#include "game.h"

#include <netinet/in.h>
#include <sys/socket.h>

#include "../temp_folder.h"
#include "net/messages/character.h"
#include "net/messages/chat.h"
#include "net/messages/dungeons.h"
#include "net/messages/equipment.h"
#include "net/messages/mounts.h"
#include "net/messages/quests.h"
#include "practice/intercept.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace {
// Zone ids, used both in requests and in answers.
constexpr int Town = 1, Field = 2;

// A peer that keeps to no rules.
int Connect(int port) {
  // The caller owns the descriptor and has to close it. A refused connection is noted with EXPECT,
  // not ASSERT, because ASSERT returns without a value and this function must return one.
  const int link = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<std::uint16_t>(port))};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  EXPECT_EQ(connect(link, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  return link;
}
}  // namespace

TEST(Practice, NamesAreSeenAndNoMarkup) {
  for (const char* name : {"南山猎户", "Oak Tree"}) EXPECT_TRUE(practice::IsFitName(name)) << name;
  // An empty name, ASCII blanks and full-width blanks show nothing on the screen. The next two
  // carry markup: a backslash followed by n, which the doubled backslash spells out, and a colour
  // tag. The last is 17 characters long, four times four and one more, and so too long.
  for (const char* name : {"", "  ", "　　", "南山\\n猎户", "[ff0000]南山", "南山猎户南山猎户南山猎户南山猎户南"})
    EXPECT_FALSE(practice::IsFitName(name)) << name;
}

TEST(Practice, LetsAPlayerInAndKeepsItsCharacters) {
  TempFolder folder;
  const auto file = folder.path + "/characters.xml";
  {
    // This game lives in a block of its own so that it is gone before a second one opens the same
    // file. What the second one finds can then only have come from the file.
    Game game(file);
    game.Connect();
    NET::Send(PKS_CB_CHECK_VERSION{.Version = "1.0"});
    EXPECT_EQ(game.Next<PKS_BC_CHECK_VERSION>().Result, PKS_BC_CHECK_VERSION::RESULT::SUCCESS);
    for (const auto& line : game.Next<PKS_BC_ANNOUNCEMENT>().list) EXPECT_NE(line.type, 1);  // 1 closes the servers
    EXPECT_TRUE(game.Login("anna").character_list.empty());
    const auto anna = game.Create("安娜");
    // The same name again has to be refused, even for the account that already owns it.
    NET::Send(PKS_CB_CREATE_CHARACTER{.jobID = "ChuXinZ", .charName = "安娜", .mainId = 1});
    EXPECT_EQ(game.Next<PKS_BC_CREATE_CHARACTER>().result, PKS_BC_CREATE_CHARACTER::Result::FAILED_EXIST_ID);

    const auto zone = game.EnterZone(anna.uid);
    EXPECT_EQ(zone.zoneID, Town);
    EXPECT_EQ(zone.myself->info->uid, anna.uid);
    EXPECT_FALSE(zone.myself->nature->list.empty());
    EXPECT_EQ(game.Next<PKS_ZC_SEND>().commandID, 1001);
    EXPECT_GT(game.Next<PKS_ZC_NPC_INFOList>().npc_list.size(), 5u);
    // Only one player has connected, so the others in this list are the server's own.
    EXPECT_FALSE(game.Next<PKS_ZC_CHARACTER_ENTERList>().character_list.empty()) << "others are there";
    NET::Send(PKS_CZ_BACK_TO_BARRACK{});
    game.Next<PKS_ZC_BACK_TO_BARRACK>();
  }
  Game game(file);
  game.Connect();
  ASSERT_EQ(game.Login("anna").character_list.size(), 1u);
  // The file holds a character by now, but it belongs to anna's account and mustn't show up in
  // another one.
  EXPECT_TRUE(game.Login("bert").character_list.empty());
}

TEST(Practice, TheCodeOpensTheWorldOnce) {
  Game game;
  game.Connect();
  game.Login("anna");
  const int uid = game.Create("安娜").uid;
  const int code = game.ConnectToZone(uid);
  // Tries to enter with a given code. The character stays the same, so the code alone decides the
  // result.
  auto enter = [&](int with) {
    NET::Send(PKS_CZ_ENTER_WORLD{.character_uid = uid, .CAPTCHA = with});
    return game.Next<PKS_ZC_ENTER_WORLD>().result;
  };
  // A wrong code and zero are both refused, and neither attempt uses up the right one, which still
  // works further down.
  EXPECT_EQ(enter(code + 1), PKS_ZC_ENTER_WORLD::RESULT::FAIL_NO_CHARACTER);
  EXPECT_EQ(enter(0), PKS_ZC_ENTER_WORLD::RESULT::FAIL_NO_CHARACTER);
  // Coming back is for characters that have been in the world. Even the right code doesn't help
  // before the first entry.
  NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = code});  // it hasn't been in yet
  EXPECT_EQ(game.Next<PKS_ZC_OFFLINE_LOGIN>().result, 0);
  EXPECT_EQ(enter(code), PKS_ZC_ENTER_WORLD::RESULT::SUCCESS);

  game.Reconnect();
  // The code was spent by the successful entry, so a new connection can't enter with it a second
  // time.
  EXPECT_EQ(enter(code), PKS_ZC_ENTER_WORLD::RESULT::FAIL_NO_CHARACTER);
}

TEST(Practice, TakesAPlayerBackEvenAfterARestart) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const auto zone = game.Play();
  const int uid = zone.myself->info->uid, id = zone.myself->info->id;
  game.Pass(0.5);  // it has been told who is there
  // The first pass only breaks the line, and the second also restarts the server, which must then
  // know the character and its code from the file.
  for (const bool restart : {false, true}) {
    if (restart) game.Restart();
    game.Reconnect();
    // A wrong token is answered with 0 and leaves the line usable: the right one follows on the
    // same connection and gets 1.
    NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code + 1});
    EXPECT_EQ(game.Next<PKS_ZC_OFFLINE_LOGIN>().result, 0);
    NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code});
    EXPECT_EQ(game.Next<PKS_ZC_OFFLINE_LOGIN>().result, 1);
    // While the server keeps running, the returning player must get another instance id than
    // before. After a restart the old id says nothing, so the new one only has to differ from
    // zero.
    EXPECT_NE(game.Next<PKS_ZC_NEW_INSTANCE_ID>().instanceId, restart ? 0 : id);
    // Drops lists from before the return, so that the one read below must be the answer to the
    // loading message.
    game.Forget<PKS_ZC_NPC_INFOList>();
    NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = Town, .channel = 1});
    EXPECT_FALSE(game.Next<PKS_ZC_NPC_INFOList>().npc_list.empty());
  }
}

TEST(Practice, TellsAPlayerWhatItHasMissed) {
  Game game;
  const int uid = game.Play().myself->info->uid;
  game.Next<PKS_ZC_NPC_INFOList>();
  practice::Player& me = game.Me();
  // Returns with the number of messages that the game claims to have received. The server has to
  // send again what came after that number.
  const auto comeBack = [&](std::uint64_t received) {
    game.Reconnect();
    NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code, .received = static_cast<std::uint32_t>(received)});
  };
  // Taken before the three chats, so all of them count as not received.
  const auto received = me.guest->messagesSent;
  // The hook answers true for chats alone, which singles out the first chat while other messages
  // pass as usual.
  practice::Intercept = [](practice::Guest&, std::uint32_t id, std::string_view) {
    return id == PKS_ZC_CHAT::messageId;
  };
  me.Send(PKS_ZC_CHAT{.message = "on a late line"});
  practice::Intercept = nullptr;
  // The three chats meet three states of the line: caught by the hook, sent on a closed stream
  // that the server hasn't looked at yet, and sent after a step in which it could notice. The Step
  // between the last two makes the difference, so it can't be moved.
  me.guest->stream->Close();
  me.Send(PKS_ZC_CHAT{.message = "as it breaks"});
  game.Step();
  me.Send(PKS_ZC_CHAT{.message = "while away"});
  // The zone changes while nobody is connected, so the returning game still believes it is in the
  // town.
  practice::EnterZone(me, Field);
  comeBack(received);
  // The chats must come back in the order in which they were sent, before the new instance id is
  // read.
  for (const char* missed : {"on a late line", "as it breaks", "while away"})
    EXPECT_EQ(game.Next<PKS_ZC_CHAT>().message, missed);
  game.Next<PKS_ZC_NEW_INSTANCE_ID>();
  EXPECT_EQ(game.Arrive().zoneID, Field);
  // This time the game claims to have everything, and names the wrong map when it has loaded. The
  // server's own record of the zone must win, so the player arrives in the field again.
  comeBack(me.guest->messagesSent);
  game.Next<PKS_ZC_NEW_INSTANCE_ID>();
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = Town});  // however its game has come to show that one
  EXPECT_EQ(game.Arrive().zoneID, Field);
}

TEST(Practice, BringsPlayersHomeFromADungeonAfterARestart) {
  constexpr int WolfHill = 104;
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.Play().myself->info->uid;
  game.Restart();
  game.Reconnect();
  NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code});
  game.Next<PKS_ZC_NEW_INSTANCE_ID>();
  // The player was in the town before the restart. A loading message that names a dungeon must not
  // carry it there, and it arrives in the town.
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = WolfHill});
  EXPECT_EQ(game.Arrive().zoneID, Town);
}

TEST(Practice, SurvivesNonsense) {
  Game game;
  const auto& open = game.server->Open();
  // A fixed seed makes the bytes the same on each run, so a failure can be repeated.
  base::RandomSource chance(7);
  std::vector<int> links;
  for (int port : {open.accounts, open.zones, open.web})
    for (int i = 0; i < 150; ++i) {  // more than it holds
      // The links stay open until the end, so they pile up on the server: 150 for each of three
      // ports, 450 in all.
      links.push_back(Connect(port));
      std::string nonsense(static_cast<std::size_t>(chance.Range(0, 3000)), '\0');
      for (char& c : nonsense) c = static_cast<char>(chance.Next());
      // Real messages with damaged bodies, too.
      const std::uint32_t id = PKS_CB_USER_LOGIN::messageId;
      // The remainder picks the form. With 0 the bytes become the body of a login, with 1 the body
      // of a world entry, and with 2 they go out raw, without a valid head.
      if (i % 3 == 0) nonsense = SocketData(id, nonsense).Bytes();
      if (i % 3 == 1) nonsense = SocketData(PKS_CZ_ENTER_WORLD::messageId, nonsense).Bytes();
      // The server may have closed the link already. MSG_NOSIGNAL turns that into an error result,
      // where a plain send would raise SIGPIPE and end the test program.
      send(links.back(), nonsense.data(), nonsense.size(), MSG_NOSIGNAL);
      // Stepping only at 0, 10, 20 and so on lets several connections and their bytes wait for the
      // server at once.
      if (i % 10 == 0) game.Step();
    }
  // A peer that sends request after request, and never reads.
  std::string requests;
  for (int i = 0; i < 2000; ++i) requests += SocketData(PKS_CB_SERVER_LIST::messageId, "").Bytes();
  const int deaf = Connect(open.accounts);
  for (int i = 0; i < 100; ++i) {
    // Nobody reads the answers, so the buffers fill up. A blocking send would then wait for a
    // server that runs in this same thread and could no longer step, hence MSG_DONTWAIT. How much
    // was really sent doesn't matter.
    send(deaf, requests.data(), requests.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    game.Step();
  }
  // The proof of survival: a proper player gets in while the bad links are still open. They are
  // closed only afterwards.
  EXPECT_EQ(game.Play().zoneID, Town);
  for (int link : links) close(link);
  close(deaf);
}

// A browser sends what any page tells it to, behind a head of its own.
TEST(Practice, DoesNotTakeAWebPageForAGame) {
  Game game;
  game.Connect();
  game.Login("anna");
  const int uid = game.Create("安娜").uid;
  const std::string head = "POST / HTTP/1.1\r\nHost: localhost\r\n\r\n";
  // The first two bytes, read as a little-endian length, are 'P' and 'O', so 80 + 79 * 256 =
  // 20304. With 6 more for the message's head, the server would take 20310 bytes as one message.
  // The blanks fill the request up to there, so the login starts exactly where a second message
  // would.
  const std::size_t taken = 6 + ('P' | 'O' << 8);  // for the first message
  const auto message = [](const auto& m) { return SocketData(m.messageId, wire::Encode(m)).Bytes(); };
  // If the server went on reading after the web head, it would log in as anna and delete her
  // character.
  const std::string request = head + std::string(taken - head.size(), ' ') +
                              message(PKS_CB_USER_LOGIN{.account_id = "anna", .mainId = 1}) +
                              message(PKS_CB_DELETE_CHARACTER{.char_uid = uid});
  const int browser = Connect(game.server->Open().accounts);
  send(browser, request.data(), request.size(), MSG_NOSIGNAL);
  // Gives the server time to act on the whole request before the link is closed, so that a wrong
  // deletion would have happened by now.
  for (int i = 0; i < 50; ++i) game.Step();
  close(browser);
  EXPECT_EQ(game.Login("anna").character_list.size(), 1u);
}

TEST(Practice, DoorsLeadToOtherZonesAndBack) {
  Game game;
  game.Play();
  // The second door is looked for in the list that comes with the zone behind the first, so the
  // order of the pairs is the route.
  for (const auto& [door, zone] : {std::pair{"TownToField", Field}, {"FieldToTown", Town}}) {
    int id = 0;
    for (const auto& person : game.Next<PKS_ZC_NPC_INFOList>().npc_list)
      if (person.npcName == door) {
        id = person.instance_id;
        // The player has to stand at the door before using it, so the trigger waits until the walk
        // has been reported as ended.
        NET::Send(PKS_CZ_CHARACTER_MOVE{.x = person.x, .y = person.y});
      }
    ASSERT_NE(id, 0) << door;
    game.Next<PKS_ZC_CHARACTER_STOP>();
    NET::Send(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = id});
    EXPECT_EQ(game.Arrive().zoneID, zone);
  }
}

// Games let one stand a little beside it, as behind a stall.
TEST(Practice, AWayFromBesideTheGroundLeadsThroughNoWall) {
  const TempFolder folder;
  std::ofstream file(folder.path + "/Yard.bytes", std::ios::binary);
  const auto write = [&](std::int32_t number) { file.write(reinterpret_cast<const char*>(&number), sizeof number); };
  // The file starts with three numbers, followed by pairs of x and y, one for each free cell. The
  // cells (9, 0) and (9, 9) are written twice, which the ground has to bear.
  for (int head = 0; head < 3; ++head) write(0);
  for (int i = 0; i < 10; ++i)  // two lanes, and one that joins them at their end
    for (const auto& [x, y] : {std::pair(i, 0), {i, 9}, {9, i}}) write(x), write(y);
  // Puts the buffered bytes on disk before Ground opens the file.
  file.close();
  const practice::Ground yard(folder.path + "/Yard.bytes");
  // The start lies two beside the lane y = 0 and seven from the lane y = 9, so the way must begin
  // on the nearer one, at (0, 0). Cutting straight across to y = 9 would be shorter but leads over
  // no ground. Four points fit a start, a corner at each end of the joining lane, and the goal.
  const auto way = yard.Way({0, 2}, {0, 9});
  ASSERT_EQ(way.size(), 4u);
  EXPECT_EQ(practice::Distance(way[0], {0, 0}), 0);
  for (std::size_t i = 1; i < way.size(); ++i) EXPECT_TRUE(yard.Clear(way[i - 1], way[i])) << i;
}

TEST(Practice, LedPlayersGoAroundObstacles) {
  Game game;
  game.Play();
  game.Keep<PKS_ZC_FieldObject_MOVE>();
  const practice::Ground& ground = game.There().GroundOf(Town);
  int longest = 0;
  for (const auto& person : game.Next<PKS_ZC_NPC_INFOList>().npc_list) {
    if (game.Me().zone != Town) break;  // it was a door
    const auto isWalking = [&] { return game.Me().Walks(game.There().now); };
    game.Forget<PKS_ZC_FieldObject_MOVE>();
    NET::Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = person.npcName, .targetType = 1});
    // The result isn't checked, because a person close by may need no walk. The second wait then
    // lasts until the player stands still.
    game.Until(isWalking, 40);
    game.Until([&] { return !isWalking(); });
    int legs = 0;
    while (game.Has<PKS_ZC_FieldObject_MOVE>()) {
      const auto leg = game.Next<PKS_ZC_FieldObject_MOVE>();
      // Others in the zone move, too, and their legs say nothing about this way.
      if (leg.instance_id != game.Me().id) continue;
      ++legs;
      const practice::Point from{leg.position->x, leg.position->y}, to{leg.destination->x, leg.destination->y};
      // A leg that starts or ends off the free ground can't be clear along its whole length. It is
      // accepted only if it is shorter than 3, which allows the last bit to a stall but no way
      // through a wall.
      const bool isBesideWall = !ground.Free(from) || !ground.Free(to);  // where somebody has set up a stall
      EXPECT_TRUE(ground.Clear(from, to) || (isBesideWall && practice::Distance(from, to) < 3)) << person.npcName;
    }
    longest = std::max(longest, legs);
  }
  // At least one walk must have had a bend. Otherwise straight lines alone would have passed the
  // checks above.
  EXPECT_GT(longest, 1);
}

TEST(Practice, TalkingToSomebodyEndsALedWalk) {
  Game game;
  game.Play();
  const auto people = game.Next<PKS_ZC_NPC_INFOList>().npc_list;
  const auto mayor = std::ranges::find(people, std::string("ZhenZhang"), &PKS_ZC_NPC_INFO::npcName);
  ASSERT_NE(mayor, people.end());
  NET::Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = "WeiBing", .targetType = 1});
  const auto isLed = [&] { return game.Me().ledTo != 0 && game.Me().Walks(game.There().now); };
  game.Until(isLed);
  ASSERT_TRUE(isLed());
  // The talk is with someone other than the person the walk leads to, so it can't be the walk's
  // own end that brings the answer.
  NET::Send(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = mayor->instance_id});
  EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().sender_instance_id, mayor->instance_id);
  EXPECT_FALSE(isLed());
  // Checked apart from isLed, which would also turn false if only the goal were forgotten and the
  // player walked on.
  EXPECT_FALSE(game.Me().Walks(game.There().now));
}

TEST(Practice, MountingOrDressingOnTheWayOnlyChangesThePace) {
  constexpr int Stag = 50001001, Costume = 30421;
  Game game;
  game.PlayVeteran();
  practice::Give(game.Me(), Costume, 1);
  const auto costume = game.Me().character->items.back().uid;
  // Brings the player to the same spot before each change and sets it on a led walk from there.
  // Interactions that came on the way are dropped, so that the one read at the end belongs to this
  // walk.
  const auto lead = [&] {
    NET::Send(PKS_CZ_CHARACTER_MOVE{.x = 14, .y = -13});
    ASSERT_TRUE(game.Until([&] { return practice::Distance(game.Me().At(game.There().now), {14, -13}) < 0.1; }));
    NET::Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = "WeiBing", .targetType = 1});
    ASSERT_TRUE(game.Until([&] { return game.Me().ledTo && game.Me().Walks(game.There().now); }));
    game.Forget<PKS_ZC_INTERACTION>();
  };
  game.Keep<PKS_ZC_INTERACTION>();
  for (const std::function<void()>& change : {std::function([&] { NET::Send(PKS_CZ_PET_MOUNTS{.TypeId = Stag}); }),
                                              {[&] { NET::Send(PKS_CZ_CARD_EQUIP{.card_uid = costume}); }}}) {
    lead();
    game.Keep<PKS_ZC_CHARACTER_INFO>();
    game.Forget<PKS_ZC_CHARACTER_INFO>();
    // Copied before the change, since the player's own fields are about to be rewritten.
    const int goal = game.Me().ledTo, pace = game.Me().speed;
    const double arrives = game.Me().arrives;
    const practice::Point corner = game.Me().to;
    change();
    game.Next<PKS_ZC_CHARACTER_INFO>();
    EXPECT_EQ(practice::Distance(game.Me().to, corner), 0);
    // A smaller speed value means a quicker player. If the change lowered it, the arrival must
    // come earlier by more than 0.01, and if it didn't, the arrival mustn't come earlier.
    EXPECT_EQ(game.Me().speed < pace, game.Me().arrives < arrives - 0.01);
    // The walk was neither ended nor led elsewhere: it still finishes with a talk to the person it
    // was meant for.
    EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().sender_instance_id, goal);
  }
}

TEST(Practice, AskingForADistantThingLeadsThePlayerThere) {
  constexpr int Plain = 501;
  Game game;
  game.PlayVeteran();
  practice::Player& me = game.Me();
  practice::EnterZone(me, Plain);
  game.Arrive();
  const auto things = game.There().In(Plain);
  const auto vein = std::ranges::find(things, "banzhuan_1", &practice::Unit::name);
  ASSERT_NE(vein, things.end());
  // Makes sure that the thing is out of reach, so that being within 3 of it at the end proves a
  // walk.
  ASSERT_GT(practice::Distance(me.to, (*vein)->to), 20);
  NET::Send(PKS_CZ_CHARACTER_COLLECT{.TargetId = (*vein)->id});
  EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().sender_instance_id, (*vein)->id);
  EXPECT_LT(practice::Distance(me.At(game.There().now), (*vein)->to), 3);
}

TEST(Practice, TheCoachAsksForGoldAndAHighEnoughLevel) {
  Game game;
  game.Play();
  int driver = 0;
  for (const auto& person : game.Next<PKS_ZC_NPC_INFOList>().npc_list)
    if (person.npcName == "CheFu") {
      driver = person.instance_id;
      NET::Send(PKS_CZ_CHARACTER_MOVE{.x = person.x, .y = person.y});
    }
  game.Next<PKS_ZC_CHARACTER_STOP>();
  NET::Send(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = driver});
  EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().message, "Warp");
  NET::Send(PKS_CZ_INTERACTION{.message = "3", .argString = "", .argInt = 3});
  // The line says that the road there is bad and that one should come back at level 10. It is the
  // refusal for a low level, given before gold matters.
  EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().argString, "那边的路不好走，10 级再来吧。");
  for (const bool rich : {false, true}) {
    for (auto* one : game.server->GetWorld().In<practice::Player>(0))
      if (!one->Wanders()) one->character->currencies[3] = rich ? 60 : 10;
    NET::Send(PKS_CZ_INTERACTION{.message = "2", .argString = "", .argInt = 2});
    // Only the poor pass is answered with a line of text. The rich one travels, which the arrival
    // below confirms.
    if (!rich) EXPECT_EQ(game.Next<PKS_ZC_INTERACTION>().message, "MessageLine");
  }
  EXPECT_EQ(game.Arrive().zoneID, Field);
}

TEST(Practice, MonstersFightDieAndPay) {
  Game game;
  const int me = game.Play().myself->info->id;
  NET::Send(PKS_CZ_MOVE_ZONE{.zone_id = Field});
  game.Arrive();
  EXPECT_FALSE(game.Next<PKS_ZC_MONSTER_INFOList>().monster_list.empty());
  auto& world = game.server->GetWorld();
  const auto goToOne = [&] {
    auto monsters = world.In<practice::Monster>(Field);
    ASSERT_FALSE(monsters.empty());
    const auto at = monsters[0]->At(world.now);
    NET::Send(PKS_CZ_CHARACTER_MOVE{.x = at.x, .y = at.y});
  };
  goToOne();
  world.Find(me)->hp = 1'000'000;  // it strikes back only when struck
  bool dead = false;
  for (int blow = 0; blow < 100 && !dead; ++blow) {
    // Waiting for the monster's attack tells who is attacking and sets the pace, one blow in
    // return for each. The loop ends at the first death or after 100 blows.
    const auto attack = game.Next<PKS_ZC_CHARACTER_ATTACK>(8000);  // it has noticed
    ASSERT_EQ(attack.damage_list[0].target_id, me);
    NET::Send(PKS_CZ_CHARACTER_SKILL{.target_instance_id = attack.attacker_id, .target_type = 1, .skill_id = 111});
    for (const auto& hit : game.Next<PKS_ZC_CHARACTER_SKILL>().damage_list) dead |= hit.hp_result == 0;
  }
  ASSERT_TRUE(dead);
  EXPECT_TRUE(game.Next<PKS_ZC_MONSTER_REMOVE>().isDead);
  EXPECT_EQ(game.Next<PKS_ZC_REWARD>().OwnerId, me);

  goToOne();
  ASSERT_TRUE(game.Until(
      [&] {
        // Checked again and again while waiting, so health regained in between can't save the
        // player from the next hit. A value of 0 stays 0, because the smaller one is taken.
        world.Find(me)->hp = std::min(world.Find(me)->hp, 1);
        return world.Find(me)->Dead();
      },
      8000));
  NET::Send(PKS_CZ_REVIVE{.type = 1});
  EXPECT_EQ(game.Next<PKS_ZC_REVIVE>().result, 1);
  EXPECT_EQ(game.Arrive().zoneID, Town);
}

TEST(Practice, ALateStepInOneZoneIsNoWalkInTheNext) {
  Game game;
  game.Play();
  practice::EnterZone(game.Me(), 2);
  // Sent after the server has changed the zone but before the game has arrived, so it still speaks
  // of the place left behind. The server must not turn it into a walk in the new zone.
  NET::Send(PKS_CZ_CHARACTER_MOVE{.x = 50, .y = 50});
  game.Arrive();
  ASSERT_TRUE(game.Until([&] { return game.Me().settled; }));
  EXPECT_FALSE(game.Me().Walks(game.There().now));
}

TEST(Practice, ABlowEndsAWalk) {
  Game game;
  game.Play();
  const auto walk = [&] {
    // One step to the side of the last goal: long enough to be caught walking, short enough to end
    // soon.
    NET::Send(PKS_CZ_CHARACTER_MOVE{.x = game.Me().to.x + 1, .y = game.Me().to.y});
    ASSERT_TRUE(game.Until([&] { return game.Me().Walks(game.There().now); }));
  };
  walk();
  // The first walk ends by itself with a stop. The second is cut short by the blow, and the two
  // must not be confused.
  game.Next<PKS_ZC_CHARACTER_STOP>();
  walk();
  const practice::Point said = game.Me().to;
  game.Ask<PKS_ZC_CHARACTER_SKILL>(PKS_CZ_CHARACTER_SKILL{.skill_id = 111});
  EXPECT_FALSE(game.Me().Walks(game.There().now));
  // The player counts as standing at the end of the walk it reported, not at the point it had got
  // to on the server.
  EXPECT_LT(practice::Distance(game.Me().At(game.There().now), said), 0.01f) << "the game strikes from there";
  EXPECT_TRUE(game.Me().told) << "word of its end would break off the blow";
}

// After a lost line the server is far behind, and the game asks for the next thing at once.
struct LateStep : Game {
  static constexpr float Far = 14;
  // Reports a far place and returns without waiting, so the next request reaches the server while
  // its own idea of the place is more than 14 behind.
  void StandAt(practice::Point place) {
    ASSERT_GT(practice::Distance(Me().At(There().now), place), Far);
    NET::Send(PKS_CZ_CHARACTER_MOVE{.x = place.x, .y = place.y});
  }
};

TEST(Practice, TalksAndLedWalksStartFromTheReportedPlace) {
  LateStep game;
  game.Play();
  const auto people = game.Next<PKS_ZC_NPC_INFOList>().npc_list;
  const auto scholar = std::ranges::find(people, "LeiNuo", &PKS_ZC_NPC_INFO::npcName);
  ASSERT_NE(scholar, people.end());
  const practice::Point start = game.Me().to;
  game.StandAt({scholar->x, scholar->y});
  const PKS_CZ_CHARACTER_TRIGGER talk{.target_instance_id = scholar->instance_id};
  EXPECT_EQ(game.Ask<PKS_ZC_INTERACTION>(talk).sender_instance_id, scholar->instance_id);

  game.StandAt(start);
  NET::Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = "WeiBing", .targetType = 1});
  ASSERT_TRUE(game.Until([&] { return game.Me().ledTo != 0; }));
  // The led walk must begin exactly at the place just reported, not where the server last had the
  // player.
  EXPECT_EQ(practice::Distance(game.Me().from, start), 0);
}

TEST(Practice, BlowsStartFromTheReportedPlaceUnlessLed) {
  LateStep game;
  game.PlayVeteran();
  practice::EnterZone(game.Me(), Field);
  game.Arrive();
  ASSERT_TRUE(game.Until([&] { return game.Me().settled; }));
  const auto slimes = game.There().In<practice::Monster>(Field);
  const auto slime =
      std::ranges::max_element(slimes, {}, [&](const auto* one) { return practice::Distance(one->to, game.Me().to); });
  game.StandAt((*slime)->At(game.There().now));
  const PKS_CZ_CHARACTER_SKILL blow{.target_instance_id = (*slime)->id, .target_type = 1, .skill_id = 111};
  // The blow hits something only if it is reckoned from the reported place beside the slime.
  EXPECT_FALSE(game.Ask<PKS_ZC_CHARACTER_SKILL>(blow).damage_list.empty());

  NET::Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = "FieldSlime1", .targetType = 2});
  ASSERT_TRUE(game.Until([&] { return game.Me().Walks(game.There().now); }));
  const practice::Point gotTo = game.Me().At(game.There().now);
  // Enough of the way must be left, or stopping here and jumping to its end would look the same.
  ASSERT_GT(practice::Distance(gotTo, game.Me().to), 1);
  practice::EndWalk(game.Me());
  // On a led walk the server chose the way itself, so ending it leaves the player where it has got
  // to.
  EXPECT_EQ(practice::Distance(game.Me().to, gotTo), 0);
}

TEST(Practice, AnswersEveryJourneyByTheWorldMap) {
  using Result = PKS_ZC_ENTER_ZONE::RESULT;
  constexpr int WorldMap = 4, Forest = 3, FirstDungeon = 101;
  Game game;
  game.Play();
  // The journey that succeeds comes last, since it takes the player out of the town.
  for (const auto& [zone, result] :
       {std::pair{Forest, Result::LEVEL}, {FirstDungeon, Result::CLOSED}, {Field, Result::SUCCESS}}) {
    EXPECT_EQ(game.Ask<PKS_ZC_ENTER_ZONE>(PKS_CZ_QUEST_WRAP{.targetID = zone, .targetType = WorldMap}).result, result);
    if (result == Result::SUCCESS) continue;
    // A refused journey also stops the player. Stops of others are skipped until its own comes,
    // and HasFailure ends the loop if none does.
    int stopped = 0;  // others stop, too
    while (stopped != game.Me().id && !HasFailure()) stopped = game.Next<PKS_ZC_CHARACTER_STOP>().instance_id;
  }
}

TEST(Practice, NotesTheRequestsThatItLeftUnanswered) {
  Game game;
  game.Play();
  NET::Send(PKS_CZ_HEARTBEAT{});       // needs none
  NET::Send(PKS_CZ_WONDERLAND_END{});  // which the game never sends
  // This request is answered, and it was sent after the other two on the same line, so both have
  // been handled once its answer is here.
  game.Ask<PKS_ZC_DUNGEONSTATES>(PKS_CZ_GET_DUNGEONSTATE{});
  EXPECT_EQ(game.There().unanswered, std::set<std::string>{"PKS_CZ_WONDERLAND_END"});
}

TEST(Practice, AnswersTheGamesWebRequestsAndNoOthers) {
  // Port 0 lets the system pick free ports, and Open tells which ones they are.
  practice::Server server({0, 0, 0}, {});
  const std::pair<const char*, const char*> requests[] = {
      {"GET /Version.xml?p=12", "200"},
      {"GET /Announcement.xml", "200"},
      {"GET /../server.cpp", "404"},
      {"GET //etc/passwd", "404"},
      {"GET /", "404"},
      {"POST /pay/1/2", "200"},
      {"GET /pay/1/2", "404"},  // as a picture on any web page could ask
      {"POST /pay/1/2 HTTP/1.1\r\nOrigin: http://elsewhere", "403"},
  };
  for (const auto& [beginning, status] : requests) {
    const int link = Connect(server.Open().web);
    // The version and host are added to every entry. In the last one, which brings a head line of
    // its own, they end up behind the origin's address, which stays a foreign one.
    const std::string request = beginning + std::string(" HTTP/1.1\r\nHost: x\r\n\r\n");
    send(link, request.data(), request.size(), 0);
    std::string answer;
    char part[4096];
    // Client and server take turns in one thread, so receiving must not block. A count of 0 means
    // that the server has closed the link and the answer is whole, while a negative one means
    // nothing has come yet.
    for (int i = 0; i < 1000; ++i) {
      server.Step(0, 0.001);
      const auto count = recv(link, part, sizeof part, MSG_DONTWAIT);
      if (count == 0) break;
      if (count > 0) answer.append(part, static_cast<std::size_t>(count));
    }
    // The first twelve characters are "HTTP/1.1 " with its nine and the three digits of the
    // status.
    EXPECT_EQ(answer.substr(0, 12), std::string("HTTP/1.1 ") + status) << beginning;
    close(link);
  }
}
