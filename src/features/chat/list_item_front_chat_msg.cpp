#include "features/chat/list_item_front_chat_msg.h"

#include "base/text.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/audio_manager.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "player/verification.h"
#include "ui/custom_label.h"

COMPONENT(ListItem_FrontChatMsg)
COMPONENT(ListItem_ChatMsg)

DEF_CHAT::Type CampChatOr(DEF_CHAT::Type otherwise) {
  constexpr int CampChatLimit = 23;
  return Verification::Verify(CampChatLimit) ? DEF_CHAT::Type::Camp : otherwise;
}

// What is heard from here isn't played again by itself.
static void OfferSpeech(Component& row, Object& button, const Shared<MsgBase>& info) {
  button.SetActive(info->IsVoice());
  if (!info->IsVoice()) return;
  Listen(&button).click = Bind(&row, [speech = AsVoice(info)] {
    ChatManager::Inst().Channel(speech->ChatType).AutoPlayQ.MarkPlayed(speech->RecTime);
    AudioManager::PlayAudio(speech, nullptr);
  });
}

void ListItem_FrontChatMsg::Init(Shared<MsgBase> info) {
  mInfo = std::move(info);
  Listen(object).click = [] { ShowChat(CampChatOr(DEF_CHAT::Type::All)); };
  OfferSpeech(*this, *Child("Sprite_Voice"), mInfo);
  GetText();
}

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
  camp->object->SetActive(!isSystem && (sender.Camp == "camp1" || sender.Camp == "camp2"));
  if (camp->object->Active()) {
    camp->SetSpriteName(sender.Camp);
    put(*camp);
  }

  std::string line = isSystem ? "" : COLOR::Chat_NameYellow + ShownName(sender.NickName) + "：" + COLOR::NEnd;
  const std::string body = isSystem ? WithCampNames(BodyOf(*mInfo), "的") : BodyOf(*mInfo);
  if (!mInfo->IsVoice()) line += COLOR::Chat_ContentWhite + body + COLOR::NEnd;
  auto text = Child<FrontCustomLabel>("Text");
  text->SetText(line);
  put(*text);
  put(*Child<Sprite>("Sprite_Voice"));
  object->Get<Widget>()->SetHeight(text->block->Height());
}

void ListItem_ChatMsg::Init(Shared<MsgBase> info, DEF_CHAT::Type type) {
  constexpr int Longest = 10;
  const ChatPlayer& sender = *info->playerInfo;
  std::string text = BodyOf(*info);
  if (TextLength(text) > Longest) text = TextPart(text, 0, Longest) + "...";
  Child<Label>("Label_Name")->SetText(ShownName(sender.NickName) + "：");
  Child<Label>("Label_Text")->SetText(text);
  const bool isMan = sender.HeadIcon.find('M') != std::string::npos || sender.HeadIcon.ends_with("_m");
  Child<Sprite>("Sprite_Gender")->SetSpriteName(isMan ? "male" : "female");
  OfferSpeech(*this, *Child("Sprite_Voice"), info);
  Listen(object).click = Bind(this, [this, type] {
    ShowChat(type);
    engine::Destroy(object);
  });
  StartFadeTime = Time::Now();
}

void ListItem_ChatMsg::Frame() {
  constexpr float Whole = 3, Fades = 3;
  const float alpha = 1 - (Time::Now() - StartFadeTime - Whole) / Fades;
  if (alpha <= 0) return engine::Destroy(object);
  object->Get<Widget>()->SetAlpha(std::min(alpha, 1.0f));
}
