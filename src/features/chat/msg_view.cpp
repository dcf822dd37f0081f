/*
 * Connects one channel with its table of rows, the shared input box and the queue of speech that
 * plays by itself. Frame moves unread messages from the channel into rows and, for speech, into
 * the play queue. What the player says comes back through the callbacks set in TakeInput:
 * DoSendMsg stamps it and shows it, then sends it at once or, for speech, after recognition. Init
 * has to run first, since nearly everything here reads mChannelInfo.
 */
#include "features/chat/msg_view.h"

#include "app/game_manager.h"
#include "app/refresh_timer.h"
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
  mIsAutoPlay = mChannelInfo->AutoPlayVoice;
}

void MsgView::Frame() {
  if (mChannelInfo->Unread.Count() > 0) {
    for (auto& msg : mChannelInfo->NotifyList()) {
      QueueToAutoPlay(msg);
      ShowMsg(msg);
    }
  }
  // Text handed back by the channel returns to the input box, so the player need not type it
  // again.
  if (const std::string unsaid = ChannelRules::TakeUnsaid(*mChannelInfo); !unsaid.empty())
    ChatManager::Inst().Input->GiveBack(unsaid);
  m_empty->SetActive(mTable->object->ChildCount() == 0);
  if (mIsAutoPlay && !isRecording) AutoPlayQ().CheckAutoPlay(false);
}

Ptr<MsgItem> MsgView::ShowMsg(const Shared<MsgBase>& info) { return mTable->ShowMsg(info, mChannelInfo->MaxShowCnt()); }
void MsgView::clearList() { mTable->Clear(); }
std::vector<Ptr<Object>> MsgView::GetChildList(const Object& parent) {
  return {parent.Children().begin(), parent.Children().end()};
}

// --- what the player says

void MsgView::TakeInput(InputModule& input) {
  // Each assignment replaces the callback of the view that held the box before, so the last view
  // to call this gets the input.
  input.ActionSendOnClick = Bind(this, &MsgView::DoSendMsg);
  input.onBtnVoiceStateChanged = Bind(this, &MsgView::onBtnVoiceStateChange);
  input.onVoiceCheck = Bind(this, &MsgView::OnVoiceEnable);
  input.onTextCheck = Bind(this, &MsgView::OnTextEnable);
  input.onSendDelta = Bind(this, &MsgView::OnSendDelta);
}

bool MsgView::OnVoiceEnable() { return ChannelRules::VoiceCheck(*mChannelInfo); }
bool MsgView::OnSendDelta() { return ChannelRules::DeltaCheck(*mChannelInfo); }
bool MsgView::OnTextEnable(const std::string& str) { return ChannelRules::TextCheck(*mChannelInfo, str); }

void MsgView::DoSendMsg(Shared<MsgBase> msg) {
  // Checked before anything is stamped, queued or shown, so a refused message leaves no trace
  // here.
  if (!ChannelRules::CanTravel(msg->Type == MsgType::Text)) return;
  msg->SendTime = msg->RecTime = RefreshTimer::GetSyncTime();
  msg->ChatType = mChannelInfo->Type;
  auto& all = ChatManager::Inst().Channel(DEF_CHAT::Type::All);
  // The message also waits as unread in the All channel, where a view of that channel finds it in
  // its own Frame.
  all.Unread.Add(msg, all.MaxShowCnt());
  auto item = ShowMsg(msg);
  // The second cast gives null when ShowMsg made no row or one of another kind; SendWithItsWords
  // accepts that.
  if (auto speech = dynamic_cast<VRMsgData*>(msg.Get()))
    SendWithItsWords(Shared<VRMsgData>(speech), dynamic_cast<VoiceItem*>(item.Get()));
  else SendMessage(msg);
}

void MsgView::SendMessage(Shared<MsgBase> msg) {
  // The strip takes this list in its next update and shows the line there as well.
  if (auto strip = UI::GetPanelExist<Panel_Chat>()) strip->sendMsgList.push_back(msg);
  TabChannelDataManager::SendChannelMessage(msg, true, ResendManager::TellingRowOf(msg), *mChannelInfo);
}

// Speech is sent once: with its recognised words, or without them after a minute, even if the tab was left.
void MsgView::SendWithItsWords(Shared<VRMsgData> speech, Ref<VoiceItem> item) {
  constexpr float max_time_out = 60;
  const auto timer = Make<MonoTimer>();
  // Runs on whichever comes first, the answer or the timeout, and stops the timer so that an early
  // answer does not leave it waiting.
  const Callback<void()> send = Bind(this, [=, this, hasGone = false]() mutable {
    if (std::exchange(hasGone, true)) return;
    timer->StopTimer();
    // Without a row there is nothing to redraw, but the speech is still sent. With one, the words
    // must be in place before Remeasure reads the new height.
    if (item) {
      item->ShowWords();
      mTable->Remeasure(*item);
    }
    SendMessage(Shared<MsgBase>(speech.Get()));
  });
  // Started before the request, so an answer that comes back at once finds a timer to stop.
  GameManager::Host().Start(timer->TimeOut(max_time_out, send));
  startTextRecognize(speech, send);
}

void MsgView::startTextRecognize(Shared<VRMsgData> data, Callback<void()> callback) {
  auto recognised = Bind(this, [=](const Voice::Answer& answer, const std::string& text) {
    // A message such as "error code=5" is replaced by the fixed wording; other failures keep their
    // own text. Either way the text lands in recognizeText and the callback runs, so a failed
    // recognition does not hold the speech back.
    const bool isCode = answer.msg.find("code=") != std::string::npos;
    const std::string failure = isCode ? "语音无法识别" : answer.msg;
    data->recognizeText = answer.result == 0 ? text : failure;
    callback();
  });
  Voice::Current().Recognise(data->voiceUrl, std::to_string(DateTime::Now().FileTicks()), recognised);
}

// --- speech that plays automatically

AutoPlayQueue& MsgView::AutoPlayQ() const { return mChannelInfo->AutoPlayQ; }

void MsgView::QueueToAutoPlay(const Shared<MsgBase>& target) {
  // AsVoice gives null for what is not speech, and such messages are passed over.
  const auto speech = AsVoice(target);
  if (speech && mChannelInfo->Type != DEF_CHAT::Type::System) AutoPlayQ().QueueToAutoPlay(speech);
}

void MsgView::ChangeAutoPlay(bool enable) {
  mIsAutoPlay = enable;
  if (enable) AutoPlayQ().CheckAutoPlay(true);
  else AutoPlayQ().StopAutoPlay(false);
}

// While isRecording is set, Frame leaves the play queue alone, even if mIsAutoPlay stayed on.
void MsgView::onBtnVoiceStateChange(bool records) {
  if (records) SafeStopAutoPlay();
  else SafeRestoreAutoPlay();
  isRecording = records;
}

void MsgView::SafeStopAutoPlay() {
  // Nothing to do if automatic play is off, and a successful Pause is enough. Only otherwise is it
  // switched off, with AutoPlayRestore as the note to switch it on again.
  if (!mIsAutoPlay || AutoPlayQ().Pause()) return;
  AutoPlayRestore = true;
  ChangeAutoPlay(false);
}
void MsgView::SafeRestoreAutoPlay() {
  // Acts only on that note, so automatic play that the player had turned off stays off. Playing
  // goes on with the next check in Frame.
  if (std::exchange(AutoPlayRestore, false)) mIsAutoPlay = true;
}
