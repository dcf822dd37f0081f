#include "engine/platform/device.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "base/random.h"
#include "engine/platform/storage.h"

namespace engine {
namespace {
Device* g_device = nullptr;
}  // namespace

Device& Device::Current() {
  static Device desktop;
  return g_device ? *g_device : desktop;
}
void Device::Use(Device* device) { g_device = device; }

long long Device::FreeDisk() {
  std::error_code error;
  auto space = std::filesystem::space(std::filesystem::exists(Folders::Data(), error) ? Folders::Data() : "/", error);
  return error ? 0 : static_cast<long long>(space.available);
}
int Device::Cores() { return std::max(1, static_cast<int>(std::thread::hardware_concurrency())); }
std::string Device::Id() {
  std::string id = Store::GetText("device_id");
  if (id.empty()) {
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(base::RAND::SecureSeed()),
                  static_cast<unsigned long long>(base::RAND::SecureSeed()));
    id = text;
    Store::SetText("device_id", id);
    Store::Save();
  }
  return id;
}
float Device::BatteryLevel() {
  int percent = -1;
  SDL_GetPowerInfo(nullptr, &percent);
  return percent < 0 ? 1 : static_cast<float>(percent) / 100;
}
bool Device::BatteryCharging() { return SDL_GetPowerInfo(nullptr, nullptr) != SDL_POWERSTATE_ON_BATTERY; }
long long Device::MemoryInUse() {
  std::ifstream file("/proc/self/statm");
  long long all = 0, resident = 0;
  file >> all >> resident;
  return resident * 4096;
}
void Device::PickPhoto(int, PhotoSource, base::Callback<void(const std::string&)> picked) {
  if (!photo.empty()) picked(photo);
}

}  // namespace engine
