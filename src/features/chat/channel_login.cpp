/*
 * Drives the voice service's login and channel changes as a queue of steps. ProcessLogChannelQue
 * takes one step when the state is Done, TakeStep calls the service, and ChangeChannelCB receives
 * the answer and sets Done, retries or gives up with Error. AllOut has no answer and finishes at
 * once.
 */
#include "features/chat/channel_login.h"

#include "app/steps.h"
#include "base/log.h"
#include "features/chat/chat_manager.h"
#include "features/chat/login_data_manager.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/player.h"

namespace PLAYER {

std::deque<ChannelMsg> LogChannelQue;
LogChannelState LogChannelStateInfo = LogChannelState::Done;
int ChatReLogin = 0;

namespace {

void ChangeChannelCB(const Voice::Answer& answer, ChannelType step);
// The service takes plain functions that can't carry a step along, so each step gets its own
// instance of this template.
template <ChannelType step>
void AnswerTo(const Voice::Answer& answer) {
  ChangeChannelCB(answer, step);
}

struct VoiceChannel {
  DEF_CHAT::Type type;
  int number;
  ChannelType in, out;
  void (*loginCB)(const Voice::Answer&);
  void (*logoutCB)(const Voice::Answer&);
};
template <DEF_CHAT::Type type, int number, ChannelType in, ChannelType out>
constexpr VoiceChannel Channel{type, number, in, out, AnswerTo<in>, AnswerTo<out>};
constexpr VoiceChannel kVoiceChannels[] = {
    Channel<DEF_CHAT::Type::Camp, DEF_CHAT::CampChannel, ChannelType::CampIn, ChannelType::CampOut>,
    Channel<DEF_CHAT::Type::Team, DEF_CHAT::TeamChannel, ChannelType::TeamIn, ChannelType::TeamOut>,
    Channel<DEF_CHAT::Type::Family, DEF_CHAT::FamilyChannel, ChannelType::FamilyIn, ChannelType::FamilyOut>,
    Channel<DEF_CHAT::Type::Map, DEF_CHAT::MapChannel, ChannelType::MapIn, ChannelType::MapOut>};

const VoiceChannel* ChannelOfStep(ChannelType step) {
  for (auto& channel : kVoiceChannels)
    if (step == channel.in || step == channel.out) return &channel;
  return nullptr;
}
// Reads the wildcard at the moment of the call; a retry comes through here again and so uses the
// current one.
ChannelMsg StepNow(ChannelType step) {
  auto channel = ChannelOfStep(step);
  return {step, channel ? ChatManager::Inst().Channel(channel->type).WildCard : ""};
}
std::string StepName(ChannelType step) {
  // Indexed by the value of ChannelType, so the order must match that enum.
  constexpr const char* Names[] = {"AccountIn", "AllIn",   "TeamIn", "TeamOut", "FamilyIn", "FamilyOut",
                                   "CampIn",    "CampOut", "MapIn",  "MapOut",  "AllOut"};
  return Names[static_cast<int>(step)];
}

// If the service never answers, the queue mustn't grow with every map: a long one keeps only the newest of each step.
void QueueStep(ChannelType step) {
  constexpr std::size_t Crowded = 16;
  if (LogChannelQue.size() >= Crowded) std::erase_if(LogChannelQue, [&](auto& old) { return old.Type == step; });
  LogChannelQue.push_back(StepNow(step));
}

void ChangeChannelCB(const Voice::Answer& answer, ChannelType step) {
  Voice::Current().connected = answer.result == 0;
  if (answer.result == 0) {
    ChatReLogin = 0;
    // AllIn brings two answers, this one first. The state stays Processing, so no queued step
    // starts between them.
    if (step == ChannelType::AccountIn) return LogInfo("Account login Done");  // the channels answer next
    if (step == ChannelType::AllIn) AllLoginDone = true;
    LogInfo(step == ChannelType::AllIn ? "Allin CB Done" : "ChangeChannelCB Done");
    LogChannelStateInfo = LogChannelState::Done;
    return;
  }
  LogInfo("ChangeChannelCB Failed");
  LogInfo("用户登录失败，失败信息：" + answer.msg);
  // Failures one to four repeat the step at once, the fifth ends in Error. A failed AccountIn is
  // repeated as AllIn, since TakeStep has no action for AccountIn and would leave the state at
  // Processing.
  if (++ChatReLogin < MaxTryLogin)
    return UpdateLogChannelQue(StepNow(step == ChannelType::AccountIn ? ChannelType::AllIn : step));
  LogError("Chat Login Failed");
  ChatReLogin = 0;
  LogChannelStateInfo = LogChannelState::Error;
}

void TakeStep(const ChannelMsg& msg) {
  auto& voice = Voice::Current();
  if (auto channel = ChannelOfStep(msg.Type)) {
    if (msg.Type == channel->in) voice.JoinChannel(channel->number, msg.Param, channel->loginCB);
    else voice.LeaveChannel(channel->number, msg.Param, channel->logoutCB);
  } else if (msg.Type == ChannelType::AllIn) {
    LoginDataManager::CPLogin(*CurrentActorInfo(), AnswerTo<ChannelType::AccountIn>, AnswerTo<ChannelType::AllIn>);
  } else if (msg.Type == ChannelType::AllOut) {
    voice.Logout();
    LogChannelStateInfo = LogChannelState::Done;
  }
}

}  // namespace

void LogChatSystem(DEF_CHAT::Type type) {
  ChatManager::Inst().UpdateChatChannel();
  for (auto& channel : kVoiceChannels)
    if (channel.type == type) QueueStep(channel.in);
  if (type != DEF_CHAT::Type::All) return;
  // A login that still stands is ended first, so AllOut has to be queued ahead of AllIn.
  if (AllLoginDone) QueueStep(ChannelType::AllOut);
  QueueStep(ChannelType::AllIn);
}

void ProcessLogChannelQue() {
  // Both Processing and Error hold the queue, so steps may pile up here until an answer sets Done.
  if (LogChannelStateInfo != LogChannelState::Done || LogChannelQue.empty()) return;
  if (LogChannelQue.front().Type == ChannelType::AllIn && !CurrentActorInfo()) return;  // this step names the character
  const ChannelMsg step = std::move(LogChannelQue.front());
  LogChannelQue.pop_front();
  UpdateLogChannelQue(step);
}

void UpdateLogChannelQue(const ChannelMsg& msg) {
  // Set before the step is taken, because AllOut sets Done inside TakeStep and would otherwise be
  // overwritten.
  LogChannelStateInfo = LogChannelState::Processing;
  LogInfo("Process log channel que " + StepName(msg.Type) + " channel " + msg.Param);
  try {
    TakeStep(msg);
  } catch (const std::exception&) {
    LogChannelStateInfo = LogChannelState::Error;
    LogWarning("Error Process log channel que " + StepName(msg.Type));
  }
}

std::uint32_t GetChatID(int uid) {
  // Gives each server a block of 1,048,576 ids: uid 5 on server 2 becomes 2,097,157. Uids must
  // stay below the block size to remain distinct between servers.
  return static_cast<std::uint32_t>(uid) + static_cast<std::uint32_t>(ChatServerID) * 1'048'576u;
}

}  // namespace PLAYER

void ZoneFrame::VoiceChannels() { PLAYER::ProcessLogChannelQue(); }
void CharacterEnd::VoiceChannels() {
  PLAYER::LogChannelQue.clear();  // these steps lead to the leaving character's team and family
  // Bypasses the queue, so the logout doesn't wait for an answer that is still due.
  if (PLAYER::AllLoginDone) PLAYER::UpdateLogChannelQue({PLAYER::ChannelType::AllOut});
}
