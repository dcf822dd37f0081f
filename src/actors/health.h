#pragma once

struct Actor_Info;

namespace CharacterManager {

void SetHealth(Actor_Info& info, int hp);  // as the server tells it now: the blows that still wait have been struck

}  // namespace CharacterManager
