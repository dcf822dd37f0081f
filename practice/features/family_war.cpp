// The week of the families' war: drawing the bracket, choosing fighters, and the rewards. Battles that no player
// enters are decided on paper.
#include "practice/family_war.h"

#include "base/text.h"
#include "net/messages/family_war.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/news.h"

namespace practice {
namespace {

// Runs the families' war as a weekly cycle over one kept bracket. Step calls Advance, which
// settles matches that are over, draws the new bracket when the selection has ended, and settles
// again; Attend then resets each player's reward counters and calls fighters to their battle.
// Results arrive through EndMatch, from a played battle or from DecideOnPaper, and the final takes
// its sides from the winners of the semi-finals. Advance has to run before the bracket is read,
// since slots is empty until the first draw.
const Kept<FamilyWar> wars("FamilyWar");

struct WarService {
  base::DateTime week;    // the week of its two counters of rewards
  base::DateTime called;  // when it was last called to a battle
  KEEP(week, called)
};
const Kept<WarService> services("WarService");

const Row& WarConfig(World& world) { return world.tables["FamilyConfig"][1]; }
// Goes back as many days as the weekday's number, so day 3 goes back three days and day 0 stays.
base::DateTime SundayOf(World& world) { return world.Clock().Date().AddDays(-world.Clock().DayOfWeek()); }

// The chosen fighters, or else the strongest members.
std::vector<Player*> FightersOf(World& world, const Family& family) {
  auto members = MembersOf(world, family);
  const auto& chosen = wars(world).fighters[family.id];
  if (!chosen.empty())
    std::erase_if(members, [&](const Player* one) { return !std::ranges::count(chosen, one->Uid()); });
  members.resize(std::min<std::size_t>(members.size(), WarConfig(world).Int("WarLimitCount")));
  return members;
}

}  // namespace

FamilyWar& WarOf(World& world) { return wars(world); }

// A winner of 0 stands for no family. It is stored all the same, so that the match counts as
// decided, but no news is told.
void EndMatch(World& world, int match, int winner) {
  wars(world).winners[match] = winner;
  const News news = match == FamilyWar::Final ? News::FamilyFinalWon : News::FamilySemifinalWon;
  if (Families(world).contains(winner)) TellNews(world, news, {Families(world)[winner].name});
}

// Semi-final 0 takes slots 0 and 1, semi-final 1 takes slots 2 and 3. A final whose semi-final is
// still open has 0 on that side. The slots must have been drawn before a semi-final is asked for.
std::array<int, 2> FamilyWar::Sides(int match) const {
  const auto winner = [&](int semi) { return winners.contains(semi) ? winners.at(semi) : 0; };
  if (match == Final) return {winner(FirstSemi), winner(SecondSemi)};
  return {slots.at(match * 2), slots.at(match * 2 + 1)};
}

// The setting holds days after Sunday and a time of day: "3|20:00:00" is 20:00 on the third day
// after it. The result lies in the current week, whichever week the bracket was drawn for.
base::DateTime WarTime(World& world, std::string_view point) {
  const auto parts = base::Split(WarConfig(world).Text(point), "|");
  return SundayOf(world).AddDays(std::stoi(parts.at(0))) + base::TimeSpan::Parse(parts.at(1));
}
// Builds the name of the setting, such as "FinalsEnd". Both semi-finals read the same settings and
// so share their times.
base::DateTime WarTime(World& world, int match, std::string_view point) {
  return WarTime(world, (match == FamilyWar::Final ? "Finals" : "SemiFinals") + std::string(point));
}

bool IsWarFighter(Player& player, int match) {
  const Family* family = FamilyOf(player);
  if (!family || !std::ranges::count(wars(*player.world).Sides(match), family->id)) return false;
  return std::ranges::count(FightersOf(*player.world, *family), player.Uid(), &Player::Uid);
}

// Each amount becomes one entry with its count written twice: 200 of item 4 and 10 of item 31501
// give "4:1:200:200:10000|31501:1:10:10:10000".
std::string AsRewardText(const Amounts& amounts) {
  std::vector<std::string> entries;
  for (const auto [id, count] : amounts)
    entries.push_back(std::to_string(id) + ":1:" + std::to_string(count) + ":" + std::to_string(count) + ":10000");
  return base::Join(entries, "|");
}

namespace {

// WatchersReward must keep the number of the counter that RewardWatcher uses in the battle's code,
// since Attend clears it here.
constexpr int WatchersReward = 67, WeeksReward = 68;  // counters; 0: not taken

// Null for an id that isn't among the families, which lets callers pass the 0 of an empty slot or
// an undecided side.
const Family* FamilyWithId(World& world, int id) {
  return Families(world).contains(id) ? &Families(world)[id] : nullptr;
}

// --- the week

void Draw(World& world, base::DateTime week) {
  FamilyWar& war = wars(world);
  if (const Family* champion = FamilyWithId(world, war.winners[FamilyWar::Final]))
    war.champions.insert(war.champions.begin(), champion->name);
  war.champions.resize(std::min<std::size_t>(war.champions.size(), 3));
  // Gives 0 when the camp has too few families, which leaves that slot empty.
  const auto best = [&](int camp, std::size_t place) {
    const auto families = FamiliesOfCamp(world, camp, &Family::ofTheWeek);
    return place < families.size() ? families[place]->id : 0;
  };
  war.week = week;
  // Each semi-final sets the first of one camp against the second of the other, so the two firsts
  // can only meet in the final.
  war.slots = {best(2, 0), best(1, 1), best(1, 0), best(2, 1)};
  war.winners.clear();
}

// The game lets only players of different camps strike each other, so the final is between the two.
void DecideOnPaper(World& world, int match) {
  FamilyWar& war = wars(world);
  const Family* other = match != FamilyWar::Final && war.winners.contains(1 - match)
                            ? FamilyWithId(world, war.winners[1 - match])
                            : nullptr;
  // Compared from left to right: an existing family beats a missing one, then a camp other than
  // that of the other semi-final's winner counts, and only then the contribution. So 100 can win
  // against 900 if the 900 belongs to the camp already in the final. On a full tie the first side
  // wins.
  const auto merit = [&](int id) {
    const Family* family = FamilyWithId(world, id);
    return std::tuple(family != nullptr, family && other && family->camp != other->camp,
                      family ? family->contribution : 0);
  };
  EndMatch(world, match, std::ranges::max(war.Sides(match), {}, merit));
}

struct Gathering {
  base::DateTime since;  // the Sunday of its week
  KEEP(since)
};
const Kept<Gathering> gathering("WarGathering");

// Each week the company earns some contribution without playing.
void BeginGathering(World& world, base::DateTime week) {
  constexpr int OfEachCompanion = 300;
  if (!std::exchange(gathering(world).since, week)) return;  // at first the families have what they were founded with
  for (auto& [id, family] : Families(world))
    family.ofTheWeek = OfEachCompanion * static_cast<int>(std::ranges::count_if(family.members, [](auto& member) {
                         return member.first >= FirstCompanion;
                       }));
}

int MatchOf(Player& me) {  // the player's current or next match; −1: none
  // WarTime speaks of the current week, so an older bracket can't be measured against it.
  if (wars(*me.world).week != SundayOf(*me.world)) return -1;
  for (const int match : {FamilyWar::FirstSemi, FamilyWar::SecondSemi, FamilyWar::Final})
    if (me.world->Clock() < WarTime(*me.world, match, "End") && IsWarFighter(me, match)) return match;
  return -1;
}

void Attend(Player& me) {
  World& world = *me.world;
  // The first call after a new draw sees a different week and makes both rewards available again.
  if (std::exchange(services(me).week, wars(world).week) != wars(world).week)
    for (const int counter : {WatchersReward, WeeksReward}) SetCounter(me, counter, 0);
  const int match = MatchOf(me);
  if (match < 0 || !me.arrived) return;
  const auto opens = WarTime(world, match, "PrepareEnd");
  // The exchange stands last so that the call is noted only when it is really sent. The opening
  // time identifies the battle: the final has another one and is called separately.
  if (opens <= world.Clock() && world.Clock() < WarTime(world, match, "Start") &&
      std::exchange(services(me).called, opens) != opens)
    me.Send(PKS_ZC_NOTICE_FAMILY_WAR_MEMBER{});
}

void DecideWhatIsOver(World& world) {
  FamilyWar& war = wars(world);
  // The semi-finals come first because the final's sides are their winners.
  for (const int match : {FamilyWar::FirstSemi, FamilyWar::SecondSemi, FamilyWar::Final}) {
    // Every match of an earlier week's bracket is over, whatever the clock says.
    const bool isOver = war.week != SundayOf(world) || world.Clock() >= WarTime(world, match, "End");
    // As long as a battle runs nothing is decided here, since its own end reports a winner through
    // EndMatch.
    if (isOver && !war.winners.contains(match) && !IsWarBattleRunning(world)) DecideOnPaper(world, match);
  }
}

// The war of each week follows its selection, even if the server was closed in between.
void Advance(World& world) {
  FamilyWar& war = wars(world);
  if (war.slots.empty()) {  // the server begins as if there had been a war the week before
    war.champions = {"北境守夜人", "星辉议会", "橡木小酒馆"};
    // Dated a week back, so that DecideWhatIsOver settles all its matches at once.
    Draw(world, SundayOf(world).AddDays(-7));
  }
  DecideWhatIsOver(world);
  const base::DateTime week = SundayOf(world);
  const base::DateTime selected = world.Clock() >= WarTime(world, "SelectionEnd") ? week : week.AddDays(-7);
  // The bracket stays if its week lies between the last finished selection and the current week.
  // Before this week's selection ends, last week's bracket still fits; afterwards it doesn't, and
  // neither does one from several weeks ago.
  if (std::clamp(war.week, selected, week) == war.week) return;
  if (gathering(world).since < selected) BeginGathering(world, selected);
  Draw(world, selected);
  // A bracket drawn late may have matches whose time has passed already.
  DecideWhatIsOver(world);
}

void CallOut(World& world) {
  // The first semi-final stands for both, which begin together, so their news is told once.
  constexpr struct {
    int match;
    const char* point;
    News news;
  } Calls[] = {{FamilyWar::FirstSemi, "PrepareEnd", News::FamilySemifinalsAreNear},
               {FamilyWar::FirstSemi, "Start", News::FamilySemifinalsBegin},
               {FamilyWar::Final, "PrepareEnd", News::FamilyFinalIsNear},
               {FamilyWar::Final, "Start", News::FamilyFinalBegins}};
  for (const auto& [match, point, news] : Calls)
    if (world.Strikes(WarTime(world, match, point))) TellNews(world, news);
}

void Step(World& world) {
  CallOut(world);
  // An empty bracket doesn't wait for the next second, as MatchOf and the battles need the slots.
  if (!world.Every(1) && !wars(world).slots.empty()) return;
  Advance(world);  // first, by what was gathered in the week before
  if (world.Clock() >= WarTime(world, "SelectionStart") && gathering(world).since != SundayOf(world))
    BeginGathering(world, SundayOf(world));
  for (Player* player : world.Guests()) Attend(*player);
}

// --- answers

void Bracket(Player& me, const PKS_CZ_GET_FAMILY_WAR_INFO&) {
  World& world = *me.world;
  Advance(world);
  const FamilyWar& war = wars(world);
  PKS_ZC_FAMILY_WAR_LIST list{.uid = me.Uid(), .CanWar = MatchOf(me) >= 0};
  // Slots have the numbers 1 to 4, the winners 5 and 6 for the semi-finals and 7 for the final. A
  // family that won is listed again under its new number, and an id of 0 is left out.
  const auto put = [&](int id, int slot) {
    if (const Family* family = FamilyWithId(world, id))
      list.familyList.emplace_back(Describe(world, *family)).sort = slot;
  };
  for (int slot = 1; slot <= 4; ++slot) put(war.slots[slot - 1], slot);
  for (const auto [match, winner] : war.winners) put(winner, 5 + match);
  list.familyCnt = list.familyList.Count();
  // Former champions are kept by name only, so a bare Family is described. The right side of the
  // assignment is evaluated first, so the newest champion gets 1.
  for (const auto& name : war.champions)
    list.hitoryList.emplace_back(Describe(world, Family{.name = name})).sort = list.hitoryList.Count() + 1;
  me.Send(list);
}

void ListMembers(Player& me, const PKS_CZ_OPEN_FAMILY_WAR_MEMBER& m) {
  constexpr int OnlineFirst = 2, PageSize = 10;
  World& world = *me.world;
  PKS_ZC_FAMILY_WAR_MEMVER_LIST list{.uid = me.Uid(), .fid = me.character->family, .Page = m.Page};
  if (const Family* family = FamilyOf(me)) {
    const auto describe = [&](const Player* one) -> PKS_ZC_FAMILY_WAR_MEMBER_INFO {
      return {one->Uid(), one->name, LastSeen(world, one->Uid()), IsOnline(world, one->Uid()), one->power};
    };
    // The partition is stable: online members move to the front, and both groups keep their order.
    // Pages count from 1 in the message and from 0 in PageOf.
    auto members = MembersOf(world, *family);
    if (m.Filter == OnlineFirst)
      std::ranges::stable_partition(members, [&](auto* one) { return IsOnline(world, one->Uid()); });
    list.MaxCount = static_cast<int>(members.size());
    for (const Player* member : PageOf(members, m.Page - 1, PageSize)) list.AllMembers.push_back(describe(member));
    for (const Player* fighter : FightersOf(world, *family)) list.WarMembers.push_back(describe(fighter));
  }
  me.Send(list);
}

void Choose(Player& me, const PKS_CZ_SAVE_FAMILY_WAR_MEMBER& m) {
  using enum PKS_ZC_SAVE_FAMILY_WAR_MEMBER::RESULT;
  World& world = *me.world;
  const Family* family = FamilyOf(me);
  const auto between = [&](const char* from, const char* until) {
    return WarTime(world, from) <= world.Clock() && world.Clock() < WarTime(world, until);
  };
  // The choice is open from the draw until the semi-finals' preparation ends, and again between
  // the semi-finals and the end of the final's preparation. An empty list is accepted and brings
  // back the choice by FightersOf.
  const bool allowed =
      family && family->IsOfficer(me.Uid()) &&
      (between("SelectionEnd", "SemiFinalsPrepareEnd") || between("SemiFinalsEnd", "FinalsPrepareEnd")) &&
      m.Uids.Count() <= WarConfig(world).Int("WarLimitCount") &&
      std::ranges::all_of(m.Uids, [&](int uid) { return family->members.contains(uid); });
  if (allowed) wars(world).fighters[family->id] = m.Uids;
  me.Send(PKS_ZC_SAVE_FAMILY_WAR_MEMBER{allowed ? SUCCESS : ERROR, me.Uid()});
}

void Collect(Player& me, const PKS_CZ_GET_FAMILY_WAR_REWARD&) {
  using enum PKS_ZC_GET_FAMILY_WAR_REWARD::RESULT;
  constexpr const char* ForLeading[] = {"4:200|31501:10", "4:100|31501:5", ""};
  const FamilyWar& war = wars(*me.world);
  const Family* family = FamilyOf(me);
  // Open from the decision of the final until the next draw clears the winners, once for each
  // member of the four families.
  if (!family || !war.winners.contains(FamilyWar::Final) || !std::ranges::count(war.slots, family->id) ||
      me.Currency(WeeksReward))
    return me.Send(PKS_ZC_GET_FAMILY_WAR_REWARD{ERROR, me.Uid(), "", ""});
  // 1 won the final, 2 lost it, 3 went out in a semi-final. The number picks the setting Reward1
  // to Reward3 and, less 1, the officers' extra in ForLeading.
  const int standing = war.winners.at(FamilyWar::Final) == family->id                ? 1
                       : std::ranges::count(war.Sides(FamilyWar::Final), family->id) ? 2
                                                                                     : 3;
  SetCounter(me, WeeksReward, 1);
  me.Send(PKS_ZC_GET_FAMILY_WAR_REWARD{
      SUCCESS, me.Uid(), AsRewardText(Reward(me, WarConfig(*me.world).Text("Reward" + std::to_string(standing)))),
      AsRewardText(Reward(me, family->IsOfficer(me.Uid()) ? ForLeading[standing - 1] : ""))});
}

// The player comes first, and wandering members fill the list up to five, the player included.
void ChooseTheVeteran(Player& me) {
  constexpr int Chosen = 5;
  if (!Families(*me.world).contains(VeteransFamily)) return;
  auto& fighters = wars(*me.world).fighters[VeteransFamily];
  fighters.push_back(me.Uid());
  for (const Player* member : MembersOf(*me.world, Families(*me.world)[VeteransFamily]))
    if (member->Wanders() && fighters.size() < Chosen) fighters.push_back(member->Uid());
}

const Answers answers{Bracket, ListMembers, Choose, Collect};
const Feature feature{{.step = Step, .veteran = ChooseTheVeteran}};

}  // namespace
}  // namespace practice
