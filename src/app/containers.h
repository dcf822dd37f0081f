#pragma once
#include <stdexcept>
#include <utility>
#include <vector>

// A map that keeps its keys in the order in which they came: a removed key that comes again stands at the end. For
// small ones, which are searched from the start.
template <class K, class V>
class DictionaryEx {
 public:
  void Add(K key, V value) {
    if (Find(key)) throw std::invalid_argument("the key is already there");
    m_entries.emplace_back(std::move(key), std::move(value));
  }
  void Set(const K& key, V value) {
    if (V* old = Find(key)) *old = std::move(value);
    else m_entries.emplace_back(key, std::move(value));
  }
  V* Find(const auto& key) {
    for (auto& entry : m_entries)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  bool ContainsKey(const auto& key) { return Find(key) != nullptr; }
  bool Remove(const auto& key) {
    return std::erase_if(m_entries, [&](auto& entry) { return entry.first == key; }) != 0;
  }
  void Clear() { m_entries.clear(); }
  int Count() const { return static_cast<int>(m_entries.size()); }
  std::pair<K, V>& At(int position) { return m_entries.at(position); }
  auto begin() { return m_entries.begin(); }
  auto end() { return m_entries.end(); }

 private:
  std::vector<std::pair<K, V>> m_entries;
};

// Records in a ring, for paging through them: after the last comes the first. Unknown records and places read T().
template <class T>
class DbNode {
 public:
  void Append(T item) { m_items.push_back(std::move(item)); }
  T Remove(const T& item) { return RemoveAt(IndexOf(item)); }
  T RemoveAt(int i) {
    T item = GetItemAt(i);
    if (Has(i)) m_items.erase(m_items.begin() + i);
    return item;
  }
  void MoveToHead(const T& item) {
    if (int i = IndexOf(item); i > 0) std::rotate(m_items.begin(), m_items.begin() + i, m_items.begin() + i + 1);
  }
  void Clear() { m_items.clear(); }

  int GetLength() const { return static_cast<int>(m_items.size()); }
  bool IsEmpty() const { return m_items.empty(); }
  T GetItemAt(int i) const { return Has(i) ? m_items[i] : T(); }
  T Next(const T& item) const { return Step(item, 1); }
  int IndexOf(const T& item) const {
    auto it = std::find(m_items.begin(), m_items.end(), item);
    return it == m_items.end() ? -1 : static_cast<int>(it - m_items.begin());
  }

  // --- nothing in the game calls these
  void InsertBefore(T item, int i) {
    if (Has(i)) m_items.insert(m_items.begin() + i, std::move(item));
  }
  void InsertAfter(T item, int i) {
    if (Has(i)) m_items.insert(m_items.begin() + i + 1, std::move(item));
  }
  T Prev(const T& item) const { return Step(item, GetLength() - 1); }
  int GetTimes(const T& item) const {
    return IsEmpty() ? -1 : static_cast<int>(std::count(m_items.begin(), m_items.end(), item));
  }

 private:
  bool Has(int i) const { return i >= 0 && i < GetLength(); }
  T Step(const T& item, int by) const {
    int i = IndexOf(item);
    return i < 0 ? T() : m_items[(i + by) % GetLength()];
  }
  std::vector<T> m_items;
};
