// Fights between two players: in the ring, and those between friends that are only watched.
#include "net/messages/actors.h"
#include "net/messages/friends.h"
#include "net/messages/world.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/fight_script.h"
#include "practice/friends.h"
#include "practice/instance.h"
#include "practice/looks.h"
#include "practice/ring.h"
#include "practice/skills.h"

namespace practice {
namespace {

struct Ring final : Instance {
  Ring(Bout bout, int challenger, std::shared_ptr<Character> standIn)
      : bout(std::move(bout)), challenger(challenger), standIn(std::move(standIn)) {}
  static constexpr Point Corners[] = {{3, 3}, {-3, -3}};
  Bout bout;
  int challenger;                      // uid
  std::shared_ptr<Character> standIn;  // played by the server; null between two real players
  // Both go from false to true once: begun keeps a second arrival from starting the clocks again,
  // over keeps a bout from being decided twice.
  bool begun = false, over = false;

  bool IsInArena() const { return bout.type == PKS_ZC_ENTER_DUNGEON::DungeonType::Arena; }
  std::optional<Point> Start(const Player& player) override { return Corners[player.Uid() == challenger ? 0 : 1]; }

  void Arrived(Player& me) override {
    constexpr double Settle = 1, Countdown = 1.7, Longest = 90, Patience = 30;
    if (IsInArena()) TellSkillsOfArena(me);
    // While somebody is still on the way, the one who has arrived gets a timer: if the bout hasn't
    // begun after 30, that player wins.
    if (std::ranges::any_of(world->Guests(zone), [](const Player* player) { return !player->settled; }))
      return After(Patience, [this, isChallenger = me.Uid() == challenger] {
        if (!begun) Decide(isChallenger);  // the opponent doesn't come
      });
    if (std::exchange(begun, true)) return;
    if (standIn) {
      auto made = std::make_unique<Companion>(*world, standIn);
      made->getsUpAfter = -1;
      made->arrived = true;
      made->hasPets = true;
      made->angle = 45;
      world->Tell(zone, Describe(world->Add(std::move(made), zone, Corners[1])));
    }
    After(Settle, [this] { world->TellEachGuest(zone, PKS_ZC_MAP_WAITING_TIME_END{}); });
    After(Settle + Countdown, [this] {
      for (Player* fighter : world->In<Player>(zone)) fighter->side = fighter->Uid() == challenger ? 0 : 1;
    });
    // If nobody has won by then, the challenger loses. After an earlier decision this call does
    // nothing.
    After(Longest, [this] { Decide(false); });
  }

  void Fell(Unit& who, Unit&) override {
    // The one who falls loses: a fallen challenger gives Decide(false). Units that aren't players,
    // when they fall, decide nothing.
    if (const auto* player = dynamic_cast<Player*>(&who)) Decide(player->Uid() != challenger);
  }
  void Left(Player& player) override {
    if (IsInArena()) TellSkills(player);
    // Walking out counts as defeat, unless the bout was already decided.
    Decide(player.Uid() != challenger);
  }

  void Decide(bool challengerWins) {
    if (std::exchange(over, true)) return;
    for (Player* fighter : world->In<Player>(zone)) {
      fighter->side = 0;
      if (!dynamic_cast<Companion*>(fighter)) bout.decided(*fighter, (fighter->Uid() == challenger) == challengerWins);
    }
  }
};

void BeginFriendlyBout(Player& challenger, Player& challenged) {
  constexpr int ForFun = 13001;
  const auto tell = [](Player& player, bool won) {
    if (won) return TellEnd(player, PKS_ZC_DUNGEON_REWARD{.StarState = ""});
    // At once, or the loser's game would offer to revive it.
    player.Send(PKS_ZC_DUNGEON_REWARD{.Result = PKS_ZC_DUNGEON_REWARD::RESULT::FAIL_NO_PASS, .StarState = ""});
  };
  BeginBout(challenger, challenged,
            {.stage = ForFun, .type = PKS_ZC_ENTER_DUNGEON::DungeonType::ForFun, .decided = tell});
}

// The more powerful one wins, mostly. A stranger's fight is sent without fighters, which the game takes as a refusal.
void WatchFight(Player& me, const PKS_CZ_FRIEND_CHALLENGE& m) {
  base::RandomSource& chance = me.world->chance;
  FightScript fight;
  // A challenge to oneself is treated like one to a stranger: the fight stays empty.
  if (Player* other = Somebody(*me.world, m.friendUid); other && other != &me) {
    // Luck scales the player's power by 0.85 to 1.2. With 1000 against 1100 a factor above 1.1 is
    // needed; against more than 1200 no draw is enough. The winner is settled here, and WriteFight
    // is then given the outcome.
    const bool wins = static_cast<float>(me.power) * chance.RangeFloat(0.85f, 1.2f) > static_cast<float>(other->power);
    fight = WriteFight(me, *other, wins, chance.Range(1, 1'000'000));
  }
  me.Send(PKS_ZC_FRIEND_CHALLENGE{fight.info1, fight.info2, fight.script1, fight.script2});
}

const Duels duels(BeginFriendlyBout);
const Answers answers{WatchFight};

}  // namespace

void BeginBout(Player& challenger, Player& challenged, Bout bout) {
  World& world = *challenger.world;
  // An opponent who is absent or belongs to the wandering company is played by the server, from
  // the same character record.
  const bool isPlayed = bout.absent || challenged.Wanders();
  // Built before the bout is moved into the ring, because its stage and type mustn't be read from
  // it afterwards.
  const PKS_ZC_ENTER_DUNGEON answer{.DungeonId = bout.stage, .Type = bout.type};
  Ring& ring = Open<Ring>(world, world.tables["Stage"][bout.stage].Int("Scene"), std::move(bout), challenger.Uid(),
                          isPlayed ? challenged.character : nullptr);
  EnterDungeon(challenger, ring, answer);
  if (!isPlayed) EnterDungeon(challenged, ring, answer);
}

}  // namespace practice
