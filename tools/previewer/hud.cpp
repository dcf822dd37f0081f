// The HUD's lists with somebody in them.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/screens.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/camps/honor_battle_manager.h"
#include "features/chat/panel_chat.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/quests/quest_manager.h"
#include "features/recharge/vip_manager.h"
#include "features/teams/team_manager.h"
#include "hud/panel_attack.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_honor_battle_info.h"
#include "hud/widget_hud_target.h"
#include "hud/widget_quest.h"
#include "hud/widget_team.h"
#include "hud/widget_world_boss.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/player.h"
#include "player/power.h"
#include "scene/map_manager.h"
#include "states.h"
#include "ui/ui.h"

// The new item hangs directly on the UI root, because Draw in main.cpp takes the first child that
// a state adds there as the thing to show.
template <class T>
static Ptr<T> Hang() {
  return UI::CreateObjectItem<T>(UI::GetRoot());
}

// Fills QuestManager from the "Quest" table by hand. With {1001, 1003}, 1001 becomes the main
// quest and 1003 is the one that is complete.
static void TakeQuests(std::initializer_list<int> ids) {
  for (int id : ids) {
    auto quest = Make<Quest>();
    quest->ID = id;
    quest->data = DataListManager::inst.GetData("Quest", id);
    quest->IsComplete = id == 1003;
    // The first id wins: later ones find curMainQuest set and go to questDic alone.
    if (!QuestManager::curMainQuest) QuestManager::curMainQuest = quest;
    QuestManager::questDic.Set(id, quest);
  }
}
// The records go in before the widget is made, so that OnInit finds them.
static void Quests(std::initializer_list<int> ids) {
  TakeQuests(ids);
  Hang<Widget_Quest>()->OnInit();
}

// Three members who differ in what a row can show: a captain of level 12, a fallen one of level
// 32, and one of level 52 who is offline.
static void JoinTeam() {
  TeamManager::myTeam = Make<Team>();
  static constexpr const char* names[] = {"小麦", "银杏树下的旅人", "青禾"};
  for (int i = 0; i < 3; ++i) {
    auto member = Make<TeamMember>();
    member->uid = i + 1;
    member->name = names[i];
    member->level = 12 + i * 20;
    // Gives 420, 0 and 1260, which all stay within the maxHp of 1280.
    member->hp = i == 1 ? 0 : 420 * (i + 1);
    member->maxHp = 1280;
    member->job = "QiShi";
    member->isCaptain = i == 0;
    member->isOnline = i != 2;
    TeamManager::myTeam->memberList.push_back(member);
  }
}
// The team has to exist first, since the menu is opened for its member 0, the captain.
static void Members() {
  JoinTeam();
  auto team = Hang<Widget_Team>();
  team->OnInvalidate();
  team->Show();
  team->ShowPopMenu(0, TeamManager::myTeam->memberList[0]);
}

// A player as the target, with the pop-up list open. 420 of 980 health leaves the bar a little
// under half.
static void Target() {
  auto card = Hang<Widget_Hud_Target>();
  auto info = Make<Actor_Info>();
  info->isPc = true;
  info->name = "银杏树下的旅人";
  info->level = 42;
  info->hp = 420;
  info->hudIcon = "face_knight_m";
  info->nature.Set(NatureType::PRO_MAX_HP, 980);
  card->OnInit(info);
  card->ShowPopList();
}

// The scores 128, 96 and 7 try three, two and one digits, and the rows come from both camps.
static void Honour() {
  auto board = Hang<Widget_HonorBattleInfo>();
  board->UpdateSingleInfo({"灯下旅人", 1, 128, Util::CampType::Royal}, 1);
  board->UpdateSingleInfo({"银杏树下的旅人", 2, 96, Util::CampType::Freedom}, 2);
  board->UpdateSingleInfo({"青禾", 3, 7, Util::CampType::Freedom}, 3);
}

// 754 seconds make 12:34, so that minutes and seconds both have two digits. The two states that
// use this differ in the announced flag alone.
static void Boss(bool announced) {
  auto boss = Hang<Widget_WorldBoss>();
  boss->OnInit();
  boss->Show(announced, false, TimeSpan::FromSeconds(754));
}

// Puts one line into the queue of TabChannelDataManager, as its base type MsgBase. Of the sender
// just the nickname is filled in.
static void Say(DEF_CHAT::Type channel, const char* who, const char* what) {
  auto line = Make<TextMsgData>();
  line->ChatType = channel;
  line->playerInfo = Make<ChatPlayer>();
  line->playerInfo->NickName = who;
  line->text = what;
  TabChannelDataManager::QueueNotify(Shared<MsgBase>(line.Get()), true);
}
// Two channels, with a line long enough to wrap between two short ones. All three are queued
// before the panel is shown.
static void Chat() {
  Say(DEF_CHAT::Type::Map, "青禾", "喷泉边集合！");
  Say(DEF_CHAT::Type::Team, "小麦", "有人一起去矿洞吗？/笑 我在铁匠铺门口等，带上火把和面包，天黑以前回来。");
  Say(DEF_CHAT::Type::Map, "银杏树下的旅人", "好");
  UI::SetVisiblePanel<Panel_Chat>(true);
}

// Everything at once, with names and numbers as long as they get.
static void Crowded() {
  auto info = Make<Actor_Info>();
  // The id, the current character and the key in m_actorInfo_list below are all 1, so that they
  // mean the same player.
  info->id = PLAYER::current_character_Id = 1;
  info->name = "银杏树下的旅人甲乙";
  info->isPc = true;
  info->jobID = "LongQS";
  info->hudIcon = "face_knight_m";
  info->level = 120;
  info->hp = 1284200;
  info->nature.Set(NatureType::PRO_MAX_HP, 1980000);
  // Against the exp_max of 1000 on the next line this fills 64% of the experience bar.
  info->currencies.Set(CurrenciesType::Exp, 640);
  PLAYER::exp_max = 1000;
  PLAYER::Power = 12860540;
  VIPManager::VIPLevel = 15;
  CharacterManager::m_actorInfo_list.Set(1, info);
  // Comes after all the player's data, since the two calls that follow draw the HUD from it.
  auto hud = UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true);
  hud->Invalidate_PlayerHud();
  hud->Invalidate_ExpBar();
  // The player's own info serves as the target too, which gives this card the long name and the
  // large numbers as well.
  hud->target_hud->object->SetActive(true);
  hud->target_hud->OnInit(info);
  UI::SetVisiblePanel<Panel_Attack>(true);
}

// Every entry that there is, whether or not its feature is open.
static void Everything() {
  // The order matters: the team is there before the HUD, and Crowded opens the HUD panel that the
  // rest of this function fetches and changes.
  JoinTeam();
  Crowded();
  Chat();
  for (auto name : {"Panel_MiniMap", "Panel_Joystick"}) ShowScreen(name);
  // A sixth of a second passes here, so that whatever the panels do in their first frames comes
  // before the entries are switched on and can't undo it.
  for (int i = 0; i < 5; ++i) RunFrame(1.0 / 30);
  auto hud = UI::GetPanel<Panel_PlayerInfoSimple>();
  hud->EnableTeam(true);
  // Switches on what is named "Sprite_…", except names that end in "New", which are switched off.
  // Sprites with other names stay as they are.
  for (auto& sprite : hud->function->object->AllBelow<Sprite>(true))
    if (auto& name = sprite->object->name; name.starts_with("Sprite_"))
      sprite->object->SetActive(!name.ends_with("New"));
  // Runs after the loop, when it is settled which entries are on and need a place.
  hud->function->Arrange();
  // 4800 seconds are 1:20:00, a time that needs hours.
  hud->function->ShowGoddessPool(TimeSpan::FromSeconds(4800));
  // What Find returns is used at once, so each of these names must exist below the action widget.
  for (auto name : {"Sprite_Welfare", "Sprite_HonorBattle", "Toggle_EffMask", "Button_TeamDungeon", "Button_PetDie"})
    hud->action->object->Find(name)->SetActive(true);
  hud->worldBoss->Show(false, false, TimeSpan::FromSeconds(765));
}

// The card of a boss in the open, below the entries.
static void BossFight() {
  // Everything comes first because it opens the HUD panel that the next line reaches into.
  Everything();
  UI::GetPanel<Panel_PlayerInfoSimple>()->action->object->Find("Sprite_HonorBattle")->SetActive(false);  // only in
                                                                                                         // towns
  auto boss = Object::Make("boss")->Add<Actor>();
  // This actor is here for its Info; disabled, it takes no part in the frames that follow.
  boss->SetEnabled(false);
  boss->Info = Make<Actor_Info>();
  boss->Info->name = "史莱姆王";
  boss->Info->hudIcon = "monster_king_slime";
  boss->Info->level = 20;
  // 42000 of 98000 leaves the boss about 43% of its health.
  boss->Info->nature.Set(NatureType::CAL_HP, 42000);
  boss->Info->nature.Set(NatureType::PRO_MAX_HP, 98000);
  // Set last, when the Info is complete, so that no reader of CurrentBoss meets a half-filled
  // boss.
  MapManager::CurrentBoss = boss;
}

// Needs the player that Crowded makes: CurrentActorInfo hands that info to the actor, which is
// then listed under the same id 1.
static void RedDots() {
  Crowded();
  auto actor = Object::Make("player")->Add<Actor>();
  actor->Info = PLAYER::CurrentActorInfo();
  CharacterManager::m_actor_list.Set(1, actor);
  Widget_Action_new::showItem = true;
  RedEventManager::Init();
  // Turns on every condition of every node that Init has set up. Pass follows once, after the last
  // of them, to carry the result on.
  for (auto& [name, node] : RedEventManager::UIRed)
    for (auto& [condition, on] : node.Condition) node.Set(condition, true);
  RedEventManager::Pass();
}

// Nothing reads this array: constructing its elements enters the names for FindState before main
// runs. A State is a plain function pointer, so a function with parameters, such as Quests or
// Boss, is wrapped in a lambda without captures.
static const ShownByCode kHudStates[] = {
    {"hud", Crowded},
    {"hud-all", Everything},
    {"hud-boss-fight", BossFight},
    {"hud-red-dots", RedDots},
    {"hud-quests",
     [] {
       Quests({1001, 1003});
     }},
    {"hud-quests-many",
     [] {
       Quests({1001, 1002, 1003, 1004, 1005});
     }},
    {"hud-team", Members},
    {"hud-target", Target},
    {"hud-honour", Honour},
    {"hud-boss", [] { Boss(true); }},
    {"hud-boss-waits", [] { Boss(false); }},
    {"hud-chat", Chat},
};
