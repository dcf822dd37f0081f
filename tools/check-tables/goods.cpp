/*
 * Gathers what the rules say about things, and judges it at the end. BeginTable has to come before
 * the rules of a table, as the use and the reach set for one table would otherwise carry over to
 * the next. Follow tries a rule for the table as a whole, then for its rows, and stores what it
 * learns. Faults must wait for the last rule, because a thing without a use in one table may be
 * wanted in a later one.
 */
#include "goods.h"

#include <algorithm>

namespace tables {

namespace {

constexpr const char *Material = "2", *Consumable = "3";  // types of items

// "COLUMN" or "COLUMN*COUNT"; a number stands for itself.
std::vector<Amount> Read(const Cells& row, const std::string& word) {
  // With "Cost*Number" the count from the second part replaces the counts in the first cell.
  // "4*Price", where Price holds 30, makes 30 of thing 4. A count cell that is missing gives 0,
  // which stands for an unknown count.
  const auto parts = Split(word, '*');
  const auto cell = [&](const std::string& part) { return IsInteger(part) ? part : CellOf(row, part); };
  auto amounts = AmountsIn(cell(parts[0]));
  if (parts.size() > 1)
    for (Amount& amount : amounts) amount.count = NumberIn(cell(parts[1]));
  return amounts;
}

bool NamesADungeon(const Cells& thing) {
  const auto ways = Split(CellOf(thing, "DropPosition"), '|');
  return std::any_of(ways.begin(), ways.end(), [](auto& way) { return way.starts_with("2:"); });
}

}  // namespace

const std::vector<Cells>& Goods::Rows(const std::string& table) const {
  static const std::vector<Cells> none;
  const auto found = m_tables.find(table);
  return found == m_tables.end() ? none : found->second.rows;
}

void Goods::BeginTable() {
  m_use = Provenance::Use::Often;
  m_reached = nullptr;
}
bool Goods::Follow(const std::string& table, const Words& rule) {
  if (FollowForTable(table, rule[0], {rule.begin() + 1, rule.end()})) return true;
  bool known = false;
  for (const Cells& row : Rows(table)) {
    if (m_reached && !m_reached->contains(CellOf(row, "id"))) continue;
    known = FollowForRow(table, row, rule);
    // Whether a word is known depends on the rule and not on the row, so the first refusal settles
    // it.
    if (!known) break;
  }
  return known;
}

bool Goods::FollowForTable(const std::string& table, const std::string& word, const Words& rest) {
  // "once" and "as-far-as" act on the rules that follow them in the same table, not on those
  // before. What is "given" has no price, so it counts as had from the start, and its count of 0
  // keeps this gift out of the prices.
  if (word == "once") m_use = Provenance::Use::Once;
  else if (word == "as-far-as") m_reached = &m_tables.at(rest[0]).ids;
  else if (word == "way") m_things.AddWay(rest[0], {rest.begin() + 1, rest.end()});
  else if (word == "exchange") m_exchanges[rest[0]] = rest[1];
  else if (word == "used") m_used.insert(rest.begin(), rest.end());
  else if (word == "goes-round") m_goingRound.push_back(table);
  else if (word == "true-ways") m_withWays.push_back(table);
  else if (word == "true-buttons") m_withButtons.push_back(table);
  else if (word == "given")
    for (const std::string& thing : Words(rest.begin() + 1, rest.end()))
      m_things.Give(thing, {.table = rest[0], .row = "", .count = 0, .price = {}});
  else if (word == "taken")
    for (const std::string& thing : rest) m_things.Take(thing, m_use);
  else return false;
  return true;
}

bool Goods::FollowForRow(const std::string& table, const Cells& row, const Words& rule) {
  const std::string &word = rule[0], &id = CellOf(row, "id");
  const Words rest(rule.begin() + 1, rule.end());
  if (word == "gives" || word == "drops") {
    Give(table, row, rule);
  } else if (word == "takes") {
    for (const std::string& column : rest)
      for (const Amount& amount : Read(row, column)) m_things.Take(amount.thing, m_use);
  } else if (word == "holds") {  // COLUMN [of THING]
    // In "holds COLUMN of THING" the third word of the rest names the box; otherwise the row
    // itself is the box.
    const std::string& box = rest.size() > 2 ? rest[2] : id;
    if (const auto contents = Read(row, rest[0]); !contents.empty()) m_boxes.emplace(box, contents);
    // Opening the box is a gift paid with the box. An id that is a whole number is read as itself
    // with a count of 0, so Prices skips this gift, while Provenance still asks whether the box
    // can be had and notes a use for it.
    Give(table, row, {"gives", rest[0], "for", box});
  } else if (word == "useful") {
    if (std::any_of(rest.begin(), rest.end(), [&](auto& column) { return row.contains(column); }))
      m_things.Take(id, m_use);
  } else if (word == "worth") {
    m_claims.push_back({Where(table, row) + rest[0], NumberIn(CellOf(row, rest[0])), Read(row, rest[1])});
  } else if (word == "opens-early") {
    // The constant is the price of a minute, and UnlockTime is in seconds: 7200 at 2 diamonds is
    // 7200 / 60 * 2 = 240. Faults complains when that is more than the thing itself costs.
    const double aMinute = NumberIn(CellOf(Rows("ConstConfig").at(0), "UnlockItemTimeCost"));
    if (CellOf(row, "CostDiamond") == "TRUE")
      m_claims.push_back(
          {Where(table, row) + "opening it", NumberIn(CellOf(row, "UnlockTime")) / 60 * aMinute, {{id, 1}}});
  } else if (word == "lists-ways-to") {
    for (const std::string& column : rest)
      for (const Amount& amount : Read(row, column)) m_listed.emplace(amount.thing, table);
  } else {
    return false;
  }
  return true;
}

// gives A[*N] [for B[*M]…]. Things that serve as payment have a use.
void Goods::Give(const std::string& table, const Cells& row, const Words& rule) {
  std::vector<Amount> price;
  // The words are "gives", the gift, "for", and the payment from index 3 on. Without a payment the
  // price stays empty, and the gift is free.
  for (std::size_t i = 3; i < rule.size(); ++i)
    for (const Amount& part : Read(row, rule[i])) price.push_back(part);
  for (const Amount& part : price) m_things.Take(part.thing, m_use);
  for (const Amount& gift : Read(row, rule[1])) {
    m_things.Give(gift.thing, {.table = table, .row = CellOf(row, "id"), .count = gift.count, .price = price});
    if (rule[0] == "drops") m_dropped.insert(gift.thing);
  }
}

std::vector<std::string> Goods::Faults() {
  for (const std::string& table : m_goingRound)
    for (const Cells& thing : Rows(table)) CheckUses(table, thing);
  for (const std::string& table : m_withWays)
    for (const Cells& thing : Rows(table))
      for (const std::string& way : m_things.FalseWays(thing))
        m_faults.push_back(Where(table, thing) + "isn't to be had where " + way + " leads");
  for (const std::string& table : m_withButtons)
    for (const Cells& thing : Rows(table)) CheckButtons(table, thing);

  const Prices prices(m_things.Gifts(), m_boxes);
  for (const auto& [id, fault] : prices.Faults()) m_faults.push_back(NameOf(id) + fault);
  // A claim about things without a known price is passed over. One percent is let through: for
  // things that cost 100, a claim of 102 is a fault.
  for (const Claim& claim : m_claims)
    if (const auto price = prices.Of(claim.things); price && claim.diamonds > *price * 1.01)
      m_faults.push_back(claim.where + " is " + std::to_string(static_cast<int>(claim.diamonds)) +
                         " diamonds for what costs " + std::to_string(static_cast<int>(*price)));
  return m_faults;
}

std::string Goods::NameOf(const std::string& id) const {
  for (const char* table : {"Card", "PetMounts", "Pet", "Currencies"})
    for (const Cells& row : Rows(table))
      if (CellOf(row, "id") == id) return Where(table, row);
  return id + ": ";
}

void Goods::CheckUses(const std::string& table, const Cells& thing) {
  constexpr const char* Junk = "102";  // the bag ticks it for sale by itself
  const std::string& id = CellOf(thing, "id");
  if (!m_things.CanBeHad(id)) m_faults.push_back(Where(table, thing) + "can't be had by who pays no money");
  // Junk is judged the other way round: it must have no use, while other things must have one. For
  // things that drop, a use noted as Once isn't enough.
  if (CellOf(thing, "Type") == Consumable && CellOf(thing, "ItemType") == Junk) {
    if (m_things.IsTaken(id)) m_faults.push_back(Where(table, thing) + "is sold as junk, and good for something");
  } else if (!m_things.IsTaken(id)) m_faults.push_back(Where(table, thing) + "is good for nothing");
  else if (m_dropped.contains(id) && !m_things.IsTakenOften(id))
    m_faults.push_back(Where(table, thing) + "is dropped again and again, and needed a few times in a life");
  if (m_listed.contains(id) && !NamesADungeon(thing))
    m_faults.push_back(Where(table, thing) + "no dungeon drops it, and " + m_listed[id] + " shows those that do");
}

void Goods::CheckButtons(const std::string& table, const Cells& thing) {
  constexpr int FirstWithoutUse = 100;
  const std::string &id = CellOf(thing, "id"), &type = CellOf(thing, "Type"), &kind = CellOf(thing, "ItemType");
  // A missing ItemType reads as 0, and so counts as a kind with a button. Kinds from 100 on, junk
  // among them, are left out.
  if (type == Consumable && NumberIn(kind) < FirstWithoutUse && !m_used.contains(id) && !m_boxes.contains(id))
    m_faults.push_back(Where(table, thing) + "has a button for using it, which does nothing");
  if (type != Material || !m_exchanges.contains(kind)) return;
  const auto& goods = Rows(m_exchanges[kind]);
  // A shop without rows, or one missing from the tables, ends in this fault too, since none_of
  // holds for an empty list.
  if (std::none_of(goods.begin(), goods.end(), [&](auto& good) { return CellOf(good, "Currency") == id; }))
    m_faults.push_back(Where(table, thing) + "has a button that leads to " + m_exchanges[kind] +
                       ", where nobody takes it");
}

}  // namespace tables
