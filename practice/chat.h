#pragma once
// What other features say in the chat, and whom they put into a channel.
#include "practice/world.h"

namespace practice {

enum class Channel { Camp = 1, System, Notice, Team, Family, Map, All, Personal };

// All who hear the channel with this player, itself too; nobody when it isn't in one. A camp and a family are those
// with the same `camp` or `family` in their Character. Teams tell who is together:
//   const ChannelMembers teamChannel(Channel::Team, [](Player& me) { return MembersOfTeam(me); });
std::vector<Player*> MembersOf(Player& player, Channel channel);
class ChannelMembers {
 public:
  ChannelMembers(Channel channel, std::vector<Player*> (*members)(Player&));
};

void Say(Player& speaker, Channel channel, std::string_view text);  // to the others in it
// On the channel Personal it is a whisper, and waits for who is away.
void SayTo(Player& listener, Player& speaker, Channel channel, std::string_view text);
void SystemLine(Player& listener, std::string_view text);

}  // namespace practice
