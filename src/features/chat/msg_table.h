#pragma once
#include <deque>

#include "engine/core/component.h"
#include "features/chat/chat_message.h"

class MsgItem;

// The rows of one channel or one private talk, in a scroll view; the newest stands lowest. Every new row has all the
// shown ones drawn anew, so those out of sight are switched off, and the widget beside this keeps their room.
class MsgTable final : public Component {
 public:
  // Beyond the cap the oldest row goes. Null for a picture, and for an old line when there is no room before the
  // others.
  Ptr<MsgItem> ShowMsg(const Shared<MsgBase>& info, int cap);
  void Remeasure(const MsgItem& row);  // the row has grown; if it is the last one, the view follows

  // --- nothing in the game calls this
  void Clear();

 protected:
  void Enabled() override { m_hasChanged = mResetView = true; }
  void LateFrame() override;

 private:
  void PlaceRowsInSight(float top, float bottom);
  std::deque<float> m_heights;  // of the rows, with their gaps
  float m_placedFor = 0;        // how far the view was scrolled
  bool m_hasChanged = false, mResetView = false;
};
