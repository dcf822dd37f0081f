/*
 * Turns rewards from table text or from the player's reward records into plain pairs of id and
 * count, and shows them as item cells. FillRewards drops the ids that no table knows, fills a cell
 * for each of the rest through ShowReward, and then fits the line: a sideways scroll view goes to
 * its start, a plain single line shrinks. Both fits reckon with the grid's cell width and the
 * number of cells shown.
 */
#include "ui/rewards.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/controls/scroll_view.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"
#include "features/items/list_item_item_new.h"
#include "features/mounts/pet_info.h"
#include "player/card_info.h"
#include "player/reward_info.h"

namespace UI {

static int RewardId(std::string_view id) { return ToInt(PLAYER::ParseCardIDByJob(id)); }

std::vector<Reward> ParseRewards(std::string_view cell) {
  std::vector<Reward> rewards;
  // Empty entries are dropped, so a bar at the end adds no reward. An entry without a colon, such
  // as "3", gets the count 0.
  for (auto& entry : Split(cell, "|", EmptyParts::Drop)) {
    auto fields = Split(entry, ":");
    rewards.push_back({RewardId(fields[0]), fields.size() > 1 ? ToInt(fields[1]) : 0});
  }
  return rewards;
}

std::vector<Reward> RewardsOf(const List<Shared<PLAYER::RewardInfo>>& rewards, int first) {
  std::vector<Reward> plain;
  for (int i = first; i < rewards.Count(); ++i)
    if (auto& reward = rewards[i])  // "Num" is empty for a pet, of which there may be several pieces
      plain.push_back({RewardId(reward->ID), ToInt(reward->Num, std::max(1, reward->MinNum))});
  return plain;
}

// Ids 1 to 999 are taken as currencies before the item and pet tables are asked, so a row with
// such an id would not be shown from there.
static bool IsCurrency(int id) { return id > 0 && id < 1000; }
static Row PetRow(int id) {
  Row pet = DataListManager::inst.GetData("Pet", id);
  return pet ? pet : DataListManager::inst.GetData("PetMounts", id);
}
static bool IsKnown(const Reward& reward) { return IsCurrency(reward.id) || ItemRow(reward.id) || PetRow(reward.id); }

bool ShowReward(ListItem_ItemNew& cell, const Reward& reward, const RewardOptions& options) {
  // Tested before the cell is touched. It also ensures that the last branch below finds a pet row.
  if (!IsKnown(reward)) return false;
  const int count = options.counts ? reward.count : 0;
  cell.ClearEff();
  if (IsCurrency(reward.id)) {
    cell.Init(reward.id, count, count > 0);
  } else if (Row item = ItemRow(reward.id)) {
    cell.Init(Make<Share::CardInfo>(item), false, false, false);
    if (count > 0) cell.SetCount(count);
  } else {
    cell.Init(Make<Share::PetInfo>(PetRow(reward.id)), count);
  }
  if (options.shimmer) cell.setEff(cell.isPet, "UI");
  cell.object->Get<Collider>()->SetEnabled(options.tooltips);
  cell.EnableDrag();
  return true;
}

// A line that scrolls sideways begins at its start, and doesn't scroll when everything fits.
static void FitLine(ScrollView& view, Grid& grid, int cells, bool centred) {
  auto panel = view.object->Get<DrawPanel>();
  const float room = panel->Clip().z, spare = room - static_cast<float>(cells) * grid.cellWidth;
  view.SetEnabled(spare < 0);
  view.MoveBy(panel->ClipOffset());
  Vector3 place = grid.object->LocalPosition();
  // The position is that of the first cell's middle. With a room of 500 and three cells of 100,
  // spare is 200: x becomes -200 at the left and -100 when centred. A negative spare counts as 0,
  // so a line that is too long still begins at its start.
  place.x = std::round((grid.cellWidth - room + (centred ? std::max(spare, 0.f) : 0)) / 2);
  grid.object->SetLocalPosition(place);
}
// A line that doesn't scroll shrinks its cells until all fit, and keeps its left edge or its middle.
static void ShrinkLine(const Widget& line, Grid& grid, int cells) {
  const float room = static_cast<float>(line.Width()), length = static_cast<float>(cells) * grid.cellWidth;
  // Five cells of 100 in a room of 300 give 0.6; a line that fits, or an empty one, gives 1.
  const float size = length > room ? room / length : 1;
  Vector3 place = grid.object->LocalPosition();
  // The first cell's middle lies half a cell from the left edge. Going from 1 to 0.6 with cells of
  // 100 moves it by -20, from 50 to 30 beside that edge. The present scale is subtracted, so
  // filling again with the same count moves nothing.
  if (grid.pivot == GridPivot::Left) place.x += (size - grid.object->LocalScale().x) * grid.cellWidth / 2;
  grid.object->SetLocalPosition(place);
  grid.object->SetLocalScale(size);
}

}  // namespace UI

void FillRewards(UI::RowGroup group, const std::vector<UI::Reward>& rewards, const UI::RewardOptions& options) {
  std::vector<UI::Reward> known;
  // Filtered first, so that unknown ids leave no gaps and the fits below count only cells that are
  // shown.
  std::ranges::copy_if(rewards, std::back_inserter(known), UI::IsKnown);
  const int count = static_cast<int>(known.size());
  auto grid = group.object->GetBelow<Grid>();
  FillList<ListItem_ItemNew>(grid ? grid->object : group.object, count,
                             [&](auto& cell, int i) { UI::ShowReward(cell, known[i], options); });
  auto view = group.object->Get<ScrollView>();
  if (view && view->movement == ScrollMovement::Horizontal) UI::FitLine(*view, *grid, count, options.centred);
  auto line = group.object->Get<Widget>();
  // The grid has to be an object of its own: ShrinkLine moves and scales it, while the group's
  // widget gives the room and must stay as it is.
  const bool isOneLine = grid && grid->object != group.object && grid->perLine == 0 && grid->flow == GridFlow::Right;
  if (!view && line && isOneLine) UI::ShrinkLine(*line, *grid, count);
}
