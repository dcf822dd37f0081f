/*
 * Shows beside the fight what a run asks for: time limits first, then the star conditions that can
 * be counted. OnOpen copies the matching conditions into m_limits and m_stars, and OnUpdate
 * redraws the rows from these copies and the current counters. An OnHook run also gets a part with
 * the experience of two stages. While the mode is None, no rows are drawn.
 */
#include "features/dungeons/panel_dungeon_condition_track.h"

#include <algorithm>
#include <cstdio>

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "player/currencies.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonConditionTrack)
COMPONENT(ListItem_DungeonTrackItem)

using namespace PLAYER;

static constexpr ListOptions Rows{.folder = "UI/ListItem/Dungeon/"};

void ListItem_DungeonTrackItem::Show(std::string_view title, std::string_view content, const Color& colour) {
  Child<Label>("Label_Title")->SetText(title);
  Child<Label>("Label_Title")->SetColour(colour);
  Child<Label>("Label_Content")->SetText(content);
}
void ListItem_DungeonTrackItem::SetIcon(std::string_view icon) { Child<Sprite>("Sprite_Icon")->SetSpriteName(icon); }

void Panel_DungeonConditionTrack::OnAwake() { UI::AddPanel(this); }
static bool IsOnHook() { return CurDungeonInfo && CurDungeonInfo->DungeonType == DEF_DUNGEON::OnHook; }

void Panel_DungeonConditionTrack::OnOpen() {
  // Emptied before the mode is checked, so that opening without a run leaves no conditions of the
  // last one.
  m_limits.clear();
  m_stars.clear();
  if (DungeonModeInfo == DungeonMode::None) return;
  const SoloStage& stage = RunStage();
  for (auto& condition : stage.VictoryCondition)
    if (condition.LimitTime) m_limits.push_back(condition);
  // The choice is made once, at opening: a star that is earned during the run keeps its row until
  // the panel opens again.
  for (auto& condition : stage.StarCondition)
    if (!condition.Passed && condition.Type != StarConditionType::Time &&
        condition.Type != StarConditionType::RestBlood)
      m_stars.push_back(condition);
  Child("PVE")->SetActive(IsOnHook());
  OnUpdate();
}

static std::string Seconds2(double seconds) {
  char text[32];
  // Two decimals, so 7.5 becomes "7.50" before the unit; snprintf cuts whatever would overrun the
  // buffer.
  std::snprintf(text, sizeof text, "%.2f", seconds);
  return text + TEXT::LABEL("Second");
}

void Panel_DungeonConditionTrack::OnUpdate() {
  if (DungeonModeInfo == DungeonMode::None) return;
  // Comes before the rows are filled, because the limit rows read PVERestSeconds.
  if (IsOnHook()) RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::PVESeconds);
  auto limit = [&](ListItem_DungeonTrackItem& row, const VictoryCondition& condition) {
    row.SetIcon("");
    const bool today = IsOnHook();
    const char* title = condition.Type == VictoryConditionType::Killl ? "LimitKill"
                        : today                                       ? "LimitSurviveToday"
                                                                      : "LimitSurvive";
    const bool ofDay = today && condition.Type == VictoryConditionType::Survival;
    // Survival in an OnHook run counts down the rest of the day; other limits use their own Time,
    // also a kill limit in such a run. With a Time of 90 and 30 seconds gone, 60.00 is left; from
    // zero downwards a bare "0" is shown.
    const double left = (ofDay ? PVERestSeconds : condition.Time) - DungeonSeconds();
    row.Show(TEXT::LABEL(title), left > 0 ? Seconds2(left) : "0", COLOR::BeigeColor);
  };
  auto star = [&](ListItem_DungeonTrackItem& row, const StarCondition& condition) {
    row.SetIcon(condition.Icon);
    switch (condition.Type) {
      case StarConditionType::CriticalTime: return row.Show(TEXT::LABEL("Crit"), ToText(CritCnt), COLOR::Tip_Orange);
      case StarConditionType::Dodge: return row.Show(TEXT::LABEL("DodgeCnt"), ToText(DodgeCnt), COLOR::Tip_Green);
      case StarConditionType::HitRate:
        // The cast drops the fraction: a rate of 0.876 shows as 87%.
        return row.Show(TEXT::LABEL("HIT"), ToText(static_cast<int>(HitRate * 100)) + "%", COLOR::Tip_Blue);
      // Any type without a case of its own shows BeenCritCnt. Time and RestBlood don't get here,
      // since OnOpen leaves them out.
      default: return row.Show(TEXT::LABEL("BeenCrit"), ToText(BeenCritCnt), COLOR::Tip_Pink);
    }
  };
  // One list holds both sorts, limits first: with 2 limits, row 2 shows m_stars[0].
  const int limits = m_limits.Count();
  FillList<ListItem_DungeonTrackItem>(
      Child("Grid"), limits + m_stars.Count(),
      [&](auto& row, int i) {
        if (i < limits) limit(row, m_limits[i]);
        else star(row, m_stars[i - limits]);
      },
      Rows);
  if (IsOnHook()) ShowExperience();
}

void Panel_DungeonConditionTrack::ShowExperience() {
  const int stage = HeldCoin(CurrenciesType::KillStage);
  auto experience = [](int of) {
    auto row = PVEDataDic.Find(of);
    // A stage without a row gives an empty text, as may happen for the stage ahead.
    return row ? ToText(DataListManager::inst.GetData("Monster", row->Get("monsterName")).GetInt("EXP")) : "";
  };
  // Two stages share one number through the integer division: stages 4 and 5 both give 3. That is
  // why the second experience below is taken two stages further on.
  Child<Label>("PVE/Label_PVETitle")->SetText(Format(TEXT::MESSAGE("PVETimes"), stage / 2 + 1));
  Child<Label>("PVE/Label_EXPNuber1")->SetText(experience(stage));
  Child<Label>("PVE/Label_EXPNuber2")->SetText(experience(stage + 2));
}
