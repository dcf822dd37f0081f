#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/date_time.h"

// The boss for teams comes at fixed times of the day. The HUD counts down to it and shows while it is there.
namespace GameManager {

extern std::vector<std::string> bossRefreshTime;  // "20:00", rising
extern base::TimeSpan refreshDeltaTime;           // how long the countdown is
extern base::TimeSpan teamBossHideTime;           // how long the boss is there
extern base::DateTime nextRefreshTime;            // by the server's clock, like all of these
extern base::DateTime showTeamBossTime;           // when the HUD last showed it; none while it doesn't

void StartTeamBossFreshTimer(std::string_view now);  // with every time that the server tells
void RefreshTeamBoss();                              // plans the next step
void CheckShowWorldBoss();                           // after a scene change
void ShowWorldBossRes();                             // the pending result, once the player's actor is there
std::string GetWorldBossOpenTime();                  // "20 : 00", or "" while it is open

struct BossPlan {
  enum Step { Nothing, Wait, Countdown, Present } step = Nothing;  // Nothing: no times are known
  base::TimeSpan span;                                             // to wait, or that the boss is still there
  base::DateTime next;                                             // when it comes
};
BossPlan PlanTeamBoss(const std::vector<std::string>& times, base::DateTime now, base::TimeSpan countdown,
                      base::TimeSpan present);

}  // namespace GameManager
