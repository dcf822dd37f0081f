// The server's messages about families. A reply that comes after the player has left its family changes nothing.
#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/chat/chat_manager.h"
#include "features/chat/panel_chat.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/family/family_party_rewards.h"
#include "features/family/member_popups.h"
#include "features/family/panel_family_apply_list.h"
#include "features/family/panel_family_create.h"
#include "features/family/panel_family_detail.h"
#include "features/family/panel_family_info.h"
#include "features/family/panel_family_practice.h"
#include "features/family_war/family_battle_manager.h"
#include "features/ranks/panel_ranks.h"
#include "features/shop/panel_shop_system.h"
#include "net/messages/family.h"
#include "net/questions.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {

// Result codes as they arrive in the messages' result field. The handlers compare them as plain
// ints, so the values must stay equal to the server's. A code without a case of its own ends in a
// general failure text or in ErrorCode with its number.
enum FamilyResult {
  Done = 1,
  LevelTooLow = 11,
  NoDiamonds = 25,
  JoinedAnother = 37,
  FamilyIsFull = 38,
  BadName = 40,
  NameIsTaken = 42,
  NotAllowed = 43,
  NoFamily = 44,
  JobIsTaken = 47,
  LeaderMustStay = 48,
  BadDeclaration = 52,
  NoContribution = 55,
  NameIsNumber = 61,
  LeftLately = 82,
};

// Floats a text for this player alone, while SayToFamily below hands the same kind of text to the
// family's chat messages. The values fill the text's placeholders in order.
void TellOfFamily(std::string_view key, const auto&... values) {
  UI::FloatingBox(Format(TEXT::MESSAGE(key), values...));
}
void SayToFamily(std::string_view key, const auto&... values) {
  FamilyManager::MakeFamilyMsg(Format(TEXT::MESSAGE(key), values...));
}

// The wait ends even if the camp screen has been closed meanwhile. The page is redrawn only if the
// screen exists, so a late reply doesn't open it.
void UpdateFamilyPage(bool alreadyJoin) {
  UI::ReleaseWait();
  if (auto society = UI::GetPanelExist<Panel_Camp>()) society->InitPage2(alreadyJoin);
}
void RedrawFamilyDetail() {
  if (auto detail = Panel_FamilyDetail::Shown()) detail->Init(FamilyManager::CurInfo);
}
void UpdateFamilyChatButton() {
  if (auto chat = UI::GetPanelExist<Panel_Chat>()) chat->UpdateFamilyWidget();
}

// Takes applicants off the list and adds those who became members, both in one reply. AppliedCnt
// drops by the number really erased: if three uids are removed and two of them are held, it drops
// by 2.
void OnRecAcceptMsg(const List<int>& removed, const List<PKS_ZC_FAMILY_MEMBER_INFO>& joined) {
  const auto family = FamilyManager::CurInfo;
  if (!family) return;
  const auto gone = std::erase_if(family->ApplyList, [&](auto& applicant) { return removed.Contains(applicant.Uid); });
  family->AppliedCnt -= static_cast<int>(gone);
  if (family->ApplyList.empty()) RedEventManager::Raise(RedEvent::Apply);
  for (auto& member : joined) {
    // This must be asked before Set stores the member, or nobody would count as new and be
    // welcomed.
    if (!family->MemDic.Contains(member.uid)) SayToFamily("FamilyWelcomeJoin", member.name);
    family->MemDic.Set(member.uid, Make<FamilyMemberInfo>(member));
    ++family->TotalMemCnt;
    family->OnlineCnt += member.isOnline;
  }
  // The screen of applicants puts its own Init into this callback when it opens, so an open list
  // is refilled here.
  FamilyManager::OnApplyList(family->ApplyList);
  RedrawFamilyDetail();
}

// Applies a change of job to the member and to the player, since handing over the leadership
// changes both. The member's title comes from memberTitle, the player's from myTitle.
void OnRecAssign(const PKS_ZC_ASSIGN_FAMILY_TITLE& m) {
  using Job = FamilyMemberInfo::Type;
  const auto family = FamilyManager::CurInfo;
  if (!family) return;
  if (const auto* found = family->MemDic.Find(m.memberUid)) {
    // A share of the entry, not a copy of its data, so TopOne and the dictionary go on showing the
    // same member.
    const auto member = *found;
    member->JobType = static_cast<Job>(m.memberTitle);
    if (member->JobType == Job::Top) {
      family->TopOne = member;
      SayToFamily("FamilyTopSuc", member->Name);
    }
    if (member->JobType == Job::Second) SayToFamily("FamilySecondSuc", member->Name);
    if (member->JobType == Job::Elite) SayToFamily("FamilyEliteSuc", member->Name);
  }
  if (FamilyManager::CurMemInfo) FamilyManager::CurMemInfo->JobType = static_cast<Job>(m.myTitle);
  RedrawFamilyDetail();
}

// An unknown uid leaves the counts alone, so a repeated reply can't lower them twice. The name and
// the online state are read before Remove, because the found entry is gone after it.
void OnRecKick(int uid) {
  const auto family = FamilyManager::CurInfo;
  if (!family) return;
  if (const auto* member = family->MemDic.Find(uid)) {
    SayToFamily("FamilyKickNotify", (*member)->Name);
    --family->TotalMemCnt;
    family->OnlineCnt -= (*member)->Online;
    family->MemDic.Remove(uid);
  }
  RedrawFamilyDetail();
}

// Whether only members see it: the family's page, the screens named after it, and its pages of other screens.
bool IsForMembers(const Ref<IPanel>& screen) {
  // The camp, ranking and shop screens serve others too, so each is asked what it shows at the
  // moment. Any other screen for members has to carry the Panel_Family prefix in its object name,
  // or it stays open when the family is lost.
  if (const auto society = dynamic_cast<const Panel_Camp*>(screen.Get()))
    return society->tabIndex == society->FamilyTab;
  if (const auto board = dynamic_cast<const Panel_Ranks*>(screen.Get())) return board->IsOfFamily();
  if (dynamic_cast<const Panel_ShopSystem*>(screen.Get())) return Panel_ShopSystem::SellsToFamily();
  return screen->object->name.starts_with("Panel_Family");
}
// Leaving the chats out here means they neither get closed nor hide the screen below them from the
// loop in CloseFamilyScreens.
std::vector<Ref<IPanel>> OpenScreensButChats() {
  auto open = UI::OpenScreens();
  std::erase_if(open, [](auto& screen) { return screen->object->name.starts_with("Panel_Chat"); });
  return open;
}
// Also closes everything above them, like questions, but no chats. The ways back lead to the page of families,
// which now offers others.
void CloseFamilyScreens() {
  auto open = OpenScreensButChats();
  if (std::ranges::any_of(open, IsForMembers)) NET::LeaveQuestions();  // or an answer would open the next one
  // Closes from the top and reads the open screens again each time, since closing one can change
  // which others are open. With the camp screen on its family tab, then the detail screen, then a
  // question, it closes the question and the details and stops at the camp screen. An empty list
  // ends the loop before back() is called.
  for (; std::ranges::any_of(open, IsForMembers); open = OpenScreensButChats()) {
    if (dynamic_cast<Panel_Camp*>(open.back().Get())) return;
    open.back()->SetVisible(false);
  }
}

// Forgets the family first and closes the screens afterwards, so whatever is redrawn on the way
// already finds no family. With CurInfo null, later replies about members return early.
void OnFamilyLost() {
  // The value -1 means no family. The handlers of details and of notifications both test for it.
  FamilyManager::RealTimeFamilyId = -1;
  FamilyManager::RealTimeTitle = DEF_FAMILY::TitleNormal;
  FamilyManager::CurInfo = nullptr;
  FamilyManager::CurMemInfo = nullptr;
  CloseFamilyScreens();
  ChatManager::UpdateFamilyChannel();
  if (auto chat = UI::GetPanelExist<Panel_Chat>()) chat->FamilyEnable(false);
  RedEventManager::Raise(RedEvent::Apply);
}

void OnFamilyLeft() {
  // The farewell needs the name and job from CurMemInfo, which OnFamilyLost clears. An ordinary
  // member passes an empty text in place of the job's name.
  if (const auto me = FamilyManager::CurMemInfo) {  // while the player is still in the channel
    const bool hasOffice = me->JobType != FamilyMemberInfo::Type::Normal;
    SayToFamily("FamilyOnQuit", hasOffice ? FamilyJobName(me->JobType) : "", me->Name);
  }
  OnFamilyLost();
}

// Gives the one shared record of a family and creates an empty one for an unknown id. Filling the
// same object again lets those who hold it see the new values.
Shared<FamilyInfo> ListedFamily(int id) {
  auto& family = FamilyManager::FamilyList[id];
  if (!family) family = Make<FamilyInfo>();
  return family;
}

}  // namespace

namespace NET::GAME_RES {

// --- finding a family

void OnFamilyInfo(const PKS_ZC_FAMILY_LIST& m) {
  FamilyManager::TotalCnt = m.familyCnt;
  for (auto& family : m.familyList) ListedFamily(family.fid)->Bind(family);
  UpdateFamilyPage(false);
}

// A family of the other camp only brings a message and leaves the page as it was. If none was
// found, the page still receives the empty result after the message.
void OnFamilySearchResult(const PKS_ZC_SEARCH_FAMILY& m) {
  FamilyManager::Families found;
  if (m.info && m.info->fid > 0) {
    if (m.camp != static_cast<int>(PLAYER::campType)) return TellOfFamily("FamilyIsEmermy");
    found.push_back(Make<::FamilyInfo>(*m.info));
    found[0]->Applied = false;
  } else {
    TellOfFamily("FamilyNoFound");
  }
  if (auto society = UI::GetPanelExist<Panel_Camp>()) society->UpdateFamilySearch(found, false);
}

// The card closes only over the family that was asked about, as the player may have opened another
// by now. Ids in the reply that aren't in FamilyList are skipped.
void OnFamilyJoinResult(const PKS_ZC_JOIN_FAMILY& m) {
  UI::ReleaseWait();
  if (auto card = UI::GetPanelExist<Panel_FamilyInfo>()) card->CloseOver(FamilyManager::askedFamily);
  if (m.result == Done) {
    TellOfFamily("FamilyApplySend");
    for (int id : m.list)
      if (auto* family = FamilyManager::FamilyList.Find(id)) (*family)->Applied = true;
  } else if (m.result == LeftLately) {
    TellOfFamily("LeaveFamilyTimeError",
                 DataListManager::inst.GetData("FamilyConfig", 1).GetString("LeaveFamilyTimeLimit"));
  } else {
    TellOfFamily("Apply failed");
  }
}

void OnFamilyCreateResult(const PKS_ZC_CREATE_FAMILY& m) {
  // The third field tells whether the form closes. With false it stays open with its name reset:
  // result 42 shows FamilySameName and lets the player enter another. A code outside the table
  // shows ErrorCode and leaves the form alone.
  static constexpr struct {
    int result;
    const char* message;
    bool closes;
  } Outcomes[] = {{Done, "FamilyCreateSuccess", true},
                  {BadName, "FamilyNameError", false},
                  {NameIsTaken, "FamilySameName", false},
                  {BadDeclaration, "FamilyDeclarationError", true},
                  {NameIsNumber, "FamilyNameNumber", true}};
  for (auto& outcome : Outcomes) {
    if (outcome.result != m.result) continue;
    TellOfFamily(outcome.message);
    if (outcome.closes) UI::HidePanel<Panel_FamilyCreate>();
    else if (auto form = UI::GetPanelExist<Panel_FamilyCreate>()) form->ResetName();
    return;
  }
  TellOfFamily("ErrorCode", m.result);
}

// --- the player's own

void OnFamilyDetailInfo(const PKS_ZC_FAMILY_DETAIL_INFO& m) {
  const auto family = ListedFamily(m.fid);
  family->ID = m.fid;
  family->Name = m.familyName;
  family->SetLevel(m.familyLevel);
  family->HistoryContribution = m.contribution;
  family->Declaration = m.declaration;
  family->Announcement = m.notice;
  family->OnlineCnt = m.onlineCnt;
  family->TotalMemCnt = m.memberCnt;
  // Members are stored by uid: those in the reply replace their older records, and those it
  // doesn't name stay. The player's own record is shared with the dictionary, so a change of job
  // through CurMemInfo shows in both.
  for (auto& listed : m.memberList) {
    const auto member = family->MemDic.Set(listed.uid, Make<FamilyMemberInfo>(listed));
    if (member->JobType == FamilyMemberInfo::Type::Top) family->TopOne = member;
    if (member->Uid == PLAYER::current_character_uid) FamilyManager::CurMemInfo = member;
  }
  // The exchange stores the family and tells whether there was none before. The channel is updated
  // here only while the id is still -1; otherwise OnFamilyInfoChange has already done it on the
  // change of id.
  if (!std::exchange(FamilyManager::CurInfo, family)) {
    if (FamilyManager::RealTimeFamilyId == -1) ChatManager::UpdateFamilyChannel();
    UpdateFamilyChatButton();
  }
  UpdateFamilyPage(true);
}

void OnFamilyInfoChange(const PKS_ZC_FAMILY_NOTIFY& m) {
  // This has to run before the new values are stored, because OnFamilyLost resets the id and the
  // title. If the id goes from 7 to -1, OnFamilyLost sets -1 and updates the channel, and the
  // exchange below then finds no change and doesn't update it again. From -1 to 7 it does.
  if (m.fild == -1 && FamilyManager::RealTimeFamilyId != -1) OnFamilyLost();  // it has been dissolved
  const bool changed = std::exchange(FamilyManager::RealTimeFamilyId, m.fild) != m.fild;
  // The member and applicant menus follow this value and close when it changes.
  FamilyManager::RealTimeTitle = m.title;
  if (FamilyManager::CurMemInfo) FamilyManager::CurMemInfo->JobType = static_cast<FamilyMemberInfo::Type>(m.title);
  FamilyManager::RealTimeLevel = m.level;
  FamilyManager::HasApplyEvent = m.hasApplication;
  UpdateFamilyChatButton();
  RedEventManager::Raise(RedEvent::Apply);  // the dot also goes when the player may no longer decide
  UI::DelayOnce(UI::DelayType::CHECK_FAMILY);
  if (changed) ChatManager::UpdateFamilyChannel();
  FamilyDungeonManager::UpdateStages(m.dungeons);
}

void OnFamilyQuit(const PKS_ZC_QUIT_FAMILY& m) {
  if (m.result == Done) OnFamilyLeft();
  else TellOfFamily(m.result == LeaderMustStay ? "FamilyChiefQuit" : "FamilyQuitFailed");
}

void OnFamilyEditContent(const PKS_ZC_FAMILY_CONTENT_EDIT& m) {
  const auto family = FamilyManager::CurInfo;
  // A failure is told even after the player has left, but a saved text is then dropped. On success
  // the assignment inside the call stores the text in the family and passes it on to the open
  // screen.
  if (m.result != Done) {
    TellOfFamily("FamilyEditContentFailed");
  } else if (family && m.type == FamilyManager::AnnouncementText) {
    FamilyManager::OnSaveAnnounce(family->Announcement = m.content);
  } else if (family && m.type == FamilyManager::DeclarationText) {
    FamilyManager::OnSaveDeclaration(family->Declaration = m.content);
  }
}

// --- applicants and members

void OnFamilyNewApplication(const PKS_ZC_NEW_FAMILY_APPLICANT&) {
  FamilyManager::HasApplyEvent = true;
  // The screen of applicants follows this counter and requests the list again when it changes, so
  // it is the change that matters there.
  ++FamilyManager::Applications;
  RedEventManager::Raise(RedEvent::Apply);
}

void OnFamilyApplyList(const PKS_ZC_FAMILY_APPLY_LIST& m) {
  const auto family = FamilyManager::CurInfo;
  if (!family) return;
  auto& held = family->ApplyList;
  // Page 0 starts the list afresh and later pages are added to it. Applicants can move between
  // pages while the player scrolls, so known uids are skipped: 1 and 2, followed by a page with 2
  // and 3, give 1, 2 and 3.
  if (FamilyManager::askedApplyPage == 0) held.clear();
  for (auto& applicant : m.list)
    if (!std::ranges::count(held, applicant.uid, &ApplyInfo::Uid)) held.emplace_back(applicant);
  // This is the server's count, which can be higher than the number of applicants loaded so far.
  family->AppliedCnt = m.applyCount;
  FamilyManager::OnApplyList(held);
}

void OnFamilyApplyAcceptResult(const PKS_ZC_FAMILY_APPLICATION_AGREE& m) {
  switch (m.result) {
    case Done: OnRecAcceptMsg(m.removeApplyList, m.newMemberList); break;
    case FamilyIsFull: TellOfFamily("FamilyMemberFull"); break;
    case JoinedAnother:
      TellOfFamily("FamilyAlreadyJoinOther");
      // The applicants leave the list, but the empty second argument means that nobody joins.
      OnRecAcceptMsg(m.removeApplyList, {});
      break;
    default: TellOfFamily("FamilyApplyAcceptErr"); UI::HidePanel<Panel_FamilyApplyList>();
  }
}

void OnFamilyChangeTitle(const PKS_ZC_ASSIGN_FAMILY_TITLE& m) {
  // A failure may have a text under its own number, such as "FamilyChangeTitleFailed 50". If that
  // text is empty, ErrorCode is shown with the number instead.
  const std::string reason = "FamilyChangeTitleFailed " + ToText(m.result);
  switch (m.result) {
    case Done:
      TellOfFamily("FamilyChangeTitleSuccess");
      OnRecAssign(m);
      break;
    case JobIsTaken: TellOfFamily("FamilyJobLimit"); break;
    case NotAllowed: TellOfFamily("FamilyAssignLimit"); break;
    default: TellOfFamily(TEXT::MESSAGE(reason).empty() ? "ErrorCode" : reason, m.result);
  }
  if (auto menu = UI::GetPanelExist<Panel_FamilyJobOp>()) menu->CloseOver(FamilyManager::askedMember);
}

void OnFamilyKick(const PKS_ZC_KICK_FAMILY_MEMBER& m) {
  // The menu closes on failure too, but only if it still shows the member the request was about.
  // The member to remove comes from the reply itself.
  if (auto menu = UI::GetPanelExist<Panel_FamilyMemOp>()) menu->CloseOver(FamilyManager::askedMember);
  TellOfFamily(m.result == Done ? "FamilyKickSuc" : "FamilyKickFailed");
  if (m.result == Done) OnRecKick(m.memberUid);
}

// --- blessings, practice, party

void OnFamilyBless(const PKS_ZC_FAMILY_BLESS& m) {
  TellOfFamily(m.result == Done ? "FamilyBlessSuc" : "FamilyBlessFailed", m.contribution);
  if (m.result != Done) return;
  SOUND::PlaySound("Sound/system/quest_count");
  // An extra reward of 0 means there was none, and an item without a row in the tables isn't
  // mentioned either.
  if (const Row extra = ItemRow(m.extReward); m.extReward != 0 && extra)
    TellOfFamily("FamilyBlessExt", extra.GetString("ItemName"), ConstConfig().GetInt("FamilyBlessExtRewardCount"));
}

void OnFamilyUnlockContribution(const PKS_ZC_UNFREEZE_FAMILY_CONTRIBUTION& m) {
  if (m.result == NoDiamonds) UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
  else TellOfFamily(m.result == Done ? "FamilyUnlockSuccess" : "ErrorCode", m.result);
}

void OnFamilyPracticeInfo(const PKS_ZC_FAMILY_PRACTICE_INFO& m) {
  // The wait ends before the check for a family, or a player who has just left would be kept
  // waiting.
  UI::ReleaseWait();
  if (!FamilyManager::CurInfo) return;
  for (auto& known : m.list)
    if (auto* entry = FamilyManager::PracticeList.Find(known.id)) (*entry)->Exp = known.exp;
  // The practice screen opens only now that the values are stored, and only if it is still wanted.
  if (UI::IsWanted<Panel_FamilyPractice>()) UI::SetVisiblePanel<Panel_FamilyPractice>(true);
}

void OnFamilyPractice(const PKS_ZC_FAMILY_PRACTICE& m) {
  if (m.result != Done) {
    TellOfFamily(m.result == NoContribution ? "FamilyNoContribution" : "FamilyPracticeFailed");
  } else if (auto* entry = FamilyManager::PracticeList.Find(m.id)) {
    // The entry already holds the new value when OnRefreshExp gets it, so the old one is passed
    // beside it.
    const int oldExp = std::exchange((*entry)->Exp, m.exp);
    FamilyManager::OnRefreshExp(**entry, oldExp, m.multiple);
  }
}

void OnEnterFamilyBar(const PKS_ZC_ENTER_FAMILY_BAR& m) {
  if (m.result == NoFamily) TellOfFamily("FamilyFirst");
  if (m.result == LevelTooLow) TellOfFamily("TeamMemberLvInvalid", PLAYER::CurrentActorInfo()->name);
}

void OnFamilyBarItem(const PKS_ZC_FAMILY_BAR_ITEM& m) { PLAYER::AddFamilyPartyReward(m.itemId, m.count); }

void OnFamilyHelp(const PKS_ZC_HELP_FAMILY_MEMBER&) {}  // calls for help go through the chat

// --- rankings: of the two camps (1, 2), and of their week (3, 4)

void OnFamilyRank(const PKS_ZC_FAMILY_RANK& m) {
  constexpr int MostOfTheWeek = 10;
  enum { Freedom = 1, Royal, WeekOfFreedom, WeekOfRoyal };
  // Unknown types and overtaken replies are dropped before anything is cleared, so the rankings
  // already shown stay.
  if (m.type < Freedom || m.type > WeekOfRoyal || IsOvertaken()) return;
  const bool ofTheWeek = m.type >= WeekOfFreedom;
  // References to the managers' own lists, so what follows fills them directly. Type 3 goes to
  // FamilyBattleManager and keeps the first 10 of, say, 14 families; type 1 goes to FamilyManager
  // and keeps all 14.
  auto& ranks = ofTheWeek ? FamilyBattleManager::RankList : FamilyManager::RankList;
  auto& own = ofTheWeek ? FamilyBattleManager::RankOwnInfo : FamilyManager::RankOwnInfo;
  ranks.clear();
  for (auto& family : m.list)
    if (!ofTheWeek || ranks.Count() < MostOfTheWeek) ranks.push_back(Make<::FamilyInfo>(family));
  // Without a family of its own the player gets an empty record instead of null, so the board has
  // an object to read.
  own = m.myFamily ? Make<::FamilyInfo>(*m.myFamily) : Make<::FamilyInfo>();
  if (auto board = UI::GetPanelExist<Panel_Ranks>()) board->Refresh();
}

}  // namespace NET::GAME_RES
