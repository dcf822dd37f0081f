#pragma once
#include <string>

#include "base/ref.h"

class DropInfoNew;
namespace Share {
class PetInfo;
}

// How a mount is had: the cells "ActivateType" and "ActivateNum" of its row, and what follows from them.
struct MountActivation {
  enum Kind {
    Free,
    Vip,
    CampLeader,
    Currency,     // bought …
    Debris,       // … or made of items: pieces of mounts,
    HolidayItem,  // those of the season,
    LoversItem,   // the lovers' reins
    Activity,     // handed out, never activated by the player
    PastHoliday,
    Unknown
  };
  explicit MountActivation(const Share::PetInfo& mount);
  Kind kind;
  int type, amount;  // type: the currency or the item, where there is one

  bool IsPurchase() const { return kind == Currency || IsItem(); }
  bool IsItem() const { return kind == Debris || kind == HolidayItem || kind == LoversItem; }
  bool IsWelfare() const;  // it is, or was, the mount of a holiday
  int Held() const;        // of what it is bought with
  bool IsMet() const;

  static constexpr const char* Atlas = "Mount_Icon";
  std::string GetCoinSpriteName() const;   // "" when nothing is paid
  std::string Unit() const;                // of the price, in a question
  std::string NeedOfItems() const;         // "needs 50 pieces, has 12"; "" for other kinds
  base::Shared<DropInfoNew> Ways() const;  // to earn the price; null for gold, diamonds and what isn't bought
};
