/*
 * Keeps settings in memory as a map from key to number or text, backed by one JSON file. The first
 * call of any function here loads the file. Setters and Delete() alter only the map and mark it
 * changed; Save() writes the whole map when it is marked. The map has no lock, so threads must not
 * use it at the same time.
 */
#include <nlohmann/json.hpp>

#include "base/log.h"
#include "engine/platform/storage.h"

namespace engine::Store {
namespace {
struct Values {
  std::map<std::string, std::variant<int, std::string>, std::less<>> all;
  bool changed = false;
};
std::string Path() { return Folders::Data() + "/settings.json"; }

Values& Loaded() {
  static Values* values = [] {
    // Never freed, so the map still exists when Save() runs at exit.
    auto* v = new Values;
    std::atexit(Save);
    std::string text = Files::Read(Path());
    if (text.empty()) return v;
    nlohmann::json json;
    std::string why = "no settings";
    try {
      json = nlohmann::json::parse(text);
    } catch (const std::exception& e) {
      why = e.what();  // includes the line number
    }
    // A failed parse leaves json null and ends here too, as does valid JSON of another kind, such
    // as [1].
    if (!json.is_object()) {
      base::LogError(Path() + " is damaged and starts anew; the old one is kept beside it. " + why);
      Files::Rename(Path(), Path() + ".damaged");
      return v;
    }
    for (auto& [key, value] : json.items()) {
      if (value.is_number_integer()) v->all[key] = value.get<int>();
      if (value.is_string()) v->all[key] = value.get<std::string>();
    }
    return v;
  }();
  return *values;
}

// A value of the other type counts as absent: GetInt() on a stored text returns otherwise.
template <class T>
T Get(std::string_view key, T otherwise) {
  auto& all = Loaded().all;
  auto it = all.find(key);
  const T* value = it == all.end() ? nullptr : std::get_if<T>(&it->second);
  return value ? *value : otherwise;
}
template <class T>
void Set(std::string_view key, T value) {
  auto& v = Loaded();
  v.changed = true;
  v.all[std::string(key)] = std::move(value);
}
}  // namespace

bool Has(std::string_view key) { return Loaded().all.contains(key); }
int GetInt(std::string_view key, int otherwise) { return Get<int>(key, otherwise); }
std::string GetText(std::string_view key, std::string_view otherwise) {
  return Get<std::string>(key, std::string(otherwise));
}
void SetInt(std::string_view key, int value) { Set(key, value); }
void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
void Delete(std::string_view key) {
  auto& v = Loaded();
  if (auto it = v.all.find(key); it != v.all.end()) {
    v.all.erase(it);
    v.changed = true;
  }
}
void Save() {
  auto& v = Loaded();
  if (!v.changed) return;
  nlohmann::json json = nlohmann::json::object();
  for (auto& [key, value] : v.all) std::visit([&](auto& one) { json[key] = one; }, value);
  // Invalid UTF-8 is replaced; by default dump() would throw on it.
  auto text = json.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
  // A failed write leaves the mark set, so the next Save() tries again.
  v.changed = !Files::WriteSafely(Path(), text);
}

}  // namespace engine::Store
