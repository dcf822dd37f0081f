/*
 * Lays out a text in one label and puts a copy of the pattern sprite into a gap of spaces wherever
 * %M01 or %M02 stands; %M00 is dropped.
 */
#include "notify/camp_signs.h"

#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

constexpr std::string_view kRoom = "        ";  // for one sign

void CampSigns::Show(engine::Label& line, std::string_view text) {
  for (auto& sign : m_shown) engine::Destroy(sign);
  m_shown.clear();
  std::string shown;
  while (!text.empty()) {
    const std::string_view mark = text.substr(0, 4);
    if (mark != "%M00" && mark != "%M01" && mark != "%M02") {
      shown += text[0];
      text.remove_prefix(1);
      continue;
    }
    text.remove_prefix(mark.size());
    if (mark == "%M00") continue;
    line.SetText(shown);
    const int left = shown.empty() ? 0 : line.Width();
    shown += kRoom;
    line.SetText(shown);
    auto sign = engine::Copy(m_sign, line.object);
    sign->Get<Sprite>()->SetSpriteName(mark == "%M01" ? "camp1" : "camp2");
    // The middle of the gap: if the line is 50 wide before it and 90 after, the sign goes to x =
    // 70.
    sign->SetLocalPosition({(left + line.Width()) / 2.f, 0, 0});
    sign->SetActive(true);
    m_shown.push_back(sign);
  }
  line.SetText(shown);
}
