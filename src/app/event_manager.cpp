/*
 * Keeps a list of listeners for each event name and, on a dispatch, calls those registered under
 * that name with the event's parameters.
 */
#include "app/event_manager.h"

#include "base/ordered_map.h"

namespace EventManager {

// Local to the function, so the map exists even if a static initialiser elsewhere adds the first
// listener.
static OrderedMap<std::string, std::vector<Listener>>& Listeners() {
  static OrderedMap<std::string, std::vector<Listener>> listeners;
  return listeners;
}

void AddListener(std::string_view eventType, Listener callback) {
  Listeners()[std::string(eventType)].push_back(std::move(callback));
}

void RemoveListener(std::string_view eventType, const Listener& callback) {
  auto* list = Listeners().Find(eventType);
  if (!list) return;
  auto last = std::find(list->rbegin(), list->rend(), callback);
  // The base() of a reverse iterator lies one past its element, so stepping on once before taking
  // it gives the forward iterator to the listener that was found.
  if (last != list->rend()) list->erase(std::next(last).base());
}

bool HasListener(std::string_view eventType) { return Listeners().Contains(eventType); }

void Dispatch(std::string_view eventType, const std::any& eventParams) {
  auto* list = Listeners().Find(eventType);
  if (!list) return;
  auto now = *list;  // a copy: a listener may change the list
  for (const Listener& listener : now) listener(eventParams);
}

static std::map<std::int16_t, std::string> catalogue;

void Init() {
  using namespace EventConst;
  static std::int16_t next = 0;
  for (const char* name : {OnApplicationPause, OnApplicationQuit, OnIPhoneXMask, OnUpAlbum, OnDownAlbum, OnDefaultIcon,
                           Floating_Tips, OnBatteryStateChange})
    catalogue[next++] = name;
}
const std::map<std::int16_t, std::string>& GetEventDefDict() { return catalogue; }

}  // namespace EventManager
