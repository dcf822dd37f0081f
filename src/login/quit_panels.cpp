/*
 * Two dialogs that confirm leaving: one ends the program, the other returns to the barrack behind
 * a waiting sign.
 */
#include "login/quit_panels.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "net/requests/world.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Panel_Quit, OnButton_Quit)
COMPONENT(Panel_QuitToBarrack, OnButton_Quit)

void Panel_Quit::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.15f, 0.15f);
}
void Panel_Quit::OnButton_Quit() {
  // Must come before Quit, which writes out the waiting requests.
  NET::GAME_REQ::LeaveWorld(true);
  Quit();  // writes out what still waits to be sent
}

void Panel_QuitToBarrack::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.15f, 0.15f);
}
void Panel_QuitToBarrack::OnButton_Quit() {
  UI::Wait("QUITBARRACK_WAIT");
  NET::GAME_REQ::BackToBarrack();
  SetVisible(false);
}
