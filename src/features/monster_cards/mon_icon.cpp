/*
 * Switches a monster's icon between its states: a question mark and a dark blue tint while it is
 * unknown, and a mark while it is new.
 */
#include "features/monster_cards/mon_icon.h"

#include "engine/core/describe.h"
#include "engine/core/object.h"
#include "engine/widgets/sprite.h"

COMPONENT(MonIcon, sprite_icon, sprite_question, sprite_mark, Lock, Find, UnLock)

void MonIcon::Show(bool known, bool isNew) {
  sprite_mark->object->SetActive(isNew);
  sprite_question->object->SetActive(!known);
  sprite_icon->SetColour(known ? Color{1, 1, 1} : Color{0.047f, 0.117f, 0.262f});
}
