#pragma once
#include <string_view>

// What the player sees of a bad or lost connection.
namespace NET::LOSS {

// In each frame until the zone server has taken the player back, and when something is asked for again that hasn't been
// answered. False when no new sign is needed.
bool ShowWaiting();
// A box that leads to the login scene. Asked for in each frame, it comes again when it has gone with its scene.
void ShowEnd(std::string_view reason = "DISCONNECTED");

}  // namespace NET::LOSS
