#pragma once
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// Somebody talks: portrait, name, words, and a stamp that fades away when something has been completed.
class Panel_Dialog final : public IPanel {
 public:
  void OnAwake() override;
  void OnUpdate() override;

  // --- nothing in the game calls this
  void BindDialog(std::string_view key);  // a row of the table "Dialog"; an unknown one hides the panel

 private:
  Ref<Label> m_label_talk, m_label_talker;
  Ref<Sprite> m_sprite_image, m_sprite_complete;
  float m_elapsed_time = 0;
  static constexpr float m_show_duration = 2, m_fadeout_duration = 2;
};
