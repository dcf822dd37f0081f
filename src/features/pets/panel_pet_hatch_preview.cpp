/*
 * Shows the three forms of one pet side by side and marks the one it has. Init finds the table row
 * of each form and must run before the panel is shown, as OnOpen draws from those rows and hides a
 * slot whose row is missing. OnClose clears the figures.
 */
#include "features/pets/panel_pet_hatch_preview.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/pets/pet_widgets.h"
#include "ui/ui.h"

COMPONENT(Panel_PetHatchPreview)

void Panel_PetHatchPreview::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_PetHatchPreview::OnButtonClose}});
}

// Later forms are named by the table; the id of an earlier one is 100 less.
void Panel_PetHatchPreview::Init(const PetInfoNew& pet) {
  auto& tables = DataListManager::inst;
  m_forms = {};
  m_ownIndex = std::clamp(pet.RevivalType(), 0, 2);
  // With own index 2 and id 1203 the forms are 1003, 1103 and 1203. With index 0 the second and
  // third follow RevivalNext, each from the row before, so the loop must run upwards.
  for (int form = 0; form < std::ssize(m_forms); ++form)
    m_forms[form] = tables.GetData(
        "Pet", form <= m_ownIndex ? pet.Id() - 100 * (m_ownIndex - form) : m_forms[form - 1].GetInt("RevivalNext"));
}

void Panel_PetHatchPreview::OnOpen() {
  for (int form = 0; form < std::ssize(m_forms); ++form) {
    const std::string place = Format("model{0}Slot", form + 1);
    Child(place + "/Form")->SetActive(bool(m_forms[form]));
    if (!m_forms[form]) continue;
    const PetInfoNew pet(m_forms[form]);
    ShowPetName(Child<Label>(place + "/Form/Name"), pet);
    Child(place + "/Form/Own")->SetActive(form == m_ownIndex);
    Child<PetAptitudes>(place + "/Form/Aptitudes")->Show(pet.OwnAptitudes());
    Child<PetFigure>(place + "/Form/Model")->Show(pet.Id());
  }
}

void Panel_PetHatchPreview::OnClose() {
  for (auto figure : object->AllBelow<PetFigure>(true)) figure->Clear();
}
