#pragma once
#include <cstdint>
#include <string>

#include "base/date_time.h"
#include "base/ref.h"
#include "features/chat/chat_channels.h"

// Who has said something.
struct ChatPlayer : base::Tracked {
  bool IsMySelf = true;
  std::string NickName, HeadIcon;
  std::string Level, GameUID;  // as texts
  std::string Camp;            // "camp1", "camp2" or ""; also the sprite of the camp
  std::string FaceUrl;
  static base::Shared<ChatPlayer> Myself();
};

enum class MsgType : std::uint8_t { Image = 0, Voice = 1, Text = 2, VoiceRecognize = 12 };

enum class MsgSouce : std::int32_t {
  Unkown,
  P2P_Offline,
  P2P_Online,
  P2P_History,
  Channel_Online,
  Daily_Normal,  // what the player has got; too common for the HUD
  Daily_Show
};

// One line of the chat.
struct MsgBase : base::Tracked {
  explicit MsgBase(MsgType type) : Type(type) {}
  virtual ~MsgBase() = default;
  const MsgType Type;
  DEF_CHAT::Type ChatType{};
  MsgSouce Source = MsgSouce::Unkown;
  base::Shared<ChatPlayer> playerInfo;  // never none
  base::DateTime SendTime, RecTime;
};
struct TextMsgData : MsgBase {
  TextMsgData() : MsgBase(MsgType::Text) {}
  std::string text;  // with markup and faces
};
