/*
 * Turns messages into rows of a scroll view and switches off those outside the visible window.
 * ShowMsg adds a row and Remeasure stores its height, so m_heights must match the children in
 * number and order. The layout waits for LateFrame, which sums the heights, scrolls to the end if
 * asked and has PlaceRowsInSight set the rows.
 */
#include "features/chat/msg_table.h"

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"
#include "features/chat/msg_items.h"
#include "ui/ui.h"

COMPONENT(MsgTable)

static constexpr float kRowGap = 12;

static const char* RowTemplateOf(const MsgBase& info) {
  if (info.Type == MsgType::Image) return nullptr;
  if (info.ChatType == DEF_CHAT::Type::System) return "ListItem_ChatSystem";
  if (info.IsVoice()) return info.isLeft ? "ListItem_ChatVoice" : "ListItem_ChatVoiceOwn";
  if (ReadHelpCall(info)) return "ListItem_ChatCall";
  return info.isLeft ? "ListItem_ChatText" : "ListItem_ChatTextOwn";
}

Ptr<MsgItem> MsgTable::ShowMsg(const Shared<MsgBase>& info, int cap) {
  cap = std::max(1, cap);
  const char* name = RowTemplateOf(*info);
  const bool isOlder = info->DisplayIndex == 0;
  if (!name || (isOlder && object->ChildCount() >= cap)) return nullptr;
  // Row and height go together. The loop relies on Destroy lowering ChildCount at once.
  for (; object->ChildCount() >= cap; m_heights.pop_front()) engine::Destroy(object->Child(0));
  auto row = UI::CreateItem("UI/ListItem/", name, object, {})->Get<MsgItem>();
  if (isOlder) row->object->SetIndex(0);
  // Remeasure writes through at(), which throws if the row has no entry yet.
  m_heights.insert(isOlder ? m_heights.begin() : m_heights.end(), 0);
  Guarded("chat row", [&] { row->Init(info); });
  Remeasure(*row);
  // Must follow Remeasure, which raises the flag for a lowest row: here the message itself
  // decides.
  mResetView = info->ShouldRestView;
  return row;
}

void MsgTable::Clear() {
  for (; !m_heights.empty(); m_heights.pop_front()) engine::Destroy(object->Child(0));
  m_hasChanged = mResetView = true;
}

void MsgTable::Remeasure(const MsgItem& row) {
  m_heights.at(static_cast<std::size_t>(row.object->Index())) = kRowGap - Widget::Bounds(row.object).low.y;
  m_hasChanged = true;
  mResetView |= row.object->Index() == object->ChildCount() - 1;
}

void MsgTable::LateFrame() {
  auto view = object->Parent()->Get<ScrollView>();
  if (m_hasChanged) {
    const int height = static_cast<int>(std::accumulate(m_heights.begin(), m_heights.end(), 0.0f));
    object->Get<Widget>()->SetHeight(height);
  }
  auto panel = view->object->Get<DrawPanel>();
  const auto topOfView = [&] { return panel->FinalClip().y + panel->Clip().w / 2 - object->LocalPosition().y; };
  if (std::exchange(mResetView, false) && !view->Dragging()) {
    const float hidden = std::max(0.0f, static_cast<float>(object->Get<Widget>()->Height()) - panel->Clip().w);
    // With 500 of rows in a window of 300, hidden is 200, so the window ends up spanning -200 to
    // -500.
    view->MoveBy({0, topOfView() + hidden});
  }
  const float top = topOfView();
  if (!std::exchange(m_hasChanged, false) && top == m_placedFor) return;
  m_placedFor = top;
  PlaceRowsInSight(top, top - panel->Clip().w);
}

void MsgTable::PlaceRowsInSight(float top, float bottom) {
  float y = 0;
  auto height = m_heights.begin();
  for (Object* row : object->Children()) {
    // y is the row's upper edge and falls below 0. In a window from -60 to -360, a first row of 52
    // ends at -52 and is off; a second one ends at -104 and is on.
    const bool isInSight = y > bottom && y - *height < top;
    row->SetActive(isInSight);
    if (isInSight) row->SetLocalPosition({0, y - kRowGap / 2});
    y -= *height++;
  }
}
