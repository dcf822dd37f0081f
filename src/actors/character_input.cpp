/*
 * Gives the actor on the same object its gesture input; the actor must already be there.
 */
#include "actors/character_input.h"

#include "actors/actor.h"
#include "scene/gesture_input_on_phone.h"

void CharacterInput::Created() { object->Get<Actor>()->Input = object->GetOrAdd<GestureInputOnPhone>(); }
