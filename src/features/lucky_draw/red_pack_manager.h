#pragma once
#include <array>
#include <optional>

#include "base/callback.h"
#include "base/date_time.h"
#include "config/data_list.h"

struct PKS_ZC_GET_REDPACKET_WALL;
struct PKS_ZC_REDPACKET_WALL;

struct RedPack {
  bool isOpen = false;
  int star = 0;  // what it held: a row of "RedPacket"
};

// A wall of red packets. Some can be opened each day, at rising prices; a wall that is nearly empty can be hung anew.
class RedPackManager {
 public:
  static constexpr int OpenCntHistoryTotal = 28;
  static inline int openCntHistory = 0, openCntToday = 0, resetCnt = 0;
  static inline std::array<RedPack, OpenCntHistoryTotal> packs;  // messages count them from 1
  static void OnRedPackWallInfo(const PKS_ZC_REDPACKET_WALL& m);

  // --- the wall of these days, or else the last one that there was
  static inline int redPackWallType = -1;
  static int SetRedPackWallType();  // −1: none so far
  static Row Wall();
  static base::DateTime StartTime() { return base::DateTime::Parse(Wall().Get("StartTime")); }
  static base::DateTime EndTime() { return base::DateTime::Parse(Wall().Get("EndTime")); }
  static bool CheckTime();

  // --- opening
  static int CanOpenCnt();  // a day
  static bool CanOpen() { return openCntToday < CanOpenCnt(); }
  static std::optional<int> OpenNextPackCost();              // none: the wall has no prices, and offers nothing
  static void Open(int index, base::Callback<void()> done);  // called when it has opened
  static void OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m);

  // --- a new wall
  static bool ResetOpenCondi();
  static int ResetCost();  // −1 without a price
  static void Reset();     // after the server has agreed
};
