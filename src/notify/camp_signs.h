#pragma once
#include <string_view>
#include <vector>

#include "base/ref.h"

namespace engine {
class Label;
class Object;
}  // namespace engine

// A line in which the signs of the camps stand between the words: %M01, %M02, and %M00 for none.
class CampSigns {
 public:
  CampSigns() = default;
  CampSigns(base::Ptr<engine::Object> sign) : m_sign(sign) {}
  void Show(engine::Label& line, std::string_view text);

 private:
  base::Ref<engine::Object> m_sign;  // the pattern for all others
  std::vector<base::Ref<engine::Object>> m_shown;
};
