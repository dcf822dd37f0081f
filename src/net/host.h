#pragma once
#include <string>

#include "base/ordered_map.h"

// Where the servers are.
namespace HOST {

extern const std::string default_server_key, default_server_ip;  // this machine
extern OrderedMap<std::string, std::string> server_list;         // key → address, for the login screen
extern std::string current_server_key;                           // chosen on the login screen; kept in the settings
extern std::string current_server_ip;                            // of the zone server
extern int barrack_port;
extern int zone_port;

// --- nothing in the game calls this
void LoadServerList();  // from the table "Server_List"; throws on a duplicate key

}  // namespace HOST
