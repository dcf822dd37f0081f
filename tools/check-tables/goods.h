// The rules about things: where they come from, what they are good for, what they cost, and what their buttons do.
#pragma once

#include "prices.h"
#include "provenance.h"
#include "tables.h"

namespace tables {

class Goods {
 public:
  explicit Goods(const Tables& tables) : m_tables(tables) {}

  void BeginTable();
  // False when that is no rule about things.
  bool Follow(const std::string& table, const std::vector<std::string>& rule);
  // What is wrong, once all rules have been followed.
  std::vector<std::string> Faults();

 private:
  using Words = std::vector<std::string>;
  struct Claim {  // a rule that things are worth so much
    std::string where;
    double diamonds;
    std::vector<Amount> things;
  };

  const std::vector<Cells>& Rows(const std::string& table) const;
  bool FollowForTable(const std::string& table, const std::string& word, const Words& rest);
  bool FollowForRow(const std::string& table, const Cells& row, const Words& rule);
  void Give(const std::string& table, const Cells& row, const Words& rule);
  std::string NameOf(const std::string& id) const;  // for the beginning of a sentence
  void CheckUses(const std::string& table, const Cells& thing);
  void CheckButtons(const std::string& table, const Cells& thing);

  const Tables& m_tables;
  Provenance m_things;
  Prices::Boxes m_boxes;
  std::set<std::string> m_dropped, m_used;         // things
  std::map<std::string, std::string> m_exchanges;  // shops, by the kind of material that they take
  std::vector<Claim> m_claims;
  std::map<std::string, std::string> m_listed;  // tables whose screens list the dungeons that drop these things
  std::vector<std::string> m_goingRound, m_withWays, m_withButtons;  // tables
  // Of the table whose rules are being read
  Provenance::Use m_use = Provenance::Use::Often;
  const std::set<std::string>* m_reached = nullptr;  // its rows that come about; null: all

  std::vector<std::string> m_faults;
};

}  // namespace tables
