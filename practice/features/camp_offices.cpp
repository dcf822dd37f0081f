// The weekly election of each camp's leader, its worship, and the celebrities.
#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/news.h"
#include "practice/ring.h"
#include "practice/titles.h"

namespace practice {
namespace {

// Keeps the offices of both camps on one Election shared by the world. RunFor enters a player in
// its votes, at once or after a won bout, Vote adds to them, and CountVotes, run as a step, picks
// the leaders when the election falls due and empties the votes. LeaderOf reads the result for
// worship and for other files. What a player may still do is limited by the counters numbered here
// from 46 on, checked before each action and raised once it is accepted.
enum OfficeCounter { VotesGiven = 46, Candidacies, GoldWorships, DiamondWorships, CelebrityRewards };

// An entry in votes is also what makes a player a candidate, so clearing the map ends every
// player's candidacy.
struct Election {
  std::map<int, int> votes;    // by uid: the votes of players, and those that a player begins with when it runs
  std::map<int, int> leaders;  // by camp
  // Unset until the first pass of CountVotes, which therefore can't conclude an election.
  base::DateTime due;
  KEEP(votes, leaders, due)
};
const Kept<Election> elections("Election");

const Row& OfficeRules(World& world) { return world.tables["CampConfig"][1]; }
// Also false for a player without a camp, so callers need no check of their own for that.
bool IsOldEnough(Player& me, int limit) {
  return me.character->camp && me.level >= me.world->tables["Limit"][limit].Int("level");
}

// The most renowned of the company always run, and have their followers.
std::vector<Player*> CandidatesOf(World& world, int camp) {
  // Lowered only by members of the company. As the camp comes sorted by prestige, the first 14 of
  // them get in, and the result keeps that order.
  int ofTheCompany = 14;
  std::vector<Player*> candidates;
  for (Player* one : CampByPrestige(world, camp))
    if (one->Wanders() ? ofTheCompany-- > 0 : elections(world).votes.contains(one->Uid())) candidates.push_back(one);
  return candidates;
}
// Prestige counts as votes too, rounded down. With 1250 prestige, a start of 30 and 3 votes given,
// this is 12 + 33 = 45.
int VotesFor(Player& one) {
  const auto& votes = elections(*one.world).votes;
  const auto given = votes.find(one.Uid());
  return one.Currency(Prestige) / 100 + (given == votes.end() ? 0 : given->second);
}

PKS_ZC_CAMP_CANDIDATES AsCandidate(Player& one) {
  const auto looks = Describe(one);
  return {.uid = one.Uid(),
          .name = one.name,
          .jobId = one.character->job,
          .power = one.power,
          .level = one.level,
          .Votes = VotesFor(one),
          .Family = one.character->familyName,
          .campId = one.character->camp,
          .prestige = one.Currency(Prestige),
          .dummyBLWeapon = looks.dummyBLWeapon,
          .dummyHeadTop = looks.dummyHeadTop,
          .dummyHeadMiddle = looks.dummyHeadMiddle,
          .dummyRoot = looks.dummyRoot,
          .faceUrl = looks.faceUrl};
}

// --- the election

void ShowCandidates(Player& me, const PKS_CZ_OPEN_ELECTION& m) {
  constexpr int PerPage = 10;
  auto candidates = CandidatesOf(*me.world, me.character->camp);
  // Puts the viewer first if running. The stable partition leaves the others in order of prestige.
  std::ranges::stable_partition(candidates, [&](Player* one) { return one->Uid() == me.Uid(); });
  PKS_ZC_OPEN_ELECTION page{.Uid = me.Uid(), .Count = static_cast<int>(candidates.size())};
  // Pages count from 1, so index 10 opens page 2. A page out of range is sent with an empty list,
  // but with the full count.
  for (int i = 0; i < page.Count; ++i)
    if (i / PerPage + 1 == m.page) page.PcList.push_back(AsCandidate(*candidates[i]));
  me.Send(page);
}

constexpr int ElectionLimit = 111;

void Vote(Player& me, const PKS_CZ_CAMP_VOTE& m) {
  using Result = PKS_ZC_CAMP_VOTE::RESULT;
  // Only candidates of the voter's own camp are accepted.
  const bool runs = std::ranges::count(CandidatesOf(*me.world, me.character->camp), m.PcUid, &Player::Uid);
  if (!IsOldEnough(me, ElectionLimit) || !runs) return me.Send(PKS_ZC_CAMP_VOTE{.Result = Result::LEVEL_ERROR});
  if (me.Currency(VotesGiven) > 0) return me.Send(PKS_ZC_CAMP_VOTE{.Result = Result::NO_TIMES});
  AddToCounter(me, VotesGiven);
  // A player who is voted for already has an entry, as CandidatesOf demands it. For one of the
  // company this may create the entry, starting from 0.
  ++elections(*me.world).votes[m.PcUid];
  Reward(me, OfficeRules(*me.world).Text("VoteReward"));
  me.Send(PKS_ZC_CAMP_VOTE{.Result = Result::SUCCESS});
}

constexpr int CandidacyStage = 16001;

void Nominate(Player& me) {
  // The player's level is the starting number of votes. An entry that exists already is left as it
  // is, with the votes it has gathered.
  elections(*me.world).votes.emplace(me.Uid(), me.level);
  me.Send(PKS_ZC_CAMP_RUNFOR{.Result = PKS_ZC_CAMP_RUNFOR::RESULT::SUCCESS});
}

void ConcludeChallenge(Player& me, bool won) {
  if (won) {
    TellEnd(me, PKS_ZC_DUNGEON_REWARD{.StarState = ""});
    return Nominate(me);
  }
  me.Send(PKS_ZC_DUNGEON_REWARD{.Result = PKS_ZC_DUNGEON_REWARD::RESULT::FAIL_NO_PASS, .StarState = ""});
  me.Send(PKS_ZC_CAMP_RUNFOR{.Result = PKS_ZC_CAMP_RUNFOR::RESULT::FAILED});
  if (me.Dead()) return;  // its game leaves unasked; those who lose on time see no result, and are taken back
  me.After(2, [ring = me.zone](Player& me) {
    // The player may have left the ring in the meantime and must not be pulled out of another
    // place.
    if (me.zone == ring) ReturnToWorld(me);
  });
}

// Where two or more run already, the weakest of them has to be beaten first.
void RunFor(Player& me, const PKS_CZ_CAMP_RUNFOR&) {
  using Result = PKS_ZC_CAMP_RUNFOR::RESULT;
  World& world = *me.world;
  if (!IsOldEnough(me, ElectionLimit)) return me.Send(PKS_ZC_CAMP_RUNFOR{.Result = Result::LEVEL_ERROR});
  if (InstanceOf(me)) return me.Send(PKS_ZC_CAMP_RUNFOR{.Result = Result::FAILED});
  if (elections(world).votes.contains(me.Uid()) ||
      me.Currency(Candidacies) >= world.tables["Stage"][CandidacyStage].Int("EnterCount"))
    return me.Send(PKS_ZC_CAMP_RUNFOR{.Result = Result::NO_TIMES});
  // Counted before the bout, so a lost challenge uses up an attempt as well.
  AddToCounter(me, Candidacies);
  const auto rivals = CandidatesOf(world, me.character->camp);
  if (rivals.size() < 2) {
    Nominate(me);
    return ShowCandidates(me, {.page = 1});
  }
  // The challenger can't be among the rivals, since anyone with an entry in votes was refused
  // above. Whether it is won is settled in ConcludeChallenge.
  BeginBout(me, *std::ranges::min(rivals, {}, &Player::power),
            {.stage = CandidacyStage,
             .type = PKS_ZC_ENTER_DUNGEON::DungeonType::Runfor,
             .absent = true,
             .decided = ConcludeChallenge});
}

constexpr int LeadersTitle = 100;  // plus the camp

void CountVotes(World& world) {
  if (!world.Every(5)) return;
  Election& election = elections(world);
  const base::DateTime now = world.Clock();
  // Tests the date stored by an earlier pass. It has to come before the new date is worked out
  // below, which always lies ahead.
  if (election.due && now >= election.due) {
    for (const int camp : {Freedom, Royal}) {
      const auto candidates = CandidatesOf(world, camp);
      // Without candidates the camp keeps its leader and the title stays where it is.
      if (candidates.empty()) continue;
      // Of several with equal votes the first is taken, which is the one with the most prestige.
      Player* chosen = std::ranges::max(candidates, {}, [](Player* one) { return VotesFor(*one); });
      const int title = LeadersTitle + camp;
      // Stores the new leader and returns the previous one in a single step, so that the title can
      // be taken from the right player.
      Player* before = Somebody(world, std::exchange(election.leaders[camp], chosen->Uid()));
      if (before && before != chosen) TakeTitle(*before, title);
      GiveTitle(*chosen, title);
      TellNews(world, News::LeaderElected, {chosen->name, camp});
      if (!chosen->Wanders())
        SendMail(*chosen,
                 {.from = "阵营使者", .title = "你当选了", .body = "这一周，旗帜由你来举。记得每天来领俸禄。"});
    }
    // Both camps share this map, so it may be cleared only after the loop. Otherwise the second
    // camp would lose its votes before the count.
    election.votes.clear();
    for (Player* player : world.Guests()) TellLooks(*player);
  }
  const Row& rules = OfficeRules(world);
  // Days until the next election day, 0 to 6. For day 5, day 2 gives (5 - 2 + 7) % 7 = 3, and day
  // 6 gives 6.
  election.due = now.Date().AddDays((rules.Int("CampElectionDay") - now.DayOfWeek() + 7) % 7) +
                 base::TimeSpan::Parse(rules.Text("CampElectionTime"));
  // On election day itself the time may have passed already. This also keeps an election just held
  // from being held again at the next pass.
  if (election.due <= now) election.due = election.due.AddDays(7);
}

// --- worship

void ShowLeader(Player& me, const PKS_CZ_OPEN_CAMP_WORSHIP&) {
  // Those without a camp are shown the leader of camp 1.
  me.Send(PKS_ZC_OPEN_CAMP_WORSHIP{.Info = AsCandidate(*LeaderOf(*me.world, std::max(me.character->camp, 1)))});
}

void Worship(Player& me, const PKS_CZ_CAMP_WORSHIP& m) {
  using Result = PKS_ZC_CAMP_WORSHIP::RESULT;
  constexpr int WorshipLimit = 115;
  const Row& rules = OfficeRules(*me.world);
  const bool goldLeft = me.Currency(GoldWorships) < rules.Int("CampWorshipCount");
  const bool diamondsLeft = me.Currency(DiamondWorships) < rules.Int("CampDiamondWorshipCount");
  // This has to come before LeaderOf, because it turns away those who have no camp.
  if (!IsOldEnough(me, WorshipLimit)) return me.Send(PKS_ZC_CAMP_WORSHIP{.Result = Result::NO_TIMES});
  const bool leads = LeaderOf(*me.world, me.character->camp)->Uid() == me.Uid();
  // A leader needs both kinds left, a member only the kind chosen. With a limit of 1 each, one
  // worship of either kind is a leader's last.
  if (leads ? !goldLeft || !diamondsLeft : m.IsDiamond ? !diamondsLeft : !goldLeft)
    return me.Send(PKS_ZC_CAMP_WORSHIP{.Result = Result::NO_TIMES});
  const Amount price = m.IsDiamond ? Amount{Diamonds, rules.Int("DiamondCost")}
                                   : Amount{Gold, rules.Int(leads ? "LeaderCost" : "GoldCost")};
  // Payment is the last check, so a refused request costs nothing. NO_DIAMOND is also the answer
  // when gold is lacking.
  if (!Pay(me, {price})) return me.Send(PKS_ZC_CAMP_WORSHIP{.Result = Result::NO_DIAMOND});
  AddToCounter(me, m.IsDiamond ? DiamondWorships : GoldWorships);
  Reward(me, rules.Text(leads ? "LeaderReward" : m.IsDiamond ? "MemberDiamondReward" : "MemberGoldReward"));
  me.Send(PKS_ZC_CAMP_WORSHIP{.Result = Result::SUCCESS});
}

// --- celebrities

void ShowRank(Player& me, const PKS_CZ_OPEN_CAMP_CELEBRITY&) {
  me.Send(PKS_ZC_CHANGE_FAMOUS{.IsFamous = IsCelebrity(me)});
  me.Send(PKS_ZC_OPEN_CAMP_CELEBRITY{.Rank = RankInCamp(me)});
}

void RewardCelebrity(Player& me, const PKS_CZ_CAMP_CELEBRITY&) {
  using Result = PKS_ZC_CAMP_CELEBRITY::RESULT;
  const Row& rules = OfficeRules(*me.world);
  if (!IsCelebrity(me) || me.Currency(CelebrityRewards) >= rules.Int("CampCelebrityCount"))
    return me.Send(PKS_ZC_CAMP_CELEBRITY{.Result = Result::NO_TIMES});
  AddToCounter(me, CelebrityRewards);
  Reward(me, rules.Text("FamousReward"));
  me.Send(PKS_ZC_CAMP_CELEBRITY{.Result = Result::SUCCESS});
}

void ShowBoard(Player& me, const PKS_CZ_CAMP_LEADERBOARD& m) {
  PKS_ZC_CAMP_RANKING ranking;
  // Stops adding at the same bound as IsCelebrity: a CelebrityRank of 10 lists nine members. The
  // camp is the one asked for, not the player's own.
  for (Player* one : CampByPrestige(*me.world, m.CampId))
    if (ranking.PcList.Count() + 1 < OfficeRules(*me.world).Int("CelebrityRank"))
      ranking.PcList.push_back(AsCandidate(*one));
  me.Send(PKS_ZC_CAMP_LEADERBOARD{.Ranking = ranking});
}

const Answers answers{ShowCandidates, Vote, RunFor, ShowLeader, Worship, ShowRank, RewardCelebrity, ShowBoard};
const Feature feature{{.step = CountVotes}};

}  // namespace

// Before the first election the leader is the most renowned one of the company.
Player* LeaderOf(World& world, int camp) {
  // A chosen leader counts only while still in this camp. For a camp without an entry, the lookup
  // adds one holding 0.
  if (Player* chosen = Somebody(world, elections(world).leaders[camp]); chosen && chosen->character->camp == camp)
    return chosen;
  const auto members = CampByPrestige(world, camp);
  const auto renowned = std::ranges::find_if(members, &Player::Wanders);
  // If nobody of the company is in this camp, its first member stands in. Callers use the result
  // unchecked, so the company must not be empty.
  return renowned != members.end() ? *renowned : Company(world).front();
}

}  // namespace practice
