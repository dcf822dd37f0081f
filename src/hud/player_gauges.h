#pragma once
#include "base/ordered_map.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// How far the player is on the way to the next level.
class Widget_ExpBar final : public View {
 public:
  // --- nothing in the game calls these
  void OnInit();
  void OnInvalidate();

 private:
  Ref<Label> label_exp;
  Ref<Sprite> sprite_expGauge;
};

// One point of energy.
class ListItem_EnergyPoint final : public View {
 public:
  // --- nothing in the game calls this
  void Bind();

 protected:
  void Created() override;

 private:
  Ref<Sprite> m_sprite_icon;
};

// The player's points of energy, eight in a row.
class Widget_EnergyPoint final : public View {
 public:
  // --- nothing in the game calls these
  void OnInit();
  void AddEP(unsigned index);
  void Clear();
  void OnInvalidate();

 private:
  static constexpr float m_step_x = 20, m_step_y = 20;
  OrderedMap<unsigned, Ref<ListItem_EnergyPoint>> m_ep_list;
};
