// One tick of the local battle: everybody fights, or nobody does anything.
#include <benchmark/benchmark.h>

#include "../tests/battle/dungeon.h"
#include "battle/local_server/skill_library.h"

namespace {

constexpr float Frame = 1 / 60.0f;

// Puts the monsters on a grid of 10 by 10 from (15, 15) to (24, 24): number 37 stands at (22, 18),
// and number 100 shares the place of number 0.
void Populate(Dungeon& dungeon, const char* monster, int count) {
  Client::OnClientResponse = [](std::uint32_t, std::string_view) {};
  for (int i = 0; i < count; ++i) dungeon.Spawn(monster, {15.0f + i % 10, 15.0f + i / 10 % 10});
  // The maximum is raised before the current health, so that the latter never exceeds it. Two
  // billion still fits a signed 32-bit number.
  for (auto& [id, unit] : dungeon.Map().MonsterList) unit->Nature.Set(NatureType::PRO_MAX_HP, 2'000'000'000);
  for (auto& [id, unit] : dungeon.Map().MonsterList) unit->Nature.Set(NatureType::CAL_HP, 2'000'000'000);
}

void BattleTick(benchmark::State& state) {
  Dungeon dungeon({.pets = 3, .place = {20, 20}, .health = 2'000'000'000});
  // The player and its three pets count too: an argument of 50 gives 46 slimes.
  Populate(dungeon, "Slime", static_cast<int>(state.range(0)) - 4);
  dungeon.Run(10);
  auto& monsters = dungeon.Map().MonsterList;
  int frame = 0;
  // Static, so that the handler can count without a capture; set to zero because the function may
  // run several times.
  static std::int64_t attacks;
  attacks = 0;
  // Installed after Populate, which sets a silent handler, and after the warm-up, so only blows of
  // the measured ticks count.
  Client::OnClientResponse = [](std::uint32_t id, std::string_view) {  // handling the answers is not measured
    attacks += id == PKS_ZC_CHARACTER_ATTACK::messageId || id == PKS_ZC_CHARACTER_SKILL::messageId;
  };
  for (auto _ : state) {
    dungeon.Player().Position = {20, 20};  // blows would knock it out of the crowd
    Monster& next = *monsters.EntryAt(++frame % monsters.Count()).value;
    next.AddBuff("ZhuoShao", {&dungeon.Player(), SkillLibrary::GetSkill(5988), {}, 10, 10, 10},
                 &next);  // most of them burn
    // A skill every half second, in turn: 111 at frame 30, 1103 at frame 60.
    if (frame % 30 == 0) dungeon.Cast(frame % 60 ? 111 : 1103, next);
    dungeon.Frame(Frame);
  }
  state.counters["attacks"] = benchmark::Counter(static_cast<double>(attacks), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BattleTick)->Name("battle-tick")->Arg(50)->Arg(200)->Arg(500)->Unit(benchmark::kMillisecond);

void IdleTick(benchmark::State& state) {
  // The player stands at least 26 units from the slimes on both axes. With it they are 200.
  Dungeon dungeon({.place = {50, 50}});
  Populate(dungeon, "Slime", 199);
  dungeon.Run(10);
  for (auto _ : state) dungeon.Frame(Frame);
}
BENCHMARK(IdleTick)->Name("battle-tick-idle")->Unit(benchmark::kMillisecond);

}  // namespace
