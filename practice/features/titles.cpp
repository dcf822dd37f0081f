/*
 * Keeps the titles a player owns and the one worn, and hands out new ones as deeds fulfil the
 * table "Title". A deed runs through EarnTitles to GiveTitle, which tells the game only of titles
 * that are new. A request to wear one changes `worn`, then reports it. DescribeTitle and
 * ShowOverHead read `worn` from the kept state, so it must change before they are called.
 */
#include "practice/titles.h"

#include "base/number.h"
#include "base/text.h"
#include "net/messages/camps.h"
#include "net/messages/character.h"
#include "practice/feature.h"

namespace practice {
namespace {

struct Titles {
  std::set<int> owned;
  // 0 for none. Otherwise it is also in `owned`: WearTitle checks that first, and TakeTitle clears
  // both.
  int worn = 0;
  std::map<std::string, int> deeds;  // how often, of those that titles count
  KEEP(owned, worn, deeds)
};
const Kept<Titles> titlesOf("Titles");

PKS_ZC_TITLE_INFO DescribeTitle(const Player& me, int title) {
  return {.Id = title, .EquipIndex = titlesOf(me).worn == title ? 0 : -1};
}
void ShowOverHead(Player& me) {
  const int worn = titlesOf(me).worn;
  if (me.zone > 0) me.world->Tell(me.zone, PKS_ZC_CHANGE_TITLE{.InstanceId = me.id, .TItleId = worn ? worn : -1});
}

// The same request takes the worn one off.
void WearTitle(Player& me, const PKS_CZ_EQUIP_TITLE& m) {
  constexpr int NotOwned = 1;
  if (!HasTitle(me, m.TitleId)) return me.Send(PKS_ZC_EQUIP_TITLE_FAILED{.result = NotOwned});
  // With 1005 worn, a request for 1005 makes it 0. A request for 1007 makes it 1007 and leaves
  // 1005 in `before`, to be reported as taken off.
  const int before = std::exchange(titlesOf(me).worn, titlesOf(me).worn == m.TitleId ? 0 : m.TitleId);
  if (before && before != m.TitleId) me.Send(PKS_ZC_UPDATE_TITLE{.Titles = DescribeTitle(me, before)});
  me.Send(PKS_ZC_UPDATE_TITLE{.Titles = DescribeTitle(me, m.TitleId)});
  ShowOverHead(me);
}

void EarnTitles(Player& me, const Deed& deed) {
  const bool reaches = deed.what == "LEVEL" || deed.what == "JOB";
  std::optional<int> times;
  for (const Row& title : me.world->tables["Title"].rows) {
    const auto earned = base::Split(title.Text("Earned"), ":");
    if (earned.size() != 2 || earned[0] != deed.what) continue;
    const int wanted = base::ToInt(earned[1]);
    // "LEVEL:30" is earned at 30 and also at 32, so a leap past 30 doesn't miss it. A quest must
    // match exactly.
    if (deed.what == "QUEST" || reaches) {
      if (deed.id == wanted || (reaches && deed.id > wanted)) GiveTitle(me, title.Id());
      continue;
    }
    // Added once per deed, at the first row that counts it: 8 and a deed of 3 make 11, and rows
    // for 5 and 10 are both held against that.
    if (!times) times = titlesOf(me).deeds[earned[0]] += deed.count;
    if (*times >= wanted) GiveTitle(me, title.Id());
  }
}

void ListTitles(Player& me) {
  PKS_ZC_TITLE_LIST list;
  for (const int title : titlesOf(me).owned) list.Titles.push_back(DescribeTitle(me, title));
  me.Send(list);
}
void ShowTitle(Player& me, PKS_ZC_CHARACTER_INFO& looks) { looks.TitleId = titlesOf(me).worn; }

void HonourVeteran(Player& me) { titlesOf(me).owned.insert({1001, 1002, 1003, 1005, 1007}); }
void HonourCompanion(Player& me) {
  if (me.Uid() % 3 != 0 || me.level < 15) return;
  titlesOf(me).worn = me.level >= 50 ? 1007 : 1005;
  titlesOf(me).owned.insert(titlesOf(me).worn);
}

const Answers titleAnswers{WearTitle};
const Additions titleAdditions{ShowTitle};
const Feature titleFeature{
    {.veteran = HonourVeteran, .companion = HonourCompanion, .deed = EarnTitles, .entersWorld = ListTitles}};

}  // namespace

bool HasTitle(const Player& player, int title) { return titlesOf(player).owned.contains(title); }
void GiveTitle(Player& player, int title) {
  if (titlesOf(player).owned.insert(title).second)
    player.Send(PKS_ZC_UPDATE_TITLE{.Titles = DescribeTitle(player, title)});
}
// The game can only forget a title that another one replaces, so it gets one of the remaining titles.
void TakeTitle(Player& player, int title) {
  Titles& titles = titlesOf(player);
  if (!titles.owned.erase(title)) return;
  if (titles.worn == title) {
    titles.worn = 0;
    ShowOverHead(player);
  }
  // The lowest id left stands in: of 1001 and 1003, taking 1003 sends 1001 with 1003 as CoverId.
  if (!titles.owned.empty())
    player.Send(PKS_ZC_UPDATE_TITLE{.Titles = DescribeTitle(player, *titles.owned.begin()), .CoverId = title});
}

}  // namespace practice
