// At the town's gate monsters come down three lanes towards a crystal. In a guard dungeon they fight anybody in their
// way; in the tower defence they come in waves, and just run.
#include <algorithm>
#include <ranges>

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "net/messages/actors.h"
#include "net/messages/teams.h"
#include "practice/chat.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/team_run.h"

namespace practice {
namespace {

constexpr Point Crystal{4, -4};
constexpr Point Lanes[3][4] = {{{8, 19}, {7, 13}, {8, 8}, {8, 2}},
                               {{-12, 12}, {-9, 8}, {-4, 6}, {-1, 1}},
                               {{-19, -8}, {-13, -7}, {-8, -8}, {-2, -8}}};

struct Defence : TeamRun {
  using TeamRun::TeamRun;
  int sent = 0, slain = 0, escaped = 0;
  std::map<int, int> lanes;  // id of a monster on its way → its lane

  virtual void Changed(bool oneEscaped) = 0;

  // Sends one down the emptiest lane: quick players always have something to do. No more lanes are open than players.
  Monster& SendOne(int blowsToSlay) {
    const auto kinds = Kinds(false);
    const auto crowd = [this](int lane) { return std::ranges::count(lanes | std::views::values, lane); };
    const int open = std::clamp(static_cast<int>(world->In<Player>(zone).size()), 1, int{std::size(Lanes)});
    const auto next = [open](int number) { return number % open; };
    const int lane = std::ranges::min(std::views::iota(sent, sent + open) | std::views::transform(next), {}, crowd);
    const auto& way = Lanes[lane];
    Monster& monster = Release(kinds.at(static_cast<std::size_t>(sent++ / 3) % kinds.size()), way[0], blowsToSlay);
    monster.route.assign(way + 1, std::end(way));
    monster.route.push_back(Crystal);
    lanes[monster.id] = lane;
    return monster;
  }
  int OnTheWay() const { return static_cast<int>(lanes.size()); }

  // The first lane is the player's. Each of the company holds the end of another, and goes back there after a fight.
  void HoldTheLanes() {
    int guards = 0;
    for (Companion* guard : world->In<Companion>(zone)) {
      const Point post = Lanes[1 + guards++ % 2][2];
      guard->follows = 0;
      if (guard->route.empty() && Distance(guard->At(world->now), post) > 2) guard->route = {post};
    }
  }

  void Go() override {
    constexpr float Touch = 2;
    if (world->Every(1)) HoldTheLanes();
    for (Monster* monster : world->In<Monster>(zone)) {
      if (over || monster->Dead()) continue;
      if (monster->target && !monster->harmless) continue;
      if (Distance(monster->At(world->now), Crystal) > Touch) continue;
      world->Tell(zone, PKS_ZC_MONSTER_REMOVE{.instance_id = monster->id});
      lanes.erase(monster->id);
      world->Remove(monster->id);
      ++escaped;
      Changed(true);
    }
  }
  void Fell(Unit& who, Unit& by) override {
    if (who.kind != Unit::MONSTER || over) return;
    ++slain;
    lanes.erase(who.id);
    Score(by, 1);
    Changed(false);
  }
};

// Won when as many are slain as the stage's condition says. Then the others run back to where they came from.
struct GuardRun final : Defence {
  using Defence::Defence;
  static constexpr int MayEscape = 10, AtOnce = 6;
  int needed = 0;

  void Begin(Player&) override { needed = base::ToInt(base::Split(stage.Text("VictCond"), ":").at(2)); }
  void Go() override {
    if (world->Every(1) && OnTheWay() < AtOnce) SendOne(4);
    Defence::Go();
  }
  void Changed(bool oneEscaped) override {
    if (slain >= needed) {
      Win();
      for (Monster* monster : world->In<Monster>(zone))
        if (!monster->Dead()) monster->route = {Lanes[lanes.at(monster->id)][0]};
      return;
    }
    for (Player* player : world->Guests(zone))
      if (oneEscaped) SystemLine(*player, base::Format("水晶受到了攻击！还能承受 {0} 次", MayEscape - escaped));
      else if (slain % AtOnce == 0) SystemLine(*player, base::Format("还要击退 {0} 只怪物", needed - slain));
    if (escaped < MayEscape) return;
    End();
    world->TellEachGuest(zone,
                         PKS_ZC_DUNGEON_REWARD{.Result = PKS_ZC_DUNGEON_REWARD::RESULT::FAIL_NO_PASS, .StarState = ""});
  }
};

struct TowerRun final : Defence {
  using Defence::Defence;
  int wave = 0, waiting = 0;                // of this wave, still in the rifts
  double begins = 0;                        // on the world's clock
  std::map<int, std::pair<int, int>> told;  // by uid: the latest wave and allowance that were sent

  int Waves() const { return world->ZoneRow(zone).Int("MaxCount"); }
  int Allowance() const { return world->ZoneRow(zone).Int("MaxScore") - escaped; }

  // Sends each change to each player once, as soon as the player is there.
  void TellScore() {
    const std::pair score{wave, Allowance()};
    const int seconds = static_cast<int>(std::ceil(std::max(0.0, begins - world->now)));
    for (Player* player : world->Guests(zone))
      if (player->settled && std::exchange(told[player->Uid()], score) != score)
        player->Send(PKS_ZC_DUNGEON_COUNT_DOWN{wave, seconds * 1000, score.second});
  }
  void Go() override {
    Defence::Go();
    if (!over) TellScore();
  }
  void Begin(Player&) override { NextWave(); }
  void NextWave() {
    constexpr int Slow = 850;
    const int pause = wave == 0 ? 8 : 4;
    waiting = 6 + 2 * ++wave;
    begins = world->now + pause;
    for (int i = 0; i < waiting; ++i)
      After(pause + i * 0.8, [this] {
        if (over) return;
        --waiting;
        Monster& runner = SendOne(1 + wave / 4);
        runner.harmless = true;
        runner.speed = Slow;
      });
  }
  void Changed(bool oneEscaped) override {
    if (oneEscaped) TellScore();
    if (Allowance() <= 0) return Finish(wave - 1);
    constexpr int Stragglers = 4;  // for whom the next wave doesn't wait
    if (waiting > 0 || OnTheWay() > (wave == Waves() ? 0 : Stragglers)) return;
    if (wave == Waves()) Finish(wave);
    else NextWave();
  }

  // The stage's prize for half of the waves, and diamonds for all of them.
  void Finish(int held) {
    End();
    for (Player* player : world->Guests(zone)) {
      const bool rewarded = IsRewarded(*player);
      const Amounts prize = held * 2 >= Waves() ? Prize(*player) : Amounts();
      const Amounts extra = rewarded && held == Waves() ? Amounts{{Diamonds, Allowance()}} : Amounts();
      Give(*player, prize);
      Give(*player, extra);
      Did(*player, {.what = "DUNGEON", .id = stage.Id()});
      TellEnd(*player, PKS_ZC_DUNGEON_REWARD{.Rewards = AsRewardItems(prize),
                                             .StarState = "",
                                             .teamDefendReward = TEAM_DEFEND_EXT_REWARD{.Score = Allowance(),
                                                                                        .Count = held,
                                                                                        .Rewards = AsRewardItems(extra),
                                                                                        .rankList = Ranking(),
                                                                                        .Kill = slain}});
    }
  }
};

template <class Run>
TeamRun& OpenAtTheGate(World& world, const Row& stage) {
  TeamRun& run = Open<Run>(world, stage.Int("Scene"), stage);
  auto crystal = std::make_unique<Unit>(Unit::NPC);
  crystal->name = "GateCrystal";
  world.Add(std::move(crystal), run.zone, Crystal);
  return run;
}

}  // namespace

TeamRun& OpenGuard(World& world, const Row& stage) { return OpenAtTheGate<GuardRun>(world, stage); }
TeamRun& OpenTower(World& world, const Row& stage) { return OpenAtTheGate<TowerRun>(world, stage); }

}  // namespace practice
