#pragma once
#include <string_view>
#include <type_traits>

#include "base/callback.h"
#include "base/ordered_map.h"
#include "base/ref.h"

// Thrown for reading a key that isn't held. StringKey is its name in the table "NatureORM".
struct KeyNotFound : base::MissingValue {
  KeyNotFound(int key, std::string name);
  int IntKey;
  std::string StringKey;
};

// Whole numbers by id, with callbacks that run when they are written.
class WatchedValues : public base::Tracked {
 public:
  using OnChange = base::Callback<void()>;

  // An id as a number, as a member of its enumeration, or by its name in the table "NatureORM".
  struct Key {
    Key(int id) : id(id) {}
    template <class E>
      requires std::is_enum_v<E>
    Key(E id) : id(static_cast<int>(id)) {}
    Key(std::string_view name);
    Key(const char* name) : Key(std::string_view(name)) {}
    int id;
    std::string_view name;
  };

  int operator[](const Key& key) const;  // throws KeyNotFound for one that isn't held
  // `onChange` runs at every later write; passing it again doesn't make it run twice.
  int Get(const Key& key, const OnChange& onChange = nullptr);
  void Set(const Key& key, int value, const OnChange& onChange = nullptr);  // calls the listeners in any case
  bool ContainKey(const Key& key) const { return dic.Contains(key.id); }

  struct Value {
    int count = 0;
    base::Signal<> OnChange;
  };
  base::OrderedMap<int, Value> dic;

  // --- nothing in the game calls this
  void RemoveOnChange(const Key& key, const OnChange& onChange);
};
