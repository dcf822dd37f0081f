#include "features/chat/input_module.h"

#include "base/text.h"
#include "config/cfg.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/panel_chat_emoticon.h"
#include "features/chat/voice_button.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

COMPONENT(InputModule)

void InputModule::Created() {
  textInput = Child<Input>("TextInput/Sprite_Input");
  textInput->submit += Bind(this, &InputModule::OnSendClick);
  Listen(textInput).press = [] { ChatManager::HideEmoticon(); };
  Clicks({{"SendBtn", &InputModule::OnSendClick},
          {"Recent", &InputModule::OnRecentClick},
          {"Emotion", &InputModule::OnEmotionClick},
          {"Switch", &InputModule::OnModeClick}});
  for (auto& button : object->AllBelow<VoiceButton>(true)) {
    button->toastAnchor = Child("Toast");
    button->mayRecord = Bind(this, &InputModule::MayRecord);
    button->onRecording = Bind(this, [this](bool records) { onRecording(records); });
    button->onRecorded = Bind(this, [this](Shared<MsgBase> speech) { ActionSendOnClick(speech); });
  }
}

// --- typing

void InputModule::OnSendClick() {
  ChatManager::HideEmoticon();
  const std::string text = Replace(textInput->Value(), "\n", " ");
  if (VekUtil::CheckWord(text)) return UI::FloatingMessage("BARRACK_CREATE_FAILED_BAD_WORD");
  if (onTextCheck && !onTextCheck(text)) return textInput->SetValue("");
  if (text.empty()) return UI::FloatingMessage("InputTip");
  if (TextLength(text) > ChatShowCnt("MaxShowCnt")) return UI::FloatingMessage("WordCntLimit");
  if (onSendDelta && !onSendDelta()) return;
  ActionSendOnClick(TakeLine(text));
}

Shared<MsgBase> InputModule::TakeLine(std::string text) {
  constexpr int Recalled = 5;
  textInput->SetValue("");
  if (mRecentWords.Count() == Recalled) mRecentWords.erase(mRecentWords.begin());
  mRecentWords.push_back(text);
  mRecentIndex = 0;
  return MakeTextMsg({}, ChatPlayer::Myself(), std::move(text));
}

void InputModule::OnRecentClick() {
  constexpr float Burst = 5;  // seconds in which further taps go further back
  ChatManager::HideEmoticon();
  if (Time::Now() - mLastRecentPress > Burst) {
    mRecentIndex = 0;
    mLastRecentPress = Time::Now();
  }
  if (mRecentWords.empty()) {
    textInput->SetValue("");
    return UI::FloatingMessage("NoRecord");
  }
  textInput->SetValue(mRecentWords[mRecentWords.size() - 1 - mRecentIndex]);
  mRecentIndex = (mRecentIndex + 1) % mRecentWords.Count();
}

void InputModule::OnEmotionClick() {
  if (UI::IsPanelVisible<Panel_ChatEmoticon>()) return ChatManager::HideEmoticon();
  UI::GetPanel<Panel_ChatEmoticon>()->ShowFor(textInput, Child("Sprite_Emotion"), *object);
}

// --- speaking

void InputModule::OfferVoiceMode(bool offers) {
  Child("Sprite_Switch")->SetActive(offers);
  Child("Sprite_Talk")->SetActive(!offers);
}

void InputModule::OnModeClick() {
  mIsVoiceMode = !mIsVoiceMode;
  for (auto typing : {"TextInput", "Sprite_Emotion"}) Child(typing)->SetActive(!mIsVoiceMode);
  Child("VoiceInput")->SetActive(mIsVoiceMode);
  Child<Sprite>("Sprite_Switch/icon")->SetSpriteName(mIsVoiceMode ? "keyboard" : "voice");
}

bool InputModule::MayRecord() {
  if (CFG::IsVoiceEnable()) return (!onVoiceCheck || onVoiceCheck()) && (!onSendDelta || onSendDelta());
  UI::FloatingMessage("VoiceEnable");
  return false;
}
