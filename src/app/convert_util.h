#pragma once
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "base/number.h"
#include "base/ordered_map.h"
#include "engine/core/object.h"

// Conversions that never fail: a bad cell or a bad field of a text reads 0 or false.
namespace ConvertUtil {

inline int ToInt(std::string_view value) { return base::ToInt(value); }

// The first active object whose name holds that text, depth first from the root.
base::Ptr<engine::Object> GetChildContanisName(std::string_view name, base::Ptr<engine::Object> rootBone);

// Whole numbers by name; a missing one reads 0.
class Stat {
 public:
  std::string Name;
  int operator[](std::string_view key) const {
    const int* value = internalDict.Find(key);
    return value ? *value : 0;
  }
  base::OrderedMap<std::string, int> internalDict;

  // --- nothing in the game calls this
  void Add(const std::string& key, int value) {
    if (internalDict.Contains(key)) throw std::invalid_argument("the key is already there: " + key);
    internalDict.Set(key, value);
  }
};

// A record names its fields for GetFieldByName and CopyFieldsTo:
//   static constexpr auto Fields() { return std::tuple(Field{"id", &Gift::id}, Field{"name", &Gift::name}); }
template <class Record, class Value>
struct Field {
  std::string_view name;
  Value Record::*member;
};
template <class Record, class Value>
Field(const char*, Value Record::*) -> Field<Record, Value>;
struct FieldInfo {
  std::string_view name;
  const std::type_info* type;
};
template <class Record>
void ForEachField(const auto& visit) {
  std::apply([&](const auto&... field) { (visit(field), ...); }, Record::Fields());
}

// --- nothing in the game calls these
inline int ToInt(char value) { return base::ToInt({&value, 1}); }
inline float ToFloat(std::string_view value) { return base::ToFloat(value); }
bool ToBool(std::string_view value);  // "true" in any case
// By name or by number; the only one that throws.
template <class E>
E ToEnum(std::string_view value, std::initializer_list<std::pair<std::string_view, E>> names) {
  for (auto& [name, member] : names)
    if (name == value) return member;
  return static_cast<E>(base::StrictInt(value));
}
bool IsStringParam(const std::vector<std::string>& strings, std::string_view chkString);
std::string GetStringParam(const std::vector<std::string>& strings,
                           std::string_view chkString);  // one that contains it
// The first active object of that name, depth first from the root; the root itself when there is none.
base::Ptr<engine::Object> GetChild(std::string_view name, base::Ptr<engine::Object> rootBone);
// A map of what the two selectors make of each element; a repeated key throws. `Map` is anything with Add(key, value).
template <class Map = Stat>
Map ToStat(const auto& source, const auto& key, const auto& element) {
  Map map;
  for (const auto& one : source) map.Add(std::string(key(one)), ToInt(element(one)));
  return map;
}
void ForEachWithIndex(const auto& sequence, const auto& handler) {
  for (int index = 0; const auto& element : sequence) handler(element, index++);
}
// In groups of pairCnt elements; what is left over is dropped.
void ForEachArrayPair(const auto& sequence, int pairCnt, const auto& handler) {
  if (pairCnt < 1) throw std::out_of_range("pairCnt");
  std::vector<std::decay_t<decltype(*std::begin(sequence))>> group;
  for (const auto& element : sequence) {
    group.push_back(element);
    if (std::ssize(group) < pairCnt) continue;
    handler(std::as_const(group));
    group.clear();
  }
}
template <class Record>
std::optional<FieldInfo> GetFieldByName(const Record& source, std::string_view name) {
  std::optional<FieldInfo> found;
  ForEachField<Record>([&](const auto& field) {
    if (!found && field.name == name) found = {field.name, &typeid(source.*field.member)};
  });
  return found;
}
// Those that have the same name and the same type in both.
template <class Source, class Dest>
void CopyFieldsTo(const Source& source, Dest& dest) {
  ForEachField<Dest>([&](const auto& to) {
    ForEachField<Source>([&](const auto& from) {
      if constexpr (std::is_same_v<decltype(std::as_const(dest).*to.member), decltype(source.*from.member)>)
        if (to.name == from.name) dest.*to.member = source.*from.member;
    });
  });
}

}  // namespace ConvertUtil
