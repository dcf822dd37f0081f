// The family's bosses. Their wounds stay between fights; some of the company come along to each. On the morning after
// the last one has fallen all are back.
#include "base/text.h"
#include "net/messages/dungeons.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/family.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/looks.h"
#include "practice/mail.h"
#include "practice/monster.h"
#include "practice/news.h"

namespace practice {
namespace {

constexpr int FamilyStage = 21;                      // the kind of dungeon
constexpr int EntriesLeft = 64, EntriesBought = 65;  // currencies
constexpr double FightSeconds = 180;
// The numbers are compared with the column Type of FamilyDungeonPreview, so the order matters.
enum RewardKind { ForTheKill = 1, ForPassing, ForTheBestTen, ForTheFirstKill };

// What one family has done to one boss since that appeared, or came back.
struct Siege {
  // The entry lasts for one round of the boss. rewarded covers all kinds of reward together, as
  // Collect hands out everything due at once.
  struct Share {
    int total = 0, best = 0;  // damage: of all fights, and of one
    bool rewarded = false;
    KEEP(total, best, rewarded)
  };
  // From 0 to the boss's full life; what it has left is the difference. This, not the monster in
  // the zone, is what carries over to the next fight.
  int wounds = 0;
  base::DateTime won;
  std::map<int, Share> shares;  // by uid
  base::DateTime wonBefore;     // when it was first beaten, if it has come back since
  KEEP(wounds, won, shares, wonBefore)

  base::DateTime FirstVictory() const { return wonBefore ? wonBefore : won; }

  std::vector<int> Ranked(int Share::*by) const {
    std::vector<int> uids;
    for (const auto& [uid, share] : shares) uids.push_back(uid);
    std::ranges::stable_sort(uids, std::greater(), [&](int uid) { return shares.at(uid).*by; });
    return uids;
  }
  // Places count from 1, and equal damage is ordered by uid, so two fighters don't share a place.
  int RankOf(int uid, int Share::*by) const {  // −1: none
    const auto uids = Ranked(by);
    return shares.contains(uid) ? static_cast<int>(std::ranges::find(uids, uid) - uids.begin()) + 1 : -1;
  }
  // Gives an empty share to somebody who hasn't fought, without creating an entry, which would
  // otherwise appear in the rankings.
  Share Of(int uid) const { return shares.contains(uid) ? shares.at(uid) : Share(); }
};
struct Sieges {
  std::map<int, std::map<int, Siege>> byStage;  // and then by family
  KEEP(byStage)
};
const Kept<Sieges> sieges("FamilyDungeon");

// The order of the table is the order of progress: WriteHistory slays from the front, and
// BringBackTheBosses takes the back as the final boss.
std::vector<const Row*> Stages(World& world) {
  std::vector<const Row*> stages;
  for (const Row& stage : world.tables["Stage"].rows)
    if (stage.Int("Type") == FamilyStage) stages.push_back(&stage);
  return stages;
}
bool IsFamilyStage(World& world, int id) { return world.tables["Stage"][id].Int("Type") == FamilyStage; }
// Creates an empty siege on first sight, so even looking fills the map. WriteHistory takes a
// filled map as a sign that history has been written, and so has to run before the first look.
Siege& SiegeOf(World& world, int family, int stage) { return sieges(world).byStage[stage][family]; }
// Returns a copy, and an empty siege without a family or for another kind of stage. Callers can
// thus ask for whatever number the game sent without leaving an entry for it.
Siege SiegeSeenBy(Player& me, int stage) {
  return FamilyOf(me) && IsFamilyStage(*me.world, stage) ? SiegeOf(*me.world, FamilyOf(me)->id, stage) : Siege();
}
const Row& BossOf(World& world, const Row& stage) {
  // The boss is the second number in MonsterID; at throws if there are fewer.
  return world.tables["Monster"][base::SplitInts(stage.Text("MonsterID"), ":|").at(1)];
}
int LifeOf(World& world, const Row& stage) { return BossOf(world, stage).Int("PRO_MAX_HP"); }
std::string NameOf(World& world, int uid) {
  const Player* one = Somebody(world, uid);
  return one ? one->name : "";
}

std::vector<const Family*> Victors(World& world, int stage) {  // in the order of their victories
  std::vector<const Family*> victors;
  for (const auto& [id, family] : Families(world))
    if (SiegeOf(world, id, stage).FirstVictory()) victors.push_back(&family);
  // Sorted by first victory, not by that of the current round, so the order survives the return of
  // the bosses.
  std::ranges::stable_sort(victors, {}, [&](auto* family) { return SiegeOf(world, family->id, stage).FirstVictory(); });
  return victors;
}

std::string RewardFor(World& world, int stage, RewardKind kind) {
  for (const Row& row : world.tables["FamilyDungeonPreview"].rows)
    if (row.Int("DungeonId") == stage && row.Int("Type") == kind) return row.Text("Reward");
  return "";
}

// What a member may still fetch.
std::vector<RewardKind> DueTo(World& world, const Family& family, int uid, int stage) {
  const Siege& siege = SiegeOf(world, family.id, stage);
  const Siege::Share share = siege.Of(uid);
  // There must be a victory in this round, some damage by the member, and nothing fetched yet.
  // Somebody who joined the family after the fall has no share and gets nothing.
  if (!siege.won || share.total == 0 || share.rewarded) return {};
  std::vector<RewardKind> due{ForPassing};
  if (siege.RankOf(uid, &Siege::Share::total) <= 10) due.push_back(ForTheBestTen);
  // Just the first family of all, in its first round. The list can't be empty here, because this
  // family has won and is in it.
  if (!siege.wonBefore && Victors(world, stage)[0] == &family) due.push_back(ForTheFirstKill);
  return due;
}

// --- the fight

struct Assault : Instance {
  Assault(int family, const Row& stage) : family(family), stage(stage) {}
  int family;
  const Row& stage;
  int boss = 0;  // the unit; 0: it has fallen
  struct Fighter {
    int damage = 0, deaths = 0;
    double until = 0;
    bool done = false;  // has been shown its result
  };
  std::map<int, Fighter> fighters;  // by uid

  Siege& Record() { return SiegeOf(*world, family, stage.Id()); }
  bool MonstersPay() const override { return false; }

  // Needs the zone, so it comes after Open, and once per assault. A boss with 5000 life and 1200
  // recorded wounds gets up with 3800.
  void WakeBoss() {
    Monster& monster = Spawn(*world, BossOf(*world, stage).Id(), zone, {2, -2});
    boss = monster.id;
    monster.hp -= Record().wounds;
  }

  void Arrived(Player& me) override {
    constexpr int Helpers = 3;
    // A new entry for each arrival: damage and deaths start at 0 and the time runs anew. That is
    // what makes best the damage of one visit, while total goes on growing in the record.
    fighters[me.Uid()] = {.until = world->now + FightSeconds};
    if (!boss || !FamilyOf(me)) return;
    // The limit of three holds for the whole zone, not for each player: every summoned helper
    // counts at the next test. The strongest come first, as MembersOf sorts them so. A later
    // arrival finds the places taken and brings nobody.
    for (Player* member : MembersOf(*world, *FamilyOf(me)))
      if (member->Wanders() && IsOnline(*world, member->Uid()) && world->In<Companion>(zone).size() < Helpers)
        Summon(*world, member->Uid(), zone, me.to).follows = me.id;
    TellBoard();
  }

  void Struck(Unit& target, Unit& by, int damage) override {
    const auto* player = dynamic_cast<Player*>(&by);
    if (target.id != boss || !player || damage <= 0) return;
    auto& share = Record().shares[player->Uid()];
    share.total += damage;
    // Adds to the visit and compares its new sum with the best. After 300, a blow of 200 makes
    // 500, which replaces a best of 450.
    share.best = std::max(share.best, fighters[player->Uid()].damage += damage);
    Record().wounds = std::min(target.maxHp, Record().wounds + damage);
    // The record sets the upper bound: with 1000 life and 400 wounds the boss can't have more than
    // 600, even if it had recovered some. The minimum above keeps the wounds from exceeding its
    // life.
    target.hp = std::min(target.hp, target.maxHp - Record().wounds);
  }

  void Fell(Unit& who, Unit&) override {
    // Deaths of players pass through here too, so they are counted before the test for the boss.
    if (const auto* player = dynamic_cast<Player*>(&who)) ++fighters[player->Uid()].deaths;
    if (who.id != boss) return;
    // Cleared first: from here on Step does nothing, AssaultOn no longer finds this assault, and
    // later arrivals bring no helpers.
    boss = 0;
    Record().wounds = who.maxHp;
    Record().won = world->Clock();
    // There is news of the first victory, not of those after the boss has come back.
    if (!Record().wonBefore) TellNews(*world, News::FamilyDungeonWon, {Families(*world)[family].name, stage.Id(), 0});
    TellBoard();
    // The reward for the kill goes to all players present, whatever their damage. The other kinds
    // wait until they are fetched or mailed.
    for (Player* player : world->Guests(zone)) {
      fighters[player->Uid()].done = true;
      const Amounts reward = Reward(*player, RewardFor(*world, stage.Id(), ForTheKill));
      TellEnd(*player, PKS_ZC_FAMILY_DUNGEON_KILL_REWARD{.Rewards = AsRewardItems(reward)});
    }
    for (Player* member : world->Guests())
      if (member->character->family == family) TellOfFamily(*member);
  }

  void TellBoard() {
    PKS_ZC_FAMILY_DUNGEON_VIEW view{.pcNum = static_cast<int>(world->In<Player>(zone).size())};
    const auto best = Record().Ranked(&Siege::Share::best);
    for (const int uid : PageOf(best, 0, 3))
      view.Single.push_back({uid, NameOf(*world, uid), 0, Record().Of(uid).best});
    // Everybody who has entered this assault is listed, also those who have left it since.
    for (const auto& [uid, fighter] : fighters) view.Current.push_back({uid, NameOf(*world, uid), 0, fighter.damage});
    world->Tell(zone, view);
  }

  // Ends the fight for one player, when the time is up or it gives up. Others fight on, and the
  // boss keeps its wounds. Changing sides takes the player out of the fight while it looks at the
  // result.
  void TellResult(Player& me) {
    Fighter& fighter = fighters[me.Uid()];
    fighter.done = true;
    me.side = Bystanders;
    TellBoard();  // the board shows the same numbers
    const auto best = Record().Ranked(&Siege::Share::best);
    // The best single fight of the family is shown next to the player's own. If there is none yet,
    // or its owner can't be found, the player stands in.
    Player& champion = best.empty() || !Somebody(*world, best[0]) ? me : *Somebody(*world, best[0]);
    const auto looks = Describe(champion);
    // IsBreak asks for three things: the player holds the family's best, did damage in this visit,
    // and the best comes from this visit. Without the test for damage, a first visit without a hit
    // would count, as 0 equals an empty best.
    me.Send(PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD{
        .PcUid = me.Uid(),
        .DeadCount = fighter.deaths,
        .Damage = fighter.damage,
        .AccumulateDamage = static_cast<std::uint64_t>(Record().Of(me.Uid()).total),
        .DamageRank = Record().RankOf(me.Uid(), &Siege::Share::total),
        .IsBreak = &champion == &me && fighter.damage > 0 && fighter.damage == Record().Of(me.Uid()).best,
        .Info = PKS_ZC_FAMILY_DUNGEON_PC{.uid = champion.Uid(),
                                         .name = champion.name,
                                         .jobId = champion.character->job,
                                         .level = champion.level,
                                         .prestige = champion.Currency(5),
                                         .camp = champion.character->camp,
                                         .dummyBLWeapon = looks.dummyBLWeapon,
                                         .dummyHeadTop = looks.dummyHeadTop,
                                         .dummyHeadMiddle = looks.dummyHeadMiddle,
                                         .dummyRoot = looks.dummyRoot,
                                         .Damage = Record().Of(champion.Uid()).best}});
  }

  void Step() override {
    if (!boss || !world->Every(2)) return;
    TellBoard();
    bool anybodyFights = false;
    for (Player* player : world->Guests(zone)) {
      const Fighter& fighter = fighters[player->Uid()];
      // A guest still on its way may have just got an empty entry from the line above, with its
      // time at 0. Without the test for arrival it would be shown a result at once.
      if (player->arrived && !fighter.done && world->now > fighter.until) TellResult(*player);
      anybodyFights |= !fighter.done;
    }
    // With every guest done, or none there, the helpers are sent away so they don't fight on
    // alone.
    if (anybodyFights) return;
    for (Companion* helper : world->In<Companion>(zone)) Dismiss(*helper);
  }
};

// Finds the fight under way, so that members join the same boss and two copies don't share one
// record. An instance whose boss has fallen isn't found.
Assault* AssaultOn(World& world, int family, int stage) {
  for (auto& [zone, instance] : world.instances)
    if (auto* open = dynamic_cast<Assault*>(instance.get());
        open && open->boss && open->family == family && open->stage.Id() == stage)
      return open;
  return nullptr;
}

void Enter(Player& me, const PKS_CZ_ENTER_FAMILY_DUNGEON& m) {
  using enum PKS_ZC_ENTER_FAMILY_DUNGEON::RESULT;
  World& world = *me.world;
  const auto refuse = [&](auto why) { me.Send(PKS_ZC_ENTER_FAMILY_DUNGEON{.Result = why}); };
  const Row& stage = world.tables["Stage"][m.DungeonId];
  const Family* family = FamilyOf(me);
  // A fallen boss can't be entered again until it comes back. A PreStage of 0 means that nothing
  // has to be beaten before.
  if (!family || !IsFamilyStage(world, m.DungeonId) || me.level < stage.Int("RoleLv") ||
      SiegeSeenBy(me, stage.Id()).won || (stage.Int("PreStage") > 0 && !SiegeSeenBy(me, stage.Int("PreStage")).won))
    return refuse(DUNGEON_ERROR);
  if (me.Currency(EntriesLeft) < 1) return refuse(COUNT_ERROR);
  Assault* assault = AssaultOn(world, family->id, stage.Id());
  if (assault &&
      std::ssize(world.Guests(assault->zone)) >= world.tables["FamilyDungeonConfig"][1].Int("BattleTotalCnt"))
    return refuse(FULL);
  // The entry is taken after the last refusal, so a full fight costs nothing.
  AddToCounter(me, EntriesLeft, -1);
  // Just the one who opens the assault wakes the boss; doing it for those who join would put a
  // second one in the zone.
  if (!assault) {
    assault = &Open<Assault>(world, stage.Int("Scene"), family->id, stage);
    assault->WakeBoss();
  }
  EnterDungeon(me, *assault, {.DungeonId = stage.Id()});
  Did(me, {.what = "DUNGEON", .id = stage.Id()});
}

// The player stays in the zone to see its result; outside an assault the same request leads back
// to the world.
void GiveUp(Player& me, const PKS_CZ_LEAVE_FAMILY_DUNGEON&) {
  if (auto* assault = InstanceOf<Assault>(me)) assault->TellResult(me);
  else ReturnToWorld(me);
}

void BuyEntry(Player& me, const PKS_CZ_BUY_FAMILY_DUNGEON_COUNT& m) {
  using enum PKS_ZC_BUY_FAMILY_DUNGEON_COUNT::RESULT;
  const auto answer = [&](auto result) { me.Send(PKS_ZC_BUY_FAMILY_DUNGEON_COUNT{m.dungeonType, result}); };
  const int bought = me.Currency(EntriesBought);
  if (!FamilyOf(me) || bought >= me.world->tables["VIP"][me.character->vip].Int("FamilyDungeonBuyFreq"))
    return answer(COUNT);
  // The price depends on the purchases so far: the first uses row 1, the third row 3. Both
  // counters go up after payment, one for the price and the limit, the other for the entry itself.
  if (!Pay(me, Diamonds, me.world->tables["DungeonCost"][bought + 1].Int("Family"))) return answer(DIAMOND);
  AddToCounter(me, EntriesBought);
  AddToCounter(me, EntriesLeft);
  answer(SUCCESS);
}

// --- between fights

void AddStages(Player& me, PKS_ZC_FAMILY_NOTIFY& notice) {
  World& world = *me.world;
  for (const Row* stage : Stages(world)) {
    // The notice must carry the id of a real family, since SiegeOf would create a siege for
    // whatever number stands there.
    const Siege& siege = SiegeOf(world, notice.fild, stage->Id());
    const auto victors = Victors(world, stage->Id());
    const auto first = [&](int Siege::Share::*by) {
      return siege.shares.empty() ? "" : NameOf(world, siege.Ranked(by)[0]);
    };
    const Assault* assault = AssaultOn(world, notice.fild, stage->Id());
    notice.dungeons.push_back({.DungeonId = stage->Id(),
                               .CurrentHp = LifeOf(world, *stage) - siege.wounds,
                               .MaxHp = LifeOf(world, *stage),
                               .RewardState = siege.Of(me.Uid()).rewarded,
                               .Damage = static_cast<std::uint64_t>(siege.Of(me.Uid()).total),
                               .playerNum = assault ? static_cast<int>(world.Guests(assault->zone).size()) : 0,
                               .FirstWin = victors.empty() ? "" : victors[0]->name,
                               .SingleDamage = first(&Siege::Share::best),
                               .AccumulateDamage = first(&Siege::Share::total)});
  }
}
void ListStages(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_INFO&) { TellOfFamily(me); }

// When nothing is due, shows how things stand.
void Collect(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_REWARD& m) {
  World& world = *me.world;
  const Family* family = FamilyOf(me);
  if (!family || !IsFamilyStage(world, m.Stage)) return TellOfFamily(me);
  const auto due = DueTo(world, *family, me.Uid(), m.Stage);
  if (due.empty()) return TellOfFamily(me);
  Siege& siege = SiegeOf(world, family->id, m.Stage);
  // What is due is worked out before, as DueTo gives nothing once this is set. It is set before
  // the handing out, so a repeated request finds nothing more.
  siege.shares[me.Uid()].rewarded = true;
  PKS_ZC_FAMILY_DUNGEON_REWARD answer{.rank = siege.RankOf(me.Uid(), &Siege::Share::total)};
  for (const RewardKind kind : due) {
    auto& list = kind == ForPassing ? answer.Pass : kind == ForTheBestTen ? answer.Damage : answer.First;
    list = AsRewardItems(Reward(me, RewardFor(world, m.Stage, kind)));
  }
  me.Send(answer);
}

void RankKills(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_FIRST& m) {
  World& world = *me.world;
  PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST list{.uid = me.Uid()};
  // Other stages get an empty list; asking Victors about them would create a siege for every
  // family.
  if (IsFamilyStage(world, m.Stage))
    for (const Family* family : Victors(world, m.Stage))
      list.Infos.push_back({family->id, family->name, NameOf(world, family->Chief()),
                            SiegeOf(world, family->id, m.Stage).FirstVictory().ToString()});
  me.Send(list);
}

void RankFights(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_SINGLE& m) {
  const Siege siege = SiegeSeenBy(me, m.Stage);
  const auto line = [&](const Player& one) -> PKS_ZC_FAMILY_SINGLE_DAMAGE {
    return {one.Uid(),
            one.name,
            one.character->job,
            one.level,
            siege.Of(one.Uid()).best,
            siege.RankOf(one.Uid(), &Siege::Share::best),
            ""};
  };
  PKS_ZC_FAMILY_DUNGEON_SINGLE_DAMAGE_LIST list{.uid = me.Uid(), .Myself = line(me)};
  // Places come from the full ranking, so somebody who can't be found leaves a gap: 1, 2, 4. Ten
  // lines are filled from those who can.
  for (const int uid : siege.Ranked(&Siege::Share::best))
    if (const Player* one = Somebody(*me.world, uid); one && list.Infos.Count() < 10) list.Infos.push_back(line(*one));
  me.Send(list);
}

void RankTotals(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_ACCUMULATE& m) {
  const Siege siege = SiegeSeenBy(me, m.Stage);
  const auto line = [&](const Player& one) -> PKS_ZC_FAMILY_ACCUMULATE_DAMAGE {
    return {one.Uid(), one.name, one.character->job, one.level, static_cast<std::uint64_t>(siege.Of(one.Uid()).total),
            ""};
  };
  auto uids = siege.Ranked(&Siege::Share::total);
  // Done before counting and cutting pages, so the total fits the pages and each line has a player
  // to describe.
  std::erase_if(uids, [&](int uid) { return !Somebody(*me.world, uid); });
  PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST list{.uid = me.Uid(),
                                                    .page = m.Page,
                                                    .totle = static_cast<int>(uids.size()),
                                                    .myself = line(me),
                                                    .rank = siege.RankOf(me.Uid(), &Siege::Share::total)};
  for (const int uid : PageOf(uids, m.Page)) list.Infos.push_back(line(*Somebody(*me.world, uid)));
  me.Send(list);
}

// --- the next round

void MailWhatIsDue(World& world, const Family& family) {
  for (Player* member : MembersOf(world, family)) {
    // Gathered over all stages, so a member gets one mail with the sums. It has to happen before
    // the sieges are reset, because DueTo reads victories and shares from them.
    Amounts due;
    for (const Row* stage : Stages(world))
      for (const RewardKind kind : DueTo(world, family, member->Uid(), stage->Id()))
        std::ranges::copy(Roll(*member, RewardFor(world, stage->Id(), kind)), std::back_inserter(due));
    if (!due.empty())
      SendMail(*member,
               {"家族秘境", "首领回来了", "秘境里的首领又醒了过来。上一轮没有领取的奖励都在这里了。", Summed(due)});
  }
}

void BringBackTheBosses(World& world) {
  const int last = Stages(world).back()->Id();
  for (const auto& [id, family] : Families(world)) {
    // A reference into the siege, so a correction by KeepInThePast goes into the record. The last
    // boss decides for all: while it stands, the earlier ones stay beaten.
    base::DateTime& fell = SiegeOf(world, id, last).won;
    KeepInThePast(world, fell);
    if (!fell || fell >= world.Day()) continue;
    MailWhatIsDue(world, family);
    for (const Row* stage : Stages(world)) {
      Siege& siege = SiegeOf(world, id, stage->Id());
      // Wounds, shares and the current victory go; the first victory is read before they are
      // overwritten. As won is now unset for the last boss too, the next call passes this family
      // by.
      siege = {.wonBefore = siege.FirstVictory()};
    }
    for (Player* member : world.Guests())
      if (FamilyOf(*member) == &family) TellOfFamily(*member);
  }
}

// --- before the player came

// The older a family, the further it has come: one boss for each of its levels after the first, and a part of the next.
void WriteHistory(World& world) {
  if (!sieges(world).byStage.empty()) return;
  for (const auto& [id, family] : Families(world)) {
    // At level 3 this is 2: the first two bosses are slain, with 2 and then 1 to go, and the third
    // is wounded at 0. The fourth is left untouched.
    int toSlay = family.Level(world) - 1;
    for (const Row* stage : Stages(world)) {
      if (toSlay < 0) break;
      Siege& siege = SiegeOf(world, id, stage->Id());
      // The division comes first: a life of 1000 gives 125 × 3 = 375.
      siege.wounds = toSlay > 0 ? LifeOf(world, *stage) : LifeOf(world, *stage) / 8 * 3;
      // Earlier bosses fell longer ago: 6000 minutes for 2, 3000 for 1. The shift by family, up to
      // 7 × 317 = 2219 minutes, sets the families apart.
      if (toSlay > 0) siege.won = world.Clock().AddMinutes(-3000.0 * toSlay - id % 8 * 317);
      --toSlay;
      const auto members = MembersOf(world, family);
      // Starting from 1 avoids a division by zero, and rounding down keeps the shares together
      // within the wounds. The product below is computed in 64 bits, as life times power may not
      // fit into an int.
      std::int64_t power = 1;
      for (const Player* member : members) power += member->power;
      for (const Player* member : members) {
        const auto total = static_cast<int>(std::int64_t{siege.wounds} * member->power / power);
        // The best fight is four to seven ninths of the total, by uid: of 900, a remainder of 1
        // gives 500.
        siege.shares[member->Uid()] = {.total = total, .best = total * (4 + member->Uid() % 4) / 9};
      }
    }
  }
}

// The veteran has had its share in the slain ones, and hasn't yet fetched the reward of the last.
void JoinHistory(Player& me) {
  for (const Row* stage : Stages(*me.world)) {
    Siege& siege = SiegeOf(*me.world, VeteransFamily, stage->Id());
    // The last slain boss is the one whose successor still stands. A NextStage that leads nowhere
    // gives an empty siege, so the final boss counts as last as well.
    const bool isLast = !SiegeOf(*me.world, VeteransFamily, stage->Int("NextStage")).won;
    if (siege.won) siege.shares[me.Uid()] = {.total = siege.wounds / 9, .best = siege.wounds / 14, .rewarded = !isLast};
  }
}

void Step(World& world) {
  // Comes first, before the bosses are looked at, since that would create the sieges whose absence
  // it checks. Later calls return at once.
  WriteHistory(world);  // the families are there after the start
  if (world.Every(1)) BringBackTheBosses(world);
}

const Answers answers{Enter, GiveUp, BuyEntry, ListStages, Collect, RankKills, RankFights, RankTotals};
const Additions additions{AddStages};
const Feature feature{{.step = Step, .veteran = JoinHistory}};

}  // namespace
}  // namespace practice
