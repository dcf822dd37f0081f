#pragma once
#include <string>

#include "base/ordered_map.h"

// Whole numbers by name; one that is missing reads 0.
class VekStat {
 public:
  int operator[](std::string_view key) const {
    const int* value = internalDict.Find(key);
    return value ? *value : 0;
  }
  void Set(const std::string& key, int value) { internalDict.Set(key, value); }
  auto begin() const { return internalDict.begin(); }
  auto end() const { return internalDict.end(); }

  friend VekStat operator+(const VekStat& c1, const VekStat& c2) { return Sum(c1, c2, 1); }
  friend VekStat operator-(const VekStat& c1, const VekStat& c2) { return Sum(c1, c2, -1); }

  // --- nothing in the game calls these
  void Add(const std::string& key, int value);  // throws for a key that is there
  bool ContainsKey(std::string_view key) const { return internalDict.Contains(key); }
  bool Remove(std::string_view key);
  void Clear() { internalDict.Clear(); }
  int Count() const { return internalDict.Count(); }

 private:
  static VekStat Sum(const VekStat& c1, const VekStat& c2, int sign);
  base::OrderedMap<std::string, int> internalDict;
};
