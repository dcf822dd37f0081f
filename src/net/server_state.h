#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

// A game server as the state server describes it.
struct ServerInfo {
  enum ServerStyle { Normal, Recommended, NewServer };
  enum ServerState { Stopped = -1, Youliang, Fanmang, Yongji };  // from least to most loaded
  std::string ID, Name, IP;
  int No = 0, Port = 0, State = 0, Recommend = 0, NewService = 0;
};

// By name, in the order in which the names came first.
using ServerList = std::vector<ServerInfo>;

// Asks the state server which game servers there are. One query is one short exchange on a thread of its own; the list
// changes as a whole, so any thread may read it.
class ServerStateManager {
 public:
  std::function<void(bool result)> onServerListOK;  // the outcome of a query, reported on its thread
  std::atomic<bool> dataIsReady = false;

  // --- nothing in the game calls these
  // Throws when the address makes no sense, and does nothing while a query runs.
  void Ask(const std::string& address, int port);
  std::shared_ptr<const ServerList> Servers() const;
  static ServerStateManager& GetInstance();
  void RequestServerState();   // asks the configured server
  bool ReadLocalServerList();  // from the updater's configuration; false, and no servers, when there is none
  void SaveLocalServerList() const;
  ServerInfo GetServerByIP(std::string_view address) const;  // an empty one when there is none

 private:
  void Query(const std::string& address, int port);
  void SetServers(ServerList servers);

  mutable std::mutex m_lock;
  std::shared_ptr<const ServerList> m_servers = std::make_shared<ServerList>();
  std::atomic<bool> m_running = false;
};

// --- nothing in the game calls this
// The servers in a complete reply; throws std::exception when it is damaged. Texts that describe no server are left
// out.
ServerList ParseServerStates(std::string_view reply);
