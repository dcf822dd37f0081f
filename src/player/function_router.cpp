/*
 * Turns function numbers into screens. A table pairs each number with a limit and either a panel
 * with its page or a C++ function; OpenPanel follows that entry, while CheckResponseFunctionOpen
 * judges the limit. The table's panels open through OpenScreen, which runs the preparations that
 * features registered with FunctionScreen, before or after the panel becomes visible. Null comes
 * back for an unknown number, for a refusal that only shows a message, and for functions that
 * start something without having a panel to return.
 */
#include "player/function_router.h"

#include "base/format.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/character/panel_role_info.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/items/panel_item_operation.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/pets/panel_pet.h"
#include "features/quests/panel_quest_detail.h"
#include "features/recharge/recharge_mode.h"
#include "features/shop/shop.h"
#include "features/teams/team_manager.h"
#include "features/wedding/panel_lover_shop.h"
#include "hud/auto_hunt.h"
#include "net/messages/shop.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_battle.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/small_panels.h"
#include "ui/stamina_offer.h"
#include "ui/ui.h"

namespace PLAYER {
namespace {

// --- screens that are prepared by a feature

struct Registered {
  // Decides on which side of SetVisible the preparation runs.
  ScreenMoment when;
  std::function<void(IPanel&, int page)> prepare;
};
auto& Screens() {
  // Local to a function, so that it exists as soon as the first static FunctionScreen in another
  // source file registers itself, whatever the order in which files are initialized. The
  // transparent std::less<> lets a string_view be looked up without making a string.
  static std::map<std::string, std::vector<Registered>, std::less<>> screens;
  return screens;
}

}  // namespace

// The panel is made first, then prepared for Hidden, shown, and prepared for Shown. Several
// preparations for one panel run in the order of their registration.
Ptr<IPanel> OpenScreen(std::string_view name, int page) {
  auto panel = UI::MadePanel(name);
  auto known = Screens().find(name);
  auto tell = [&](ScreenMoment when) {
    // Page -1 skips every preparation, even for a panel that has registered some.
    if (page == -1 || known == Screens().end()) return;
    for (auto& screen : known->second)
      if (screen.when == when) screen.prepare(*panel, page);
  };
  // A page was asked for but nobody can pass it on. The panel still opens, without being told its
  // page.
  if (page != -1 && known == Screens().end())
    LogOnce(LogLevel::Error, std::string(name) + " has no FunctionScreen that tells it which page to show");
  tell(Hidden);
  panel->SetVisible(true);
  tell(Shown);
  return panel;
}

namespace {

constexpr int Plain = -1;
Ptr<IPanel> Show(std::string_view name, int page = Plain) { return OpenScreen(name, page); }

// --- functions that are more than a screen

Ptr<IPanel> Refuse(std::string_view messageKey) {
  // The message takes the place of a screen, and null tells the caller that none was opened.
  UI::FloatingMessage(messageKey);
  return nullptr;
}
Ptr<IPanel> Unless(bool open, std::string_view messageKey, std::string_view panel, int page = Plain) {
  return open ? Show(panel, page) : Refuse(messageKey);
}
Ptr<IPanel> Refreshed(std::string_view name) {
  auto panel = Show(name);
  // Invalidated after it is shown, also when the panel had been made earlier.
  panel->Invalidate();
  return panel;
}

Ptr<IPanel> JobChanging() {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  return Show("Panel_JobChangingNew");
}
Ptr<IPanel> Camp() {
  // The false becomes page 0, not "no page", so preparations registered for Panel_CampSelect do
  // run.
  return IsAlreadyJoin() ? Show("Panel_Camp", Panel_Camp::CampTab) : Show("Panel_CampSelect", false);
}
Ptr<IPanel> Arena() {
  // Checked first, so that a refused player in a team keeps hunting automatically.
  if (TeamManager::InTeam()) return Refuse("TeamLeaveDungeon");
  StopAutoHunt();
  CheckEnableJJC();
  return nullptr;
}
// Goes round OpenScreen because a page number can't carry the cards; Init therefore has to be
// called here, before the panel is shown.
Ptr<IPanel> Items(Panel_ItemOperation::OptType type, const CardList& cards) {
  auto panel = UI::GetPanel<Panel_ItemOperation>();
  panel->Init(type, cards);
  panel->SetVisible(true);
  return panel;
}
Ptr<IPanel> FamilyBless() {
  // An id of -1 means that the player has no family.
  if (FamilyManager::RealTimeFamilyId == -1) return Refuse("FamilyFirst");
  // Set before the panel opens, so that code running during the opening already finds it.
  FamilyManager::BlessOpenInQuest = true;
  return Show("Panel_Camp", Panel_Camp::FamilyTab);
}
Ptr<IPanel> DiamondDraw() {
  // The request goes out only while the draw is open; otherwise the player gets a message and
  // nothing is sent.
  if (!LuckDraw::Inst().IsDiamondOpen()) return Refuse("LuckDrawClose");
  Turntable::RequestRewardsList(DEF::LuckyDiamondNormal);
  return nullptr;
}
Ptr<IPanel> FamilyDungeon() {
  if (FamilyManager::RealTimeFamilyId == -1) return Refuse("FamilyFirst");
  // Receives the family's level and decides by it whether anything opens, so there is no panel to
  // return here.
  FamilyDungeonManager::OpenIfUnlocked(FamilyManager::RealTimeLevel);
  return nullptr;
}

// --- stamina for diamonds

Ptr<IPanel> BuyStamina() { return UI::OfferStamina(UI::StaminaBox::Sentence); }

// --- the functions

// Asks the server, whose answer opens the screen.
template <void (*request)()>
Ptr<IPanel> Request() {
  // The request is a template argument, so each instance is an ordinary function without
  // parameters, whose address fits Function::open in the constant table.
  request();
  return nullptr;
}
// Gives OpenElection its argument, since Request takes only functions without parameters.
void Election() { CampManager::OpenElection(1); }

Ptr<IPanel> Refine() { return EquipStrength(StrengthMode::Refining); }
Ptr<IPanel> RaiseStar() { return EquipStrength(StrengthMode::Stars); }
Ptr<IPanel> Inlay() { return EquipStrength(StrengthMode::Jewels); }
Ptr<IPanel> WonderLand() { return Refreshed("Panel_WonderLandMap"); }
Ptr<IPanel> TakeApart() { return Items(Panel_ItemOperation::OptType::Decompose, DecomposableList()); }
Ptr<IPanel> Combine() { return Items(Panel_ItemOperation::OptType::Combine, ComposableList()); }
// Checks its limit itself to show a message of its own. Its table entry says Always, so
// CheckResponseFunctionOpen reports it as open even while this refuses.
Ptr<IPanel> Activities() {
  return Unless(Verification::Verify(LIMIT::Activities), "OpenCondiError", "Panel_ActivityEntry");
}
Ptr<IPanel> Welfare() {
  // The recharge mode is read at each opening, so a change of mode takes effect the next time.
  return Show(GiftPacks::IsNewRechargeMode() ? "Panel_WelfareActivityNew" : "Panel_WelfareActivity");
}
Ptr<IPanel> Promotion() {
  return Unless(Verification::Verify(LIMIT::Promotion), "PromotionOpenLimit", "Panel_ShopSystem", SHOP::Promotion);
}
// Opens on the tools: players sent there lack a ring or the like, hardly ever a dress.
Ptr<IPanel> LoverShop() {
  return Unless(Verification::Verify(LIMIT::Wedding), "WeddingFunctionNotOpen", "Panel_LoverShop",
                Panel_LoverShop::Tools);
}

// Marks an entry without a limit; CheckResponseFunctionOpen then answers true without asking
// Verification.
constexpr int Always = 0;

// An entry has a panel or an open function. With neither, as for Unused6, OpenPanel returns null,
// but the limit can still be queried.
struct Function {
  constexpr Function(int id, int limit, std::string_view panel = {}, int page = Plain)
      : id(id), limit(limit), panel(panel), page(page) {}
  // Chosen when the third value is a function's name instead of a text; panel then stays empty.
  constexpr Function(int id, int limit, Ptr<IPanel> (*open)()) : id(id), limit(limit), open(open) {}
  int id;
  int limit;  // the row of "Limit" that unlocks it
  std::string_view panel;
  int page = Plain;
  // Takes precedence over panel when set.
  Ptr<IPanel> (*open)() = nullptr;
};

// Page numbers differ in meaning from panel to panel: for Panel_DungeonStage true and false arrive
// as 1 and 0. A page of 0, as for BuyGold, is a real page that runs preparations, while the -1 of
// Mounts is the same as giving none. Keep ids unique, since Find stops at the first match.
constexpr Function Functions[] = {
    {FUNCTION::JobChanging, Always, JobChanging},
    {FUNCTION::Skills, Always, "Panel_RoleInfo", static_cast<int>(Panel_RoleInfo::Mode::SkillPreview)},
    {FUNCTION::Refine, LIMIT::Refine, Refine},
    {FUNCTION::RaiseStar, LIMIT::RaiseStar, RaiseStar},
    {FUNCTION::Inlay, LIMIT::Inlay, Inlay},
    {FUNCTION::Unused6, LIMIT::Baptize},
    {FUNCTION::Bag, Always, "Panel_PackageNew"},
    {FUNCTION::Pets, Always, "Panel_Pet", Panel_Pet::ListTab},
    {FUNCTION::PetSummon, LIMIT::PetChests, "Panel_Pet", Panel_Pet::ChestTab},
    {FUNCTION::Mounts, Always, "Panel_Mount", -1},
    {FUNCTION::Camp, Always, Camp},
    {FUNCTION::Arena, LIMIT::Arena, Arena},
    {FUNCTION::NormalDungeons, LIMIT::NormalDungeons, "Panel_DungeonStage", true},
    {FUNCTION::EliteDungeons, LIMIT::EliteDungeons, "Panel_DungeonStage", false},
    {FUNCTION::GoldDungeon, LIMIT::GoldDungeon, "Panel_BenefitDungeonItem", DEF_DUNGEON::Coin},
    {FUNCTION::ExpDungeon, LIMIT::ExpDungeon, "Panel_BenefitDungeonItem", DEF_DUNGEON::Exp},
    {FUNCTION::TreasureDungeon, LIMIT::TreasureDungeon, "Panel_BenefitDungeonItem", DEF_DUNGEON::Treasure},
    {FUNCTION::Activity, LIMIT::Activities, "Panel_Activity"},
    {FUNCTION::WonderLand, LIMIT::WonderLand, WonderLand},
    {FUNCTION::BuyGold, Always, "Panel_BuyCoin", 0},
    {FUNCTION::Unused24, LIMIT::CampChoice},
    {FUNCTION::CampQuests, Always, "Panel_QuestDetail", Panel_QuestDetail::CampQuests},
    {FUNCTION::Unused28, LIMIT::WorldBoss},
    {FUNCTION::CampBuild, LIMIT::Camps, "Panel_CampBuild"},
    {FUNCTION::BuyStamina, Always, BuyStamina},
    {FUNCTION::TeamMaterials, LIMIT::TeamMaterials, "Panel_TeamDungeonItem", DEF_DUNGEON::TeamNormal_1},
    {FUNCTION::TeamJewels, LIMIT::TeamJewels, "Panel_TeamDungeonItem", DEF_DUNGEON::TeamNormal_2},
    {FUNCTION::TeamEquipment, LIMIT::TeamEquipment, "Panel_TeamDungeonItem", DEF_DUNGEON::TeamNormal_3},
    {FUNCTION::Tower, Always, "Panel_TeamDungeonItem", DEF_DUNGEON::Tower},
    {FUNCTION::FashionShop, LIMIT::FashionShop, "Panel_ShopSystem", SHOP::Fashion},
    {FUNCTION::ItemShop, LIMIT::FirstShop, "Panel_ShopSystem", SHOP::Items},
    {FUNCTION::CampShop, LIMIT::CampShop, "Panel_ShopSystem", SHOP::Camp},
    {FUNCTION::WonderLandShop, LIMIT::WonderLandShop, "Panel_ShopSystem", SHOP::Wonderland},
    {FUNCTION::ChallengeShop, LIMIT::ChallengeShop, "Panel_ShopSystem", SHOP::Challenge},
    {FUNCTION::FamilyShop, Always, "Panel_ShopSystem", SHOP::FamilyItem},
    {FUNCTION::FamilyFashionShop, Always, "Panel_ShopSystem", SHOP::FamilyFashion},
    {FUNCTION::JewelShop, LIMIT::JewelShop, "Panel_ShopSystem", SHOP::Gem},
    {FUNCTION::ReelShop1, LIMIT::ReelShop1, "Panel_ShopSystem", SHOP::Reel1},
    {FUNCTION::ReelShop2, LIMIT::ReelShop2, "Panel_ShopSystem", SHOP::Reel2},
    {FUNCTION::ReelShop3, LIMIT::ReelShop3, "Panel_ShopSystem", SHOP::Reel3},
    {FUNCTION::ReelShop4, LIMIT::ReelShop4, "Panel_ShopSystem", SHOP::Reel4},
    {FUNCTION::Decompose, Always, TakeApart},
    {FUNCTION::Combine, Always, Combine},
    {FUNCTION::WorldBoss, LIMIT::WorldBoss, "Panel_WorldBoss"},
    {FUNCTION::CampWar, Always, "Panel_CampWarEntry"},
    {FUNCTION::Election, Always, Request<Election>},
    {FUNCTION::Celebrity, Always, Request<CampManager::OpenCelebrity>},
    {FUNCTION::Worship, Always, Request<CampManager::OpenWorship>},
    {FUNCTION::FamilyBless, Always, FamilyBless},
    {FUNCTION::ActivityEntry, Always, Activities},
    {FUNCTION::Stronger0, Always, "Panel_Stronger", 0},
    {FUNCTION::Stronger1, Always, "Panel_Stronger", 1},
    {FUNCTION::Stronger2, Always, "Panel_Stronger", 2},
    {FUNCTION::Stronger3, Always, "Panel_Stronger", 3},
    {FUNCTION::Stronger4, Always, "Panel_Stronger", 4},
    {FUNCTION::Welfare, Always, Welfare},
    {FUNCTION::DiamondDraw, Always, DiamondDraw},
    {FUNCTION::Promotion, Always, Promotion},
    {FUNCTION::FamilyDungeon, Always, FamilyDungeon},
    {FUNCTION::LoverShop, Always, LoverShop},
};

Ptr<const Function> Find(int id) {
  auto found = std::find_if(std::begin(Functions), std::end(Functions), [&](auto& f) { return f.id == id; });
  return found == std::end(Functions) ? nullptr : found;
}

}  // namespace

FunctionScreen::FunctionScreen(std::string_view panel, ScreenMoment when, std::function<void(IPanel&, int)> prepare) {
  // Appends, so one panel can have a preparation for Hidden and another for Shown.
  Screens()[std::string(panel)].push_back({when, std::move(prepare)});
}

Ptr<IPanel> EquipStrength(int mode) {
  // One worn piece at any position is enough. The mode travels on as the page, so Refining opens
  // page 1, Stars 2 and Jewels 3.
  for (int position = 0; position < DEF::TotalEquipCnt; ++position)
    if (GetEquippedCard(position)) return Show("Panel_EquipOperation", mode);
  return Refuse("EquipFir");
}

// Doesn't look at the entry's limit; a caller that must respect it asks CheckResponseFunctionOpen
// first.
Ptr<IPanel> OpenPanel(int function) {
  auto f = Find(function);
  if (!f) return nullptr;
  if (f->open) return f->open();
  return f->panel.empty() ? nullptr : Show(f->panel, f->page);
}

bool CheckResponseFunctionOpen(int function, int& levelId, int& taskId) {
  // Handled before the table, where this function stands as Always: its level comes from row 1 of
  // DailyQuestGroup. Only levelId is written, and without a current character the answer is false.
  if (function == FUNCTION::CampQuests) {
    levelId = DataListManager::inst.GetData("DailyQuestGroup", 1).GetInt("minLv");
    auto info = CurrentActorInfo();
    return info && info->level >= levelId;
  }
  auto f = Find(function);
  // Unknown numbers count as open too. Neither id is written here, so callers should set both
  // before the call.
  if (!f || f->limit == Always) return true;
  levelId = Verification::GetLimitLevel(f->limit);
  taskId = Verification::GetLimitTask(f->limit);
  return Verification::Verify(f->limit);
}

int GetOpenID(int shopID) {
  // Relies on the shops from Items to Fashion having their limits in the same order, without gaps,
  // from FirstShop on: the shop numbered Items + 2 gets FirstShop + 2.
  if (shopID >= SHOP::Items && shopID <= SHOP::Fashion) return LIMIT::FirstShop + shopID - SHOP::Items;
  return shopID == SHOP::FamilyItem ? LIMIT::FamilyShop : -1;
}

Ptr<IPanel> OpenContent(int type) {
  auto panel = UI::GetPanel<Panel_Word>();
  // Init comes before the panel is shown; for a type that is no QuestHint it is skipped and the
  // panel opens all the same.
  if (type == HowToUse) panel->Init(TEXT::MESSAGE("QuestUse"));
  if (type == WhomToFight) panel->Init(TEXT::MESSAGE("QuestKillAll"));
  panel->SetVisible(true);
  return panel;
}

}  // namespace PLAYER
