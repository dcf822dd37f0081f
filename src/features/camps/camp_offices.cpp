// The camp's election, the worship of its leader, and its celebrities.
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp_celebrity.h"
#include "features/camps/panel_camp_vote.h"
#include "features/camps/panel_rank_list.h"
#include "features/camps/panel_worship.h"
#include "net/messages/camps.h"
#include "net/questions.h"
#include "net/requests/camps.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_visit.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

// Runs the requests and replies for the camp's elections, worship and leaderboards. An opening
// request goes out first, and its reply shows the panel if it is still wanted. Candidates gathers
// the election list page by page, and its count decides which page is asked for next. Votes,
// worship and the celebrity reward keep the caller's callback until the answer comes, so it has to
// be stored before the request is sent.
OrderedMap<int, Shared<CampCandidates>> CampManager::Candidates;
int CampManager::TotalCandidatesCnt = 0;
bool CampManager::isCelebrity = false, CampManager::isGetCelebrityReward = false;
int CampManager::celebrityRank = 0, CampManager::celebrityOffset = 0, CampManager::curCampId = 0;
List<CampCelebrity> CampManager::celebrityList;

Shared<CampCandidates> CampManager::curCandidates;
static const NET::Subjects ofVotes(CampManager::curCandidates);

// --- the election

CampCandidates::CampCandidates(const PKS_ZC_CAMP_CANDIDATES& m)
    : Uid(m.uid),
      Power(m.power),
      VoteCnt(m.Votes),
      Prestige(m.prestige),
      Name(m.name),
      Job(m.jobId),
      Family(m.Family),
      FaceUrl(m.faceUrl) {}

// If the player left before an earlier answer came, forgets the way back that was kept for it.
template <class Screen>
static void ForgetWayBack() {
  if (auto screen = UI::GetPanelExist<Screen>(); screen && !screen->IsVisible()) screen->OnCloseEvent = nullptr;
}

void CampManager::OpenElection(int page) {
  // Page 1 starts the list afresh; later pages add to what is held.
  if (page == 1) {
    Candidates.Clear();
    TotalCandidatesCnt = 0;
    ForgetWayBack<Panel_CampVote>();
  }
  UI::Wait();
  NET::GAME_REQ::Request_OpenElection(page);
}

void CampManager::RequestNextElection() {
  constexpr int PerPage = 10;
  if (Candidates.Count() >= TotalCandidatesCnt) return;
  UI::Wait();
  // With 20 of 25 held this asks for page 3. With 15 held it asks for page 2 again, and the map's
  // uid keys keep the repeated candidates from being listed twice.
  NET::GAME_REQ::Request_OpenElection(Candidates.Count() / PerPage + 1);
}

void CampManager::OnOpenElection(const PKS_ZC_OPEN_ELECTION& m) {
  // Comes before the check for the panel, so the wait ends even if the player has gone elsewhere.
  UI::ReleaseWait();
  TotalCandidatesCnt = m.Count;
  for (auto& record : m.PcList) Candidates.Set(record.uid, Make<CampCandidates>(record));
  // The panel gets the whole list gathered so far, not just the page that came.
  List<Shared<CampCandidates>> all;
  for (auto& [uid, candidate] : Candidates) all.push_back(candidate);
  if (!UI::IsWanted<Panel_CampVote>()) return;
  UI::GetPanel<Panel_CampVote>()->Init(std::move(all));
  UI::SetVisiblePanel<Panel_CampVote>(true);
}

void WorldBegins::Election() {
  // The exchange clears the flag as it reads it, so the list opens once for each fight and not on
  // every later entry into a world.
  if (std::exchange(PLAYER::IsFromRunFor, false)) CampManager::OpenElection(1);
}

void CampCandidates::Vote(CampReply<PKS_ZC_CAMP_VOTE> answered) {
  const int level = Verification::GetLimitLevel(LIMIT::CampVote);
  // Refuses before anything is stored, so the candidate and callback of an earlier vote stay in
  // place.
  if (PLAYER::CurrentActorInfo()->level < level)
    return UI::FloatingBox(Format(TEXT::MESSAGE("CampVoteLvLimit"), level));
  // Shared ownership keeps this candidate alive for OnCampVote even if OpenElection clears the
  // list meanwhile.
  CampManager::curCandidates = Shared<CampCandidates>(this);
  voteCallback = std::move(answered);
  NET::GAME_REQ::Request_CampVote(Uid);
}

void CampCandidates::OnVote(const PKS_ZC_CAMP_VOTE& m) {
  using Result = PKS_ZC_CAMP_VOTE::RESULT;
  if (m.Result == Result::SUCCESS) {
    UI::FloatingMessage("CampVoteSuccess");
    // Raised before the callback runs, so the callback already sees the new number. It runs for
    // refusals too.
    ++VoteCnt;
  }
  if (m.Result == Result::NO_TIMES) UI::FloatingMessage("CampVoteNoTimes");
  voteCallback(m);
}
void CampManager::OnCampVote(const PKS_ZC_CAMP_VOTE& m) {
  // After Forget there is no candidate, and a late answer is dropped.
  if (curCandidates) curCandidates->OnVote(m);
}

void CampManager::RunFor() { NET::GAME_REQ::Request_CampRunfor(); }
void CampManager::OnCampRunFor(const PKS_ZC_CAMP_RUNFOR& m) {
  using Result = PKS_ZC_CAMP_RUNFOR::RESULT;
  // A result other than these three passes without a message.
  if (m.Result == Result::SUCCESS) UI::FloatingMessage("CampRunForSuccess");
  if (m.Result == Result::LEVEL_ERROR) UI::FloatingMessage("CampRunForLevel");
  if (m.Result == Result::NO_TIMES) UI::FloatingMessage("CampRunForTimes");
}

// --- worship

void CampManager::OpenWorship() {
  if (Verification::Verify(LIMIT::Worship)) NET::GAME_REQ::Request_CampOpenWorship();
  else UI::FloatingMessage("NotWorShip");
}
void CampManager::OnOpenWorship(const PKS_ZC_OPEN_CAMP_WORSHIP& m) {
  if (!UI::IsWanted<Panel_Worship>()) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  UI::GetPanel<Panel_Worship>()->Init(m);
  UI::SetVisiblePanel<Panel_Worship>(true);
}

void CampManager::Worship(bool isDiamond, CampReply<PKS_ZC_CAMP_WORSHIP> answered) {
  worshipCallback = std::move(answered);
  NET::GAME_REQ::Request_CampWorship(isDiamond);
}

// --- celebrities

void CampManager::OpenCelebrity() {
  ForgetWayBack<Panel_CampCelebrity>();
  // Begun before the request so that OnOpenCelebrity can tell this reply from one asked for
  // without the screen.
  openCelebrityFromCamp.Begin();
  NET::GAME_REQ::Request_CampOpenCelebrity();
}

void CampManager::OnOpenCelebrity(const PKS_ZC_OPEN_CAMP_CELEBRITY& m) {
  const int firstOutside = Config().GetInt("CelebrityRank");
  celebrityRank = m.Rank;
  // With CelebrityRank 11, ranks 1 to 10 are celebrities, while rank 14 isn't and gets an offset
  // of 3. A rank below 1 means none.
  isCelebrity = m.Rank >= 1 && m.Rank < firstOutside;
  // Subtracted as double, so that an extreme rank can't overflow an int before Saturate.
  celebrityOffset = Saturate(static_cast<double>(m.Rank) - firstOutside);
  // Take stands first so that the mark is used up even when the panel is no longer wanted. The
  // rank fields above are updated in either case.
  if (!openCelebrityFromCamp.Take() || !UI::IsWanted<Panel_CampCelebrity>()) return;
  UI::GetPanel<Panel_CampCelebrity>()->Init();
  UI::SetVisiblePanel<Panel_CampCelebrity>(true);
}

void CampManager::Celebrity(CampReply<PKS_ZC_CAMP_CELEBRITY> answered) {
  celebrityCallback = std::move(answered);
  NET::GAME_REQ::Request_CampCelebrity();
}

void CampManager::LeaderBoard(int campId) {
  curCampId = campId;
  NET::GAME_REQ::Request_CampLeaderBoard(campId);
}
void CampManager::OnLeaderBoard(const PKS_ZC_CAMP_LEADERBOARD& m) {
  // An overtaken reply changes nothing and leaves the wait in place for the newer one.
  if (NET::IsOvertaken()) return;
  UI::ReleaseWait();
  celebrityList.clear();
  // Without a ranking the list stays empty, and the screen is still refreshed to show that.
  if (m.Ranking)
    for (auto& one : m.Ranking->PcList)
      celebrityList.push_back({one.uid, celebrityList.Count(), one.prestige, one.name, one.jobId, one.faceUrl});
  if (auto screen = UI::GetPanelExist<Panel_RankList>()) screen->Refresh();
}
