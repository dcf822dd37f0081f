/*
 * Answers questions about the machine from SDL, the standard library and /proc, with a fixed value
 * where they can't tell. Current returns the device set by Use, or else a desktop one. Picking a
 * photo runs as a routine: a background thread decodes and cuts the picture, while the main thread
 * looks once a frame whether that is done.
 */
#include "engine/platform/device.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "base/random.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/draw/gpu.h"
#include "engine/draw/picture_file.h"
#include "engine/platform/background.h"
#include "engine/platform/storage.h"
#include "engine/platform/window.h"

namespace engine {
namespace {
Device* g_device = nullptr;
}  // namespace

Device& Device::Current() {
  static Device desktop;
  return g_device ? *g_device : desktop;
}
void Device::Use(Device* device) { g_device = device; }

bool Device::HasGraphicsCard() { return !(Window::IsShown() && gpu::ByProcessor()); }
long long Device::FreeDisk() {
  std::error_code error;
  // The data folder may not exist yet; then the disk of the root is measured.
  auto space = std::filesystem::space(std::filesystem::exists(Folders::Data(), error) ? Folders::Data() : "/", error);
  return error ? 0 : static_cast<long long>(space.available);
}
// hardware_concurrency returns 0 when it can't tell.
int Device::Cores() { return std::max(1, static_cast<int>(std::thread::hardware_concurrency())); }
std::string Device::Id() {
  std::string id = Store::GetText("device_id");
  if (id.empty()) {
    // Two 64-bit numbers of 16 hex digits each, and the closing zero.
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
  // SDL gives -1 when it can't tell the charge, as without a battery; that counts as full.
  return percent < 0 ? 1 : static_cast<float>(percent) / 100;
}
bool Device::BatteryCharging() { return SDL_GetPowerInfo(nullptr, nullptr) != SDL_POWERSTATE_ON_BATTERY; }
long long Device::MemoryInUse() {
  std::ifstream file("/proc/self/statm");
  long long all = 0, resident = 0;
  // statm counts in pages, taken here as 4096 bytes each. The second number is the part that is in
  // physical memory.
  file >> all >> resident;
  return resident * 4096;
}

// The square in the middle, scaled down: each pixel is the mean of those that it replaces.
static std::string CutSquare(const PictureFile::Decoded& whole, int longestSide) {
  const auto [width, height] = whole.size;
  const int from = std::min(width, height), side = std::min(from, longestSide);
  const std::int64_t left = (width - from) / 2, bottom = (height - from) / 2;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      std::int64_t sums[3] = {}, count = 0;
      // `side` is at most `from`, so each block has at least one pixel and `count` can't be 0
      // below. Cutting 10 down to 4 puts the borders at 0, 2, 5, 7 and 10, which makes blocks of
      // 2, 3, 2 and 3.
      for (int v = y * from / side; v < (y + 1) * from / side; ++v)
        for (int u = x * from / side; u < (x + 1) * from / side; ++u, ++count)
          for (int part = 0; part < 3; ++part) sums[part] += whole.pixels[((bottom + v) * width + left + u) * 4 + part];
      for (std::int64_t sum : sums) pixels.push_back(static_cast<std::uint8_t>(sum / count));
      pixels.push_back(255);
    }
  return PictureFile::ToPng({side, side}, pixels);
}
static Routine CutPhoto(base::Ref<Object> host, std::string photo, int longestSide,
                        base::Callback<void(const std::string&)> picked) {
  auto png = InBackground([=] {
    const auto whole = PictureFile::Decode(Files::Read(photo));
    return whole.pixels.empty() ? "" : CutSquare(whole, longestSide);
  });
  // get() would block the main thread until the picture is cut, so it is called only once the work
  // is over.
  do co_await NextFrame();
  while (IsUnderWay(png));
  const std::string bytes = png.get(), cut = Folders::Cache() + "/picked.png";
  picked(!bytes.empty() && Files::Write(cut, bytes) ? cut : "");
  Destroy(host);
}
void Device::PickPhoto(int sizeLimit, PhotoSource, base::Callback<void(const std::string&)> picked) {
  if (photo.empty()) return picked("");
  auto host = Object::Make("Photo");
  Scene::Keep(host);
  host->Add<Component>()->Start(CutPhoto(host, photo, std::max(sizeLimit, 1) * 8, std::move(picked)));
}

}  // namespace engine
