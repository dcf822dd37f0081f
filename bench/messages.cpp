// Encoding plus decoding of the messages that a busy zone is made of, beside the reference runtime's generated classes.
#include <benchmark/benchmark.h>

#include "net/messages/actors.h"
#include "reference/actors.pb.h"

namespace {

// A small message, mostly of floating-point numbers in nested positions.
PKS_ZC_FieldObject_MOVE Move() {
  return {.instance_id = 100423,
          .destination = {{.x = 120.5f, .y = 88.25f}},
          .position = {{.x = 118, .y = 90}},
          .speed_scale = 1,
          .duration = 1.75f};
}
PKS_ZC_CHARACTER_ATTACK Damage() {  // damage travels in the attack that does it
  const PKS_ZC_DAMAGE damage{.target_id = 20071,
                             .type = PKS_ZC_DAMAGE::RESULT_TYPE::Critical,
                             .is_critical = true,
                             .is_hit = true,
                             .damage = 15233,
                             .damage_fixed = 15233,
                             .hp_result = 834211};
  // The same damage twice, so that the list is measured with more than one entry.
  return {.attacker_id = 100423, .attack_speed = 100, .damage_list = {damage, damage}};
}
// The widest of the three samples: texts, one of them in multi-byte characters, a list of pets and
// many whole numbers.
PKS_ZC_CHARACTER_INFO Character() {
  return {.uid = 5012883,
          .id = 100423,
          .name = "风中的剑客",
          .jobID = "Job_Warrior_1",
          .level = 57,
          .exp = 1288340,
          .zoneID = 3,
          .posX = 118,
          .posY = 90,
          .angle = 270,
          .dummyHeadTop = 4011,
          .dummyBLWeapon = 2207,
          .dummyBRWeapon = 2208,
          .petTypeId = {301, 302, 303},
          .camp = 1,
          .Totem1 = 12,
          .Totem2 = 9,
          .TitleId = 15,
          .Fid = 771,
          .faceUrl = "faces/5012883.png",
          .MainId = 1};
}

// Times one round trip through our own code. The buffer is emptied but kept between passes, so
// after the first its memory is normally reused.
template <class Ours>
void Here(benchmark::State& state, Ours message) {
  std::string bytes;
  for (auto _ : state) {
    bytes.clear();
    wire::Encode(Ours::schema, &message, bytes);
    benchmark::DoNotOptimize(wire::Decode<Ours>(bytes));
  }
  // The size is the same in each pass, so the last one stands for all. A round trip counts its
  // bytes once, not once per direction.
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * bytes.size()));
}
// The same round trip through the generated class. It first reads what our encoder wrote, so both
// sides work on equal content; if that fails, the run is reported as an error and the loop makes
// no pass.
template <class Theirs, class Ours>
void Reference(benchmark::State& state, Ours message) {
  Theirs same;
  if (!same.ParseFromString(wire::Encode(message))) state.SkipWithError("unreadable");
  std::string bytes;
  for (auto _ : state) {
    same.SerializeToString(&bytes);
    // A new message in each pass, so that no memory of an earlier one helps the reading.
    Theirs read;
    read.ParseFromString(bytes);
    benchmark::DoNotOptimize(read);
  }
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * bytes.size()));
}

// Only Theirs has to be named by the caller, as Ours follows from the message. Each registration
// keeps its own copy of it, because the benchmarks run later, from main.
template <class Theirs, class Ours>
void Pair(const char* name, Ours message) {
  const std::string subject = std::string("messages/") + name;
  benchmark::RegisterBenchmark((subject + "/ours").c_str(), Here<Ours>, message);
  benchmark::RegisterBenchmark((subject + "/reference").c_str(), Reference<Theirs, Ours>, message);
}

// Initialized before main starts, so the benchmarks are registered when the library looks for
// them. The value itself is not read.
[[maybe_unused]] const bool registered = [] {
  Pair<reference::PKS_ZC_FieldObject_MOVE>("move", Move());
  Pair<reference::PKS_ZC_CHARACTER_ATTACK>("damage", Damage());
  Pair<reference::PKS_ZC_CHARACTER_INFO>("character", Character());
  return true;
}();

}  // namespace
