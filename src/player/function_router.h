#pragma once
#include <functional>
#include <string_view>

#include "base/ref.h"
#include "ui/panel.h"

// Quests, activities and hints name features by small numbers; here they become screens.
namespace PLAYER {

base::Ptr<IPanel> OpenPanel(int function);  // the screen, or none when it opens none
// Whether the function is unlocked. What it asks for is stored in the two ids when it asks for something.
bool CheckResponseFunctionOpen(int function, int& levelId, int& taskId);
int GetOpenID(int shopID);                // its row in "Limit", or −1
base::Ptr<IPanel> OpenContent(int type);  // a short text: 1 how to use, 2 whom to fight

// A screen that has to be told what to show. Its feature adds one line:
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

}  // namespace PLAYER
