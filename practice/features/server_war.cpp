// The war between servers: at its hour the celebrities meet those of another server, and both sides hunt three bosses,
// one after the other. A boss pays the side that strikes it down. A side is the number of its server.
#include "net/messages/actors.h"
#include "net/messages/chat.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "practice/camps.h"
#include "practice/chat.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/friends.h"
#include "practice/monster.h"
#include "practice/news.h"
#include "practice/teams.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace practice {
namespace {

const Row& ServerWarRules(World& world) { return world.tables["BattleConfig"][1]; }

// The open row of BattleTime, or null.
const Row* ServerWarHour(World& world) {
  const base::TimeSpan now = world.Clock().TimeOfDay();
  for (const Row& hour : world.tables["BattleTime"].rows)
    if (base::TimeSpan::Parse(hour.Text("Start")) <= now && now <= base::TimeSpan::Parse(hour.Text("End")))
      return &hour;
  return nullptr;
}

// The server that the player's own is fighting now; 0 if it takes no part.
int RivalServer(Player& me) {
  World& world = *me.world;
  const Row* hour = ServerWarHour(world);
  if (!hour || world.Clock() < OpeningOf(me).Date().AddDays(ServerWarRules(world).Int("StartBattleDay"))) return 0;
  bool takesPart = false;
  int rival = 0;
  for (const Row& row : world.tables["BattleMapList"].rows) {
    if (row.Int("time") != hour->Id()) continue;
    if (row.Int("zoneId") == me.character->server) takesPart = true;
    else rival = row.Int("zoneId");
  }
  return takesPart ? rival : 0;
}

// A ticket is good for the whole day, and a boss pays a character once, however often it comes back.
struct ServerWarDay {
  bool admitted = false;
  std::set<int> bosses;
  KEEP(admitted, bosses)
};
const Kept<ServerWarDay> serverWarDays("ServerWar");

bool ShowTicket(Player& me) {
  bool& admitted = serverWarDays(me).admitted;
  return admitted = admitted || Pay(me, me.world->tables["ActivityConfig"][1].Int("ZoneWarTicket"), 1);
}

// Anybody whom the player knows is from the same server, so no rival.
bool Knows(Player& me, const Player& one) {
  const int family = me.character->family;
  return AreFriends(me, one.Uid()) || (family && one.character->family == family) ||
         std::ranges::count(Teammates(me), &one);
}

class ServerWar final : public Instance {
 public:
  explicit ServerWar(int rival) : m_rival(rival) {}

  bool MonstersPay() const override { return false; }

  void Arrived(Player& me) override {
    constexpr int Allies = 2, Rivals = 3;
    me.side = me.character->server;
    if (std::exchange(m_attack, std::max(1, me.attack))) return;
    m_life = me.maxHp;
    int allies = 0, rivals = 0;
    for (const Player* one : CompanyNear(*world, me.level - 6, CompanySize)) {
      if (allies < Allies) {
        ++allies;
        Summon(*world, one->Uid(), zone, me.to, me.side).follows = me.id;
      } else if (rivals < Rivals && !Knows(me, *one)) {
        ++rivals;
        Summon(*world, one->Uid(), zone, RivalCamp, m_rival).getsUpAfter = 30;
      }
    }
    After(5, [this] { CallBoss(); });
  }

  void Step() override {
    if (!world->Every(1)) return;
    if (!ServerWarHour(*world)) return SendHome();
    const Unit* boss = world->Find(m_boss);
    for (Companion* one : world->In<Companion>(zone))
      if (boss && one->side == m_rival && one->route.empty() && Distance(one->to, boss->to) > 4)
        one->route = {boss->to};
  }

  void Fell(Unit& who, Unit& by) override {
    constexpr int ForARival = 10;
    auto* victor = dynamic_cast<Player*>(&by);
    if (who.id == m_boss) BossFell(static_cast<Monster&>(who), by);
    else if (victor && !victor->Wanders() && who.kind == Unit::PLAYER) Give(*victor, Prestige, ForARival);
  }

 private:
  static constexpr Point RivalCamp{-1, -15};
  static constexpr struct {
    int monster;
    Point lair;  // of the first boss: in sight of arrivals
    const char* prize;
  } Bosses[] = {{5112, {0, 23}, "4:20|38:100"}, {5203, {0, 0}, "4:30|38:150"}, {5204, {0, 0}, "4:50|38:250"}};
  enum Notice { BossAppears = 111, BossIsSlain = 115 };  // for the first boss; those for the others follow

  void CallBoss() {
    constexpr int Blows = 80;
    const Row& kind = world->tables["Monster"][Bosses[m_slain].monster];
    Monster& boss = Spawn(*world, kind.Id(), zone, Bosses[m_slain].lair,
                          static_cast<float>(m_attack * Blows) / kind.Float("PRO_MAX_HP"));
    boss.attack = m_life / 6;
    m_boss = boss.id;
    world->Tell(zone, PKS_ZC_ANNOUNCEMENT{.type = BossAppears + m_slain});
  }

  void BossFell(const Monster& boss, const Unit& by) {
    const auto* victor = dynamic_cast<const Player*>(&by);
    world->Tell(zone, PKS_ZC_ANNOUNCEMENT{.type = BossIsSlain + m_slain,
                                          .list = {std::to_string(boss.row.Id()),
                                                   SignOf(victor ? victor->character->camp : 0), by.name}});
    for (Player* player : world->Guests(zone))
      if (player->side == by.side && serverWarDays(*player).bosses.insert(m_slain).second)
        Reward(*player, Bosses[m_slain].prize);
    m_boss = 0;
    if (++m_slain < std::ssize(Bosses)) return After(15, [this] { CallBoss(); });
    for (Player* player : world->Guests(zone)) SystemLine(*player, "今天的首领都倒下了");
  }

  void SendHome() {
    for (Player* player : world->Guests(zone)) {
      SystemLine(*player, "跨服战结束了");
      ReturnToWorld(*player);
    }
  }

  int m_rival;
  int m_attack = 0, m_life = 0;  // of the first arrival; bosses are measured by it
  int m_boss = 0, m_slain = 0;
};

bool GoToServerWar(Player& me, const PKS_CZ_QUEST_WRAP& m) {
  using Result = PKS_ZC_ENTER_ZONE::RESULT;
  constexpr int WorldMap = 4;
  World& world = *me.world;
  if (m.targetType != WorldMap || m.targetID != ServerWarRules(world).Int("MapId")) return false;
  const bool tooYoung = me.level < world.ZoneRow(m.targetID).Int("mapLv");
  const int rival = RivalServer(me);
  const bool may = rival && !tooYoung && IsCelebrity(me);
  if (may && ShowTicket(me)) {
    EnterZone(me, Open<ServerWar>(world, m.targetID, rival).zone);
  } else {
    me.Send(PKS_ZC_ENTER_ZONE{.result = tooYoung ? Result::LEVEL : may ? Result::TICKET : Result::CLOSED});
    TellStop(world, me);
  }
  return true;
}

// The game tells friend from foe by their servers.
void ShowServerOfSide(Player& one, PKS_ZC_CHARACTER_INFO& looks) {
  if (one.Wanders() && InstanceOf<ServerWar>(one)) looks.MainId = one.side;
}

const Answers answers{GoToServerWar};
const Additions additions{ShowServerOfSide};
void GiveVeteranATicket(Player& me) { Give(me, me.world->tables["ActivityConfig"][1].Int("ZoneWarTicket"), 1); }

const Feature feature{{.veteran = GiveVeteranATicket, .newDay = [](Player& me) { serverWarDays(me) = {}; }}};

}  // namespace
}  // namespace practice
