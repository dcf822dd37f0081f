#pragma once
#include <array>
#include <map>

#include "base/callback.h"
#include "base/list.h"
#include "config/data_list.h"
#include "engine/core/math.h"
#include "net/messages/pet_tree.h"

class NeedMaterial;
class PetNode;

// One of the three lines of an ability book.
struct AbiltyAttribute {
  using Kind = PKS_ZC_AbilityType::RESULT;
  struct Range {
    int min = 0, max = 0;
  };
  using Ranges = std::map<int, Range>;  // by attribute

  Kind Type = Kind::IS_CLOSED;
  int Count = 0;
  static constexpr int BestColor = 3;
  int color = 0;  // how well it was rolled, from 0
  int Min = 0, Max = 0;

  void Recast(const PKS_ZC_AbiltyAttribute& m, const Ranges& ranges = {});
  bool IsPerfect() const { return color == BestColor; }
  bool CanCast() const { return Type != Kind::IS_CLOSED; }
  bool IsRolled() const { return CanCast() && Type != Kind::IS_OPEN; }
  std::string Name() const;
  engine::Color Color() const;
  std::string nColor() const;  // the same, inside a text
};

// Marks an open line of a book.
struct Star {
  int Position = 0;      // of the line, from 1
  bool IsSolid = false;  // the line is perfect
};
using IStar = Star;

// A place for a book on a node of the pet tree, a row of "AbilitySlot", and the player's book in it.
class AbiltyBook : public base::Tracked {
 public:
  static constexpr int kLines = 3;
  using Locks = std::array<bool, kLines>;
  template <class Message>
  using Reply = base::Callback<void(const Message&)>;

  static int AbilityType2Index(AbiltyAttribute::Kind type);  // its row in "NatureORM"; 0 open, −1 closed

  explicit AbiltyBook(const Row& row);
  ~AbiltyBook();
  Row SlotData;
  base::Ref<::PetNode> PetNode;
  bool IsHavaBook = false;
  std::array<AbiltyAttribute, kLines> Lines;
  base::List<PKS_ZC_AbilityBook> tenResults;  // of ten re-rolls: paid for, until one is chosen or all are given up
  AbiltyAttribute& A1() { return Lines[0]; }
  AbiltyAttribute& A2() { return Lines[1]; }
  AbiltyAttribute& A3() { return Lines[2]; }

  void Init(const PKS_ZC_AbilityBook& m);  // the player has it
  void Reset();

  int ID() const { return SlotData.ID(); }
  int Position() const { return SlotData.GetInt("Position"); }
  int SubType() const { return SlotData.GetInt("SubType"); }
  int VirtueRequire() const { return SlotData.GetInt("VirtueRequire"); }
  int PropOpenFee1() const { return SlotData.GetInt("PropOpenFee1"); }  // diamonds for the second line …
  int PropOpenFee2() const { return SlotData.GetInt("PropOpenFee2"); }  // … and the third
  const base::Shared<NeedMaterial>& Book();                             // the item that opening it takes
  int BookID() const { return SlotData.GetInt("BookID"); }
  int Quality();
  bool CanOpen() const;
  int OpenLines() const;  // the first always counts
  base::List<Star> Stars() const;

  // --- the tree's coin for one re-roll and for ten, by the number of locks
  int CostLock0() const { return SlotData.GetInt("CostLock0"); }
  int CostLock1() const { return SlotData.GetInt("CostLock1"); }
  int CostLock2() const { return SlotData.GetInt("CostLock2"); }
  int CostLock0X10() const { return TenTimes(CostLock0()); }
  int CostLock1X10() const { return TenTimes(CostLock1()); }
  int CostLock2X10() const { return TenTimes(CostLock2()); }
  struct Costs {
    int once, tenTimes;
  };
  Costs CostsWith(const Locks& locks) const;

  // --- requests, each with the function that gets its answer
  void Open(Reply<PKS_ZC_AbilityBook> done);
  void Recast(const Locks& locks, int times, Reply<PKS_ZC_RecastResult> done);
  void ChooseAbilityRecast(int recastnum, Reply<PKS_ZC_RecastResult> done);  // a refusal goes to Recast's function
  void GiveUpResults();  // of ten re-rolls, or they would be back at the next login
  void OpenAbilityAttribute2(Reply<PKS_ZC_AbilityOpenSlot2> done);
  void OpenAbilityAttribute3(Reply<PKS_ZC_AbilityOpenSlot3> done);
  void OpenAbilityAttribute2And3(Reply<PKS_ZC_AbilityOpenSlot2And3> done);

  void ResOpen(const PKS_ZC_AbilityBook& m);
  void ResRecast(const PKS_ZC_RecastResult& m);
  void ResOpenAbilityAttribute2(const PKS_ZC_AbilityOpenSlot2& m);
  void ResOpenAbilityAttribute3(const PKS_ZC_AbilityOpenSlot3& m);
  void ResOpenAbilityAttribute2And3(const PKS_ZC_AbilityOpenSlot2And3& m);

  // --- nothing in the game calls these
  void RecastResult(const PKS_ZC_AbilityBook&) {}
  static constexpr int DiamondOffset = 10, Help = 999;
  static AbiltyAttribute::Kind Index2AbilityType(int index);

 private:
  static int TenTimes(int once);
  template <class Message>
  void ResOpenLines(const Message& m, bool second, bool third, const Reply<Message>& done);

  AbiltyAttribute::Ranges m_ranges;
  base::Shared<NeedMaterial> item;
  Reply<PKS_ZC_AbilityBook> callbackOpen;
  Reply<PKS_ZC_RecastResult> callbackRecast, callbackChooseAbilityRecast;
  Reply<PKS_ZC_AbilityOpenSlot2> callbackOpenAbilityAttribute2;
  Reply<PKS_ZC_AbilityOpenSlot3> callbackOpenAbilityAttribute3;
  Reply<PKS_ZC_AbilityOpenSlot2And3> callbackOpenAbilityAttribute2And3;
};
using IAbiltyBook = AbiltyBook;
