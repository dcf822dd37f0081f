/*
 * Holds the addresses and ports of the servers, which point to this machine at first, and can fill
 * the list of servers from a table.
 */
#include "net/host.h"

#include "config/data_list_manager.h"

namespace HOST {

const std::string default_server_key = "localhost", default_server_ip = "127.0.0.1";
OrderedMap<std::string, std::string> server_list;
std::string current_server_key = default_server_key, current_server_ip = default_server_ip;
int barrack_port = 8001;
int zone_port = 8002;

void LoadServerList() {
  // This entry remains without a table, and a row with the same key throws as a duplicate.
  server_list = {{default_server_key, default_server_ip}};
  auto table = DataListManager::inst.GetDataList("Server_List");
  if (!table) return;
  for (Row row : *table) {
    const std::string key = row.GetString("key"), address = row.GetString("ip");
    if (server_list.Contains(key)) throw std::invalid_argument("Server_List: the key " + key + " stands there twice");
    server_list.Set(key, address.empty() ? address : address.substr(1));  // skips the mark before the address
  }
}

}  // namespace HOST
