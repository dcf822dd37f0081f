/*
 * Keeps each entry in a heap slot of its own in m_entries, while m_places maps a key to the number
 * of its slot. Removing leaves a null slot and puts its number on m_free, from which the next new
 * key takes it; walks step over the null slots. Since entries are allocated one by one, a pointer
 * from Find() stays good while other keys are added, until its own entry goes.
 */
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/ref.h"

namespace base {

// Text keys are looked up without making a string.
template <class K>
struct KeyHash : std::hash<K> {};
template <>
struct KeyHash<std::string> {
  using is_transparent = void;
  // Agrees with the hash of an equal std::string, as the standard promises, so a literal or a view
  // finds the stored key.
  std::size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
};

// A map that is walked in order of insertion. Overwriting keeps the place; a key added after a removal takes the place
// that was freed last. Changes() lets a walk notice that the map was altered.
template <class K, class V>
class OrderedMap {
 public:
  struct Entry {
    // m_places holds a copy of its own, so changing this one would leave the entry findable under
    // its old key alone.
    K key;
    V value;
  };

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (auto& e : entries) Set(e.key, e.value);
  }
  // Null slots are copied too, since the numbers in m_free and m_places refer to slots by
  // position. The change count starts again at 0.
  OrderedMap(const OrderedMap& o) : m_free(o.m_free), m_places(o.m_places) {
    for (auto& e : o.m_entries) m_entries.push_back(e ? std::make_unique<Entry>(*e) : nullptr);
  }
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap o) {
    m_entries.swap(o.m_entries);
    m_free.swap(o.m_free);
    m_places.swap(o.m_places);
    ++m_changes;
    return *this;
  }

  V* Find(const auto& key) {
    auto it = m_places.find(key);
    return it == m_places.end() ? nullptr : &m_entries[it->second]->value;
  }
  const V* Find(const auto& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const auto& key) const { return m_places.find(key) != m_places.end(); }

  // The value of a key that must be there.
  V& At(const auto& key) {
    V* value = Find(key);
    if (!value) ThrowMissing();
    return *value;
  }
  const V& At(const auto& key) const { return const_cast<OrderedMap*>(this)->At(key); }

  // Makes the value when it is missing.
  V& operator[](const K& key) {
    if (V* value = Find(key)) return *value;
    return Set(key, V());
  }
  V& Set(const K& key, V value) {
    // Overwriting counts as a change too, and so does operator[] when it has to make the value.
    ++m_changes;
    if (V* old = Find(key)) return *old = std::move(value);
    std::size_t place = m_entries.size();
    if (m_free.empty()) {
      m_entries.push_back(std::make_unique<Entry>(Entry{key, std::move(value)}));
    } else {
      // After slots 0 and 1 were freed in that order, the next new key gets 1 and the one after it
      // gets 0.
      place = m_free.back();
      m_free.pop_back();
      m_entries[place] = std::make_unique<Entry>(Entry{key, std::move(value)});
    }
    m_places.emplace(key, place);
    return m_entries[place]->value;
  }
  bool Remove(const auto& key) {
    auto it = m_places.find(key);
    if (it == m_places.end()) return false;
    ++m_changes;
    std::size_t place = it->second;
    m_places.erase(it);
    m_free.push_back(place);
    m_entries[place].reset();
    return true;
  }
  void Clear() {
    ++m_changes;
    m_places.clear();
    m_entries.clear();
    // Old numbers left here would send the next Set() to slots that no longer exist.
    m_free.clear();
  }

  int Count() const { return static_cast<int>(m_places.size()); }
  bool Empty() const { return m_places.empty(); }
  int Changes() const { return m_changes; }

  // By position among the entries that are there.
  Entry& EntryAt(int index) {
    if (index >= 0 && index < Count()) {
      if (m_free.empty()) return *m_entries[index];
      // With the slots A, null, C and index 1, A lowers the index to 0, the null slot leaves it
      // alone, and C is returned.
      for (auto& entry : m_entries)
        if (entry && index-- == 0) return *entry;
    }
    ThrowMissing();
  }
  const Entry& EntryAt(int index) const { return const_cast<OrderedMap*>(this)->EntryAt(index); }

  template <class Slots, class E>
  struct Iterator {
    Slots* slots;
    std::size_t place;
    E& operator*() const { return *(*slots)[place]; }
    E* operator->() const { return &**this; }
    Iterator& operator++() {
      ++place;
      return Skip();
    }
    Iterator& Skip() {
      while (place < slots->size() && !(*slots)[place]) ++place;
      return *this;
    }
    // Asks for the size anew at each step, so entries appended during a walk are still reached.
    bool operator!=(std::nullptr_t) const { return place < slots->size(); }
  };
  auto begin() { return Iterator<Slots, Entry>{&m_entries, 0}.Skip(); }
  auto begin() const { return Iterator<const Slots, const Entry>{&m_entries, 0}.Skip(); }
  std::nullptr_t end() const { return nullptr; }

 private:
  using Slots = std::vector<std::unique_ptr<Entry>>;
  Slots m_entries;
  std::vector<std::size_t> m_free;
  std::unordered_map<K, std::size_t, KeyHash<K>, std::equal_to<>> m_places;
  int m_changes = 0;
};

}  // namespace base
