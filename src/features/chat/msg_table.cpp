#include "features/chat/msg_table.h"

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/table.h"
#include "features/chat/msg_items.h"
#include "ui/ui.h"

COMPONENT(MsgTable)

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
  while (object->ChildCount() >= cap) engine::Destroy(object->Child(0));
  auto row = UI::CreateItem("UI/ListItem/", name, object, {})->Get<MsgItem>();
  if (isOlder) row->object->SetIndex(0);
  Invalidate(info->ShouldRestView);
  Guarded("chat row", [&] { row->Init(info); });
  return row;
}

void MsgTable::Invalidate(bool toTheEnd) {
  m_hasChanged = true;
  mResetView |= toTheEnd;
}

void MsgTable::LateFrame() {
  if (!std::exchange(m_hasChanged, false)) return;
  object->Get<Table>()->Reposition();
  auto view = object->GetAbove<ScrollView>();
  if (std::exchange(mResetView, false) && !view->Dragging()) view->SetPart(true, 1);
}
