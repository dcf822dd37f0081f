#pragma once
#include <limits>
#include <optional>

#include "features/chat/msg_queue.h"

// Lines that the voice service has kept while the player was away.
struct CloundNotify {
  std::uint32_t beginId = 0, endid = 0, unread = 0;

  // --- nothing in the game calls this
  std::string ToString() const;
};

// One private talk that is kept by the voice service: its missed and older lines come page by page. The screens don't
// use it; their lines go through tabP2PDataManager.
class P2PSession {
 public:
  explicit P2PSession(std::uint32_t partner) : PlayerInfo(base::Make<ChatPlayer>(partner)) {}
  const base::Shared<ChatPlayer> PlayerInfo;
  bool HasOnlineNotifyFirst = false, HasRequestFirst = false;  // for its owner

  std::optional<CloundNotify> OfflineNotify;
  static constexpr const char* P2P_SOURSE = "P2P";

  // --- nothing in the game calls these
  void SaveToHistory(base::Shared<MsgBase> msg) { chatHistory.SaveToHistory(std::move(msg), false, true); }
  void QueueNotify(base::Shared<MsgBase> notify, bool addLast);
  int UnReadCount() const { return notifyQueue.Count(); }
  MsgList NotifyList();
  static void SingleConfirm(MsgBase& msg) { msg.hasConfirmed = true; }
  void MultiConfirm();  // lets those through that were held back
  void GetCloundMsg(std::string_view source, std::uint32_t partner, std::uint32_t endId,
                    int limit);  // begins one; it sends nothing
  const std::deque<base::Shared<MsgBase>>& GetHistory() const { return chatHistory.History; }
  void QueueOnline(base::Shared<MsgBase> msg);  // held back while the missed ones are fetched
  void OnCloundMsgNotif(const CloundNotify& notice) { OfflineNotify = notice; }
  void RequestOfflineMsg(bool insertBefore, base::Callback<void(bool hasCome)> confirmed);
  void RequestCloundMsg(int refreshCount, bool skipIfEndIdZero);             // the next older page, if there is one
  void QueueLimitNotify(base::Shared<MsgBase> notify, std::uint32_t total);  // one line of a page

 private:
  void FileOfflinePage(MsgList page);
  void FileHistoryPage(MsgList page);

  ChatRecord chatHistory;
  static constexpr std::int64_t Unset = 0, NothingOlder = -1;
  MsgQueue notifyQueue, onlineCache;
  MsgList cacheList;  // the page so far
  std::int64_t endIndex = Unset, lastEndIndex = std::numeric_limits<std::int64_t>::min();
  base::Callback<void(bool)> onOfflineConfirmed;
  bool offlineInsertBefore = true, mWaitForOffline = false;
};
