/*
 * Turns mail entries from the server into Email objects and keeps their state. Letter and Item
 * build the two kinds and return null when the time can't be read or the item has no row, so
 * callers must check. The result methods then mark a mail as read or received, and the rest work
 * out its type, border, text and time left.
 */
#include "features/mail/email.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/mail/email_manager.h"
#include "net/messages/mail.h"

// "3:500|30001:2": the low ids are currencies.
static void ReadAttachment(Email& mail, std::string_view rewards) {
  constexpr int FirstItem = 101;
  for (const std::string& entry : Split(rewards, "|")) {
    const auto parts = Split(entry, ":");
    if (parts.size() < 2) continue;  // also "-7", which stands for nothing
    const int id = ToInt(parts[0]);
    auto& things = id < FirstItem ? mail.ResRewardDic : mail.ItemRewardDic;
    // The first entry for an id wins: "3:500|3:20" gives 500.
    if (!things.Contains(id)) things.Set(id, ToInt(parts[1]));
  }
}

Shared<Email> Email::Letter(const PKS_ZC_EMAIL_ITEM& entry) {
  auto mail = Make<Email>();
  if (!DateTime::TryParse(entry.Time, mail->SendTime)) return nullptr;
  mail->Uid = entry.Uid;
  mail->Title = entry.Title;
  mail->SenderName = entry.From;
  mail->IsRead = entry.IsRead != 0;
  ReadAttachment(*mail, entry.Rewards);
  return mail;
}

Shared<Email> Email::Item(const PKS_ZC_EMAILITEM& entry) {
  auto mail = Make<Email>();
  mail->data = ItemRow(entry.TypeId);
  if (!mail->data || !DateTime::TryParse(entry.SendTime, mail->SendTime)) return nullptr;
  mail->EmailType = Kind::Item;
  mail->RewardUid = entry.Uid;
  mail->Count = entry.PileNum;
  mail->InfoType = entry.InfoType;
  return mail;
}

void Email::DetailResult(const PKS_ZC_EMAIL_READ& msg) {
  SetDetail(msg.Body);
  IsRead = true;
}

void Email::ReceiveResult(const PKS_ZC_ATTACHMENT_PICKUP& msg) {
  if (msg.Result != PKS_ZC_ATTACHMENT_PICKUP::RESULT::SUCCESS) return;
  IsRead = IsReceive = true;
  EmailManager::RemoveEmail(*this);
}

void Email::GetResult(const PKS_ZC_UPDATE_EMAILITEMS& msg) {
  if (msg.RemoveList.Contains(RewardUid)) IsRead = IsReceive = true;
}

int Email::Type() const {
  if (EmailType == Kind::Item) return data.ID();
  constexpr int WithCurrencies = 1, WithItems = 2;
  // A letter gives 0 for nothing attached, 1 for currencies, 2 for items and 3 for both, while an
  // item mail has returned its row's ID above.
  return (ResRewardDic.Empty() ? 0 : WithCurrencies) + (ItemRewardDic.Empty() ? 0 : WithItems);
}

const char* Email::BorderName() const {
  constexpr const char* Borders[] = {"white", "green", "blue", "Purple", "orange", "yellow", "pink", "red_blank"};
  const int quality = data.GetInt("Quality");
  // Quality 1 is white and 8 is red_blank; anything else, 0 included, gives an empty name.
  return quality >= 1 && quality <= std::ssize(Borders) ? Borders[quality - 1] : "";
}

std::string Email::Description() const {
  return DataListManager::inst.GetData("EmailItem", InfoType).GetString("Text");
}

std::string Email::DelTime() const {
  // With a limit of 7 days, a mail sent 6 days and 5 hours ago shows 0 days and 19 hours; minutes
  // are dropped.
  const TimeSpan left = SendTime.AddDays(EmailManager::EmailItemTimeOut()) - RefreshTimer::GetSyncTime();
  if (left <= TimeSpan()) return TEXT::LABEL(5103);
  return Format(TEXT::LABEL(5102), Format("{0}天{1}小时", left.Days(), left.Hours()));
}
