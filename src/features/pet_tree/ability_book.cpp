/*
 * Keeps the state of one book place in the pet tree and exchanges it with the server. A request
 * goes out under the place's ID and stores a function; when the answer is accepted, the matching
 * Res method first writes the new lines and then calls that function, so a panel reads fresh data.
 * Each kind of request has a single stored function, which a second request of that kind replaces.
 * Ten re-rolls differ: they wait in tenResults and leave Lines alone until one is chosen.
 */
#include "features/pet_tree/ability_book.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/pet_tree.h"
#include "net/requests/pet_tree.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/purchase.h"

namespace {

constexpr int kAttributeKinds = 20;

// The same colour twice, as a text tag and as numbers: 3f, ff and 35 in hex are 63, 255 and 53.
// Change both together.
struct RollColour {
  const char* tag;
  float r, g, b;
};
const RollColour& ColourOfRoll(int grade) {
  static constexpr RollColour kColours[] = {
      {"[3fff35]", 63, 255, 53}, {"[35a2ff]", 53, 162, 255}, {"[ea35ff]", 234, 53, 255}, {"[fff335]", 255, 243, 53}};
  // A grade outside 1 to 3 takes the first entry, so a number from a message can't index past the
  // table.
  return kColours[grade >= 1 && grade <= 3 ? grade : 0];
}

}  // namespace

// --- a line

void AbiltyAttribute::Recast(const PKS_ZC_AbiltyAttribute& m, const Ranges& ranges) {
  Type = m.type ? m.type->AbilityType : Kind::IS_CLOSED;
  color = m.color;
  Count = m.count;
  // A closed or merely open line has no attribute to look up, so Min and Max stay as they were.
  if (!IsRolled()) return;
  auto found = ranges.find(AbiltyBook::AbilityType2Index(Type));
  // An attribute that the row gives no range for gets 0 to 1000.
  const Range range = found == ranges.end() ? Range{0, 1000} : found->second;
  Min = range.min;
  Max = range.max;
}

std::string AbiltyAttribute::Name() const {
  return DataListManager::inst.QureyPropCNNameById(AbiltyBook::AbilityType2Index(Type));
}
Color AbiltyAttribute::Color() const {
  auto& colour = ColourOfRoll(color);
  return {colour.r / 255, colour.g / 255, colour.b / 255};
}
std::string AbiltyAttribute::nColor() const { return ColourOfRoll(color).tag; }

// --- the book

int AbiltyBook::AbilityType2Index(AbiltyAttribute::Kind type) {
  const int number = static_cast<int>(type);
  // Attributes move up by one to leave 0 for an open line: kind 4 becomes index 5, and
  // Index2AbilityType(5) gives kind 4 again.
  if (number >= 0 && number < kAttributeKinds) return number + 1;
  return type == AbiltyAttribute::Kind::IS_OPEN ? 0 : -1;
}
AbiltyAttribute::Kind AbiltyBook::Index2AbilityType(int index) {
  if (index >= 1 && index <= kAttributeKinds) return static_cast<AbiltyAttribute::Kind>(index - 1);
  return index == 0 ? AbiltyAttribute::Kind::IS_OPEN : AbiltyAttribute::Kind::IS_CLOSED;
}

AbiltyBook::AbiltyBook(const Row& row) : SlotData(row) {
  // "3:10:50|7:5:20" gives attribute 3 the range 10 to 50 and attribute 7 the range 5 to 20. Empty
  // fields are dropped first, entries with fewer than three are skipped, and a repeated attribute
  // keeps its last range.
  for (auto& entry : Split(row.Get("Property"), "|")) {
    auto fields = Split(entry, ":");
    std::erase(fields, "");
    if (fields.size() >= 3) m_ranges[ToInt(fields[0])] = {ToInt(fields[1]), ToInt(fields[2])};
  }
}
// Defined here because the header only names NeedMaterial, and destroying item may need the whole
// type.
AbiltyBook::~AbiltyBook() = default;

void AbiltyBook::Init(const PKS_ZC_AbilityBook& m) {
  IsHavaBook = true;
  // Cleared first, so that a line missing from the message ends up closed instead of keeping its
  // old roll.
  Lines = {};
  if (m.A1) A1().Recast(*m.A1, m_ranges);
  if (m.A2) A2().Recast(*m.A2, m_ranges);
  if (m.A3) A3().Recast(*m.A3, m_ranges);
  PLAYER::AbilityBooks.Set(ID(), Shared<AbiltyBook>(this));
}
void AbiltyBook::Reset() {
  IsHavaBook = false;
  Lines = {};
  tenResults.clear();
  item = nullptr;  // a record of that player's bag
}

// The discount is applied before rounding to a whole number: at a factor of 0.5, a cost of 5 gives
// 25, not ten times a rounded 2.
int AbiltyBook::TenTimes(int once) { return Saturate(static_cast<float>(once) * PLAYER::Discount() * 10); }
AbiltyBook::Costs AbiltyBook::CostsWith(const Locks& locks) const {
  // Three locks fall under the price for two; the panel refuses such a re-roll, since no line
  // would be left to change.
  switch (std::ranges::count(locks, true)) {
    case 0: return {CostLock0(), CostLock0X10()};
    case 1: return {CostLock1(), CostLock1X10()};
    default: return {CostLock2(), CostLock2X10()};
  }
}

const Shared<NeedMaterial>& AbiltyBook::Book() {
  // Made at first use and kept until Reset.
  if (!item) item = Make<NeedMaterial>(1, PLAYER::GetMaterial(BookID()));
  return item;
}
int AbiltyBook::Quality() { return Book()->Material->Quality(); }
bool AbiltyBook::CanOpen() const {
  return !IsHavaBook && PLAYER::HeldCoin(CurrenciesType::VirtueValue) >= VirtueRequire() && PetNode->IsHasPet();
}
int AbiltyBook::OpenLines() const { return 1 + Lines[1].CanCast() + Lines[2].CanCast(); }
List<Star> AbiltyBook::Stars() const {
  List<Star> stars;
  for (std::size_t i = 0; i < Lines.size(); ++i)
    if (Lines[i].CanCast()) stars.push_back({static_cast<int>(i) + 1, Lines[i].IsPerfect()});
  return stars;
}

// --- requests

void AbiltyBook::Open(Reply<PKS_ZC_AbilityBook> done) {
  NET::GAME_REQ::Request_AbilityBookOpen(ID());
  callbackOpen = std::move(done);
}
void AbiltyBook::Recast(const Locks& locks, int times, Reply<PKS_ZC_RecastResult> done) {
  NET::GAME_REQ::Request_AbilityBookRecast(ID(), locks[0], locks[1], locks[2], times);
  callbackRecast = std::move(done);
}
void AbiltyBook::ChooseAbilityRecast(int recastnum, Reply<PKS_ZC_RecastResult> done) {
  NET::GAME_REQ::Request_ChooseAbilityRecast(ID(), recastnum);
  callbackChooseAbilityRecast = std::move(done);
}
void AbiltyBook::GiveUpResults() {
  constexpr int None = -1;
  // The server is told only when results are waiting; the local list is emptied without waiting
  // for its answer.
  if (!tenResults.empty()) ChooseAbilityRecast(None, nullptr);
  tenResults.clear();
}
void AbiltyBook::OpenAbilityAttribute2(Reply<PKS_ZC_AbilityOpenSlot2> done) {
  NET::GAME_REQ::Request_AbilityOpenSlot2(ID());
  callbackOpenAbilityAttribute2 = std::move(done);
}
void AbiltyBook::OpenAbilityAttribute3(Reply<PKS_ZC_AbilityOpenSlot3> done) {
  NET::GAME_REQ::Request_AbilityOpenSlot3(ID());
  callbackOpenAbilityAttribute3 = std::move(done);
}
void AbiltyBook::OpenAbilityAttribute2And3(Reply<PKS_ZC_AbilityOpenSlot2And3> done) {
  NET::GAME_REQ::Request_AbilityOpenSlot2And3(ID());
  callbackOpenAbilityAttribute2And3 = std::move(done);
}

// --- answers

void AbiltyBook::ResOpen(const PKS_ZC_AbilityBook& m) {
  // The book must be filled before the callback, which may open a panel on it. A refusal still
  // reaches the callback.
  if (m.result == PKS_ZC_AbilityBook::Result::SUCCESS) Init(m);
  callbackOpen(m);
  PetTree::Refresh();
}

// Several results change nothing yet: the player keeps one of them.
void AbiltyBook::ResRecast(const PKS_ZC_RecastResult& m) {
  using enum PKS_ZC_RecastResult::RESULT;
  // A chosen result, or the sole result of a re-roll, becomes the book's lines at once.
  if (m.result == CHOOSE_SUCCESS || (m.result == SUCCESS && m.books.Count() == 1)) Init(m.books[0]);
  if (m.result == CHOOSE_SUCCESS) tenResults.clear();
  if (m.result == SUCCESS) tenResults = m.books.Count() > 1 ? m.books : List<PKS_ZC_AbilityBook>();
  if (m.result == CHOOSE_SUCCESS) callbackChooseAbilityRecast(m);
  else callbackRecast(m);
}

template <class Message>
void AbiltyBook::ResOpenLines(const Message& m, bool second, bool third, const Reply<Message>& done) {
  // The player is offered the way to pay instead, and done is not called.
  if (m.result == Message::RESULT::NOT_ENOUGH_DIAMOND) {
    UI::MessageBox_YesNo(TEXT::MESSAGE("NOTENOUGH_DIAMOND"), "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack,
                         SOUND_PATH::BuyFaild);
    return;
  }
  // A line that was open already is taken over like a new one, which brings an outdated book up to
  // date. One without a type is passed over, as Recast would close it.
  if (m.result == Message::RESULT::SUCCESS || m.result == Message::RESULT::ALREADY_OPEN) {
    if (second && m.A2 && m.A2->type) A2().Recast(*m.A2, m_ranges);
    if (third && m.A3 && m.A3->type) A3().Recast(*m.A3, m_ranges);
  }
  done(m);
}
void AbiltyBook::ResOpenAbilityAttribute2(const PKS_ZC_AbilityOpenSlot2& m) {
  ResOpenLines(m, true, false, callbackOpenAbilityAttribute2);
}
void AbiltyBook::ResOpenAbilityAttribute3(const PKS_ZC_AbilityOpenSlot3& m) {
  ResOpenLines(m, false, true, callbackOpenAbilityAttribute3);
}
void AbiltyBook::ResOpenAbilityAttribute2And3(const PKS_ZC_AbilityOpenSlot2And3& m) {
  ResOpenLines(m, true, true, callbackOpenAbilityAttribute2And3);
}
