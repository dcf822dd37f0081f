// A full bag: what its screens ask of it.
#include <benchmark/benchmark.h>

#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "net/messages/items.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/player.h"

// 300 items of the practice world, some of them worn.
static void FillBag() {
  // The inventory lives as long as the process and is shared by the three benchmarks here, so
  // whichever runs first fills it and the others leave it as it is.
  if (!PLAYER::inven.Empty()) return;
  for (auto& file : std::filesystem::recursive_directory_iterator("content/XML"))
    if (file.path().extension() == ".xml")
      DataListManager::inst.Parse("", DataListManager::ReadFile(file.path().string()));
  // The tables must be parsed by now, since the cards below are picked from "Card".
  auto info = Make<Actor_Info>();
  info->level = 50;
  info->currencies.Set(CurrenciesType::GOLD, 1'000'000);
  CharacterManager::m_actorInfo_list.Set(PLAYER::current_character_Id, info);
  auto& cards = *DataListManager::inst.GetDataList("Card");
  int slots = 0;
  for (int i = 0; i < 300; ++i) {
    // The index wraps round when the table has fewer than 300 rows, so types repeat while uids
    // stay distinct, 1 to 300. The table needs at least one row.
    Row row = cards.GetByIndex(i % cards.Count());
    // Slots fill strictly in order: equipment of ItemType 0 is worn first, with equip_index 0, and
    // only then can one of ItemType 1 be worn, up to ItemType 5.
    bool worn = row.GetInt("Type") == Share::Equipment && row.GetInt("ItemType") == slots && slots < 6;
    PLAYER::AddCard({.uid = static_cast<std::uint64_t>(i + 1),
                     .type_id = row.ID(),
                     .equip_index = worn ? slots++ : -1,
                     .pileNum = 5});
  }
  PLAYER::BindEquipList();
}

static void BagOpen(benchmark::State& state) {
  FillBag();
  for (auto _ : state) PLAYER::InitPackage();
}
BENCHMARK(BagOpen)->Name("bag/sorted and grouped")->Unit(benchmark::kMicrosecond);

static void BagRecommend(benchmark::State& state) {
  FillBag();
  for (auto _ : state) benchmark::DoNotOptimize(PLAYER::GetRecommendList());
}
BENCHMARK(BagRecommend)->Name("bag/better equipment")->Unit(benchmark::kMicrosecond);

static void BagRecipes(benchmark::State& state) {
  FillBag();
  // Done once before the loop, so only the two lists are timed.
  PLAYER::InitPackage();
  for (auto _ : state) {
    benchmark::DoNotOptimize(PLAYER::ComposableList());
    benchmark::DoNotOptimize(PLAYER::DecomposableList());
  }
}
BENCHMARK(BagRecipes)->Name("bag/what can be combined")->Unit(benchmark::kMicrosecond);
