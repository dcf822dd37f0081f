#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "base/callback.h"

namespace engine {

// The service that carries speech between players. A phone build uses a class of its own. This one returns 0, success,
// from every call, and never runs a callback or raises an event.
class Voice {
 public:
  virtual ~Voice() = default;
  static Voice& Current();
  static void Use(Voice* voice);  // null: the silent one again

  struct Answer {
    int result = 0;  // 0: success
    std::string msg;
  };
  struct Account : Answer {
    int userId = 0;
    std::string nickName, iconUrl, thirdUserId, thirdUseName;
  };
  using OnAnswer = base::Callback<void(const Answer&)>;
  using OnAccount = base::Callback<void(const Account&)>;

  // --- the account and its channels; a wildcard is the address of a channel
  virtual int Initialise(const std::string& /*application*/, const std::string& /*folder*/, bool /*overseas*/) {
    return 0;
  }
  virtual int AccountLogin(int /*user*/, const std::string& /*password*/, const std::string& /*wildcard*/, OnAccount) {
    return 0;
  }
  struct Ticket {
    std::string ticket, server;
    std::vector<std::string> wildcards;
    int readStatus = 1;
  };
  virtual int TicketLogin(const Ticket&, OnAccount, OnAnswer /*inChannels*/) { return 0; }
  virtual int Logout() { return 0; }
  virtual int JoinChannel(int /*channel*/, const std::string& /*wildcard*/, OnAnswer) { return 0; }
  virtual int LeaveChannel(int /*channel*/, const std::string& /*wildcard*/, OnAnswer) { return 0; }
  bool connected = false;  // as of the last login

  // --- recording and playing
  using OnRecorded = base::Callback<void(std::uint32_t milliseconds, const std::string& file)>;
  using OnRecognised = base::Callback<void(const Answer&, const std::string& text)>;
  virtual int ReportVolume(bool /*whileRecording*/) { return 0; }
  virtual int StartRecording(const std::string& /*file*/) { return 0; }
  virtual int StopRecording(OnRecorded) { return 0; }
  virtual int Recognise(const std::string& /*file*/, const std::string& /*tag*/, OnRecognised) { return 0; }
  // Plays a file of this device, or the one at an address. Unless it returns 0, nothing begins and no end is reported.
  virtual int Play(const std::string& /*file*/, const std::string& /*address*/, const std::string& /*tag*/,
                   base::Callback<void(int result)> /*ended*/) {
    return 0;
  }
  virtual int StopPlaying() { return 0; }

  // --- sending; `ext` reaches the others unchanged
  struct Speech {
    std::string file;
    std::uint32_t seconds = 0;
    std::string text, ext, flag;
  };
  virtual int SendToChannel(const std::string& /*wildcard*/, const Speech&, OnAnswer) { return 0; }
  virtual int SendToUser(std::uint32_t /*user*/, const Speech&, OnAnswer) { return 0; }

  // --- events, on the main thread
  struct Message {
    std::uint32_t userId = 0;
    std::string name;
    int type = 0;      // 0 a picture, 1 speech, 2 a text
    std::string body;  // the text, or the address of the rest
    std::uint32_t seconds = 0;
    std::string attach, thumbnail, ext;  // attach: the words of the speech
    std::string wildCard;                // in a channel
    std::uint32_t index = 0;             // in a history
    std::uint32_t sendTime = 0;          // in private: seconds since 1970
    std::uint32_t cloudId = 0;
    std::string cloudSource;
  };
  struct Events {
    base::Signal<const Message&> channelMessage, privateMessage;
    base::Signal<> reconnected;
    base::Signal<int, const std::string&> playProgress;  // percent fetched, and the tag of Play
  };
  static Events& On();
};

}  // namespace engine
