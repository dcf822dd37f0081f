/*
 * Holds chat lines in two ways: a queue that a view empties in one go, and a bounded history.
 */
#include "features/chat/msg_queue.h"

#include "config/data_list_manager.h"

void MsgQueue::MakeRoom(int cap) {
  // Drops one line at most. With a cap of 50, a queue of 51 goes to 50, and Add brings it back to
  // 51.
  if (Count() > std::max(0, cap)) m_lines.pop_front();
}
void MsgQueue::Add(Shared<MsgBase> msg, int cap) {
  MakeRoom(cap);
  Add(std::move(msg));
}
MsgList MsgQueue::TakeAll() {
  MsgList all(m_lines.begin(), m_lines.end());
  m_lines.clear();
  return all;
}

int ChatRecord::SaveToHistory(Shared<MsgBase> msg, bool reSort, bool addLast) {
  if (History.size() >= Kept) History.pop_front();
  if (!addLast) {
    History.push_front(std::move(msg));
    return 0;
  }
  // Walks back past later lines: sent at 4 among 1, 3 and 5, it lands at place 2. Equal times keep
  // their order of arrival.
  std::size_t place = History.size();
  while (reSort && place > 0 && msg->SendTime < History[place - 1]->SendTime) --place;
  History.insert(History.begin() + static_cast<std::ptrdiff_t>(place), std::move(msg));
  return reSort ? static_cast<int>(place) : -1;
}
void ChatRecord::File(const Shared<MsgBase>& msg, bool addLast) {
  msg->ShouldRestView = addLast;
  msg->DisplayIndex = SaveToHistory(msg, false, addLast);
}

int ChatShowCnt(std::string_view row) {
  return std::max(0, DataListManager::inst.GetData("ChatConfig", row).GetInt("showCnt"));
}
