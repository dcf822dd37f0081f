#pragma once
#include <string>
#include <vector>

#include "base/list.h"

namespace Share {
class CardInfo;
}
struct PKS_ZC_BAPTIZE_Nature;
struct PKS_ZC_BAPTIZE_NatureGrade;
struct PKS_ZC_EQUIP_BATPIZE_TEMP;

// Baptizing rolls the random attributes of a piece anew; the player may lock some of its three lines before.
namespace Baptize {

enum class Line { Full, Short, Column };  // with the range of values, or without; for a narrow column
std::string GetNatureName(int id, int value, int grade, Line line = Line::Full);
int GetMaxValueAttributeNum(const base::List<PKS_ZC_BAPTIZE_Nature>& natures, int grade);  // up to the first empty one

// Locks are kept on this device, for each character, kind of equipment and grade. The state numbers the combinations:
// none, 1, 2, 3, 1+2, 1+3, 2+3, all.
void SaveBaptizeLocksPref(int kind, int level, int state);
int GetBaptizeLocksPref(int kind, int level);  // −1 when nothing was kept
void ClearLocksPrefForType(int kind);
std::vector<bool> SetupLocksFromState(int state);  // the three lines; empty for any other state

int CalLocksState(const std::vector<bool>& locks);

struct Cost {
  int item = 0, one = 0, ten = 0;  // all 0 where the table has none
};
Cost CostOf(int grade, int locks);
int Grades();  // how many there are

// What the piece needs for its next grade: four lines, empty where nothing is required.
std::vector<std::string> NextGradeConditions(const Share::CardInfo& piece);

bool CheckBaptizeRedEvent();  // the player has the material for some grade

}  // namespace Baptize

namespace PLAYER {
// Ten results at once wait here until the player looks at them.
extern bool isNeedToShowTenBaptize, isNeedToShowBaptizeSecondConfirm;
extern base::List<PKS_ZC_BAPTIZE_NatureGrade> tempBaptizeNatureList;
extern std::uint64_t tempBaptizeUid;
void SaveTempBaptizeResult(const PKS_ZC_EQUIP_BATPIZE_TEMP& m);
}  // namespace PLAYER
