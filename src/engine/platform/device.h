#pragma once
#include <functional>
#include <string>

#include "base/callback.h"

namespace engine {

// The machine that the game runs on. A phone build uses a class of its own; the functions here serve a desktop.
class Device {
 public:
  virtual ~Device() = default;
  static Device& Current();
  static void Use(Device* device);  // null: the desktop again

  virtual bool HasGraphicsCard();  // also true without a display: then nobody waits for pictures
  virtual int MemoryFigure() { return 6; }
  virtual long long FreeDisk();  // bytes
  virtual int Cores();
  virtual int ProcessorFigure() { return 0; }
  virtual std::string SystemVersion() { return "9.0"; }
  virtual std::string Model() { return "Desktop"; }
  virtual std::string ProcessorName() { return ""; }
  virtual std::string Id();  // made once and kept

  virtual int Orientation() { return 1; }  // 1 = the notch is left
  virtual bool HasNotch() { return false; }
  virtual int NotchHeight() { return 0; }
  virtual float BatteryLevel();  // 0…1
  virtual bool BatteryCharging();
  virtual long long MemoryInUse();  // bytes

  // Local notifications. The device finds them in the Store: "NoticeMaxCnt", and "NoticeTime", "NoticeTitle" and
  // "NoticeMsg", each followed by a number from 1 on.
  virtual void ShowNotifications() {}
  virtual void OpenMarket(const std::string& /*market*/, const std::string& /*address*/) {}
  virtual void OpenAddress(const std::string& /*address*/) {}

  enum class PhotoSource { Camera = 1, Gallery = 2 };
  // The callback gets a file's path, on the main thread. On a desktop it is the picture given at program start, cut to
  // a square whose sides are at most 8 × sizeLimit pixels long. The path is empty when there is none.
  virtual void PickPhoto(int sizeLimit, PhotoSource source, base::Callback<void(const std::string&)> picked);
  std::string photo;  // from the command line
};

}  // namespace engine
