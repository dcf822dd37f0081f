#pragma once
// How other features write into the chat, and decide who belongs to a channel.
#include "practice/world.h"

namespace practice {

enum class Channel { Camp = 1, System, Notice, Team, Family, Map, All, Personal };

// The members of this player's channel, including the player; empty if it has none. Camps and families go by `camp` and
// `family` in Character. The feature for teams registers their members:
//   const ChannelMembers teamChannel(Channel::Team, [](Player& me) { return MembersOfTeam(me); });
std::vector<Player*> MembersOf(Player& player, Channel channel);
class ChannelMembers {
 public:
  ChannelMembers(Channel channel, std::vector<Player*> (*members)(Player&));
};

void Say(Player& speaker, Channel channel, std::string_view text);  // to the channel's other members
// On the channel Personal it is a whisper, kept for absent players.
void SayTo(Player& listener, Player& speaker, Channel channel, std::string_view text);
void SystemLine(Player& listener, std::string_view text);

}  // namespace practice
