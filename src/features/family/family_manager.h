#pragma once
#include "base/callback.h"
#include "features/family/family_help_travel.h"
#include "features/family/family_info.h"
#include "features/family/practice_info.h"
#include "net/subjects.h"

// The player's family, the others that it could join, and what it asks the server about them. The replies are in
// family_replies.cpp.
class FamilyManager {
 public:
  using Families = base::List<base::Shared<FamilyInfo>>;
  using Members = base::List<base::Shared<FamilyMemberInfo>>;

  // --- sent by the server unasked; everything outside the family's screens uses these
  static inline int RealTimeFamilyId = -1;  // −1: none
  static inline int RealTimeTitle = -1;     // a rank of DEF_FAMILY
  static inline int RealTimeLevel = -1;
  static inline bool HasApplyEvent = false;  // somebody wants to join, and the red dots don't show it yet
  static inline int Applications = 0;        // how many were reported; for IPanel::Follow

  // --- requested by the family's page
  static inline base::Shared<FamilyInfo> CurInfo;           // the player's family, or null
  static inline base::Shared<FamilyMemberInfo> CurMemInfo;  // the player in it, once its page has come
  static inline base::OrderedMap<int, base::Shared<FamilyInfo>> FamilyList;
  static inline int TotalCnt = 1;  // families that the server can list
  static inline base::OrderedMap<int, base::Shared<PracticeInfo>> PracticeList;
  static inline Families RankList;
  static inline base::Shared<FamilyInfo> RankOwnInfo = base::Make<FamilyInfo>();

  static inline FamilyHelp Help;
  static inline bool BlessOpenInQuest = false;  // a quest has led to the blessings

  // --- for screens
  static inline base::Callback<void(const PracticeInfo& entry, int oldExp, int multiple)> OnRefreshExp;
  static inline base::Callback<void()> OnRefreshMat;  // the player's items have changed
  static inline base::Callback<void(const std::string&)> OnSaveAnnounce, OnSaveDeclaration;
  static inline base::Callback<void(const base::List<ApplyInfo>&)> OnApplyList;

  static void Release();
  static bool FunctionOpen();  // families are unlocked
  static bool PlayerIsTop();
  static bool IsSecond();
  static bool MayAccept();  // applicants
  static int GetCreateCost();
  static Families GetFamilyList();  // by rank
  static Members GetMemberList(const FamilyInfo& family);
  static void InitPractice();

  // --- requests
  static void RequestFamliyPage();  // members get their family, others the list
  static void RequestNextFamilyPage();
  static void RequestNextMemberPage(const FamilyInfo& family);
  static void SendSearchInfo(const std::string& name);
  static void SendCreateInfo(const std::string& name, const std::string& declaration);
  static void RequsetApplyFamily(int id);  // 0: to all of them
  static void SendRequestApplyList();
  static void SendRequsetNextApplyList();
  static void SendAcceptMsg(int uid);
  static void SendAcceptAll() { SendAcceptMsg(0); }
  static void SendClearAll();
  static void SendAssign(int uid, FamilyMemberInfo::Type job);
  static void SendKick(int uid);
  static void Quit();  // asks first
  enum ContentType { DeclarationText = 1, AnnouncementText };
  static void SendDeclaration(const std::string& text);
  static void SendAnnounce(const std::string& text);
  static void SendGoldBless();
  static void SendDiamondBless();
  static void SendUnlcok();        // buys frozen contribution back
  static void SendPracticeInfo();  // the reply opens the screen
  static void SendPractice(int index, bool useItem, bool useOne);
  static void SendRank(int campType);

  static void MakeFamilyMsg(const std::string& text);  // a line in the family's chat, in the player's name
  static inline int askedApplyPage = 0;                // the reply doesn't say which one it is
  static inline int askedMember = 0;                   // nor does a refusal say whom it is about
  static inline int askedFamily = 0;                   // … or which family; 0: all of them
  static inline const NET::Subjects asked{askedApplyPage, askedMember, askedFamily};
};
