/*
 * Lists the candidates for the camp's election, counts down to it, and lets the player run or
 * vote. Init sorts and draws the candidates it is given, while OnOpen starts the countdown from
 * the configured day and time. Pulling the list past its end asks CampManager for more. Each row
 * keeps a shared hold on its candidate, sends the vote through it and then redraws the count.
 */
#include "features/camps/panel_camp_vote.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/camps/camp_manager.h"
#include "features/camps/rank_grids.h"
#include "features/ranks/panel_ranks.h"
#include "features/teams/team_manager.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_CampVote)
COMPONENT(ListItem_CampVote)

void Panel_CampVote::OnAwake() {
  UI::AddPanel(this);
  Child<ScrollView>("Scroll View")->dragFinished += Bind(this, &Panel_CampVote::OnDragFinish);
  Clicks({{"Close", &Panel_CampVote::OnButtonClose},
          {"RunFor", &Panel_CampVote::OnRunFor},
          {"Info", &Panel_CampVote::OnInfoClick}});
}

// Candidates should not be more than two titles below the best one.
static std::string TitleToRunWith(int highestPrestige) {
  const auto titles = DataListManager::inst.GetDataList("CampTitle");
  // The titles must be in rising order of Renown. The first one above the highest prestige is at
  // i, so the best candidate's own is at i - 1 and two below that is i - 3. With 0, 100, 200, 300,
  // 400 and a prestige of 320, i is 4 and the title at 1 is returned. Near the start the index
  // stops at 0.
  for (int i = 0; i < titles->Count(); ++i)
    if (titles->GetByIndex(i).GetInt("Renown") > highestPrestige) return titles->GetByIndex(std::max(i - 3, 0)).Name();
  return "";
}

void Panel_CampVote::Init(List<Shared<CampCandidates>> candidates) {
  // The strongest come first, and candidates of equal Power keep the order they came in. The list
  // was passed by value, so the sorting stays in here.
  std::ranges::stable_sort(candidates, std::greater(), [](auto& one) { return one->Power; });
  FillList<ListItem_CampVote>(Child("Scroll View/Grid"), candidates.Count(),
                              [&](auto& row, int i) { row.Init(candidates[i]); });
  // Without candidates these stay at 0 and false: the button is open, and the title is looked up
  // for a prestige of 0.
  int highest = 0;
  bool runs = false;
  for (auto& one : candidates) {
    highest = std::max(highest, one->Prestige);
    runs = runs || one->Uid == PLAYER::current_character_uid;
  }
  UI::SetUsable(Child("Sprite_RunFor"), !runs);
  Child<Label>("Sprite_RunFor/Label_Join")->SetText(TEXT::LABEL(runs ? "RunForEd" : "RunFor"));
  Child<Label>("Label_Text")->SetText(Format(TEXT::MESSAGE("CampFamousV"), TitleToRunWith(highest)));
}

TimeSpan Panel_CampVote::UntilElection(DateTime now) {
  const Row config = CampManager::Config();
  auto time = SplitInts(config.Get("CampElectionTime"), ":");
  // A missing part counts as 0: "20:30" becomes 1230 minutes after midnight, "20" becomes 1200.
  time.resize(2);
  // Adding 7 keeps the remainder from going below 0. From day 6 to day 1 it is (1 - 6 + 7) % 7 = 2
  // days; on the election day itself it is 0, even after the hour has passed.
  const int daysAhead = (config.GetInt("CampElectionDay") - now.DayOfWeek() + 7) % 7;
  return now.Date().AddDays(daysAhead).AddMinutes(time[0] * 60 + time[1]) - now;
}

void Panel_CampVote::OnOpen() {
  Child<ScrollView>("Scroll View")->Reset();
  Start(DoTimer(UntilElection(RefreshTimer::GetSyncTime())));
}

Routine Panel_CampVote::DoTimer(TimeSpan ts) {
  const auto label = Child<Label>("Label_Time");
  const auto note = label->object->Parent();
  // An earlier countdown may have hidden the note when it ended.
  note->SetActive(true);
  // The rest is counted down by the minute and not read from the clock again. Two and a half
  // minutes show as 2, then 1, and the note goes after 120 seconds. A rest below one minute, or
  // below 0, hides it at once.
  for (; ts.TotalMinutes() >= 1; ts = ts - TimeSpan::FromMinutes(1)) {
    label->SetText(Format(TEXT::MESSAGE("CampVoteRestTime"), ts.Days(), ts.Hours(), ts.Minutes()));
    co_await Seconds(60);
  }
  note->SetActive(false);
}

void Panel_CampVote::OnDragFinish() {
  if (UI::IsPulledPastEnd(*Child<ScrollView>("Scroll View"))) CampManager::RequestNextElection();
}

void Panel_CampVote::OnRunFor() {
  if (TeamManager::InTeam()) return UI::FloatingMessage("CampRunForError");
  // The rows in the grid stand for the candidates: with none or one the player runs at once, from
  // two on a box asks first.
  if (Child("Scroll View/Grid")->ChildCount() < 2) return CampManager::RunFor();
  UI::MessageBoxInfo1("CampFamousPK", "MESSAGE_PK", "MESSAGE_NO", false, "UI_Overstory", MessageBoxCallback);
}

void Panel_CampVote::MessageBoxCallback(bool isYes) {
  if (isYes) CampManager::RunFor();
}

void Panel_CampVote::OnInfoClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL(5225), TEXT::LABEL(5226));
}

// --- a candidate

void ListItem_CampVote::Init(Shared<CampCandidates> candidate) {
  info = std::move(candidate);
  const auto me = PLAYER::CurrentActorInfo();
  Child<Label>("Label_Name")->SetText(info->Name);
  Child<Label>("Label_Power")
      ->SetText(Format("[ffe7d0]{0}:[-][fcde65]{1}[-]", TEXT::LABEL("BattlePower"), info->Power));
  Child<Label>("Label_FamilyName")->SetText(TEXT::LABEL("Family"));
  Child<Label>("Label_Family")->SetText(info->Family.empty() ? "—" : info->Family);
  Child<Sprite>("Sprite_Camp")->SetSpriteName(CampCrest(static_cast<int>(PLAYER::campType)));
  // The player's own row is found by name and takes its picture from PLAYER; the others use the
  // address that came with the candidate.
  Child<FaceIcon>("Texture")->Show(info->Name == me->name ? PLAYER::faceUrl : info->FaceUrl, FaceOfJob(info->Job));
  ShowVotes();
  Clicks({{"Vote", &ListItem_CampVote::Vote}});
  Listen(Child("Texture")).click = Bind(this, &ListItem_CampVote::TargetDetail);
}

// Kept apart from Init so that the answer to a vote redraws the count alone.
void ListItem_CampVote::ShowVotes() { Child<Label>("Label_Count")->SetText(ToText(info->VoteCnt)); }

void ListItem_CampVote::Vote() {
  // The day's count belongs to the player and not to the row, so one vote closes all the
  // candidates until it starts anew.
  if (CampManager::DoneToday(CurrenciesType::CampVoteCount) >= 1) return UI::FloatingMessage("CampVoteNoTimes");
  info->Vote(Bind(this, &ListItem_CampVote::OnVote));
}

void ListItem_CampVote::TargetDetail() { ShowCampMember(info->Uid); }
