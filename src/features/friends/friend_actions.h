#pragma once
#include <string_view>

#include "base/ref.h"

class Friend;
class PersonChat;

// What several screens do with another player. Each tells the player how it went.
void AddFriendIfRoom(base::Shared<Friend> other);
void AskToRemoveFriend(int uid, std::string_view name);
bool MayChallenge(const Friend& other);  // duels are unlocked, and the two levels are near enough
base::Shared<PersonChat> AsChatPartner(const Friend& other);
void ChatWithFriend(const Friend& other);  // in private; the screens of friends and the chat window close for it
