#pragma once
#include <string>

#include "base/list.h"
#include "features/chat/chat_message.h"
#include "ui/view.h"

namespace engine {
class DrawPanel;
class Label;
class Sprite;
class Table;
}  // namespace engine

// The latest lines of the chat at the lower edge of the screen: two of them, or all that it keeps. A touch opens the
// chat.
class Widget_Chat final : public View {
 public:
  // How it stands folded and unfolded; of the template.
  int HideHeight = 64, FullHeight = 240;  // of the ground
  Vector3 HidePos, FullPos;
  Vector3 DirectPos, FullDirectPos;  // of the button that unfolds it
  int ScrollHideYSize = 110, ScrollHideCenter = 31, ScrollFullYSize = 226,
      ScrollFullCenter = -27;  // of the clip region
  float PersonHidePosY = 89, PersonFullPosY = -71.5f;
  Vector3 mTalePosHide{-213, -15, 0}, mTalePosFull{-218, -114, 0};

  void OnInit();  // from now on it shows what is said
  void Hide(bool fold);
  void AddMsg(Shared<MsgBase> message);
  void OnSetRedEvent(int unread);                             // private lines
  void UpdateChatMsg(const List<Shared<MsgBase>>& messages);  // the first one alone, for a moment
  List<Ref<Object>> GetMsgList() const;
  List<Shared<MsgBase>> sendMsgList;  // of the player, to show once

 protected:
  void Created() override;
  void Frame() override;

 private:
  void ResetPos();
  void PlaceScroll(float y);
  void OnDirectClick();
  void OnClickBG();
  void OnPersonClick();

  Ref<DrawPanel> mScroll;
  Ref<Table> mTable;
  Ref<Sprite> background;
  Ref<Object> direct, person;
  Ref<Label> mPersonRedEvent;
  bool m_listens = false, mIsHide = true;
  int MaxShowCnt = 0, mOldNum = 0;
};
