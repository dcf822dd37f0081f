// What things cost, in diamonds. Every shop, exchange and recipe that names its amounts counts.
#pragma once

#include <optional>

#include "provenance.h"

namespace tables {

class Prices {
 public:
  using Gifts = std::map<std::string, std::vector<Provenance::Gift>>;
  using Boxes = std::multimap<std::string, std::vector<Amount>>;  // what may be in them
  Prices(const Gifts& gifts, const Boxes& boxes);

  // Empty when a part of it can't be bought.
  std::optional<double> Of(const std::vector<Amount>& things) const;
  // What makes no sense: the thing, and the end of a sentence about it.
  std::vector<std::pair<std::string, std::string>> Faults() const;

 private:
  std::optional<double> Of(const Provenance::Gift& gift) const;  // for one piece of what it gives

  const Gifts& m_gifts;
  const Boxes& m_boxes;
  std::map<std::string, double> m_least;
};

}  // namespace tables
