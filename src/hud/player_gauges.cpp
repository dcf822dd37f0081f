/*
 * Turns the player's figures into two displays: an experience bar with its percentage, and a block
 * of icons, one for each energy point. Both read their values from PLAYER when they are drawn and
 * keep no copy, so a change shows once OnInvalidate runs again. The bar's OnInit must come first,
 * since it finds the label and sprite that OnInvalidate writes to.
 */
#include "hud/player_gauges.h"

#include "base/format.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/actor_info.h"
#include "player/binding.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(Widget_ExpBar)
COMPONENT(ListItem_EnergyPoint)
COMPONENT(Widget_EnergyPoint)

void Widget_ExpBar::OnInit() {
  label_exp = Child<Label>("Label_exp");
  sprite_expGauge = Child<Sprite>("Sprite_expGauge");
  OnInvalidate();
}
void Widget_ExpBar::OnInvalidate() {
  if (!PLAYER::CurrentActorInfo()) return;
  float ratio = 0;
  auto currencies = PLAYER::Currrencise();
  // From 1000 to 3000 with 1500 gained, ratio is 0.25 and the label reads 25%. An empty range
  // keeps 0 instead of dividing by zero.
  if (currencies && currencies->ContainKey(CurrenciesType::Exp) && PLAYER::exp_max > PLAYER::exp_min)
    ratio = static_cast<float>((*currencies)[CurrenciesType::Exp] - PLAYER::exp_min) /
            static_cast<float>(PLAYER::exp_max - PLAYER::exp_min);
  char percent[32];
  std::snprintf(percent, sizeof percent, "%.3g", static_cast<double>(ratio * 100));
  label_exp->SetText("EXP:" + std::string(percent) + "%");
  sprite_expGauge->SetFillAmount(std::clamp(ratio, 0.0f, 1.0f));
}

void ListItem_EnergyPoint::Created() { m_sprite_icon = Child<Sprite>("Sprite_ep"); }
void ListItem_EnergyPoint::Bind() { m_sprite_icon->SetSpriteName("btn_sort_bg"); }

void Widget_EnergyPoint::OnInit() {
  auto info = PLAYER::CurrentActorInfo();
  if (!info) return;
  const int points = std::min(info->stat["EP"], info->stat["MaxEP"]);
  for (int i = 0; i < points; ++i) AddEP(static_cast<unsigned>(i));
}
void Widget_EnergyPoint::AddEP(unsigned index) {
  constexpr unsigned InRow = 8;
  // Index 10 is column 2 of row 1: 40 to the right, 20 down.
  const Vector3 place{static_cast<float>(index % InRow) * m_step_x, -static_cast<float>(index / InRow) * m_step_y, 0};
  auto point = UI::CreateListItem<ListItem_EnergyPoint>(object, place);
  point->Bind();
  m_ep_list.Set(index, point);
}
void Widget_EnergyPoint::Clear() {
  for (auto& [index, point] : m_ep_list)
    if (point) engine::Destroy(point->object);
  m_ep_list.Clear();
}
void Widget_EnergyPoint::OnInvalidate() {
  Clear();
  OnInit();
}
