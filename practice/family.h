#pragma once
// The families, for their dungeon, their party and their war. Some of the company keep eight of them alive.
#include <span>

#include "net/messages/family.h"
#include "practice/ledger.h"

namespace practice {

enum FamilyCoin { Contribution = 53, FrozenContribution };
enum FamilyResult { FamilyDone = 1, FamilyRefused = 2, NotInAFamily = 44 };

struct Family {
  enum Title { Leader = 1, Deputy, Elite, Plain };
  struct Member {
    int title = Plain, contributed = 0;
    KEEP(title, contributed)
  };
  int id = 0, camp = 0;
  std::string name, declaration, notice;
  int contribution = 0, ofTheWeek = 0;
  std::map<int, Member> members;             // by uid
  std::map<int, base::DateTime> applicants;  // when they applied, by uid
  KEEP(id, camp, name, declaration, notice, contribution, ofTheWeek, members, applicants)

  int Level(World& world) const;
  int Chief() const;  // the uid
  bool IsOfficer(int uid) const { return members.contains(uid) && members.at(uid).title <= Deputy; }
};

constexpr int VeteransFamily = 2048;
std::map<int, Family>& Families(World& world);                       // by id
Family* FamilyOf(const Player& player);                              // null if it has none
std::vector<Player*> MembersOf(World& world, const Family& family);  // the most powerful first
std::vector<const Family*> FamiliesOfCamp(World& world, int camp, int Family::*bestBy);
PKS_ZC_FAMILY_SIMPLE_INFO Describe(World& world, const Family& family);
std::string LastSeen(World& world, int uid);

void TakeIn(Family& family, Player& player, Family::Member as = {});
void SendOut(Family& family, Player& player, bool kicked = true);  // false: it has left of its own accord

// Its family, its title and the family's level. The dungeon adds its stages: see Additions.
void TellOfFamily(Player& player);

// The entries from `page * size` on; empty if there is no such page.
template <class T>
std::span<const T> PageOf(const std::vector<T>& all, int page, int size = 20) {
  const auto first = std::int64_t{page} * size;
  if (first < 0 || first >= std::ssize(all)) return {};
  return std::span(all).subspan(first, std::min<std::int64_t>(size, std::ssize(all) - first));
}

}  // namespace practice
