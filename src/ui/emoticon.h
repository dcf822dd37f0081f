#pragma once
#include <string>
#include <vector>

#include "config/data_list.h"
#include "engine/core/component.h"
#include "engine/draw/atlas.h"

namespace engine {
class Sprite;
}

// A small moving picture over somebody's head. Its actor places it and drives it every frame, and ends it when
// IsAlived() turns false.
class Emoticon final : public Component {
 public:
  std::vector<Shared<Atlas>> atlasList;  // where the frames may be

  void Bind(const Row& emoticon_info, float offsetY);  // a row of the table "Emoticon"
  void SetWorldPosition(float x, float y, float z);    // the point below it
  void Process(float deltaTime);
  bool IsAlived() const { return m_isAlived; }
  void Destroy();

 protected:
  void Created() override;

 private:
  void ShowFrame();
  Ref<Sprite> m_sprite_icon;
  std::string file_name;
  float m_duration = 1, m_elapsedTime = 0, m_offset_y = 0, m_time = 0;
  int ani_count = 1, ani_value = 1;
  bool m_isAlived = true;
};
