// Where each thing comes from and what it is good for. Things are items, currencies and pets, by their ids.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "tables.h"

namespace tables {

class Provenance {
 public:
  struct Gift {
    std::string table, row;     // where it is got; no row: the server hands it out by itself
    double count;               // so many at once; 0: the table doesn't say
    std::vector<Amount> price;  // what has to be had for it
  };
  enum class Use { Once, Often };  // in a life, at the same place

  void Give(const std::string& thing, Gift gift) { m_gifts[thing].push_back(std::move(gift)); }
  void Take(const std::string& thing, Use use = Use::Often);
  // The function of this number leads to what these places give: tables, or single rows like "Stage:12001".
  void AddWay(const std::string& function, std::set<std::string> places) { m_ways[function] = std::move(places); }

  const std::map<std::string, std::vector<Gift>>& Gifts() const { return m_gifts; }
  bool CanBeHad(const std::string& thing);
  bool IsTaken(const std::string& thing) const { return m_uses.contains(thing); }
  bool IsTakenOften(const std::string& thing) const { return IsTaken(thing) && m_uses.at(thing) == Use::Often; }
  // The ways in the thing's row ("DropPosition") that don't lead to it.
  std::vector<std::string> FalseWays(const Cells& thing) const;

 private:
  bool LeadsTo(const std::string& thing, const std::string& kind, const std::string& target) const;

  std::map<std::string, std::vector<Gift>> m_gifts;
  std::map<std::string, Use> m_uses;
  std::map<std::string, std::set<std::string>> m_ways;
  std::set<std::string> m_had;
};

}  // namespace tables
