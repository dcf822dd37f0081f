// All red dots of the game, each with its conditions.
#include "notify/red_nodes.h"

#include "base/list.h"

namespace {

// A row stands for each of its names combined with each of its conditions: four names with Equip#9
// make 36 entries.
struct NodeRow {
  std::string_view names, conditions;  // "Gift#10" stands for Gift1 to Gift10
};
// Equal words in the two columns aren't linked by this table. The condition Skill of TopSkill
// follows the node Skill because RedChecks::Skills copies it, so a new row also needs a check that
// writes it, with the same spelling.
constexpr NodeRow kNodes[] = {
    {"PlayerHud", "Skill Stren Pet Mount Social Friend FamilyDungeon"},
    {"TopEquipStren", "Refine Star Inlay Baptize"},
    {"EquipRefine EquipStar EquipInlay EquipBaptize", "Equip#9"},
    {"Equip#9", "Refine Star Inlay Baptize"},
    {"TopSkill", "Skill"},
    {"Skill", "Skill#6"},
    {"TopPet PetPanel", "FreePet PetOP PetPiece"},
    {"PetRaiseStar PetRevive PetRefine PetLevelUp", "Pet#3"},
    {"Social", "Camp"},
    {"Camp CampEnergy", "Charge#4"},
    {"DungeonBox Activity ActivityPanel", "Box"},
    {"Quest QuestPanel", "Finish"},
    {"Welfare", "Event"},
    {"WelfarePanel", "7Days Sign Level OnLine"},
    {"Christmas", "Event"},
    {"ChristmasPanel", "Christmas7Day ChristmasExchange ChristmasMount ChristmasPet"},
    {"TopFriend", "Heart"},
    {"Family FamilyApplyBtn FamilyPanel", "Apply"},
    {"VIP VIPPanel", "VIP"},
    {"RechargeTitle", "Gift#10"},
    {"RechargeNewTitle", "Gift#13"},
    {"RechargeGift#10 RechargeNewGift#13", "Obtain"},
    {"Stronger", "Event"},
    {"StrongerItem", "Equip Pet Skill"},
    {"Lucky DiamondLucky", "Event"},
    {"LuckyEvent DiamondLuckyEvent", "Normal Advanced"},
    {"Shop Mount", "Event"},
    {"FamilyDungeon FamilyDungeonPanel", "FamilyDungeon"},
};

List<std::string> Names(std::string_view text) {
  List<std::string> names;
  while (!text.empty()) {
    // For the last word find gives npos, which min turns into the rest of the text; the second min
    // keeps remove_prefix from going past the end. Words are parted by one space, as another would
    // add an empty name.
    const auto end = std::min(text.find(' '), text.size());
    const std::string_view word = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    const auto mark = word.find('#');
    if (mark == word.npos) {
      names.push_back(std::string(word));
      continue;
    }
    const int count = std::stoi(std::string(word.substr(mark + 1)));
    for (int i = 1; i <= count; ++i) names.push_back(std::string(word.substr(0, mark)) + std::to_string(i));
  }
  return names;
}

}  // namespace

OrderedMap<std::string, UIRedInfo> MakeRedNodes() {
  OrderedMap<std::string, UIRedInfo> nodes;
  // A node comes into being with its first condition, so a row without conditions would make none.
  for (auto& row : kNodes)
    for (auto& name : Names(row.names))
      for (auto& condition : Names(row.conditions)) nodes[name].Condition[condition] = false;
  return nodes;
}
