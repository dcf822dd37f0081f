#pragma once
#include "ui/view.h"

namespace engine {
class Label;
}

// Help: a title and a text over the screen that carries it, until the player taps beside it or that screen is hidden.
// The last thing in the screen's template is  <HelpPopup name="Panel_PetDescription"/>,  and then:
//   Child<Panel_PetDescription>("Panel_PetDescription")->Open(TEXT::LABEL("…Title"), TEXT::LABEL("…Text"));
class Panel_PetDescription final : public View {
 public:
  void Open(std::string_view title, std::string_view content);
  void OnMaskBtnClick() { object->SetActive(false); }
  Callback<void()> closed;

 protected:
  void Created() override;
  void Disabled() override;

 private:
  Ref<Label> m_title, m_text;
};
