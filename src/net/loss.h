#pragma once
#include <string_view>

// What the player sees of a lost connection.
namespace NET::LOSS {

void ShowWaiting();  // in each frame until the zone server has taken the player back
// A box that leads to the login scene. Asked for in each frame, it comes again when it has gone with its scene.
void ShowEnd(std::string_view reason = "DISCONNECTED");

}  // namespace NET::LOSS
