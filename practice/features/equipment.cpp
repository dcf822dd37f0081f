// Making pieces better: refining, stars, jewels, baptizing and reinforcing. All but the last are stored in the item.
#include "practice/equipment.h"

#include "base/format.h"
#include "base/text.h"
#include "net/messages/equipment.h"
#include "net/messages/items.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {
namespace {

// Each handler answers one request about a piece of equipment: it looks the piece up by uid,
// checks the wish against the tables, takes the price and sends a reply whether or not it worked.
// Improve is the common way to change a piece; it runs Outfit afterwards, so that sockets and
// grades that have come within reach open at once. Materials put in for reinforcing and rolls that
// wait for a choice lie in Smithy, keyed by uid or holding one, and so have to be moved or cleared
// along with the piece. TakeOver and OutOf do that, while AddAllStrength turns the whole state
// into numbers.
constexpr int EquipmentType = 4, ClosedSocket = -1, LinesOfAGrade = 3, MaterialsOfAPhase = 6;
using RolledGrade = PKS_ZC_BAPTIZE_NatureGrade;

struct Smithy {
  // The slots count from 1 to 6 and belong to the current phase; EmptyPhase clears them before the
  // piece gets its next type.
  std::map<std::uint64_t, std::set<int>> materialsIn;              // by the piece, the numbers of its slots
  // Kept so that OutOf can hand these materials back. It has to change together with
  // finishedPhasesGave, or a piece would return materials that don't match its attributes.
  std::map<std::uint64_t, std::map<int, int>> finishedPhasesTook;  // by the piece, how many of which material …
  std::map<std::uint64_t, std::map<int, int>> finishedPhasesGave;  // … and how much of which attribute
  // There is one batch per player, not per piece: a new paid batch replaces one that is still
  // waiting.
  PKS_ZC_EQUIP_BATPIZE_BATCH tenRolls;                             // kept until the player chooses
  KEEP(materialsIn, finishedPhasesTook, finishedPhasesGave, tenRolls)
};
const Kept<Smithy> smithies("Smithy");

const Row& CardOf(Player& me, const PKS_ZC_ITEM& piece) { return me.world->tables["Card"][piece.type_id]; }
// A list that is too short yields 0, so a missing entry counts as no demand. From "5:30", index 1
// gives 30 and index 2 gives 0.
int NumberAt(const std::string& list, int index) {
  const auto numbers = base::SplitInts(list, ":");
  return index < std::ssize(numbers) ? numbers[static_cast<std::size_t>(index)] : 0;
}

// --- what a piece has by its kind

void OpenGrades(Player& me, PKS_ZC_ITEM& piece) {
  // Opens at most one grade per call. The limits are lists with one entry per grade, indexed by
  // how many are open already: with two open, entry 2 is compared, and the full lines counted are
  // those of the second grade.
  const Row& card = CardOf(me, piece);
  const Row& limits = me.world->tables["EquipBaptizeLimit"][card.Int("ItemType")];
  auto& grades = piece.Strengthen->baptizes;
  const int open = grades.Count();
  const auto meets = [&](const char* column, int has) { return has >= NumberAt(limits.Text(column), open); };
  // The table has to know the next grade, which ends the growth at its last row. The new lines get
  // -1 as their id, by which RollGrade, PassGrades and AddStrength tell that nothing has been
  // rolled yet.
  if (me.world->tables["EquipBaptize"][open + 1].Id() &&
      meets("LastGradeFullValueCount", open > 0 ? grades.back().fullNatureCount : 0) &&
      meets("EquipLevel", card.Int("levelLimit")) && meets("EquipQuality", card.Int("Quality")) &&
      meets("VipLevel", me.character->vip))
    grades.push_back({.grade = open + 1, .Natures = {{0, -1, -1}, {1, -1, -1}, {2, -1, -1}}});
}
// Brings a piece up to what its card grants and can be repeated: stars are raised to at least 1,
// missing sockets are added empty, and filled ones keep their jewels.
void Outfit(Player& me, PKS_ZC_ITEM& item) {
  const Row& card = CardOf(me, item);
  if (card.Int("Type") != EquipmentType) return;
  auto& strength = *item.Strengthen;
  const int sockets = me.world->tables["EquipQuality"][card.Int("Quality")].Int("Punch");
  strength.StarLevel = std::max(strength.StarLevel, 1);
  while (strength.Mosaics.Count() < sockets) strength.Mosaics.push_back(0);
  // One VIP socket per row of the exchange table. The new ones start closed, unlike the ordinary
  // sockets above, and wait for OpenSocket.
  strength.VipMosaics.resize(me.world->tables["PunchExchangeRate"].rows.size(), ClosedSocket);
  OpenGrades(me, item);
}

// The work is done on a copy, since paying changes the bag. `work` returns whether it has changed anything.
bool Improve(Player& me, std::uint64_t uid, const std::function<bool(PKS_ZC_ITEM&)>& work) {
  // Whatever `work` returns false for is dropped with the copy. Nothing is refunded, so `work`
  // must make paying its last test and return true once it has paid.
  const PKS_ZC_ITEM* held = FindItem(me, uid);
  if (!held || CardOf(me, *held).Int("Type") != EquipmentType) return false;
  PKS_ZC_ITEM piece = *held;
  if (!work(piece)) return false;
  Outfit(me, piece);
  // Looked up again, because `held` may no longer point to the piece after `work` has paid or
  // given something. The assignment comes first, so the game is told the stored state.
  Tell(me, *FindItem(me, uid) = piece);
  return true;
}
template <class Reply>
auto ResultOf(bool done) {
  return done ? Reply::RESULT::SUCCESS : Reply::RESULT::FAIL;
}

// --- refining and stars

// One step, or as many as can be paid. They are paid in one sum, so that the game gets one message about it.
template <class Reply, class Request>
void Climb(Player& me, const Request& m, int PKS_ZC_ITEM_STRENGTHEN::*step, int (*top)(Player&, const Row& card),
           Amounts (*priceAt)(Player&, int step)) {
  // Stays 0 if Improve turns the piece down before the work starts; the reply then carries level
  // 0.
  int reached = 0;
  const bool done = Improve(me, m.ItemUid, [&](PKS_ZC_ITEM& piece) {
    int& now = (*piece.Strengthen).*step;
    Amounts price;
    // Without IsCostAll the second condition ends the loop after one step. With it, a piece at 3
    // that can pay rows 3, 4 and 5 but not row 6 as well ends with `reached` at 6 and the price of
    // three rows.
    for (reached = now; reached < top(me, CardOf(me, piece)) && (m.IsCostAll || reached == now); ++reached) {
      Amounts more = priceAt(me, reached);
      more.insert(more.end(), price.begin(), price.end());
      // The whole sum is tested, not the single step, since all steps draw on the same gold and
      // materials. `price` is replaced after the test and so holds the last sum that could be
      // paid.
      if (Lacking(me, Summed(more))) break;
      price = Summed(more);
    }
    if (reached == now || !Pay(me, price)) return false;
    // The exchange inside this report is what stores the new step: it returns the old one, so
    // going from 3 to 6 reports 3. Without this line the player would pay and gain nothing.
    Did(me, {.what = "STRENGTHEN", .id = piece.type_id, .count = reached - std::exchange(now, reached)});
    return true;
  });
  me.Send(Reply{.Result = ResultOf<Reply>(done), .ItemUid = m.ItemUid, .Level = reached});
}
// The row is that of the level being left: row 0 pays for going from 0 to 1. OutOf counts by the
// same rule.
Amounts PriceOfRefining(Player& me, int level) {
  const Row& row = me.world->tables["EquipRefine"][level];
  return {{Gold, row.Int("Cost")}, {row.Int("ItemID1"), row.Int("Num1")}, {row.Int("ItemID2"), row.Int("Num2")}};
}
Amounts PriceOfStar(Player& me, int star) {
  const Row& row = me.world->tables["EquipRaiseStar"][star];
  return {{Gold, row.Int("Cost")}, {row.Int("ItemID"), row.Int("Num")}};
}
// Refining is capped by the player's level as well as by the card: at level 30 a card that allows
// 50 stops at 30.
void Refine(Player& me, const PKS_CZ_EQUIP_STRENGTHEN& m) {
  Climb<PKS_ZC_EQUIP_STRENGTHEN>(
      me, m, &PKS_ZC_ITEM_STRENGTHEN::StrengthenLevel,
      [](Player& me, const Row& card) { return std::min(me.level, card.Int("Refine_Max_Lv")); }, PriceOfRefining);
}
void RaiseStar(Player& me, const PKS_CZ_EQUIP_STAR& m) {
  Climb<PKS_ZC_EQUIP_STAR>(
      me, m, &PKS_ZC_ITEM_STRENGTHEN::StarLevel, [](Player&, const Row& card) { return card.Int("MaxRaiseStar"); },
      PriceOfStar);
}

// --- jewels

int* SocketOf(PKS_ZC_ITEM& piece, bool vip, int index) {
  // Gives null for an index outside the list, which the callers check before they read. In a
  // socket, -1 means closed, 0 open and empty, and a number above 0 is the jewel's id. The pointer
  // holds as long as the list isn't resized.
  auto& sockets = vip ? piece.Strengthen->VipMosaics : piece.Strengthen->Mosaics;
  return index >= 0 && index < sockets.Count() ? &sockets[index] : nullptr;
}
void PutJewelIn(Player& me, const PKS_CZ_EQUIP_MOSAIC& m) {
  using Reply = PKS_ZC_EQUIP_MOSAIC;
  // The id comes from the request, so its card is checked before anything is paid; otherwise any
  // item could be set into a socket.
  const Row& jewel = me.world->tables["Card"][m.GemId];
  constexpr int Material = 2, Jewel = 4;
  const bool isJewel = jewel.Int("Type") == Material && jewel.Int("ItemType") == Jewel;
  const bool done = isJewel && Improve(me, m.ItemUid, [&](auto& piece) {
                      int* socket = SocketOf(piece, m.IsVip, m.SlotId);
                      // Anything but 0 is refused, which covers closed sockets as well as filled
                      // ones. Paying takes the jewel itself out of the bag.
                      if (!socket || *socket != 0 || !Pay(me, m.GemId, 1)) return false;
                      *socket = m.GemId;
                      return true;
                    });
  me.Send(Reply{ResultOf<Reply>(done), m.ItemUid, m.GemId, m.SlotId, m.IsVip});
}
void TakeJewelOut(Player& me, const PKS_CZ_EQUIP_EXCISE& m) {
  using Reply = PKS_ZC_EQUIP_EXCISE;
  const bool done = Improve(me, m.ItemUid, [&](auto& piece) {
    int* socket = SocketOf(piece, m.IsVip, m.SlotId);
    // Covers both an empty socket and a closed one, whose -1 must not be given out as an item.
    if (!socket || *socket <= 0) return false;
    // Leaves 0 behind, so a VIP socket that has been paid for stays open.
    Give(me, std::exchange(*socket, 0), 1);
    return true;
  });
  me.Send(Reply{ResultOf<Reply>(done), m.ItemUid, m.SlotId, m.IsVip});
}
void OpenSocket(Player& me, const PKS_CZ_EQUIP_PUNCH& m) {
  using Reply = PKS_ZC_EQUIP_PUNCH;
  const bool done = Improve(me, m.ItemUid, [&](auto& piece) {
    int* socket = SocketOf(piece, true, m.SlotId);
    if (!socket || *socket != ClosedSocket) return false;
    // Slots count from 0 and the table's rows from 1, so slot 0 is paid for by row 1. SocketOf has
    // already refused slots outside the list.
    const Row& offer = me.world->tables["PunchExchangeRate"][m.SlotId + 1];
    if (me.character->vip < offer.Int("VipLevel") || !Pay(me, Diamonds, offer.Int("VolumeCost"))) return false;
    *socket = 0;
    return true;
  });
  me.Send(Reply{ResultOf<Reply>(done), m.ItemUid, m.SlotId});
}

// --- baptizing

// One line in eight comes out at its best.
RolledGrade RollGrade(World& world, RolledGrade grade, std::array<bool, LinesOfAGrade> locked) {
  // Attributes are drawn from 1 to 7 for each line on its own, so two lines may get the same one.
  constexpr int LastAttribute = 7;
  const Row& bounds = world.tables["EquipBaptize"][grade.grade];
  // Counted anew over all lines, kept ones included, because OpenGrades reads it to decide about
  // the next grade.
  grade.fullNatureCount = 0;
  for (auto& line : grade.Natures) {
    // A lock has no effect on a line that has never been rolled, since there is nothing to keep.
    const bool keeps = locked.at(static_cast<std::size_t>(line.index)) && line.id > 0;
    if (!keeps) line.id = world.chance.Range(1, LastAttribute);
    const int best = base::SplitInts(bounds.Text(base::Format("Nature{0}", line.id)), ":").back();
    // The draw reaches beyond the best value and is cut back to it. With a best of 70 it goes up
    // to 80, and everything from 70 on becomes 70. For a best below 7 the division adds nothing.
    if (!keeps) line.value = std::min(best, world.chance.Range(1, best + best / 7));
    grade.fullNatureCount += line.value == best;
  }
  return grade;
}
// Pays for the rolls and returns them; empty if that isn't possible.
template <class Request>
base::List<RolledGrade> BuyRolls(Player& me, const Request& m, int times) {
  const PKS_ZC_ITEM* piece = FindItem(me, m.ItemUid);
  const std::array locked{m.lockindex1, m.lockindex2, m.lockindex3};
  const auto locks = std::ranges::count(locked, true);
  // Grades count from 1 and must be open, since the number is used as an index below. With all
  // three lines locked there would be nothing to roll.
  if (!piece || m.grade < 1 || m.grade > piece->Strengthen->baptizes.Count() || locks == LinesOfAGrade) return {};
  // A copy, because paying may change the bag and `piece` must not be used after that.
  const RolledGrade before = piece->Strengthen->baptizes[m.grade - 1];
  // The column depends on how many lines are locked, from Lock0 to Lock2. Its list holds the item,
  // the count for one roll and the count for ten: "12:3:25" takes 3 or 25 of item 12.
  const std::string& cost = me.world->tables["EquipBaptizeCost"][m.grade].Text(base::Format("Lock{0}", locks));
  if (!Pay(me, NumberAt(cost, 0), NumberAt(cost, times == 1 ? 1 : 2))) return {};
  // Each roll starts from the grade as it was, not from the roll before it, so the locked lines
  // are the same in all of them.
  base::List<RolledGrade> rolls;
  while (rolls.Count() < times) rolls.push_back(RollGrade(*me.world, before, locked));
  return rolls;
}
bool KeepRoll(Player& me, std::uint64_t uid, const RolledGrade& roll) {
  // The whole grade is replaced, its count of full lines included. Outfit follows in Improve and
  // may open the next grade because of it.
  return Improve(me, uid, [&](PKS_ZC_ITEM& piece) {
    piece.Strengthen->baptizes[roll.grade - 1] = roll;
    return true;
  });
}
void BaptizeOnce(Player& me, const PKS_CZ_EQUIP_BATPIZE& m) {
  const auto rolls = BuyRolls(me, m, 1);
  // A single roll replaces the old lines at once, without a choice. The test for an empty list has
  // to come first, as it guards rolls[0].
  me.Send(PKS_ZC_EQUIP_BATPIZE{.Result = !rolls.empty() && KeepRoll(me, m.ItemUid, rolls[0]), .ItemUid = m.ItemUid});
}
void BaptizeTenTimes(Player& me, const PKS_CZ_EQUIP_BATPIZE_BATCH& m) {
  const auto rolls = BuyRolls(me, m, 10);
  const PKS_ZC_EQUIP_BATPIZE_BATCH reply{.Result = !rolls.empty(), .ItemUid = m.ItemUid, .BaptizeNatureLst = rolls};
  // The piece itself stays unchanged until ChooseRoll. A batch that couldn't be paid leaves an
  // earlier one waiting.
  if (reply.Result) smithies(me).tenRolls = reply;
  me.Send(reply);
}
void ChooseRoll(Player& me, const PKS_CZ_EQUIP_BATPIZE_CHOOSE& m) {
  auto& waiting = smithies(me).tenRolls;
  // -1 turns all rolls down and keeps the piece as it is; 0 and up pick one of the list.
  const bool offered = waiting.ItemUid == m.ItemUid && m.num >= -1 && m.num < waiting.BaptizeNatureLst.Count();
  const bool done = offered && (m.num == -1 || KeepRoll(me, m.ItemUid, waiting.BaptizeNatureLst[m.num]));
  // Cleared after success, so a batch can be used once. If the piece couldn't be changed, the
  // rolls go on waiting.
  if (done) waiting = {};
  me.Send(PKS_ZC_EQUIP_BATPIZE_CHOOSE{.Result = done, .ItemUid = m.ItemUid, .grade = m.grade});
}

// --- reinforcing

const Row& PhaseOf(Player& me, std::uint64_t uid) {
  // Without the piece, row 0 is looked up; callers test the row's id or its entries before they
  // rely on it.
  const PKS_ZC_ITEM* piece = FindItem(me, uid);
  return me.world->tables["CardReinforce"][piece ? piece->type_id : 0];
}
// The attributes that come from the materials in the piece, including those of finished phases.
std::map<int, int> GainsOfPhases(Player& me, std::uint64_t uid) {
  const Smithy& smithy = smithies(me);
  const auto finished = smithy.finishedPhasesGave.find(uid);
  // A copy, so that adding the current slots doesn't touch what is stored. If finished phases gave
  // 40 of an attribute and a filled slot gives 10 of the same, the result is 50.
  auto gains = finished != smithy.finishedPhasesGave.end() ? finished->second : std::map<int, int>();
  if (const auto in = smithy.materialsIn.find(uid); in != smithy.materialsIn.end())
    for (const Row& phase = PhaseOf(me, uid); const int slot : in->second)
      gains[phase.Int(base::Format("attributeslot{0}", slot))] += phase.Int(base::Format("attrNumslot{0}", slot));
  return gains;
}
// Takes the materials of the current phase out of the piece.
Amounts EmptyPhase(Player& me, const PKS_ZC_ITEM& piece) {
  // The slots are translated by the type that the piece has now, so this must run before the type
  // changes. The slots are empty afterwards and the caller has to account for the returned
  // materials.
  Amounts materials;
  const Row& phase = me.world->tables["CardReinforce"][piece.type_id];
  for (const int slot : std::exchange(smithies(me).materialsIn[piece.uid], {}))
    materials.push_back({phase.Int(base::Format("slot{0}", slot)), 1});
  return materials;
}
void TellMaterials(Player& me) {
  PKS_ZC_REINFORCE_STATES states;
  for (const auto& item : me.character->items) {
    // Pieces whose type has no row for reinforcing are left out of the message.
    if (!PhaseOf(me, item.uid).Id()) continue;
    const auto& in = smithies(me).materialsIn[item.uid];
    states.Reinforce.push_back(
        {item.uid, in.contains(1), in.contains(2), in.contains(3), in.contains(4), in.contains(5), in.contains(6)});
  }
  me.Send(states);
}
void PutMaterialIn(Player& me, const PKS_CZ_ITEM_REINFORCE& m) {
  using Reply = PKS_ZC_ITEM_REINFORCE;
  const Row& phase = PhaseOf(me, m.item_uid);
  const std::string slot = base::Format("slot{0}", m.slot_id);
  // Paying stands last, so that nothing is taken for a slot without a material, a level that is
  // too low or a slot that is already filled.
  const bool done = phase.Int(slot) > 0 && me.level >= phase.Int(slot + "Level") &&
                    !smithies(me).materialsIn[m.item_uid].contains(m.slot_id) && Pay(me, phase.Int(slot), 1);
  if (done) smithies(me).materialsIn[m.item_uid].insert(m.slot_id);
  me.Send(Reply{ResultOf<Reply>(done), m.item_uid, m.slot_id, done});
}
void NextPhase(Player& me, const PKS_CZ_ITEM_CALLREINFORCE& m) {
  using Reply = PKS_ZC_ITEM_CALLREINFORCE;
  const Row& phase = PhaseOf(me, m.item_uid);
  const int next = phase.Int("nextItem");
  // All six slots must be filled before the gold is taken; a row without a next item ends the
  // chain.
  const bool done = next > 0 && smithies(me).materialsIn[m.item_uid].size() == MaterialsOfAPhase &&
                    Pay(me, Gold, phase.Int("ReinforcePrice"));
  me.Send(Reply{m.item_uid, next, ResultOf<Reply>(done)});  // first: the game compares it with the piece as it still is
  if (!done) return;
  // Must come before EmptyPhase, which clears the slots this reads. The sum already contains the
  // earlier phases and so is assigned: 30 from before and 12 from now store 42, while adding would
  // count the 30 twice.
  smithies(me).finishedPhasesGave[m.item_uid] = GainsOfPhases(me, m.item_uid);
  for (const auto& [material, count] : EmptyPhase(me, *FindItem(me, m.item_uid)))
    smithies(me).finishedPhasesTook[m.item_uid][material] += count;
  // The type changes last, since the lines above find the slots' materials and attributes by the
  // old one. `next` is above 0 here, so the assignment also tells Improve that something has
  // changed.
  Improve(me, m.item_uid, [&](PKS_ZC_ITEM& piece) { return piece.type_id = next; });
  TellMaterials(me);
  Did(me, {.what = "STRENGTHEN", .id = next});
}

// --- another piece takes its place

void PassSteps(PKS_ZC_ITEM_STRENGTHEN& from, PKS_ZC_ITEM_STRENGTHEN& to) {
  // Swapped rather than copied, so nothing is doubled: of 12 and 5 the heir gets 12 and the other
  // piece 5. Refining and stars are compared separately.
  if (from.StrengthenLevel > to.StrengthenLevel) std::swap(from.StrengthenLevel, to.StrengthenLevel);
  if (from.StarLevel > to.StarLevel) std::swap(from.StarLevel, to.StarLevel);
}
// The best of all jewels fill the sockets, which are no fewer than before. Returns the others.
Amounts PassJewels(World& world, PKS_ZC_ITEM_STRENGTHEN& from, PKS_ZC_ITEM_STRENGTHEN& to) {
  while (to.Mosaics.Count() < from.Mosaics.Count()) to.Mosaics.push_back(0);
  // Hands open VIP sockets over to the heir, with any jewel in them, and leaves closed ones in
  // exchange. If both are closed, nothing changes.
  for (int i = 0; i < std::min(from.VipMosaics.Count(), to.VipMosaics.Count()); ++i)
    if (to.VipMosaics[i] == ClosedSocket) std::swap(from.VipMosaics[i], to.VipMosaics[i]);
  // The heir's own jewels are taken out too, so that all compete for the sockets. Each leaves a 0,
  // and closed sockets stay as they are.
  std::vector<int> jewels;
  for (auto* sockets : {&to.Mosaics, &to.VipMosaics, &from.Mosaics, &from.VipMosaics})
    for (int& socket : *sockets)
      if (socket > 0) jewels.push_back(std::exchange(socket, 0));
  // Ascending, so the best jewel is at the back, where the loop below takes it. Ordinary sockets
  // are served before VIP ones.
  std::ranges::stable_sort(jewels, {}, [&](int jewel) { return world.tables["Card"][jewel].Int("Quality"); });
  for (auto* sockets : {&to.Mosaics, &to.VipMosaics})
    for (int& socket : *sockets)
      if (socket == 0 && !jewels.empty()) {
        socket = jewels.back();
        jewels.pop_back();
      }
  // What is left are the weakest. They are in neither piece any more, so the caller must give them
  // to the player.
  Amounts rest;
  for (const int jewel : jewels) rest.push_back({jewel, 1});
  return rest;
}
// Keeps the better lines of each grade. A grade that is open stays open.
void PassGrades(World& world, base::List<RolledGrade>& from, base::List<RolledGrade>& to) {
  // Lines that haven't been rolled count for nothing, so any grade with more power beats a fresh
  // one.
  const auto worth = [&](const RolledGrade& grade) {
    Numbers numbers;
    for (const auto& line : grade.Natures)
      if (line.id > 0) numbers.Add(world.tables["NatureORM"][line.id].Name(), line.value);
    return numbers.Power();
  };
  // The heir gets the longer list first, which also keeps the index of the loop within both lists.
  // Then grades are compared one by one, and on a tie each stays where it is.
  if (from.Count() > to.Count()) std::swap(from, to);
  for (int i = 0; i < from.Count(); ++i)
    if (worth(from[i]) > worth(to[i])) std::swap(from[i], to[i]);
}
// Keeps those finished phases that give more, together with the materials that they took.
void PassFinishedPhases(Player& me, std::uint64_t from, std::uint64_t to) {
  auto &took = smithies(me).finishedPhasesTook, &gave = smithies(me).finishedPhasesGave;
  const auto worth = [&](std::uint64_t piece) {
    Numbers numbers;
    for (const auto& [attribute, value] : gave[piece])
      numbers.Add(me.world->tables["NatureORM"][attribute].Name(), value);
    return numbers.Power();
  };
  // `contains` is asked first, because worth() would create an empty entry for the piece. On a tie
  // the heir keeps its own.
  if (!gave.contains(from) || worth(from) <= worth(to)) return;
  std::swap(took[from], took[to]);
  std::swap(gave[from], gave[to]);
}
void PassWaitingRolls(Player& me, std::uint64_t from, std::uint64_t to) {
  auto& waiting = smithies(me).tenRolls;
  // The batch names its piece by uid; without the change ChooseRoll would put the roll into the
  // old piece. Its grade is open in the heir as well, since PassGrades gives that the longer list.
  if (!waiting.Result || waiting.ItemUid != from) return;
  waiting.ItemUid = to;
  me.Send(PKS_ZC_EQUIP_BATPIZE_TEMP{.BaptizeBatch = waiting});
}

void Append(Amounts& all, const Amounts& more) { all.insert(all.end(), more.begin(), more.end()); }

// --- what it all adds

void AddStrength(Player& me, const PKS_ZC_ITEM& piece, Numbers& numbers) {
  // Pieces worn at other positions get nothing from refining or stars, but their jewels, rolled
  // lines and materials still count below.
  static const std::map<int, const char*> RefineColumns{{0, "Weapon"},     {1, "Necklace"},  {2, "Armor"},
                                                        {3, "Ring"},       {4, "Wrister"},   {5, "Shoes"},
                                                        {10, "CampBadge"}, {11, "VIPBadge"}, {12, "ClanBadge"}};
  auto& tables = me.world->tables;
  const auto& strength = *piece.Strengthen;
  const auto add = [&](int attribute, int value) {
    if (attribute > 0) numbers.Add(tables["NatureORM"][attribute].Name(), value);
  };
  if (const auto column = RefineColumns.find(piece.equip_index); column != RefineColumns.end()) {
    const int percent = tables["EquipRaiseStar"][strength.StarLevel].Int("Ratio") / 100;
    for (const auto& entry : base::Split(tables["EquipRefine"][strength.StrengthenLevel].Text(column->second), "|")) {
      const int attribute = NumberAt(entry, 0), refined = NumberAt(entry, 1);
      // Stars raise the card's own value and the refined one, but the card's own value isn't added
      // here, just its share. With 50 refined, 200 on the card and 15 percent, that is 50 + 250 *
      // 15 / 100 = 87, rounded down.
      add(attribute,
          refined + (refined + CardOf(me, piece).Int(tables["NatureORM"][attribute].Name())) * percent / 100);
    }
  }
  for (const auto* sockets : {&strength.Mosaics, &strength.VipMosaics})
    for (const int jewel : *sockets) numbers.Add(tables["Card"][jewel]);
  for (const auto& grade : strength.baptizes)
    for (const auto& line : grade.Natures) add(line.id, line.value);
  for (const auto& [attribute, value] : GainsOfPhases(me, piece.uid)) add(attribute, value);
}
// The highest step of a suit's bonus that enough of these pieces have reached.
void AddSuit(const Table& steps, const char* column, const std::vector<int>& levels, Numbers& numbers) {
  // Stops at the first step that isn't met, so the rows must rise in difficulty. With levels 5, 5
  // and 3, a step asking for two at 5 is reached and one asking for three at 5 ends the search.
  // One step counts, not their sum.
  const Row* reached = nullptr;
  for (const Row& step : steps.rows) {
    if (std::ranges::count_if(levels, [&](int level) { return level >= step.Int(column); }) < step.Int("EquipNum"))
      break;
    reached = &step;
  }
  if (reached) numbers.Add(*reached);
}
void AddAllStrength(Player& me, Numbers& numbers) {
  std::vector<int> stars, jewels;
  for (const auto& piece : me.character->items) {
    // A negative index means that the piece isn't worn, so it adds nothing.
    if (piece.equip_index < 0 || CardOf(me, piece).Int("Type") != EquipmentType) continue;
    AddStrength(me, piece, numbers);
    stars.push_back(piece.Strengthen->StarLevel);
    for (const auto* sockets : {&piece.Strengthen->Mosaics, &piece.Strengthen->VipMosaics})
      for (const int jewel : *sockets) jewels.push_back(me.world->tables["Card"][jewel].Int("Quality"));
  }
  AddSuit(me.world->tables["EquipRaiseStarExt"], "StarLv", stars, numbers);
  AddSuit(me.world->tables["EquipMosaicExt"], "JewelLv", jewels, numbers);
}

// --- belongings

// Pieces as a player of that level has them by now, with room for more.
void WearIn(Player& me) {
  for (auto& piece : me.character->items) {
    if (piece.equip_index < 0 || CardOf(me, piece).Int("Type") != EquipmentType) continue;
    auto& strength = *piece.Strengthen;
    // The index spreads the values a little between pieces: at level 40, index 5 gives 10 + 2 = 12
    // here and 1 + 5 + 1 = 7 stars below, each capped by the card.
    strength.StrengthenLevel = std::min(me.level / 4 + piece.equip_index % 3, CardOf(me, piece).Int("Refine_Max_Lv"));
    strength.StarLevel = std::min(1 + me.level / 8 + piece.equip_index % 4, CardOf(me, piece).Int("MaxRaiseStar"));
    if (me.level < 20) continue;
    // At level 50, index 3 gives 64001 + 300 + 2 = 64303.
    strength.Mosaics[0] = 64001 + piece.equip_index % 5 * 100 + me.level / 25;
    for (auto& grade : strength.baptizes) grade = RollGrade(*me.world, grade, {});
  }
}
void StockVeteran(Player& me) {
  WearIn(me);
  Reward(me, "71000:90|71001:90|71010:90|61001:99|64003:4|64103:3|64202:5|64302:3|64402:2|33001:1");
}
void GreetSmith(Player& me) {
  TellMaterials(me);
  // Rolls that were paid for but not chosen from are shown again on entering the world.
  if (smithies(me).tenRolls.Result) me.Send(PKS_ZC_EQUIP_BATPIZE_TEMP{.BaptizeBatch = smithies(me).tenRolls});
}

const Answers equipmentAnswers{Refine,      RaiseStar,       PutJewelIn, TakeJewelOut,  OpenSocket,
                               BaptizeOnce, BaptizeTenTimes, ChooseRoll, PutMaterialIn, NextPhase};
const Additions equipmentAdditions{Outfit};
const Feature equipmentFeature{
    {.veteran = StockVeteran, .companion = WearIn, .numbers = AddAllStrength, .entersWorld = GreetSmith}};

}  // namespace

void TakeOver(Player& me, std::uint64_t uid) {
  // This reference into the bag is held through the whole loop, so nothing in there may add or
  // remove items.
  PKS_ZC_ITEM& heir = *FindItem(me, uid);
  const Row& card = CardOf(me, heir);
  Amounts rest;
  for (PKS_ZC_ITEM& piece : me.character->items) {
    const Row& other = CardOf(me, piece);
    const bool isOfKind = other.Int("Type") == EquipmentType && other.Int("ItemType") == card.Int("ItemType");
    // Worn pieces of the same kind hand over in any case, those in the bag unless their card
    // scores higher than the heir's.
    if (!isOfKind || piece.uid == uid || (piece.equip_index < 0 && other.Int("Score") > card.Int("Score"))) continue;
    PassSteps(*piece.Strengthen, *heir.Strengthen);
    PassGrades(*me.world, piece.Strengthen->baptizes, heir.Strengthen->baptizes);
    PassFinishedPhases(me, piece.uid, uid);
    PassWaitingRolls(me, piece.uid, uid);
    Append(rest, PassJewels(*me.world, *piece.Strengthen, *heir.Strengthen));
    Append(rest, EmptyPhase(me, piece));  // another kind takes other materials
    // The piece has given things away and is brought back to what its own card grants before the
    // game is told.
    Outfit(me, piece);
    Tell(me, piece);
  }
  Outfit(me, heir);
  Tell(me, heir);
  TellMaterials(me);
  // Given at the very end, since adding items to the bag could invalidate `heir` and the loop over
  // the pieces.
  Give(me, rest);
}

Amounts OutOf(Player& me, const PKS_ZC_ITEM& item) {
  const auto& strength = *item.Strengthen;
  // Clears what Smithy holds for the piece, so a second call would no longer return these
  // materials. The item itself is left as it is.
  Amounts out = EmptyPhase(me, item);
  for (const auto& [material, count] : std::exchange(smithies(me).finishedPhasesTook[item.uid], {}))
    out.push_back({material, count});
  smithies(me).finishedPhasesGave.erase(item.uid);
  // Adds up the steps already paid: level 3 returns rows 0, 1 and 2. Stars start at 1, as Outfit
  // grants the first for nothing, so 4 stars return rows 1, 2 and 3.
  for (int level = 0; level < strength.StrengthenLevel; ++level) Append(out, PriceOfRefining(me, level));
  for (int star = 1; star < strength.StarLevel; ++star) Append(out, PriceOfStar(me, star));
  for (const auto* sockets : {&strength.Mosaics, &strength.VipMosaics})
    for (const int jewel : *sockets)
      if (jewel > 0) out.push_back({jewel, 1});
  // Gold that was spent isn't returned, and entries of a price with no count are dropped.
  std::erase_if(out, [](const Amount& amount) { return amount.id == Gold || amount.count <= 0; });
  return Summed(out);
}

}  // namespace practice
