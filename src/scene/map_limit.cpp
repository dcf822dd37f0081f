/*
 * Keeps the list of areas that bar the player's way until their monsters are dead. ReadLimitInfo
 * fills it from the zone's row, with the corners and the kill counts parsed from text. IsClosed
 * tests a point against the list, while OpenGrid turns the same areas into blocked cells for the
 * path search. Both ask LimitArea::IsClosed anew on each call, so an area opens as soon as its
 * counts in DestMonsterInfo have run down.
 */
#include "base/callback.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/numbered_cells.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "features/family_war/family_battle_manager.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "ui/notices.h"

namespace MapManager {

List<LimitArea> LimitList;

// The test for an empty list is needed because all_of is true for nothing, which would open an
// area without conditions at once.
bool LimitArea::Passed() const {
  return !DestMonsterInfo.empty() &&
         std::all_of(DestMonsterInfo.begin(), DestMonsterInfo.end(), [](auto& one) { return one.second <= 0; });
}

// Either is enough to open the area: all counts at zero or below, or IsExceedPrepareTime.
bool LimitArea::IsClosed() const { return !Passed() && !FamilyBattleManager::IsExceedPrepareTime(); }

// The corners may come in any order; a slanted area counts as the upright rectangle around it.
std::pair<Vec2, Vec2> LimitArea::Bounds() const {
  auto [left, right] = std::minmax({LeftDown.x, RightDown.x, LeftUp.x, RightUp.x});
  auto [low, high] = std::minmax({LeftDown.y, RightDown.y, LeftUp.y, RightUp.y});
  return {{left, low}, {right, high}};
}
bool LimitArea::Holds(Vec2 point) const {
  const auto [least, most] = Bounds();
  return point.x >= least.x && point.x <= most.x && point.y >= least.y && point.y <= most.y;
}

void ParsePos(std::string_view text, LimitArea& area) {
  const auto corners = Split(text, "|");
  Vec2* const places[] = {&area.LeftDown, &area.RightDown, &area.LeftUp, &area.RightUp};
  // Each corner reads "x:y". Fewer than four, or one that is no pair of numbers, throws; a fifth
  // is ignored.
  for (std::size_t i = 0; i < 4; ++i) {
    const auto numbers = i < corners.size() ? Split(corners[i], ":") : std::vector<std::string>();
    if (numbers.size() < 2 || !TryParse(numbers[0], places[i]->x) || !TryParse(numbers[1], places[i]->y))
      throw std::invalid_argument("these are no four corners: " + std::string(text));
  }
}

// "a:3|b:2" asks for three of a and two of b. A name given twice keeps only its last number.
void ParseDestKillInfo(std::string_view text, LimitArea& area) {
  const auto conditions = Split(text, "|");
  if (conditions.size() < 2) return;  // such an area stays closed
  for (auto& condition : conditions) {
    const auto parts = Split(condition, ":");
    if (parts.size() < 2) throw std::invalid_argument("a monster without a number: " + condition);
    area.DestMonsterInfo[parts[0]] = StrictInt(parts[1]);
  }
}

void ReadLimitInfo(int zone) {
  LimitList.clear();
  Row row = DataListManager::inst.GetData("ZoneLimitArea", zone);
  for (int i = 1, count = CountOfNumbered(row, "LimitCnt"); i <= count; ++i)
    Guarded("a closed area", [&] {
      LimitArea area;
      ParsePos(row.Get("AreaPos" + std::to_string(i)), area);
      ParseDestKillInfo(row.Get("AreaKill" + std::to_string(i)), area);
      // Added only after both texts are parsed, so a throw leaves no half-read area in the list.
      LimitList.push_back(std::move(area));
    });
}
void ClearLimitArea() { LimitList.clear(); }

bool IsNeedLimit() {
  return std::any_of(LimitList.begin(), LimitList.end(), [](auto& area) { return !area.Passed(); });
}

bool IsClosed(Vector3 point) {
  return std::ranges::any_of(LimitList, [&](auto& area) { return area.IsClosed() && area.Holds({point.x, point.z}); });
}

void TellOfClosedArea() {
  constexpr float TipPause = 2;  // seconds
  static double lastShowTime = 0;
  // Callers may ask every frame; the tip still comes at most once in two seconds.
  if (Time::Now() - lastShowTime <= TipPause) return;
  UI::FloatingBox(TEXT::MESSAGE("LimitAreaTip"));
  lastShowTime = Time::Now();
}
bool IsInLimitArea(Vector3 point) {
  const bool inside = IsClosed(point);
  if (inside) TellOfClosedArea();
  return inside;
}

WalkGrid OpenGrid(Vec2 from) {
  WalkGrid open = Grid();
  for (const LimitArea& area : LimitList) {
    if (!area.IsClosed() || area.Holds(from)) continue;
    const auto [least, most] = area.Bounds();
    // Rounded inwards, so that only cells whose own point lies in the area are blocked: from 2.3
    // to 5.7 gives 3 to 5.
    open.Block({static_cast<int>(std::ceil(least.x)), static_cast<int>(std::ceil(least.y))},
               {static_cast<int>(std::floor(most.x)), static_cast<int>(std::floor(most.y))});
  }
  return open;
}

}  // namespace MapManager
