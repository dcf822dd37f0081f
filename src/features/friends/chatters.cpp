/*
 * Remembers friendship points by uid, with a queue of the same ids so that the oldest entry makes
 * way once the list is full.
 */
#include "features/friends/chatters.h"

#include "features/chat/chat_manager.h"

namespace PLAYER {

OrderedMap<int, ChatInfo> ChatterList;
static std::deque<int> mChatterQueue;  // the oldest first
static constexpr std::size_t MaxQueueCnt = 30;

void UpdateChatter(int id, int points, int pointsToMe) {
  // A known uid is overwritten in place and not queued again, so its age stays.
  if (auto chat = ChatterList.Find(id)) *chat = {id, points, pointsToMe};
  else AddChatter({id, points, pointsToMe});
  ChatManager::Inst().SetKnown(id, true);
}

void AddChatter(const ChatInfo& chat) {
  if (mChatterQueue.size() > MaxQueueCnt) {
    ChatterList.Remove(mChatterQueue.front());
    mChatterQueue.pop_front();
  }
  mChatterQueue.push_back(chat.Id);
  ChatterList.Set(chat.Id, chat);
}

void InitChatterList() {
  mChatterQueue.clear();
  ChatterList.Clear();
}

}  // namespace PLAYER
