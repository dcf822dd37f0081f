/*
 * Puts a quest's name and a sprite's name into the banner's two widgets, which must be bound.
 */
#include "features/quests/quest_complete_ui.h"

#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

COMPONENT(QuestCompleteUI, uiName, img)

void QuestCompleteUI::SetUI(std::string_view questName, std::string_view imgName) {
  uiName->SetText(questName);
  img->SetSpriteName(imgName);
}
