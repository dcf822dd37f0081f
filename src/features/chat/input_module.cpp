/*
 * Runs an input bar, where typed text and recorded speech both leave through ActionSendOnClick.
 * Its owner connects that and the optional checks: onTextCheck and onVoiceCheck for each kind, and
 * onSendDelta for both. Created finds the field and wires the buttons, so it has to run before
 * text is sent or given back. The bar also remembers the last texts, and switches between typing
 * and speaking.
 */
#include "features/chat/input_module.h"

#include "base/log.h"
#include "base/text.h"
#include "config/cfg.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/platform/resource.h"
#include "engine/text/font.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/panel_chat_emoticon.h"
#include "features/chat/voice_button.h"
#include "player/player.h"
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
    // Wrapped in a lambda so that the callback is looked up when recording changes; the owner may
    // connect it after Created.
    button->onRecording = Bind(this, [this](bool records) { onBtnVoiceStateChanged(records); });
    button->onRecorded = Bind(this, [this](Shared<MsgBase> speech) { ActionSendOnClick(speech); });
  }
  LogInfo("InputModule OnInit: " + PLAYER::faceUrl);
}

std::vector<Symbol> InputModule::symbolList() {
  if (auto faceFont = Resource::Load<Font>("UI/Emoticon/Atlas/emotion_font")) return faceFont->symbols;
  LogError("Face Symbols is Null ,Please check it out!");
  return {};
}

// --- typing

void InputModule::OnSendClick() {
  ChatManager::HideEmoticon();
  const std::string text = Replace(textInput->Value(), "\n", " ");
  if (VekUtil::CheckWord(text)) return UI::FloatingMessage("BARRACK_CREATE_FAILED_BAD_WORD");
  // False can also mean that the check has sent the line itself, as ChannelRules::TextCheck does
  // with a broadcast, so the field is emptied.
  if (onTextCheck && !onTextCheck(text)) return textInput->SetValue("");
  if (text.empty()) return UI::FloatingMessage("InputTip");
  if (TextLength(text) > ChatShowCnt("MaxShowCnt")) return UI::FloatingMessage("WordCntLimit");
  // Last, because a check like ChannelRules::DeltaCheck begins the next pause when it passes; a
  // line refused above mustn't cost one. The text stays in the field for another try.
  if (onSendDelta && !onSendDelta()) return;
  SendTextDirect(text);
}

void InputModule::SendTextDirect(std::string text) {
  // Emptied before sending, so that text which comes back through GiveBack during the call isn't
  // wiped.
  textInput->SetValue("");
  SetRecent(text);
  ActionSendOnClick(MakeTextMsg({}, ChatPlayer::Myself(), std::move(text)));
  LogInfo("SendTextDirect :" + PLAYER::faceUrl);
}

// Never overwrites what the player is typing now; the text can then be fetched with the Recent
// button.
void InputModule::GiveBack(const std::string& text) {
  if (textInput->Value().empty()) textInput->SetValue(text);
  else SetRecent(text);
}

void InputModule::SetRecent(const std::string& text) {
  constexpr int Recalled = 5;
  if (mRecentWords.Count() == Recalled) mRecentWords.erase(mRecentWords.begin());
  mRecentWords.push_back(text);
  mRecentIndex = 0;
}

void InputModule::OnRecentClick() {
  constexpr float Burst = 5;  // seconds in which further taps go further back
  ChatManager::HideEmoticon();
  // The time is taken only when a burst starts, so the 5 seconds run from its first tap: taps at
  // 10, 12 and 14 go further back, and one at 16 starts again with the newest.
  if (Time::Now() - mLastRecentPress > Burst) {
    mRecentIndex = 0;
    mLastRecentPress = Time::Now();
  }
  if (mRecentWords.empty()) {
    textInput->SetValue("");
    return UI::FloatingMessage("NoRecord");
  }
  textInput->SetValue(mRecentWords[mRecentWords.size() - 1 - mRecentIndex]);
  // Wraps around: after A, B and C were sent, the taps give C, B, A and C again.
  mRecentIndex = (mRecentIndex + 1) % mRecentWords.Count();
}

void InputModule::OnEmotionClick() {
  if (UI::IsPanelVisible<Panel_ChatEmoticon>()) return ChatManager::HideEmoticon();
  auto faces = UI::GetPanel<Panel_ChatEmoticon>();
  faces->SetShowMode(ChannelMode);
  faces->SetVisible(true);
}

// --- speaking

void InputModule::OfferVoiceMode(bool offers) {
  Child("Sprite_Switch")->SetActive(offers);
  Child("Sprite_Talk")->SetActive(!offers);
}

void InputModule::SetIsTextInput(bool types) {
  isTextInput = types;
  for (auto typing : {"TextInput", "Sprite_Emotion"}) Child(typing)->SetActive(types);
  Child("VoiceInput")->SetActive(!types);
  Child<Sprite>("Sprite_Switch/icon")->SetSpriteName(types ? "voice" : "keyboard");
  if (!types) SetTweenOpen(false);
}

void InputModule::SetTweenOpen(bool open) {
  constexpr float Rise = 208, Slide = 0.2f;
  if (std::exchange(mTweenOpen, open) == open) return;
  // Kept once, before the first move. Each slide aims from this place, so one that is interrupted
  // halfway doesn't shift the bar for good.
  if (!m_restingPlace) m_restingPlace = object->LocalPosition();
  Tween::Position(object, Slide, *m_restingPlace + Vector3(0, open ? Rise : 0));
}

bool InputModule::MayRecord() {
  // Checks that aren't connected count as passed. onSendDelta comes last here too, so a refused
  // recording starts no pause.
  if (CFG::IsVoiceEnable()) return (!onVoiceCheck || onVoiceCheck()) && (!onSendDelta || onSendDelta());
  UI::FloatingMessage("VoiceEnable");
  return false;
}
