/*
 * The modes and terms of the packs are worked out in days from the midnight of the server's
 * opening day and compared with the synced time.
 */
#include "features/recharge/recharge_mode.h"

#include <cmath>

#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "login/server_manager.h"

namespace GiftPacks {

DateTime OpeningDay() {
  static std::string s_text;
  static DateTime s_day;
  auto& server = ServerManager::Instance().CurServer;
  if (!server) return {};
  // Parsed again just when the text differs, as after a change of server.
  if (server->OpenTime != s_text) {
    s_text = server->OpenTime;
    s_day = DateTime::Parse(s_text).Date();
  }
  return s_day;
}

int NewRechargeDays() { return DataListManager::inst.GetData("RechargeConfig", 1).GetInt("NewRechargeDays"); }

bool IsNewRechargeMode() {
  const DateTime opened = OpeningDay();
  return opened && RefreshTimer::GetSyncTime() < opened.AddDays(NewRechargeDays());
}

bool CheckCurTime(int startDay, int endDay, DateTime& startTime, DateTime& endTime, bool isFirst) {
  const DateTime opened = OpeningDay(), now = RefreshTimer::GetSyncTime();
  startTime = opened.AddDays(startDay);
  endTime = opened.AddDays(endDay);
  // The end itself is outside: days 0 to 7 stop at the midnight that begins the eighth day.
  return now < endTime && (isFirst || startTime <= now);
}

int NewActivityDays() {
  const DateTime opened = OpeningDay();
  // A begun day counts in full: 1.5 days after that midnight give 2.
  return opened ? static_cast<int>(std::ceil((RefreshTimer::GetSyncTime() - opened).TotalDays())) : 0;
}

}  // namespace GiftPacks
