#pragma once
#include <functional>
#include <string_view>

#include "base/ref.h"
#include "player/function_id.h"
#include "ui/panel.h"

// Quests, activities and hints name features by small numbers; here they become screens.
namespace PLAYER {

base::Ptr<IPanel> OpenPanel(int function);  // returns the screen, or null when it opens none
// Whether the function is unlocked. The two ids become the level and quest that it requires, if any.
bool CheckResponseFunctionOpen(int function, int& levelId, int& taskId);
int GetOpenID(int shopID);                                            // its row in "Limit", or −1
base::Ptr<IPanel> OpenScreen(std::string_view panel, int page = -1);  // −1: no page; see FunctionScreen
enum QuestHint { HowToUse = 1, WhomToFight };
base::Ptr<IPanel> OpenContent(int type);  // the short text of a QuestHint

// The most wanted ones by name.
inline base::Ptr<IPanel> ShowPackage() { return OpenPanel(FUNCTION::Bag); }
inline base::Ptr<IPanel> ShowMount() { return OpenPanel(FUNCTION::Mounts); }
inline base::Ptr<IPanel> ShowWonderland() { return OpenPanel(FUNCTION::WonderLand); }
inline base::Ptr<IPanel> ShowGoldBuy() { return OpenPanel(FUNCTION::BuyGold); }
namespace StrengthMode {
enum : int { Refining = 1, Stars, Jewels };
}
base::Ptr<IPanel> EquipStrength(int mode);  // null while nothing is worn

// A screen that has to be told which page to show. Its feature adds one line:
//   static const PLAYER::FunctionScreen kPet("Panel_Pet", &Panel_Pet::Init);                      // before it shows
//   static const PLAYER::FunctionScreen kTeam("Panel_TeamDungeonItem", &Panel_TeamDungeonItem::Init, PLAYER::Shown);
enum ScreenMoment { Hidden, Shown };
struct FunctionScreen {
  template <class Panel, class Page>
  FunctionScreen(std::string_view panel, void (Panel::*init)(Page), ScreenMoment when = Hidden)
      : FunctionScreen(panel, when,
                       [init](IPanel& p, int page) { (dynamic_cast<Panel&>(p).*init)(static_cast<Page>(page)); }) {}
  template <class Panel>
  FunctionScreen(std::string_view panel, void (Panel::*init)(), ScreenMoment when = Hidden)
      : FunctionScreen(panel, when, [init](IPanel& p, int) { (dynamic_cast<Panel&>(p).*init)(); }) {}
  FunctionScreen(std::string_view panel, ScreenMoment when, std::function<void(IPanel&, int page)> prepare);
};

// --- nothing in the game calls these
inline base::Ptr<IPanel> ShowActivity() { return OpenPanel(FUNCTION::Activity); }
inline base::Ptr<IPanel> ShowJobChanging() { return OpenPanel(FUNCTION::JobChanging); }
inline base::Ptr<IPanel> ShowSkillUp() { return OpenPanel(FUNCTION::Skills); }
inline base::Ptr<IPanel> ShowPetPanel(int tab) { return OpenPanel(tab == 0 ? FUNCTION::PetSummon : FUNCTION::Pets); }
inline base::Ptr<IPanel> ShowCamp() { return OpenPanel(FUNCTION::Camp); }
inline base::Ptr<IPanel> ShowNDungeon() { return OpenPanel(FUNCTION::NormalDungeons); }
inline base::Ptr<IPanel> ShowEDungeon() { return OpenPanel(FUNCTION::EliteDungeons); }
inline base::Ptr<IPanel> ShowGoldDungeon() { return OpenPanel(FUNCTION::GoldDungeon); }
inline base::Ptr<IPanel> ShowExpDungeon() { return OpenPanel(FUNCTION::ExpDungeon); }
inline base::Ptr<IPanel> ShowTreasureDungeon() { return OpenPanel(FUNCTION::TreasureDungeon); }
inline base::Ptr<IPanel> CampMission() { return OpenPanel(FUNCTION::CampQuests); }
inline base::Ptr<IPanel> ShowCampBuild() { return OpenPanel(FUNCTION::CampBuild); }

}  // namespace PLAYER
