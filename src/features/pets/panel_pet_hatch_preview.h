#pragma once
#include <array>

#include "config/data_list.h"
#include "ui/panel.h"

class PetInfoNew;

// The three forms of a pet, side by side.
class Panel_PetHatchPreview final : public IPanel {
 public:
  void Init(const PetInfoNew& pet);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

 private:
  std::array<Row, 3> m_forms;  // none where its line has no such form
  int m_ownIndex = -1;         // the one that it has
};
