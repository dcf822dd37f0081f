/*
 * Draws the one board that the camp battle and the honour battle share. Init picks the sections
 * for a layout; after that OnInvalidate writes kills and areas, and OnUpdate renews the countdowns
 * once a second. The numbers live in the two battle managers and must be up to date before a
 * redraw; the board itself keeps its widgets, the winner and the last second drawn. Setting
 * m_second to 0 makes the times appear at the next update.
 */
#include "features/camps/panel_camp_battle.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_id.h"
#include "features/camps/honor_battle_manager.h"
#include "hud/panel_player_info_simple.h"
#include "ui/ui.h"

COMPONENT(Panel_CampBattle)

void Panel_CampBattle::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  // Nothing shows until Init has chosen a layout.
  ShowOnly({});
}

void Panel_CampBattle::ShowOnly(std::initializer_list<std::string_view> sections) {
  // Sections that aren't named are switched off, so a caller needn't know what was shown before.
  for (std::string_view section : {"BeginTimer", "Bg", "EndTimer", "Win"})
    mSprites[section]->object->SetActive(std::ranges::count(sections, section) > 0);
  m_second = 0;
}

void Panel_CampBattle::Init(Layout state) {
  winner = CampBattleManager::LastWinner;
  // Drops the countdown of an earlier battle; ShowTimes writes EndTimer only while this holds a
  // time.
  CampBattleManager::StopTime.reset();
  for (auto dot : {"Dot1", "Dot2", "Dot3"}) mSprites[dot]->object->SetActive(state != HonorInBattle);
  switch (state) {
    case Announced:
    case HonorCanIn: return ShowOnly({"BeginTimer"});
    case AllAreasHeld: return SetAllDone();
    case HonorInBattle:
      if (auto hud = UI::Hud()) hud->ShowHonorBattle(true);
      [[fallthrough]];
    case Running: return Begin();
    case Over:
      ShowOnly({"Win"});
      // A winner other than Freedom gets Royal's name, and its colour below.
      mLabels["Win1"]->SetText(CampNameLabel(winner == CampId::Freedom ? CampId::Freedom : CampId::Royal));
      mLabels["Win1"]->SetColour(winner == CampId::Freedom ? Color{1, 59 / 255.f, 59 / 255.f}
                                                           : Color{77 / 255.f, 190 / 255.f, 248 / 255.f});
      mSprites["Crest"]->SetSpriteName(CampCrest(winner));
      mSprites["qi"]->SetSpriteName(CampBanner(winner));
  }
}

void Panel_CampBattle::Begin() {
  ShowOnly({"Bg"});
  // Called directly, so that the numbers are in place as soon as the section shows.
  OnInvalidate();
}

void Panel_CampBattle::SetAllDone() { ShowOnly({"Bg", "EndTimer"}); }
void Panel_CampBattle::HideEndTimer() { mSprites["EndTimer"]->object->SetActive(false); }

// --- kills and areas

void Panel_CampBattle::ShowKills(int freedom, int royal, bool honor) {
  for (auto caption : {"Kill1", "Kill2"}) mLabels[caption]->SetText(TEXT::LABEL(5207));
  mLabels["Kill1Value"]->SetText(ToText(freedom));
  mLabels["kill2Value"]->SetText(ToText(royal));
  mSprites["Kill"]->object->Find("CampBattle")->SetActive(!honor);
  mSprites["Kill"]->object->Find("Honor")->SetActive(honor);
  mLabels["Kill"]->SetText(ToText(CampBattleManager::OwnKill));
  if (!honor) return;
  mLabels["HonorKill"]->SetText(
      Format(TEXT::LABEL("HonorKill"), HonorBattleManager::OwnKill, HonorBattleManager::OwnDead));
  mLabels["HonorOwnScore"]->SetText(Format(TEXT::LABEL("OwnScore"), HonorBattleManager::OwnScore()));
}

void Panel_CampBattle::OnInvalidate() {
  if (CampBattleManager::CalcCurState(RefreshTimer::GetSyncTime(), false) == CampBattleManager::State::Start) {
    ShowKills(CampBattleManager::FreedomKill, CampBattleManager::RoyalKill, false);
    UpdateArea();
  }
  // Comes second, so the honour battle's kills are the ones that stay if both battles run.
  if (HonorBattleManager::CurState == HonorBattleManager::State::Start)
    ShowKills(HonorBattleManager::FreedomKill, HonorBattleManager::RoyalKill, true);
}

void Panel_CampBattle::UpdateBattleInfo() {
  ShowKills(CampBattleManager::FreedomKill, CampBattleManager::RoyalKill, false);
  UpdateArea();
  m_second = 0;
  CampBattleManager::AllDone = 0;
  // One owner of three areas decides it: 2, 2, 2 sets AllDone to 2, while 2, 2, 1 leaves it at 0
  // and the end timer is hidden.
  for (int camp : {1, 2})
    if (std::ranges::count(CampBattleManager::Area, camp) == 3) CampBattleManager::AllDone = camp;
  if (CampBattleManager::AllDone) SetAllDone();
  else HideEndTimer();
}

void Panel_CampBattle::UpdateArea() {
  // The markers count from Dot1, hence the increment before use.
  for (int index = 0; const int owner : CampBattleManager::Area) UpdateAreaColor(++index, owner);
}

void Panel_CampBattle::UpdateAreaColor(int index, int owner) {
  constexpr const char* markers[] = {"star_null", "star_red", "star_blue"};
  // An owner outside 0 to 2 leaves the marker as it was; the test also keeps the index within the
  // three names.
  if (owner >= 0 && owner <= 2) mSprites["Dot" + ToText(index)]->SetSpriteName(markers[owner]);
}

// --- times

std::string Panel_CampBattle::RestText(TimeSpan rest) {
  // A moment already past gives 00:00, and the upper bound keeps the cast within int. Minutes run
  // on past the hour: 125 seconds read 02:05 and 3700 read 61:40.
  const auto seconds = static_cast<int>(std::clamp(rest.TotalSeconds(), 0.0, 1e9));
  return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

// Counts from midnight of the server's present day: 72000 gives 20:00.
DateTime Panel_CampBattle::GetShowTime(int sec) { return RefreshTimer::GetSyncTime().Date().AddSeconds(sec); }

void Panel_CampBattle::OnUpdate() {
  const DateTime now = RefreshTimer::GetSyncTime();
  const std::int64_t second = now.ticks / TimeSpan::FromSeconds(1).ticks;
  // Further frames within the same second do nothing. After a reset to 0 the numbers differ, so
  // the times are drawn at once.
  if (std::exchange(m_second, second) != second) ShowTimes(now);
}

void Panel_CampBattle::ShowTimes(DateTime now) {
  using Battle = CampBattleManager;
  using Honor = HonorBattleManager;
  auto countToStart = [&](const char* key, DateTime start) {
    mLabels["BeginTimer"]->SetText(Format(TEXT::LABEL(key), RestText(start - now)));
  };

  const Battle::State state = Battle::CalcCurState(now, false);
  if (state == Battle::State::NotifyHall || state == Battle::State::NotifyNormal)
    countToStart("CampBattleOpenTime", Battle::CurRefreshTime);
  if (state == Battle::State::Start) {
    mLabels["Timer"]->SetText(RestText(Battle::CurEndTime - now));
    if (Battle::StopTime)
      mLabels["EndTimer"]->SetText(
          Format(TEXT::LABEL("CampBattleOverTime"), CampNameLabel(Battle::AllDone), RestText(*Battle::StopTime - now)));
  }

  // CurState is kept current by Process, whereas the camp battle's state is worked out anew above.
  if (Honor::CurState == Honor::State::CanIn) countToStart("HonorBattleOpenTime", Honor::StartTime);
  if (Honor::CurState == Honor::State::Start) {
    mLabels["Timer"]->SetText(RestText(Honor::StopTime - now));
    ShowKills(Honor::FreedomKill, Honor::RoyalKill, true);  // the client counts kills, too
  }
}
