#pragma once

class Actor;

namespace CharacterManager {

void LeaveBehind(Actor& actor);  // another scene is coming: the figure stays in this one, until the picture is dark

}  // namespace CharacterManager
