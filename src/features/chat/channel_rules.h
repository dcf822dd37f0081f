#pragma once
#include <string>

struct ChannelInfo;

// Who may say something in a channel, and how often. Each tells the player why not.
namespace ChannelRules {

bool VoiceCheck(const ChannelInfo& channel);
// A line of the channel Notice is a broadcast, paid with a horn or with diamonds. This sends it itself, and returns
// false: the chat shows it once the server has let it out.
bool TextCheck(ChannelInfo& channel, const std::string& text);
void BroadcastIsOut();                         // the server confirms it, or sends it to everybody
std::string TakeUnsaid(ChannelInfo& channel);  // a broadcast that was refused, or lost with the connection
bool DeltaCheck(ChannelInfo& channel);         // the pause after the last line is over; then the next one begins
bool CanTravel(bool isText);                   // all but texts needs the voice service

}  // namespace ChannelRules
