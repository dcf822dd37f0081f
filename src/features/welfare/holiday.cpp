/*
 * Reads the holiday's period and mounts from row 1 of WelfareConfig, which is looked up anew at
 * each call.
 */
#include "features/welfare/holiday.h"

#include "app/refresh_timer.h"
#include "base/date_time.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"

namespace GameManager {

static Row HolidayTable() { return DataListManager::inst.GetData("WelfareConfig", 1); }

bool ChristmasActivityCheck() {
  DateTime now = RefreshTimer::GetSyncTime();
  return DateTime::Parse(HolidayTable().Get("ChristmasStart")) < now &&
         now < DateTime::Parse(HolidayTable().Get("ChristmasEnd"));
}

bool IsHolidayMount(int id) {
  auto mounts = Split(HolidayTable().Get("HolidayMount"), "|", EmptyParts::Drop);
  // Whole parts are compared, so 12 isn't found in "112|120".
  return std::find(mounts.begin(), mounts.end(), ToText(id)) != mounts.end();
}
int GetFirstHolidayMountID(Row row) {
  std::string_view mounts = row.Get("HolidayMount");
  // Without a bar, find gives npos and substr takes the whole text; "101|102" gives 101.
  return ToInt(mounts.substr(0, mounts.find('|')), -1);
}

}  // namespace GameManager
