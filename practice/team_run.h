#pragma once
#include <map>
#include <set>

#include "net/messages/dungeons.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"

namespace practice {

// A dungeon that a team has entered together. Its monsters are measured by the first player who arrives, so that a
// fight is worth having at any level.
class TeamRun : public Instance {
 public:
  explicit TeamRun(const Row& row) : stage(row) {}
  void TakeIn(Player& captain);  // with the whole team; each pays one of the day's entries, and in the vault a key
  void Win();

  const Row& stage;
  bool over = false;

 protected:
  virtual void Begin(Player& first) = 0;
  virtual void Go() {}  // each step between the beginning and the end
  void End();           // nothing fights any more

  std::vector<int> Kinds(bool bosses) const;  // the monsters of the stage's row
  Monster& Release(int monster, Point at, int blowsToSlay);
  bool IsRewarded(const Player& player) const { return m_rewarded.contains(player.Uid()); }
  Amounts Prize(Player& player) const;  // the stage's, or without an entry the one for helping; doesn't give it
  void Score(const Unit& who, int points);
  base::List<PKS_ZC_DAMAGE_RANK> Ranking() const;

 private:
  void Arrived(Player& me) final;
  void Step() final;

  std::vector<int> m_members;
  std::set<int> m_rewarded;
  std::map<int, int> m_points, m_toldLife;  // by uid
  int m_attack = 0, m_life = 0;             // of the first player; 0: nobody has arrived
};

// The two kinds that are fought at the town's gate, and the bosses of the world.
TeamRun& OpenGuard(World& world, const Row& stage);
TeamRun& OpenTower(World& world, const Row& stage);
void LeadToTheBoss(Player& captain, const Row& stage);
bool CanChallenge(Player& me, const Row& boss);  // each time that it wakes, until it is beaten

}  // namespace practice
