/*
 * Reads the wedding tables and works out from the given time alone where a ceremony stands.
 * CalcCurState finds the slot of the day that holds the moment, then adds up the waiting time and
 * the steps of each stage until it meets one that is not over. It remembers nothing between calls,
 * so a latecomer gets the same answer as those who were there from the start. Cells are texts
 * divided by | and :, which ListIn, Split and EntryOf take apart.
 */
#include "features/wedding/wedding_schedule.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"

namespace WeddingManager {

Row weddingConfig() { return DataListManager::inst.GetData("WeddingConfig", 1); }

std::vector<std::string> ListIn(std::string_view cell) {
  return cell.empty() ? std::vector<std::string>() : Split(cell, "|");
}
std::string EntryOf(const std::vector<std::string>& list, int index) {
  // A bad index gives "", so a cell with too few parts can be read without a check by the caller.
  return index >= 0 && index < std::ssize(list) ? list[index] : "";
}

std::string TimeText(std::string_view label, std::string_view time) {
  const auto parts = Split(time, ":");
  return Format(TEXT::LABEL(label), EntryOf(parts, 0), EntryOf(parts, 1));
}
int PriceIn(std::string_view cell) {
  const auto parts = Split(cell, ":");
  // "5:200" and "200" both give 200: where there is a colon, the second part is the price.
  return ToInt(EntryOf(parts, parts.size() > 1 ? 1 : 0));
}

std::vector<int> GetFireworkIDs() {
  std::vector<int> ids;
  for (auto& reward : ListIn(weddingConfig().Get("FireworksReward")))
    ids.push_back(ToInt(EntryOf(Split(reward, ":"), 0)));
  return ids;
}

// --- stages

static WeddingStage ReadStage(const Row& row) {
  return {.name = row.GetString("Name"),
          .groom = row.GetString("Groom"),
          .bride = row.GetString("Bride"),
          .audience = row.GetString("Audience"),
          .groomGiftDesc = row.GetString("GroomGiftDesc"),
          .brideGiftDesc = row.GetString("BrideGiftDesc"),
          .groomGiftIcon = row.GetString("GroomGiftIcon"),
          .brideGiftIcon = row.GetString("BrideGiftIcon"),
          .hostGiftCost = row.GetString("HostGiftCost"),
          .audienceGiftDesc = row.GetString("AudienceGiftDesc"),
          .audienceGiftCost = row.GetString("AudienceGiftCost"),
          .interval = row.GetString("Interval")};
}

std::vector<WeddingStage> WeddingStageList() {
  std::vector<WeddingStage> stages;
  for (Row row : *DataListManager::inst.GetDataList("WeddingStageConfig")) stages.push_back(ReadStage(row));
  return stages;
}

WeddingStage StageAt(int stage) {
  return ReadStage(DataListManager::inst.GetDataList("WeddingStageConfig")->GetByIndex(stage));
}

// --- the clock

static DateTime SlotTime(DateTime day, const Row& slot, std::string_view column) {
  const auto parts = Split(slot.Get(column), ":");
  // "20:30" is 20 * 60 + 30 = 1230 minutes after midnight.
  return day.Date().AddMinutes(ToInt(EntryOf(parts, 0)) * 60 + ToInt(EntryOf(parts, 1)));
}

std::vector<WeddingTime> WeddingTimeList(DateTime day) {
  std::vector<WeddingTime> slots;
  for (Row slot : *DataListManager::inst.GetDataList("WeddingTimeConfig"))
    slots.push_back(
        {slot.ID(), SlotTime(day, slot, "startTime"), SlotTime(day, slot, "endTime"), slot.GetInt("waitTime")});
  return slots;
}

// The current step of a stage that begins at `until`, which is moved to the step's end. NoStep: to the stage's end.
static SubState GetState(DateTime now, const WeddingStage& stage, DateTime& until) {
  const auto lengths = ListIn(stage.interval);
  for (const SubState step : {STEP_1, STEP_2, STEP_3}) {
    // With "30|20|10" and a stage that begins at 20:05:00, the steps end at 20:05:30, 20:05:50 and
    // 20:06:00. At 20:05:30 sharp the first is over, so the second is returned and until is
    // 20:05:50.
    until = until.AddSeconds(ToInt(EntryOf(lengths, step - 1)));
    if (now < until) return step;
  }
  return NoStep;
}

Phase CalcCurState(DateTime now) {
  for (const auto& [weddingNo, start, end, wait] : WeddingTimeList(now)) {
    // A slot includes its start but not its end.
    if (now < start || now >= end) continue;
    DateTime until = start.AddMinutes(wait);
    if (now < until) return {State::Wait, Start, NoStep, weddingNo, until, end};
    for (int index = Start; auto& stage : WeddingStageList()) {
      // When a stage is over, GetState leaves until at its end, which is where the next one
      // begins. The order of the table is therefore the order of the ceremony.
      if (const SubState step = GetState(now, stage, until))
        return {State::InStage, index, step, weddingNo, until, end};
      ++index;
    }
    // The stages have run out before the slot has.
    return {State::LuckyDrawWait, LuckyDraw, NoStep, weddingNo, end, end};
  }
  return {};
}

// A time that can't be read counts as past.
bool CheckWeddingFinished(std::string_view dateAndTime, DateTime now) {
  // The text is a date, a colon and the ID of a slot; dots in the date become dashes for Parse.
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
