// Errands of the townspeople: who brings what one of them needs is paid for it, each errand once a day.
#include "practice/errands.h"

#include "practice/clock.h"
#include "practice/ledger.h"

namespace practice {
namespace {

struct Errands {
  std::set<int> done;  // today, by what is said of them
  KEEP(done)
};
const Kept<Errands> errands("Errands");

bool IsAskedNow(const World& world, const Row& errand) {
  const int hour = world.Clock().Hour();
  return errand.Int("StartTime") <= hour && hour < errand.Int("EndTime");
}

const Feature feature{{.newDay = [](Player& me) { errands(me) = {}; }}};

}  // namespace

int TakeErrands(Player& me, const Row& person) {
  constexpr int Thanks = 8705;
  if (person.Text("scName") != "NPC_SubQuest()") return 0;
  int line = 0;
  for (const Row& errand : me.world->tables[person.Text("job")].rows) {
    const int id = errand.Int("TextID");
    if (errands(me).done.contains(id) || !IsAskedNow(*me.world, errand) ||
        !Pay(me, errand.Int("QuestCard"), errand.Int("QuestItemCount")))
      continue;
    errands(me).done.insert(id);
    Give(me, {{Gold, errand.Int("RewardGold")}, {Experience, errand.Int("RewardEXP")}, {errand.Int("RewardCard"), 1}});
    line = Thanks;
  }
  return line;
}

}  // namespace practice
