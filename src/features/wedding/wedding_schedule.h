#pragma once
#include <string>
#include <vector>

#include "base/date_time.h"
#include "config/data_list.h"

// The tables of weddings, and the clock of the ceremony: plain functions of the time.
namespace WeddingManager {

Row weddingConfig();
std::vector<std::string> ListIn(const Row& row, std::string_view column);  // its entries are joined by "|"
std::string EntryOf(const std::vector<std::string>& list, int index);      // "" for one that isn't there
std::string TimeText(std::string_view label, std::string_view time);       // that label with the date and the slot
int PriceIn(std::string_view cell);                                        // "4:500" or "500"

// The rows of "WeddingStageConfig".
enum Stage { Start, ExchangeGift, ExchangeRing, ExchangeWine, WeddingCake, Kissing, LuckyDraw };
Row StageRow(int stage);

// The lovers choose their gifts; the guests choose theirs; the next stage is announced.
enum SubState { NoStep, STEP_1, STEP_2, STEP_3 };
enum class State { Unavailable, Wait, InStage, LuckyDrawWait };
struct Phase {
  State state = State::Unavailable;
  int stage = Start;
  SubState subState = NoStep;
  int weddingNo = 0;      // the slot, from 1
  base::DateTime until;   // when this phase ends
  base::DateTime closes;  // … and the slot
  bool operator==(const Phase&) const = default;
};
Phase CalcCurState(base::DateTime now);
inline int CalcCurWeddingNo(base::DateTime now) { return CalcCurState(now).weddingNo; }  // 0: none runs
bool CheckWeddingFinished(std::string_view dateAndTime, base::DateTime now);
std::string GetStartTimeList();  // each after a blank

}  // namespace WeddingManager
