/*
 * Wires the buttons: either way shows the message that it is closed, and back runs the callback
 * from Init.
 */
#include "features/skills/skill_book_get.h"

#include "engine/core/describe.h"
#include "ui/notices.h"

COMPONENT(SkillBookGet)

void SkillBookGet::Created() {
  Clicks({{"SkillWay1", &SkillBookGet::OnWayClick},
          {"SkillWay2", &SkillBookGet::OnWayClick},
          {"SkillBack", &SkillBookGet::OnBackClick}});
}
void SkillBookGet::OnWayClick() { UI::FloatingMessage("Function_Closed"); }
