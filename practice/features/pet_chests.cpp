// The two chests that summon pets: one for gold, one for diamonds, and each is free now and then.
#include <span>

#include "net/messages/actors.h"
#include "net/messages/pets.h"
#include "practice/clock.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/news.h"

namespace practice {
namespace {

struct Summons {
  base::DateTime lastFreeForGold{2020, 1, 1}, lastFreeForDiamonds{2020, 1, 1};
  int freeForGold = 0;  // left today
  int forGold = 0, forDiamonds = 0, tensForDiamonds = 0;
  KEEP(lastFreeForGold, lastFreeForDiamonds, freeForGold, forGold, forDiamonds, tensForDiamonds)
};
const Kept<Summons> summons("PetChests");

const Row& ChestRules(Player& me) { return me.world->tables["PetConfig"][1]; }

// A pet or its pieces, by the grade at which that kind is found, or an item.
struct Find {
  int weight;
  enum { Pet, Pieces, Item } kind;
  int gradeOrItem, least = 1, most = 1;
};
constexpr int Common = 1, Fine = 3, Rare = 5, Legendary = 8;
constexpr int Biscuit = 31401, Feast = 31402, Cake = 31403, PetStar = 61101, HatchGrass = 61102;
constexpr Find GoldFinds[] = {{32, Find::Pet, Common},          {6, Find::Pet, Fine},
                              {12, Find::Pieces, Common, 2, 5}, {12, Find::Pieces, Fine, 2, 5},
                              {22, Find::Item, Biscuit, 2, 5},  {6, Find::Item, Feast},
                              {10, Find::Item, PetStar, 1, 2}};
constexpr Find DiamondFinds[] = {{28, Find::Pet, Fine},
                                 {7, Find::Pet, Rare},
                                 {1, Find::Pet, Legendary},
                                 {18, Find::Pieces, Rare, 5, 10},
                                 {12, Find::Pieces, Legendary, 4, 8},
                                 {10, Find::Item, Feast, 2, 5},
                                 {4, Find::Item, Cake},
                                 {12, Find::Item, PetStar, 3, 6},
                                 {8, Find::Item, HatchGrass, 2, 4}};

Amount Dig(World& world, const Find& find) {
  const int count = world.chance.Range(find.least, find.most);
  if (find.kind == Find::Item) return {find.gradeOrItem, count};
  constexpr int Piece = 2;
  std::vector<const Row*> pieces;  // each kind has one row of them, which names the pet
  for (const Row& row : world.tables["Pet"].rows)
    if (row.Int("SubType") == Piece && row.Int("Grade") == find.gradeOrItem) pieces.push_back(&row);
  const Row& chosen = *pieces.at(world.chance.Range(0, static_cast<int>(pieces.size()) - 1));
  return {find.kind == Find::Pieces ? chosen.Id() : chosen.Int("UpgradeNext"), count};
}

const Find& ByWeight(World& world, std::span<const Find> finds) {
  int lot = world.chance.Range(1, 100);
  for (const Find& find : finds)
    if ((lot -= find.weight) <= 0) return find;
  return finds.back();
}

// Ten always hold something good.
Amounts Rummage(Player& me, int count, bool forDiamonds) {
  World& world = *me.world;
  Amounts found;
  for (int i = 0; i < count; ++i)
    found.push_back(Dig(world, forDiamonds ? ByWeight(world, DiamondFinds) : ByWeight(world, GoldFinds)));
  if (count == 1) return found;
  const Find promised = !forDiamonds ? Find{0, Find::Pieces, Rare, 2, 5}
                                     : Find{0, Find::Pet, summons(me).tensForDiamonds++ == 0 ? Legendary : Rare};
  found[world.chance.Range(3, count - 1)] = Dig(world, promised);
  return found;
}

bool TakeFreeDraw(Player& me, bool forDiamonds) {
  constexpr int Slack = 2;  // seconds by which the game's clock may be ahead
  Summons& mine = summons(me);
  const int used = std::max(1, ChestRules(me).Int("FruitFreeNum") - mine.freeForGold);
  const int wait = ChestRules(me).Int(forDiamonds ? "CrystalFreeInterval" : "FruitFreeInterval" + std::to_string(used));
  base::DateTime& last = forDiamonds ? mine.lastFreeForDiamonds : mine.lastFreeForGold;
  if (me.world->Clock() < last.AddSeconds(wait - Slack) || (!forDiamonds && mine.freeForGold <= 0)) return false;
  last = me.world->Clock();
  if (!forDiamonds) --mine.freeForGold;
  return true;
}

bool PayForDraw(Player& me, int count, bool forDiamonds) {
  int price = ChestRules(me).Int(std::string(forDiamonds ? "Crystal" : "Fruit") + (count == 1 ? "CostOne" : "CostTen"));
  const Row& constants = me.world->tables["ConstConfig"][1];
  const auto discountEnds = OpeningOf(me).AddDays(constants.Int("PetTreasureDay")).Date();
  if (forDiamonds && count > 1 && me.world->Clock() < discountEnds)
    price = static_cast<int>(constants.Float("PetTreasureDiscount") * static_cast<float>(price));
  return Pay(me, forDiamonds ? Diamonds : Gold, price);
}

void OpenPetChest(Player& me, const PKS_CZ_PET_TREASURE& m) {
  using Result = PKS_ZC_PET_TREASURE::RESULT;
  Result result = Result::FAIL;
  if (m.IsFree && m.BuyNum == 1) result = TakeFreeDraw(me, m.IsDiamond) ? Result::SUCCESS : Result::TIME_ERROR;
  else if (!m.IsFree && (m.BuyNum == 1 || m.BuyNum == 10) && PayForDraw(me, m.BuyNum, m.IsDiamond))
    result = Result::SUCCESS;

  Summons& mine = summons(me);
  Amounts found;
  if (result == Result::SUCCESS) {
    found = Rummage(me, m.BuyNum, m.IsDiamond);
    (m.IsDiamond ? mine.forDiamonds : mine.forGold) += m.BuyNum;
    Give(me, found);
    Did(me, {.what = "DRAW", .name = "Pet", .count = m.BuyNum});
  }
  me.Send(PKS_ZC_PET_TREASURE{.Result = result,
                              .TypeIds = IdsOf(found),
                              .Nums = CountsOf(found),
                              .FruitTime = mine.lastFreeForGold.ToString(),
                              .CrystalTime = mine.lastFreeForDiamonds.ToString(),
                              .FruitFreeNum = mine.freeForGold});
}

void DescribeChests(Player& me, PKS_ZC_PET_LIST& list) {
  const Summons& mine = summons(me);
  list.FruitTime = mine.lastFreeForGold.ToString();
  list.CrystalTime = mine.lastFreeForDiamonds.ToString();
  list.FruitFreeNum = mine.freeForGold;
  list.FruitNum = mine.forGold;
  list.CrystalNum = mine.forDiamonds;
  list.CrystalTenNum = mine.tensForDiamonds == 0 ? -1 : mine.tensForDiamonds;
}

void RenewFreeDraws(Player& me) {
  summons(me).freeForGold = ChestRules(me).Int("FruitFreeNum");
  me.Send(PKS_ZC_PET_TREASURE_REFRESH{.FruitFreeNum = summons(me).freeForGold});
}

// The company opens chests as well. Now and then that is announced.
void FindForTheCompany(World& world) {
  constexpr double NowAndThen = 26 * 60;
  if (!world.Every(NowAndThen)) return;
  Player& who = *Company(world).at(world.chance.Index(0, CompanySize));
  if (!IsOnline(world, who.Uid())) return;
  const Amount pet = Dig(world, {0, Find::Pet, Legendary});
  Give(who, pet.id, pet.count);
  TellNews(world, News::PetFound, {who, pet.id});
}

const Answers chestAnswers{OpenPetChest};
const Additions chestAdditions{DescribeChests};
const Feature chestFeature{{.step = FindForTheCompany, .newDay = RenewFreeDraws}};

}  // namespace
}  // namespace practice
