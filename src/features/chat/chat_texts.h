#pragma once
#include <optional>

#include "features/chat/chat_message.h"

// What rows show of a line. Anybody may have written it, so it is cut to a length and stays one paragraph.
std::string ShownText(std::string_view text);
std::string ShownName(std::string_view name);
std::string ShownFace(std::string_view face);  // it becomes part of a path: any face unless it is a plain name
std::string BodyOf(const MsgBase& msg);        // for speech without words, that it is speech
// Notices have signs for the camps in them; here they are named.
std::string WithCampNames(std::string_view text, std::string_view afterName = "");

// A member's call to the family: "phrase:map:channel:x:y".
struct HelpCall {
  std::string text;
  int mapID = 0, channel = 0;
  float x = 0, y = 0;
};
std::optional<HelpCall> ReadHelpCall(const MsgBase& msg);  // empty for any other line
