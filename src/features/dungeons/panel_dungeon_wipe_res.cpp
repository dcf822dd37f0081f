/*
 * Plays back the results of several sweeps, one row at a time. SetWipeRes has to store the results
 * before the panel opens, because OnOpen starts Play, which goes through them. For each sweep Play
 * adds a row, slides it in and waits until ShowItems has brought out its rewards before it goes on
 * to the next. Closing empties the list, and AfterClose lets the HUD and the stage screen catch
 * up.
 */
#include "features/dungeons/panel_dungeon_wipe_res.h"

#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/panel_dungeon_stage.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/presentation.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonWipeRes)
COMPONENT(ListItem_DungeonWipeResNew)
COMPONENT(ListItem_DungeonWipeRes)

static constexpr ListOptions Rows{.folder = "UI/ListItem/Dungeon/"};

// --- one sweep

void ListItem_DungeonWipeResNew::Init(int index, const PKS_ZC_DUNGEON_REWARD& run) {
  using enum PLAYER::RewardInfo::RewardType;
  // These stay in place when the sweep gave no gold or experience, so the labels read 0.
  std::string gold = "0", exp = "0";
  m_items.clear();
  FillList<ListItem_DungeonItem>(
      Child("Items/Grid"), 0, [](auto&, int) {}, Rows);
  for (auto& item : run.Rewards) {
    auto reward = PLAYER::ParseReward(ToText(item.RewardId), item.Number);
    // Rewards that can't be parsed, and those of type PHYSICAL or DIAMOND, get no place in the
    // row.
    if (!reward || reward->Type == PHYSICAL || reward->Type == DIAMOND) continue;
    if (reward->Type == GOLD) gold = reward->Num;
    else if (reward->Type == EXP) exp = reward->Num;
    else m_items.push_back(reward);
  }
  Child<Label>("Label_Title")->SetText(Format(TEXT::LABEL("WIPEREWARD_TITLE"), index + 1));
  Child<Label>("Label_ExpNumber")->SetText(exp);
  Child<Label>("Label_GoldNumber")->SetText(gold);
}
// The caller keeps ownership of show, which must live until this routine ends. Play holds it as a
// local and awaits the routine, so it does.
Routine ListItem_DungeonWipeResNew::ShowItems(const Presentation* show) {
  auto line = Child<ScrollView>("Items");
  for (int shown = 1; shown <= m_items.Count(); ++shown) {
    // The list grows by one cell a turn, and only the newest gets true: with shown at 3, that is
    // cell 2.
    FillList<ListItem_DungeonItem>(
        Child("Items/Grid"), shown, [&](auto& cell, int i) { cell.Show(*m_items[i], i == shown - 1); }, Rows);
    constexpr int InSight = 7;
    line->SetEnabled(shown > InSight);  // else drags are for the list of sweeps
    // From the eighth item on the line is wider than the view, so it moves to its end to keep the
    // newest in sight.
    if (shown > InSight) line->SetPart(false, 1);
    SOUND::PlaySound(SOUND_PATH::GetReward_SaoDang);
    co_await show->Pause(0.25);
  }
}

// Reads the public fields, which must be filled before the call. ID counts from 0, the title from
// 1.
void ListItem_DungeonWipeRes::OnAvalidate() {
  Child<Label>("Label_Title")->SetText(Format(TEXT::LABEL("WIPEREWARD_TITLE"), ID + 1));
  Child<Label>("Label_Exp")->SetText(TEXT::LABEL("rewardEXP") + " " + ToText(EXP));
  Child<Label>("Label_Gold")->SetText(TEXT::LABEL("rewardGold") + " " + ToText(GOLD));
  FillItems(Child("ItemList/Grid"), IconList);
}

// --- the screen

void Panel_DungeonWipeRes::OnAwake() {
  UI::AddPanel(this);
  m_scroll = Child<ScrollView>("ItemRoot");
  m_grid = Child("ItemRoot/GridRoot");
  Clicks({{"Close", &Panel_DungeonWipeRes::OnCloseClick}, {"Res", &Panel_DungeonWipeRes::OnCloseClick}});
}
void Panel_DungeonWipeRes::OnOpen() {
  m_scroll->Reset();
  Start(Play());
}
Routine Panel_DungeonWipeRes::Play() {
  const Presentation show(*this);
  auto& runs = mRewardList.Raids;
  for (int shown = 0; shown < runs.Count(); ++shown) {
    FillList<ListItem_DungeonWipeResNew>(
        m_grid, shown + 1,
        [&](auto& row, int i) {
          // Only the new row is initialised. Init empties a row's items, so calling it for the
          // earlier ones would wipe what they already show.
          if (i == shown) row.Init(i, runs[i]);
        },
        Rows);
    Ref<ListItem_DungeonWipeResNew> row = m_grid->AllBelow<ListItem_DungeonWipeResNew>().back();
    const Vector3 place = row->object->LocalPosition();
    // The row starts 300 below its place and rises to it in 0.3 seconds, the length of the pause
    // that follows.
    row->object->SetLocalPosition(place - Vector3(0, 300, 0));
    Tween::Position(row->object, 0.3f, place);
    SOUND::PlaySound("Sound/system/pickup");
    co_await show.Pause(0.3);
    Tween::Position(row->object, 0, place);  // the player may have skipped the pause
    // Scrolls to the end once the row stands in its final place, so that its items appear in view.
    m_scroll->SetPart(true, 1);
    co_await row->ShowItems(&show);
  }
}
void Panel_DungeonWipeRes::OnClose() {
  FillList<ListItem_DungeonWipeResNew>(
      m_grid, 0, [](auto&, int) {}, Rows);
}
void Panel_DungeonWipeRes::AfterClose() {
  if (auto hud = UI::Hud()) hud->action->CheckCharEvent();
  // The stage screen is refreshed only if it exists; it isn't created for this.
  if (auto stages = UI::GetPanelExist<Panel_DungeonStage>()) stages->Invalidate();
}
