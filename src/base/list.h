#pragma once
#include <algorithm>
#include <vector>

#include "base/ref.h"

namespace base {

// A vector whose [] checks: outside the list it throws MissingValue.
template <class T>
class List : public std::vector<T> {
  using Base = std::vector<T>;

 public:
  using Base::Base;
  List() = default;
  List(Base v) : Base(std::move(v)) {}

  typename Base::reference operator[](std::size_t i) { return Base::operator[](Checked(i)); }
  typename Base::const_reference operator[](std::size_t i) const { return Base::operator[](Checked(i)); }

  int Count() const { return static_cast<int>(this->size()); }
  bool Contains(const T& value) const { return IndexOf(value) >= 0; }
  int IndexOf(const T& value) const {
    auto it = std::find(this->begin(), this->end(), value);
    return it == this->end() ? -1 : static_cast<int>(it - this->begin());
  }
  // Removes the first equal one; false when there is none.
  bool Remove(const T& value) {
    auto it = std::find(this->begin(), this->end(), value);
    if (it == this->end()) return false;
    this->erase(it);
    return true;
  }

 private:
  std::size_t Checked(std::size_t i) const {
    if (i >= this->size()) ThrowMissing();
    return i;
  }
};

}  // namespace base
