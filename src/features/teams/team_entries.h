#pragma once
#include "player/currencies.h"

class DungeonInfo;

// How often each kind of team dungeon can be entered in a day, and the purchase of one entry more.
struct TeamDungeonKind {
  int type = 0;  // of DEF_DUNGEON
  CurrenciesType entries{}, purchases{};
  // The columns of "VIP" and "DungeonCost"; without them no entries are sold.
  const char *entriesColumn = nullptr, *purchasesColumn = nullptr, *priceColumn = nullptr;
  int limit = 0;  // the row of "Limit" that opens it

  static const TeamDungeonKind& Of(int dungeonType);  // one that counts nothing for any other

  bool IsSold() const { return priceColumn; }
  int EntriesLeft() const;  // these bring the day's counters up to date first
  int Bought() const;
  int Allowance() const;  // purchases in a day
  int NextPurchase() const;
  int Price() const;  // of the next one
};

void CheckEnterCount();  // a team has been formed for a dungeon: offers an entry when none is left
void AskToBuyEntry(const TeamDungeonKind& kind);  // the + beside a count

// The captain takes the team in. Without an entry left it may buy one first, or go unrewarded.
enum class EnterFrom { Row, FullTeam };
void EnterTeamDungeon(const DungeonInfo& dungeon, EnterFrom from);
