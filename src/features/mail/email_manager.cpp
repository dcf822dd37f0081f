/*
 * Keeps the player's letters and item piles, sends the mail requests and brings each answer back
 * to the caller that waits for it. A request stores its callback in `requests` before it is sent.
 * The handlers in NET::GAME_RES pass the server's messages to the functions here, which update the
 * records and lists first and run the callback last, so a callback sees the new state. Letters are
 * replaced as a whole by each listing, while piles are added and removed one at a time, also when
 * nobody asked.
 */
#include "features/mail/email_manager.h"

#include "app/steps.h"
#include "base/number.h"
#include "config/rows.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/mail.h"
#include "net/questions.h"
#include "net/requests/mail.h"
#include "net/subjects.h"
#include "notify/notice_manager.h"
#include "notify/red_event_manager.h"
#include "ui/delayed_refresh.h"
#include "ui/ui.h"

namespace EmailManager {

List<Shared<Email>> emailList, rewardList;
bool isHaveRedPoint = false;
int reminders = 0;

namespace {

// Each kind of request has one slot. Email::Get and GetAllReward share getCallback, and `getting`
// tells which of the two is waiting.
struct MailRequests {
  Callback<void()> emailOpenCallback;
  Callback<void(Shared<Email>)> openCallback;
  Callback<void(const PKS_ZC_ATTACHMENT_PICKUP&)> receiveCallback;
  std::optional<int> receiving;  // the letter: the answer doesn't name it
  Email::ItemsCallback getCallback;
  std::uint64_t getting = 0;  // the pile; 0: all of them
} requests;
const NET::Subjects ofClaims(requests.receiving, requests.getting, requests.getCallback);

// The sort is stable, so mails with the same SendTime keep the order in which they were added.
void SortNewestFirst(List<Shared<Email>>& list) {
  std::ranges::stable_sort(list, std::greater(), [](auto& mail) { return mail->SendTime; });
}
void SortEmail() { SortNewestFirst(emailList); }
void SortReward() { SortNewestFirst(rewardList); }

// Null when the letter isn't in the list, for instance because the screen was closed and the list
// cleared before the answer came.
Shared<Email> FindLetter(int uid) {
  const int index = GetEmailIdx(uid);
  return index < 0 ? nullptr : emailList[index];
}
void RemoveItem(std::uint64_t uid) {
  std::erase_if(rewardList, [&](auto& mail) { return mail->RewardUid == uid; });
}
// False when the entry gives no record; the list is then left as it was. Otherwise a pile with the
// same uid is removed first, so that a uid lies in the list only once.
bool AddItem(const PKS_ZC_EMAILITEM& entry) {
  auto mail = Email::Item(entry);
  if (!mail) return false;
  RemoveItem(entry.Uid);  // repeated after a lost connection
  rewardList.push_back(mail);
  return true;
}
void RefreshHud() {
  auto hud = UI::Hud();
  if (!hud) return;
  hud->Function_RedDot();
  hud->Invalidate_Email();
}

}  // namespace

int GetEmailIdx(int uid) {
  auto found = std::ranges::find_if(emailList, [&](auto& mail) { return mail->Uid == uid; });
  return found == emailList.end() ? -1 : static_cast<int>(found - emailList.begin());
}
// Counts strictly newer letters, which is the index where this letter would stand in the sorted
// list. With times 9, 7 and 4 in the list, a letter of time 5 gives 2.
int CountNewerThan(const Email& letter) {
  return static_cast<int>(
      std::ranges::count_if(emailList, [&](auto& mail) { return mail->SendTime > letter.SendTime; }));
}
int EmailItemTimeOut() { return ConstConfig().GetInt("EmailItemTimeOut"); }

void BindRewards(const List<PKS_ZC_EMAILITEM>& items) {
  for (auto& entry : items) AddItem(entry);
  SortReward();
  RedEventManager::Raise(RedEvent::Email);
}

void RemoveEmail(const Email& letter) { emailList.Remove(FindLetter(letter.Uid)); }

void Release() {
  isHaveRedPoint = false;
  emailList.clear();
  rewardList.clear();
  requests = {};
}

// --- requests

void Open(Callback<void()> listed) {
  requests.emailOpenCallback = std::move(listed);
  NET::GAME_REQ::Request_EmailOpen();
}
void GetAllReward(Email::ItemsCallback answer) {
  requests.getCallback = std::move(answer);
  requests.getting = 0;
  NET::GAME_REQ::Request_EmailGet(0, true);
}

// --- red dots

int isEmailRedCnt() {
  return static_cast<int>(std::ranges::count_if(emailList, [](auto& mail) { return !mail->IsRead; }));
}
int isRewardRedCnt() { return rewardList.Count(); }
std::string UnreadCnt() {
  const int count = isEmailRedCnt() + isRewardRedCnt();
  return count > 0 ? ToText(std::min(count, 99)) : "";
}
// Read letters count here too, so the dot can stay while UnreadCnt() is already "".
void CheckRedDot() {
  isHaveRedPoint = !emailList.empty() || !rewardList.empty();
  RefreshHud();
}

// --- the answers

static void OnEmailOpen(const PKS_ZC_EMAIL_OPENE_BOX& m) {
  emailList.clear();
  // Entries that give no record are left out, so the list may be shorter than the message.
  for (auto& entry : m.Emails)
    if (auto mail = Email::Letter(entry)) emailList.push_back(mail);
  SortEmail();
  requests.emailOpenCallback();
}

static void OnEmailDetail(const PKS_ZC_EMAIL_READ& m) {
  const auto mail = FindLetter(m.Uid);
  if (mail) mail->DetailResult(m);
  // The record takes its text in either case. Only the callback is held back for an overtaken
  // answer, as openCallback then belongs to the later request.
  if (!NET::IsOvertaken()) requests.openCallback(mail);
}

static void OnEmailAttachment(const PKS_ZC_ATTACHMENT_PICKUP& m) {
  // Taking the uid out also ends the request: a further answer finds none and returns before the
  // callback.
  const auto uid = std::exchange(requests.receiving, std::nullopt);
  if (!uid) return;
  if (const auto mail = FindLetter(*uid)) mail->ReceiveResult(m);
  requests.receiveCallback(m);
}

static void OnRemind() {
  ++reminders;
  if (UI::IsPanelVisible<Panel_PlayerInfoSimple>()) UI::ReflushEmail();
  else UI::DelayOnce(UI::DelayType::EMAIL);
}

// Removals come first, so a pile named in both lists is there afterwards. The dot and the notice
// follow only for entries that were really added.
static void OnRewardUpdate(const PKS_ZC_UPDATE_EMAILITEMS& m) {
  for (auto uid : m.RemoveList) RemoveItem(uid);
  for (auto& entry : m.UpdateList) {
    if (!AddItem(entry)) continue;
    UI::ReflushEmail();
    NoticeManager::Inst().ShowDailyNotice("BagFull", "");
  }
  RedEventManager::Raise(RedEvent::Email);
}

// Piles also come and go unasked: a larger one may take the place of what lay there.
static bool IsAnswer(const PKS_ZC_UPDATE_EMAILITEMS& m) {
  // A pile counts as taken when it was asked for, is removed, and no pile of the same kind and at
  // least its size replaces it. If 5 go and 8 come, that is only a replacement; if 5 go and 3
  // come, it is an answer.
  const auto isTaken = [&](const Shared<Email>& pile) {
    return (requests.getting == 0 || requests.getting == pile->RewardUid) && m.RemoveList.Contains(pile->RewardUid) &&
           std::ranges::none_of(m.UpdateList, [&](auto& other) {
             return other.TypeId == pile->data.ID() && other.InfoType == pile->InfoType && other.PileNum >= pile->Count;
           });
  };
  const bool isRefusal = m.RemoveList.empty() && m.UpdateList.empty();
  return isRefusal || std::ranges::any_of(rewardList, isTaken);
}

static void OnEmailItemsUpdate(const PKS_ZC_UPDATE_EMAILITEMS& m) {
  // This has to come before OnRewardUpdate, since IsAnswer looks for the removed piles in
  // rewardList. The callback is taken out here but runs last, so a new request made inside it
  // keeps its own callback.
  const auto answered = IsAnswer(m) ? std::exchange(requests.getCallback, nullptr) : nullptr;
  for (auto& item : rewardList) item->GetResult(m);
  OnRewardUpdate(m);
  if (auto screen = UI::FindPanel("Panel_Email")) screen->Invalidate();
  answered(m);
}

}  // namespace EmailManager

// --- requests about one letter or pile

void Email::GetDetail(Callback<void(Shared<Email>)> read) const {
  EmailManager::requests.openCallback = std::move(read);
  NET::GAME_REQ::Request_EmailDetail(Uid);
}
void Email::Receive(Callback<void(const PKS_ZC_ATTACHMENT_PICKUP&)> answer) const {
  EmailManager::requests.receiveCallback = std::move(answer);
  EmailManager::requests.receiving = Uid;
  NET::GAME_REQ::Request_EmailAttachment(Uid);
}
void Email::Get(ItemsCallback answer) const {
  EmailManager::requests.getCallback = std::move(answer);
  // With a uid set, the removal of some other pile doesn't use up this callback.
  EmailManager::requests.getting = RewardUid;
  NET::GAME_REQ::Request_EmailGet(RewardUid, false);
}

// Turns the dot on without looking at the lists; CheckRedDot is what weighs them.
void UI::ReflushEmail() {
  EmailManager::isHaveRedPoint = true;
  EmailManager::RefreshHud();
}

void CharacterEnd::Mail() { EmailManager::Release(); }

namespace NET::GAME_RES {

void OnEmailOpen(const PKS_ZC_EMAIL_OPENE_BOX& m) { EmailManager::OnEmailOpen(m); }
void OnEmailDetail(const PKS_ZC_EMAIL_READ& m) { EmailManager::OnEmailDetail(m); }
void OnEmailAttachment(const PKS_ZC_ATTACHMENT_PICKUP& m) { EmailManager::OnEmailAttachment(m); }
void OnEmailRemind(const PKS_ZC_EMAIL_REMIND&) { EmailManager::OnRemind(); }
void OnEmailItemsUpdate(const PKS_ZC_UPDATE_EMAILITEMS& m) { EmailManager::OnEmailItemsUpdate(m); }

}  // namespace NET::GAME_RES
