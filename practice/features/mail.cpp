// The mailbox: letters with what is attached to them, and piles of items.
#include "practice/mail.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/character.h"
#include "net/messages/mail.h"
#include "net/messages/world.h"
#include "practice/feature.h"

namespace practice {
namespace {

struct PostedLetter {
  Letter letter;
  base::DateTime sent;
  bool isRead = false;
  KEEP(letter, sent, isRead)
};
// Letters and piles have different lives. Letters are numbered and stay until they are read,
// emptied or too old; piles are merged by type and reason and carry a uid from the character.
struct Mailbox {
  // By number, so they lie in the order in which they were posted. OpenMailbox relies on this to
  // find the latest.
  std::map<int, PostedLetter> letters;
  base::List<PKS_ZC_EMAILITEM> piles;
  // Grows with each letter and isn't lowered when letters go, so a number isn't used twice in one
  // mailbox.
  int lastLetter = 0;
  bool isBound = false;  // to the messaging service
  KEEP(letters, piles, lastLetter, isBound)
};
const Kept<Mailbox> mailboxes("Mailbox");

void PostLetter(Player& to, Letter letter, double daysAgo = 0) {
  Mailbox& box = mailboxes(to);
  // Posting alone tells the player nothing; SendMail adds the reminder. Clock minus daysAgo
  // backdates a letter, which also shortens the time until it is too old.
  box.letters[++box.lastLetter] = {std::move(letter), to.world->Clock().AddDays(-daysAgo)};
}
// Items of one type that are sent for the same reason form one pile, which is kept as long as the latest of them.
PKS_ZC_EMAILITEM PostPile(Player& to, Amount pile, int reason, double daysAgo = 0) {
  auto& piles = mailboxes(to).piles;
  PKS_ZC_EMAILITEM posted{.Uid = to.character->NewUid(),
                          .TypeId = pile.id,
                          .InfoType = reason,
                          .PileNum = pile.count,
                          .SendTime = to.world->Clock().AddDays(-daysAgo).ToString()};
  const auto same =
      std::ranges::find_if(piles, [&](auto& other) { return other.TypeId == pile.id && other.InfoType == reason; });
  if (same != piles.end()) {
    posted.Uid = same->Uid;  // the player may just be taking it
    // Added in 64 bits, so two large piles can't overflow before Saturate brings the sum back into
    // range. A pile of 20 joined by 5 becomes 25 with the new SendTime.
    posted.PileNum = base::Saturate(std::int64_t{pile.count} + same->PileNum);
    piles.erase(same);
  }
  // The merged pile goes to the end as the most recent one. The caller gets a copy, which later
  // changes of the list don't touch.
  return piles.emplace_back(posted);
}

bool IsTooOld(World& world, base::DateTime sent) {
  // Letters and piles share this limit. With 7 days, something is too old once more than 7 full
  // days have passed.
  return sent.AddDays(world.tables["ConstConfig"][1].Int("EmailItemTimeOut")) < world.Clock();
}

// A letter goes when it is too old, or has been read and holds nothing.
void ThrowAwayLetters(Player& me) {
  std::erase_if(mailboxes(me).letters, [&](const auto& entry) {
    const PostedLetter& posted = entry.second;
    return IsTooOld(*me.world, posted.sent) || (posted.isRead && posted.letter.attached.empty());
  });
}

void OpenMailbox(Player& me, const PKS_CZ_EMAIL_OPENE_BOX&) {
  constexpr std::ptrdiff_t Most = 100;  // fit into the message; the oldest are sent once some of these are gone
  // First, so that letters about to go don't take up places among those shown.
  ThrowAwayLetters(me);
  PKS_ZC_EMAIL_OPENE_BOX answer;
  const auto& letters = mailboxes(me).letters;
  // Of 130 letters the first 30 are skipped; with 100 or fewer the max gives 0 and all are sent.
  const auto first = std::next(letters.begin(), std::max<std::ptrdiff_t>(0, std::ssize(letters) - Most));
  for (const auto& [uid, posted] : std::ranges::subrange(first, letters.end())) {
    std::vector<std::string> attached;
    // Attachments are written as "31001:5|50004:3", with equal items added up.
    for (const auto [id, count] : Summed(posted.letter.attached))
      attached.push_back(base::Format("{0}:{1}", id, count));
    // The text itself isn't in the list; ReadLetter sends it when the letter is opened.
    answer.Emails.push_back({.Uid = uid,
                             .IsRead = posted.isRead,
                             .From = posted.letter.from,
                             .Title = posted.letter.title,
                             .Rewards = base::Join(attached, "|"),
                             .Time = posted.sent.ToString()});
  }
  me.Send(answer);
}

void ReadLetter(Player& me, const PKS_CZ_EMAIL_READ& m) {
  auto& letters = mailboxes(me).letters;
  // Has to be tested before the lookups below, since operator[] would create an empty letter for
  // an unknown number.
  if (!letters.contains(m.Uid)) return me.Send(PKS_ZC_EMAIL_READ{.Uid = m.Uid, .Body = ""});
  letters[m.Uid].isRead = true;
  me.Send(PKS_ZC_EMAIL_READ{.Uid = m.Uid, .Body = letters[m.Uid].letter.body});
}

void TakeAttachment(Player& me, const PKS_CZ_PICKUP_ATTACHMENT& m) {
  using enum PKS_ZC_ATTACHMENT_PICKUP::RESULT;
  // extract takes the letter out of the map in the same step that finds it, so a repeated request
  // finds nothing and can't be paid again. The letter goes together with its attachments.
  const auto taken = mailboxes(me).letters.extract(m.Uid);
  if (taken) Give(me, taken.mapped().letter.attached);
  me.Send(PKS_ZC_ATTACHMENT_PICKUP{.Result = taken ? SUCCESS : FAILED_OTHERERROR});
}

// Takes piles while the bag has free places. What is left of the last one becomes a new pile, or joins another.
void TakePiles(Player& me, const PKS_CZ_GET_EMAILITEMS& m) {
  PKS_ZC_UPDATE_EMAILITEMS answer{.InstanceId = me.id};
  auto& piles = mailboxes(me).piles;
  const auto next = [&] {
    return std::ranges::find_if(piles, [&](auto& pile) { return m.IsGetAll || pile.Uid == m.ItemUid; });
  };
  // Searched anew in each round, because erase and Give can change the list and leave an old
  // iterator invalid.
  for (auto found = next(); found != piles.end() && FreePlaces(me) > 0; found = next()) {
    const PKS_ZC_EMAILITEM pile = *found;
    // Removed before Give: what doesn't fit then comes back under another uid, and a request for a
    // single pile doesn't find it again and ends.
    piles.erase(found);
    answer.RemoveList.push_back(pile.Uid);
    Give(me, pile.TypeId, pile.PileNum);
  }
  me.Send(answer);
}

void ThankForBinding(Player& me, const PKS_CZ_BIND_QUIB_WECHAT&) {
  // The flag is set and tested in one step and is kept, so the gift is sent once per player.
  if (std::exchange(mailboxes(me).isBound, true)) return;
  SendMail(me, {"橡木镇邮局", "绑定成功", "账号已经绑定好了，一点心意请收下。", {{Diamonds, 50}}});
}

void AddPiles(Player& me, PKS_ZC_ENTER_WORLD& entry) {
  auto& piles = mailboxes(me).piles;
  // SendTime is stored as text and has to be parsed before its age can be compared.
  std::erase_if(piles, [&](auto& pile) { return IsTooOld(*me.world, base::DateTime::Parse(pile.SendTime)); });
  // No more than fit into the message; the others are sent at a later login.
  constexpr std::ptrdiff_t Most = 100;
  // Taken from the front, where the piles lie that have gone longest without being added to.
  entry.EmailItems.assign(piles.begin(), piles.begin() + std::min(std::ssize(piles), Most));
}

void RemindOfLetters(Player& me) {
  ThrowAwayLetters(me);
  // After the clearing, what is left is unread or still holds something, so it is worth a reminder
  // even if it has been read.
  if (!mailboxes(me).letters.empty()) me.Send(PKS_ZC_EMAIL_REMIND{.IsNew = 1});
}

constexpr int kHealing = 31001, kStrongHealing = 31002, kRefreshment = 31003, kSweepTicket = 50004, kBagTicket = 50010;

void PostWelcome(Player& me) {
  PostLetter(me, {"镇长",
                  "欢迎来到橡木镇",
                  "年轻的冒险者：\n镇子不大，面包很香，麦田里的史莱姆却越来越多了。这里是一点盘缠和药水，路上用得着。有"
                  "空来喷泉边坐坐。",
                  {{Gold, 500}, {kHealing, 5}}});
}

void PostToVeteran(Player& me) {
  // Posted directly and backdated, without the reminder that SendMail would send for each letter.
  PostLetter(me,
             {"面包房的小麦", "新出炉的面包", "这次真的没有烤焦！\n谢谢你帮我找回了擀面杖，下次路过请你吃蜂蜜面包。"},
             0.2);
  PostLetter(me,
             {"冒险者公会",
              "本周的委托报酬",
              "你这周完成的委托都已经核对过了。\n报酬随信附上，下周也拜托你了。",
              {{Experience, 2000}, {Gold, 8000}, {Diamonds, 60}, {kSweepTicket, 5}, {kStrongHealing, 2}}},
             1);
  PostLetter(me,
             {"橡木镇邮局",
              "停驴维护的补偿",
              "前天夜里驿站的驴闹了脾气，耽误了大家的行程。\n非常抱歉，请收下这点补偿。",
              {{Stamina, 20}, {kBagTicket, 1}}},
             2);
  PostLetter(me, {"橡木镇邮局", "微信绑定认证", "绑定之后，镇上有什么新鲜事都能第一时间告诉你，还有一份小礼物。"}, 3);
  PostLetter(me, {"守林人", "雾松林起雾了", "这几天林子里的雾特别大，狼群也走得近了。\n天黑以后别一个人进去。"}, 4);
  PostPile(me, {kRefreshment, 10}, 1, 0.5);
  PostPile(me, {kSweepTicket, 3}, 3, 2);
  PostPile(me, {kHealing, 20}, 4, 5.5);
}

const Answers answers{OpenMailbox, ReadLetter, TakeAttachment, TakePiles, ThankForBinding};
const Additions additions{AddPiles};
const Feature feature{{.created = PostWelcome, .veteran = PostToVeteran, .entersWorld = RemindOfLetters}};

}  // namespace

void SendMailIfAway(Player& to, Letter letter) {
  // For news that a player who is present gets by a message of its own; the letter stands in for
  // it when nobody listens.
  if (!to.HasEars()) SendMail(to, std::move(letter));
}

void SendMail(Player& to, Letter letter) {
  if (to.Wanders()) return;  // the company never reads its mail
  PostLetter(to, std::move(letter));
  to.Send(PKS_ZC_EMAIL_REMIND{.IsNew = 1});
}

void MailItems(Player& to, Amount pile, int reason) {
  // For one of the company no pile is even made, since PostPile runs inside the condition. If the
  // items joined an older pile, the update carries that pile's uid and the new total.
  if (!to.Wanders()) to.Send(PKS_ZC_UPDATE_EMAILITEMS{.InstanceId = to.id, .UpdateList = {PostPile(to, pile, reason)}});
}

}  // namespace practice
