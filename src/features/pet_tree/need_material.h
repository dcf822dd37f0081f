#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "player/item_replies.h"

// So many of an item are needed for something.
class NeedMaterial : public base::Tracked {
 public:
  NeedMaterial(int needCount, base::Shared<Share::CardInfo> material)
      : NeedCount(needCount), Material(std::move(material)) {}
  int NeedCount;
  base::Shared<Share::CardInfo> Material;  // may be one that the player doesn't have

  int CurrentCount() const;  // as that record has it
  int HeldCount() const;     // in the bag, now
  bool IsHave() const { return HeldCount() >= NeedCount; }
  bool CanCombine() const;                                  // there is one, or it can be made
  base::List<base::Shared<NeedMaterial>> NeedList() const;  // of which it is made; empty when it can't be

  // --- nothing in the game calls these
  void Combine(ReplyTo<PKS_ZC_ITEM_COMBIN> done) const;
  void ResCombine(const PKS_ZC_ITEM_COMBIN& m) const;
};
using INeedMaterial = NeedMaterial;
