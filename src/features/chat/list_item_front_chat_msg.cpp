/*
 * Shows single chat lines that lead into the chat: one kind for the strip, and one that fades and
 * removes itself. Init stores the message, wires the taps and fills the child widgets once. They
 * aren't refreshed afterwards, so a message that changes needs another Init. Both kinds hand a tap
 * on the speech sign to one shared helper.
 */
#include "features/chat/list_item_front_chat_msg.h"

#include "base/text.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/audio_manager.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/custom_label.h"

COMPONENT(ListItem_FrontChatMsg)
COMPONENT(ListItem_ChatMsg)

DEF_CHAT::Type CampChatOr(DEF_CHAT::Type otherwise) {
  return Verification::Verify(LIMIT::Camps) ? DEF_CHAT::Type::Camp : otherwise;
}

// Speech played from here isn't played again automatically.
static void PlayFromTheStrip(const Shared<MsgBase>& info) {
  // Anything but speech stops here. The queue is told which line was played by its RecTime alone.
  const auto speech = AsVoice(info);
  if (!speech) return;
  ChatManager::Inst().Channel(speech->ChatType).AutoPlayQ.MarkPlayed(speech->RecTime);
  AudioManager::PlayAudio(speech, nullptr);
}

// --- a line of the strip

void ListItem_FrontChatMsg::Init(Shared<MsgBase> info) {
  mInfo = std::move(info);
  Listen(object).click = Bind(this, &ListItem_FrontChatMsg::OnClickBG);
  Child("Sprite_Voice")->SetActive(mInfo->IsVoice());
  if (mInfo->IsVoice()) Listen(Child("Sprite_Voice")).click = Bind(this, &ListItem_FrontChatMsg::OnClickVoice);
  GetText();
}

void ListItem_FrontChatMsg::OnClickBG() { ShowChat(CampChatOr(DEF_CHAT::Type::All)); }
void ListItem_FrontChatMsg::OnClickVoice() { PlayFromTheStrip(mInfo); }

// Lays the pieces out from left to right: x starts where the title stands and moves on by each
// piece's width and the gap. A title at 10 that is 40 wide puts the next piece at 56. A piece
// needs its content before it is put, because its width is read there.
void ListItem_FrontChatMsg::GetText() {
  constexpr float Gap = 6;
  const ChatPlayer& sender = *mInfo->playerInfo;
  const bool isSystem = mInfo->ChatType == DEF_CHAT::Type::System;
  auto title = Child<Label>("Label_Title");
  title->SetText(ChatManager::GetTitle_Front(mInfo->ChatType));
  float x = title->object->LocalPosition().x;
  const auto put = [&x](Widget& piece) {  // each has its pivot at the left
    piece.object->SetLocalPosition({x, piece.object->LocalPosition().y});
    x += static_cast<float>(piece.Width()) + Gap;
  };
  put(*title);

  auto camp = Child<Sprite>("Sprite_Camp");
  // A hidden camp sprite isn't put either, so the text follows the title without a hole.
  camp->object->SetActive(!isSystem && (sender.Camp == "camp1" || sender.Camp == "camp2"));
  if (camp->object->Active()) {
    camp->SetSpriteName(sender.Camp);
    put(*camp);
  }

  std::string line = isSystem ? "" : COLOR::Chat_NameYellow + ShownName(sender.NickName) + ":" + COLOR::NEnd;
  const std::string body = isSystem ? WithCampNames(BodyOf(*mInfo), "的") : BodyOf(*mInfo);
  // Speech shows only the name; the sign behind it stands for the words.
  if (!mInfo->IsVoice()) line += COLOR::Chat_ContentWhite + body + COLOR::NEnd;
  auto text = Child<FrontCustomLabel>("Text");
  text->SetText(line);
  put(*text);
  // Put even when Init has hidden it: it comes last, so nothing else moves.
  put(*Child<Sprite>("Sprite_Voice"));
  object->Get<Widget>()->SetHeight(text->block->Height());
}

// --- the line that fades

void ListItem_ChatMsg::Init(Shared<MsgBase> info, DEF_CHAT::Type type) {
  mInfo = std::move(info);
  mMsgType = type;
  Listen(object).click = Bind(this, &ListItem_ChatMsg::OnClickBG);
  Listen(Child("Sprite_Voice")).click = Bind(this, &ListItem_ChatMsg::OnClickVoice);
  // Frame counts from here. The field is 0 before Init, which would make the row look long
  // expired.
  StartFadeTime = Time::Now();
  GetName();
  GetGender();
  GetVoiceIcon();
  GetText();
}

void ListItem_ChatMsg::GetName() { Child<Label>("Label_Name")->SetText(ShownName(mInfo->playerInfo->NickName) + ":"); }
void ListItem_ChatMsg::GetGender() {
  // A capital M anywhere in the name, or "_m" at its end, makes a man; everything else, an empty
  // name too, gets the female sprite.
  const std::string& face = mInfo->playerInfo->HeadIcon;
  const bool isMan = face.find('M') != std::string::npos || face.ends_with("_m");
  Child<Sprite>("Sprite_Gender")->SetSpriteName(isMan ? "male" : "female");
}
void ListItem_ChatMsg::GetVoiceIcon() { Child("Sprite_Voice")->SetActive(mInfo->IsVoice()); }
void ListItem_ChatMsg::GetText() {
  constexpr int Longest = 10;
  const std::string text = BodyOf(*mInfo);
  // A text of 10 stays whole; one of 12 shows its first 10 and the dots.
  Child<Label>("Label_Text")->SetText(TextLength(text) > Longest ? TextPart(text, 0, Longest) + "..." : text);
}

void ListItem_ChatMsg::OnClickBG() {
  ShowChat(mMsgType);
  engine::Destroy(object);
}
void ListItem_ChatMsg::OnClickVoice() { PlayFromTheStrip(mInfo); }

void ListItem_ChatMsg::FadeOut(float alpha) { object->Get<Widget>()->SetAlpha(alpha); }

void ListItem_ChatMsg::TweenStart() {
  constexpr float TweenTime = 0.3f;
  const Vector3 TweenToPosition(0, 101);
  Tween::Position(object, TweenTime, TweenToPosition);
}

// Stays full for three seconds and fades over three more. After 2 s the formula gives 1.33, which
// is cut to 1; after 4.5 s it gives 0.5; at 6 s it reaches 0 and the row goes, returning before
// its widget is touched again.
void ListItem_ChatMsg::Frame() {
  constexpr float StartFadeOutTime = 3, FadeOutTime = 3;
  const float alpha = 1 - (Time::Now() - StartFadeTime - StartFadeOutTime) / FadeOutTime;
  if (alpha <= 0) return engine::Destroy(object);
  FadeOut(std::min(alpha, 1.0f));
}
