#pragma once
#include <optional>

#include "features/wedding/lover_info.h"
#include "features/wedding/wedding_schedule.h"

struct TeamMember;

// What is known of the player's marriage, and of the ceremony that it attends.
namespace WeddingManager {

// --- the engagement (engagement.cpp)

base::Shared<TeamMember> Partner();  // the one other member of the player's team; else none
bool CheckSameGender(const TeamMember& partner);
bool MayMarry(const TeamMember& partner);  // as far as the genders go
extern std::string weddingTime;            // that the player has chosen at the priest's; or ""

void ShowWeddingRegistryPanel();
void SendWeddingGoRegistryRequest(int state);  // 1: at the priest's; 0: asks to be led there
void SendChooseWeddingTime(const std::string& time);
void SendGetMarriedMessage(bool agree, const std::string& date, const std::string& sender);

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
extern std::optional<WeddingInfo> weddingInfo;  // none: not married, or not asked for yet
void GetWeddingInfo();
void ShowMarriageCertificate();
void ShowWeddingTrumpetPanel();
void ShowWeddingInvitationPanel();
int WeddingCost();  // of a divorce, in diamonds
void SendDivorceRequest();

struct RankingInfo {
  std::string name1, name2, job1, job2, faceUrl1, faceUrl2;
  int rank = 0, happyValue = 0;
};
extern std::optional<RankingInfo> myRankingInfo;
extern std::vector<RankingInfo> rankings;
void Request_GetLoverRanking();

// --- the ceremony (ceremony.cpp)

void AskToJoinCeremony();                       // leaves the player's team first, when it agrees
extern bool isHost, isGroom;                    // the player is one of the two; it is the first
extern std::string weddingName1, weddingName2;  // groom and bride
extern std::string name1GiftSelected, name2GiftSelected;
void SetDefaultItemSelect(int stage);
extern int RewardDiamond;        // all that has been given
extern std::vector<int> myNums;  // the player's lots in the draw
extern bool isEffectOn;

}  // namespace WeddingManager

std::string WeddingFaceOf(std::string_view job);  // the picture of a row of "Job"
