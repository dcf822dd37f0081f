/*
 * Announces battles that are about to begin and offers the windows from which a player travels to
 * them. The call takes its map and times from one of the two battle managers, turns them into a
 * title that counts down in minutes, and hides itself once the battle's end has passed. The
 * windows of the camp and honour battles test their conditions at the click, not at opening, and
 * then teleport or show the reason for refusing. The honour window also builds its text and reward
 * list from configuration each time it opens.
 */
#include "features/camps/battle_entries.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/ranks/panel_ranks.h"
#include "net/requests/camps.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_CampBattleEntry)
COMPONENT(Panel_CampWarEntry)
COMPONENT(Panel_HonorBattle)
COMPONENT(ListItem_HonorPlace)

// --- the call

void Panel_CampBattleEntry::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Enter", &Panel_CampBattleEntry::OnEnterClick}, {"Cancel", &Panel_CampBattleEntry::OnButtonClose}});
  // The title counts whole minutes, so the beat of a minute is fine enough for it.
  Follow(RefreshTimer::Minute);
}

void Panel_CampBattleEntry::Init(int step) {
  const Row config = CampBattleManager::Config();
  const DateTime now = RefreshTimer::GetSyncTime();
  m_before = TEXT::LABEL(step == ToCelebrities ? 5197 : 5198);
  m_begun = TEXT::LABEL("CampBattleBegun");
  m_map = config.GetInt("MapID");
  // Called for its side effect: it sets CurRefreshTime and CurEndTime, which are read below. The
  // phase it returns isn't needed, and false keeps it from touching the battle board.
  CampBattleManager::CalcCurState(now, false);
  // The configured value is in seconds and counts from the arrival of the call, not from the
  // schedule.
  m_begins = now.AddSeconds(config.GetInt(step == ToCelebrities ? "BroadCastHallOfFame" : "BroadCastNoraml"));
  // A call that arrives late must not promise more time than is left. With 600 seconds configured
  // and the start 4 minutes away, the countdown begins at 4 minutes, not 10. A start that has
  // already passed is left out of the comparison, or it would pull m_begins into the past.
  if (CampBattleManager::CurRefreshTime > now)  // busy players get the call later
    m_begins = std::min(m_begins, CampBattleManager::CurRefreshTime);
  m_ends = CampBattleManager::CurEndTime;
  Invalidate();
}

void Panel_CampBattleEntry::InitForHonor() {
  // Both texts are the same, so the wording stays when the countdown runs out.
  m_before = m_begun = TEXT::MESSAGE("HonorJoin");
  m_map = HonorBattleManager::BattleID;
  m_begins = HonorBattleManager::StartTime;
  m_ends = HonorBattleManager::StopTime;
  Invalidate();
}

void Panel_CampBattleEntry::OnInvalidate() {
  // Rounding up keeps the countdown from reaching 0 early: with 90 seconds left, 1.5 becomes 2,
  // and the last seconds still show 1. At 0 or below the title changes to m_begun.
  const int minutes = Saturate(std::ceil((m_begins - RefreshTimer::GetSyncTime()).TotalMinutes()));
  Child<Label>("Label_Title")->SetText(minutes > 0 ? Format(m_before, minutes) : m_begun);
}

void Panel_CampBattleEntry::OnUpdate() {
  // An end that isn't set is tested first, as otherwise the comparison would close the panel at
  // once.
  if (m_ends && RefreshTimer::GetSyncTime() >= m_ends) SetVisible(false);
}

void Panel_CampBattleEntry::OnEnterClick() {
  MapManager::Teleport(m_map);
  SetVisible(false);
}

// --- the camp battle

bool Panel_CampWarEntry::CheckOpen() { return Verification::Verify(LIMIT::CampBattles); }

void Panel_CampWarEntry::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_CampWarEntry::OnButtonClose}, {"Entry", &Panel_CampWarEntry::OnEntryClick}});
}

void Panel_CampWarEntry::OnOpen() {
  Child<Label>("Label_Name")->SetText(TEXT::LABEL("CampBattleHelp"));
  Child<Label>("Label_Time")->SetText(TEXT::LABEL("CampBattleTime"));
}

void Panel_CampWarEntry::OnEntryClick() {
  // The character's own limit comes before the hour, and each refusal has its own message. After a
  // refusal the window stays open.
  if (!CheckOpen()) return UI::FloatingMessage("Function_Closed");
  if (!CampBattleManager::CanEnterWorldMap(PLAYER::CurrentActor().Get()))
    return UI::FloatingMessage("CampBattleMapClose");
  MapManager::Teleport(CampBattleManager::BattleID);
  CloseAll();
}

// --- the honour battle

void Panel_HonorBattle::OnAwake() {
  UI::AddPanel(this);
  mRewardPreview = Child("Reward");
  Child<Label>("Label_title")->SetText(TEXT::LABEL("HonorBattleTitle"));
  Clicks({{"Close", &Panel_HonorBattle::OnButtonClose},
          {"Entry", &Panel_HonorBattle::OnEntryClick},
          {"Preview", &Panel_HonorBattle::OnPreviewClick},
          {"Rank", &Panel_HonorBattle::OnRankClick},
          {"Sprite_Reward", &Panel_HonorBattle::OnRewardClick}});
}

void Panel_HonorBattle::OnOpen() {
  mRewardPreview->SetActive(true);
  UpdateInfo();
  // Reset comes last, after UpdateInfo has changed the length of what the view holds.
  Child<ScrollView>("Reward/ScrollView")->Reset();
}

// The index follows DayOfWeek: 0 gives the label "Seven" for Sunday, 3 gives "Three". Anything
// outside 0 to 6 gives an empty string instead of reading past the array.
std::string Panel_HonorBattle::GetDayInWeek(int dayInWeek) {
  constexpr const char* days[] = {"Seven", "One", "Two", "Three", "Four", "Five", "Six"};
  return dayInWeek >= 0 && dayInWeek < std::ssize(days) ? TEXT::LABEL(days[dayInWeek]) : "";
}

void Panel_HonorBattle::UpdateInfo() {
  const DateTime start = HonorBattleManager::StartTime;
  Child<Label>("Label_OpenTime")
      ->SetText(Format(TEXT::LABEL("EveryWeek"), GetDayInWeek(start.DayOfWeek()), start.Hour(), start.ToString("mm")));
  auto text = Child<Label>("Reward/ScrollView/Label_Reward");
  text->SetText(TEXT::LABEL("HonorBattleReward"));

  const Row config = DataListManager::inst.GetData("CampHonorBattleConfig", 1);
  // Places and rewards are two separate lists that belong together by position, so their order in
  // the configuration has to match.
  const auto names = Split(config.Get("Places"), "|", EmptyParts::Drop), rewards = Split(config.Get("Rewards"), "+");
  auto places = Child("Reward/ScrollView/Places");
  // The shorter list sets the number of rows: four places with three rewards make three rows, and
  // neither list is read past its end.
  FillList<ListItem_HonorPlace>(places, static_cast<int>(std::min(names.size(), rewards.size())),
                                [&](auto& place, int i) { place.Init(names[i], rewards[i]); });
  // The list hangs 64 units below the text, whose height depends on the label set above, so this
  // has to come after SetText. With the text at y -10 and 300 high, the list goes to -374.
  const auto below = text->object->LocalPosition().y - static_cast<float>(text->Height()) - 64;
  places->SetLocalPosition({places->LocalPosition().x, below, 0});
}
void ListItem_HonorPlace::Init(std::string_view place, std::string_view rewards) {
  Child<Label>("Label_Place")->SetText(place);
  FillRewards(Child("Rewards"), UI::ParseRewards(rewards));
}

void Panel_HonorBattle::OnEntryClick() {
  if (!HonorBattleManager::CanIn()) return UI::FloatingMessage("HonorNotOpenTime");
  if (!HonorBattleManager::MapOpen()) return UI::FloatingMessage("MapLevelLimit");
  MapManager::Teleport(HonorBattleManager::BattleID);
}

// The rewards stand at the end of the text.
void Panel_HonorBattle::OnPreviewClick() {
  mRewardPreview->SetActive(true);
  Child<ScrollView>("Reward/ScrollView")->SetPart(true, 1);
}

void Panel_HonorBattle::OnRankClick() {
  auto board = UI::GetPanel<Panel_Ranks>();
  // The handler for closing is in place before the board is shown.
  board->OnCloseEvent = StepAside();
  board->SetMode(Panel_Ranks::Mode::Honor);
  board->SetVisible(true);
  // Whoever isn't in Freedom is sent to the Royal list, so a player without a camp must be kept
  // out here; the board then opens with no selection made.
  if (PLAYER::IsAlreadyJoin())
    board->SetSelect("HonorBattle", PLAYER::campType == Util::CampType::Freedom ? "HonorFreedom" : "HonorRoyal",
                     "HonorBattle");
}

void Panel_HonorBattle::OnRewardClick() { NET::GAME_REQ::Requset_HonorBattleReward(); }
