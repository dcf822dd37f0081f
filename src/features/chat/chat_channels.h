#pragma once

namespace DEF_CHAT {
enum class Type { Camp = 1, System, Notice, Team, Family, Map, All, Personal };
}

namespace PLAYER {
void LogChatSystem(DEF_CHAT::Type type);  // into that channel
}
