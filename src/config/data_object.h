#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <variant>

#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"

enum class ValueType { INT, FLOAT, STRING };

// A named value that reads as any of its kinds. A text that is no number reads 0.
class Property : public base::Tracked {
 public:
  using Value = std::variant<int, float, std::string>;
  Property(std::string key, Value value) : key(std::move(key)), value(std::move(value)) {}

  std::string key;
  Value value;

  int GetInt() const;

  // --- nothing in the game calls these
  ValueType Type() const { return static_cast<ValueType>(value.index()); }
  float GetFloat() const;
  std::string GetString() const;  // trimmed; floats with up to seven digits
  base::Shared<Property> Clone() const { return base::Make<Property>(key, value); }
};

// Named values that begin as the cells of a row and then change.
class DataObject {
 public:
  int id = 0;  // of the row
  std::string name;
  base::OrderedMap<std::string, base::Shared<Property>> properties;

  void Init(Row data);                                     // throws at a value that is already there
  base::Shared<Property> Get(std::string_view key) const;  // null when it is missing
  int GetInt(std::string_view key) const;                  // 0 then
  void Set(const std::string& key, Property::Value value);
  void Foreach(const std::function<void(Property&)>& action) const;

  // --- nothing in the game calls these
  float GetFloat(std::string_view key) const;         // 0
  std::string GetString(std::string_view key) const;  // ""
  void Set(base::Shared<Property> prop);  // a new one is shared with the caller; otherwise its value is copied
};
