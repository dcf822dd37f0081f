#pragma once
#include <string>

#include "base/callback.h"
#include "base/date_time.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "features/chat/auto_play_queue.h"
#include "features/chat/msg_queue.h"

namespace engine {
class Object;
}
class InputModule;

struct ChannelInfo {
  explicit ChannelInfo(DEF_CHAT::Type type) : Type(type) {}
  int MaxShowCnt() const;  // of lines that wait, and of rows
  MsgList NotifyList() { return Unread.TakeAll(); }

  const DEF_CHAT::Type Type;
  MsgQueue Unread;  // until its view is shown
  bool AutoPlayVoice = false;
  AutoPlayQueue AutoPlayQ;
  int ChannelID = 0;
  std::string WildCard;      // its address at the voice service
  base::DateTime mLastSend;  // of the player
  std::string Broadcast;     // was requested, and hasn't gone out yet
};

// Somebody the player talks to in private.
class PersonChat : public base::Tracked {
 public:
  MsgList NotifyList() { return Unread.TakeAll(); }

  int Uid = 0;
  std::string Name;
  int Level = 0;
  base::DateTime TimeStamp;  // of the last line
  std::string Hud, FaceUrl;  // the picture of the job, and the photo
  bool IsFocus = false;      // the chosen one
  bool IsKnown = false;      // a friend
  bool IsOnline = false;
  int EventNum = 0;  // lines that the player hasn't read yet
  MsgQueue Unread;
  base::Ref<engine::Object> ChatTable;  // of its rows, once it was chosen
  std::string Draft;                    // what the player has begun to write to it, while another one is chosen
};

// The channels and the private partners. It outlives the screens, and knows only their input bars.
class ChatManager : public base::Tracked {
 public:
  static ChatManager& Inst();

  // --- channels
  std::deque<ChannelInfo>& Dic() { return mDic; }
  ChannelInfo& Channel(DEF_CHAT::Type type);           // throws for what is no channel
  DEF_CHAT::Type CurType() const { return mCurType; }  // the channel that the window shows; 0 until a tab is chosen
  void SetCurType(DEF_CHAT::Type type);
  ChannelInfo& CurChannel() { return Channel(mCurType); }
  bool IsAutoPlay() { return DEF_CHAT::IsChannel(mCurType) && CurChannel().AutoPlayVoice; }
  static std::string GetTitle(DEF_CHAT::Type type);        // in the window
  static std::string GetTitle_Front(DEF_CHAT::Type type);  // on the strip
  void SendMessage(base::Shared<MsgBase> msg);             // to the family; it doesn't show here by itself
  static void HideEmoticon();
  base::Ref<InputModule> Input, PersonInput;  // of the window, and of private talks
  void ClearLines();                          // all that wait to be shown, heard or sent again

  // --- their addresses at the voice service
  static std::string GetWildCard(DEF_CHAT::Type channelType, int serverID);
  void UpdateChatChannel();
  std::vector<std::string> GetWildCardArray();
  // The player has another team, family or camp.
  static void UpdateTeamChannel();
  static void UpdateFamilyChannel();
  static void UpdateCampChannel();

  // --- private partners
  base::OrderedMap<int, base::Shared<PersonChat>> ChatterList;  // by uid
  base::Shared<PersonChat> CurPerson;                           // the chosen one, or null
  base::Shared<ChatPlayer> CurrentTarget;                       // the same as somebody to write to
  AutoPlayQueue PersonAutoPlayQ;
  base::Signal<> ChattersChanged;
  base::Shared<PersonChat> FindChatter(int uid);      // or null
  void AddChatter(const MsgBase& msg);                // its sender, or what is new about that one
  void UpdateChatter(base::Shared<PersonChat> chat);  // adds one, or brings one up to date
  void UpdateChatter(int uid, int level, bool onLine);
  void SetKnown(int uid, bool isFriend);
  void ChangeChatter(int uid);  // chooses one
  void ChangeTarget(const PersonChat& person);
  void ClearChatters();
  base::List<base::Shared<PersonChat>> NewestFirst() const;
  base::Shared<PersonChat> GetNewestChatter() const;  // or null
  int UnreadPrivate() const;

  // --- nothing in the game calls these
  base::List<base::Shared<PersonChat>> GetRecentChatter() const;  // newest first, as many as are saved
  base::List<int> GetChatterList() const;                         // uids

 private:
  ChatManager();
  std::deque<ChannelInfo> mDic;
  DEF_CHAT::Type mCurType{};
};

// What blocked players write is dropped when it comes. A block lasts from run to run.
namespace BlockList {
bool Has(int uid);
void Add(int uid);
}  // namespace BlockList
