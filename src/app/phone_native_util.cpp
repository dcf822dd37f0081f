/*
 * Answers questions about the device by asking the current Device on each call, with nothing kept
 * here. GetPhoneGraduation goes from the plainest evidence to the vaguest: graphics card, system
 * version, memory, processor speed, and last the processor's name in a table.
 */
#include "app/phone_native_util.h"

#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/platform/device.h"

namespace PhoneNativeUtil {

static Device& Here() { return Device::Current(); }

long long GetFreeDiskSpace() { return Here().FreeDisk(); }
long long GetPhoneRawSize() { return Here().MemoryFigure(); }
void GetCpuHZ() {
  int figure = Here().ProcessorFigure();
  LogInfo(
      Format("CPU最大频率 {0} CPU最小频率 {1} CPU当前频率 {2} CPU核数 {3}", figure, figure, figure, Here().Cores()));
}
std::string GetOSVersion() { return Here().SystemVersion(); }
std::string GetPhoneModel() { return Here().Model(); }

static std::string GradeOfProcessor(const std::string& name) {
  if (name.empty()) return "Android_Middle";
  auto models = DataListManager::inst.GetDataList("CPUModel");
  if (!models) return "middle";
  // An exact name wins; otherwise the first row whose name occurs inside the processor's name
  // does, so the order of the table matters.
  if (Row row = models->Get(name)) return row.GetString("value");
  for (Row row : *models)
    if (name.find(row.Name()) != name.npos) return row.GetString("value");
  return "middle";
}

std::string GetPhoneGraduation() {
  if (!Here().HasGraphicsCard()) return "Android_Low";
  // Only the major number counts: "7.1.2" gives 7, which settles nothing and leaves the grade to
  // memory and processor.
  int version = ToInt(Split(GetOSVersion(), ".")[0]);
  if (version < 5) return "Android_Low";
  if (version >= 8) return "Android_High";
  long long memory = GetPhoneRawSize();
  // Figures from 3 to 5, and −1 for unknown, pass both tests and go on to the processor.
  if (memory == 1 || memory == 2) return "Android_Low";
  if (memory >= 6) return "Android_High";
  int frequency = Here().ProcessorFigure();
  // A figure of 0 or less says nothing about speed, so it isn't taken as slow.
  if (frequency > 0 && frequency < 1400000) return "Android_Low";
  return GradeOfProcessor(Here().ProcessorName());
}

int GetDeviceOrientation() { return Here().Orientation(); }
bool IsAndroidNotchEnable() { return Here().HasNotch(); }
int GetNotchHeight() { return Here().NotchHeight(); }
std::string GetDeviceId() {
  std::string id = Here().Id();
  return id.empty() ? "get_device_id_error" : id;
}
int GetiOSCPUCoreCount() { return 4; }

}  // namespace PhoneNativeUtil
