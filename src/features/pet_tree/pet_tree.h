#pragma once
#include "base/callback.h"
#include "base/ordered_map.h"

class AbiltyBook;
struct PKS_ZC_PetResourcesList;
namespace Share {
class PetInfo;
}

using AbilityBookMap = base::OrderedMap<int, base::Shared<AbiltyBook>>;

// A nest on the branch: one pet in its forms, and the places of its books; both by their "SubType".
class PetNode : public base::Tracked {
 public:
  explicit PetNode(int nodeNum) : NodeNum(nodeNum) {}
  int NodeNum;  // from 1
  base::OrderedMap<int, base::Shared<Share::PetInfo>> Petlist;
  AbilityBookMap BookList;

  base::Shared<Share::PetInfo> CurrentPet() const;       // the player's highest form, else the first; null without any
  base::Shared<Share::PetInfo> Form(int subType) const;  // or null
  base::Shared<Share::PetInfo> GetPrevPetInfo(int subType) const { return Form(subType - 1); }
  bool IsHasPet() const;
  bool IsShadow() const;   // the node before it is empty, too
  bool IsReady() const;    // its pet can be had now
  float LineLong() const;  // how far the player's virtue reaches towards the next node, 0 to 1
  int AbilityBookCount() const { return BookList.Count(); }

  // --- nothing in the game calls these
  int StarCount() const;
  void Resetting() {}
  static constexpr int Help = 9999;
  base::Shared<Share::PetInfo> GetNextPetInfo(int subType) const { return Form(subType + 1); }
};
using IPetNode = PetNode;

// All mounts of the game and all places for ability books, by their ids in "PetMounts" and "AbilitySlot".
class PetTree {
 public:
  static void Init();
  static void Forget();  // the player's books
  static base::OrderedMap<int, base::Shared<PetNode>> AllNodes;
  static base::OrderedMap<int, base::Shared<Share::PetInfo>> Pets;
  static AbilityBookMap AbilityBooks;

  static inline base::Signal<> refresh;      // the tree must be drawn anew
  static inline base::Signal<> RefershCoin;  // the tree's coin has changed; silent until CoinCount is first called
  static void Refresh() { refresh(); }
  static void MyRefershCoin() { RefershCoin(); }
  static int CoinCount();
  static const AbilityBookMap& BookDic();  // the player's
  static bool IsCanUseBookshelf();
  static bool IsHaveRedPoint();

  static bool IsGetEveryday();  // what the pets bring was already taken today
  static bool CanHarvest();     // it wasn't, and somebody lives there to bring it
  static void GetSomethingEveryDay(base::Callback<void(const PKS_ZC_PetResourcesList&)> done);
  static void ResGetSomethingEveryDay(const PKS_ZC_PetResourcesList& m);

  static constexpr const char* Help = "PetHelp";
  static constexpr int HelpTitle = 4041;

  // --- nothing in the game calls these
  static void RefreshUIPetTree() { refresh(); }
  static void Close();
};

namespace PLAYER {
extern AbilityBookMap AbilityBooks;  // in the order in which the player came by them
extern bool isOpenNewPet;            // while the news of a new pet goes round
}  // namespace PLAYER
