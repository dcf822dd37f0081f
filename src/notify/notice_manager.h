#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "base/list.h"

// A text that the game puts before every player: running across the screen, or in a box for a while.
struct NoticeInfo {
  enum class PosType { Above = 1, Below };
  int type = 0;  // a NoticeType: a row of the table "Announce"
  PosType pos = PosType::Above;
  std::string text;  // %M01 and %M02 stand for the signs of the camps, %M00 for none
  float speed = -1, duration = -1;
};

// A row of the table "Announcement", which the login screen shows.
struct AnnounceInfo {
  int id = 0, order = 0;
  std::string content;
  bool show = false;
  std::string channel;  // "all", or the one that shows it
};

struct PKS_ZC_ANNOUNCEMENT;

class NoticeManager {
 public:
  static NoticeManager& Inst();
  base::List<AnnounceInfo> mAnnounceList, AnnounceList;  // all, and those for this channel
  void InitAnnounceList();
  std::deque<NoticeInfo> AboveQue, BelowQue;  // waiting for Panel_NoticeAbove and Panel_NoticeBelow
  void AddMsg(const PKS_ZC_ANNOUNCEMENT& m);
  bool GetContentMsg(NoticeInfo& info, const base::List<std::string>& params);  // false: it is not to be shown
  void AddSystemMsg(std::string_view text);                                     // a line in the chat
  void AddFamilyMsg(std::string_view text);  // a line in the family's chat, on this device alone
  void ShowDailyNotice(std::string_view key, std::string_view param);  // a line in the chat: what the player has got

  // --- nothing in the game calls this
  bool HasAnnounce(int type) const;  // one of that type waits
};
