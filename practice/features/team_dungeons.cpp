// The dungeons of teams: who may enter, what it costs, and the ordinary kind, whose boss waits at the end of its way.
#include <algorithm>

#include "base/text.h"
#include "net/messages/items.h"
#include "net/messages/teams.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/room.h"
#include "practice/team_run.h"
#include "practice/teams.h"
#include "practice/victory.h"

namespace practice {
namespace {

enum Type { Materials = 9, Jewels = 10, Equipment = 11, Boss = 12, Guard = 14, Vault = 18, Tower = 23 };
struct Kind {
  int type;
  int entries = 0, bought = 0;                    // the currencies that count them; 0: as often as one likes
  const char *limit = nullptr, *price = nullptr;  // the columns of VIP and DungeonCost
};
// A type missing from this table isn't a team dungeon for Enter and TeamStage. Kinds without a
// price column can't be bought: BuyEntry answers COUNT for them.
constexpr Kind TeamKinds[] = {{Materials, 33, 30, "TeamNormalDungeonBuyFreq_1", "TeamNormal_1"},
                              {Jewels, 42, 40, "TeamNormalDungeonBuyFreq_2", "TeamNormal_2"},
                              {Equipment, 43, 41, "TeamNormalDungeonBuyFreq_3", "TeamNormal_3"},
                              {Boss, 39},
                              {Guard, 34},
                              {Vault, 58},
                              {Tower, 69}};
const Kind* KindOf(int type) {
  const auto* found = std::ranges::find(TeamKinds, type, &Kind::type);
  return found == std::end(TeamKinds) ? nullptr : found;
}

// A pack at each point of the zone's way, and the boss at the last.
struct Clearing final : TeamRun {
  using TeamRun::TeamRun;
  int boss = 0;
  bool slain = false;

  // DungeonPos holds points as "x,z" joined by "_". With four points and two ordinary kinds, the
  // first three points get three monsters each, of kinds 0, 1 and 0, and the last gets the boss
  // alone. A way of more than one point needs at least one ordinary kind, since the index is taken
  // modulo their number.
  void Begin(Player&) override {
    constexpr int Pack = 3;
    const auto way = base::Split(world->ZoneRow(zone).Text("DungeonPos"), "_");
    const auto kinds = Kinds(false);
    for (std::size_t i = 0; i < way.size(); ++i) {
      const auto xz = base::SplitInts(way[i], ",");
      const Point at{static_cast<float>(xz.at(0)), static_cast<float>(xz.at(1))};
      if (i + 1 == way.size()) boss = Release(Kinds(true).at(0), at, 60).id;
      else
        for (int n = 0; n < Pack; ++n) Release(kinds.at(i % kinds.size()), RoomNear(*world, zone, at, 2), 6);
    }
  }
  // In the vault the boss's fall is only noted here; Win follows through End once a game has
  // reported it.
  void Fell(Unit& who, Unit&) override {
    if (who.id != boss) return;
    slain = true;
    if (stage.Int("Type") != Vault) Win();  // there the game reports the victory
  }
};

bool Enter(Player& me, const PKS_CZ_ENTER_DUNGEON& m) {
  const Row& stage = me.world->tables["Stage"][m.DungeonId];
  if (m.Type != PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon || !KindOf(stage.Int("Type"))) return false;
  LeadTeamIn(me, stage);
  return true;
}

// Each member's game reports the victory; the first report counts.
bool End(Player& me, const PKS_CZ_DUNGEON_END&) {
  Clearing* run = InstanceOf<Clearing>(me);
  // A report before the boss has fallen counts for nothing. Several members may each schedule a
  // Win; the later ones return at once because the first has set over.
  if (!run || !run->slain) return false;
  run->After(0, [run] { run->Win(); });
  return true;
}

void BuyEntry(Player& me, const PKS_CZ_BUY_TEAM_DUNGEON_COUNT& m) {
  using Result = PKS_ZC_BUY_TEAM_DUNGEON_COUNT::RESULT;
  const auto answer = [&](Result result) { me.Send(PKS_ZC_BUY_TEAM_DUNGEON_COUNT{m.dungeonType, result}); };
  const Kind* kind = KindOf(m.dungeonType);
  if (!kind || !kind->price) return answer(Result::COUNT);
  const int bought = me.Currency(kind->bought);
  // The row is that of the next purchase: after two purchases the third is priced by row 3. Where
  // the table has no such row buying ends, even if the VIP limit allows more.
  const Row& prices = me.world->tables["DungeonCost"][bought + 1];
  if (!prices.Id() || bought >= me.world->tables["VIP"][me.character->vip].Int(kind->limit))
    return answer(Result::COUNT);
  if (!Pay(me, Diamonds, prices.Int(kind->price))) return answer(Result::DIAMOND);
  AddToCounter(me, kind->bought);
  AddToCounter(me, kind->entries);
  answer(Result::SUCCESS);
}

// Using a treasure key opens the lobby of the vault. Each run of a team that is found there takes a key.
constexpr int TreasureKey = 31302, VaultStage = 18001;
// PaysWithKey binds a shown key by writing the team's id here. Team ids go on rising because
// Parties keeps lastId, so an old id doesn't match a new team.
struct KeyRing {
  bool isShown = false;
  int team = 0;
  KEEP(isShown, team)
};
const Kept<KeyRing> keyRings("TreasureKeys");
bool ShowKey(Player& me, const PKS_CZ_ITEM_USE& m) {
  const PKS_ZC_ITEM* item = FindItem(me, m.Uid);
  if (!item || item->type_id != TreasureKey || me.level < me.world->tables["Stage"][VaultStage].Int("RoleLv"))
    return false;
  keyRings(me).isShown = true;
  me.Send(PKS_ZC_ITEM_USE{.TypeId = TreasureKey, .InstanceId = me.id});
  me.Send(PKS_ZC_TREASURE_TEAM_DUNGEON{.DungeonId = VaultStage});
  return true;
}

// The member has to be in a team. A key shown beforehand is bound to the team of this moment:
// shown in team 7, it also serves later runs of team 7, but not those of team 8. Each run that it
// serves takes one more key.
bool PaysWithKey(Player& member) {
  KeyRing& keys = keyRings(member);
  const int team = PartyOf(member)->id;
  if (std::exchange(keys.isShown, false)) keys.team = team;
  if (keys.team != team || !Pay(member, TreasureKey, 1)) return false;
  Did(member, {.what = "USE", .id = TreasureKey});
  return true;
}

// Members without an entry left, or a key for the vault, only help.
bool PaysItsWay(Player& member, const Kind& kind) {
  // The entry is tested first and deducted last, so a member without an entry keeps its key and
  // one without a key keeps its entry. False doesn't bar the way: TakeIn merely leaves the member
  // out of m_rewarded.
  if (kind.entries && member.Currency(kind.entries) < 1) return false;
  if (kind.type == Vault && !PaysWithKey(member)) return false;
  if (kind.entries) AddToCounter(member, kind.entries, -1);
  return true;
}

const Answers answers{Enter, End, BuyEntry, ShowKey};
const Feature feature{{.veteran = [](Player& me) { Give(me, TreasureKey, 2); }}};

}  // namespace

const Row& TeamStage(World& world, int scene) {
  for (const Row& stage : world.tables["Stage"].rows)
    if (stage.Int("Scene") == scene && KindOf(stage.Int("Type"))) return stage;
  return world.tables["Stage"][0];
}

bool IsForOneCamp(const Row& stage) { return stage.Int("Type") == Boss || stage.Int("Type") == Guard; }
// For kinds of one camp, two players without a camp can't follow each other: camp 0 is refused
// even when equal.
bool CanFollow(Player& captain, Player& other, const Row& stage) {
  if (other.level < stage.Int("RoleLv") || (stage.Int("Type") == Boss && !CanChallenge(other, stage))) return false;
  return !IsForOneCamp(stage) || (other.character->camp && other.character->camp == captain.character->camp);
}

void LeadTeamIn(Player& captain, const Row& stage) {
  using enum PKS_ZC_ENTER_DUNGEON::RESULT;
  World& world = *captain.world;
  const auto refuse = [&](PKS_ZC_ENTER_DUNGEON::RESULT why, int member = 0) {
    captain.Send(PKS_ZC_ENTER_DUNGEON{.Result = why, .DungeonId = stage.Id(), .memberUid = member, .startTime = ""});
  };
  // An empty team has to be refused before PartyOf and HasToWait are used, as both rely on there
  // being a party.
  const auto team = Teammates(captain);
  if (team.empty()) return refuse(FAIL_NO_TEAM);
  if (PartyOf(captain)->captain != captain.Uid()) return refuse(FAIL_NOT_TEAM_CAPTAIN);
  if (HasToWait(captain)) return refuse(FAIL_TEAM_MEMBER_OFFLINE);
  if (stage.Int("Type") == Boss) return LeadToTheBoss(captain, stage);
  if (std::ssize(team) < stage.Int("LeastPcCount")) return refuse(FAIL_TEAM_MEMBER_COUNT);
  for (const Player* member : team) {
    if (member->level < stage.Int("RoleLv")) return refuse(FAIL_MEMBER_LEVEL, member->Uid());
    if (IsForOneCamp(stage) && member->character->camp != captain.character->camp) return refuse(FAIL_NOT_SAMP_CAMP);
  }
  if (stage.Int("Type") == Guard) OpenGuard(world, stage).TakeIn(captain);
  else if (stage.Int("Type") == Tower) OpenTower(world, stage).TakeIn(captain);
  else Open<Clearing>(world, stage.Int("Scene"), stage).TakeIn(captain);
}

// --- what all kinds have

void TeamRun::TakeIn(Player& captain) {
  SetOff(*world, *PartyOf(captain));
  for (Player* member : Teammates(captain)) {
    m_members.push_back(member->Uid());
    m_points[member->Uid()] = 0;
    // Those of the company neither pay nor enter here; Arrived summons them.
    if (member->Wanders()) continue;
    if (PaysItsWay(*member, *KindOf(stage.Int("Type")))) m_rewarded.insert(member->Uid());
    EnterDungeon(*member, *this, {.DungeonId = stage.Id()});
  }
}

void TeamRun::Arrived(Player& me) {
  // A nonzero m_attack marks that somebody has arrived, and max(1, ...) keeps the mark even for an
  // attack of 0. The first to arrive sets the strength of the monsters for the whole run. Both
  // values have to be there before Begin, as Release reads them.
  if (m_attack) return;
  m_attack = std::max(1, me.attack);
  m_life = me.maxHp;
  for (const int uid : m_members)
    if (uid >= FirstCompanion) Summon(*world, uid, zone, me.to).follows = me.id;
  Begin(me);
}

void TeamRun::Step() {
  if (m_attack && !over) Go();
  // Only wandering members are told of here, and only when their life has changed. TellOfLife
  // skips them and covers the players.
  if (!world->Every(0.5)) return;
  for (const Player* member : world->In<Player>(zone))
    if (member->Wanders() && std::ranges::count(m_members, member->Uid()) &&
        std::exchange(m_toldLife[member->Uid()], member->hp) != member->hp)
      world->Tell(zone, PKS_ZC_TEAM_MEMBER_HP{member->Uid(), member->hp, member->maxHp}, member);
}

void TeamRun::End() {
  over = true;
  for (Monster* monster : world->In<Monster>(zone)) {
    monster->harmless = true;
    monster->route.clear();
  }
  for (Player* member : world->In<Player>(zone)) {
    Heal(*member, member->maxHp);
    world->Tell(zone, PKS_ZC_TEAM_MEMBER_HP{member->Uid(), member->maxHp, member->maxHp}, member);
  }
}

// One star for the victory, one for speed, one for health.
void TeamRun::Win() {
  constexpr double Quick = 180;
  if (over) return;
  // End heals everybody in the zone, so it has to come after this loop; called earlier, it would
  // earn every player the star for health.
  for (Player* player : world->Guests(zone)) {
    const Stars stars = Stars::Won((world->now - opened < Quick ? 2 : 0) | (player->hp * 2 > player->maxHp ? 4 : 0));
    const Amounts prize = Prize(*player);
    Give(*player, prize);
    Did(*player, {.what = "DUNGEON", .id = stage.Id()});
    player->Send(
        PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(prize), .StarCount = stars.Count(), .StarState = stars.State()});
    DealPrizeCards(*player, stage);
  }
  End();
}

// Entries are "mark:monster", where mark 1 is a boss. From "1:500|2:501|2:502", Kinds(true) gives
// 500 and Kinds(false) gives 501 and 502.
std::vector<int> TeamRun::Kinds(bool bosses) const {
  std::vector<int> kinds;
  for (const auto& entry : base::Split(stage.Text("MonsterID"), "|", base::EmptyParts::Drop))
    if (const auto parts = base::SplitInts(entry, ":"); (parts.at(0) == 1) == bosses) kinds.push_back(parts.at(1));
  return kinds;
}

// Strength follows the player who arrived first. An attack of 100 and 6 blows make a life of 100 *
// 2 * 6 = 1200; against a table life of 4000, Spawn gets the factor 0.3. A player's life of 10000
// gives a boss an attack of 5000 and others 2000.
Monster& TeamRun::Release(int monster, Point at, int blowsToSlay) {
  constexpr int Blow = 2;  // about twice the attack
  const Row& row = world->tables["Monster"][monster];
  const auto life = static_cast<float>(m_attack * Blow * blowsToSlay);
  Monster& released = Spawn(*world, monster, zone, at, life / row.Float("PRO_MAX_HP"));
  released.attack = m_life / (row.Int("IsBoss") == 1 ? 2 : 5);
  return released;
}

Amounts TeamRun::Prize(Player& player) const {
  return Roll(player,
              IsRewarded(player) ? stage.Text("Reward") : world->tables["ConstConfig"][1].Text("TeamHelpRewardItem"));
}

void TeamRun::Score(const Unit& who, int points) {
  if (const auto* player = dynamic_cast<const Player*>(&who)) m_points[player->Uid()] += points;
}

base::List<PKS_ZC_DAMAGE_RANK> TeamRun::Ranking() const {
  base::List<PKS_ZC_DAMAGE_RANK> ranking;
  for (const auto [uid, points] : m_points)
    if (const Player* player = Somebody(*world, uid))
      ranking.push_back({.damage = points, .uid = uid, .camp = player->character->camp, .name = player->name});
  // Ties keep the order of m_points, and ranks aren't shared: two members with equal points at the
  // top get 1 and 2.
  std::ranges::stable_sort(ranking, std::greater(), &PKS_ZC_DAMAGE_RANK::damage);
  int rank = 0;
  for (auto& entry : ranking) entry.rank = ++rank;
  return ranking;
}

}  // namespace practice
