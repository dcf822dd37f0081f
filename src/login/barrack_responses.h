#pragma once
#include <string>
#include <string_view>

#include "base/list.h"

struct PKS_BC_CHARACTER_INFO;
struct AnnounceInfo;

// The barrack's answers lead the player from the login to a zone server. These are the parts that others use.
namespace NET::BARRACK_RES {

base::List<PKS_BC_CHARACTER_INFO>& GetCharacterArray();  // the account's: as of the last login, and newer ones
extern int WaitCount;                                    // the player's place in the queue of a full server

void OnConnectedZone();                           // the zone server is there: into the world
void ShowCheckVersion(std::string_view message);  // the client is too old: a key, or finished text

// --- nothing in the game calls these
void IOSCheckVersion(const std::string& address);  // to the page with the new client
void SortAnnounceByOder(base::List<AnnounceInfo>& list);

}  // namespace NET::BARRACK_RES
