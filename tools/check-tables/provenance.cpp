/*
 * Collects what is given and taken, and tells from that whether a thing can be had, and which ways
 * in its row don't lead to it. Gifts must be complete before the first call of CanBeHad, because
 * its result is kept in m_had and isn't worked out again once something is in there.
 */
#include "provenance.h"

#include <algorithm>

namespace tables {

void Provenance::Take(const std::string& thing, Use use) {
  auto [known, fresh] = m_uses.try_emplace(thing, use);
  // Often wins over Once, whichever comes first; a later Once changes nothing.
  if (use == Use::Often) known->second = use;
}

// What can only be made of itself, over any number of steps, can't be had.
bool Provenance::CanBeHad(const std::string& thing) {
  const auto isHad = [&](const Amount& part) { return m_had.contains(part.thing); };
  const auto isPaid = [&](const Gift& gift) { return std::all_of(gift.price.begin(), gift.price.end(), isHad); };
  // Free gifts get in at once, as all_of holds for an empty price, and further rounds add what can
  // then be paid for. If A costs B and B costs A, and nothing else gives them, neither gets in.
  for (bool news = m_had.empty(); news;) {
    news = false;
    for (const auto& [given, gifts] : m_gifts)
      if (!m_had.contains(given) && std::any_of(gifts.begin(), gifts.end(), isPaid)) news = m_had.insert(given).second;
  }
  return m_had.contains(thing);
}

bool Provenance::LeadsTo(const std::string& thing, const std::string& kind, const std::string& target) const {
  constexpr const char *Dungeon = "2", *Function = "3";
  if (kind != Dungeon && kind != Function) return true;  // a text, or the screen for taking apart or combining
  const auto way = m_ways.find(target);
  const auto gifts = m_gifts.find(thing);
  return gifts != m_gifts.end() && std::any_of(gifts->second.begin(), gifts->second.end(), [&](const Gift& gift) {
           if (kind == Dungeon) return gift.table == "Stage" && gift.row == target;
           return way != m_ways.end() &&
                  (way->second.contains(gift.table) || way->second.contains(gift.table + ":" + gift.row));
         });
}

std::vector<std::string> Provenance::FalseWays(const Cells& thing) const {
  std::vector<std::string> wrong;
  for (const std::string& way : Split(CellOf(thing, "DropPosition"), '|')) {
    const auto fields = Split(way, ':');
    // An empty cell splits into one empty way, which is no fault.
    if (!way.empty() && (fields.size() < 2 || !LeadsTo(CellOf(thing, "id"), fields[0], fields[1])))
      wrong.push_back(way);
  }
  return wrong;
}

}  // namespace tables
