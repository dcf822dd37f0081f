/*
 * Keeps one private talk in order while missed, older and live lines arrive. A request notes what
 * is wanted and empties the page; QueueLimitNotify then gathers the lines until the page is full,
 * and files it as missed or as history depending on mWaitForOffline. During that wait, live lines
 * stay in onlineCache and follow once the missed ones are filed. All of them pass through
 * QueueNotify into the history and the unread queue.
 */
#include "features/chat/p2p_session.h"

#include "base/format.h"

std::string CloundNotify::ToString() const {
  return Format("[CloundNotify: beginId={0}, endid={1}, unread={2}]", beginId, endid, unread);
}

void P2PSession::QueueOnline(Shared<MsgBase> msg) {
  msg->Source = MsgSouce::P2P_Online;
  if (mWaitForOffline) onlineCache.Add(msg);
  else QueueNotify(msg, true);
}

void P2PSession::QueueNotify(Shared<MsgBase> notify, bool addLast) {
  chatHistory.File(notify, addLast);
  notify->UnReadFlag = true;
  notifyQueue.Add(notify);
}

MsgList P2PSession::NotifyList() {
  MsgList lines = notifyQueue.TakeAll();
  for (auto& msg : lines) msg->UnReadFlag = false;
  return lines;
}

void P2PSession::RequestOfflineMsg(bool insertBefore, Callback<void(bool)> confirmed) {
  onOfflineConfirmed = std::move(confirmed);
  // Taking the notice out means a second call finds none and answers false at once.
  const CloundNotify notice = std::exchange(OfflineNotify, std::nullopt).value_or(CloundNotify{});
  if (notice.endid == 0 || notice.unread == 0) return onOfflineConfirmed(false);
  if (insertBefore && endIndex == Unset) endIndex = notice.beginId >= 2 ? std::int64_t{notice.beginId} : NothingOlder;
  offlineInsertBefore = insertBefore;
  mWaitForOffline = true;
  GetCloundMsg(P2P_SOURSE, PlayerInfo->YunvaId, notice.endid, static_cast<int>(notice.unread));
}

void P2PSession::RequestCloundMsg(int refreshCount, bool skipIfEndIdZero) {
  if (endIndex == Unset && skipIfEndIdZero) endIndex = NothingOlder;
  // Asks once per position: after a request from 20, further calls return until a filed page moves
  // endIndex. lastEndIndex starts at the lowest possible value, so it cannot block the first
  // request.
  if (endIndex == NothingOlder || endIndex == lastEndIndex) return;
  GetCloundMsg(P2P_SOURSE, PlayerInfo->YunvaId, static_cast<std::uint32_t>(endIndex), refreshCount);
  lastEndIndex = endIndex;
}

// Lines left from an unfinished page would otherwise count towards the total of the next one.
void P2PSession::GetCloundMsg(std::string_view, std::uint32_t, std::uint32_t, int) { cacheList.clear(); }

void P2PSession::QueueLimitNotify(Shared<MsgBase> notify, std::uint32_t total) {
  cacheList.push_back(std::move(notify));
  if (cacheList.size() < total) return;
  MsgList page = std::exchange(cacheList, {});
  // Lines may arrive in any order; FileHistoryPage relies on the lowest index being first. The
  // page is never empty here, as a line was just added.
  std::ranges::stable_sort(page, {}, [](auto& msg) { return msg->ServerMsgIndex; });
  if (mWaitForOffline) FileOfflinePage(std::move(page));
  else FileHistoryPage(std::move(page));
}

void P2PSession::FileOfflinePage(MsgList page) {
  if (offlineInsertBefore) std::ranges::reverse(page);
  for (auto& msg : page) {
    msg->Source = MsgSouce::P2P_Offline;
    SingleConfirm(*msg);
    QueueNotify(msg, !offlineInsertBefore);
  }
  // The wait is still on during this callback, so a live line that arrives from inside it is held
  // too and comes after the missed ones.
  onOfflineConfirmed(true);
  mWaitForOffline = false;
  MultiConfirm();
}

void P2PSession::FileHistoryPage(MsgList page) {
  const std::int64_t oldest = page[0]->ServerMsgIndex;
  // An oldest index of 21 makes 20 the next position to ask from; index 1 is the start of the
  // talk.
  endIndex = oldest == 1 ? NothingOlder : oldest - 1;
  std::ranges::reverse(page);
  for (auto& msg : page) {
    msg->Source = MsgSouce::P2P_History;
    QueueNotify(msg, false);
  }
}

void P2PSession::MultiConfirm() {
  for (auto& msg : onlineCache.TakeAll()) {
    QueueNotify(msg, true);
    SingleConfirm(*msg);
  }
}
