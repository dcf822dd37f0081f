// Which worn pieces can be made better.
#include "config/data_list_manager.h"
#include "features/equipment/baptize.h"
#include "features/equipment/equip_checks.h"
#include "notify/red_checks.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"

using Share::CardInfo;

// The verdicts are stored on the card itself, so this has to run before the tests in kKinds, which
// read InlayUnlock, InlayPass and BaptizeUnlock back from it.
static void Rate(CardInfo& card) {
  const Row refine = DataListManager::inst.GetData("EquipRefine", card.RefineLevel);
  card.RefineUnlock = PLAYER::CheckRefineUnlock();
  // Two limits hold at once: at player level 30 a piece refined to 29 may pass, while one at 30
  // fails even if its own maximum is higher.
  card.RefineLevelPass =
      card.RefineLevel < card.MaxRefineLevel() && card.RefineLevel < PLAYER::CurrentActorInfo()->level;
  card.RefineGoldPass = PLAYER::CheckEquipRefineGold(refine);
  card.RefineMatPass = PLAYER::CheckEquipRefineMat(refine);

  const Row raise = DataListManager::inst.GetData("EquipRaiseStar", card.Star);
  card.RaiseStarUnlock = PLAYER::CheckRaiseStarUnlock();
  card.RaiseStarLevelPass = card.Star < card.MaxRaiseStarLevel();
  card.RaiseStarGoldPass = PLAYER::CheckEquipRaiseGold(raise);
  card.RaiseStarMatPass = PLAYER::CheckEquipRaiseMat(raise);

  card.InlayUnlock = PLAYER::CheckInlayUnlock();
  card.InlayPass = card.CanEquipJewels();
  card.BaptizeUnlock = PLAYER::CheckBaptizeUnlock();
}

struct Kind {
  const char *name, *total;
  bool (*ready)(const CardInfo& card);
};
static constexpr Kind kKinds[] = {
    {"Refine", "EquipRefine", [](const CardInfo& card) { return card.RefinePass(); }},
    {"Star", "EquipStar", [](const CardInfo& card) { return card.RaiseStarPass(); }},
    {"Inlay", "EquipInlay", [](const CardInfo& card) { return card.InlayUnlock && card.InlayPass; }},
    {"Baptize", "EquipBaptize",
     [](const CardInfo& card) { return card.BaptizeUnlock && Baptize::CheckBaptizeRedEvent(); }},
};

void RedChecks::Equipment() {
  for (int position = 0; position < DEF::TotalEquipCnt; ++position) {
    auto card = PLAYER::GetEquippedCard(position);
    // An empty position isn't rated, yet its conditions are still written as false below, so
    // taking a piece off puts its dots out.
    if (card) Rate(*card);
    const std::string name = "Equip" + std::to_string(position + 1);
    for (auto& kind : kKinds) {
      const bool ready = card && kind.ready(*card);
      // The result goes in twice, by piece and by kind: position 0 with Refine sets Refine in
      // Equip1 and Equip1 in EquipRefine.
      RedEventManager::Node(name).Set(kind.name, ready);
      RedEventManager::Node(kind.total).Set(name, ready);
    }
  }
  auto& top = RedEventManager::Node("TopEquipStren");
  // Any() reads the totals, so this has to follow the loop that fills them.
  for (auto& kind : kKinds) top.Set(kind.name, RedEventManager::Node(kind.total).Any());
  RedEventManager::Node("PlayerHud").Set("Stren", top.Any());
}
