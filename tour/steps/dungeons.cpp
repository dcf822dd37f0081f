// Through an ordinary dungeon: from the HUD's button to the cards after the victory, and back to town.
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_fail.h"
#include "features/dungeons/panel_pve_reward.h"
#include "tour/player.h"
#include "ui/ui.h"

namespace tour {

// Ends with Panel_DungeonEntry open, where the next step makes its first tap, so the two belong
// together in this order.
static const Step choosing(300, "choosing a dungeon", [] {
  Tap("Widget_Function(Clone)/Sprite_Dun");
  Wait(0.5f);
  Tap("Panel_Battle/Single/Texture");
  WaitFor("Panel_DungeonStage");
  Wait(0.5f);
  Picture("the stages of an area");
  Tap("Panel_DungeonStage/boxes/Box2/Sprite");
  Picture("what a box holds");
  TapAt(0.02f, 0.02f);
  Tap("ListItem_Dungeon(Clone)/Sprite_Bg");
  WaitFor("Panel_DungeonEntry");
  Wait(0.5f);
  Picture("what a dungeon holds");
  Tap("ListItem_DungeonItem(Clone)/slot", 2);
  WaitFor("Panel_DungeonItemInfo");
  Picture("who rules there");
  TapAt(0.02f, 0.02f);
  // The next step taps the panel beneath, so this one has to be out of the way first.
  WaitUntilGone("Panel_DungeonItemInfo");
});

static const Step dungeon(301, "an ordinary dungeon", [] {
  Tap("Panel_DungeonEntry/Sprite_Entry");
  // The mode may change before the new scene can be played, so the attack button is awaited as
  // well, with a minute for loading.
  WaitUntil("the dungeon begins", [] { return PLAYER::IsInDungeonMode(); });
  WaitFor("Panel_Attack", 60);
  Wait(3);
  Picture("in the dungeon");
  // From here the game fights by itself; the step only waits, and the victory has to come within
  // 240 seconds.
  Tap("Toggle_AutoHunt");
  WaitFor("Panel_DungeonRes", 240);
  Wait(4);
  Picture("a victory");
  // No tap leads here: the cards follow the result by themselves.
  WaitFor("Panel_DungeonResCard");
  Wait(1.3f);
  Picture("four prizes");
  Wait(4);
  Tap("Card2/Sprite_Bg");
  // The button to confirm is the sign that the chosen card has been answered.
  WaitUntil("the prize", [] { return Sees("Panel_DungeonResCard/Sprite_Confirm"); });
  Wait(0.5f);
  Picture("the prize");
  Tap("Panel_DungeonResCard/Sprite_Confirm");
  // Leaving the dungeon, the end of loading and the town's map are awaited one after the other;
  // stopping at the first could picture the loading screen.
  WaitUntil(
      "the way back", [] { return !PLAYER::IsInDungeon; }, 60);
  WaitUntilGone("Panel_Loading", 60);
  WaitFor("Panel_MiniMap", 60);
  Wait(1);
  Picture("back from the dungeon");
});

static const Step sweeping(302, "sweeping a dungeon", [] {
  // Opened directly, so this step doesn't need the taps of the first one.
  Open("Panel_DungeonStage");
  Wait(0.5f);
  Picture("a stage with its stars");
  Tap("Panel_DungeonStage/boxes/Box1/Sprite");
  Wait(2.5f);
  Picture("an opened box");
  Tap("ListItem_Dungeon(Clone)/Sprite_Bg");
  WaitFor("Panel_DungeonEntry");
  Tap("Panel_DungeonEntry/Sprite_WipeOne");
  WaitFor("Panel_DungeonWipeRes");
  Wait(3);
  Picture("what a sweep gave");
  Tap("Panel_DungeonWipeRes/Sprite_Res");
  Tap("Panel_DungeonEntry/Sprite_Close");
  Tap("Panel_DungeonStage/Tab2");
  Wait(0.5f);
  Picture("elite dungeons");
  Tap("Panel_DungeonStage/Sprite_Close");
  // Closing the stages brings up this panel, though the step didn't open it itself; left open, it
  // would lie over what comes next.
  WaitFor("Panel_Battle");
  Tap("Panel_Battle/Sprite_Close");
});

// Nobody of the first level may enter these.
static const Step others(303, "other dungeons", [] {
  for (auto panel :
       {"Panel_BenefitDungeon", "Panel_WonderLandMap", "Panel_WonderLandStage", "Panel_WonderLandPrayPath",
        "Panel_WonderLandPrayDescription", "Panel_EnterWorldMap", "Panel_BattleEntry", "Panel_DungeonMap"}) {
    Open(panel);
    Wait(0.6f);
    Picture(panel);
    // Hidden before the next one opens, or the pictures would show several panels at once.
    UI::MadePanel(panel)->SetVisible(false);
  }
});

static const Step defeat(304, "a defeat", [] {
  // No battle is lost here: the panels get their contents by hand, each before it opens.
  UI::GetPanel<Panel_DungeonFail>()->Init(false);
  Open("Panel_DungeonFail");
  Wait(1.5f);
  Picture("a defeat");
  UI::MadePanel("Panel_DungeonFail")->SetVisible(false);
  Open("Panel_DungeonConditionTrack");
  UI::GetPanel<Panel_PVEReward>()->Init({}, 1200, 300);
  Open("Panel_PVEReward");
  Wait(0.5f);
  Picture("what was won so far");
  for (auto panel : {"Panel_PVEReward", "Panel_DungeonConditionTrack"}) UI::MadePanel(panel)->SetVisible(false);
});

}  // namespace tour
