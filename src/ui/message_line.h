#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One line of text that some panels keep below their middle. Its host calls Process() every frame. A delayed line is an
// object of its own, which rises and ends by itself.
class Widget_MessageLine final : public Component {
 public:
  void OnInit();
  void ShowMessage(std::string_view message, bool useFadeIn);  // not while a delayed line is on show
  void Process(float deltaTime);
  void ShowMessage_Delay(float time, std::string message, float showtime, std::string soundpath, std::string ico);

 protected:
  void Disabled() override;

 private:
  Routine Rise(float time, std::string message, float showtime, std::string soundpath, std::string ico);
  void ReplaceOthers();
  void SetScale(float scale);

  Ref<Label> m_label_message;
  Ref<Sprite> m_sprite_ico;
  float m_elapsed_time = 1000, m_show_time = 1.5f;
  static constexpr float m_fadein_time = 0.2f, m_fadeout_time = 0.3f;
  bool m_isUseFadeIn = false, m_isTween = false, m_delayed = false;
};
