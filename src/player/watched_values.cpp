/*
 * Holds numbers by id together with the callbacks that run when they are written. Set creates an
 * entry or changes it, while reading an id that was never set throws.
 */
#include "player/watched_values.h"

#include "config/data_list_manager.h"

KeyNotFound::KeyNotFound(int key, std::string name)
    : MissingValue("\"" + name + "\" (" + std::to_string(key) + ") isn't held"),
      IntKey(key),
      StringKey(std::move(name)) {}

// The name is a view, so the key mustn't outlive the text it was made from.
WatchedValues::Key::Key(std::string_view name) : id(DataListManager::inst.QueryPropIdByName(name)), name(name) {}

int WatchedValues::operator[](const Key& key) const {
  if (const Value* value = dic.Find(key.id)) return value->count;
  throw KeyNotFound(key.id, key.name.empty() ? DataListManager::inst.QureyPropNameById(key.id) : std::string(key.name));
}

static void Listen(WatchedValues::Value& value, const WatchedValues::OnChange& onChange) {
  if (!onChange) return;
  // Removing it first keeps a callback from being registered twice.
  value.OnChange -= onChange;
  value.OnChange += onChange;
}

int WatchedValues::Get(const Key& key, const OnChange& onChange) {
  // Reading first makes a missing key throw before anything is registered.
  int count = (*this)[key];
  if (onChange) Listen(dic.At(key.id), onChange);
  return count;
}
void WatchedValues::Set(const Key& key, int value, const OnChange& onChange) {
  Value& entry = dic[key.id];
  entry.count = value;
  // Registered before the call below, so a new listener runs for this write as well.
  Listen(entry, onChange);
  entry.OnChange();
}
void WatchedValues::RemoveOnChange(const Key& key, const OnChange& onChange) {
  if (Value* value = dic.Find(key.id)) value->OnChange -= onChange;
}
