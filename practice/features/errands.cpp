// Errands of the townspeople: bringing one of them what it needs is paid, each errand once a day.
#include "practice/errands.h"

#include "practice/ledger.h"

namespace practice {
namespace {

struct Errands {
  std::set<int> done, heard;  // today, by the ids of their lines
  KEEP(done, heard)
};
const Kept<Errands> errands("Errands");

// What that person wants at this hour and hasn't got from the player today, if anything.
const Row* OpenErrand(Player& me, const Row& person) {
  if (person.Text("scName") != "NPC_SubQuest()") return nullptr;
  const int hour = me.world->Clock().Hour();
  for (const Row& errand : me.world->tables[person.Text("job")].rows)
    if (errand.Int("StartTime") <= hour && hour < errand.Int("EndTime"))
      return errands(me).done.contains(errand.Int("TextID")) ? nullptr : &errand;
  return nullptr;
}

const Feature feature{{.newDay = [](Player& me) { errands(me) = {}; }}};

}  // namespace

bool WantsSomething(Player& me, const Row& person) { return OpenErrand(me, person) != nullptr; }

int TalkOfErrand(Player& me, const Row& person) {
  constexpr int Thanks = 8705;
  const Row* errand = OpenErrand(me, person);
  if (!errand) return 0;
  const int wish = errand->Int("TextID");
  const bool isNew = errands(me).heard.insert(wish).second;
  if (isNew || !Pay(me, errand->Int("QuestCard"), errand->Int("QuestItemCount"))) return wish;
  errands(me).done.insert(wish);
  Give(me, {{Gold, errand->Int("RewardGold")}, {Experience, errand->Int("RewardEXP")}, {errand->Int("RewardCard"), 1}});
  return Thanks;
}

}  // namespace practice
