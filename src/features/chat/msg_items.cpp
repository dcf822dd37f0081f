/*
 * Fills the rows of the chat: what somebody says, notes of the game, and calls for help.
 * MsgBaseItem::Init does the shared part, sender and header, then calls OnDataSet, where the
 * derived row adds its body. It also hooks itself into the message, so that progress in sending
 * comes back to the row and changes its header. Notes and calls share a helper that fits the
 * ground to the text.
 */
#include "features/chat/msg_items.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_animations.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/panel_chat_above.h"
#include "features/chat/resend_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/family/family_manager.h"
#include "features/family/family_party.h"
#include "features/friends/chatters.h"
#include "features/friends/friends.h"
#include "net/requests/family.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/custom_label.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(TextItem)
COMPONENT(ChatSystemMsg)
COMPONENT(ChatCallMsg)

// --- what somebody says

// No tab chooses it: private talks have their own screen.
static bool WindowIsPersonal() { return ChatManager::Inst().CurType() == DEF_CHAT::Type::Personal; }

void MsgBaseItem::Init(Shared<MsgBase> msg) {
  mData = std::move(msg);
  // The message holds one callback, so the row that was set up last for it is the one that hears
  // of its sending.
  mData->sendCallback = Bind(this, &MsgBaseItem::OnSendCallback);
  Clicks({{"Header/TimeOut", &MsgBaseItem::OnResendClick}});
  Listen(Child("HeadIcon")).click = Bind(this, &MsgBaseItem::OnHeadClick);
  ShowSender();
  // Comes last, so a derived row finds mData set and the header done.
  OnDataSet();
}

void MsgBaseItem::ShowSender() {
  const ChatPlayer& sender = *mData->playerInfo;
  auto face = Child<FaceIcon>("HeadIcon");
  face->Show(sender.FaceUrl, ShownFace(sender.HeadIcon));
  // The level travels as text; "1200" shows as 999, and a negative one as 0.
  face->SetLevel(std::clamp(ToInt(sender.Level), 0, 999));

  const std::string title = ChatManager::GetTitle(mData->ChatType);
  auto plate = Child<Sprite>("Header/Chanel_Bg");
  plate->object->SetActive(!title.empty());
  plate->SetSpriteName(std::string("chanel_bg_") + DEF_CHAT::NameOf(mData->ChatType));
  plate->object->GetBelow<Label>()->SetText(title);

  auto camp = Child<Sprite>("Header/CampIcon");
  camp->object->SetActive(sender.Camp == "camp1" || sender.Camp == "camp2");
  if (camp->object->Active()) camp->SetSpriteName(sender.Camp);
  Child<Label>("Header/Name")->SetText(mData->isLeft ? ShownName(sender.NickName) : TEXT::LABEL("Me"));
  Child<Label>("Header/TimeStamp")->SetText(mData->RecTime.ToString("HH:mm"));
  // Has to come before the layout, since it changes which pieces of the header are active.
  if (WindowIsPersonal()) ShowPrivateHeader();
  LayOutHeader();
}

// Replaces the plain name with a coloured one that tells the direction. A line from the partner
// reads name, "SayToYou" and, when the partner is in ChatterList, the points of closeness; the
// player's own reads "SendTo" and the name of the current target, and hides the face. Without a
// target the ordinary header stays.
void MsgBaseItem::ShowPrivateHeader() {
  const auto coloured = [](const std::string& colour, const std::string& text) { return colour + text + COLOR::NEnd; };
  const auto partner = mData->isLeft ? mData->playerInfo : ChatManager::Inst().CurrentTarget;
  if (!partner) return;
  std::string header = coloured(COLOR::Chat_P2PTargetYellow, ShownName(partner->NickName));
  if (mData->isLeft) {
    header += " " + coloured(COLOR::Chat_P2PTargetBlue, TEXT::LABEL("SayToYou"));
    if (auto closeness = PLAYER::ChatterList.Find(ToInt(partner->GameUID)))
      header += Format(TEXT::LABEL("ChatFriendDegree"), closeness->Points);
  } else {
    header = coloured(COLOR::NSkillInventoryRed, TEXT::LABEL("SendTo")) + header;
  }
  Child("HeadIcon")->SetActive(mData->isLeft);
  Child("Header/Name")->SetActive(false);
  Child("Header/P2PNameLabel")->SetActive(true);
  Child<Label>("Header/P2PNameLabel")->SetText(header);
}

// Its pieces stand in a line that leads away from the face.
void MsgBaseItem::LayOutHeader() {
  // Positions are the middles of the pieces, hence half a width. Widths of 40 and 30 give 20 and
  // 61 on the left side of the talk, since 46 is taken after the first; on the other side they
  // give -20 and -61. Hidden pieces take no room, so this must run again whenever one is shown or
  // hidden.
  constexpr float Gap = 6;
  const float direction = mData->isLeft ? 1 : -1;
  float taken = 0;
  for (Object* piece : Child("Header")->Children()) {
    if (!piece->Active()) continue;
    const auto width = static_cast<float>(piece->Get<Widget>()->Width());
    piece->SetLocalPosition({direction * std::round(taken + width / 2), 0});
    taken += width + Gap;
  }
}

void MsgBaseItem::OnSendCallback(SendState state) {
  mState = state;
  // The state is kept, but the header stays as it was.
  if (state == SendState::UnSend || state == SendState::NetError) return;  // the time-out follows
  Child<AnimSending>("Header/Sending")->Show(state == SendState::Sending);
  Child("Header/TimeOut")->SetActive(state == SendState::TimeOut);
  Child("Header/TimeStamp")->SetActive(state == SendState::Success);
  Child<Label>("Header/TimeStamp")->SetText(mData->TimeStamp());
  LayOutHeader();
}

void MsgBaseItem::OnResendClick() {
  // Only a line that has timed out can be sent again, so taps in other states do nothing.
  if (mState != SendState::TimeOut) return;
  ResendManager::Resend(mData, true, Bind(this, [this](SendState state) {
                          // Success by this way is kept as Resended, which tells it from a line
                          // that got through the first time.
                          OnSendCallback(state == SendState::Success ? SendState::Resended : state);
                        }));
}

void MsgBaseItem::OnHeadClick() {
  const ChatPlayer& sender = *mData->playerInfo;
  auto chat = Make<PersonChat>();
  // TryParse also fills chat->Uid, which the checks below and the private talk rely on. A sender
  // whose id isn't a number can't be addressed.
  if (sender.IsMySelf || !TryParse(sender.GameUID, chat->Uid)) return;
  if (sender.GameUID == ChatPlayer::Myself()->GameUID) return;  // a notice in the player's name
  if (BlockList::Has(chat->Uid)) return UI::FloatingMessage("PlayerAlreadyForbidden");
  const auto known = Friends::GetFriend(chat->Uid);
  chat->Name = sender.NickName;
  chat->Hud = sender.HeadIcon;
  chat->Level = ToInt(sender.Level);
  chat->IsKnown = known != nullptr;
  // Nothing is known about the presence of a stranger, so he counts as online; a friend shows his
  // real state.
  chat->IsOnline = !known || known->isLogin;
  chat->FaceUrl = known ? known->faceurl : sender.FaceUrl;
  // In a private talk the tap only changes the partner; elsewhere it opens the choices for this
  // person.
  if (WindowIsPersonal()) ChatManager::Inst().ChangeTarget(*chat);
  else ShowCommunicate(chat);
}

void TextItem::OnDataSet() {
  Child<CustomLabel>("Text")->SetText("[52483C]" + BodyOf(*mData) + COLOR::NEnd);
  // Only an invitation to the family party reacts to a tap on its text.
  if (mData->FamilyPartyFlag) Listen(Child("Text/block")).click = Bind(this, &TextItem::OnFamilyPartyClick);
}

void TextItem::OnFamilyPartyClick() {
  if (!Verification::Verify(LIMIT::FamilyParty)) return UI::FloatingMessage("OpenCondiError");
  // Outside the hours of the party the player is told when it starts, and the chat stays open.
  if (!GameManager::CanJoinFamilyParty()) return UI::FloatingBox(GameManager::GetFamilyPartyStartTime());
  UI::HidePanel<Panel_ChatAbove>();
  NET::GAME_REQ::Request_EnterFamilyBar();
}

// --- notes across the whole width

static void WriteNote(Sprite& ground, Label& label, std::string_view text) {
  // The text goes in first because the height of the label depends on it; a label 60 high gets a
  // ground of 84.
  label.SetText(text);
  ground.SetHeight(label.Height() + 24);
}

void ChatSystemMsg::Init(Shared<MsgBase> msg) {
  Child<Label>("Plate/Title")->SetText(ChatManager::GetTitle(msg->ChatType));
  Child<Label>("TimeStamp")->SetText(msg->RecTime.ToString("HH:mm"));
  WriteNote(*Child<Sprite>("BG"), *Child<Label>("Text"), WithCampNames(BodyOf(*msg)));
}

void ChatCallMsg::Init(Shared<MsgBase> msg) {
  mInfo = std::move(msg);
  Listen(Child("BG")).click = Bind(this, &ChatCallMsg::OnClickGoToHelp);
  GetFamilyText();
}

void ChatCallMsg::GetFamilyText() {
  // value() needs a call to be there, so this row may only be made for a message that ReadHelpCall
  // can read. The result is kept for the tap.
  m_call = ReadHelpCall(*mInfo).value();
  const std::string caller = COLOR::Chat_NameYellow + ShownName(mInfo->playerInfo->NickName) + COLOR::NEnd;
  WriteNote(*Child<Sprite>("BG"), *Child<Label>("Label_Content"), caller + "\n" + m_call.text);
  Child<Label>("TimeStamp")->SetText(mInfo->RecTime.ToString("HH:mm"));
}

void ChatCallMsg::OnClickGoToHelp() {
  // The player's own call leads nowhere. The checks after it each tell the reason for refusing.
  if (mInfo->playerInfo->NickName == ChatPlayer::Myself()->NickName) return;
  if (PLAYER::IsInDungeon) return UI::FloatingMessage("FamilyHelpInDungeon");
  const int rank = FamilyManager::RealTimeTitle;
  if (rank == DEF_FAMILY::TitleNormal || rank == DEF_FAMILY::Normal) return UI::FloatingMessage("FamilyHelpLimit");
  // Newer lines may push this row out while the question is open.
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("ConfirmGoToHelp"), ShownName(mInfo->playerInfo->NickName)), "MESSAGE_YES",
                      "MESSAGE_NO", false, "UI_Overstory",
                      Bind(&ChatManager::Inst(), [call = m_call](bool isYes) { GotoConfirmCB(isYes, call); }));
}

// Static and given a copy of the call, so it needs nothing of the row that asked. SetInfo comes
// first because GoToHelp is told no place itself.
void ChatCallMsg::GotoConfirmCB(bool isYes, const HelpCall& call) {
  if (!isYes) return;
  FamilyManager::Help.SetInfo(call.mapID, call.channel, call.x, call.y);
  FamilyManager::Help.GoToHelp();
  UI::HidePanel<Panel_ChatAbove>();
}
