#pragma once
#include <algorithm>
#include <iterator>
#include <vector>

namespace Extension {

// --- nothing in the game calls these
// A new list of the elements that pass, in their order.
template <class List, class Passes>
auto IOSWhere(const List& source, Passes passes) {
  std::vector<std::decay_t<decltype(*std::begin(source))>> found;
  std::copy_if(std::begin(source), std::end(source), std::back_inserter(found), passes);
  return found;
}

}  // namespace Extension
