#pragma once
#include <string_view>

// What the player sees of a bad or lost connection.
namespace NET::LOSS {

// Shows the wait sign. Called in each frame until the zone server has taken the player back, and when the player
// repeats an unanswered request. Returns false when no new sign is needed.
bool ShowWaiting();
// Shows a box that leads to the login scene. Call this in each frame: a change of scene may remove the box.
void ShowEnd(std::string_view reason = "DISCONNECTED");

}  // namespace NET::LOSS
