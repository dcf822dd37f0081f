/*
 * Rates the player against what its level asks for. Init builds the pages and their lines from
 * tables, UpdateAllCondition sets the two standards of a line, and the updates for equipment,
 * skills and pets measure the player. Both sides meet in UpdateStatus, which compares the numbers
 * stored in the line. Init has to run first, as the others look lines up in Dic; the updates end
 * by raising the Stronger event.
 */
#include "features/quests/stronger_manager.h"

#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "features/quests/fighting_pets.h"
#include "features/skills/skill_slots.h"
#include "net/messages/items.h"
#include "notify/red_event_manager.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/verification.h"

OrderedMap<std::string, Shared<StrongerInfo>> StrongerManager::Dic;

// --- one line

bool StrongerItemInfo::Unlock() const {
  // A LimitID below 1 means that the line has no lock.
  const int limit = row.GetInt("LimitID");
  return limit < 1 || Verification::Verify(limit);
}
void StrongerItemInfo::UpdateCondition(int min, int minNum, int perfect, int perfectNum) {
  Min = min;
  MinNum = minNum;
  Perfect = perfect;
  PerfectNum = perfectNum;
  UpdateStatus();
}
// Lines of values compare CurMin: with Min 10 and Perfect 20, 9 is NonePass, 10 MinPass and 20
// PerfectPass. Counting lines compare how many pieces reach a level: if 6 are asked for at both, 4
// at the least level give NonePass with CurNum 4; 6 there and 2 at the best give MinPass with
// CurNum 2. PerfectPass leaves CurNum as it was.
void StrongerItemInfo::UpdateStatus(int jewelCnt) {
  using enum State;
  if (MinNum == -1) {
    Status = CurMin < Min ? NonePass : CurMin < Perfect ? MinPass : PerfectPass;
  } else if (CurMinNum == 0) {
    CurNum = 0;
    Status = Name() == "EquipJewel" && jewelCnt == 0 ? None : NonePass;
  } else if (CurPerfectNum >= PerfectNum) {
    Status = PerfectPass;
  } else {
    Status = CurMinNum < MinNum ? NonePass : MinPass;
    CurNum = Status == NonePass ? CurMinNum : CurPerfectNum;
  }
}

bool StrongerInfo::NeedsWork() const {
  for (auto& [index, item] : Items)
    if (item->NeedsWork()) return true;
  return false;
}
bool StrongerManager::NeedsWork() {
  for (auto& [name, info] : Dic)
    if (info->NeedsWork()) return true;
  return false;
}

// --- the tables

template <class F>
static void EachRow(std::string_view table, F use) {
  if (auto rows = DataListManager::inst.GetDataList(table))
    for (Row row : *rows) use(row);
}

// Starts from nothing, so what was measured before is lost. The pages of "Stronger" come first,
// because the lines are put into them by name. CondMin and CondPerfect are first standards, until
// UpdateAllCondition replaces them; the −1 that marks a line of values also comes from there.
void StrongerManager::Init() {
  Dic = {};
  EachRow("Stronger", [](Row row) {
    auto info = Make<StrongerInfo>();
    info->Name = row.Name();
    info->NameCN = row.GetString("NameCn");
    info->Index = row.GetInt("Index");
    Dic.Set(info->Name, info);
  });
  for (auto [table, page] :
       {std::pair("StrongerEquip", "equip"), std::pair("StrongerSkill", "skill"), std::pair("StrongerPet", "pet")})
    EachRow(table, [&](Row row) {
      auto item = Make<StrongerItemInfo>();
      item->row = row;
      item->Parent = Dic.At(page);
      item->Min = row.GetInt("CondMin");
      item->Perfect = row.GetInt("CondPerfect");
      Dic.At(page)->Items.Set(item->OpIndex(), item);
    });
  EachRow("StrongerGoTo", [](Row row) {
    if (auto page = Dic.Find(row.Get("Type")))
      (*page)->GotoList.push_back({row.Name(), row.GetString("Dec"), row.GetString("Icon")});
  });
}
void TablesReady::Stronger() { StrongerManager::Init(); }

// --- what the player's level asks for

namespace {
struct Standard {
  const char *line, *column;  // column is followed by "Min" or "Perfect"
  bool counts;                // the cell is "level:how many"
};
constexpr Standard standards[] = {
    {"EquipRefine", "EquipRefine", true},   {"EquipStar", "EquipStar", true},   {"EquipJewel", "EquipJewel", true},
    {"EquipBaptize", "EquipBaptize", true}, {"Skill", "Skill", false},          {"PetLevel", "PetLevel", false},
    {"PetStar", "PetStar", false},          {"PetRefine", "PetQuality", false},
};

struct Asked {
  int level = 0, count = -1;
};
// A cell "10:6" asks for 6 pieces at level 10; a plain 10 becomes level 10 with count −1.
Asked Read(const Row& row, const std::string& column, bool counts) {
  if (!counts) return {row.GetInt(column), -1};
  const auto parts = SplitInts(row.Get(column), ":");
  return {List<int>(parts)[0], List<int>(parts)[1]};
}
}  // namespace

// Sets new standards and judges the numbers already held against them. The tallies of equipment
// were counted against the earlier levels, so UpdateEquipInfo has to count again after this.
void StrongerManager::UpdateAllCondition(int level) {
  Row row = DataListManager::inst.GetData("StrongerRoleLevel", level);
  if (!row) return;  // beyond the table: the last standards stay
  for (auto& [name, info] : Dic)
    for (auto& [index, item] : info->Items)
      for (auto& standard : standards) {
        // A line whose name is not among the standards keeps its Min and Perfect from Init.
        if (item->Name() != standard.line) continue;
        const std::string column = standard.column;
        const Asked min = Read(row, column + "Min", standard.counts);
        const Asked perfect = Read(row, column + "Perfect", standard.counts);
        item->UpdateCondition(min.level, min.count, perfect.level, perfect.count);
      }
  RedEventManager::Raise(RedEvent::Stronger);
}

// --- how the player stands

namespace {
// Pieces that reach the two levels of one line.
struct Tally {
  explicit Tally(int index) : item(StrongerManager::Dic.At("equip")->Items.At(index)) {
    item->CurMinNum = item->CurPerfectNum = 0;
  }
  // What reaches the best level counts for both: with Min 3 and Perfect 5, levels 2, 3 and 5 give
  // CurMinNum 2 and CurPerfectNum 1.
  void Count(int level) {
    if (level < item->Min) return;
    ++item->CurMinNum;
    if (level >= item->Perfect) ++item->CurPerfectNum;
  }
  Shared<StrongerItemInfo> item;
};
}  // namespace

void StrongerManager::UpdateEquipInfo() {
  if (!Dic.Contains("equip")) return;  // no advice on that
  Tally refine(DEF::RefineOp), star(DEF::StarOp), jewel(DEF::JewelOp), baptize(DEF::BaptizeOp);
  int jewels = 0;
  for (auto uid : PLAYER::equipSlots) {
    auto piece = uid ? PLAYER::GetCardByUID(uid) : nullptr;
    if (!piece || piece->Type != Share::Equipment) continue;
    refine.Count(piece->RefineLevel);
    star.Count(piece->Star);
    // Here single jewels are counted, not pieces, so one piece can add several.
    for (auto sockets : {&piece->jewelList, &piece->jewelVIPList})
      for (auto& one : *sockets) {
        if (!one) continue;
        ++jewels;
        jewel.Count(one->JewelLevel());
      }
    baptize.Count(piece->baptizeList.Count());
  }
  // The list copies the tallies, but a copy shares its item and doesn't run the constructor that
  // sets the counts to zero.
  for (auto& tally : {refine, star, baptize}) tally.item->UpdateStatus();
  // The total lets a line without a single jewel become None instead of NonePass.
  jewel.item->UpdateStatus(jewels);
  RedEventManager::Raise(RedEvent::Stronger);
}

static void Rate(std::string_view page, int index, int value) {
  auto found = StrongerManager::Dic.Find(page);
  auto item = found ? (*found)->Items.Find(index) : nullptr;
  if (!item) return;  // no advice on that
  (*item)->CurMin = value;
  (*item)->UpdateStatus();
}

// The weakest unlocked skill stands for all: levels 7, 4 and 9 rate as 4. A lowest of 0 means none
// was found yet, and without skills the value is 1.
void StrongerManager::UpdateSkillInfo() {
  constexpr int NoSkill = 9999;
  int lowest = 0;
  for (int slot = 0; slot < DEF::MaxSkillSlot; ++slot) {
    auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    if (skill && !skill->IsLocked && skill->skillID != NoSkill)
      lowest = lowest ? std::min(lowest, skill->Level) : skill->Level;
  }
  Rate("skill", 1, std::max(1, lowest));
  RedEventManager::Raise(RedEvent::Stronger);
}

// Three measures: the lowest level, the average of the stars and the sum of the scores. The
// average is cut to a whole number, so 3 and 4 stars give 3. Without pets they are 1, 1 and 0,
// which also avoids a division by zero.
void StrongerManager::UpdatePetInfo() {
  int lowest = 0, stars = 0, score = 0;
  const auto pets = FightingPets();
  for (auto& pet : pets) {
    lowest = lowest ? std::min(lowest, pet.level) : pet.level;
    stars += pet.stars;
    score += pet.score;
  }
  const int count = static_cast<int>(pets.size());
  Rate("pet", 1, count ? lowest : 1);
  Rate("pet", 2, count ? stars / count : 1);
  Rate("pet", 3, score);
  RedEventManager::Raise(RedEvent::Stronger);
}
