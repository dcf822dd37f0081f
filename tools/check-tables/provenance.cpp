#include "provenance.h"

#include <algorithm>

// What can only be made of itself, over any number of steps, can't be had.
bool Provenance::CanBeHad(const std::string& thing) {
  const auto isHad = [&](const std::string& part) { return part == "0" || m_had.contains(part); };
  const auto isPaid = [&](const Gift& gift) { return std::all_of(gift.price.begin(), gift.price.end(), isHad); };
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
  const std::string& ways = thing.at("DropPosition");
  std::vector<std::string> wrong;
  for (size_t begin = 0; begin < ways.size();) {
    const size_t end = std::min(ways.find('|', begin), ways.size()), colon = ways.find(':', begin);
    if (colon >= end ||
        !LeadsTo(thing.at("id"), ways.substr(begin, colon - begin), ways.substr(colon + 1, end - colon - 1)))
      wrong.push_back(ways.substr(begin, end - begin));
    begin = end + 1;
  }
  return wrong;
}
