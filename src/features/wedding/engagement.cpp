// From the registration to the answer to a proposal.
#include "actors/actor.h"
#include "actors/actor_queries.h"
#include "actors/character_manager.h"
#include "actors/npc/interaction.h"
#include "app/steps.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "features/camps/panel_camp.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_manager.h"
#include "features/wedding/engagement_screens.h"
#include "features/wedding/wedding_manager.h"
#include "net/requests/wedding.h"
#include "net/requests/world.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/panel_resources.h"
#include "ui/ui.h"

namespace WeddingManager {

// The date that the player has picked; empty while there is none.
std::string weddingTime;
static const NET::Subjects ofDates(weddingTime);

Shared<TeamMember> Partner() {
  // Null without a team or with any other member count, so callers must check before they pass the
  // result on.
  const auto team = TeamManager::myTeam;
  return team && team->GetMemberCnt() == 1 ? team->WeddingGetOtherTeamMember() : nullptr;
}

bool CheckSameGender(const TeamMember& partner) {
  const std::string own = ToLower(PLAYER::CurrentActorInfo()->sex);
  // The player's sex may say "w" where the job table says "f". A player with "W" and a partner
  // whose job has "f" thus count as the same gender.
  return JobRow(partner.job).Get("Gender") == (own == "w" ? "f" : own);
}
bool MayMarry(const TeamMember& partner) {
  // The setting matters only for a couple of the same gender; 0 forbids it.
  return !CheckSameGender(partner) || weddingConfig().GetInt("GayAllow") != 0;
}

void ShowWeddingRegistryPanel() {
  if (weddingInfo) UI::FloatingMessage("WeddingOneMarried");
  else UI::SetVisiblePanel<Panel_WeddingGoRegistry>(true);
}

void SendWeddingGoRegistryRequest(int state) { NET::GAME_REQ::Request_WeddingGoRegistry(state); }

void ShowWeddingPriestCheckPanel() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::SetVisiblePanel<Panel_WeddingPriestCheck>(true);
}

void GetWeddingTime() { NET::GAME_REQ::Request_GetWeddingTimes(); }

void ShowChooseWeddingDatePanel(std::string_view weddingTimes) {
  // The times come as a reply, so the panel opens only if it is still wanted by then.
  if (UI::IsWanted<Panel_ChooseWeddingDate>()) UI::SetVisiblePanel<Panel_ChooseWeddingDate>(true)->Init(weddingTimes);
}

void SendChooseWeddingTime(const std::string& time) {
  // Stored before the server has agreed; OnChooseWeddingTimes clears it again if the choice fails.
  weddingTime = time;
  NET::GAME_REQ::Request_ChooseWeddingTimes(time);
}

void GetMarriedRequest(int uid, const std::string& time) { NET::GAME_REQ::Request_GetMarriedRequest(uid, time); }

void SendGetMarriedMessage(bool agree, const std::string& date, const std::string& sender) {
  using Answer = PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER;
  NET::GAME_REQ::Request_GetMarriedAnswer(agree ? Answer::AGREE : Answer::REFUSE, date);
  // Opens without waiting for the server. If the engagement fails after all, TakeBackEngagement
  // hides it.
  if (agree) UI::SetVisiblePanel<Panel_ConfirmWeddingInvite>(true)->Init(sender, date);
}

// --- the three boxes of a proposal, which wait while the player is busy

namespace {

// The values index s_putOff and give the order in which boxes put off are shown. ProposalBoxes is
// their number and must stay last.
enum ProposalBox { Proposed, Agreed, Refused, ProposalBoxes };
struct ProposalNews {
  std::string senderName, senderDate;
};
// One place for each kind of box: while the player is busy, newer news of the same kind replaces
// the older.
std::optional<ProposalNews> s_putOff[ProposalBoxes];

void ShowProposalBox(int box, const ProposalNews& news) {
  auto& [name, date] = news;
  if (box == Proposed) UI::SetVisiblePanel<Panel_WeddingInvite>(true)->Init(name, date);
  if (box == Agreed) UI::SetVisiblePanel<Panel_ConfirmWeddingInvite>(true)->Init(name, date);
  if (box == Refused) UI::SetVisiblePanel<Panel_RefuseWeddingInvite>(true)->Init(date);
}

void TellOfProposal(ProposalBox box, const ProposalNews& news) {
  const bool busy =
      UI::IsPanelVisible("Panel_Loading") || MapManager::PVPType != Util::PVPType::None || PLAYER::IsInDungeonMode();
  // Waits here until QuietArrival::Weddings has ShowPutOffBoxes bring it up.
  if (busy) s_putOff[box] = news;
  else ShowProposalBox(box, news);
}

void ShowPutOffBoxes() {
  // The exchange empties the place before the box opens, so the same news isn't shown twice.
  for (int box = 0; box < ProposalBoxes; ++box)
    if (const auto news = std::exchange(s_putOff[box], std::nullopt)) ShowProposalBox(box, *news);
}

}  // namespace

void ShowWeddingInvitePanel(const std::string& name, const std::string& time) {
  TellOfProposal(Proposed, {name, time});
}

void ShowWeddingInviteResultPanel(const std::string& name, const std::string& time, bool agree) {
  TellOfProposal(agree ? Agreed : Refused, {name, time});
}

void ClearPanelDelayShowNameAndDate() {
  for (auto& news : s_putOff) news.reset();
}

// --- the way to the priest

bool WrapToMuShi = false;
// One key for two lookups: the triggers around the player, and the row in ZoneNPC.
static constexpr const char* kPriest = "PriestIn";

bool IsNearMuShi() { return bool(CharacterManager::GetTriggerInfoByKeyName(kPriest)); }

// To the priest, who speaks by himself once the player stands before him.
void GotoMuShi() { MapManager::MoveToNPC(kPriest); }

int GetMuShiMapId() {
  auto& tables = DataListManager::inst;
  // Two steps: the priest's row names his zone, and that zone's row has the id of the map.
  return tables.GetData("Zone", tables.GetData("ZoneNPC", kPriest).Get("zoneName")).ID();
}

void CheckGoToMuShi() {
  UI::HidePanel<Panel_Camp>();
  UI::HidePanel<Panel_WeddingGoRegistry>();
  // With the priest at hand the player walks to him directly. Otherwise the way has two halves:
  // the teleport here, and the walk that CheckContinueGotoMuShi starts on arrival.
  if (IsNearMuShi()) {
    MapManager::BeginJourney();
    return GotoMuShi();
  }
  MapManager::Teleport(GetMuShiMapId());
  // Comes after the teleport, so that a JourneyOff during that call could not clear it.
  WrapToMuShi = true;
}

void CheckContinueGotoMuShi() {
  // Clears the flag as it reads it, so a later arrival doesn't send the player to the priest
  // again.
  if (std::exchange(WrapToMuShi, false)) GotoMuShi();
}

}  // namespace WeddingManager

void QuietArrival::Weddings() { WeddingManager::ShowPutOffBoxes(); }
void ArrivalDone::Wedding() { WeddingManager::CheckContinueGotoMuShi(); }
// If the flag outlived a journey that was broken off, the next arrival anywhere would start the
// walk.
void JourneyOff::Wedding() { WeddingManager::WrapToMuShi = false; }

void CharacterEnd::Wedding() {
  using namespace WeddingManager;
  // These are globals that outlive the character, so each is emptied by hand, lest the next
  // character inherit dates, news or rankings. A new global that belongs to a character needs a
  // line here.
  ResetLoverInfo();
  ClearPanelDelayShowNameAndDate();
  ForgetCeremony();
  weddingTime.clear();
  weddingInfo.reset();
  myRankingInfo.reset();
  rankings.clear();
  // Not part of ForgetCeremony, so it is reset separately.
  lastReqTimeEnterDungeon = {};
}

namespace NET::GAME_RES {

// A player who agreed has read of it already.
static void TakeBackEngagement() { UI::HidePanel<Panel_ConfirmWeddingInvite>(); }

template <class Result>
static void TellProposalFailed(Result result) {
  // Done for every failure, also for those that have no message below.
  TakeBackEngagement();
  if (result == Result::MATERIALNOTENOUGH) UI::FloatingMessage("WeddingRequestMaterialNotEnough");
  if (result == Result::NOTATEAM) UI::FloatingMessage("WeddingRequestTeamError");
}

void OnWeddingGotoPriest(const PKS_ZC_LOVER_GOTO_PRIEST&) { WeddingManager::CheckGoToMuShi(); }

void OnWeddingGoRegistry(const PKS_ZC_LOVER_GET_ENGAGEMENT& m) {
  using Reply = PKS_ZC_LOVER_GET_ENGAGEMENT;
  if (m.Result == Reply::RESULT::SUCCESS) {
    WeddingManager::ShowWeddingPriestCheckPanel();
  } else if (m.Result == Reply::RESULT::FAIL && m.ErrorCode == Reply::ERRORCODE::NORMALERROR) {
    // The priest may be gone by the time the reply comes; then no dialogue opens.
    if (auto priest = CharacterManager::GetActor(INTERACTION::CurNpcId))
      INTERACTION::OnNPCJobQuestInfo(priest, "", INTERACTION::CurNpcDialogId, 0);
  }
}

void OnGetWeddingTimes(const PKS_ZC_LOVER_GET_WEDDINGTIMES& m) {
  if (!m.weddingTimes.empty()) WeddingManager::ShowChooseWeddingDatePanel(m.weddingTimes);
}

void OnChooseWeddingTimes(const PKS_ZC_LOVER_CHOOSE_WEDDINGTIME& m) {
  if (m.Result == PKS_ZC_LOVER_CHOOSE_WEDDINGTIME::RESULT::FAIL) {
    WeddingManager::weddingTime.clear();
    UI::FloatingMessage("WeddingTimeChooseFail");
  }
  // Needed after success and failure alike, since weddingTime was changed when the request was
  // sent and may have been cleared just now.
  if (auto screen = UI::GetPanelExist<Panel_WeddingPriestCheck>()) screen->Invalidate();
}

void OnGetMarriedRequest(const PKS_ZC_LOVER_GET_MARRIED_REQUSET& m) {
  if (m.Result == PKS_ZC_LOVER_GET_MARRIED_REQUSET::RESULT::SUCCESS)
    WeddingManager::ShowWeddingInvitePanel(m.name, m.weddingTime);
  else TellProposalFailed(m.Result);
}

void OnGetMarriedAnswer(const PKS_ZC_LOVER_GET_MARRIED_ANSWER& m) {
  using Result = PKS_ZC_LOVER_GET_MARRIED_ANSWER::RESULT;
  // A refusal is a valid answer with a box of its own; only the other results count as failures.
  if (m.Result == Result::AGREE || m.Result == Result::REFUSE)
    WeddingManager::ShowWeddingInviteResultPanel(m.name, m.weddingTime, m.Result == Result::AGREE);
  else TellProposalFailed(m.Result);
}

void OnGetFailMessage(const PKS_ZC_LOVER_FAIL& m) {
  // Stands before the lookup, so that a code without a text takes the box back as well.
  TakeBackEngagement();
  // The place in this list is the code, so the order must not change and new texts go at the end.
  constexpr const char* byCode[] = {
      "WeddingOtherError",       "WeddingRequestTeamError", "WeddingMoreThanTwo", "WeddingMaterialNotEnough",
      "WeddingTimeOut",          "WeddingOneMarried",       "NoMarriedInfo",      "LoverMaterialNotEnough",
      "WeddingPartnerLimitError"};
  // The cast turns a negative code into a huge number, so one comparison covers both ends: 0 and 8
  // give the first and last text, -1 and 9 none.
  if (const auto code = static_cast<std::size_t>(m.FailCode); code < std::size(byCode))
    UI::FloatingMessage(byCode[code]);
}

}  // namespace NET::GAME_RES
