#pragma once
#include <array>
#include <optional>

#include "base/callback.h"
#include "base/date_time.h"
#include "config/data_list.h"
#include "player/reward_info.h"

struct PKS_ZC_GET_REDPACKET_WALL;
struct PKS_ZC_REDPACKET_WALL;
struct PKS_ZC_RESET_REDPACKET_WALL;

struct RedPack {
  int idx = 0;  // from 1
  bool isOpen = false;
  int star = 0;  // what it held: a row of "RedPacket"
  base::Callback<void()> openCallback;

  void Open(base::Callback<void()> done);      // called when it has opened
  int Parse(std::string_view openInfo) const;  // its star in "3:2|17:5"; −1 when it isn't listed
  void Reset() { *this = {.idx = idx}; }
};

// A wall of red packets. Some can be opened each day, at rising prices; a wall that is nearly empty can be hung anew.
class RedPackManager {
 public:
  static constexpr int OpenCntHistoryTotal = 28;
  static inline int openCntHistory = 0, openCntToday = 0, resetCnt = 0;
  static RedPack& Pack(int idx);
  static void OnRedPackWallInfo(const PKS_ZC_REDPACKET_WALL& m);

  // --- the wall of these days, or else the last one that there was
  static inline int redPackWallType = -1;
  static int SetRedPackWallType();  // −1: none so far
  static Row Wall();
  static base::DateTime StartTime() { return base::DateTime::Parse(Wall().Get("StartTime")); }
  static base::DateTime EndTime() { return base::DateTime::Parse(Wall().Get("EndTime")); }
  static bool CheckTime();
  static base::List<base::Shared<PLAYER::RewardInfo>> RewardList();

  // --- opening
  static int CanOpenCnt();  // a day
  static bool CanOpen() { return openCntToday < CanOpenCnt(); }
  static std::optional<int> OpenNextPackCost();  // empty: the wall has no prices, and offers nothing
  static void OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m);

  // --- a new wall
  static bool ResetOpenCondi();
  static int ResetCost();  // −1 without a price
  static int ResetCntTotal();
  static void ResetRequest();
  static void OnReset(const PKS_ZC_RESET_REDPACKET_WALL& m);
  static void Reset();  // after the server has agreed

 private:
  static void TakeWall(const PKS_ZC_REDPACKET_WALL& m);
  static std::array<RedPack, OpenCntHistoryTotal> packDic;
};
