/*
 * Settles the drawing quality at the first use and keeps it in memory; a stored default goes
 * before the device's grade.
 */
#include "app/display_quality.h"

#include "app/phone_native_util.h"
#include "config/data_list_manager.h"
#include "engine/platform/storage.h"

namespace CFG {

// -1 means undecided, so DisplayQuality looks it up again.
static int displayQuality = -1;

int DisplayQuality() {
  if (displayQuality != -1) return displayQuality;
  int quality = Store::GetInt("DefaultDisplayQuality", -1);
  if (quality == -1) {
    Row row = DataListManager::inst.GetData("DisplayQuality", PhoneNativeUtil::GetPhoneGraduation());
    if (!row) return Quality::Medium;  // not stored, so the next use decides again
    quality = row.GetInt("value");
  }
  return displayQuality = quality;
}

void SetDisplayQuality(int quality) { displayQuality = quality; }

}  // namespace CFG
