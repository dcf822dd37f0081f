#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "base/callback.h"
#include "base/ordered_map.h"
#include "base/ref.h"

struct ServerGroup;

// A game server that the player can choose.
struct ServerItem : base::Tracked {
  enum class State { Lock, Normal, Crowed, Busy };
  base::Ref<ServerGroup> Group;  // the tab that it stands in
  State StateInfo = State::Lock;
  int ID = 0;
  int RealID = 0;  // on the web services
  std::string Name;
  std::string HKName, HKAddress;  // as the channel calls it, once it was chosen there
  bool Hide = true;
  std::string OpenTime;
  bool Recommand = false;
  std::string IP;    // a numeric address
  std::string Note;  // shown while the servers are closed
  int ChatServerID = 0, PayServerID = 0;
};

// A tab of the list: ten servers, or those that were used recently.
struct ServerGroup : base::Tracked {
  static constexpr int Recent = 9999;
  int ID = 0;
  std::string Name;
  base::OrderedMap<std::string, base::Shared<ServerItem>> Items;  // by name
};

// All servers, and the one that the player has chosen.
class ServerManager {
 public:
  static ServerManager& Instance();
  static std::string ClosedNote();  // what players read while no server is open

  base::OrderedMap<int, base::Shared<ServerItem>> Items;            // by id
  base::Shared<ServerItem> CurServer;                               // the chosen one, or null
  base::Shared<ServerItem> LastLogin;                               // the one of the last visit, or null
  std::deque<int> RecentList;                                       // ids; the last one was used last
  bool IsOpen = false;                                              // for everybody; told by the barrack
  int RecommandId = -1;                                             // -1: not chosen yet
  base::OrderedMap<std::string, base::Shared<ServerGroup>> Groups;  // by name

  void UpdateServerList();  // completes the servers that the updater has found, and puts them into tabs
  void UpdateItem(base::Shared<ServerItem> item, const std::string& groupName, int groupID);
  void AddGroup(const std::string& name, int id);

  void AddRecent(int id);
  void MoveToEnd(int target);
  static std::deque<int> ReverseQue(std::deque<int> que);
  void InitRecentList();  // the tab of recent servers

  base::Shared<ServerItem> GetRecommand();                   // or null; once drawn it stays the same
  base::Shared<ServerItem> GetHKServer(int serverId) const;  // from the tabs, or null

  base::Callback<void()> OnReflush, OnReflushLogin;  // each runs once, when the barrack has sent its list
  void OnRecServerList();

  // --- nothing in the game calls this
  void InitServerList();  // as UpdateServerList, from the table "ServerList"

 private:
  static std::string GroupName(int group);
};
