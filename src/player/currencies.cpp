/*
 * Keeps a count and its listeners for each currency id; a Key made from a name looks up its id in
 * the config tables. Set calls the listeners even when the value stays the same.
 */
#include "player/currencies.h"

#include "config/data_list_manager.h"
#include "player/actor_info.h"
#include "player/player.h"

// Held once, however often it is given.
static void Register(Currencies::Coin& coin, const Currencies::OnChange& onChange) {
  if (!onChange) return;
  coin.OnChange -= onChange;
  coin.OnChange += onChange;
}

Currencies::Key::Key(std::string_view name) : id(DataListManager::inst.QueryPropIdByName(name)) {}

int Currencies::Get(Key key, const OnChange& onChange) {
  Coin& coin = dic.At(key.id);
  Register(coin, onChange);
  return coin.count;
}
void Currencies::Set(Key key, int value, const OnChange& onChange) {
  Coin& coin = dic[key.id];
  // Stored before the listeners run, so they read the new count; one given here already hears this
  // change.
  coin.count = value;
  Register(coin, onChange);
  coin.OnChange();
}
void Currencies::RemoveOnChange(Key key, const OnChange& onChange) {
  if (Coin* coin = dic.Find(key.id)) coin->OnChange -= onChange;
}

Ptr<Currencies> PLAYER::Currrencise() {
  auto info = CurrentActorInfo();
  return info ? &info->currencies : nullptr;
}
