// Choosing the fighters: the family's members page by page, and the list that is saved.
#include <algorithm>

#include "app/refresh_timer.h"
#include "base/number.h"
#include "config/text.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle_member.h"
#include "net/messages/family_war.h"
#include "net/requests/family_war.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

using War = FamilyBattleManager;

// ts is the time since the last login, measured once against the synchronised clock. It does not
// grow while the list is shown; a newer message replaces the whole entry.
FamilyBattleMemberInfo::FamilyBattleMemberInfo(const PKS_ZC_FAMILY_WAR_MEMBER_INFO& m)
    : uid(m.uid),
      memberName(m.name),
      power(m.power),
      isOnline(m.isOnline),
      ts(RefreshTimer::GetSyncTime() - DateTime::Parse(m.lastLoginTime)) {}

// Takes the largest unit that has a whole count, so the order of the units matters: 400 days give
// 400 / 365 = 1 year, 65 days 65 / 30 = 2 months. Under an hour it says minutes, at least 1, so a
// login just now never reads as 0.
std::string FamilyBattleMemberInfo::Text() const {
  const std::pair<int, const char*> units[] = {
      {ts.Days() / 365, "YEAR"}, {ts.Days() / 30, "Month1"}, {ts.Days(), "DAYS"}, {ts.Hours(), "HOURS"}};
  for (auto [count, unit] : units)
    if (count >= 1) return ToText(count) + TEXT::LABEL(unit) + TEXT::LABEL("BEFORE");
  return ToText(std::max(1, ts.Minutes())) + TEXT::LABEL("MINUTES") + TEXT::LABEL("BEFORE");
}

// Works on a copy, so memberList keeps the chosen fighters, and one who is taken off submitList is
// a candidate again.
War::Members War::Candidates() {
  Members candidates = memberList;
  std::erase_if(candidates,
                [](auto& member) { return std::ranges::count(submitList, member.uid, &FamilyBattleMemberInfo::uid); });
  return candidates;
}

void War::SortMemberList() {
  // Those online or the strongest come first. Equal members keep their order, so after
  // OrderByOnline each half stays in the order it had before, such as by power.
  std::ranges::stable_sort(memberList, std::greater(),
                           [](auto& member) { return sortFlag ? member.isOnline : member.power; });
}

void War::OrderByOnline() {
  sortFlag = true;
  SortMemberList();
}

void War::OpenOptMember() {
  if (isSendMemberList) return;
  // A total of 0 means that no page count is known yet, so the request may go out. With three
  // pages, page 2 leads to a request for page 3, and page 3 to the notice.
  if (totalMemberPage >= 1 && curMemberPage >= totalMemberPage) {
    UI::FloatingBox(TEXT::LABEL("FamilyNoRecord"));
  } else {
    UI::Wait(true, [] { isSendMemberList = false; });
    NET::GAME_REQ::Request_OpenFamilyWarMember(sortFilter, curMemberPage + 1);
  }
  isSendMemberList = true;
}

void War::OpenMemberByFilter(int filter) {
  UI::Wait();
  // The filter is kept as it is sent, so that OpenOptMember asks for the later pages under the
  // same one.
  NET::GAME_REQ::Request_OpenFamilyWarMember(sortFilter = filter, 1);
}

void War::SubmitMemberList() {
  // The whole list is sent, not the changes, and it may be empty.
  List<std::int32_t> uids;
  for (auto& fighter : submitList) uids.push_back(fighter.uid);
  NET::GAME_REQ::Request_SaveFamilyWarMember(uids);
  isSubmitListChanged = false;  // set again by a refusal, or by the next change
}

// Runs when the member panel closes and drops choices that were not saved. With
// isSubmitListChanged cleared, the next answer may fill submitList with the saved fighters again.
void War::ClearSubmitList() {
  memberList.clear();
  submitList.clear();
  curMemberPage = 0;
  isSubmitListChanged = isSendMemberList = false;
}

namespace NET::GAME_RES {

void OnFamilyWarMemberList(const PKS_ZC_FAMILY_WAR_MEMVER_LIST& m) {
  constexpr int PageSize = 10;
  UI::ReleaseWait();
  War::isSendMemberList = false;
  if (m.AllMembers.empty() && UI::IsPanelVisible<Panel_FamilyBattleMember>())
    UI::FloatingBox(TEXT::LABEL("FamilyNoRecord"));
  War::curMemberPage = m.Page;
  // Rounds up: 23 members give 2 + 1 = 3 pages, 20 give 2, none gives 0.
  War::totalMemberPage = m.MaxCount / PageSize + (m.MaxCount % PageSize > 0);

  auto& members = War::memberList;
  // An empty first page means that nobody fits, so the old list goes. An empty later page leaves
  // the pages gathered so far.
  if (m.AllMembers.empty() && m.Page == 1) members.clear();
  for (auto& member : m.AllMembers) {
    // Pages are merged by uid: a known member is replaced and a new one added, so asking for a
    // page again makes no duplicates.
    const auto known = std::ranges::find(members, member.uid, &FamilyBattleMemberInfo::uid);
    if (known == members.end()) members.emplace_back(member);
    else *known = FamilyBattleMemberInfo(member);
  }
  War::SortMemberList();
  // Each page also carries the saved fighters. They must not overwrite a choice that the player
  // has changed and not yet saved.
  if (!War::isSubmitListChanged && !m.WarMembers.empty()) {
    War::submitList.clear();
    for (auto& fighter : m.WarMembers) War::submitList.emplace_back(fighter);
  }
  if (UI::IsWanted<Panel_FamilyBattleMember>()) UI::SetVisiblePanel<Panel_FamilyBattleMember>(true)->RefreshMember();
}

void OnFamilySaveWarMemberList(const PKS_ZC_SAVE_FAMILY_WAR_MEMBER& m) {
  using Result = PKS_ZC_SAVE_FAMILY_WAR_MEMBER::RESULT;
  if (m.Result == Result::SUCCESS) UI::FloatingMessage("SaveWarMemberSuccess");
  if (m.Result != Result::ERROR) return;
  // SubmitMemberList cleared this before the answer. Set again, it keeps the refused choice from
  // being replaced by the next page.
  War::isSubmitListChanged = true;
  UI::FloatingMessage("SaveWarMemberError");
}

}  // namespace NET::GAME_RES
