#pragma once

namespace DEF_CHAT {
enum class Type { Camp = 1, System, Notice, Team, Family, Map, All, Personal };  // All shows the ones before it
constexpr bool IsChannel(Type type) { return type >= Type::Camp && type <= Type::Personal; }
const char* NameOf(Type type);  // "Camp"; "" for what is no channel

// As the voice service counts them.
inline constexpr int CampChannel = 0, TeamChannel = 2, FamilyChannel = 3, MapChannel = 4;
}  // namespace DEF_CHAT

namespace PLAYER {
void LogChatSystem(DEF_CHAT::Type type);  // into that channel of the voice service
}
