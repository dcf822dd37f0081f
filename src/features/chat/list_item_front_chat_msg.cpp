#include "features/chat/list_item_front_chat_msg.h"

#include "base/text.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/custom_label.h"

COMPONENT(ListItem_FrontChatMsg)
COMPONENT(ListItem_ChatMsg)

namespace {
std::string FrontTitle(DEF_CHAT::Type channel) {
  static constexpr const char* Keys[] = {"CampTitleFront", "SystemTitleFront", "NoticeTitleFront",
                                         "TeamTitleFront", "FamilyTitleFront", "MapTitleFront"};
  const int i = static_cast<int>(channel) - 1;
  return i >= 0 && i < 6 ? TEXT::LABEL(Keys[i]) : "";
}
// Notices have signs for the camps in them; here they are named.
std::string WithCampNames(std::string text) {
  for (auto [sign, key] : {std::pair("%M00", ""), {"%M01", "ZYLM"}, {"%M02", "HJWD"}})
    for (auto at = text.find(sign); at != text.npos; at = text.find(sign, at))
      text.replace(at, 4, *key ? TEXT::LABEL(key) + "的" : "");
  return text;
}
std::string BodyOf(const MsgBase& message) {
  if (auto text = dynamic_cast<const TextMsgData*>(&message))
    return message.ChatType == DEF_CHAT::Type::System ? WithCampNames(text->text) : text->text;
  return TEXT::MESSAGE("RecVoiceMsg");
}
}  // namespace

void ListItem_FrontChatMsg::Init(Shared<MsgBase> info) {
  mInfo = info;
  GetText();
}
void ListItem_FrontChatMsg::GetText() {
  constexpr float Gap = 6;
  const std::string& camp = mInfo->playerInfo->Camp;
  const bool isSystem = mInfo->ChatType == DEF_CHAT::Type::System;
  auto title = Child<Label>("Label_Title");
  auto icon = Child<Sprite>("Sprite_Camp");
  title->SetText(FrontTitle(mInfo->ChatType));
  icon->SetSpriteName(isSystem ? "" : camp);

  Vector3 place = title->object->LocalPosition();
  if (title->Width() > 0) place.x += static_cast<float>(title->Width()) + Gap;
  if (!isSystem && !camp.empty()) {
    const float half = static_cast<float>(icon->Width()) / 2;
    icon->object->SetLocalPosition({place.x + half, icon->object->LocalPosition().y, 0});
    place.x += 2 * half + Gap;
  }
  auto text = Child<FrontCustomLabel>("Text");
  text->object->SetLocalPosition(place);
  const std::string name =
      isSystem ? "" : COLOR::Chat_NameYellow + mInfo->playerInfo->NickName + "：" + std::string(COLOR::NEnd);
  text->SetText(name + COLOR::Chat_ContentWhite + BodyOf(*mInfo) + COLOR::NEnd);
}

void ListItem_ChatMsg::Init(Shared<MsgBase> info, DEF_CHAT::Type /*type*/) {
  constexpr int Longest = 10;
  std::string text = BodyOf(*info);
  if (TextLength(text) > Longest) text = std::string(TextPart(text, 0, Longest)) + "...";
  Child<Label>("Label_Name")->SetText(info->playerInfo->NickName + "：");
  Child<Label>("Label_Text")->SetText(text);
  StartFadeTime = Time::Now();
}
void ListItem_ChatMsg::Frame() {
  constexpr float Whole = 3, Fades = 3;
  const float alpha = 1 - (Time::Now() - StartFadeTime - Whole) / Fades;
  if (alpha <= 0) return engine::Destroy(object);
  for (auto& label : object->AllBelow<Label>()) label->SetAlpha(std::min(alpha, 1.0f));
}
