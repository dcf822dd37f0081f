// The pet tree: obtaining and hatching its pets, what they bring each day, and the ability books.
#include "net/messages/pet_tree.h"

#include "base/text.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/mounts.h"

namespace practice {
namespace {

enum TreeCoin { Virtue = 6, Wisdom };
using Ability = PKS_ZC_AbilityType::RESULT;

struct Tree {
  std::map<int, PKS_ZC_AbilityBook> books;              // by their places
  std::map<int, base::List<PKS_ZC_AbilityBook>> rolls;  // the latest ten of each, of which one can be chosen
  bool harvested = false;                               // today
  KEEP(books, rolls, harvested)
};
const Kept<Tree> trees("PetTree");

// Of rows with equal node and form the tree uses the last.
const Row* FormOfNode(Player& me, int node, int form) {
  const Row* found = nullptr;
  for (const Row& row : me.world->tables["PetMounts"].rows)
    if (row.Int("Position") == node && row.Int("SubType") == form) found = &row;
  return found;
}
bool HasForm(Player& me, int node, int form) {
  const Row* row = FormOfNode(me, node, form);
  return row && Held(me, row->Id());
}
PKS_ZC_PET_INFO TreePet(int id) { return {.type_id = id, .pos = PKS_ZC_VEC2{}}; }

// --- pets. They require virtue, but never spend it

PKS_ZC_PetBuy::RESULT PayForTreePet(Player& me, const Row& pet) {
  using enum PKS_ZC_PetBuy::RESULT;
  const int node = pet.Int("Position");
  if (FormOfNode(me, node, 1) != &pet || Held(me, pet.Id()) || (node > 1 && !HasForm(me, node - 1, 1)))
    return FAIL_UNKNOWN;
  if (me.level < pet.Int("RoleLv")) return NOT_ENOUGH_ROLE_LV;
  if (Held(me, Virtue) < pet.Int("VirtueValue")) return NOT_ENOUGH_VIRTUE;
  Amounts price = Roll(me, pet.Text("Material"));
  if (Lacking(me, price)) return NOT_ENOUGH_MATERIAL;
  price.push_back({Gold, pet.Int("CoinFee")});
  return Pay(me, price) ? SUCCESS : NOT_ENOUGH_GOLD;
}

void BuyTreePet(Player& me, const PKS_CZ_PET_BUY& m) {
  const auto result = PayForTreePet(me, me.world->tables["PetMounts"][m.pet_id]);
  if (result == PKS_ZC_PetBuy::RESULT::SUCCESS) Give(me, m.pet_id, 1);
  me.Send(PKS_ZC_PetBuy{.result = result, .pet_info = TreePet(m.pet_id)});
}

void HatchTreePet(Player& me, const PKS_CZ_PET_HATCH& m) {
  using enum PKS_ZC_PetHatch::RESULT;
  const Row& form = me.world->tables["PetMounts"][m.pet_id];
  auto result = FAIL_UNKNOWN;
  if (form.Id() && !Held(me, form.Id()) && HasForm(me, form.Int("Position"), form.Int("SubType") - 1))
    result = Pay(me, Roll(me, form.Text("HatchMaterialID"))) ? SUCCESS : NOT_ENOUGH_MATERIAL;
  if (result == SUCCESS) Give(me, m.pet_id, 1);
  me.Send(PKS_ZC_PetHatch{.result = result, .pet_info = TreePet(m.pet_id)});
}

// Each nest yields by the quality of its best form, and now and then a multiple of that.
void Harvest(Player& me, const PKS_CZ_PetGetResource&) {
  PKS_ZC_PetResourcesList list;
  for (int node = 1; !trees(me).harvested && FormOfNode(me, node, 1); ++node) {
    int form = 0;
    while (HasForm(me, node, form + 1)) ++form;
    if (form == 0) continue;
    const Row& pet = *FormOfNode(me, node, form);
    const int times = std::max(me.world->chance.Range(-5, 3), 1), worth = pet.Int("Quality") * times;
    PKS_ZC_PetResource brought{.petTypeId = pet.Int("Model"), .Multiples = times};
    for (const Amount& coin : Amounts{{Diamonds, worth}, {Wisdom, 15 * worth}, {Virtue, 20 * worth}}) {
      brought.Resources.push_back({.CoinNum = coin.id, .Count = coin.count});
      Give(me, coin.id, coin.count);
    }
    list.ResourcesList.push_back(brought);
  }
  trees(me).harvested = true;
  me.Send(list);
}

// --- books

PKS_ZC_AbiltyAttribute ClosedLine() { return {.type = PKS_ZC_AbilityType{.AbilityType = Ability::IS_CLOSED}}; }
bool IsClosed(const PKS_ZC_AbiltyAttribute& line) { return line.type->AbilityType == Ability::IS_CLOSED; }
PKS_ZC_AbilityBook BlankBook(int place) {
  return {.positionid = place, .A1 = ClosedLine(), .A2 = ClosedLine(), .A3 = ClosedLine()};
}
const Row& PlaceOfBook(Player& me, int place) { return me.world->tables["AbilitySlot"][place]; }

// The colour is the quarter of the range; the best one always has the highest value.
PKS_ZC_AbiltyAttribute RollLine(Player& me, int place) {
  auto& chance = me.world->chance;
  const auto ranges = base::Split(PlaceOfBook(me, place).Text("Property"), "|");
  const auto range =
      base::SplitInts(ranges.at(static_cast<std::size_t>(chance.Range(0, static_cast<int>(ranges.size()) - 1))), ":");
  const int luck = chance.Range(0, 99), colour = luck >= 90 ? 3 : luck / 30;
  return {.type = PKS_ZC_AbilityType{.AbilityType = static_cast<Ability>(range.at(0) - 1)},
          .count = range.at(1) + (range.at(2) - range.at(1)) * std::min(luck, 90) / 90,
          .color = colour};
}

// Missing books are made from lesser ones on the spot, and those in the same way.
bool PayWithBook(Player& me, int book) {
  Amounts price;
  for (int needed = 1;;) {
    const Row& recipe = me.world->tables["CardCombin"][book];
    const int held = Held(me, book);
    if (held >= needed || !recipe.Id()) {
      price.push_back({book, needed});
      return Pay(me, price);
    }
    if (held > 0) price.push_back({book, held});
    needed = (needed - held) * recipe.Int("count1");
    book = recipe.Int("item1");
  }
}

void OpenBook(Player& me, const PKS_CZ_AbilityBookOpen& m) {
  using enum PKS_ZC_AbilityBook::Result;
  const Row& place = PlaceOfBook(me, m.positionid);
  auto& books = trees(me).books;
  if (books.contains(m.positionid)) return me.Send(books[m.positionid]);
  PKS_ZC_AbilityBook book = BlankBook(m.positionid);
  if (!HasForm(me, place.Int("Position"), 1) || Held(me, Virtue) < place.Int("VirtueRequire"))
    book.result = NOT_ENOUGH_VIRTUE;
  else if (!PayWithBook(me, place.Int("BookID"))) book.result = NOT_ENOUGH_MATERIAL;
  if (book.result == SUCCESS) {
    book.A1 = RollLine(me, m.positionid);
    books[m.positionid] = book;
  }
  me.Send(book);
}

void RecastBook(Player& me, const PKS_CZ_AbilityBookRecast& m) {
  using enum PKS_ZC_RecastResult::RESULT;
  Tree& tree = trees(me);
  auto refuse = [&](auto why) { me.Send(PKS_ZC_RecastResult{.result = why, .books = {BlankBook(m.positionid)}}); };
  if (!tree.books.contains(m.positionid)) return refuse(NOT_BOOK_EXIST);
  if (m.recasttimes != 1 && m.recasttimes != 10) return refuse(FAIL_UNKNOWN);
  const int once =
      PlaceOfBook(me, m.positionid).Int("CostLock" + std::to_string(std::min(m.isLockA1 + m.isLockA2 + m.isLockA3, 2)));
  const int tenTimes =
      static_cast<int>(static_cast<float>(once) * me.world->tables["Discount"][1].Float("Discount") * 10);
  if (!Pay(me, Wisdom, m.recasttimes == 1 ? once : tenTimes)) return refuse(NOT_ENOUGH_INTELLIGENCE);

  base::List<PKS_ZC_AbilityBook> results;
  for (int i = 0; i < m.recasttimes; ++i) {
    PKS_ZC_AbilityBook book = tree.books[m.positionid];
    book.recastResultNum = i;
    for (auto [line, locked] : {std::pair{&book.A1, m.isLockA1}, {&book.A2, m.isLockA2}, {&book.A3, m.isLockA3}})
      if (!locked && !IsClosed(**line)) *line = RollLine(me, m.positionid);
    results.push_back(book);
  }
  tree.rolls.erase(m.positionid);
  if (m.recasttimes == 1) tree.books[m.positionid] = results[0];
  else tree.rolls[m.positionid] = results;
  me.Send(PKS_ZC_RecastResult{.result = SUCCESS, .books = results});
}

void ChooseRecast(Player& me, const PKS_CZ_ChooseAbilityRecast& m) {
  using enum PKS_ZC_RecastResult::RESULT;
  constexpr int None = -1;  // the rolls are given up
  Tree& tree = trees(me);
  const auto rolls = tree.rolls.find(m.positionid);
  if (rolls == tree.rolls.end() || m.num < None || m.num >= rolls->second.Count())
    return me.Send(PKS_ZC_RecastResult{.result = FAIL_UNKNOWN, .books = {BlankBook(m.positionid)}});
  if (m.num != None) tree.books[m.positionid] = rolls->second[m.num];
  tree.rolls.erase(rolls);
  me.Send(PKS_ZC_RecastResult{.result = CHOOSE_SUCCESS, .books = {tree.books[m.positionid]}});
}

template <class Request, class Answer, bool Second, bool Third>
void OpenLines(Player& me, const Request& m) {
  using Result = typename Answer::RESULT;
  auto& books = trees(me).books;
  auto answer = [&](Result result, const PKS_ZC_AbilityBook& book) {
    me.Send(Answer{.result = result, .positionid = m.positionid, .A1 = book.A1, .A2 = book.A2, .A3 = book.A3});
  };
  if (!books.contains(m.positionid)) return answer(Result::NOT_BOOK_EXIST, BlankBook(m.positionid));
  PKS_ZC_AbilityBook& book = books[m.positionid];
  const Row& place = PlaceOfBook(me, m.positionid);
  const bool second = Second && IsClosed(*book.A2), third = Third && IsClosed(*book.A3);
  if (!second && !third) return answer(Result::ALREADY_OPEN, book);
  if (!Pay(me, Diamonds, second * place.Int("PropOpenFee1") + third * place.Int("PropOpenFee2")))
    return answer(Result::NOT_ENOUGH_DIAMOND, book);
  if (second) book.A2 = RollLine(me, m.positionid);
  if (third) book.A3 = RollLine(me, m.positionid);
  trees(me).rolls.erase(m.positionid);
  answer(Result::SUCCESS, book);
}

// The game remembers on the device that the player has harvested.
void TellHarvest(Player& me) {
  constexpr int CanHarvest = 19;
  if (!trees(me).harvested) me.Send(PKS_ZC_SEND{.commandID = CanHarvest, .now = me.world->Clock().ToString()});
}

void TellBooks(Player& me) {
  PKS_ZC_EnterWordAbilityBooksInfo all;
  for (const auto& [place, book] : trees(me).books) all.books.push_back(book);
  me.Send(all);
}

// Paid for, and neither chosen nor given up yet.
void TellRolls(Player& me) {
  for (const auto& [place, rolls] : trees(me).rolls)
    me.Send(PKS_ZC_RecastResult{.result = PKS_ZC_RecastResult::RESULT::SUCCESS, .books = rolls});
}

void EnterWithTree(Player& me) {
  TellBooks(me);
  TellRolls(me);
  me.AfterAMoment(TellHarvest);
}

void AddBookNumbers(Player& me, Numbers& numbers) {
  for (const auto& [place, book] : trees(me).books)
    for (const auto* line : {&*book.A1, &*book.A2, &*book.A3})
      if (!IsClosed(*line)) AddAttribute(me, numbers, static_cast<int>(line->type->AbilityType) + 1, line->count);
}

void FillVeteransTree(Player& me) {
  enum { HatchGrass = 61102, FoxBook = 62001, BreakfastBook, DragonBook };
  for (auto [place, lines] : {std::pair{1, 3}, {2, 2}, {3, 1}, {4, 2}}) {
    PKS_ZC_AbilityBook& book = trees(me).books[place] = BlankBook(place);
    book.A1 = RollLine(me, place);
    if (lines > 1) book.A2 = RollLine(me, place);
    if (lines > 2) book.A3 = RollLine(me, place);
  }
  Give(me, {{Virtue, 800}, {Wisdom, 900}, {HatchGrass, 30}, {FoxBook, 2}, {BreakfastBook, 2}, {DragonBook, 1}});
}

const Answers treeAnswers{BuyTreePet,
                          HatchTreePet,
                          Harvest,
                          OpenBook,
                          RecastBook,
                          ChooseRecast,
                          OpenLines<PKS_CZ_AbilityOpenSlot2, PKS_ZC_AbilityOpenSlot2, true, false>,
                          OpenLines<PKS_CZ_AbilityOpenSlot3, PKS_ZC_AbilityOpenSlot3, false, true>,
                          OpenLines<PKS_CZ_AbilityOpenSlot2And3, PKS_ZC_AbilityOpenSlot2And3, true, true>};
const Feature treeFeature{{.veteran = FillVeteransTree,
                           .newDay =
                               [](Player& me) {
                                 trees(me).harvested = false;
                                 TellHarvest(me);
                               },
                           .numbers = AddBookNumbers,
                           .entersWorld = EnterWithTree}};

}  // namespace
}  // namespace practice
