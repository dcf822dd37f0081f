#pragma once
#include <string>

// Binding the character to the game's account at a messaging service. One letter offers it.
namespace AccountBinding {
inline constexpr std::string_view LetterTitle = "微信绑定认证";
std::string Address();                  // of the web service, for this character
void TakeReply(std::string_view text);  // tells the player, and after a success the zone server
}  // namespace AccountBinding
