#pragma once
#include <any>
#include <map>
#include <string>
#include <string_view>

#include "base/callback.h"

// The events of the client.
namespace EventConst {
inline constexpr const char* OnApplicationPause = "OnApplicationPause";
inline constexpr const char* OnApplicationQuit = "OnApplicationQuit";
inline constexpr const char* OnIPhoneXMask = "OnIPhoneXMask";  // int: the device's orientation, 1 = the notch is left
inline constexpr const char* OnUpAlbum = "OnUpAlbum";
inline constexpr const char* OnDownAlbum = "OnDownAlbum";
inline constexpr const char* OnDefaultIcon = "OnDefaultIcon";
inline constexpr const char* Floating_Tips = "Floating_Tips";  // std::string: a text key
inline constexpr const char* OnBatteryStateChange = "OnBatteryStateChange";
}  // namespace EventConst

// Joins parts that know nothing of each other, by the names of events. Main thread only.
namespace EventManager {

using Listener = base::Callback<void(const std::any&)>;
void AddListener(std::string_view eventType, Listener callback);            // added twice, it is called twice
void RemoveListener(std::string_view eventType, const Listener& callback);  // the last equal one

// Calls the present listeners in order; an exception that one throws reaches the caller.
void Dispatch(std::string_view eventType, const std::any& eventParams = {});

// --- nothing in the game calls these
// A catalogue of the names above, numbered on from the last call.
void Init();
bool HasListener(std::string_view eventType);  // also when all have left again
const std::map<std::int16_t, std::string>& GetEventDefDict();

}  // namespace EventManager
