#pragma once
#include <optional>

#include "features/wedding/lover_info.h"
#include "features/wedding/wedding_schedule.h"

struct TeamMember;

// What is known of the player's marriage, and of the ceremony that it attends.
namespace WeddingManager {

// --- the engagement (engagement.cpp)

base::Shared<TeamMember> Partner();  // the one other member of the player's team; else null
bool CheckSameGender(const TeamMember& partner);
bool MayMarry(const TeamMember& partner);  // as far as the genders go
extern std::string weddingTime;            // the one chosen at the priest's, or ""

void ShowWeddingRegistryPanel();
enum RegistryStep { LeadToPriest, AtPriest };
void SendWeddingGoRegistryRequest(int state);  // a RegistryStep
void ShowWeddingPriestCheckPanel();
void GetWeddingTime();  // asks for the free ones
void ShowChooseWeddingDatePanel(std::string_view weddingTimes);
void SendChooseWeddingTime(const std::string& time);
void GetMarriedRequest(int uid, const std::string& time);  // the proposal
void SendGetMarriedMessage(bool agree, const std::string& date, const std::string& sender);
// While the player is busy these boxes wait, each with its own name and date.
void ShowWeddingInvitePanel(const std::string& name, const std::string& time);
void ShowWeddingInviteResultPanel(const std::string& name, const std::string& time, bool agree);
void ClearPanelDelayShowNameAndDate();

// The way to the priest.
void CheckGoToMuShi();
bool IsNearMuShi();  // he is on this map
void GotoMuShi();
int GetMuShiMapId();
void CheckContinueGotoMuShi();  // after a teleport
extern bool WrapToMuShi;        // … which is under way

// --- the marriage (marriage.cpp)

struct WeddingInfo {
  std::string weddingTime, loverCardID;
  std::string jobID;  // the lover's
  int happinessValue = 0;
  bool isGiftBagAlreadyOpen = false;
  std::string loverName;
  bool canInvite = false;  // the invitations have not gone out
  std::string faceUrl;
};
extern std::optional<WeddingInfo> weddingInfo;  // empty: not married, or not requested yet
void GetWeddingInfo();
void ShowMarriageCertificate();
void GetMarriageGift();
void ShowWeddingTrumpetPanel();
void SendWeddingTrumpet();
void ShowWeddingInvitationPanel();
void SendWeddingInvitation();
void ShowDivorceConfirmPanel();
int WeddingCost();  // of a divorce, in diamonds
void SendDivorceRequest();

struct RankingInfo {
  std::string name1, name2, job1, job2, faceUrl1, faceUrl2;
  int rank = 0, happyValue = 0;
};
extern std::optional<RankingInfo> myRankingInfo;
extern std::vector<RankingInfo> rankings;
void Request_GetLoverRanking();
void OpenLoverRanking();

// --- the ceremony (ceremony.cpp)

void ShowWeddingStartNotify();
void Request_EnterMarriageDungeon();
void Request_EnterMarriageDungeon(bool isYes);  // the answer to that notice
void JoinWeddingCallback(bool isYes);           // the player may enter once it has left its team
extern base::DateTime lastReqTimeEnterDungeon;  // from the society screen

void GetCurrentWeddingStatus();  // asks who marries
void SetCurrentWeddingStatus(const std::string& name1, const std::string& name2, const std::string& sex1,
                             const std::string& sex2);  // sex: a row of "Job"
extern bool isHost, isGroom;                            // the player is one of the two; it is the first
extern std::string weddingName1, weddingName2;          // groom and bride

void SendSelectWeddingItem(int index);
extern std::string name1GiftSelected, name2GiftSelected;
void SetDefaultItemSelect(int stage);
extern int RewardDiamond;  // all that has been given
inline void SetRewardDiamond(int cost) { RewardDiamond = cost; }
extern std::vector<int> myNums;  // the player's lots in the draw

void Request_SendBarrage(const std::string& msg);
void Request_SendFirework(int index);
extern bool isEffectOn;
inline void ToggleEffect() { isEffectOn = !isEffectOn; }

void BeginCeremony(base::DateTime closes);  // forgets any other one; a return to this one keeps the lots
void ForgetCeremony();

}  // namespace WeddingManager
