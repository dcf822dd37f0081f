// Red dots of features that know whether there is something to do.
#include "app/refresh_timer.h"
#include "base/date_time.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/equipment/forge.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/friends/friends.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/mounts/mount_activity.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_red_dots.h"
#include "features/quests/quest_manager.h"
#include "features/quests/stronger_manager.h"
#include "features/shop/shop.h"
#include "features/welfare/activity_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/welfare.h"
#include "notify/red_checks.h"
#include "player/card_info.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/verification.h"

static UIRedInfo& Node(std::string_view name) { return RedEventManager::Node(name); }

namespace RedChecks {

void Pets() {
  constexpr std::pair<const char*, bool (PetInfoNew::*)() const> steps[] = {
      {"PetRaiseStar", &PetInfoNew::RaiseStarPass},
      {"PetRevive", &PetInfoNew::RevivePass},
      {"PetRefine", &PetInfoNew::RefinePass},
      {"PetLevelUp", &PetInfoNew::LevelUpPass}};
  auto& fighting = PLAYER::EquipPetList;
  // The answer is kept in PLAYER::FightSpace as well, and on its own is enough to light PetOP.
  bool canDo = PLAYER::FightSpace = PLAYER::FightPetRedDot();
  for (auto [node, ready] : steps) {
    // Each slot is written, filled or not. With one pet fighting, Pet1 gets its answer and the
    // others false, since the count is tested before fighting[i] is touched.
    for (int i = 0; i < PLAYER::kPetFightSlots; ++i)
      Node(node).Set("Pet" + std::to_string(i + 1), i < fighting.Count() && (*fighting[i].*ready)());
    canDo = canDo || Node(node).Any();
  }
  for (auto name : {"TopPet", "PetPanel"}) {
    Node(name).Set("PetOP", canDo);
    Node(name).Set("PetPiece", PLAYER::PetPieceCall);
    Node(name).Set("FreePet", PLAYER::FruitRedDot() || PLAYER::CrystalRedDot());
  }
  // Reads TopPet back, so it has to follow the loop above, which sets its three conditions.
  Node("PlayerHud").Set("Pet", Node("TopPet").Any());
}

void CampCharge() {
  auto camp = PLAYER::IsAlreadyJoin() ? CampManager::CurCamp() : nullptr;
  // Runs to the longer of the two lists. Without a camp the four conditions from red_nodes.cpp are
  // still set to false, so leaving a camp puts the dots out; a fifth totem would add a condition
  // Charge5 by being set.
  for (int i = 0; i < Node("Camp").Condition.Count() || (camp && i < camp->totemList.Count()); ++i) {
    auto totem = camp && i < camp->totemList.Count() ? camp->totemList[i] : nullptr;
    if (totem) {
      totem->MatPass = totem->CheckNeedMaterial();
      totem->LevelMaxPass = !totem->EnergyOver();
    }
    const bool ready = totem && totem->MatPass && totem->LevelMaxPass;
    for (auto name : {"Camp", "CampEnergy"}) Node(name).Set("Charge" + std::to_string(i + 1), ready);
  }
  Node("Social").Set("Camp", Node("Camp").Any());
  Node("PlayerHud").Set("Social", Node("Camp").Any());
}

void DungeonBox() { Node("DungeonBox").Set("Box", PLAYER::SingleDunRedDot()); }

void ActivityBox() {
  for (auto name : {"Activity", "ActivityPanel"}) Node(name).Set("Box", ActivityManager::CanOpenBox());
}

void Quests() {
  for (auto name : {"Quest", "QuestPanel"}) Node(name).Set("Finish", QuestManager::RedDot());
}

void Welfare() {
  auto& screen = Node("WelfarePanel");
  screen.Set("7Days", PLAYER::HasSevenDayReward());
  screen.Set("Sign", PLAYER::HasSignReward());
  screen.Set("Level", PLAYER::HasLevelReward());
  // The rest time runs down by itself, so this condition can turn true with no other event; the
  // Time event in kChecks catches that.
  screen.Set("OnLine", PLAYER::CanReceiveOnlineWelfare() && PLAYER::RestOnlineTime().ticks <= 0);
  Node("Welfare").Set("Event", screen.Any());
}

static bool CanExchange() {
  const auto held = PLAYER::GetCombineMaterialCnts();
  for (auto& [row, cards] : PLAYER::GetCardsFromChristmasGifts()) {  // what comes out, then its materials
    bool enough = true;
    // held[0] to held[2] belong to cards[1] to cards[3], as cards[0] is the result. Holding 5, 2
    // and 1 against needs of 3, 2 and 2 fails on the third, and the next row is tried.
    for (int i = 0; i < 3; ++i) enough = enough && held[i] >= cards[i + 1]->giftCombineNeedCnt;
    if (enough) return true;
  }
  return false;
}
void Holiday() {
  auto& screen = Node("ChristmasPanel");
  screen.Set("Christmas7Day", PLAYER::HasChristmasReward());
  screen.Set("ChristmasExchange", CanExchange());
  screen.Set("ChristmasMount", PLAYER::IsHolidayMountDue());
  screen.Set("ChristmasPet", PLAYER::HolidayPetReady());
  Node("Christmas").Set("Event", screen.Any());
}

void Friends() {
  // The leading :: is needed, because inside this namespace Friends alone means the check itself.
  const bool hearts = ::Friends::IsShowRedDot();
  Node("TopFriend").Set("Heart", hearts);
  Node("PlayerHud").Set("Friend", hearts);
}

void FamilyApplications() {
  // The exchange stands first, so the flag is cleared whatever the other tests say. A run thus
  // uses up the news: a second one without a new application writes false and puts the three dots
  // out.
  const bool applied = std::exchange(FamilyManager::HasApplyEvent, false) && FamilyManager::RealTimeFamilyId != -1 &&
                       FamilyManager::FunctionOpen();
  for (auto name : {"Family", "FamilyPanel", "FamilyApplyBtn"}) Node(name).Set("Apply", applied);
}

void FamilyDungeon() {
  for (auto name : {"FamilyDungeon", "FamilyDungeonPanel", "PlayerHud"})
    Node(name).Set("FamilyDungeon", FamilyDungeonManager::RedEvent());
}

void Stronger() {
  bool any = false;
  for (auto& [name, page] : StrongerManager::Dic) {
    // Worked out before the "or", so a page is asked even when an earlier one was due;
    // StrongerItem needs the answer of its own page.
    const bool due = page->NeedsWork();
    any = any || due;
    if (name == "equip") Node("StrongerItem").Set("Equip", due);
    if (name == "skill") Node("StrongerItem").Set("Skill", due);
    if (name == "pet") Node("StrongerItem").Set("Pet", due);
  }
  Node("Stronger").Set("Event", any);
}

// The screen tells the two kinds of draw apart, while its entry lights for either.
static void Draw(std::string_view entry, std::string_view screen, bool normal, bool advanced) {
  Node(screen).Set("Normal", normal);
  Node(screen).Set("Advanced", advanced);
  Node(entry).Set("Event", normal || advanced);
}
void LuckyDraw() {
  // When this is false, both conditions are written as false, so the dots go out once the draw
  // closes.
  const bool open = LuckDraw::Inst().IsOpen();
  Draw("Lucky", "LuckyEvent", open && LuckDraw::Inst().NormalRestTime() > 0,
       open && LuckDraw::Inst().AdvancedRestTime() > 0);
}
void DiamondLuckyDraw() {
  const bool open = LuckDraw::Inst().IsDiamondOpen();
  Draw("DiamondLucky", "DiamondLuckyEvent", open && Turntable::HasFreeDraw(),
       open && PLAYER::HeldCoin(CurrenciesType::Diamond) >= LuckDraw::Inst().DiamondAdvancedCost);
}

// "3-2026-05-01 12:00:00": the offer, and when it ends. Some have no end.
static bool IsRunning(std::string_view offer) {
  DateTime end;
  // The first dash ends the offer's number, so the dashes in the date do no harm: in the example
  // above the mark is at 1, and 2026-05-01 12:00:00 is parsed. An offer without a dash, or with an
  // end that can't be read, doesn't count as running.
  const auto mark = offer.find('-');
  return mark != offer.npos && DateTime::TryParse(offer.substr(mark + 1), end) && RefreshTimer::GetSyncTime() < end;
}
void Shop() {
  bool any = false;
  for (auto& offer : ::Shop::timeLimitGoods) any = any || IsRunning(offer);
  Node("Shop").Set("Event", any);
}

void Mounts() {
  Node("Mount").Set("Event", Verification::Verify(LIMIT::MountStrengthening) &&
                                 (PLAYER::MountCondition1() || PLAYER::MountCondition2()));
}

}  // namespace RedChecks
