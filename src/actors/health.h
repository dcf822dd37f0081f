#pragma once

struct Actor_Info;

namespace CharacterManager {

void SetHealth(Actor_Info& info, int hp);  // the server's present value, which includes blows still to be shown

}  // namespace CharacterManager
