/*
 * Shows the newest chat lines in a box that is either folded or unfolded, and leads into the chat
 * when touched. Hide places all the parts for one of the two states and ends in ResetPos, which
 * AddMsg calls again because a new line changes the heights. Once OnInit has been called, Frame
 * fetches the waiting messages, adds the player's own from sendMsgList and counts the unread
 * private lines for the badge.
 */
#include "hud/widget_chat.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/table.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/list_item_front_chat_msg.h"
#include "features/chat/tab_channel_data_manager.h"
#include "hud/panel_player_info_simple.h"
#include "player/verification.h"
#include "ui/ui.h"

COMPONENT(Widget_Chat, HideHeight, FullHeight, HidePos, FullPos, DirectPos, FullDirectPos, ScrollHideYSize,
          ScrollHideCenter, ScrollFullYSize, ScrollFullCenter, PersonHidePosY, PersonFullPosY, mTalePosHide,
          mTalePosFull)

void Widget_Chat::Created() {
  background = Child<Sprite>("Sprite_BG");
  direct = Child("Sprite_Direct");
  person = Child("Sprite_Person");
  mScroll = Child<DrawPanel>("ScrollView");
  mTable = Child<Table>("ScrollView/Table");
  mPersonRedEvent = Child<Label>("Sprite_Person/Label_Num");
  // Hide moves the ground, both buttons, the scroll view and the table, so it has to wait until
  // all of them are found.
  Hide(true);
  MaxShowCnt = DataListManager::inst.GetData("ChatConfig", "Front").GetInt("showCnt");
  Clicks({{"Direct", &Widget_Chat::OnDirectClick},
          {"BG", &Widget_Chat::OnClickBG},
          {"Person", &Widget_Chat::OnPersonClick}});
  OnSetRedEvent(0);
}
void Widget_Chat::OnInit() { m_listens = true; }

// --- folded or not

void Widget_Chat::Hide(bool fold) {
  // Set before anything else, because ResetPos and PlaceScroll choose their values by it.
  mIsHide = fold;
  background->SetHeight(fold ? HideHeight : FullHeight);
  object->SetLocalPosition(fold ? HidePos : FullPos);
  direct->SetLocalPosition(fold ? DirectPos : FullDirectPos);
  direct->SetLocalEuler({0, 0, fold ? 0.0f : 180.0f});
  Vector3 place = person->LocalPosition();
  place.y = fold ? PersonHidePosY : PersonFullPosY;
  person->SetLocalPosition(place);
  Vector4 clip = mScroll->Clip();
  clip.y = static_cast<float>(fold ? ScrollHideCenter : ScrollFullCenter);
  clip.w = static_cast<float>(fold ? ScrollHideYSize : ScrollFullYSize);
  mScroll->SetClip(clip);
  ResetPos();
}
void Widget_Chat::ResetPos() {
  PlaceScroll(mIsHide ? -13 : 88);
  Vector3 place = mIsHide ? mTalePosHide : mTalePosFull;
  const auto& rows = mTable->object->Children();
  // The first child is the newest line, as AddMsg puts it at index 0. If it is 150 high and the
  // clip region 110, the table moves down by 150 - 110 - 2 = 38; a line that fits moves nothing.
  if (mIsHide && !rows.empty()) {  // a long line shows its beginning
    const float height = Widget::Bounds(rows.front()).Size().y;
    place.y -= std::max(0.0f, height - static_cast<float>(ScrollHideYSize) - 2);
  }
  mTable->object->SetLocalPosition(place);
}
void Widget_Chat::PlaceScroll(float y) {
  Vector3 place = mScroll->object->LocalPosition();
  place.y = y;
  mScroll->object->SetLocalPosition(place);
  mScroll->SetClipOffset({mScroll->ClipOffset().x, mIsHide ? -5.0f : -8.0f});
}
void Widget_Chat::OnDirectClick() {
  Hide(!mIsHide);
  // What stands above the chat has to follow its new height, if that panel exists at all.
  if (auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>()) hud->SetForChatPos(mIsHide);
}

// --- what is said

void Widget_Chat::Frame() {
  if (!m_listens) return;
  if (TabChannelDataManager::UnReadCount() > 0)
    for (auto& message : TabChannelDataManager::NotifyList()) AddMsg(message);
  // The list is emptied in the same step that hands it over, so each of these lines is added once.
  for (auto& message : std::exchange(sendMsgList, {})) AddMsg(message);
  int unread = 0;
  // A negative EventNum counts as zero and can't eat up the unread lines of another chatter: 2, -1
  // and 3 make 5.
  for (auto& [uid, chatter] : ChatManager::Inst().ChatterList) unread += std::max(0, chatter->EventNum);
  OnSetRedEvent(unread);
}
void Widget_Chat::AddMsg(Shared<MsgBase> message) {
  auto row = UI::CreateListItem<ListItem_FrontChatMsg>(mTable->object, {}, nullptr, "UI/ListItem/Chat/");
  row->Init(message);
  row->object->SetIndex(0);  // lowest
  // The count includes the new row, and the last child is the oldest. A lone row stays even if
  // MaxShowCnt is 0 or 1.
  if (int rows = mTable->object->ChildCount(); rows > 1 && rows >= MaxShowCnt)
    engine::Destroy(mTable->object->Child(rows - 1));
  mTable->Reposition();
  ResetPos();
}
void Widget_Chat::OnSetRedEvent(int unread) {
  person->SetActive(unread > 0);
  // The text is written only when the number changes, since Frame comes here every time.
  if (unread > 0 && unread != mOldNum) mPersonRedEvent->SetText(ToText(unread));
  mOldNum = unread;
}

List<Ref<Object>> Widget_Chat::GetMsgList() const {
  auto& children = Child("Sprite_Icon")->Children();
  return {children.begin(), children.end()};
}
void Widget_Chat::UpdateChatMsg(const List<Shared<MsgBase>>& messages) {
  if (UI::IsPanelVisible("Panel_ChatAbove") || messages.empty()) return;
  auto place = Child("Sprite_Icon");
  // The place holds one row, so the former one goes before the next is made.
  if (place->ChildCount() == 1) engine::Destroy(place->Child(0));
  auto row = UI::CreateListItem<ListItem_ChatMsg>(place, {143, 19, 0}, nullptr, "UI/ListItem/Chat/");
  row->Init(messages[0], DEF_CHAT::Type::All);
}

// --- into the chat

void Widget_Chat::OnClickBG() {
  constexpr int CampChatLimit = 23;
  ShowChat(Verification::Verify(CampChatLimit) ? DEF_CHAT::Type::Camp : DEF_CHAT::Type::All);
}
void Widget_Chat::OnPersonClick() {
  ShowPrivateChat();
  OnSetRedEvent(0);
}
