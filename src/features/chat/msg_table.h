#pragma once
#include "engine/core/component.h"
#include "features/chat/chat_message.h"

class MsgItem;

// The rows of one channel or one private talk, in a scroll view; the newest stands lowest.
class MsgTable final : public Component {
 public:
  // Beyond the cap the oldest row goes. None for a picture, and for an old line when there is no room before the
  // others.
  Ptr<MsgItem> ShowMsg(const Shared<MsgBase>& info, int cap);
  void Invalidate(bool toTheEnd);  // it is laid out once, at the end of the frame

 protected:
  void Enabled() override { Invalidate(true); }
  void LateFrame() override;

 private:
  bool m_hasChanged = false, mResetView = false;
};
