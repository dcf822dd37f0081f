// Founding, joining, leading and leaving a family. The company applies to players' families, and takes players into
// its own.
#include "practice/family.h"
#include "practice/clock.h"

#include "base/format.h"
#include "base/text.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/news.h"

namespace practice {
namespace {

// Families end, but lastId stays, so a new family doesn't get the number of one that is gone.
// FoundTheFirst sets it to one below VeteransFamily, so that its first family gets exactly that
// id.
struct Registry {
  std::map<int, Family> families;
  int lastId = VeteransFamily;
  KEEP(families, lastId)
};
const Kept<Registry> registry("Families");

// SendOut stamps left just for those who go of their own will, so being kicked starts no waiting
// time in Join. LastSeen reads seen, and takes the present while it is unset.
struct Kinship {
  base::DateTime left, seen;  // when it left its last family, and when it left the world
  KEEP(left, seen)
};
const Kept<Kinship> kinship("Kinship");

}  // namespace

std::map<int, Family>& Families(World& world) { return registry(world).families; }

// Looks the id up afresh at each call, so a character without a family, or whose family has ended,
// gives null. The pointer goes into the map and holds until that very family is erased, whatever
// else comes or goes.
Family* FamilyOf(const Player& player) {
  auto& families = Families(*player.world);
  const auto found = families.find(player.character->family);
  return found == families.end() ? nullptr : &found->second;
}

// The column levelN holds the contribution at which a family leaves level N. If level1 were 50 and
// level2 200, a contribution of 50 to 199 would give level 2. The number of rows in FamilyLevel is
// the ceiling, which also keeps the loop from asking for columns beyond it.
int Family::Level(World& world) const {
  const Row& curve = world.tables["exp"][std::string_view("family")];
  const auto last = static_cast<int>(world.tables["FamilyLevel"].rows.size());
  int level = 1;
  while (level < last && contribution >= curve.Int("level" + std::to_string(level))) ++level;
  return level;
}

// The leader isn't stored apart: it is the first member, by uid, with the title Leader. Leadership
// therefore passes by changing titles, and two leaders at once would hide the one with the higher
// uid. 0 means that nobody leads.
int Family::Chief() const {
  for (const auto& [uid, member] : members)
    if (member.title == Leader) return uid;
  return 0;
}

// The strongest come first, and equals stay in the order of their uids. Members whom Somebody
// doesn't find are left out, so the result can be shorter than family.members.
std::vector<Player*> MembersOf(World& world, const Family& family) {
  std::vector<Player*> members;
  for (const auto& [uid, member] : family.members)
    if (Player* one = Somebody(world, uid)) members.push_back(one);
  std::ranges::stable_sort(members, std::greater(), &Player::power);
  return members;
}

// bestBy picks the ranking: contribution for all time, or ofTheWeek. Equal families keep the order
// of their ids. The pointers go into the registry, so they mustn't outlive a family's end.
std::vector<const Family*> FamiliesOfCamp(World& world, int camp, int Family::*bestBy) {
  std::vector<const Family*> families;
  for (const auto& [id, family] : Families(world))
    if (family.camp == camp) families.push_back(&family);
  std::ranges::stable_sort(families, std::greater(), bestBy);
  return families;
}

// The rank is the place of this very object in its camp's ranking, found by address. A family that
// isn't in the registry, such as the empty one of Search and Rank, gets the place after the last.
// Don't pass a copy, or its rank will be wrong in the same way.
PKS_ZC_FAMILY_SIMPLE_INFO Describe(World& world, const Family& family) {
  const auto ranks = FamiliesOfCamp(world, family.camp, &Family::contribution);
  const Player* chief = Somebody(world, family.Chief());
  return {.fid = family.id,
          .familyName = family.name,
          .chiefName = chief ? chief->name : "",
          .chiefJob = chief ? chief->character->job : "",
          .chiefUid = family.Chief(),
          .mamberCount = static_cast<int>(family.members.size()),
          .level = family.Level(world),
          .declaration = family.declaration,
          .rank = static_cast<int>(std::ranges::find(ranks, &family) - ranks.begin()) + 1,
          .contribution = family.contribution,
          .weekContribution = family.ofTheWeek,
          .chiefFaceUrl = ""};
}

std::string LastSeen(World& world, int uid) {
  if (IsOnline(world, uid)) return world.Clock().ToString();
  // The company has no real absence, so one is made up from the uid: from 2.5 to 68.5 hours ago. A
  // uid with remainder 3 gives 2.5 + 33 = 35.5 hours, and keeps that distance as the clock goes
  // on.
  if (uid >= FirstCompanion) return world.Clock().AddHours(-(2.5 + uid % 7 * 11)).ToString();
  const Player* player = Somebody(world, uid);
  return (player && kinship(*player).seen ? kinship(*player).seen : world.Clock()).ToString();
}

// Call it when both halves of the membership agree: members.at throws if the character names a
// family that doesn't list it. The notice for those without a family skips Completed, so nothing
// is added for the family id −1. Officers also learn here whether somebody is waiting.
void TellOfFamily(Player& player) {
  constexpr int NoTitle = 9999;
  if (!player.HasEars()) return;
  const Family* family = FamilyOf(player);
  if (!family) return player.Send(PKS_ZC_FAMILY_NOTIFY{.fild = -1, .title = NoTitle, .level = -1});
  player.Send(Completed(
      player, PKS_ZC_FAMILY_NOTIFY{.fild = family->id,
                                   .title = family->members.at(player.Uid()).title,
                                   .level = family->Level(*player.world),
                                   .hasApplication = family->IsOfficer(player.Uid()) && !family->applicants.empty()}));
}

namespace {

// These go out as the result of the answers, so the numbers are fixed by what the game expects.
// None may be 0, which ObjectionToFounding returns when it has no objection.
enum Refusal {
  JoinedAnother = 37,
  Full = 38,
  BadName = 40,
  NameIsTaken = 42,
  NotAllowed = 43,
  TitleIsTaken = 47,
  LeaderMustStay = 48,
  BadDeclaration = 52,
  NameIsNumber = 61,
  LeftLately = 82
};
constexpr int LongestDeclaration = 25, LongestNotice = 36;

// --- coming and going

bool HasRoom(World& world, const Family& family) {
  // The limit belongs to the present level, so room can appear as contribution grows. A family of
  // exactly MemberCount members is full.
  return std::ssize(family.members) < world.tables["FamilyLevel"][family.Level(world)].Int("MemberCount");
}

void Belong(Player& player, const Family* family) {
  player.character->family = family ? family->id : 0;
  player.character->familyName = family ? family->name : "";
  if (!player.HasEars()) return;
  TellOfFamily(player);
  TellLooks(player);
  ShowAnew(player);
}

}  // namespace

// Doesn't look whether there is room; that is up to the caller. An existing entry of the player is
// overwritten, title and contribution included, which is how a leader can be put in place of a
// plain member.
void TakeIn(Family& family, Player& player, Family::Member as) {
  // Joining withdraws the applications to all families, this one included. Otherwise another
  // family could still accept somebody who already has a home. Whoever loops over applicants while
  // calling this needs a copy.
  for (auto& [id, other] : Families(*player.world)) other.applicants.erase(player.Uid());
  family.members[player.Uid()] = as;
  Belong(player, &family);
}

// The family may be left empty here, and it stays in the registry; Quit removes it. The family
// object itself is still valid for the caller afterwards.
void SendOut(Family& family, Player& player, bool kicked) {
  family.members.erase(player.Uid());
  if (!kicked) kinship(player).left = player.world->Clock();
  // The contribution moves to the other counter before it is cleared. In the reverse order the
  // amount would be read as 0 and lost.
  AddToCounter(player, FrozenContribution, player.Currency(Contribution));
  SetCounter(player, Contribution, 0);
  player.Send(PKS_ZC_QUIT_FAMILY{.result = FamilyDone, .kicked = kicked});
  Belong(player, nullptr);
}

namespace {

void Apply(Family& family, Player& applicant) {
  // Applying again keeps the time of the first application, as try_emplace leaves an existing
  // entry alone.
  family.applicants.try_emplace(applicant.Uid(), applicant.world->Clock());
  for (Player* member : applicant.world->Guests())
    if (family.IsOfficer(member->Uid())) member->Send(PKS_ZC_NEW_FAMILY_APPLICANT{.applyUid = applicant.Uid()});
}

// Those of the company who are of that camp and in no family, the strongest first.
std::vector<Player*> Homeless(World& world, int camp) {
  auto company = Company(world);
  std::erase_if(company, [&](const Player* one) {
    // One without a camp is counted to a camp by its uid: even ones to 1, odd ones to 2. The list
    // is a copy, so striking people from it doesn't touch the company.
    return one->character->family || (one->character->camp ? one->character->camp : 1 + one->Uid() % 2) != camp;
  });
  std::ranges::reverse(company);
  return company;
}

// count is how long the list may get, not how many to add. With two waiting and a count of 3, one
// more comes. Somebody who is already waiting doesn't lengthen the list, so the loop goes on to
// the next.
void AttractApplicants(World& world, Family& family, int count) {
  for (Player* one : Homeless(world, family.camp))
    if (std::ssize(family.applicants) < count) Apply(family, *one);
}

// --- looking

PKS_ZC_FAMILY_MEMBER_INFO DescribeMember(const Family& family, const Player& member) {
  // Throws for somebody who isn't in the family, so Decide describes a newcomer after taking it
  // in.
  const auto& [title, contributed] = family.members.at(member.Uid());
  return {.uid = member.Uid(),
          .name = member.name,
          .job = member.character->job,
          .level = member.level,
          .contributed = contributed,
          .lastLoginTime = LastSeen(*member.world, member.Uid()),
          .isOnline = IsOnline(*member.world, member.Uid()),
          .title = title,
          .faceUrl = ""};
}

void ListMembers(Player& me, const Family& family, int page) {
  World& world = *me.world;
  auto members = MembersOf(world, family);
  // The player's key is 0, that of the others their title, of which Leader is the lowest number
  // and Plain the highest. The sort is stable, so within a title the order by power from MembersOf
  // remains.
  std::ranges::stable_sort(members, {},
                           [&](const Player* one) { return one == &me ? 0 : family.members.at(one->Uid()).title; });
  PKS_ZC_FAMILY_DETAIL_INFO detail{.uid = me.Uid(),
                                   .fid = family.id,
                                   .familyLevel = family.Level(world),
                                   .chiefName = Describe(world, family).chiefName,
                                   .contribution = family.contribution,
                                   .declaration = family.declaration,
                                   .notice = family.notice,
                                   .memberCnt = static_cast<int>(members.size()),
                                   .familyName = family.name};
  // Counts over the whole family, before the page is cut out, so that the number doesn't change
  // from page to page.
  for (const Player* member : members) detail.onlineCnt += IsOnline(world, member->Uid());
  for (const Player* member : PageOf(members, page)) detail.memberList.push_back(DescribeMember(family, *member));
  me.Send(detail);
}

// One request serves two views: a member sees its own family, anybody else the families of its
// camp to apply to, with those marked where an application is waiting.
void Look(Player& me, const PKS_CZ_FAMILY_INFO& m) {
  if (const Family* own = FamilyOf(me)) return ListMembers(me, *own, m.page);
  const auto families = FamiliesOfCamp(*me.world, me.character->camp, &Family::contribution);
  PKS_ZC_FAMILY_LIST list{.uid = me.Uid(), .familyCnt = static_cast<int>(families.size())};
  for (const Family* family : PageOf(families, m.page))
    list.familyList.emplace_back(Describe(*me.world, *family)).applied = family->applicants.contains(me.Uid());
  me.Send(list);
}

const Family* Named(World& world, std::string_view name) {
  for (const auto& [id, family] : Families(world))
    if (family.name == name) return &family;
  return nullptr;
}

void Search(Player& me, const PKS_CZ_SEARCH_FAMILY& m) {
  // If nothing has that exact name, an empty family is described with camp 0, so the game gets an
  // answer of the usual shape.
  const Family nobody, *found = Named(*me.world, m.name);
  me.Send(PKS_ZC_SEARCH_FAMILY{
      .uid = me.Uid(), .camp = found ? found->camp : 0, .info = Describe(*me.world, found ? *found : nobody)});
}

// The requested number holds both camp and period: 1 and 2 rank the camps by all contribution, 3
// and 4 by that of the week. So 4 becomes camp 2 with ofTheWeek.
void Rank(Player& me, const PKS_CZ_FAMILY_RANK& m) {
  const Family nobody, *own = FamilyOf(me);
  constexpr int WeekOfCamp = 2;  // + the camp: the ranking of its week
  const bool week = m.camp > WeekOfCamp;
  PKS_ZC_FAMILY_RANK rank{.uid = me.Uid(), .myFamily = Describe(*me.world, own ? *own : nobody), .type = m.camp};
  for (auto* family : FamiliesOfCamp(*me.world, week ? m.camp - WeekOfCamp : m.camp,
                                     week ? &Family::ofTheWeek : &Family::contribution)) {
    auto& line = rank.list.emplace_back(Describe(*me.world, *family));
    // Describe ranks by all contribution, which can differ from the order of the week, so the
    // place in this list replaces it. The own family's line is copied after that; a family of the
    // other camp keeps the rank from Describe.
    line.rank = rank.list.Count();
    if (family == own) rank.myFamily = line;
  }
  me.Send(rank);
}

// --- without a family

int ObjectionToFounding(Player& me, const PKS_CZ_CREATE_FAMILY& m) {
  // The first objection wins. Names are compared across both camps, because Named goes through all
  // families.
  if (FamilyOf(me)) return JoinedAnother;
  if (!IsFitName(m.name) || base::TextLength(m.name) > 10) return BadName;
  // A name needs at least one character that isn't a digit: 123 is refused, 12a passes.
  if (m.name.find_first_not_of("0123456789") == std::string::npos) return NameIsNumber;
  if (Named(*me.world, m.name)) return NameIsTaken;
  if (base::TextLength(m.declaration) > LongestDeclaration) return BadDeclaration;
  return 0;
}

void Found(Player& me, const PKS_CZ_CREATE_FAMILY& m) {
  World& world = *me.world;
  if (const int objection = ObjectionToFounding(me, m)) return me.Send(PKS_ZC_CREATE_FAMILY{.result = objection});
  // Payment comes after all objections, so a refused name costs nothing, and nothing after it can
  // refuse any more.
  if (!Pay(me, Gold, world.tables["ConstConfig"][1].Int("CreateFamilyCost")))
    return me.Send(PKS_ZC_CREATE_FAMILY{.result = FamilyRefused});
  const int id = ++registry(world).lastId;
  Family& family =
      Families(world)[id] = {.id = id,
                             .camp = me.character->camp,
                             .name = m.name,
                             .declaration = m.declaration.empty() ? "新家刚刚落成，欢迎你来。" : m.declaration,
                             .notice = "族长还没有写公告。"};
  me.Send(PKS_ZC_CREATE_FAMILY{.result = FamilyDone});
  TakeIn(family, me, {.title = Family::Leader});
  ListMembers(me, family, 0);
  TellNews(world, News::FamilyFounded, {me, family.name});
  // The id is captured, not the reference, because the family may have ended by then. The test
  // with contains matters: the brackets alone would create an empty family under that id.
  world.After(4, [&world, id] {
    if (Families(world).contains(id)) AttractApplicants(world, Families(world)[id], 3);
  });
}

// The first of the company's families to which the player has applied accepts it.
void HearBack(Player& me) {
  for (auto& [id, family] : Families(*me.world)) {
    // Families led by a player, or by nobody, are passed over, as uids below FirstCompanion aren't
    // the company's. Players answer through Decide. A family that has filled up since the
    // application is passed over too.
    if (!family.applicants.contains(me.Uid()) || family.Chief() < FirstCompanion || !HasRoom(*me.world, family))
      continue;
    // This clears the player's applications everywhere, so the rest of the loop finds none and a
    // second family can't accept as well.
    TakeIn(family, me);
    SystemLine(me, "你加入了家族「" + family.name + "」。");
    me.After(3, [](Player& me) {
      // By now the player may have left again or come to lead the family itself, so the home is
      // looked up anew.
      if (const Family* home = FamilyOf(me); home && home->Chief() != me.Uid())
        SayTo(me, *Somebody(*me.world, home->Chief()), Channel::Family, "欢迎" + me.name + "！缺什么就开口。");
    });
  }
}

// An fid of 0 applies to every family of the camp that has room. Full is also the answer when the
// id is unknown or belongs to the other camp, since in those cases too nobody was asked. With a
// limit of 24 hours, somebody who left at 10:00 is let through from 10:00 on the next day.
void Join(Player& me, const PKS_CZ_JOIN_FAMILY& m) {
  World& world = *me.world;
  if (FamilyOf(me)) return me.Send(PKS_ZC_JOIN_FAMILY{.result = JoinedAnother});
  if (world.Clock() < kinship(me).left.AddHours(world.tables["FamilyConfig"][1].Int("LeaveFamilyTimeLimit")))
    return me.Send(PKS_ZC_JOIN_FAMILY{.result = LeftLately});
  base::List<int> asked;
  for (auto& [id, family] : Families(world))
    if ((m.fid == 0 || m.fid == id) && family.camp == me.character->camp && HasRoom(world, family)) {
      Apply(family, me);
      asked.push_back(id);
    }
  me.Send(PKS_ZC_JOIN_FAMILY{.result = asked.empty() ? int{Full} : int{FamilyDone}, .list = asked});
  me.After(5, HearBack);
}

// --- in one

void ListApplicants(Player& me, const PKS_CZ_FAMILY_APPLY_LIST& m) {
  // Applicants who can't be found are dropped before counting, so applyCount agrees with the
  // pages.
  std::vector<PKS_ZC_FAMILY_APPLICATION_INFO> all;
  if (const Family* family = FamilyOf(me))
    for (const auto& [uid, since] : family->applicants)
      if (const Player* one = Somebody(*me.world, uid))
        all.push_back({uid, one->name, one->character->job, one->power, one->level, since.ToString(), ""});
  const auto page = PageOf(all, m.page);
  me.Send(PKS_ZC_FAMILY_APPLY_LIST{
      .uid = me.Uid(), .applyCount = static_cast<int>(all.size()), .list = {page.begin(), page.end()}});
}

void Decide(Player& me, const PKS_CZ_FAMILY_APPLICATION_AGREE& m) {
  Family* family = FamilyOf(me);
  if (!family || !family->IsOfficer(me.Uid())) return me.Send(PKS_ZC_FAMILY_APPLICATION_AGREE{.result = NotAllowed});
  // The applicant may have been taken in elsewhere since the list was shown. Naming it in
  // removeApplyList lets the game strike it out.
  if (m.applyUid && !family->applicants.contains(m.applyUid))
    return me.Send(PKS_ZC_FAMILY_APPLICATION_AGREE{.result = JoinedAnother, .removeApplyList = {m.applyUid}});
  PKS_ZC_FAMILY_APPLICATION_AGREE answer{.result = FamilyDone, .uid = me.Uid()};
  // An applyUid of 0 decides about all. The loop runs over a copy, because both TakeIn and the
  // erase below change the real list.
  for (const auto& [uid, since] : std::map(family->applicants)) {
    if (m.applyUid && uid != m.applyUid) continue;
    if (Player* one = Somebody(*me.world, uid); one && m.agree) {
      // With room for two and five waiting, two join, the third ends the loop, and three stay on
      // the list. The answer is then still FamilyDone; Full is kept for when not one could be
      // handled.
      if (!HasRoom(*me.world, *family)) {
        if (answer.removeApplyList.empty()) answer.result = Full;
        break;
      }
      TakeIn(*family, *one);
      SendMailIfAway(*one,
                     {family->name, "欢迎加入", base::Format("{0}同意了你的申请，你已经是家族的一员。", me.name)});
      answer.newMemberList.push_back(DescribeMember(*family, *one));
    }
    // For one just taken in this does nothing, as TakeIn has done it. It is needed for the refused
    // and for those who can't be found.
    family->applicants.erase(uid);
    answer.removeApplyList.push_back(uid);
  }
  me.Send(answer);
}

// The member with that uid, if the player leads its family; else null.
Player* Subordinate(Player& me, int uid) {
  const Family* family = FamilyOf(me);
  const bool leads = family && family->Chief() == me.Uid();
  // The player itself is excluded, so a leader can neither depose nor kick itself and leave the
  // family without one.
  return leads && uid != me.Uid() && family->members.contains(uid) ? Somebody(*me.world, uid) : nullptr;
}

void Appoint(Player& me, const PKS_CZ_ASSIGN_FAMILY_TITLE& m) {
  Player* member = Subordinate(me, m.memberUid);
  if (!member || m.title < Family::Leader || m.title > Family::Plain)
    return me.Send(PKS_ZC_ASSIGN_FAMILY_TITLE{.result = NotAllowed});
  auto& members = FamilyOf(me)->members;
  // The member in question is counted too, if it already has that title. There is room for two
  // deputies and six of the elite; Plain has no limit.
  const auto holders = std::ranges::count_if(members, [&](auto& one) { return one.second.title == m.title; });
  if ((m.title == Family::Deputy && holders >= 2) || (m.title == Family::Elite && holders >= 6))
    return me.Send(PKS_ZC_ASSIGN_FAMILY_TITLE{.result = TitleIsTaken});
  members[m.memberUid].title = m.title;
  // Handing over leadership makes the old leader plain in the same step, so that Chief has one to
  // find. Both are told, as the titles of both have changed.
  if (m.title == Family::Leader) members[me.Uid()].title = Family::Plain;
  me.Send(PKS_ZC_ASSIGN_FAMILY_TITLE{FamilyDone, m.memberUid, m.title, members[me.Uid()].title});
  TellOfFamily(*member);
  if (m.title == Family::Leader) TellOfFamily(me);
}

void Kick(Player& me, const PKS_CZ_KICK_FAMILY_MEMBER& m) {
  Player* member = Subordinate(me, m.memberUid);
  if (member) {
    Family& family = *FamilyOf(me);
    SendOut(family, *member, true);
    SendMailIfAway(*member,
                   {family.name, "离开家族", base::Format("{0}把你请出了家族「{1}」。", me.name, family.name)});
  }
  me.Send(PKS_ZC_KICK_FAMILY_MEMBER{.result = member ? int{FamilyDone} : int{NotAllowed}, .memberUid = m.memberUid});
}

// A family ends when its last member leaves.
void Quit(Player& me, const PKS_CZ_QUIT_FAMILY&) {
  Family* family = FamilyOf(me);
  if (!family) return me.Send(PKS_ZC_QUIT_FAMILY{.result = NotInAFamily});
  // A leader must appoint another before going, unless it is the last member.
  if (family->Chief() == me.Uid() && family->members.size() > 1)
    return me.Send(PKS_ZC_QUIT_FAMILY{.result = LeaderMustStay});
  // It is said while the player still belongs to the family; SendOut cuts that tie.
  Say(me, Channel::Family, me.name + " 离开了家族");  // its game sends this, too, but too late for the others
  SendOut(*family, me, false);
  // The id is copied first, because the family it is read from is destroyed by the erase.
  if (const int id = family->id; family->members.empty()) Families(*me.world).erase(id);
}

void Edit(Player& me, const PKS_CZ_FAMILY_CONTENT_EDIT& m) {
  Family* family = FamilyOf(me);
  enum { Declaration = 1, Notice };
  const bool declares = m.type == Declaration;
  // The test for a family stands first, so the ones after it may use the pointer. An unknown type
  // is refused, an empty text is accepted.
  const bool allowed = family && family->Chief() == me.Uid() && (declares || m.type == Notice) &&
                       base::TextLength(m.content) <= (declares ? LongestDeclaration : LongestNotice);
  if (allowed) (declares ? family->declaration : family->notice) = m.content;
  me.Send(PKS_ZC_FAMILY_CONTENT_EDIT{allowed ? int{FamilyDone} : int{NotAllowed}, m.type, m.content});
}

void CallForHelp(Player& me, const PKS_CZ_HELP_FAMILY_MEMBER&) {  // the call itself goes through the chat
  me.Send(PKS_ZC_HELP_FAMILY_MEMBER{.result = FamilyOf(me) ? FamilyDone : NotInAFamily});
}

// Whatever contribution a member earns, the family earns too.
void CountContribution(Player& me, const Deed& deed) {
  Family* family = FamilyOf(me);
  if (!family || deed.what != "GAIN" || deed.id != Contribution) return;
  // The level follows from the contribution, so it is taken before and compared after. The members
  // are told just when it has changed, not at every gain.
  const int level = family->Level(*me.world);
  family->members[me.Uid()].contributed += deed.count;
  family->contribution += deed.count;
  family->ofTheWeek += deed.count;
  if (family->Level(*me.world) == level) return;
  for (Player* member : me.world->Guests())
    if (FamilyOf(*member) == family) TellOfFamily(*member);
}

// --- the world's own

void FoundTheFirst(World& world) {
  static constexpr struct {
    int camp, members, contribution, ofTheWeek;
    const char *name, *declaration;
  } First[] = {{1, 14, 23600, 5200, "橡木小酒馆", "有酒有歌，炉火不灭，总有人等你回家。"},
               {1, 5, 66400, 4100, "北境守夜人", "长夜将至，我们站在最前面。"},
               {1, 4, 14800, 2300, "麦田圆舞曲", "不赶进度，只看风景。"},
               {1, 3, 3900, 900, "早睡联盟", "十点下线，雷打不动。"},
               {2, 10, 71200, 4800, "星辉议会", "跟着星星走，不会迷路。"},
               {2, 7, 41500, 3600, "晨曦旅团", "天亮就出发。"},
               {2, 5, 12100, 1900, "猫耳茶话会", "带上点心，随时欢迎。"},
               {2, 4, 5200, 700, "雾松林邻居", "远亲不如近邻。"}};
  registry(world).lastId = VeteransFamily - 1;
  for (const auto& first : First) {
    const int id = ++registry(world).lastId;
    Family& family = Families(world)[id] = {id,
                                            first.camp,
                                            first.name,
                                            first.declaration,
                                            "今晚八点打秘境，记得先祈福。周六家族战，别迟到！",
                                            first.contribution,
                                            first.ofTheWeek};
    // Asked anew for each family: those taken in by an earlier one now have a home and don't turn
    // up twice.
    const auto free = Homeless(world, first.camp);
    const int count = std::min<int>(first.members, std::ssize(free));
    // The steps are spread over the whole list: with 40 free and 5 wanted, it takes numbers 0, 8,
    // 16, 24 and 32. Contributions fall evenly: of 66400 the leader of five has 66400 × 5 / 35 =
    // 9485 and the last 1897. Together they stay below half of the family's sum. If nobody is
    // free, the loop and its divisions don't run.
    for (int i = 0; i < count; ++i) {
      const int title = i == 0 ? Family::Leader : i < 2 ? Family::Deputy : i < 5 ? Family::Elite : Family::Plain;
      // Each family has its share of the strong and of the young.
      TakeIn(family, *free[i * std::ssize(free) / count],
             {title, first.contribution * (count - i) / (count * (count + 2))});
    }
  }
}

void Started(World& world) {
  if (Families(world).empty()) FoundTheFirst(world);
  for (auto& [id, family] : Families(world)) {
    // Members who no longer exist go first, since the one who led may be among them. Then the
    // member with the lowest uid takes over.
    std::erase_if(family.members, [&](auto& member) { return !Somebody(world, member.first); });
    if (!family.members.empty() && !family.Chief()) family.members.begin()->second.title = Family::Leader;
    for (Player* member : MembersOf(world, family)) Belong(*member, &family);  // the company is new at each start
  }
}

void LeadTheTavern(Player& me) {
  if (!Families(*me.world).contains(VeteransFamily)) return;
  Family& family = Families(*me.world)[VeteransFamily];
  me.character->camp = family.camp;
  // The old leader steps down before the new one comes, so there aren't two at once. The test
  // keeps an entry for uid 0 from being created.
  if (family.Chief()) family.members[family.Chief()].title = Family::Elite;
  TakeIn(family, me, {.title = Family::Leader, .contributed = 6400});
  SetCounter(me, Contribution, 3200);
  AttractApplicants(*me.world, family, 3);
}

void NewDay(Player& me) {
  if (Family* family = FamilyOf(me); family && family->Chief() == me.Uid()) AttractApplicants(*me.world, *family, 2);
}

void EntersWorld(Player& me) {
  KeepInThePast(*me.world, kinship(me).left);
  TellOfFamily(me);
  // Applications are kept by the families, so they outlast a player's absence. Asking again here
  // gives an answer to those who left before it came.
  me.After(5, HearBack);
}

const Answers answers{Look, Search, Rank, Found, Join, ListApplicants, Decide, Appoint, Kick, Quit, Edit, CallForHelp};
const Feature feature{{.started = Started,
                       .veteran = LeadTheTavern,
                       .newDay = NewDay,
                       .deed = CountContribution,
                       .entersWorld = EntersWorld,
                       .leavesWorld = [](Player& me) { kinship(me).seen = me.world->Clock(); }}};

}  // namespace
}  // namespace practice
