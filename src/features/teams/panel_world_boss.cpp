/*
 * Lists the world bosses by level band, walks the player to the chosen one's NPC, and offers the
 * way into its dungeon. Tab i stands for entry i of PLAYER::teamBossDungeonDic, and choosing a tab
 * fills the list with that band. The boss passes from one panel to the other through
 * PLAYER::curTBDInfo, which a row's Go button sets and the entry panel reads. The timer text
 * arrives from the HUD widget through a static callback that is bound while the list panel is
 * open.
 */
#include "features/teams/panel_world_boss.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/dungeon_info.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_pictures.h"
#include "hud/widget_world_boss.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(ListItem_WorldBoss)
COMPONENT(Panel_WorldBoss)
COMPONENT(Panel_WorldBossEntry)

// --- a boss

void ListItem_WorldBoss::Init(Shared<TeamBossDungeon> boss) {
  info = boss;
  ShowMonsterPortrait(Child<Picture>("Texture"), boss->BossIcon);
  Child<Label>("Label_Name")->SetText(Format("{0}  [C1B5A6]{1}[-]", boss->BossName, boss->BossMapName));
  Child<Label>("Label_Reward")->SetText(boss->BossReward);
  if (auto dungeon = PLAYER::GetDungeonInfo(boss->DungeonID))
    FillRewards(Child("Rewards"), PossibleRewards(*dungeon), {.counts = false});
  Clicks({{"Go", &ListItem_WorldBoss::OnGoClick}});
}

void ListItem_WorldBoss::OnGoClick() {
  // The focus changes before the level check, so it stays on this boss even when the player is
  // turned away.
  PLAYER::curTBDInfo = info;
  if (PLAYER::CurrentActorInfo()->level < info->MinLevelReq) return UI::FloatingMessage("LackLevel");
  UI::HidePanel<Panel_WorldBoss>();
  // The walk runs on GameManager's host and not on this row, whose panel has just been hidden.
  GameManager::Host().Start(MapManager::StartMoveToTarget(info->MapID, info->NPCName));
}

// --- all of them

void Panel_WorldBoss::OnAwake() {
  UI::AddPanel(this);
  tabGroup = Child<TabBar>("tabGroup");
  tabGroup->chosen = Bind(this, &Panel_WorldBoss::ShowBand);
  Clicks({{"Help", &Panel_WorldBoss::OnClickHelp}});
}

void Panel_WorldBoss::OnOpen() {
  // Clears the time from an earlier opening until the widget reports a new one.
  Child<Label>("Label_Timer")->SetText("");
  Widget_WorldBoss::OnRefreshTimer = Bind(this, &Panel_WorldBoss::UpdateTimer);
  InitDungeonInfo();
  // The first list comes in through ShowBand, which OnAwake has bound to the tabs.
  tabGroup->Choose(0);
}
// The callback points at this panel, so it has to go when the panel closes; otherwise the widget
// would keep writing to it.
void Panel_WorldBoss::OnClose() { Widget_WorldBoss::OnRefreshTimer = nullptr; }

void Panel_WorldBoss::InitDungeonInfo() {
  const auto bands = PLAYER::teamBossDungeonDic();
  for (int i = 0; i < tabGroup->object->ChildCount(); ++i) {
    tabGroup->ShowTab(i, i < bands.Count());
    if (i >= bands.Count()) continue;
    // A band comes into being when its first boss is added, so entry 0 exists. The bosses of a
    // band share MinLevelReq, while the upper level is taken from the first one. A maximum below 1
    // means no upper limit: 60 and 0 give "60级以上", 60 and 69 give "60-69级".
    const TeamBossDungeon& first = *bands.EntryAt(i).value[0];
    const auto text = Format(first.MaxLevelReq < 1 ? "{0}级以上" : "{0}-{1}级", first.MinLevelReq, first.MaxLevelReq);
    for (auto& label : tabGroup->object->Child(i)->AllBelow<Label>(true)) label->SetText(text);
  }
}

void Panel_WorldBoss::ShowBand(int index) {
  const auto bands = PLAYER::teamBossDungeonDic();
  // Covers an empty configuration as well, when OnOpen chooses tab 0 without any band.
  if (index >= bands.Count()) return;
  auto& bosses = bands.EntryAt(index).value;
  FillList<ListItem_WorldBoss>(Child("ScrollView/Grid"), bosses.Count(),
                               [&](auto& row, int i) { row.Init(bosses[i]); });
}

void Panel_WorldBoss::UpdateTimer(const std::string& text) {
  Child<Label>("Label_Timer")->SetText(Format("{0}{1}", TEXT::LABEL("BossComeTime"), text));
}

void Panel_WorldBoss::OnClickHelp() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("TeamBossHelpTitle"),
                                                     TEXT::LABEL("TeamBossHelpDetail"));
}

// --- before its dungeon

void Panel_WorldBossEntry::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_WorldBossEntry::OnButtonClose},
          {"Rule", &Panel_WorldBossEntry::OnClickHelp},
          {"Entry", &Panel_WorldBossEntry::Enter}});
}

void Panel_WorldBossEntry::OnOpen() {
  // Without a boss in focus, the one of the current map is taken. OfMap gives an empty boss and
  // not null when none matches, so the dereference below holds.
  if (!PLAYER::curTBDInfo) PLAYER::curTBDInfo = TeamBossDungeon::OfMap(MapManager::zoneID);
  const TeamBossDungeon& boss = *PLAYER::curTBDInfo;
  ShowMonsterPortrait(Child<Picture>("Texture"), boss.BossIcon);
  Child<Label>("Label_BossName")->SetText(boss.BossName);
  Child<Label>("Label_Detail")->SetText(boss.BossDesc);
  Child<Label>("Sprite_Entry/Label_Entry")
      ->SetText(Format(boss.MaxLevelReq < 1 ? "{0}  Lv.{1}" : "{0}  Lv.{1}-{2}", TEXT::LABEL("killboss"),
                       boss.MinLevelReq, boss.MaxLevelReq));
}

// WholeTeam has the levels of the other members checked too, before any request goes out.
void Panel_WorldBossEntry::Enter() { PLAYER::EnterTeamBossDungeon(PLAYER::BossChecks::WholeTeam); }

void Panel_WorldBossEntry::OnClickHelp() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("TeamBossHelpTitle"),
                                                     TEXT::LABEL("TeamBossHelpDetail"));
}
