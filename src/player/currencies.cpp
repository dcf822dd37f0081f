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

int Currencies::Get(int id, const OnChange& onChange) {
  Coin& coin = dic.At(id);
  Register(coin, onChange);
  return coin.count;
}
void Currencies::OnSet(int id, const OnChange& onChange, int value) {
  Coin& coin = dic[id];
  coin.count = value;
  Register(coin, onChange);
  coin.OnChange();
}
bool Currencies::ContainKey(std::string_view name) const {
  return dic.Contains(DataListManager::inst.QueryPropIdByName(name));
}
void Currencies::RemoveOnChange(int id, const OnChange& onChange) {
  if (Coin* coin = dic.Find(id)) coin->OnChange -= onChange;
}

Ptr<Currencies> PLAYER::Currrencise() {
  auto info = CurrentActorInfo();
  return info ? &info->currencies : nullptr;
}
