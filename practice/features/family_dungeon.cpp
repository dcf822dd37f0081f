// The family's bosses. Their wounds stay between fights; some of the company come along to each.
#include "base/text.h"
#include "net/messages/dungeons.h"
#include "practice/company.h"
#include "practice/family.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/looks.h"
#include "practice/monster.h"

namespace practice {
namespace {

constexpr int FamilyStage = 21;                      // the kind of dungeon
constexpr int EntriesLeft = 64, EntriesBought = 65;  // currencies
constexpr double FightSeconds = 180;
enum RewardKind { ForTheKill = 1, ForPassing, ForTheBestTen, ForTheFirstKill };

// What one family has done to one boss.
struct Siege {
  struct Share {
    int total = 0, best = 0;  // damage: of all fights, and of one
    bool rewarded = false;
    KEEP(total, best, rewarded)
  };
  int wounds = 0;
  base::DateTime won;
  std::map<int, Share> shares;  // by uid
  KEEP(wounds, won, shares)

  std::vector<int> Ranked(int Share::*by) const {
    std::vector<int> uids;
    for (const auto& [uid, share] : shares) uids.push_back(uid);
    std::ranges::stable_sort(uids, std::greater(), [&](int uid) { return shares.at(uid).*by; });
    return uids;
  }
  int RankOf(int uid, int Share::*by) const {  // −1: none
    const auto uids = Ranked(by);
    return shares.contains(uid) ? static_cast<int>(std::ranges::find(uids, uid) - uids.begin()) + 1 : -1;
  }
  Share Of(int uid) const { return shares.contains(uid) ? shares.at(uid) : Share(); }
};
struct Sieges {
  std::map<int, std::map<int, Siege>> byStage;  // and then by family
  KEEP(byStage)
};
const Kept<Sieges> sieges("FamilyDungeon");

std::vector<const Row*> Stages(World& world) {
  std::vector<const Row*> stages;
  for (const Row& stage : world.tables["Stage"].rows)
    if (stage.Int("Type") == FamilyStage) stages.push_back(&stage);
  return stages;
}
bool IsFamilyStage(World& world, int id) { return world.tables["Stage"][id].Int("Type") == FamilyStage; }
Siege& SiegeOf(World& world, int family, int stage) { return sieges(world).byStage[stage][family]; }
Siege SiegeSeenBy(Player& me, int stage) {
  return FamilyOf(me) && IsFamilyStage(*me.world, stage) ? SiegeOf(*me.world, FamilyOf(me)->id, stage) : Siege();
}
const Row& BossOf(World& world, const Row& stage) {
  return world.tables["Monster"][base::SplitInts(stage.Text("MonsterID"), ":|").at(1)];
}
int LifeOf(World& world, const Row& stage) { return BossOf(world, stage).Int("PRO_MAX_HP"); }
std::string NameOf(World& world, int uid) {
  const Player* one = Somebody(world, uid);
  return one ? one->name : "";
}

std::vector<const Family*> Victors(World& world, int stage) {  // the first one first
  std::vector<const Family*> victors;
  for (const auto& [id, family] : Families(world))
    if (SiegeOf(world, id, stage).won) victors.push_back(&family);
  std::ranges::stable_sort(victors, {}, [&](auto* family) { return SiegeOf(world, family->id, stage).won; });
  return victors;
}

Amounts Award(Player& me, int stage, RewardKind kind) {
  for (const Row& row : me.world->tables["FamilyDungeonPreview"].rows)
    if (row.Int("DungeonId") == stage && row.Int("Type") == kind) return Reward(me, row.Text("Reward"));
  return {};
}

// --- the fight

struct Assault : Instance {
  Assault(int family, const Row& stage) : family(family), stage(stage) {}
  int family;
  const Row& stage;
  int boss = 0;  // the unit
  struct Fighter {
    int damage = 0, deaths = 0;
    double until = 0;
    bool done = false;  // has been shown its result
  };
  std::map<int, Fighter> fighters;  // by uid

  Siege& Record() { return SiegeOf(*world, family, stage.Id()); }
  bool MonstersPay() const override { return false; }

  void WakeBoss() {
    Monster& monster = Spawn(*world, BossOf(*world, stage).Id(), zone, {2, -2});
    boss = monster.id;
    monster.hp -= Record().wounds;
  }

  void Arrived(Player& me) override {
    constexpr int Helpers = 3;
    fighters[me.Uid()] = {.until = world->now + FightSeconds};
    if (Record().won || !FamilyOf(me)) return;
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
    share.best = std::max(share.best, fighters[player->Uid()].damage += damage);
    Record().wounds = std::min(target.maxHp, Record().wounds + damage);
    target.hp = std::min(target.hp, target.maxHp - Record().wounds);
  }

  void Fell(Unit& who, Unit&) override {
    if (const auto* player = dynamic_cast<Player*>(&who)) ++fighters[player->Uid()].deaths;
    if (who.id != boss) return;
    Record().wounds = who.maxHp;
    Record().won = world->Clock();
    TellBoard();
    for (Player* player : world->Guests(zone)) {
      fighters[player->Uid()].done = true;
      TellEnd(*player,
              PKS_ZC_FAMILY_DUNGEON_KILL_REWARD{.Rewards = AsRewardItems(Award(*player, stage.Id(), ForTheKill))});
    }
    for (Player* member : world->Guests())
      if (member->character->family == family) TellOfFamily(*member);
  }

  void TellBoard() {
    PKS_ZC_FAMILY_DUNGEON_VIEW view{.pcNum = static_cast<int>(world->In<Player>(zone).size())};
    const auto best = Record().Ranked(&Siege::Share::best);
    for (const int uid : PageOf(best, 0, 3))
      view.Single.push_back({uid, NameOf(*world, uid), 0, Record().Of(uid).best});
    for (const auto& [uid, fighter] : fighters) view.Current.push_back({uid, NameOf(*world, uid), 0, fighter.damage});
    world->Tell(zone, view);
  }

  void TellResult(Player& me) {
    Fighter& fighter = fighters[me.Uid()];
    fighter.done = true;
    me.side = Bystanders;
    TellBoard();  // it shows the same numbers
    const auto best = Record().Ranked(&Siege::Share::best);
    Player& champion = best.empty() || !Somebody(*world, best[0]) ? me : *Somebody(*world, best[0]);
    const auto looks = Describe(champion);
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
    if (Record().won || !world->Every(2)) return;
    TellBoard();
    bool anybodyFights = false;
    for (Player* player : world->Guests(zone)) {
      const Fighter& fighter = fighters[player->Uid()];
      if (player->arrived && !fighter.done && world->now > fighter.until) TellResult(*player);
      anybodyFights |= !fighter.done;
    }
    if (anybodyFights) return;
    for (Companion* helper : world->In<Companion>(zone)) Dismiss(*helper);
  }
};

Assault* AssaultOn(World& world, int family, int stage) {
  for (auto& [zone, instance] : world.instances)
    if (auto* open = dynamic_cast<Assault*>(instance.get());
        open && open->family == family && open->stage.Id() == stage)
      return open;
  return nullptr;
}

void Enter(Player& me, const PKS_CZ_ENTER_FAMILY_DUNGEON& m) {
  using enum PKS_ZC_ENTER_FAMILY_DUNGEON::RESULT;
  World& world = *me.world;
  const auto refuse = [&](auto why) { me.Send(PKS_ZC_ENTER_FAMILY_DUNGEON{.Result = why}); };
  const Row& stage = world.tables["Stage"][m.DungeonId];
  const Family* family = FamilyOf(me);
  if (!family || !IsFamilyStage(world, m.DungeonId) || me.level < stage.Int("RoleLv") ||
      SiegeSeenBy(me, stage.Id()).won || (stage.Int("PreStage") > 0 && !SiegeSeenBy(me, stage.Int("PreStage")).won))
    return refuse(DUNGEON_ERROR);
  if (me.Currency(EntriesLeft) < 1) return refuse(COUNT_ERROR);
  Assault* assault = AssaultOn(world, family->id, stage.Id());
  if (assault &&
      std::ssize(world.Guests(assault->zone)) >= world.tables["FamilyDungeonConfig"][1].Int("BattleTotalCnt"))
    return refuse(FULL);
  AddToCounter(me, EntriesLeft, -1);
  if (!assault) {
    assault = &Open<Assault>(world, stage.Int("Scene"), family->id, stage);
    assault->WakeBoss();
  }
  EnterDungeon(me, *assault, {.DungeonId = stage.Id()});
  Did(me, {.what = "DUNGEON", .id = stage.Id()});
}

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
  if (!Pay(me, Diamonds, me.world->tables["DungeonCost"][bought + 1].Int("Family"))) return answer(DIAMOND);
  AddToCounter(me, EntriesBought);
  AddToCounter(me, EntriesLeft);
  answer(SUCCESS);
}

// --- between fights

void AddStages(Player& me, PKS_ZC_FAMILY_NOTIFY& notice) {
  World& world = *me.world;
  for (const Row* stage : Stages(world)) {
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

// Who has nothing to get is shown how things stand.
void Collect(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_REWARD& m) {
  const Siege siege = SiegeSeenBy(me, m.Stage);
  if (!siege.won || siege.Of(me.Uid()).total == 0 || siege.Of(me.Uid()).rewarded) return TellOfFamily(me);
  SiegeOf(*me.world, FamilyOf(me)->id, m.Stage).shares[me.Uid()].rewarded = true;
  PKS_ZC_FAMILY_DUNGEON_REWARD reward{.Pass = AsRewardItems(Award(me, m.Stage, ForPassing)),
                                      .rank = siege.RankOf(me.Uid(), &Siege::Share::total)};
  if (Victors(*me.world, m.Stage)[0] == FamilyOf(me)) reward.First = AsRewardItems(Award(me, m.Stage, ForTheFirstKill));
  if (reward.rank <= 10) reward.Damage = AsRewardItems(Award(me, m.Stage, ForTheBestTen));
  me.Send(reward);
}

void RankKills(Player& me, const PKS_CZ_GET_FAMILY_DUNGEON_FIRST& m) {
  World& world = *me.world;
  PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST list{.uid = me.Uid()};
  if (IsFamilyStage(world, m.Stage))
    for (const Family* family : Victors(world, m.Stage))
      list.Infos.push_back({family->id, family->name, NameOf(world, family->Chief()),
                            SiegeOf(world, family->id, m.Stage).won.ToString()});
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
  std::erase_if(uids, [&](int uid) { return !Somebody(*me.world, uid); });
  PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST list{.uid = me.Uid(),
                                                    .page = m.Page,
                                                    .totle = static_cast<int>(uids.size()),
                                                    .myself = line(me),
                                                    .rank = siege.RankOf(me.Uid(), &Siege::Share::total)};
  for (const int uid : PageOf(uids, m.Page)) list.Infos.push_back(line(*Somebody(*me.world, uid)));
  me.Send(list);
}

// --- before the player came

// The older a family, the further it has come: one boss for each of its levels after the first, and a part of the next.
void WriteHistory(World& world) {
  if (!sieges(world).byStage.empty()) return;
  for (const auto& [id, family] : Families(world)) {
    int toSlay = family.Level(world) - 1;
    for (const Row* stage : Stages(world)) {
      if (toSlay < 0) break;
      Siege& siege = SiegeOf(world, id, stage->Id());
      siege.wounds = toSlay > 0 ? LifeOf(world, *stage) : LifeOf(world, *stage) / 8 * 3;
      if (toSlay > 0) siege.won = world.Clock().AddMinutes(-3000.0 * toSlay - id % 8 * 317);
      --toSlay;
      const auto members = MembersOf(world, family);
      std::int64_t power = 1;
      for (const Player* member : members) power += member->power;
      for (const Player* member : members) {
        const auto total = static_cast<int>(std::int64_t{siege.wounds} * member->power / power);
        siege.shares[member->Uid()] = {.total = total, .best = total * (4 + member->Uid() % 4) / 9};
      }
    }
  }
}

// The veteran has had its share in the slain ones, and hasn't yet fetched the reward of the last.
void JoinHistory(Player& me) {
  for (const Row* stage : Stages(*me.world)) {
    Siege& siege = SiegeOf(*me.world, VeteransFamily, stage->Id());
    const bool isLast = !SiegeOf(*me.world, VeteransFamily, stage->Int("NextStage")).won;
    if (siege.won) siege.shares[me.Uid()] = {.total = siege.wounds / 9, .best = siege.wounds / 14, .rewarded = !isLast};
  }
}

const Answers answers{Enter, GiveUp, BuyEntry, ListStages, Collect, RankKills, RankFights, RankTotals};
const Additions additions{AddStages};
const Feature feature{{.step = WriteHistory, .veteran = JoinHistory}};  // the families are there after the start

}  // namespace
}  // namespace practice
