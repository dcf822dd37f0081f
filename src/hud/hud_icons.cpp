/*
 * Keeps two HUD icons current: one opens the mailbox and carries a red dot, the other shows how
 * full the bag is and whether something new is in it.
 */
#include "hud/hud_icons.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/mail/email_manager.h"
#include "features/mail/panel_email.h"
#include "hud/panel_player_info_simple.h"
#include "player/inventory.h"
#include "ui/ui.h"

COMPONENT(Widget_Email)
COMPONENT(InvenUpdateCheck, newItem)

void Widget_Email::Created() {
  redDot = Child("Sprite_Icon/event");
  Clicks({{"Icon", &Widget_Email::OnBtnClick}});
}
void Widget_Email::OnInvalidate() { redDot->SetActive(EmailManager::isHaveRedPoint); }
void Widget_Email::HideRedDot() { redDot->SetActive(false); }
void Widget_Email::OnBtnClick() {
  UI::SetVisiblePanel<Panel_Email>(true);
  HideRedDot();
  if (auto hud = UI::Hud()) hud->HideFuncEmailRedDot();
}

void InvenUpdateCheck::Started() { img = object->Get<Sprite>(); }
void InvenUpdateCheck::Frame() {
  constexpr int NearlyFull = 90;
  m_elapsedTime += Time::Frame();
  if (m_elapsedTime < 1) return;
  // Starts again from zero, so the excess of a late frame is dropped and checks are at least a
  // second apart.
  m_elapsedTime = 0;
  // 89 items still give the plain picture, 90 the other.
  if (img) img->SetSpriteName(PLAYER::inven.Count() < NearlyFull ? "main_icon_inven" : "main_icon_inven_on");
  if (newItem) newItem->SetActive(PLAYER::hasNewItem);
}
