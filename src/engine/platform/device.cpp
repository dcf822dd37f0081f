#include "engine/platform/device.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "base/random.h"
#include "engine/draw/texture.h"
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
// The square in the middle, each pixel the mean of those that it stands for.
static base::Shared<Texture> CutSquare(const Texture& whole, int longestSide) {
  const int from = std::min(whole.Width(), whole.Height()), side = std::min(from, longestSide);
  const int left = (whole.Width() - from) / 2, bottom = (whole.Height() - from) / 2;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      float red = 0, green = 0, blue = 0, count = 0;
      for (int v = y * from / side; v < (y + 1) * from / side; ++v)
        for (int u = x * from / side; u < (x + 1) * from / side; ++u) {
          const Color c = whole.Pixel(left + u, bottom + v);
          red += c.r;
          green += c.g;
          blue += c.b;
          ++count;
        }
      for (float sum : {red, green, blue, count}) pixels.push_back(static_cast<std::uint8_t>(sum / count * 255));
    }
  return Texture::Make(side, side, std::move(pixels));
}
void Device::PickPhoto(int sizeLimit, PhotoSource, base::Callback<void(const std::string&)> picked) {
  auto whole = photo.empty() ? nullptr : Texture::Decode(Files::Read(photo));
  const std::string cut = Folders::Cache() + "/picked.png";
  if (whole && Files::Write(cut, CutSquare(*whole, std::max(sizeLimit, 1) * 8)->ToPng())) picked(cut);
}

}  // namespace engine
