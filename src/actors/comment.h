#pragma once
#include <string>

#include "engine/core/component.h"

namespace engine {
class Label;
}

// A speech bubble. Its actor places it and drives it every frame, and ends it when IsAlived() turns false.
class Comment final : public engine::Component {
 public:
  void Bind(const std::string& actor_name, const std::string& message, float offsetY, float duration);
  void SetWorldPosition(const engine::Vector3& position);  // the point below it
  void Process(float deltaTime);
  bool IsAlived() const { return m_isAlived; }
  void Destroy();

 protected:
  void Created() override;

 private:
  void FitBubble();
  Ref<engine::Label> m_label_message, m_label_name;
  float m_duration = 1, m_elapsedTime = 0;  // seconds; a duration of 0 has no end
  float m_offset_y = 0;
  bool m_isAlived = true;
  bool m_covered = false;  // by the HUD
};
