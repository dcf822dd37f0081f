/*
 * Keeps the table of component classes and reads field values from text. Register makes the entry
 * of a described class; Find and Of look one up by name or by a component's real class and pass it
 * to WithInherited, which adds the bases' members on first use. Call relies on this to run an
 * operation on an object. The Parse functions turn text into values and return false for what they
 * can't read.
 */
#include "engine/core/describe.h"

#include <map>

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"

// Templates name an enumeration's values as the compiler spells them. With another spelling no value would be found.
namespace {
enum class Spelt { First };
}
// A value with a name must give it bare, and one without must give an empty text, which EnumValue
// skips.
static_assert(engine::EnumName<Spelt::First>() == "First" && engine::EnumName<static_cast<Spelt>(1)>().empty());

namespace engine {
namespace {
// Made on first use, because classes register while the statics of other files are being
// initialised, in no fixed order. A map leaves its entries in place, so pointers to them stay
// valid when more are added.
auto& Types() {
  static std::map<std::string, ComponentType, std::less<>> types;
  return types;
}

// A derived class has its bases' fields and operations. Finding the bases takes an instance and a slow search through
// all classes, so it is done when a class is first used.
const ComponentType* WithInherited(ComponentType& type) {
  // How many entries at the front of the two lists are the class's own; inherited ones are
  // appended behind them.
  struct Own {
    std::size_t fields, operations;
  };
  static std::unordered_map<const ComponentType*, Own> completed;
  const auto ownOf = [](const ComponentType& one) {
    // A class that isn't completed yet has nothing but its own members. For a completed one the
    // stored counts leave out what it has inherited, since its bases are visited in the loop below
    // themselves.
    const auto it = completed.find(&one);
    return it != completed.end() ? it->second : Own{one.fields.size(), one.operations.size()};
  };
  // The counts are stored before anything is appended. If they are there already, the class has
  // been completed and nothing is left to do.
  if (!completed.try_emplace(&type, ownOf(type)).second) return &type;
  // Runs the class's constructor and destructor without an object and without Created, so both
  // must manage without them.
  const std::unique_ptr<Component> sample(type.make());
  for (auto& [name, other] : Types()) {
    // `matches` is a dynamic_cast on the sample, so the classes that get past this line are its
    // bases. A name that the class has already wins over the base's.
    if (&other == &type || !other.matches(*sample)) continue;
    const Own own = ownOf(other);
    for (std::size_t i = 0; i < own.fields; ++i)
      if (!type.Field(other.fields[i].name)) type.fields.push_back(other.fields[i]);
    for (std::size_t i = 0; i < own.operations; ++i)
      if (!type.Operation(other.operations[i].name)) type.operations.push_back(other.operations[i]);
  }
  return &type;
}

template <class T, std::size_t N>
bool ParseNumbers(std::string_view text, T (&out)[N], std::size_t least) {
  auto parts = base::Split(text, ",");
  if (parts.size() < least || parts.size() > N) return false;
  // Elements beyond the given parts keep their value. The callers start with zeros, so "1,2" read
  // as a Vector3 has z = 0.
  for (std::size_t i = 0; i < parts.size(); ++i)
    if (!base::TryParse(parts[i], out[i])) return false;
  return true;
}
}  // namespace

const ComponentField* ComponentType::Field(std::string_view wanted) const {
  for (auto& f : fields)
    if (f.name == wanted) return &f;
  return nullptr;
}
const ComponentOperation* ComponentType::Operation(std::string_view wanted) const {
  for (auto& o : operations)
    if (o.name == wanted) return &o;
  return nullptr;
}
const ComponentType* ComponentType::Find(std::string_view name) {
  auto it = Types().find(name);
  return it == Types().end() ? nullptr : WithInherited(it->second);
}
const ComponentType* ComponentType::Of(const Component& component) {
  static std::unordered_map<std::type_index, ComponentType*> byId;
  // Built again when classes have been added since. The key is the exact class: one that derives
  // from a described class but has no DESCRIBE of its own isn't found.
  if (byId.size() != Types().size()) {
    byId.clear();
    for (auto& [name, type] : Types()) byId[*type.id] = &type;
  }
  auto it = byId.find(typeid(component));
  return it == byId.end() ? nullptr : WithInherited(*it->second);
}
std::vector<std::string> ComponentType::Names() {
  std::vector<std::string> names;
  for (auto& [name, type] : Types()) names.push_back(name);
  return names;
}
ComponentType& ComponentType::Register(std::string_view name, const std::type_info& id, Component* (*make)(),
                                       bool (*matches)(const Component&)) {
  auto& type = Types()[std::string(name)];
  if (type.make) base::LogError("two component classes are named " + std::string(name));
  type.name = name;
  type.id = &id;
  type.make = make;
  type.matches = matches;
  return type;
}

bool Call(base::Ptr<Object> object, std::string_view operation, const Argument& argument) {
  if (!object) return false;
  auto& components = object->Components();
  for (std::size_t i = 0; i < components.size(); ++i) {
    Component& c = *components[i];
    if (!base::Ref<Component>(&c)) continue;  // destroyed in this frame
    const ComponentType* type = c.Type();
    const ComponentOperation* found = type ? type->Operation(operation) : nullptr;
    if (!found) continue;
    // The result tells that the operation was found, not how it went.
    base::Guarded(found->name.c_str(), [&] { found->call(*found, c, argument); });
    return true;
  }
  return false;
}

int EnumValue(std::string_view text, const std::string_view* names, int count) {
  std::string wanted = base::ToLower(text);
  for (int i = 0; i < count; ++i)
    if (!names[i].empty() && base::ToLower(names[i]) == wanted) return i;
  int number = -1;
  // A number stands for the value itself, even for one without a name: "7" gives 7 as long as
  // `count` is greater.
  return Parse(text, number) && number < count ? number : -1;
}

bool Parse(std::string_view text, int& out) { return base::TryParse(text, out); }
bool Parse(std::string_view text, float& out) { return base::TryParse(text, out); }
bool Parse(std::string_view text, double& out) { return base::TryParse(text, out); }
bool Parse(std::string_view text, bool& out) {
  // Exactly these two spellings are read; for others, such as "True", `out` becomes false and the
  // reading fails.
  out = text == "true";
  return out || text == "false";
}
bool Parse(std::string_view text, std::string& out) {
  out = text;
  return true;
}
bool Parse(std::string_view text, Vector2& out) {
  float v[2] = {};
  if (!ParseNumbers(text, v, 2)) return false;
  out = {v[0], v[1]};
  return true;
}
bool Parse(std::string_view text, Vector3& out) {
  float v[3] = {};
  if (!ParseNumbers(text, v, 2)) return false;
  out = {v[0], v[1], v[2]};
  return true;
}
bool Parse(std::string_view text, Vector4& out) {
  float v[4] = {};
  if (!ParseNumbers(text, v, 4)) return false;
  out = {v[0], v[1], v[2], v[3]};
  return true;
}
bool Parse(std::string_view text, Rect& out) {
  float v[4] = {};
  if (!ParseNumbers(text, v, 4)) return false;
  out = {v[0], v[1], v[2], v[3]};
  return true;
}
bool Parse(std::string_view text, Color& out) {
  std::uint32_t value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
  // The text must be hex digits to its end, six or eight of them. "FFEFDC80" splits into the
  // colour FFEFDC and the alpha 128 / 255, about 0.5.
  if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8)) return false;
  out = text.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, (value & 255) / 255.0f);
  return true;
}

}  // namespace engine
