/*
 * Runs the arena's main page: the podium, the rivals, the player's own standing and the buttons to
 * other pages. The two Update methods receive the player lists and fill the places through
 * FillArenaPlaces; a click on a place opens the details of whoever stands there. OnInvalidate
 * writes the player's own numbers, apart from the figures. OnClose clears the figures and hides
 * the pages that belong to this one, and AfterClose gives back screens, joystick and music.
 */
#include "features/arena/panel_arena.h"

#include "base/format.h"
#include "base/number.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/arena/arena.h"
#include "features/arena/list_item_challenge_actor.h"
#include "features/arena/panel_arena_records.h"
#include "features/arena/panel_arena_rival.h"
#include "features/arena/panel_arena_rules.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/skill_inventory.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/arena.h"
#include "player/actor_info.h"
#include "player/function_router.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/power.h"
#include "player/zone_battle.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/captions.h"
#include "ui/panel_stack.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_Arena)

void Panel_Arena::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Follow(Arena::Standing);
  UI::SetCaptions(object, {{"RootMyRank", "ArenaMyRank"}});
  labelDic = UI::GetUIElement<Label>(Child("AllWidgets"));
  // Remembered before HideActors can move the root, as ShowActors needs the original place to
  // return to.
  m_modelsPlace = Child("ModelRoot")->LocalPosition();
  Clicks({{"ChangeList", &Panel_Arena::OnChangeListBtnClick},
          {"RuleDetail", &Panel_Arena::OnRuleDetailBtnClick},
          {"Skills", &Panel_Arena::OnSkillStrategyBtnClick},
          {"Shop", &Panel_Arena::OnShopClick}});
  Listen(Child("AllWidgets/Sprite_FightRec")).click = [](Ptr<Object>) { Panel_ArenaRecords::OnFightRecBtnClick(); };
  Listen(Child("AllWidgets/Sprite_ShowRank")).click = [](Ptr<Object>) { Panel_ArenaRecords::OnRankListBtnClick(); };
  // The handlers hold the place and read its player when clicked, so they stay right after the
  // lists are filled anew.
  for (bool isTopThree : {true, false})
    for (auto& place :
         Child(isTopThree ? "ModelRoot/top" : "ModelRoot/bottom")->AllBelow<ListItem_ChallengeActor>(true))
      Listen(place->object).click = Bind(
          this, [this, place, isTopThree](Ptr<Object>) { ShowSelectedActorDetail(place->myActorInfo, isTopThree); });
}

void Panel_Arena::OnOpen() {
  // The root may still be out of sight if the page was last left by way of the skills.
  ShowActors();
  PLAYER::DisableJoystick(false);
  UI::MadeHud()->HideHud();
  Invalidate();
}

void Panel_Arena::OnInvalidate() {
  const auto me = PLAYER::CurrentActorInfo();
  // Everything below needs the player's own data, the face at the end included.
  if (!me) return;  // the player has left, and the scene is about to end
  labelDic["RootMyRankValue"]->SetText(Arena::RankText(PLAYER::rank));
  labelDic["MyPower"]->SetText(ToText(PLAYER::Power));
  labelDic["FightCnt"]->SetText(Format("{0}/{1}", PLAYER::challengeCnt, PLAYER::challengeCntMax));
  Child("AllWidgets/Sprite_FightRec/Sprite_Event")->SetActive(PLAYER::isRankGoDown);
  UI::SetUsable(Child("AllWidgets/Sprite_Skills"), Panel_SkillOP::Phase() != Panel_SkillOP::NotYet);
  Child<FaceIcon>("AllWidgets/Face")->Show(me->faceUrl, me->hudIcon);
}

void Panel_Arena::OnUpdate() { Arena::TickCooldown(); }

void Panel_Arena::OnClose() {
  // OnOpen doesn't build the figures again; that takes new calls of the two Update methods.
  for (auto& place : object->AllBelow<ListItem_ChallengeActor>(true)) place->Clear();
  UI::HidePanel<Panel_ArenaRival>();
  UI::HidePanel<Panel_ArenaRecords>();
  UI::HidePanel<Panel_ArenaRules>();
}
void Panel_Arena::AfterClose() {
  // The same two calls in the same order as in JJCManager::Reset, which also returns from hidden
  // screens.
  UI::RecoverAll(true);
  UI::ForgetVisiblePanels();
  PLAYER::DisableJoystick(true);
  MapManager::RestoreMusicAndOverlay();
  UI::MadeHud()->Invalidate_Quest();
  VekGameCamera::inst().MoveMainCamera(false);
}

// --- the figures

// Hides places without a player. `first` is the place of the first player.
static void FillArenaPlaces(Object& places, const List<CHALLENGER_INFO>& players, int first = 0) {
  // With three places, one player and first = 1, the indexes are -1, 0 and 1: the middle place is
  // filled and the outer two are hidden. Players beyond the last place are left out.
  for (int i = 0; i < places.ChildCount(); ++i) {
    const int index = i - first;
    const bool isTaken = index >= 0 && index < players.Count();
    places.Child(i)->SetActive(isTaken);
    if (isTaken) places.Child(i)->Get<ListItem_ChallengeActor>()->Init(players[index]);
  }
}

void Panel_Arena::UpdateTop3ActorList(const List<CHALLENGER_INFO>& players) {
  constexpr const char* Poses[] = {"First", "Second", "Third"};
  auto podium = Child("ModelRoot/top");
  FillArenaPlaces(*podium, players);
  // Poses come after the filling, which makes the figures. The limit of 3 keeps the index within
  // Poses; with fewer players, the remaining places are hidden and get no pose.
  for (int i = 0; i < std::min(players.Count(), 3); ++i)
    podium->Child(i)->Get<ListItem_ChallengeActor>()->Pose(Poses[i]);
}

void Panel_Arena::UpdateChallengeActorList(const List<CHALLENGER_INFO>& players) {
  // A lone rival stands in the second place instead of the first; two or more fill up from the
  // first.
  FillArenaPlaces(*Child("ModelRoot/bottom"), players, players.Count() == 1 ? 1 : 0);
}

// Moved far up and not cleared, so the figures needn't be built again when ShowActors brings them
// back.
void Panel_Arena::HideActors() { Child("ModelRoot")->SetLocalPosition({0, 10000, 0}); }
void Panel_Arena::ShowActors() { Child("ModelRoot")->SetLocalPosition(m_modelsPlace); }

// --- the buttons

void Panel_Arena::ShowSelectedActorDetail(const CHALLENGER_INFO& player, bool isTopThree) {
  UI::SetVisiblePanel<Panel_ArenaRival>(true)->OpenActorInfoPanel(player, isTopThree);
}

void Panel_Arena::OnChangeListBtnClick() { NET::GAME_REQ::Request_ChangeChallengeList(); }
void Panel_Arena::OnRuleDetailBtnClick() { UI::SetVisiblePanel<Panel_ArenaRules>(true); }

void Panel_Arena::OnSkillStrategyBtnClick() {
  // Set before the panel opens, so that it finds the arena's mode from the start.
  PLAYER::SkillInventoryMode = PLAYER::InventoryMode::JJC;
  UI::SetVisiblePanel<Panel_SkillOP>(true);
  HideActors();
}

void Panel_Arena::OnShopClick() {
  constexpr int ArenaShop = 9;
  // Closes first, so that the shop opened next isn't closed along with the rest. CheckEnableJJC is
  // then called when the shop closes.
  CloseAll();
  PLAYER::OpenScreen("Panel_ShopSystem", ArenaShop)->OnCloseEvent = PLAYER::CheckEnableJJC;
}
