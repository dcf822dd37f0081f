/*
 * Fits a help sheet to its text: Open chooses the font, measures the text and places the other
 * parts by its height. A tap on the mask and the hiding of the screen both end in Disabled, which
 * calls closed.
 */
#include "features/pet_tree/panel_pet_description.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"

COMPONENT(Panel_PetDescription, OnMaskBtnClick)

void Panel_PetDescription::Created() {
  m_title = Child<Label>("plate/title");
  m_text = Child<Label>("text");
  Listen(Child("mask")).click = Bind(this, &Panel_PetDescription::OnMaskBtnClick);
}

void Panel_PetDescription::Disabled() {
  object->SetActive(false);  // so that it doesn't return with its screen
  closed();
}

// The sheet is as high as what stands on it, and the box around it.
void Panel_PetDescription::Open(std::string_view title, std::string_view content) {
  constexpr int kRoom = 480, kMargin = 32, kLeather = 48;
  object->SetActive(true);
  m_title->SetText(title);
  m_text->SetText(content);
  // Takes the largest font that fits; a text too long even at 18 stays at 18 and the sheet grows
  // past kRoom.
  for (int size = 22; size >= 18; --size) {
    m_text->SetFontSize(size);
    m_text->SetLineHeight(2 * size - 8);
    if (m_text->Height() <= kRoom) break;
  }

  // Heights count from the middle: written = 200 gives top = 180, a sheet of 264 and a ground of
  // 360.
  const int written = m_text->Height(), top = written / 2 + kMargin + kLeather;
  auto placeY = [](Ptr<Object> part, int y) {
    part->SetLocalPosition({part->LocalPosition().x, static_cast<float>(y), 0});
  };
  placeY(m_text->object, written / 2);
  placeY(Child("plate"), top);
  placeY(Child("close"), top - 16);
  Child<Widget>("sheet")->SetHeight(written + 2 * kMargin);
  Child<Widget>("ground")->SetHeight(2 * top);
}
