#pragma once
#include <deque>

#include "base/list.h"
#include "features/chat/chat_message.h"

using MsgList = base::List<base::Shared<MsgBase>>;

// Lines that wait for a view.
class MsgQueue {
 public:
  void MakeRoom(int cap);  // drops the oldest line when there are more than that
  void Add(base::Shared<MsgBase> msg) { m_lines.push_back(std::move(msg)); }
  void Add(base::Shared<MsgBase> msg, int cap);  // makes room first: may exceed `cap` by one
  MsgList TakeAll();                             // the oldest first
  int Count() const { return static_cast<int>(m_lines.size()); }

 private:
  std::deque<base::Shared<MsgBase>> m_lines;
};

// What has passed through a store, as far back as Kept lines. It is never saved.
class ChatRecord {
 public:
  static constexpr std::size_t Kept = 1000;
  std::deque<base::Shared<MsgBase>> History;
  // Answers the place of the line, or -1 when it was only put last. reSort: by the time it was sent.
  int SaveToHistory(base::Shared<MsgBase> msg, bool reSort, bool addLast);
  void File(const base::Shared<MsgBase>& msg, bool addLast);  // saves one that has come, and sets where it shows
};

int ChatShowCnt(std::string_view row);  // a count of the table "ChatConfig"; 0 when it is missing
