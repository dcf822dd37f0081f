// vek_bench: each file beside this one measures one subject. `tools/bench SUBJECT` builds and runs it.
#include <benchmark/benchmark.h>

BENCHMARK_MAIN();
