// Marriages: the engagement at the priest's, the proposal, and what belongs to a couple afterwards.
#include "base/format.h"
#include "base/text.h"
#include "net/messages/wedding.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/friends.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/news.h"
#include "practice/teams.h"
#include "practice/weddings.h"

namespace practice {
namespace {

// One book for the whole world. A marriage is an entry here and nothing else: the players hold no
// link to each other, so all lookups go through MarriageOf.
struct WeddingBook {
  std::vector<Marriage> marriages;
  // The last number given out; the first couple gets 501. A value that still equals this default
  // tells MarryTheCompany that nobody has been married yet.
  int issued = 500;  // certificates
  KEEP(marriages, issued)
};
const Kept<WeddingBook> weddingBooks("Marriages");

// Kept with the one who is asked, not with the suitor. There is room for one proposal, so a later
// one replaces an earlier one that is still unanswered.
struct Courtship {
  int suitor = 0;    // who waits for this player's answer …
  std::string time;  // … about that slot
  // Each of the two has a flag of its own, cleared on a new day.
  bool giftTaken = false;
  KEEP(suitor, time, giftTaken)
};
const Kept<Courtship> courtships("Courtship");

using Failure = PKS_ZC_LOVER_FAIL::FAILCODE;

const Row& WeddingRules(World& world) { return world.tables["WeddingConfig"][1]; }
Amounts WeddingCell(Player& me, const char* column) { return Roll(me, WeddingRules(*me.world).Text(column)); }
bool IsBride(const Player& one) { return one.Job().Text("Gender") == "f"; }

Player* SpouseOf(Player& me) {
  const Marriage* marriage = MarriageOf(*me.world, me.Uid());
  // Null means either unmarried or that Somebody doesn't find the other one, so a player can have
  // a marriage and still get null here.
  return marriage ? Somebody(*me.world, marriage->groom == me.Uid() ? marriage->bride : marriage->groom) : nullptr;
}

void TellOfSpouse(Player& me) {
  Player* spouse = SpouseOf(me);
  if (!spouse) return me.Send(PKS_ZC_LOVER_CHAR_INFO{.uid = me.Uid(), .charName = "", .jobId = "", .faceUrl = ""});
  // Filled by position, so the order of these values has to follow the fields of the message.
  me.Send(PKS_ZC_LOVER_CHAR_INFO{me.Uid(), spouse->Uid(), spouse->name, spouse->character->job, spouse->level,
                                 IsOnline(*me.world, spouse->Uid()), Describe(*spouse).faceUrl});
}

std::string SpokenTime(const std::string& slot) {
  // "2020.5.20:1" becomes the day and the number of the slot on it. A text without a colon makes
  // at(1) throw, so this is meant for names made by SlotsFrom.
  const auto parts = base::Split(slot, ":");
  return base::Format("{0} 第 {1} 场", parts.at(0), parts.at(1));
}

// --- the engagement

Player* TeamPartner(Player& me) {
  const auto team = Teammates(me);
  // The comparison serves as an index: if the first member is the player itself, it is 1 and picks
  // the other one, else 0. A team of any other size gives no partner.
  return team.size() != 2 ? nullptr : team[team[0]->Uid() == me.Uid()];
}

// Why the two can't marry; empty if they can. The suitor must have the items that it takes.
std::optional<Failure> Impediment(Player& suitor, Player* beloved) {
  constexpr int WeddingLimit = 154;
  World& world = *suitor.world;
  // Has to come first, since the checks below use beloved. A team of more than two is told apart
  // from having no partner at all.
  if (!beloved) return Teammates(suitor).size() > 2 ? Failure::WRONGMENBERCOUT : Failure::NOTATEAM;
  if (MarriageOf(world, suitor.Uid()) || MarriageOf(world, beloved->Uid())) return Failure::ONEMARRIED;
  // Two of the same kind are refused unless GayAllow is set in the table.
  const bool alike = IsBride(suitor) == IsBride(*beloved) && !WeddingRules(world).Int("GayAllow");
  // The lower level of the two counts, so both must have reached the limit.
  if (alike || std::min(suitor.level, beloved->level) < world.tables["Limit"][WeddingLimit].Int("level"))
    return Failure::NOTMEETLOVERCONDITION;
  // Only the suitor's bag is looked at, as it alone pays in AnswerSuitor.
  if (Lacking(suitor, WeddingCell(suitor, "MaterialRequire"))) return Failure::MATERIALNOTENOUGH;
  return {};
}
void TellFailure(Player& me, Failure why) { me.Send(PKS_ZC_LOVER_FAIL{.uid = me.Uid(), .FailCode = why}); }

void Engage(Player& me, const PKS_CZ_LOVER_GET_ENGAGEMENT& m) {
  using Reply = PKS_ZC_LOVER_GET_ENGAGEMENT;
  // Worked out anew at both steps, since the team or the bag may have changed on the way to the
  // priest. The first step tells the reason for a refusal, the second just that it failed.
  const auto impediment = Impediment(me, TeamPartner(me));
  enum { LeadToPriest, AtPriest };
  if (m.type == AtPriest)
    me.Send(Reply{.uid = me.Uid(), .Result = impediment ? Reply::RESULT::FAIL : Reply::RESULT::SUCCESS});
  else if (impediment) TellFailure(me, *impediment);
  else me.Send(PKS_ZC_LOVER_GOTO_PRIEST{});
}

std::vector<std::string> FreeTimes(World& world) {
  std::vector<std::string> times;
  // Takes the first three slots of the next 30 days that haven't begun and that no marriage holds.
  // A slot belongs to one couple, and the two are compared by the slot's name.
  for (const Slot& slot : SlotsFrom(world, world.Clock(), 30))
    if (times.size() < 3 && slot.start > world.Clock() &&
        !std::ranges::count(Marriages(world), slot.time, &Marriage::time))
      times.push_back(slot.time);
  return times;
}
// Free means being among the three times on offer. A later slot is refused even if nobody has it.
bool IsFreeTime(World& world, const std::string& time) { return std::ranges::count(FreeTimes(world), time); }

void OfferTimes(Player& me, const PKS_CZ_LOVER_GET_WEDDINGTIMES&) {
  me.Send(PKS_ZC_LOVER_GET_WEDDINGTIMES{.weddingTimes = base::Join(FreeTimes(*me.world), "|")});
}
void CheckTime(Player& me, const PKS_CZ_LOVER_CHOOSE_WEDDINGTIME& m) {
  using Result = PKS_ZC_LOVER_CHOOSE_WEDDINGTIME::RESULT;
  me.Send(
      PKS_ZC_LOVER_CHOOSE_WEDDINGTIME{.Result = IsFreeTime(*me.world, m.weddingTime) ? Result::SUCCESS : Result::FAIL});
}

void AskForHand(Player& me, const PKS_CZ_LOVER_GET_MARRIED_REQUSET& m) {
  Player* beloved = TeamPartner(me);
  if (const auto impediment = Impediment(me, beloved)) return TellFailure(me, *impediment);
  // The time goes along as it came; whether it is free is decided when the answer arrives.
  Propose(me, *beloved, m.weddingTime);
}

void Wed(Player& one, Player& other, const std::string& time, int happiness) {
  WeddingBook& book = weddingBooks(*one.world);
  // Puts the bride second, whoever proposed. If both are of the same kind, two brides leave the
  // suitor as bride, and two grooms leave the suitor as groom.
  const bool swapped = IsBride(one);
  book.marriages.push_back(
      {(swapped ? other : one).Uid(), (swapped ? one : other).Uid(), ++book.issued, happiness, time});
}

void AnswerSuitor(Player& me, const PKS_CZ_LOVER_GET_MARRIED_ANSWER& m) {
  using Result = PKS_ZC_LOVER_GET_MARRIED_ANSWER::RESULT;
  World& world = *me.world;
  const std::string time = courtships(me).time;
  // Clears the suitor while reading it, so a proposal can be answered once. The time was copied
  // above because it is still needed for the messages.
  Player* suitor = Somebody(world, std::exchange(courtships(me).suitor, 0));
  if (!suitor && MarriageOf(world, me.Uid())) return TellOfSpouse(me);  // it agreed before a lost line, and repeats it
  if (!suitor) return TellFailure(me, Failure::TIMEOUT);
  if (m.Answer == PKS_CZ_LOVER_GET_MARRIED_ANSWER::ANSWER::REFUSE) {
    suitor->Send(PKS_ZC_LOVER_GET_MARRIED_ANSWER{Result::REFUSE, me.name, time});
    return SendMailIfAway(*suitor, {Registrar, "求婚被婉拒", base::Format("{0}婉拒了你的求婚。", me.name)});
  }
  // All is checked again, as time has passed since the proposal: the slot may be taken, the team
  // dissolved or one of them married. A slot that is gone counts as TIMEOUT.
  const auto impediment = IsFreeTime(world, time) ? Impediment(*suitor, &me) : Failure::TIMEOUT;
  // Pay comes last, so the suitor loses nothing if something stands in the way. If only the
  // payment fails, there is no impediment to name and both are told FAIL.
  if (impediment || !Pay(*suitor, WeddingCell(*suitor, "MaterialRequire"))) {
    for (Player* one : {suitor, &me}) TellFailure(*one, impediment.value_or(Failure::FAIL));
    return;
  }
  Wed(*suitor, me, time, 100);
  TellNews(world, News::Married, {*suitor, me.name});
  if (!AreFriends(*suitor, me.Uid())) Befriend(*suitor, me);
  suitor->Send(PKS_ZC_LOVER_GET_MARRIED_ANSWER{Result::AGREE, me.name, time});
  SendMailIfAway(*suitor,
                 {Registrar, "求婚成功", base::Format("{0}答应了你的求婚！婚礼定在 {1}。", me.name, SpokenTime(time))});
  // After Wed, because TellOfSpouse reads the book and would otherwise report that there is no
  // spouse.
  for (Player* one : {suitor, &me}) TellOfSpouse(*one);
}

// --- the couple

void ShowCertificate(Player& me, const PKS_CZ_LOVER_GET_LOVER_CARDINFO&) {
  const Marriage* marriage = MarriageOf(*me.world, me.Uid());
  Player* spouse = SpouseOf(me);
  // SpouseOf finds somebody only through a marriage, so once this test is passed, marriage isn't
  // null either.
  if (!spouse)
    return me.Send(PKS_ZC_LOVER_GET_LOVER_CARDINFO{
        .weddingTime = "", .loverCardId = "", .jobID = "", .loverName = "", .faceUrl = ""});
  me.Send(PKS_ZC_LOVER_GET_LOVER_CARDINFO{.weddingTime = marriage->time,
                                          .loverCardId = base::Format("第 {0} 号", marriage->number),
                                          .happinessValue = marriage->happiness,
                                          .jobID = spouse->character->job,
                                          .isGiftBagAlreadyOpen = courtships(me).giftTaken,
                                          .loverName = spouse->name,
                                          .canInvitation = !marriage->invited,
                                          .faceUrl = Describe(*spouse).faceUrl});
}

void GiveDailyGift(Player& me, const PKS_CZ_LOVER_GET_GIFTBAG&) {
  using Result = PKS_ZC_LOVER_GET_GIFTBAG::Result;
  Marriage* marriage = MarriageOf(*me.world, me.Uid());
  // The marriage is tested first, so an unmarried player doesn't use up its gift for the day.
  if (!marriage || std::exchange(courtships(me).giftTaken, true))
    return me.Send(PKS_ZC_LOVER_GET_GIFTBAG{Result::FAIL});
  // Both can take a gift on the same day, which adds 20 to the couple's happiness.
  marriage->happiness += 10;
  Give(me, {{LoverCheck, 2}, {Gold, 5200}});
  // Sent after the changes, so it already shows the new happiness and the gift as taken.
  ShowCertificate(me, {});
  me.Send(PKS_ZC_LOVER_GET_GIFTBAG{Result::SUCCESS});
}

bool IsStillToCome(World& world, const std::string& wedding) {
  // True until the end of the slot, so also while the wedding is going on. Slots are listed from
  // today, so a wedding of an earlier day isn't found and counts as over.
  return std::ranges::any_of(SlotsFrom(world, world.Clock(), 30),
                             [&](const Slot& slot) { return slot.time == wedding && slot.end > world.Clock(); });
}

void CancelWedding(Player& me, const Marriage& marriage) {
  // Guests of a wedding that is over need no notice.
  if (!IsStillToCome(*me.world, marriage.time)) return;
  // These are the players that SendInvitations wrote to. The letter names the spouse through
  // SpouseOf, so this has to run while the marriage is in the book and the spouse can be found.
  for (const int uid : marriage.guests)
    if (Player* guest = Somebody(*me.world, uid))
      SendMail(*guest, {me.name, "婚礼取消",
                        base::Format("我和{0}原定 {1} 的婚礼取消了，不用来了。", SpouseOf(me)->name,
                                     SpokenTime(marriage.time))});
}

void Divorce(Player& me, const PKS_CZ_LOVER_DIVORCE&) {
  const Marriage* marriage = MarriageOf(*me.world, me.Uid());
  enum { Refused, Divorced };
  // Whoever isn't married is refused before Pay and so isn't charged.
  if (!marriage || !Pay(me, WeddingCell(me, "DivorceCost"))) return me.Send(PKS_ZC_LOVER_DIVORCE{.Result = Refused});
  // Fetched before the marriage is erased, since SpouseOf finds nobody afterwards.
  Player* spouse = SpouseOf(me);
  if (spouse) CancelWedding(me, *marriage);
  // The number is copied into the lambda because erasing moves the entries that marriage points
  // into. The pointer must not be used after this.
  std::erase_if(Marriages(*me.world),
                [number = marriage->number](const Marriage& one) { return one.number == number; });
  me.Send(PKS_ZC_LOVER_DIVORCE{.Result = Divorced});
  TellOfSpouse(me);
  if (!spouse) return;
  TellOfSpouse(*spouse);
  ShowCertificate(*spouse, {});
  SendMail(*spouse, {Registrar, "姻缘已解除", base::Format("{0}解除了你们的姻缘，结缘之证不再有效。", me.name)});
}

// The numbers are sent to the game as the result, so they can't be renumbered freely.
enum Announced { NotPaid = 0, WasAnnounced = 1, NoWedding = 79, WeddingIsOver = 80 };

Announced PayToAnnounce(Player& me, const char* price) {
  World& world = *me.world;
  // Both checks come before Pay, so a player without a wedding ahead isn't charged. They also
  // ensure that a marriage exists whenever WasAnnounced is returned, and the callers use it
  // without a test.
  if (!SpouseOf(me)) return NoWedding;
  if (!IsStillToCome(world, MarriageOf(world, me.Uid())->time)) return WeddingIsOver;
  return Pay(me, WeddingCell(me, price)) ? WasAnnounced : NotPaid;
}

void BlowTrumpet(Player& me, const PKS_CZ_LOVER_USE_WEDDINGSPEAKER&) {
  const Announced result = PayToAnnounce(me, "WeddingSpeakerCost");
  me.Send(PKS_ZC_LOVER_USE_WEDDINGSPEAKER{.result = result});
  if (result == WasAnnounced) TellNews(*me.world, News::WeddingIsBooked, {me, MarriageOf(*me.world, me.Uid())->time});
}

// Friends who play get a letter; one of the company answers at once.
void SendInvitations(Player& me, const PKS_CZ_LOVER_SEND_WEDDINGINVITATION&) {
  const Announced result = PayToAnnounce(me, "WeddingInvitationCost");
  me.Send(PKS_ZC_LOVER_SEND_WEDDINGINVITATION{.result = result});
  if (result != WasAnnounced) return;
  Marriage& marriage = *MarriageOf(*me.world, me.Uid());
  // ShowCertificate then reports that no more invitations can be sent.
  marriage.invited = true;
  bool answered = false;
  for (Player* one : Everybody(*me.world)) {
    if (!AreFriends(me, one->Uid()) || one->Uid() == SpouseOf(me)->Uid()) continue;
    if (!one->Wanders()) {
      // Remembered so that CancelWedding can write to the same players; inviting one twice leaves
      // a single entry.
      marriage.guests.insert(one->Uid());
      SendMail(*one, {.from = me.name,
                      .title = "婚礼请柬",
                      .body = base::Format("我和{0}的婚礼定在 {1}，等你来。", SpouseOf(me)->name,
                                           SpokenTime(marriage.time))});
    } else if (IsOnline(*me.world, one->Uid()) && !std::exchange(answered, true)) {
      // One friend of the company answers for all. Being online is tested before the flag is set,
      // so one who is away doesn't use up the answer.
      SayTo(me, *one, Channel::Personal, "请柬收到啦，我一定到！");
    }
  }
}

void RankCouples(Player& me, const PKS_CZ_LOVER_SHOW_RANK&) {
  // A copy, so that sorting leaves the order of the book alone.
  auto couples = Marriages(*me.world);
  // The happiest come first; couples with equal happiness stay in the order in which they married.
  std::ranges::stable_sort(couples, std::greater(), &Marriage::happiness);
  PKS_ZC_LOVER_SHOW_RANK ranks;
  for (const Marriage& couple : couples) {
    Player *groom = Somebody(*me.world, couple.groom), *bride = Somebody(*me.world, couple.bride);
    // A couple is left out if one of the two can't be found. Ranks are counted from the list
    // itself, so this leaves no gap.
    if (!groom || !bride) continue;
    // The rank is the length of the list before this couple is added, plus one: the first gets 1.
    ranks.rank_info_list.push_back({couple.groom, couple.bride, groom->name, bride->name, groom->character->camp,
                                    bride->character->camp, groom->level, bride->level, groom->character->job,
                                    bride->character->job, couple.happiness, ranks.rank_info_list.Count() + 1,
                                    Describe(*groom).faceUrl, Describe(*bride).faceUrl});
    // Read after the push, when back() is the player's own couple.
    if (couple.groom == me.Uid() || couple.bride == me.Uid()) ranks.myRankInfo = ranks.rank_info_list.back();
  }
  me.Send(ranks);
}

// The younger ones of the company have married each other long ago; the others are still single.
void MarryTheCompany(World& world) {
  constexpr int Couples = 8;
  // The number changes with the first wedding and is kept, so the company isn't married a second
  // time when the world starts again.
  if (weddingBooks(world).issued != WeddingBook().issued) return;
  std::vector<Player*> men, women;
  for (Player* one : Company(world)) (IsBride(*one) ? women : men).push_back(one);
  // Pairs are formed in order, as many as the smaller group allows and at most 8. Happiness grows
  // with the square of i: 260, 297, 408 and so on up to 260 + 49 * 37 = 2073.
  for (int i = 0; i < Couples && i < std::min(std::ssize(men), std::ssize(women)); ++i)
    Wed(*men[i], *women[i], "2020.5.20:1", 260 + i * i * 37);
}

void GreetTheMarried(Player& me) {
  Player* spouse = SpouseOf(me);
  if (!spouse) return;
  TellOfSpouse(me);
  // The spouse gets the message as well, because it says whether the other one is online.
  TellOfSpouse(*spouse);
}
void PartForToday(Player& me) {
  // The uid is captured instead of the pointer, and the spouse is looked up when the call runs, as
  // it may no longer be there by then.
  if (const Player* spouse = SpouseOf(me))
    me.world->After(0, [&world = *me.world, uid = spouse->Uid()] {  // by then it has left
      if (Player* spouse = Somebody(world, uid)) TellOfSpouse(*spouse);
    });
}

const Answers answers{Engage,        OfferTimes, CheckTime,   AskForHand,      AnswerSuitor, ShowCertificate,
                      GiveDailyGift, Divorce,    BlowTrumpet, SendInvitations, RankCouples};
const Feature feature{{.started = MarryTheCompany,
                       .veteran = [](Player& me) { Give(me, WeddingCell(me, "MaterialRequire")); },
                       .newDay = [](Player& me) { courtships(me).giftTaken = false; },
                       .entersWorld = GreetTheMarried,
                       .leavesWorld = PartForToday}};

}  // namespace

// The kept list itself, not a copy: changes made through it change the book.
std::vector<Marriage>& Marriages(World& world) { return weddingBooks(world).marriages; }

// Points into the list, so the result is good until a marriage is added or erased. Look it up
// again after Wed or Divorce.
Marriage* MarriageOf(World& world, int uid) {
  for (Marriage& marriage : Marriages(world))
    if (marriage.groom == uid || marriage.bride == uid) return &marriage;
  return nullptr;
}

std::vector<Slot> SlotsFrom(World& world, base::DateTime day, int days) {
  std::vector<Slot> slots;
  // Begins at midnight of the first day, so slots that are already over today are included; the
  // callers compare start or end with the clock. With 0 days or fewer the list is empty.
  for (day = day.Date(); days-- > 0; day = day.AddDays(1))
    for (const Row& row : world.tables["WeddingTimeConfig"].rows) {
      const base::DateTime start = day + base::TimeSpan::Parse(row.Text("startTime"));
      // The name is the date and the id of the row, such as "2020.5.20:1". Marriages store this
      // text and are matched by it, so its format must not change while there are kept ones.
      slots.push_back({day.ToString("yyyy.M.d:") + std::to_string(row.Id()), start,
                       start.AddMinutes(row.Int("waitTime")), day + base::TimeSpan::Parse(row.Text("endTime"))});
    }
  return slots;
}

void Propose(Player& suitor, Player& beloved, const std::string& time) {
  // Noted before the message goes out, since AnswerSuitor takes suitor and time from here and not
  // from the reply.
  courtships(beloved).suitor = suitor.Uid();
  courtships(beloved).time = time;
  beloved.Send(PKS_ZC_LOVER_GET_MARRIED_REQUSET{PKS_ZC_LOVER_GET_MARRIED_REQUSET::RESULT::SUCCESS, suitor.name, time});
  // One of the company replies by itself after a moment, through the same AnswerSuitor as a
  // player, so the same checks and payment apply. It is found again by its uid when the time
  // comes.
  if (beloved.Wanders())
    suitor.AfterAMoment([uid = beloved.Uid()](Player& suitor) { AnswerSuitor(*Somebody(*suitor.world, uid), {}); });
}

}  // namespace practice
