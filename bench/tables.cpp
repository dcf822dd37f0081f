// Parsing table texts into the store, beside what the XML parser alone takes for the same text.
#include <benchmark/benchmark.h>
#include <pugixml.hpp>

#include "base/format.h"
#include "config/data_list_manager.h"

// Builds the text on the first call and keeps it, so all three benchmarks read the same one.
static const std::string& TwentyMegabytes() {
  static const std::string text = [] {
    std::string t = "<idspace id=\"Bench\">\n";
    // The size is checked before each row, so the text passes 20 million bytes by less than a row,
    // plus the closing tag.
    for (int i = 0; t.size() < 20'000'000; ++i)
      t += Format(
          "  <row id=\"{0}\" name=\"Monster_{0}\" level=\"{1}\" PRO_MAX_HP=\"{2}\" PRO_ATK=\"{3}\" "
          "AtlasName=\"HeadAtlas\""
          " icon=\"head_{1}\" drop=\"3:1:1000:1000:10000|30001:2:1:1:5000\" NameCHS=\"史莱姆{1}\"/>\n",
          5000 + i, i % 100, i * 37, i * 3);
    return t + "</idspace>\n";
  }();
  return text;
}

static void TablesParserAlone(benchmark::State& state) {
  for (auto _ : state) {
    // The parser changes the buffer it works in, hence a copy, which is timed too. It is declared
    // before the document, so it outlives it.
    std::string text = TwentyMegabytes();
    pugi::xml_document document;
    document.load_buffer_inplace(text.data(), text.size());
    benchmark::DoNotOptimize(document.first_child());
  }
}
BENCHMARK(TablesParserAlone)->Name("tables/xml parser alone")->Unit(benchmark::kMillisecond);

static void TablesIntoStore(benchmark::State& state) {
  for (auto _ : state) {
    // A new store each pass, so no rows are there beforehand.
    DataListManager store;
    store.Parse("", TwentyMegabytes());
  }
}
BENCHMARK(TablesIntoStore)->Name("tables/into the store")->Unit(benchmark::kMillisecond);

static void TablesReadCell(benchmark::State& state) {
  DataListManager store;
  store.Parse("", TwentyMegabytes());
  int id = 0;
  // Goes round the ids 5000 to 54999; the text has about twice as many rows.
  for (auto _ : state) benchmark::DoNotOptimize(store.GetData("Bench", 5000 + id++ % 50000).GetInt("PRO_ATK"));
}
BENCHMARK(TablesReadCell)->Name("tables/read a cell");
