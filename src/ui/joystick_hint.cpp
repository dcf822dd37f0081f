/*
 * Decides by a table lookup on a panel's object name whether that panel covers the world, and
 * switches the joystick to match. MakeRoomFor() asks this for one panel by name, IsWorldHidden()
 * for the panels there are now. RestoreJoystickHint() is the way back.
 */
#include "ui/joystick_hint.h"

#include "config/data_list_manager.h"
#include "hud/panel_joystick.h"
#include "player/joystick.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace UI {

static bool HidesWorld(std::string_view panelObjectName) {
  auto table = DataListManager::inst.GetDataList("DisableJoy");
  // Without the table no screen counts as covering the world, so the joystick and the questions
  // stay.
  if (!table) return false;
  for (Row row : *table)
    if (row.Get("ui") == panelObjectName) return true;
  return false;
}
void MakeRoomFor(std::string_view panelObjectName) {
  if (!HidesWorld(panelObjectName)) return;
  PLAYER::DisableJoystick(false);
  for (auto name : {"Panel_Quit", "Panel_QuitToBarrack"})
    if (auto question = FindPanel(name)) question->CloseAll();
}
bool IsWorldHidden() {
  // A panel that exists but is hidden doesn't count, even if the table names it.
  return std::ranges::any_of(Panels(),
                             [](auto& panel) { return panel->IsVisible() && HidesWorld(panel->object->name); });
}
void RestoreJoystickHint() {
  if (!PLAYER::Joystick() || PLAYER::UsingJoystick() || !IsWorldUncovered()) return;
  SetVisiblePanel<Panel_Joystick>(true)->Enable = true;
}

}  // namespace UI
