/*
 * Slides a pop-up's sheet to the left while the ways-to-get panel comes out on its right, and
 * undoes both. The public Show overloads only pick the section and leave the arguments it does not
 * use empty. m_aside records whether the sheet is displaced, so closing and hiding act just once
 * per showing.
 */
#include "features/pet_tree/ways_beside.h"

#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/items/panel_get_material.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(WaysBeside)

static constexpr float kAsideSeconds = 0.2f;

void WaysBeside::Show(const DropInfo& material) { Show(material, {}, Panel_GetMaterial::Material); }
void WaysBeside::Show(CurrenciesType coin) { Show({}, coin, Panel_GetMaterial::Resources); }
void WaysBeside::ShowForCards() { Show({}, {}, Panel_GetMaterial::MonsterCard); }

void WaysBeside::Show(const DropInfo& material, CurrenciesType coin, int section) {
  SOUND::PlaySound(m_aside ? SOUND_PATH::BtnClick6 : "Sound/system/skill_window_open");
  m_aside = true;
  auto ways = UI::GetPanel<Panel_GetMaterial>();
  ways->Init(material, coin, section);
  ways->SetVisible(true);
  ways->SetMaskEnable(false);
  ways->closed = Bind(this, &WaysBeside::OnWaysClosed);
  ways->switchedOff = Bind(this, &WaysBeside::OnWaysClosed);
  ways->LayoutFadePos(kAsideSeconds, {432, 0, 0});
  Tween::Position(object, kAsideSeconds, {-204, 0, 0});
}

void WaysBeside::OnWaysClosed() {
  if (std::exchange(m_aside, false)) Tween::Position(object, kAsideSeconds, {});
}

void WaysBeside::Hide() {
  // The flag is cleared before HidePanel, so if that reports back through OnWaysClosed, no second
  // slide starts.
  if (!std::exchange(m_aside, false)) return;
  Tween::Position(object, 0, {});
  UI::HidePanel<Panel_GetMaterial>();
}
