#include "features/chat/msg_view.h"

#include "app/game_manager.h"
#include "engine/core/describe.h"
#include "engine/platform/voice.h"
#include "features/chat/channel_rules.h"
#include "features/chat/chat_manager.h"
#include "features/chat/input_module.h"
#include "features/chat/msg_table.h"
#include "features/chat/panel_chat.h"
#include "features/chat/resend_manager.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/voice_item.h"
#include "ui/ui.h"

COMPONENT(MsgView)

void MsgView::Init(DEF_CHAT::Type type) {
  mChannelInfo = &ChatManager::Inst().Channel(type);
  mTable = Child<MsgTable>("Channel/Table");
  m_empty = Child("empty");
}

void MsgView::Frame() {
  ChannelInfo& channel = *mChannelInfo;
  if (channel.Unread.Count() > 0) {
    for (auto& msg : channel.NotifyList()) {
      if (auto speech = AsVoice(msg)) channel.AutoPlayQ.QueueToAutoPlay(speech);
      mTable->ShowMsg(msg, channel.MaxShowCnt());
    }
  }
  m_empty->SetActive(mTable->object->ChildCount() == 0);
  if (channel.AutoPlayVoice && !isRecording) channel.AutoPlayQ.CheckAutoPlay(false);
}

// --- what the player says

void MsgView::TakeInput(InputModule& input) {
  const Callback<void(std::string)> sendDirect = Bind(&input, [&input, view = Ref<MsgView>(this)](std::string text) {
    if (view) view->OnSendMsg(input.TakeLine(std::move(text)));  // here, whichever channel is shown by then
  });
  input.ActionSendOnClick = Bind(this, &MsgView::OnSendMsg);
  input.onRecording = Bind(this, &MsgView::OnRecording);
  input.onVoiceCheck = Bind(this, [this] { return ChannelRules::VoiceCheck(*mChannelInfo); });
  input.onSendDelta = Bind(this, [this] { return ChannelRules::DeltaCheck(*mChannelInfo); });
  input.onTextCheck = Bind(this, [this, sendDirect](const std::string& text) {
    return ChannelRules::TextCheck(*mChannelInfo, text, sendDirect);
  });
}

void MsgView::OnRecording(bool records) {
  isRecording = records;
  AutoPlayQueue& queue = mChannelInfo->AutoPlayQ;
  if (records && mChannelInfo->AutoPlayVoice && !queue.Pause()) queue.StopAutoPlay(false);
}

void MsgView::OnSendMsg(Shared<MsgBase> msg) {
  if (!ChannelRules::CanTravel(msg->Type == MsgType::Text)) return;
  msg->SendTime = msg->RecTime = DateTime::Now();
  msg->ChatType = mChannelInfo->Type;
  auto& all = ChatManager::Inst().Channel(DEF_CHAT::Type::All);
  all.Unread.Add(msg, all.MaxShowCnt());
  auto item = mTable->ShowMsg(msg, mChannelInfo->MaxShowCnt());
  if (msg->Type == MsgType::VoiceRecognize) SendWithItsWords(msg, dynamic_cast<VoiceItem*>(item.Get()));
  else SendMessage(msg);
}

void MsgView::SendMessage(Shared<MsgBase> msg) {
  if (auto strip = UI::GetPanelExist<Panel_Chat>()) strip->sendMsgList.push_back(msg);
  TabChannelDataManager::SendChannelMessage(msg, true, ResendManager::TellingRowOf(msg), *mChannelInfo);
}

// It goes when its words have been recognised, or without them after a minute.
void MsgView::SendWithItsWords(Shared<MsgBase> speech, Ref<VoiceItem> item) {
  constexpr float max_time_out = 60;
  const TaskHandle wait =
      GameManager::Host().Start(MonoTimer::TimeOut(max_time_out, Bind(this, [this, speech] { SendMessage(speech); })));
  auto recognised = Bind(this, [=, this](const Voice::Answer& answer, const std::string& text) {
    if (wait->ended) return;
    GameManager::Host().Stop(wait);
    const bool isCode = answer.msg.find("code=") != std::string::npos;
    const std::string failure = isCode ? "语音无法识别" : answer.msg;
    dynamic_cast<VRMsgData&>(*speech).recognizeText = answer.result == 0 ? text : failure;
    if (item) {
      item->ShowWords();
      mTable->Remeasure(*item);
    }
    SendMessage(speech);
  });
  Voice::Current().Recognise(AsVoice(speech)->voiceUrl, std::to_string(DateTime::Now().FileTicks()), recognised);
}
