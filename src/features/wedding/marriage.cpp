// What belongs to a married couple: the lover, the certificate and its gift, the announcements, the ranking, a divorce.
#include "app/refresh_timer.h"
#include "features/chat/panel_chat.h"
#include "features/wedding/marriage_screens.h"
#include "features/wedding/panel_lover_ranking.h"
#include "features/wedding/wedding_manager.h"
#include "net/requests/wedding.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace WeddingManager {

// Empty while no marriage record is held. OnGetWeddingInfo fills or empties it, and the screens
// below are given their data from it.
std::optional<WeddingInfo> weddingInfo;
std::optional<RankingInfo> myRankingInfo;
std::vector<RankingInfo> rankings;
// Kept apart from weddingInfo: clearing that record leaves this one as it is, until SetLoverInfo
// or ResetLoverInfo replaces it.
static Shared<LoverInfo> s_loverInfo;

Shared<LoverInfo> GetLoverInfo() { return s_loverInfo; }
void ResetLoverInfo() { s_loverInfo = nullptr; }

void SetLoverInfo(int loverUid, const std::string& loverName, const std::string& jobId, bool isOnline, int level,
                  const std::string& faceUrl) {
  // The reference is to s_loverInfo itself, so the lines below fill the shared record. Each call
  // makes a new object, so whoever still holds the earlier one keeps its old values.
  auto& lover = s_loverInfo = loverUid ? Make<LoverInfo>() : nullptr;
  if (lover) {
    lover->loverUid = loverUid;
    lover->loverName = loverName;
    lover->jobId = jobId;
    lover->isOnline = isOnline;
    lover->level = level;
    lover->faceUrl = faceUrl;
  }
  // Done for a null lover as well, so the chat hears of a lover who is gone.
  if (auto chat = UI::GetPanelExist<Panel_Chat>()) chat->UpdateLoverIcon();
}

void GetWeddingInfo() { NET::GAME_REQ::Request_GetWeddingInfo(); }

void ShowMarriageCertificate() {
  // Shows the record last received and asks the server for nothing; GetWeddingInfo is what fetches
  // a new one.
  if (weddingInfo) UI::SetVisiblePanel<Panel_MarriageCertificate>(true)->Init(*weddingInfo);
  else UI::FloatingMessage("NoMarriedCertificate");
}

void GetMarriageGift() { NET::GAME_REQ::Request_GetMarriageGift(); }

// If not, says why.
static bool WeddingLiesAhead() {
  // True also means that weddingInfo holds a value, and both callers dereference it on the
  // strength of that. The time compared is the synchronised one from RefreshTimer.
  const bool ahead = weddingInfo && !CheckWeddingFinished(weddingInfo->weddingTime, RefreshTimer::GetSyncTime());
  if (!ahead) UI::FloatingMessage(weddingInfo ? "TrumpetWeddingFinished" : "NoWeddingRegistry");
  return ahead;
}

void ShowWeddingTrumpetPanel() {
  if (WeddingLiesAhead()) UI::SetVisiblePanel<Panel_WeddingTrumpet>(true)->Init(*weddingInfo);
}

void SendWeddingTrumpet() { NET::GAME_REQ::Request_SendWeddingTrumpet(); }

void ShowWeddingInvitationPanel() {
  if (!WeddingLiesAhead()) return;
  // OnSendWeddingInvitation turns canInvite off after a success, so a second try ends in the
  // message.
  if (weddingInfo->canInvite) UI::SetVisiblePanel<Panel_WeddingInvitation>(true)->Init(*weddingInfo);
  else UI::FloatingMessage("InvitationAlreadySent");
}

void SendWeddingInvitation() { NET::GAME_REQ::Request_SendWeddingInvitation(); }

void ShowDivorceConfirmPanel() { UI::SetVisiblePanel<Panel_Divorce>(true); }
// Reads DivorceCost, in spite of the name. Panel_Divorce both shows this price and checks it.
int WeddingCost() { return PriceIn(weddingConfig().Get("DivorceCost")); }

// Drops the record and hides the certificate without waiting for the reply. If the divorce is
// refused, OnGetDivorce asks for the record again.
void SendDivorceRequest() {
  NET::GAME_REQ::Request_GetDivorce();
  UI::HidePanel<Panel_MarriageCertificate>();
  weddingInfo.reset();
}

// Only sends the request; the panel opens when OnGetLoverRanking has the reply.
void Request_GetLoverRanking() {
  if (Verification::Verify(LIMIT::CoupleRanking)) NET::GAME_REQ::Request_GetLoverRanking();
  else UI::FloatingMessage("LoverRankingNotOpen");
}

void OpenLoverRanking() { UI::SetVisiblePanel<Panel_LoverRanking>(true)->Invalidate(); }

}  // namespace WeddingManager

namespace NET::GAME_RES {

void OnGetLoverInfo(const PKS_ZC_LOVER_CHAR_INFO& m) {
  WeddingManager::SetLoverInfo(m.loverUid, m.charName, m.jobId, m.isOnline, m.charLevel, m.faceUrl);
}

void OnGetWeddingInfo(const PKS_ZC_LOVER_GET_LOVER_CARDINFO& m) {
  // An empty card id means there is no marriage. The screens that belong to one are hidden along
  // with the record, and those that FindPanel doesn't find are passed over.
  if (m.loverCardId.empty()) {
    WeddingManager::weddingInfo.reset();
    for (auto screen :
         {"Panel_MarriageCertificate", "Panel_Divorce", "Panel_WeddingInvitation", "Panel_WeddingTrumpet"})
      if (auto open = UI::FindPanel(screen)) open->SetVisible(false);
  } else {
    // Filled by position, so this order must match the fields of WeddingInfo. A swap of two
    // strings would compile without a word.
    WeddingManager::weddingInfo = {m.weddingTime,          m.loverCardId, m.jobID,         m.happinessValue,
                                   m.isGiftBagAlreadyOpen, m.loverName,   m.canInvitation, m.faceUrl};
  }
}

void OnGetMarriageGift(const PKS_ZC_LOVER_GET_GIFTBAG& m) {
  if (m.result != PKS_ZC_LOVER_GET_GIFTBAG::Result::SUCCESS) return;
  UI::FloatingMessage("WeddingGiftGet");
  auto& record = WeddingManager::weddingInfo;
  if (!record || !UI::IsPanelVisible<Panel_MarriageCertificate>()) return;
  // The record is changed as well as the open screen, because Init reads this flag the next time
  // the certificate is shown.
  record->isGiftBagAlreadyOpen = true;
  UI::GetPanel<Panel_MarriageCertificate>()->ShowGiftCanOpen(false);
}

void OnGetDivorce(const PKS_ZC_LOVER_DIVORCE& m) {
  // Refused is 0 and Divorced is 1; a reply with another value changes nothing.
  enum { Refused, Divorced };
  if (m.Result == Divorced) {
    WeddingManager::weddingInfo.reset();
    UI::FloatingMessage("WeddingDivorceOk");
  } else if (m.Result == Refused) {
    UI::FloatingMessage("WeddingDivorceFail");
    WeddingManager::GetWeddingInfo();  // the request has cleared the record
  }
}

// Shared by the trumpet and the invitation, which answer with the same codes. A result outside the
// three shows no message and returns false.
static bool TellIfAnnounced(int result, const char* success) {
  enum { Sent = 1, NoWedding = 79, Finished = 80 };
  if (result == Sent) UI::FloatingMessage(success);
  if (result == NoWedding) UI::FloatingMessage("TrumpetNoWedding");
  if (result == Finished) UI::FloatingMessage("TrumpetWeddingFinished");
  return result == Sent;
}

void OnGetWeddingTrumpet(const PKS_ZC_LOVER_USE_WEDDINGSPEAKER& m) { TellIfAnnounced(m.result, "TrumpetSendSuccess"); }

void OnSendWeddingInvitation(const PKS_ZC_LOVER_SEND_WEDDINGINVITATION& m) {
  // The record may have been cleared while the request was under way, hence the second test.
  if (TellIfAnnounced(m.result, "InvitationSendSuccess") && WeddingManager::weddingInfo)
    WeddingManager::weddingInfo->canInvite = false;
}

void OnGetLoverRanking(const PKS_ZC_LOVER_SHOW_RANK& m) {
  auto couple = [](const PKS_LoverCharacterRankInfo& c) {
    return WeddingManager::RankingInfo{c.name1,    c.name2,    c.job1,    c.job2,
                                       c.faceUrl1, c.faceUrl2, c.rankNum, c.happinessValue};
  };
  // Emptied first, so that a reply without an own rank doesn't leave the previous one on show.
  WeddingManager::myRankingInfo.reset();
  if (m.myRankInfo) WeddingManager::myRankingInfo = couple(*m.myRankInfo);
  WeddingManager::rankings.clear();
  for (auto& one : m.rank_info_list) WeddingManager::rankings.push_back(couple(one));
  WeddingManager::OpenLoverRanking();
}

}  // namespace NET::GAME_RES
