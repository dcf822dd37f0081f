/*
 * Works out the least price of things, starting from thing 4 at 1 and following the gifts that are
 * paid for. The constructor fills m_least, and both forms of Of read it, so their answers are
 * final once it is done. Faults then compares boxes with their contents, and the places that sell
 * the same thing with each other.
 */
#include "prices.h"

#include <algorithm>
#include <cstdio>

namespace tables {

namespace {

std::string ToText(double diamonds) {
  char text[32];
  std::snprintf(text, sizeof text, "%.3g", diamonds);
  return text;
}

std::string PaidWith(const Provenance::Gift& gift) {
  std::string things;
  for (const Amount& part : gift.price) things += (things.empty() ? " for " : " and ") + part.thing;
  return things;
}

}  // namespace

// A price may depend on others, so all are worked out again until nothing gets cheaper.
Prices::Prices(const Gifts& gifts, const Boxes& boxes) : m_gifts(gifts), m_boxes(boxes), m_least{{"4", 1}} {
  for (bool news = true; news;) {
    news = false;
    for (const auto& [thing, ways] : m_gifts)
      for (const Provenance::Gift& way : ways) {
        const auto price = Of(way);
        // A price has to fall by more than about a tenth of a percent to count as news: from 10,
        // 9.9 is taken and 9.995 isn't. Otherwise rounding in exchanges that form a circle could
        // keep the loop going.
        if (!price || (m_least.contains(thing) && m_least[thing] <= *price * 1.001)) continue;
        m_least[thing] = *price;
        news = true;
      }
  }
}

std::optional<double> Prices::Of(const Provenance::Gift& gift) const {
  // Free gifts and unknown counts say nothing about a price. Where both are known, 60 of thing 4
  // for 3 pieces make 60 / 3 = 20 for one.
  if (gift.count <= 0 || gift.price.empty()) return {};
  double sum = 0;
  for (const Amount& part : gift.price) {
    const auto least = m_least.find(part.thing);
    if (part.count <= 0 || least == m_least.end()) return {};
    sum += least->second * part.count;
  }
  return sum / gift.count;
}

// What no shop sells may be a box, and is worth what is in it.
std::optional<double> Prices::Of(const std::vector<Amount>& things) const {
  double sum = 0;
  for (const Amount& thing : things) {
    const auto least = m_least.find(thing.thing);
    const auto box = m_boxes.find(thing.thing);
    const auto each = least != m_least.end() ? least->second : box != m_boxes.end() ? Of(box->second) : std::nullopt;
    if (!each) return {};
    sum += *each * thing.count;
  }
  return sum;
}

std::vector<std::pair<std::string, std::string>> Prices::Faults() const {
  std::vector<std::pair<std::string, std::string>> faults;
  for (const auto& [box, contents] : m_boxes) {
    const auto least = m_least.find(box);
    const auto worth = Of(contents);
    // A box may cost from half of its contents to one percent more: with 100 inside, 60 is fine,
    // 45 and 110 are not.
    if (least != m_least.end() && worth && (least->second > *worth * 1.01 || least->second < *worth / 2))
      faults.emplace_back(box, "costs " + ToText(least->second) + " diamonds, and holds what costs " + ToText(*worth));
  }
  for (const auto& [thing, ways] : m_gifts) {
    std::map<std::string, double> places;  // the first price counts: later ones of an exchange rise
    for (const Provenance::Gift& way : ways)
      if (const auto price = Of(way)) places.try_emplace(way.table + PaidWith(way), *price);
    const auto [cheapest, dearest] =
        std::minmax_element(places.begin(), places.end(), [](auto& a, auto& b) { return a.second < b.second; });
    // Both iterators are the end when no way has a price, so the test for empty has to come first.
    // With 10 as the cheapest, 20 passes and 21 doesn't.
    if (!places.empty() && dearest->second > 2 * cheapest->second * 1.01)
      faults.emplace_back(thing, "costs " + ToText(dearest->second) + " diamonds in " + dearest->first + ", and " +
                                     ToText(cheapest->second) + " in " + cheapest->first);
  }
  return faults;
}

}  // namespace tables
