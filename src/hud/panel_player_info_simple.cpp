/*
 * Makes the widgets of the HUD once, on waking, and from then on places, feeds and redraws them.
 * Other code marks parts as changed, and the next OnInvalidate redraws those and clears their
 * marks; buffs have a flag of their own, taken up in OnUpdate. Each frame also checks the screen's
 * corner, closes gaps between widgets and follows the current boss, whose card takes precedence
 * over the target's. While the arena is open, most children are switched off and their former
 * state is kept for Restore.
 */
#include "hud/panel_player_info_simple.h"

#include "actors/actor.h"
#include "app/event_manager.h"
#include "app/ui_adapter_util.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/platform/storage.h"
#include "engine/widgets/draw_panel.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/recharge/vip_manager.h"
#include "features/teams/team_manager.h"
#include "features/welfare/activity_manager.h"
#include "hud/widget_action_new.h"
#include "hud/widget_buff_list.h"
#include "hud/widget_device_info_bar.h"
#include "hud/widget_function.h"
#include "hud/widget_honor_battle_info.h"
#include "hud/widget_hud_boss.h"
#include "hud/widget_hud_player.h"
#include "hud/widget_hud_target.h"
#include "hud/widget_leave_dungeon.h"
#include "hud/widget_leave_party.h"
#include "hud/widget_party_timer.h"
#include "hud/widget_pass_now.h"
#include "hud/widget_quest.h"
#include "hud/widget_team.h"
#include "hud/widget_world_boss.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/power.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "ui/message_line.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(Panel_PlayerInfoSimple)

Ptr<Panel_PlayerInfoSimple> UI::Hud() { return GetPanelExist<Panel_PlayerInfoSimple>(); }
Ptr<Panel_PlayerInfoSimple> UI::MadeHud() { return GetPanel<Panel_PlayerInfoSimple>(); }

// --- places of the widgets: an edge point of the screen, and the offset from there

namespace {
constexpr Vector2 kLeaveDungeon{-236, -56}, kLeaveWithoutMap{-60, -56};
constexpr float kBuffScale = 0.64f;

// The scale is touched only when it differs from 1, so a widget that was scaled before keeps its
// size when placed without one.
template <class T>
void Place(const Ref<T>& widget, Vector2 edge, Vector2 offset, float scale = 1) {
  widget->object->SetLocalPosition({edge.x + offset.x, edge.y + offset.y, 0});
  if (scale != 1) widget->object->SetLocalScale(scale);
}
template <class T>
void Show(const Ref<T>& widget, bool show) {
  widget->object->SetActive(show);
}
}  // namespace

void Panel_PlayerInfoSimple::OnAwake() {
  UI::AddPanel(this);
  // Widgets that begin hidden are made as well, so the other methods can use them without asking
  // whether they exist.
  auto make = [this]<class T>(Ref<T>& widget, bool shown = true) {
    widget = UI::CreateObjectItem<T>(object);
    if (!shown) Show(widget, false);
  };
  make(player_hud);
  if (auto info = PLAYER::CurrentActorInfo())
    player_hud->OnInit(info->hudIcon, info->name, info->level, info->hp, 100, PLAYER::Power);
  make(target_hud, false);
  make(boss_hud, false);
  make(deviceInfo);
  make(function);
  make(LeaveDungeon);
  make(leaveParty, false);
  make(partyTimer, false);
  make(action);
  action->OnInit();
  make(quest);
  quest->OnInit();
  make(team);
  team->OnInit();
  team->Hide();
  make(PassNow);
  make(worldBoss);
  worldBoss->OnInit();
  make(messageLine);
  messageLine->OnInit();
  make(buff_list_mine);
  make(buff_list_target);
  make(buff_list_boss);
  SetShowPosition({});
  object->SetLocalPosition({});
  make(HonorBattle, false);
}

void Panel_PlayerInfoSimple::OnStart() {
  EventManager::Dispatch(EventConst::OnIPhoneXMask, VekUtil::GetDeviceOrientation());
  PlaceWidgets();
}

void Panel_PlayerInfoSimple::PlaceWidgets() {
  const Vector2 topLeft = GetTopLeft(), topRight = GetTopRight();
  // Remembered so that OnUpdate can tell when the screen's corner has moved and everything must be
  // placed again.
  m_corner = topRight;
  Place(player_hud, topLeft, {147.5f, -60});
  player_hud->PlaceExp(UIAdapterUtil::GetFullScreenSize());
  Place(buff_list_mine, topLeft, {148, -122}, kBuffScale);
  // The entries come before the target's and the boss's cards, because their left edge decides
  // where those cards go.
  Place(function, topRight, {});
  PlaceTarget();
  PlaceBoss();
  Place(deviceInfo, GetTop(), {});
  function->UpdateJobPos(topLeft.x);
  Place(action, topRight, {});
  // The distance between opposite corners is the size of the screen: from (-640, -360) to (640,
  // 360) it is 1280 by 720.
  action->FitScreen(topRight - GetBottomLeft());
  Place(messageLine, {}, {0, -200});
  Place(LeaveDungeon, topRight, m_leavePlace);
  Place(leaveParty, topRight, kLeaveWithoutMap);
  Place(partyTimer, GetLeft(), {85, 30});
  Place(quest, topLeft, {130, -254});
  // The team's list shares its place with the quests.
  Place(team, topLeft, {130, -254});
  worldBoss->SaveLocPos(GetBottom() + Vector2{-32, 208});
  Place(HonorBattle, topLeft, {180, -240});
  Place(PassNow, GetBottomRight(), {-460, 158});
}
bool Panel_PlayerInfoSimple::LeavesRoomFor(float rightEdge) const {
  // rightEdge counts from the left side of the screen. With that side at -640 and a card that ends
  // at 600, the entries must begin to the right of -40.
  return function->LeftEdge() > GetTopLeft().x + rightEdge;
}
// Both cards stand at the top, or lower where entries reach there. In battles, boards take the upper edge.
void Panel_PlayerInfoSimple::PlaceTarget() {
  constexpr float kRightEdge = 600;
  // Without the entries the card stands at -152, below the boards. With them it rises to -72 if
  // there is room beside them, or else drops to -232, beneath them. The buffs keep the same offset
  // from the card in each case.
  const Vector2 face = !function->IsSeen()         ? Vector2{388, -152}
                       : LeavesRoomFor(kRightEdge) ? Vector2{388, -72}
                                                   : Vector2{368, -232};
  Place(target_hud, GetTopLeft(), face);
  Place(buff_list_target, GetTopLeft(), face + Vector2{48, -48}, kBuffScale);
}
void Panel_PlayerInfoSimple::PlaceBoss() {
  constexpr float kRightEdge = 730;
  // The boss's card is wider than the target's, so it may have to move down while the target's
  // still fits. Down there it is also drawn smaller.
  const bool below = !LeavesRoomFor(kRightEdge);
  Place(boss_hud, GetTopLeft(), below ? Vector2{636, -252} : Vector2{704, -104});
  // Set directly, since Place would skip a scale of 1 and the card would never grow back from
  // 0.85.
  boss_hud->object->SetLocalScale(below ? 0.85f : 1);
  Place(buff_list_boss, GetTopLeft(), below ? Vector2{452, -282} : Vector2{486, -136}, kBuffScale);
}
// Clocks and buttons that come and go leave no gaps, in whichever widget.
void Panel_PlayerInfoSimple::CloseGaps() {
  // Each widget needs the other's result: the action widget lines up its clocks and returns where
  // the boss's notice docks, then learns whether the mail button shows and returns the place for
  // it.
  worldBoss->DockAt(action->LineUpClocks());
  function->PlaceMail(action->LineUpOverChat(function->ShowsMail()));
}

void Panel_PlayerInfoSimple::OnOpen() {
  if (auto info = PLAYER::CurrentActorInfo())
    player_hud->OnInit(info->hudIcon, info->name, info->level, info->hp, info->nature[NatureType::PRO_MAX_HP],
                       PLAYER::Power);
  ChooseLeaveButtons();
  Start(CheckActivities());
  // A team of one doesn't count as company here, so EnableTeam gets false for it.
  if (TeamManager::InTeam()) quest->EnableTeam(!TeamManager::IsAlone());
}

void Panel_PlayerInfoSimple::ChooseLeaveButtons() {
  using PLAYER::DungeonMode;
  const DungeonMode mode = PLAYER::DungeonModeInfo;
  // Without dungeon info the type is 0.
  const int type = PLAYER::CurDungeonInfo ? PLAYER::CurDungeonInfo->DungeonType : 0;
  bool leaves = false, leavesParty = false;
  m_leavePlace = kLeaveDungeon;
  if (PLAYER::IsInDungeonMode()) {
    const bool inStages = mode != DungeonMode::WonderLand;
    const bool isDuel = PLAYER::IsInDuel();
    // At most one of the two buttons shows. A duel has neither, a FamilyParty dungeon has the
    // party's button with its timer, and other dungeons have the plain one. In WonderLand the type
    // is ignored, so the plain button stands at its usual place.
    leavesParty = !isDuel && inStages && type == DEF_DUNGEON::FamilyParty;
    leaves = !isDuel && !leavesParty;
    if (inStages && type == DEF_DUNGEON::Family) m_leavePlace = kLeaveWithoutMap;
  } else {
    // Outside dungeons, only battles between camps or servers can be left by a button.
    leaves = MapManager::PVPType == Util::PVPType::Camp || MapManager::PVPType == Util::PVPType::Server;
  }
  Show(LeaveDungeon, leaves);
  Show(leaveParty, leavesParty);
  partyTimer->SetEnabled(leavesParty);
  Show(partyTimer, leavesParty);
}

Routine Panel_PlayerInfoSimple::CheckActivities() {
  while (!PLAYER::CurrentActorInfo()) co_await NextFrame();
  ActivityManager::CheckBoxState();
  Invalidate_Activity();
}

// --- every frame

void Panel_PlayerInfoSimple::OnUpdate() {
  if (GetTopRight() != m_corner) PlaceWidgets();  // the window's shape has changed, or the notch's side
  CloseGaps();
  player_hud->OnUpdate();
  target_hud->OnUpdate();
  if (target_hud->object->Active()) PlaceTarget();  // the entries may have been folded
  boss_hud->OnUpdate();
  // The flag stays set until the player's actor exists, so a change that comes early isn't lost.
  // BindBuffs relies on this check and doesn't repeat it.
  if (m_buffsChanged && PLAYER::CurrentActor()) BindBuffs();
  const float passed = Time::Frame();
  buff_list_mine->Process(passed);
  buff_list_target->Process(passed);
  buff_list_boss->Process(passed);
  messageLine->Process(passed);
  UpdateBoss();
}
void Panel_PlayerInfoSimple::BindBuffs() {
  m_buffsChanged = false;
  auto player = PLAYER::CurrentActor();
  buff_list_mine->Bind(player, false);
  // The player's own buffs and a boss's have lists of their own, so neither is bound to the
  // target's list.
  if (auto target = player->TargetActor(); target && target != player && !target->Info->isBoss)
    buff_list_target->Bind(target, true);
  if (boss_hud->object->Active()) buff_list_boss->Bind(MapManager::CurrentBoss, false);
}
void Panel_PlayerInfoSimple::UpdateBoss() {
  auto boss = MapManager::CurrentBoss;
  const bool lives = boss && !boss->Is(CharacterState::DEAD);
  // The card's visibility doubles as the memory of the last frame: the switch happens only when a
  // boss appears, dies or goes away. The health below is passed on in every frame while it lives.
  if (lives != boss_hud->object->Active()) {
    Show(boss_hud, lives);
    Show(buff_list_boss, lives);
    if (lives) notInvalidate_TargetHud();  // the boss is all that counts
  }
  if (!lives) return;
  PlaceBoss();
  Actor_Info& info = *boss->Info;
  // A new boss may follow while the card is still up, so it is set up again whenever the info
  // differs.
  if (boss_hud->TargetInfo != boss->Info) boss_hud->OnInit(boss->Info);
  boss_hud->OnInvalidate(info.nature[NatureType::CAL_HP], info.nature[NatureType::PRO_MAX_HP], info.level);
}

// --- redrawing what was marked as changed

void Panel_PlayerInfoSimple::OnInvalidate() {
  // Reading a mark also clears it, so each part is drawn once however often it was marked.
  auto take = [this](Part part) {
    const bool changed = m_changed[part];
    m_changed[part] = false;
    return changed;
  };
  if (take(PlayerHud)) DrawPlayer();
  // The target's mark isn't taken at once, since it must survive when DrawTarget returns false.
  // The marks below then stay set as well, for a later redraw. In a replay the target is passed
  // over, but the others are still drawn.
  if (m_changed[TargetHud] && !JJCManager::IsReplay()) {  // a replay has its own cards
    if (!DrawTarget()) return;                            // the rest waits until no boss is fought
    m_changed[TargetHud] = false;
  }
  if (take(ExpBar)) player_hud->OnInvalidateExp();
  if (take(Quest)) quest->OnInvalidate();
  if (take(Team)) team->OnInvalidate();
  if (take(Function)) function->OnInvalidate();
}

void Panel_PlayerInfoSimple::DrawPlayer() {
  auto info = PLAYER::CurrentActorInfo();
  if (!info) return;
  // The stored maximum is raised, not just the one shown: with 1200 health and a maximum of 1000,
  // it becomes 1200 and the bar is exactly full.
  if (info->hp > info->nature[NatureType::PRO_MAX_HP]) info->nature.Set(NatureType::PRO_MAX_HP, info->hp);
  player_hud->OnInvalidate(info->hp, info->nature[NatureType::PRO_MAX_HP], info->level, VIPManager::VIPLevel);
}

// False while the boss's card takes the place.
bool Panel_PlayerInfoSimple::DrawTarget() {
  PlaceTarget();
  auto player = PLAYER::CurrentActor();
  // With no target, or with the player as the target, the card is left as it is and the work
  // counts as done.
  if (!player || !player->TargetInfo || player->TargetInfo == player->Info) return true;
  auto target = player->TargetActor();
  Shared<Actor_Info> info = player->TargetInfo;
  if (info->isBoss || boss_hud->object->Active()) return false;
  if (!target || target->isTriggerWarp || target->IsDead()) {
    Show(target_hud, false);
  } else if (Store::Has(std::to_string(info->uid))) {  // the player has blocked them
    UI::FloatingMessage("PlayerAlreadyForbidden");
  } else if (info->type != ActorType::GOODS) {
    Show(target_hud, true);
    // For the target already on the card only the portrait is renewed; another one gets the full
    // setup. Goods never get this far and leave the card unchanged.
    if (target_hud->TargetInfo == info) target_hud->OnInitPcHud(info->hudIcon, info->faceUrl);
    else target_hud->OnInit(info);
    Show(buff_list_target, true);
    target_hud->OnInvalidate(info->hp, info->nature[NatureType::PRO_MAX_HP], info->level);
  }
  return true;
}

void Panel_PlayerInfoSimple::notInvalidate_TargetHud() {
  // The mark is cleared before the redraw is asked for, so the other parts still get theirs while
  // the target's card isn't brought straight back.
  m_changed[TargetHud] = false;
  Invalidate();
  Show(target_hud, false);
  Show(buff_list_target, false);
}

// --- while the arena is open

// What was shown; the class remembers it, since the HUD may be made anew meanwhile.
static std::vector<std::pair<Ref<Object>, bool>> childrenVisible;

void Panel_PlayerInfoSimple::OnArenaPanelOpen() {
  constexpr int kOverTheArena = 34;
  childrenVisible.clear();
  // Must be read before SetDepth replaces it.
  m_savedDepth = GetUIPanel()->Depth();
  SetDepth(kOverTheArena);
  for (Object* child : object->Children()) {
    if (child == player_hud->object.Get() || child->name == "Widget_Resources(Clone)") continue;
    // Hidden children are recorded too, so a widget that was off before the arena doesn't appear
    // when it closes.
    childrenVisible.emplace_back(child, child->Active());
    child->SetActive(false);
  }
  if (auto info = PLAYER::CurrentActorInfo())
    player_hud->OnInitValues(info->hudIcon, info->name, info->level, info->hp, info->nature[NatureType::PRO_MAX_HP],
                             PLAYER::Power);
}
void Panel_PlayerInfoSimple::Restore() {
  constexpr int kOutsideTown = 4;
  // The remembered depth is used only in town; anywhere else the HUD gets a fixed one.
  SetDepth(MapManager::IsTown() ? m_savedDepth : kOutsideTown);
  for (auto& [child, shown] : childrenVisible)
    if (child) child->SetActive(shown);
  Show(player_hud, true);
  // Comes after the loop to overrule it: a target's card that was up before the arena stays
  // hidden.
  Show(target_hud, false);
}

// --- the boss for teams

void Panel_PlayerInfoSimple::ShowWorldBoss(bool needTween, bool timeUp, TimeSpan ts) {
  // A call replaces one that is still waiting, so only the latest time and text get shown.
  Stop("world boss");
  Start("world boss", WaitForWorldBoss(needTween, timeUp, ts));
}
Routine Panel_PlayerInfoSimple::WaitForWorldBoss(bool needTween, bool timeUp, TimeSpan ts) {
  while (!PLAYER::CurrentActor()) co_await EndOfFrame();
  if (!Verification::Verify(LIMIT::WorldBoss) || worldBoss->IsVisible()) co_return;
  // The widget may be switched off for a while, and the time spent waiting for it is taken off: 60
  // seconds with a wait of 5 leave 55. The wait for the player above isn't counted.
  const double begin = Time::Real();
  while (!worldBoss->object->Active()) co_await NextFrame();
  worldBoss->Show(needTween, timeUp, ts - TimeSpan::FromSeconds(Time::Real() - begin));
}
void Panel_PlayerInfoSimple::HideWorldBoss() { worldBoss->Hide(); }
// Can be asked before the widget is made; the answer is then no.
bool Panel_PlayerInfoSimple::WorldBossVisible() const { return worldBoss && worldBoss->IsVisible(); }
bool Panel_PlayerInfoSimple::IsBossEnable() const { return worldBoss->IsEnable(); }

// --- what the zone decides

void Panel_PlayerInfoSimple::HideHud() {
  Show(player_hud, false);
  // Also drops a redraw already marked for the target, which could show its card again.
  notInvalidate_TargetHud();
}
void Panel_PlayerInfoSimple::SetBattleMode(bool enable) {
  player_hud->SetClickEnable(!enable);
  action->SetPackageEnable(!enable);
}
void Panel_PlayerInfoSimple::ShowNotices(bool show) {
  // While the boss's notice is switched off here, WaitForWorldBoss keeps waiting, and shows it
  // once it is switched on again.
  Show(worldBoss, show);
  Show(messageLine, show);
}
void Panel_PlayerInfoSimple::ShowHonorBattle(bool show) { Show(HonorBattle, show); }
