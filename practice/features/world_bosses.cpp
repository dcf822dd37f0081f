// The bosses of the world sleep on their plain, and wake for a while at the times of the table. A team fights one in
// its lair, beside some others, and is paid by its damage.
#include <algorithm>

#include "base/number.h"
#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/quests.h"
#include "net/messages/teams.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/monster.h"
#include "practice/news.h"
#include "practice/team_run.h"
#include "practice/teams.h"
#include "practice/zones.h"

namespace practice {
namespace {

// Decides when the bosses can be fought, admits teams to a lair and pays them when the boss falls.
// The start of the current waking ties it together: LeadToTheBoss checks it against each member's
// last win and hands it to BossFight, which writes it down for everyone it pays. One win for each
// boss and waking follows from that, with no daily reset. Beside this, the step spreads news of
// victories by the company.
struct Hunts {
  std::map<int, base::DateTime> won;  // stage → the waking in which it was
  KEEP(won)
};
const Kept<Hunts> huntsOf("WorldBosses");

// When they woke; empty while they sleep.
base::DateTime Waking(World& world) {
  const Row& config = world.tables["ConstConfig"][1];
  const base::DateTime now = world.Clock();
  const auto awake = base::TimeSpan::Parse(config.Text("TeamBossHideTime"));
  for (const auto& time : base::Split(config.Text("TeamBossRefreshTime"), "|", base::EmptyParts::Drop)) {
    const auto parts = base::SplitInts(time, ":");
    const base::DateTime woke = now.Date().AddSeconds(parts.at(0) * 3600 + parts.at(1) * 60);
    if (woke <= now && now - woke < awake) return woke;
  }
  return {};
}

// With "1:2|2:1.5" rank 2 gets 1.5; a rank that is not listed keeps its gold as it is.
float GoldFactor(World& world, int rank) {
  for (const auto& entry : base::Split(world.tables["ConstConfig"][1].Text("TeamBossRankFactor"), "|"))
    if (const auto parts = base::Split(entry, ":"); base::ToInt(parts.at(0)) == rank) return base::ToFloat(parts.at(1));
  return 1;
}

struct BossFight final : TeamRun {
  BossFight(const Row& row, base::DateTime waking) : TeamRun(row), waking(waking) {}
  // Fixed when the lair opens, so a boss that falls after its time still counts for the waking in
  // which the fight began.
  base::DateTime waking;
  int boss = 0;

  bool MonstersPay() const override { return false; }
  void Begin(Player& me) override {
    constexpr Point Throne{2, -2}, Island{-4, 4};
    constexpr int Others = 3;
    boss = Release(Kinds(true).at(0), Throne, 260).id;
    int summoned = 0;
    // Looks through the company until three have come; those of the captain's own party are passed
    // over.
    for (Player* other : CompanyNear(*world, me.level, CompanySize))
      if (summoned < Others && IsOnline(*world, other->Uid()) && PartyOf(*other) != PartyOf(me)) {
        Summon(*world, other->Uid(), zone, Island);
        ++summoned;
      }
  }
  void Struck(Unit& target, Unit& by, int damage) override {
    // Blows against anything but the boss do not count for the ranking.
    if (target.id == boss) Score(by, damage);
  }
  void Fell(Unit& who, Unit& by) override {
    if (who.id != boss) return;
    End();
    // The last blow may come from a unit that is no player; then there is no news, but the guests
    // are paid all the same.
    if (const auto* victor = dynamic_cast<Player*>(&by))
      TellNews(*world, News::WorldBossSlain, {*victor, Kinds(true).at(0)});
    for (Player* player : world->Guests(zone)) PayOut(*player, by);
  }

  void PayOut(Player& me, const Unit& killer) {
    PKS_ZC_DUNGEON_REWARD::TEAM_BOSS_EXT_REWARD part{.heroName = killer.name, .rankList = Ranking()};
    const auto mine = std::ranges::find(part.rankList, me.Uid(), &PKS_ZC_DAMAGE_RANK::uid);
    // Read without a test, so the ranking must list every player in the zone, even one with no
    // damage.
    part.rank = mine->rank;
    Amounts prize = mine->damage > 0 ? Prize(me) : Amounts();
    // Only gold depends on the rank: 1000 at a factor of 1.5 becomes 1500, with fractions dropped.
    // It is changed before Give, so the message shows what was really given.
    for (Amount& amount : prize)
      if (amount.id == Gold)
        amount.count = static_cast<int>(static_cast<float>(amount.count) * GoldFactor(*world, part.rank));
    Give(me, prize);
    if (&killer == &me) part.Rewards = AsRewardItems(Reward(me, "1:1000|3:5000"));
    // Also set for a player who did no damage and got no prize: the waking is used up for it.
    huntsOf(me).won[stage.Id()] = waking;
    Did(me, {.what = "DUNGEON", .id = stage.Id()});
    TellEnd(me, PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(prize), .StarState = "", .teamBossReward = part});
  }
};

void Enter(Player& me, const PKS_CZ_ENTER_TEAM_BOSS_DUNGEON& m) {
  constexpr int NoSuchBoss = 29;
  // A boss and its stage share one id, which is why the wins can be looked up by either.
  if (!me.world->tables["TeamBossNPC"][m.dungeonId].Id()) me.Send(PKS_ZC_ENTER_TEAM_BOSS_DUNGEON{.result = NoSuchBoss});
  else LeadTeamIn(me, me.world->tables["Stage"][m.dungeonId]);
}

bool Disturb(Player& me, const PKS_CZ_CHARACTER_TRIGGER& m) {
  const Unit* npc = me.world->Find(m.target_instance_id);
  // While the bosses are awake this declines, as it does for any other npc.
  if (!npc || npc->kind != Unit::NPC || Waking(*me.world)) return false;
  if (!IsWorldBoss(me.world->tables["NPC"][std::string_view(npc->name)])) return false;
  me.Send(PKS_ZC_INTERACTION{.sender_instance_id = npc->id, .message = "TeamBossGone", .argString = ""});
  return true;
}

bool Travel(Player& me, const PKS_CZ_QUEST_WRAP& m) {
  constexpr int WorldMap = 4;
  const auto& bosses = me.world->tables["TeamBossNPC"].rows;
  if (m.targetType != WorldMap || me.level < me.world->ZoneRow(m.targetID).Int("mapLv") ||
      std::ranges::none_of(bosses, [&](const Row& boss) { return boss.Int("MapID") == m.targetID; }))
    return false;
  EnterZone(me, m.targetID);
  return true;
}

// Other teams hunt them, too: those of the company who stand nowhere to be seen.
void HuntWithTheCompany(World& world) {
  constexpr double NowAndThen = 20 * 60;
  if (!world.Every(NowAndThen) || !Waking(world)) return;
  const auto& bosses = world.tables["TeamBossNPC"].rows;
  // No fight takes place: a boss is drawn, and the first fitting member of the company is named as
  // its victor.
  const Row& stage = world.tables["Stage"][bosses.at(world.chance.Index(0, std::ssize(bosses))).Id()];
  for (const Player* one : CompanyNear(world, stage.Int("RoleLv") + world.chance.Range(2, 20), CompanySize))
    if (IsOnline(world, one->Uid()) && !world.FindPlayer(one->Uid()))
      return TellNews(world, News::WorldBossSlain, {*one, base::SplitInts(stage.Text("MonsterID"), ":|").at(1)});
}

const Answers answers{Enter, Disturb, Travel};
const Feature feature{{.step = HuntWithTheCompany}};

}  // namespace

bool CanChallenge(Player& me, const Row& boss) {
  const base::DateTime waking = Waking(*me.world);
  // The first test matters: while they sleep the waking is empty, and an older win would differ
  // from it and pass.
  return waking && huntsOf(me).won[boss.Id()] != waking;
}

void LeadToTheBoss(Player& captain, const Row& stage) {
  enum Refusal { TooYoung = 16, TooFew = 26, NoCamp = 27, Asleep = 29, OtherCamp = 30, WonAlready = 32 };
  const auto refuse = [&](Refusal why, Player* because = nullptr) {
    const PKS_ZC_ENTER_TEAM_BOSS_DUNGEON answer{why, because ? because->Uid() : 0};
    captain.Send(answer);
    if (because && because != &captain) because->Send(answer);  // or it would wait for ever for the company's captain
  };
  // Every member is checked before the lair is opened, so a refused team leaves none behind. The
  // waking is read once, so that the win is booked under the same one that was checked here.
  const auto team = Teammates(captain);
  const base::DateTime waking = Waking(*captain.world);
  if (!waking) return refuse(Asleep);
  if (std::ssize(team) < stage.Int("LeastPcCount")) return refuse(TooFew);
  if (!captain.character->camp) return refuse(NoCamp);
  for (Player* member : team) {
    if (member->level < stage.Int("RoleLv")) return refuse(TooYoung, member);
    // Names nobody, so the answer carries 0 and only the captain gets it.
    if (member->character->camp != captain.character->camp) return refuse(OtherCamp);
    if (huntsOf(*member).won[stage.Id()] == waking) return refuse(WonAlready, member);
  }
  Open<BossFight>(*captain.world, stage.Int("Scene"), stage, waking).TakeIn(captain);
}

}  // namespace practice
