// What a member does for itself in its family: blessings, practice, and the party.
#include "base/text.h"
#include "net/messages/dungeons.h"
#include "practice/company.h"
#include "practice/family.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/numbers.h"
#include "practice/room.h"

namespace practice {
namespace {

// Answers a member's requests to bless the family, release frozen contribution, train four
// attributes and join the family's party. Handlers that cost something test their other conditions
// before Pay, then change counters or exp and reply. Training is kept as exp alone: TrainedLevel
// derives the level wherever one is needed, and AddPractice turns the levels into attribute
// bonuses. JoinParty brings members of one family into a shared Party, which treats its guests
// from Step until its end.
constexpr int PracticeBook = 31501;
enum { TooYoung = 11, NoDiamonds = 25, NoContribution = 55 };

// --- blessings

void Bless(Player& me, const PKS_CZ_FAMILY_BLESS& m) {
  constexpr int DiamondBlessings = 51, GoldBlessings = 52;  // left today
  const Row& config = me.world->tables["ConstConfig"][1];
  const int counter = m.useDiamond ? DiamondBlessings : GoldBlessings, left = me.Currency(counter);
  const int total = config.Int(m.useDiamond ? "DiamondBlessTotal" : "DailyBlessTotal");
  // Rows are numbered by the blessing about to be made, from 1: with 10 a day and 7 left, row 10 -
  // 7 + 1 = 4 holds the price and the contribution.
  const Row& next = me.world->tables["FamilyBlessRest"][total - left + 1];
  const std::string kind = m.useDiamond ? "diamond" : "gold";
  // Pay stands last because it takes the money: without a family or a blessing left, the member is
  // refused before anything is spent.
  if (!FamilyOf(me) || left < 1 || !Pay(me, m.useDiamond ? Diamonds : Gold, next.Int(kind)))
    return me.Send(PKS_ZC_FAMILY_BLESS{.result = FamilyRefused});
  const int earned = next.Int(kind + "ContributeAdd"), extra = left == 1 ? PracticeBook : 0;  // for the day's last
  AddToCounter(me, counter, -1);
  Give(me, Contribution, earned);
  if (extra) Give(me, extra, config.Int("FamilyBlessExtRewardCount"));
  me.Send(PKS_ZC_FAMILY_BLESS{.result = FamilyDone, .contribution = earned, .extReward = extra});
  Did(me, {.what = "FAMILY"});
}

void Unfreeze(Player& me, const PKS_CZ_UNFREEZE_FAMILY_CONTRIBUTION&) {
  const int frozen = me.Currency(FrozenContribution);
  if (!FamilyOf(me) || frozen < 1) return me.Send(PKS_ZC_UNFREEZE_FAMILY_CONTRIBUTION{.result = FamilyRefused});
  // Takes the cost of the first row whose range lies above the frozen amount, so the rows have to
  // ascend. With ranges 100 and 500, an amount of 100 isn't below the first and costs what the
  // second row says. Beyond the last range, the last cost stays.
  int cost = 0;
  for (const Row& row : me.world->tables["FamilyBlessUnlock"].rows) {
    cost = row.Int("cost");
    if (frozen < row.Int("range")) break;
  }
  if (!Pay(me, Diamonds, cost)) return me.Send(PKS_ZC_UNFREEZE_FAMILY_CONTRIBUTION{.result = NoDiamonds});
  SetCounter(me, FrozenContribution, 0);
  AddToCounter(me, Contribution, frozen);  // it isn't earned a second time
  me.Send(PKS_ZC_UNFREEZE_FAMILY_CONTRIBUTION{.result = FamilyDone, .contribution = frozen});
}

// --- practice

struct Training {
  // A running total: gaining a level takes nothing away from it.
  std::map<int, int> exp;  // by entry
  KEEP(exp)
};
const Kept<Training> training("FamilyPractice");

// Entries 1 to 4; the one with the number n opens with the family's level n.
constexpr struct {
  // The attribute is the key in Numbers, the column the one in the FamilyPractice table with the
  // base percentage. An entry's id is its index here plus 1.
  const char *attribute, *column;
} Trained[] = {{"PRO_MAX_HP", "生命"}, {"PRO_ATK", "攻击"}, {"PRO_DEF", "防御"}, {"PRO_CRIT", "暴击"}};

// Column "levelN" holds the total exp at which level N is left behind. With level1 = 10, level2 =
// 30 and level3 = 0, exp 9 gives level 1 and exp 10 gives level 2, where it stays: a zero in the
// next column marks the top.
int TrainedLevel(World& world, int exp) {
  const Row& curve = world.tables["exp"][std::string_view("familyPractice")];
  int level = 1;
  while (curve.Int("level" + std::to_string(level + 1)) && exp >= curve.Int("level" + std::to_string(level))) ++level;
  return level;
}

void ListPractice(Player& me, const PKS_CZ_FAMILY_PRACTICE_INFO&) {
  PKS_ZC_FAMILY_PRACTICE_INFO info;
  for (const auto [id, exp] : training(me).exp) info.list.push_back({id, exp});
  me.Send(info);
}

void Practise(Player& me, const PKS_CZ_FAMILY_PRACTICE& m) {
  constexpr int ContributionEach = 5;
  World& world = *me.world;
  const auto refuse = [&](int why) { me.Send(PKS_ZC_FAMILY_PRACTICE{.result = why, .id = m.id}); };
  const Family* family = FamilyOf(me);
  // The id comes from the message, so its range is checked before it becomes a key in exp, which
  // AddPractice later uses as an index into Trained.
  if (!family || m.id < 1 || m.id > std::ssize(Trained) || family->Level(world) < m.id) return refuse(FamilyRefused);
  int& exp = training(me).exp[m.id];
  const int level = TrainedLevel(world, exp), times = m.single ? 1 : 10;
  if (level >= world.tables["FamilyLevel"][family->Level(world)].Int("PracticeMaxLevel")) return refuse(FamilyRefused);
  const Row& row = world.tables["FamilyPractice"][level];
  // All tries are paid for at once, so ten either all happen or none does. With useItem, one matId
  // item per try replaces both gold and contribution.
  const Amounts price = Times(m.useItem ? Amounts{{row.Int("matId"), 1}}
                                        : Amounts{{Gold, row.Int("goldCost")}, {Contribution, ContributionEach}},
                              times);
  if (!Pay(me, price)) return refuse(Lacking(me, price) == Contribution ? int{NoContribution} : int{FamilyRefused});
  // Stays 0 unless some try counted double; the reply doesn't say how many did. Nine plain tries
  // and one doubled add 11 exp.
  int multiple = 0;
  for (int i = 0; i < times; ++i) {
    const bool inspired = world.chance.Range(1, 8) == 1;
    exp += inspired ? 2 : 1;
    if (inspired) multiple = 2;
  }
  me.Send(PKS_ZC_FAMILY_PRACTICE{.result = FamilyDone, .id = m.id, .exp = exp, .multiple = multiple});
}

// The percentages count from what the job and the level give.
void AddPractice(Player& me, Numbers& numbers) {
  const Table& levels = me.world->tables["FamilyPractice"];
  for (const auto [id, exp] : training(me).exp) {
    const int level = TrainedLevel(*me.world, exp);
    int percent = levels[level].Int(Trained[id - 1].column);
    for (int step = 1; step <= level; ++step) percent += levels[step].Int("addProp" + std::to_string(id));
    numbers.Add(Trained[id - 1].attribute, BareNumbersOf(me)[Trained[id - 1].attribute] * percent / 100);
  }
}

// --- the party

// The end of the current party; empty without one.
base::DateTime EndOfParty(World& world) {
  const Row& config = world.tables["FamilyBarConfig"][1];
  for (const auto& party : base::Split(config.Text("StartTime"), "+")) {
    const auto parts = base::SplitInts(party, "|:");
    if (parts.size() < 3 || parts[0] != world.Clock().DayOfWeek()) continue;
    const auto start = world.Clock().Date().AddMinutes(parts[1] * 60 + parts[2]),
               end = start.AddMinutes(config.Int("Duration"));
    if (start <= world.Clock() && world.Clock() < end) return end;
  }
  return {};
}

// For a whole party, as the game's clock on the screen counts it.
int PartyExperience(int level) {
  constexpr std::pair<int, int> From[] = {{120, 0},     {110, 601800}, {100, 388320}, {90, 250560}, {80, 185880},
                                          {70, 120000}, {60, 92280},   {50, 43440},   {1, 29760}};
  return std::ranges::find_if(From, [&](auto& step) { return level >= step.first; })->second;
}

struct Party : Instance {
  Party(int family, base::DateTime end) : family(family), end(end) {}
  int family;
  base::DateTime end;
  // Kept by uid in the party, so a guest who leaves and comes back goes on where it stopped.
  std::map<int, int> rounds;  // uid → the rounds that this guest has had
  int second = -1;
  static constexpr Point Lawn{0, 0};  // before the cake
  static constexpr float Wide = 7;

  // Only an arrival that finds no companions calls them, so later guests don't summon the family's
  // company again.
  void Arrived(Player& me) override {
    if (!world->In<Companion>(zone).empty() || !FamilyOf(me)) return;
    for (Player* member : MembersOf(*world, *FamilyOf(me)))
      if (member->Wanders() && IsOnline(*world, member->Uid()))
        Summon(*world, member->Uid(), zone, RoomNear(*world, zone, Lawn, Wide));
  }

  // Pays one round's share of the whole party's experience: 120000 with a period of 10 seconds and
  // 30 minutes gives 120000 * 10 / 1800 = 666. Rounds count from 0 and every third brings a gift,
  // so rounds 0, 3, 6 and 9 go through Gifts in order and round 12 starts over.
  void Treat(Player& guest, int round) {
    constexpr int Gifts[] = {PracticeBook, 30301, 71000, 31401};
    const Row& config = world->tables["FamilyBarConfig"][1];
    Give(guest, Experience, PartyExperience(guest.level) * config.Int("UpdatePeriod") / (config.Int("Duration") * 60));
    if (round % 3 != 0) return;
    const int gift = Gifts[round / 3 % std::size(Gifts)];
    Give(guest, gift, 1);
    guest.Send(PKS_ZC_FAMILY_BAR_ITEM{.itemId = gift, .count = 1});
  }

  void Step() override {
    if (!end || std::exchange(second, world->Clock().Second()) == second) return;
    if (world->Clock() >= end) {
      // An empty end marks the party as finished: Step returns at once from now on, and JoinParty
      // passes over this instance.
      end = {};
      return world->TellEachGuest(zone, PKS_ZC_DUNGEON_REWARD{.StarState = ""});
    }
    if (const auto company = world->In<Companion>(zone); !company.empty()) {  // they mingle
      Companion& one = *company[world->chance.Index(0, std::ssize(company))];
      one.route = {RoomNear(*world, zone, Lawn, Wide)};
    }
    // The max keeps a period of 0 from dividing by zero.
    if (second % std::max(1, world->tables["FamilyBarConfig"][1].Int("UpdatePeriod")) != 0) return;
    for (Player* guest : world->Guests(zone))
      if (guest->settled) Treat(*guest, rounds[guest->Uid()]++);
  }
};

// A party already open for this family is joined before a new one is made, so its members meet in
// one zone. The new one gets the end of the scheduled party, however late its first guest comes.
void JoinParty(Player& me, const PKS_CZ_ENTER_FAMILY_BAR&) {
  constexpr int PartyStage = 20001;
  World& world = *me.world;
  const Row& stage = world.tables["Stage"][PartyStage];
  const Family* family = FamilyOf(me);
  if (!family) return me.Send(PKS_ZC_ENTER_FAMILY_BAR{.result = NotInAFamily});
  if (me.level < stage.Int("RoleLv")) return me.Send(PKS_ZC_ENTER_FAMILY_BAR{.result = TooYoung});
  if (!EndOfParty(world)) return me.Send(PKS_ZC_ENTER_FAMILY_BAR{.result = FamilyRefused});
  Party* party = nullptr;
  for (auto& [zone, instance] : world.instances)
    if (auto* open = dynamic_cast<Party*>(instance.get()); open && open->family == family->id && open->end)
      party = open;
  if (!party) party = &Open<Party>(world, stage.Int("Scene"), family->id, EndOfParty(world));
  me.Send(PKS_ZC_ENTER_FAMILY_BAR{.result = FamilyDone});
  EnterDungeon(me, *party, {.DungeonId = PartyStage});
  Did(me, {.what = "DUNGEON", .id = PartyStage});
}

// Replaces the whole map, so entry 4 is left without exp.
void BeginPractice(Player& me) {
  training(me).exp = {{1, 205}, {2, 118}, {3, 40}};
  Give(me, PracticeBook, 12);
}

const Answers answers{Bless, Unfreeze, ListPractice, Practise, JoinParty};
const Feature feature{{.veteran = BeginPractice, .numbers = AddPractice}};

}  // namespace
}  // namespace practice
