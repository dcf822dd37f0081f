/*
 * Holds the list that Subjects constructors fill, made at first use so that static ones in any
 * file may register.
 */
#include "net/subjects.h"

namespace NET {

std::vector<std::function<std::unique_ptr<Memory>()>>& Subjects::All() {
  static std::vector<std::function<std::unique_ptr<Memory>()>> all;
  return all;
}

std::vector<std::unique_ptr<Memory>> Subjects::Remember() {
  std::vector<std::unique_ptr<Memory>> memories;
  for (const auto& remember : All()) memories.push_back(remember());
  return memories;
}

}  // namespace NET
