#include "features/wedding/wedding_schedule.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"

namespace WeddingManager {

Row weddingConfig() { return DataListManager::inst.GetData("WeddingConfig", 1); }
Row StageRow(int stage) { return DataListManager::inst.GetDataList("WeddingStageConfig")->GetByIndex(stage); }

std::vector<std::string> ListIn(const Row& row, std::string_view column) {
  return row.Get(column).empty() ? std::vector<std::string>() : Split(row.Get(column), "|");
}
std::string EntryOf(const std::vector<std::string>& list, int index) {
  return index >= 0 && index < std::ssize(list) ? list[index] : "";
}

std::string TimeText(std::string_view label, std::string_view time) {
  const auto parts = Split(time, ":");
  return Format(TEXT::LABEL(label), EntryOf(parts, 0), EntryOf(parts, 1));
}
int PriceIn(std::string_view cell) {
  const auto parts = Split(cell, ":");
  return ToInt(EntryOf(parts, parts.size() > 1 ? 1 : 0));
}

static DateTime SlotTime(DateTime day, const Row& slot, std::string_view column) {
  const auto parts = Split(slot.Get(column), ":");
  return day.Date().AddMinutes(ToInt(EntryOf(parts, 0)) * 60 + ToInt(EntryOf(parts, 1)));
}

Phase CalcCurState(DateTime now) {
  for (Row slot : *DataListManager::inst.GetDataList("WeddingTimeConfig")) {
    const DateTime start = SlotTime(now, slot, "startTime"), end = SlotTime(now, slot, "endTime");
    if (now < start || now >= end) continue;
    DateTime until = start.AddMinutes(slot.GetInt("waitTime"));
    if (now < until) return {State::Wait, Start, NoStep, slot.ID(), until, end};
    for (int stage = Start; StageRow(stage); ++stage) {
      const auto lengths = ListIn(StageRow(stage), "Interval");
      for (const SubState step : {STEP_1, STEP_2, STEP_3}) {
        until = until.AddSeconds(ToInt(EntryOf(lengths, step - 1)));
        if (now < until) return {State::InStage, stage, step, slot.ID(), until, end};
      }
    }
    return {State::LuckyDrawWait, LuckyDraw, NoStep, slot.ID(), end, end};
  }
  return {};
}

// A time that can't be read counts as past.
bool CheckWeddingFinished(std::string_view dateAndTime, DateTime now) {
  const auto parts = Split(dateAndTime, ":");
  const DateTime day = DateTime::Parse(Replace(EntryOf(parts, 0), ".", "-"));
  return now > SlotTime(day, DataListManager::inst.GetData("WeddingTimeConfig", ToInt(EntryOf(parts, 1))), "endTime");
}

std::string GetStartTimeList() {
  std::string times;
  for (Row slot : *DataListManager::inst.GetDataList("WeddingTimeConfig")) times += " " + slot.GetString("startTime");
  return times;
}

}  // namespace WeddingManager
