#pragma once
#include <cstdint>
#include <string>

#include "base/callback.h"
#include "base/date_time.h"
#include "base/ref.h"
#include "features/chat/chat_channels.h"

// Who has said something, or is spoken to.
struct ChatPlayer : base::Tracked {
  explicit ChatPlayer(std::uint32_t chatID = 0) : YunvaId(chatID) {}
  static base::Shared<ChatPlayer> Myself();  // as the player is now

  bool IsMySelf = true;
  std::uint32_t YunvaId;  // at the voice service
  std::string NickName, HeadIcon;
  std::string Level, GameUID;  // as texts
  std::string FDegree, FDegreeForMe;
  std::string Camp;  // "camp1", "camp2" or ""; also the sprite of the camp
  std::string ChatType;
  std::string FaceUrl;

  // --- nothing in the game calls this
  void CopyInfo(const ChatPlayer& player);  // all but the chat id, the own flag and the photo
};
std::string CampTag(int camp);  // "camp1", "camp2" or ""

enum class MsgType : std::uint8_t { Image = 0, Voice = 1, Text = 2, VoiceRecognize = 12 };

enum class MsgSouce : std::int32_t {
  Unkown,  // made on this device
  P2P_Offline,
  P2P_Online,
  P2P_History,
  Channel_Online,
  Daily_Normal,  // what the player has got; too common for the HUD
  Daily_Show
};

enum class SendState { UnSend, Sending, NetError, TimeOut, Resended, Success };
using SendCallback = base::Callback<void(SendState)>;

// One line of the chat.
struct MsgBase : base::Tracked {
  virtual ~MsgBase() = default;
  std::string Id() const;  // "msg1", "msg2", …
  std::string TimeStamp() const { return SendTime.ToString("HH:mm"); }
  bool IsVoice() const { return Type == MsgType::Voice || Type == MsgType::VoiceRecognize; }

  const MsgType Type;
  DEF_CHAT::Type ChatType{};
  MsgSouce Source = MsgSouce::Unkown;
  base::Shared<ChatPlayer> playerInfo;  // never null
  base::Shared<ChatPlayer> chatOp;      // whom the player has written to in private
  base::DateTime SendTime, RecTime;
  bool isLeft = true;            // somebody else's
  bool FamilyPartyFlag = false;  // invites to the family's party
  SendCallback sendCallback;     // of the row that shows it
  int DisplayIndex = -1;         // its place among the rows; -1: the last
  bool ShouldRestView = true;    // the view that shows it goes to the newest line

  // Of the voice service.
  std::uint32_t ServerMsgIndex = 0, CloudMsgId = 0;
  std::string CloudMsgSouce, WildCard;
  bool UnReadFlag = false, hasConfirmed = false;

 protected:
  explicit MsgBase(MsgType type);

 private:
  std::uint64_t mId;
};

struct TextMsgData : MsgBase {
  TextMsgData() : MsgBase(MsgType::Text) {}
  std::string text;  // with markup and faces
};

struct AudioState {
  bool downloadStart = false;  // it is being fetched
  bool isPlaying = false;
  bool isStopped = false;  // it was stopped before its end
};
enum class LoadSate { UnLoaded, Downloading, Downloaded };

struct VoiceMsgData : MsgBase {
  VoiceMsgData() : MsgBase(MsgType::Voice) {}
  std::string voiceUrl;                 // a file of this device, or an address
  std::uint32_t voiceDurationTime = 0;  // seconds
  bool isLocalAudio = false;
  bool waitForStop = false;
  bool hasPlayed = false;
  LoadSate downloadState = LoadSate::UnLoaded;
  base::Callback<void(AudioState)> autoCallBack;  // of the row that shows it

 protected:
  explicit VoiceMsgData(MsgType type) : MsgBase(type) {}
};

// Speech with its words.
struct VRMsgData : VoiceMsgData {
  VRMsgData() : VoiceMsgData(MsgType::VoiceRecognize) {}
  std::string recognizeText;
};

struct PicMsgData : MsgBase {
  PicMsgData() : MsgBase(MsgType::Image) {}
  std::string imageUrl, thumbnailUrl;
  bool isLocalPic = false;
};

// A text that is said now. It is the player's own when its sender is.
//   TabChannelDataManager::QueueNotify(MakeTextMsg(DEF_CHAT::Type::Team, ChatPlayer::Myself(), text), true);
base::Shared<MsgBase> MakeTextMsg(DEF_CHAT::Type channel, base::Shared<ChatPlayer> sender, std::string text,
                                  MsgSouce source = MsgSouce::Unkown);
base::Shared<VoiceMsgData> MakeVoiceMsg(bool withWords, std::string voiceUrl, std::uint32_t seconds);

base::Shared<VoiceMsgData> AsVoice(const base::Shared<MsgBase>& msg);  // null for other kinds
const std::string& WordsOf(const MsgBase& msg);                        // its text, or what was recognised; else ""
