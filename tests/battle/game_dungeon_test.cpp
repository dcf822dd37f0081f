// A dungeon as the game plays it: the player's own actor goes in, and the answers of the battle reach the actors.
#include "actors/zone.h"
#include "battle/local_server/server_entry.h"
#include "net/local_battle.h"
#include "net/messages/dungeons.h"
#include "net/messages/world.h"

namespace {

// Joins both ends in one process: requests go to the local server, and its answers change the
// actors of the zone.
class Mine : public Zone {
 public:
  // The player's place and stats are set before AddActor, because the server takes the player from
  // the current actor. The request comes last, once the zone runs and the rewards have arrived.
  Mine() {
    (*this)[Me].Info->cPos = {-36, 42};
    (*this)[Me].BindPosition(true);
    PKS_ZC_NATURELIST stats{.InstanceId = Me};
    for (auto [key, value] : {std::pair{NatureType::PRO_MAX_HP, 3000},
                              {NatureType::PRO_ATK, 90},
                              {NatureType::PRO_HIT, 100},
                              {NatureType::speed, 300},
                              {NatureType::attackSpeed, 1000},
                              {NatureType::attackRange, 20},
                              {NatureType::CAL_HP, 3000}})
      stats.list.push_back({.key = static_cast<int>(key), .value = value});
    Receive(stats);
    Frame();
    ServerEntry::inst().Start(DataListManager::inst.GetData("Zone", "Mine1"));
    ServerEntry::inst().AddActor(*PLAYER::CurrentActor());
    Receive(PKS_ZC_DUNGEON_MONSTER_REWARDS{});
    Request(PKS_CZ_MAP_LOADING_DONE{});
  }
  // The server is shared by the process, so it is released for the next test.
  ~Mine() { ServerEntry::inst().Release(); }

  // Also checks that the local battle takes the message.
  void Request(const auto& message) { EXPECT_TRUE(NET::SendLocally(message.messageId, wire::Encode(message))); }
  // The server moves first, so that the frame after it can show what came of it.
  void Fight(float seconds) {
    for (float t = 0; t < seconds; t += 1 / 30.0f) {
      ServerEntry::inst().Update(1 / 30.0f);
      Frame();
    }
  }
  // Looks only at the nineteen ids after the player's own. If two are equally far, the lower id
  // stays, and without any the result is null.
  Ptr<Actor> Nearest() {
    Ptr<Actor> nearest;
    for (int id = Me + 1; id < Me + 20; ++id)
      if (Has(id) && (!nearest || Distance(*nearest) > Distance((*this)[id]))) nearest = &(*this)[id];
    return nearest;
  }
  double Distance(Actor& other) { return Vec2::GetRange((*this)[Me].Pos(), other.Pos()); }
};

TEST(GameDungeon, TheActorsShowTheLocalBattle) {
  Mine mine;
  mine.Fight(3);
  Ptr<Actor> slime = mine.Nearest();
  ASSERT_TRUE(slime);
  EXPECT_TRUE(slime->Info->IsMonster());
  // The id is kept so that the actor is looked up anew each time; the health is what later blows
  // are compared with.
  const int id = slime->Info->id, full = slime->Info->hp;

  // Each step aims at where the monster is now and walks for a second, nine times at most.
  for (int steps = 0; steps < 9 && mine.Distance(mine[id]) > 2; ++steps) {  // it strolls meanwhile
    mine.Request(PKS_CZ_CHARACTER_MOVE{.x = mine[id].Pos().x, .y = mine[id].Pos().y});
    mine.Fight(1);
  }
  // A little more than the 2 of the loop, so a last short move does not fail the test.
  ASSERT_LT(mine.Distance(mine[id]), 3);
  // A blow may miss, so up to nine are tried, half a second apart, until the health changes.
  for (int blow = 0; blow < 9 && mine[id].Info->hp == full; ++blow) {
    const Vec2 at = mine[id].Pos(), way = at - mine[Zone::Me].Pos();
    mine.Request(PKS_CZ_CHARACTER_SKILL{.target_instance_id = id,
                                        .target_type = 1,
                                        .skill_id = 111,
                                        .angleX = way.x,
                                        .angleY = way.y,
                                        .posX = at.x,
                                        .posY = at.y});
    mine.Fight(0.5f);
  }
  EXPECT_LT(mine[id].Info->hp, full);
  // The player only waits here, up to twenty seconds, for the monster to strike back.
  for (int blow = 0; blow < 20 && mine[Zone::Me].Info->hp == 3000; ++blow) mine.Fight(1);  // its first ones may miss
  EXPECT_LT(mine[Zone::Me].Info->hp, 3000);
}

}  // namespace
