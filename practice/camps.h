#pragma once
#include <memory>

#include "practice/instance.h"

// What the files about the two camps share.
namespace practice {

enum CampNumber { Freedom = 1, Royal };     // as in Character::camp; 0: no camp
constexpr int Prestige = 5, CampCoin = 38;  // currencies
inline int OtherCamp(int camp) { return Freedom + Royal - camp; }

std::vector<Player*> CampByPrestige(World& world, int camp);  // all its members, the most renowned first
int RankInCamp(Player& player);                               // from 1; 0 without a camp
bool IsCelebrity(Player& player);
Player* LeaderOf(World& world, int camp);
int LastVictor(World& world);             // of the battle for the flags
void ShowVictor(World& world, int camp);  // on the battlefield's board

// --- the battlefield, on which both battles are fought

class Battlefield;

// One battle. It keeps the field until it is over, even while no player is there.
class Contest {
 public:
  explicit Contest(Battlefield& field) : m_field(field) {}
  virtual ~Contest() = default;
  virtual void Arrived(Player&) {}
  virtual void Step() = 0;
  virtual void Fell(Player& who, Player& by) = 0;
  bool over = false;
  int victor = 0;  // the winning camp, once the battle is over

 protected:
  Battlefield& m_field;
};
std::unique_ptr<Contest> DueFlagBattle(Battlefield& field);  // null at other hours, or if it has been fought
std::unique_ptr<Contest> DueHonorBattle(Battlefield& field);
bool MayEnterBattlefield(Player& player);

class Battlefield final : public Instance {
 public:
  std::unique_ptr<Contest> contest;
  std::vector<Unit*> flags;  // of the three areas
  std::array<int, 3> owners{};

  void Muster();  // summons companions, until each side has its number of fighters
  void Arrived(Player& player) override;
  void Returned(Player& player) override;
  void Step() override;
  void Fell(Unit& who, Unit& by) override;
  bool TeamsSetOff() const override { return !contest; }  // the envoy sends them to the gate
};

// --- the building (camp_build.cpp)
bool CarriesGem(Player& player);  // one to hand in to the envoy

}  // namespace practice
