// Where red dots show: on the entries of the HUD's two menus, on the HUD itself, and on open screens.
#include "features/camps/panel_camp.h"
#include "features/camps/panel_camp_energy.h"
#include "features/character/panel_role_info.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/lucky_draw/panel_lucky_draw.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_detail.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/panel_stronger.h"
#include "features/recharge/panel_vip.h"
#include "features/recharge/panel_welfare_activity.h"
#include "features/welfare/panel_christmas_activity.h"
#include "features/welfare/panel_welfare.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "notify/red_checks.h"
#include "player/inventory.h"
#include "ui/ui.h"

namespace {

struct Entry {
  std::string_view node, path;
};
constexpr Entry kFunctionMenu[] = {
    {"DungeonBox", "grid/Sprite_Dun"},
    {"Activity", "Sprite_Journal"},
    {"Welfare", "Sprite_welfare"},
    {"Christmas", "grid1/Sprite_ChristmasActivity"},
    {"VIP", "Money/Sprite_VIP"},
    {"RechargeTitle", "Money/Sprite_Recharge"},
    {"RechargeNewTitle", "Money/Sprite_RechargeNew"},
    {"Stronger", "grid/Sprite_Stronger"},
    {"Lucky", "grid1/Sprite_LuckyDraw"},
    {"DiamondLucky", "grid1/Sprite_DiamondLuckyDraw"},
    {"Shop", "grid/Sprite_Shop"},
};
constexpr Entry kActionMenu[] = {
    {"TopEquipStren", "Sprite_Equip"}, {"TopSkill", "Sprite_Char"},     {"TopPet", "Sprite_Pet"},
    {"Social", "Sprite_Guild"},        {"TopFriend", "Sprite_Firends"}, {"Mount", "Sprite_Mount"},
};

// Each change is shown once.
template <class Show>
void Update(std::string_view name, const Show& show) {
  // Set clears Done even if the value stays the same, so a check that ran again leads to one more
  // call of show.
  auto& node = RedEventManager::Node(name);
  if (node.Done) return;
  show(node);
  // Comes after show, so a widget that throws leaves the node open for the next pass.
  node.Done = true;
}

template <class Screen>
void OnScreen(std::string_view name, void (*show)(Screen& screen, const UIRedInfo& node)) {
  // While the screen is hidden a changed node keeps Done as false, and the change is shown in the
  // first pass that finds the screen visible.
  if (UI::IsPanelVisible<Screen>()) Update(name, [&](auto& node) { show(*UI::GetPanelExist<Screen>(), node); });
}

void OnHud(Panel_PlayerInfoSimple& hud) {
  Update("PlayerHud", [&](auto& node) { hud.SetPlayerEvent(node.Any()); });
  Update("Quest", [&](auto& node) { hud.SetQuestRed(node.Any()); });
  // Entries of a closed menu stay pending in the same way and are caught up once it is open.
  if (hud.function->IsMenuVisible())
    for (auto& entry : kFunctionMenu)
      Update(entry.node, [&](auto& node) { hud.function->SetItemRed(entry.path, node.Any()); });
  if (Widget_Action_new::showItem)
    for (auto& entry : kActionMenu)
      Update(entry.node, [&](auto& node) { hud.action->SetTopItemEnable(entry.path, node.Any()); });
}

template <class Screen>
void OnPackTabs(const std::string& nodes, int tabs) {
  if (!UI::IsPanelVisible<Screen>()) return;
  // Tabs count from 1 and the number is part of the node's name, RechargeGift1 to RechargeGift10
  // for example, so the count has to agree with the row in red_nodes.cpp.
  for (int tab = 1; tab <= tabs; ++tab)
    Update(nodes + std::to_string(tab), [&](auto& node) { UI::GetPanelExist<Screen>()->SetEvent(tab, node.Any()); });
}

// When the chosen piece can't go further on this page, the first one that can is chosen.
void OnStrengthening(Panel_EquipOperation& screen) {
  // In the order of the screen's tabs, which count from 1: tab - 1 is an index here, and page + 1
  // is the tab again. Another order would mark the wrong tabs.
  constexpr std::string_view kPages[] = {"EquipRefine", "EquipStar", "EquipInlay", "EquipBaptize"};
  // One changed page is enough to redraw the marks of the pieces and of the four tabs.
  if (std::ranges::all_of(kPages, [](auto name) { return RedEventManager::Node(name).Done; })) return;
  const int tab = screen.CurTab();
  bool moveOn = screen.MayGoOn() && !screen.CheckCurEquipEvent(*screen.CurCard());
  for (int position = 0; position < DEF::TotalEquipCnt; ++position) {
    auto card = PLAYER::GetEquippedCard(position);
    if (!card) continue;
    const bool ready = RedEventManager::Node(kPages[tab - 1])["Equip" + std::to_string(position + 1)];
    // The exchange runs just for a piece that is ready, and lets one jump through. If positions 2
    // and 5 are ready, GoOnTo gets the piece at 2, moveOn turns false, and 5 is merely marked.
    if (ready && std::exchange(moveOn, false)) screen.GoOnTo(*card);
    // On the Baptize page no piece gets a mark, though the jump above and the mark on the tab
    // still work.
    screen.SetEquipEvent(*card, ready && tab != Panel_EquipOperation::Baptize);
  }
  for (int page = 0; page < std::ssize(kPages); ++page) {
    auto& node = RedEventManager::Node(kPages[page]);
    screen.SetTabEvent(page + 1, node.Any());
    node.Done = true;
  }
}
}  // namespace

void ShowRedMarks() {
  auto hud = UI::Hud();
  static Ref<Panel_PlayerInfoSimple> s_hud;
  if (s_hud != Ref<Panel_PlayerInfoSimple>(hud)) {  // a new scene rebuilds all screens
    // The new widgets have shown nothing yet, so the nodes have to be shown again even if their
    // conditions did not change.
    for (auto& [name, node] : RedEventManager::UIRed) node.Done = false;
    s_hud = hud;
  }
  if (hud && hud->IsVisible()) OnHud(*hud);

  OnScreen<Panel_Pet>("PetPanel", [](auto& screen, auto& node) {
    screen.UpdateRedDot("OP", node["PetOP"]);
    for (auto dot : {"PetPiece", "FreePet"}) screen.UpdateRedDot(dot, node[dot]);
  });
  // The node is just the signal here; the screen is handed no value from it. With all four changed
  // it is refreshed four times in one pass.
  for (auto step : {"PetRaiseStar", "PetRevive", "PetRefine", "PetLevelUp"})
    OnScreen<Panel_PetDetail>(step, [](auto& screen, auto&) { screen.UpdateTabRedDot(); });
  for (auto news : {"FamilyPanel", "FamilyDungeonPanel"})  // they share a tab
    OnScreen<Panel_Camp>(news, [](auto& screen, auto&) {
      // Both nodes are read whichever one changed; taking the changed one alone would put out a
      // dot that the other still needs.
      screen.UpdateTabRed(
          "Family", RedEventManager::Node("FamilyPanel").Any() || RedEventManager::Node("FamilyDungeonPanel").Any());
    });
  OnScreen<Panel_Camp>("FamilyApplyBtn", [](auto& screen, auto& node) { screen.UpdateFamilyApplyBtn(node.Any()); });
  OnScreen<Panel_VIP>("VIPPanel", [](auto& screen, auto& node) { screen.SetPowerEvent(node.Any()); });
  OnPackTabs<Panel_WelfareActivity>("RechargeGift", 10);
  OnPackTabs<Panel_WelfareActivityNew>("RechargeNewGift", 13);
  OnScreen<Panel_Welfare>("WelfarePanel", [](auto& screen, auto& node) {
    // The order of this list gives the tab: 7Days is 1, Sign 2, Level 3 and OnLine 4.
    for (int tab = 1; auto gift : {"7Days", "Sign", "Level", "OnLine"}) screen.SetTabEvent(tab++, node[gift]);
  });
  OnScreen<Panel_ChristmasActivity>("ChristmasPanel", [](auto& screen, auto& node) {
    // The tabs are written out because they aren't consecutive: ChristmasPet is on 6.
    for (auto [tab, news] :
         {std::pair{1, "Christmas7Day"}, {2, "ChristmasExchange"}, {3, "ChristmasMount"}, {6, "ChristmasPet"}})
      screen.SetTabEvent(tab, node[news]);
  });
  // The hub of one wheel shows the other wheel's dot.
  constexpr auto onHub = [](auto& screen, auto& node) {
    screen.SetSwitchEvent(node[DrawGroup::IsAdvanced(screen.StateInfo()) ? "Normal" : "Advanced"]);
  };
  OnScreen<Panel_LuckyDraw>("LuckyEvent", onHub);
  OnScreen<Panel_DiamondLuckyDraw>("DiamondLuckyEvent", onHub);
  if (UI::IsPanelVisible<Panel_EquipOperation>()) OnStrengthening(*UI::GetPanelExist<Panel_EquipOperation>());
  OnScreen<Panel_RoleInfo>("Skill", [](auto& screen, auto& node) { screen.SetSkillRedDot(node.Any()); });
  OnScreen<Panel_Stronger>("StrongerItem", [](auto& screen, auto&) { screen.ShowRedDots(); });
  OnScreen<Panel_Camp>("Camp", [](auto& screen, auto& node) {
    screen.UpdateTabRed("Camp", node.Any());
    // Conditions are taken by position, so Charge1 has to come first in the node. UpdateChargeRed
    // counts from 0, SetRed of Panel_CampEnergy below from 1.
    for (int i = 0; i < node.Condition.Count(); ++i) screen.UpdateChargeRed(i, node.Condition.EntryAt(i).value);
  });
  OnScreen<Panel_CampEnergy>("CampEnergy", [](auto& screen, auto& node) {
    for (int i = 0; i < node.Condition.Count(); ++i) screen.SetRed(i + 1, node.Condition.EntryAt(i).value);
  });
  OnScreen<Panel_QuestDetail>("QuestPanel", [](auto& screen, auto& node) { screen.SetTabEvent(2, node.Any()); });
}
