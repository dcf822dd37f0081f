// Where each thing comes from and what it is good for. Things are items, currencies and pets, by their ids.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

using Cells = std::map<std::string, std::string>;

class Provenance {
 public:
  struct Gift {
    std::string table, row;          // where it is got; no row: the server hands it out by itself
    std::vector<std::string> price;  // the things that have to be had for it
  };
  void Give(const std::string& thing, Gift gift) { m_gifts[thing].push_back(std::move(gift)); }
  void Take(const std::string& thing) { m_taken.insert(thing); }
  // The function of this number leads to what these places give: tables, or single rows like "Stage:12001".
  void AddWay(const std::string& function, std::set<std::string> places) { m_ways[function] = std::move(places); }

  bool CanBeHad(const std::string& thing);
  bool IsTaken(const std::string& thing) const { return m_taken.contains(thing); }
  // Those of the ways of its row ("DropPosition") on which it isn't to be had.
  std::vector<std::string> FalseWays(const Cells& thing) const;

 private:
  bool LeadsTo(const std::string& thing, const std::string& kind, const std::string& target) const;

  std::map<std::string, std::vector<Gift>> m_gifts;
  std::set<std::string> m_taken;
  std::map<std::string, std::set<std::string>> m_ways;
  std::set<std::string> m_had;
};
