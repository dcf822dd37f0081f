#pragma once

struct PKS_ZC_ADD_FRIEND;

// What the lists of actions on the HUD do with the servers' answers about other players.
void TellFriendAdded(const PKS_ZC_ADD_FRIEND& m);
void ShowPlayerDetail(int uid);  // asks for that player's equipment, and shows it
