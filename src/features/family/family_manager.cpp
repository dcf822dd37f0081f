/*
 * Keeps the client's shared family state, answers questions about it and sends the player's
 * requests. Lists are fetched in pages, and the page to ask for follows from how many entries are
 * already held, so clearing a list also restarts its paging. Requests whose replies don't name
 * their subject note it in one of the asked fields as they are sent. Release drops what belongs to
 * one character before another one plays.
 */
#include "features/family/family_manager.h"

#include <algorithm>

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "features/camps/panel_camp.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_message.h"
#include "features/chat/tab_channel_data_manager.h"
#include "net/requests/family.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_message_box.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace REQ = NET::GAME_REQ;

// Has to match the size of the server's pages, because page numbers are worked out from it.
static constexpr int FamilyPageSize = 20;

void FamilyManager::Release() {
  FamilyList.Clear();
  PracticeList.Clear();
  CurInfo = nullptr;
  CurMemInfo = nullptr;
  OnRefreshExp = nullptr;
  OnRefreshMat = nullptr;
  RealTimeFamilyId = RealTimeTitle = RealTimeLevel = -1;
  BlessOpenInQuest = HasApplyEvent = false;
  RankList.clear();
  // An empty record and not null, since the rank board reads it without a check. Its ID of 0 means
  // that there is no family.
  RankOwnInfo = Make<FamilyInfo>();
  Help = {};
}
void CharacterEnd::Family() { FamilyManager::Release(); }
void CharacterEnd::FamilyId() { FamilyManager::RealTimeFamilyId = -1; }

// --- questions

bool FamilyManager::FunctionOpen() { return Verification::Verify(LIMIT::Family); }
// False for every job until the member's own record has come.
static bool HasFamilyJob(FamilyMemberInfo::Type job) {
  return FamilyManager::CurMemInfo && FamilyManager::CurMemInfo->JobType == job;
}
bool FamilyManager::PlayerIsTop() { return HasFamilyJob(FamilyMemberInfo::Type::Top); }
bool FamilyManager::IsSecond() { return HasFamilyJob(FamilyMemberInfo::Type::Second); }
bool FamilyManager::MayAccept() {
  // The title sent unasked stands in until the family's page has been loaded, so this can be
  // answered outside the family's screens.
  const int title = CurMemInfo ? static_cast<int>(CurMemInfo->JobType) : RealTimeTitle;
  return title == DEF_FAMILY::Top || title == DEF_FAMILY::Second;
}
int FamilyManager::GetCreateCost() { return ConstConfig().GetInt("CreateFamilyCost"); }

// The key is the rank, lowest first. The sort is stable, so families of equal rank stay in the
// order of FamilyList.
static int ContributionSort(const Shared<FamilyInfo>& family) { return family->Rank; }
FamilyManager::Families FamilyManager::GetFamilyList() {
  Families families;
  for (auto& [id, family] : FamilyList) families.push_back(family);
  std::ranges::stable_sort(families, {}, ContributionSort);
  return families;
}

// Online members by job, then the others by contribution.
static auto MemberSort(const Shared<FamilyMemberInfo>& member) {
  const int job = static_cast<int>(member->JobType);
  // False sorts before true, which puts online members first, and the negative contribution puts
  // the highest first. Online, a Top with 10 comes before a Normal with 900, as job 1 is below 4.
  // Offline the second key is 0 for both, so the Normal with 900 leads, and the job only breaks
  // ties.
  return std::tuple(!member->Online, member->Online ? job : 0, -std::int64_t{member->HistoryContribution}, job);
}
FamilyManager::Members FamilyManager::GetMemberList(const FamilyInfo& family) {
  Members members;
  for (auto& [uid, member] : family.MemDic) members.push_back(member);
  std::ranges::stable_sort(members, {}, MemberSort);
  return members;
}

void FamilyManager::InitPractice() {
  // The table comes from the configuration, so one reading lasts until Release clears it.
  if (!PracticeList.Empty()) return;
  int place = 0;
  for (auto& element : Split(ConstConfig().Get("FamilyPracticeUnlock"), "|")) {
    // Counted before the check below, so a skipped element still uses up its number. In
    // "7:5|x|9:20" the practice with index 9 takes the texts numbered 3.
    const std::string number = ToText(++place);
    const auto parts = SplitInts(element, ":");
    if (parts.size() < 2) continue;
    auto entry = Make<PracticeInfo>();
    entry->Index = parts[0];
    entry->UnlockLevel = parts[1];
    entry->Name = TEXT::LABEL("FamilyPracticeName" + number);
    entry->PropName = TEXT::LABEL("FamilyPracticeProp" + number);
    PracticeList.Set(entry->Index, entry);
  }
}

// --- pages

static void AskForFamilyPage(int held) {
  UI::Wait();
  // Pages count from 0. With 40 entries held this asks for page 2, and with 45 it asks for page 2
  // again, as that one wasn't full.
  REQ::FamilyInfo(held / FamilyPageSize);
}
void FamilyManager::RequestFamliyPage() { AskForFamilyPage(0); }
void FamilyManager::RequestNextFamilyPage() {
  // With everything held nothing is sent, and no wait begins that no reply would end.
  if (FamilyList.Count() < TotalCnt) AskForFamilyPage(FamilyList.Count());
}
void FamilyManager::RequestNextMemberPage(const FamilyInfo& family) {
  if (family.MemDic.Count() < family.TotalMemCnt) AskForFamilyPage(family.MemDic.Count());
}
// The assignment is the argument, so the noted page and the requested one can't differ.
void FamilyManager::SendRequestApplyList() { REQ::FamilyApplyList(askedApplyPage = 0); }
void FamilyManager::SendRequsetNextApplyList() {
  // AppliedCnt is −1 until the first page has come, so no later page can be asked for before that.
  if (CurInfo && CurInfo->ApplyList.Count() < CurInfo->AppliedCnt)
    REQ::FamilyApplyList(askedApplyPage = CurInfo->ApplyList.Count() / FamilyPageSize);
}

// --- other requests

static bool MayApplyToAll() {
  constexpr const char* Key = "ApplyTime";
  const DateTime now = RefreshTimer::GetSyncTime();
  const int pause = ConstConfig().GetInt("FamilyApplyAllDelta");
  // A missing or unreadable time counts as no earlier attempt. With a pause of 60 seconds, 59
  // seconds after the last one is refused and 60 is allowed. A refusal returns before the time is
  // stored, so it doesn't lengthen the pause.
  if (DateTime last; DateTime::TryParse(Store::GetText(Key), last) && (now - last).TotalSeconds() < pause) return false;
  Store::SetText(Key, now.ToString());
  return true;
}
void FamilyManager::RequsetApplyFamily(int id) {
  // The pause holds only for applying to all. It is checked before the wait begins, since a
  // refused attempt sends nothing that could end it.
  if (id == 0 && !MayApplyToAll()) return UI::FloatingMessage("FamilyApplyCD");
  UI::Wait();
  REQ::FamilyJoin(askedFamily = id);
}

void FamilyManager::Quit() {
  auto box = UI::MessageBox_YesNo("FamilyQuitTip", [](bool isYes) {
    if (!isYes) return;
    REQ::FamilyQuit();
    // The society screen closes at once, without waiting for the reply.
    UI::HidePanel<Panel_Camp>();
  });
  const int size = DataListManager::inst.GetData("FamilyConfig", 1).GetInt("LeaveMessageFontSize");
  // A size of 0 or less leaves the box with its own font size.
  if (size > 0) box->object->Get<Panel_MessageBox>()->SetFontSize(size);
}

void FamilyManager::SendSearchInfo(const std::string& name) { REQ::FamilySearch(name); }
void FamilyManager::SendCreateInfo(const std::string& name, const std::string& declaration) {
  REQ::FamilyCreate(name, declaration);
}
void FamilyManager::SendAcceptMsg(int uid) { REQ::FamilyAcceptApply(uid, true); }
// Uid 0 stands for all applicants, as in SendAcceptAll, and false turns them down.
void FamilyManager::SendClearAll() { REQ::FamilyAcceptApply(0, false); }
void FamilyManager::SendAssign(int uid, FamilyMemberInfo::Type job) {
  REQ::FamilyChangeTitle(askedMember = uid, static_cast<int>(job));
}
void FamilyManager::SendKick(int uid) { REQ::FamilyKick(askedMember = uid); }
void FamilyManager::SendDeclaration(const std::string& text) { REQ::FamilyEditContent(DeclarationText, text); }
void FamilyManager::SendAnnounce(const std::string& text) { REQ::FamilyEditContent(AnnouncementText, text); }
void FamilyManager::SendGoldBless() { REQ::FamilyBless(false); }
void FamilyManager::SendDiamondBless() { REQ::FamilyBless(true); }
void FamilyManager::SendUnlcok() { REQ::FamilyUnlockContribution(); }
void FamilyManager::SendPracticeInfo() { REQ::FamilyPracticeInfo(); }
void FamilyManager::SendPractice(int index, bool useItem, bool useOne) { REQ::FamilyPractice(index, useItem, useOne); }
void FamilyManager::SendRank(int campType) { REQ::FamilyRank(campType); }

void FamilyManager::MakeFamilyMsg(const std::string& text) {
  auto line = MakeTextMsg(DEF_CHAT::Type::Family, ChatPlayer::Myself(), text);
  TabChannelDataManager::QueueNotify(line, true);
  ChatManager::Inst().SendMessage(line);
}
