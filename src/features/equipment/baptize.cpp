/*
 * Works out the rules of baptizing from the config tables: value ranges with their colours, costs,
 * and what the next grade asks for. Grades count from 1 and choose the table row, and Bounds
 * supplies the ranges both for naming an attribute and for counting full values. The choice of
 * locks is turned into a single number and stored on the device under a key of character, kind and
 * grade. Results of a batch are put aside in the PLAYER variables until they are shown.
 */
#include "features/equipment/baptize.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/platform/storage.h"
#include "features/dungeons/item_count.h"
#include "features/equipment/jewels.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/equipment.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"

namespace Baptize {
namespace {

// ClearLocksPrefForType and CheckBaptizeRedEvent go up to this number, not to Grades(), so it has
// to grow along with the table.
constexpr int grades = 9;
constexpr int EmptyLine = -1;

// The limits between the colours of an attribute's values at a grade, from the lowest value to the highest.
std::vector<int> Bounds(int grade, int id) {
  Row row = DataListManager::inst.GetData("EquipBaptize", grade);
  // "10:20:30:40" makes three bands, and its first and last numbers are the lowest and the full
  // value.
  return SplitInts(row.Get("Nature" + std::to_string(id)), ":");
}

std::string Key(int kind, int level) {
  // Character 7, kind 3 and grade 2 give "7Type3BpLv2". The uid keeps characters on one device
  // apart. A current actor is required.
  return Format("{0}Type{1}BpLv{2}", PLAYER::CurrentActorInfo()->uid, kind, level);
}

}  // namespace

std::string GetNatureName(int id, int value, int grade, Line line) {
  if (id == EmptyLine) return TEXT::LABEL("BaptizeTenEmpty");
  auto bounds = Bounds(grade, id);
  auto colours = Split(DataListManager::inst.GetData("EquipBaptize", grade).Get("COL"), ":");
  // With limits 10, 20, 30, 40 a value of 20 is still in band 0, 21 is in band 1 and 40 in band 2.
  // A limit thus belongs to the lower band, and the search stops at the last band even for larger
  // values.
  std::size_t band = 0;
  while (band + 2 < bounds.size() && value > bounds[band + 1]) ++band;
  int min = bounds.empty() ? 0 : bounds.front(), max = bounds.empty() ? 0 : bounds.back();
  std::string key = value == max ? "BaptizeAttributesFull" : "BaptizeAttributes";
  // The label's number is that of the Line value, so the order of that enum is tied to the text
  // keys. If there are fewer colours than bands, the last colour serves for the rest.
  return Format(TEXT::LABEL(key + ToText(static_cast<int>(line))), colours[std::min(band, colours.size() - 1)],
                PLAYER::GetPropCNNameByID(id), value, "eed2bf", min, max);
}

int GetMaxValueAttributeNum(const List<PKS_ZC_BAPTIZE_Nature>& natures, int grade) {
  int full = 0;
  for (auto& nature : natures) {
    if (nature.id == EmptyLine) break;
    auto bounds = Bounds(grade, nature.id);
    // Only a value equal to the upper limit is full. An attribute without limits in the table
    // doesn't count.
    full += !bounds.empty() && nature.value == bounds.back();
  }
  return full;
}

void SaveBaptizeLocksPref(int kind, int level, int state) { Store::SetInt(Key(kind, level), state); }
int GetBaptizeLocksPref(int kind, int level) { return Store::GetInt(Key(kind, level), -1); }
void ClearLocksPrefForType(int kind) {
  // Key reads the current actor, so without one there is nothing to clear.
  if (!PLAYER::CurrentActorInfo()) return;
  for (int level = 1; level <= grades; ++level) Store::Delete(Key(kind, level));
}

std::vector<bool> SetupLocksFromState(int state) {
  constexpr bool o = false, X = true;
  // The place in this list is the number stored on the device. Another order would change the
  // meaning of locks already saved.
  static const std::vector<bool> states[] = {{o, o, o}, {X, o, o}, {o, X, o}, {o, o, X},
                                             {X, X, o}, {X, o, X}, {o, X, X}, {X, X, X}};
  return state >= 0 && state < static_cast<int>(std::size(states)) ? states[state] : std::vector<bool>();
}

int CalLocksState(const std::vector<bool>& locks) {
  int state = 0;
  while (!SetupLocksFromState(state).empty() && SetupLocksFromState(state) != locks) ++state;
  return state;
}

Cost CostOf(int grade, int locks) {
  auto cost = SplitInts(DataListManager::inst.GetData("EquipBaptizeCost", grade).Get(Format("Lock{0}", locks)), ":");
  // Missing numbers become 0, so a grade without a cost yields item 0 instead of reading past the
  // end.
  cost.resize(3);
  return {cost[0], cost[1], cost[2]};
}
int Grades() {
  auto table = DataListManager::inst.GetDataList("EquipBaptize");
  return table ? table->Count() : 0;
}

std::vector<std::string> NextGradeConditions(const Share::CardInfo& piece) {
  const int open = piece.baptizeList.Count();
  // With two grades open, the latest is entry 1 of the list and is judged by the limits of grade
  // 2.
  const int full = open > 0 ? GetMaxValueAttributeNum(piece.baptizeList[open - 1].Natures, open) : 0;
  enum Condition { FullLines, Level, Quality, Vip };
  // The order has to match Condition and the numbers of the BaptizeLimit labels, because kind is
  // simply the count of lines so far.
  const std::pair<const char*, int> asked[] = {{"LastGradeFullValueCount", full},
                                               {"EquipLevel", piece.levelLimit},
                                               {"EquipQuality", piece.Quality()},
                                               {"VipLevel", VIPManager::VIPLevel}};
  const Row limits = DataListManager::inst.GetData("EquipBaptizeLimit", piece.ItemType);
  std::vector<std::string> lines;
  for (auto [column, has] : asked) {
    const int kind = static_cast<int>(lines.size());
    List<int> byGrade = SplitInts(limits.Get(column), ":");
    // Columns are indexed from 0, so the place given by the number of open grades belongs to the
    // next one: with two open, the third value is used. Past the end nothing is required.
    const int needs = open < byGrade.Count() ? byGrade[open] : 0;
    std::string& line = lines.emplace_back();
    // The empty line has already been added, so the later conditions keep their places.
    if (needs == 0) continue;
    std::string text = TEXT::LABEL(Format("BaptizeLimit{0}{1}", kind, has >= needs ? "OK" : ""));
    if (kind == FullLines) text = Format(text, open, needs, has, needs);
    else text = Format(text, kind == Quality ? COLOR_CARD::GetBaptizeColorName(needs) : ToText(needs));
    line = "[6E4E3E]" + text;
  }
  return lines;
}

bool CheckBaptizeRedEvent() {
  // The price is that of a single roll without locks. A grade with item 0 has no cost in the table
  // and is passed over, or holding none of it could count as enough.
  for (int grade = 1; grade <= grades; ++grade)
    if (Cost cost = CostOf(grade, 0); cost.item != 0 && PLAYER::GetItemNum(cost.item) >= cost.one) return true;
  return false;
}

}  // namespace Baptize

namespace PLAYER {

bool isNeedToShowTenBaptize = false, isNeedToShowBaptizeSecondConfirm = true;
List<PKS_ZC_BAPTIZE_NatureGrade> tempBaptizeNatureList;
std::uint64_t tempBaptizeUid = 0;

void SaveTempBaptizeResult(const PKS_ZC_EQUIP_BATPIZE_TEMP& m) {
  // An empty batch leaves results that are still waiting untouched.
  if (m.BaptizeBatch->BaptizeNatureLst.empty()) return;
  isNeedToShowTenBaptize = true;
  tempBaptizeNatureList = m.BaptizeBatch->BaptizeNatureLst;
  tempBaptizeUid = m.BaptizeBatch->ItemUid;
}

}  // namespace PLAYER
