#pragma once
#include "base/date_time.h"
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The board over the battlefield: times, kills and areas, of the camp battle or of the honour battle.
class Panel_CampBattle final : public IPanel {
 public:
  enum Layout { Announced = 1, Running, AllAreasHeld, Over, HonorCanIn, HonorInBattle };
  void Init(Layout state);  // also ends the countdown to a win
  void SetAllDone();
  void HideEndTimer();
  void UpdateBattleInfo();
  void UpdateArea();
  void UpdateAreaColor(int index, int owner);  // from 1
  void Begin();
  int winner = 0;  // of the last camp battle
  void Refresh() { OnInvalidate(); }
  static std::string RestText(TimeSpan rest);  // "04:59"

  void OnAwake() override;
  void OnInvalidate() override;
  void OnUpdate() override;

  // --- nothing in the game calls these
  void StopAllDone() { ShowOnly({"Bg", "BeginTimer", "Win"}); }
  static DateTime GetShowTime(int sec);  // so many seconds after today's midnight

 private:
  void ShowOnly(std::initializer_list<std::string_view> sections);
  void ShowKills(int freedom, int royal, bool honor);
  void ShowTimes(DateTime now);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  std::int64_t m_second = 0;  // the one whose times are shown
};
