/*
 * Fills two grids of faces from data lists and answers a press on a cell. In the chat grid a press
 * edits the text of an input field: FaceItem appends the sequence of its symbol or takes the last
 * piece away, and then has ChatManager hide the faces. SetShowMode comes first, as it hands the
 * field to the buttons; without a field a press leaves the text alone. Faces of the second grid,
 * and poses, send the ID of their row to the game server instead, provided that there is a current
 * actor.
 */
#include "features/chat/panel_chat_emoticon.h"

#include "base/log.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chat_manager.h"
#include "features/chat/input_module.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/requests/chat.h"
#include "player/player.h"
#include "ui/close_outside.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_ChatEmoticon)
COMPONENT(Panel_Emoticon)
COMPONENT(FaceItem, isDelButton)
COMPONENT(ListItem_ChatEmoticon)
COMPONENT(ListItem_Emoticon)
COMPONENT(ListItem_Pose)

// --- in a line

void Panel_ChatEmoticon::OnAwake() {
  UI::AddPanel(this);
  const auto symbols = InputModule::symbolList();
  auto table = DataListManager::inst.GetDataList("ChatEmoticon");
  // Rows and symbols are matched by position, so the shorter list sets the limit: 40 rows and 32
  // symbols give 32 cells. Without a table there are none.
  const int count = std::min(table ? table->Count() : 0, static_cast<int>(symbols.size()));
  FillList<ListItem_ChatEmoticon>(Child("_Group_Emoticon"), count, [&](ListItem_ChatEmoticon& cell, int i) {
    cell.Bind(table->GetByIndex(i));
    // Writes to the same Sprite_icon as Bind, so the picture of the symbol replaces that of the
    // row.
    cell.object->Get<FaceItem>()->SetSymbol(symbols[static_cast<std::size_t>(i)]);
  });
}

void Panel_ChatEmoticon::SetShowMode(bool channelMode) {
  const Ref<InputModule> bar = channelMode ? ChatManager::Inst().Input : ChatManager::Inst().PersonInput;
  UpdateInput(bar->TextInput());
  object->Get<CloseOutside>()->keep = bar->object->Find("Sprite_Emotion");
  SetShowPosition(object->Parent()->ToLocal(bar->object->Position()).XY());
}

void Panel_ChatEmoticon::UpdateInput(Ptr<Input> field) {
  for (auto& button : object->AllBelow<FaceItem>(true)) button->input = field;
}

void ListItem_ChatEmoticon::Bind(Row info) {
  if (info) Child<Sprite>("Sprite_icon")->SetSpriteName(info.Get("SpriteName"));
}

void FaceItem::Created() { Listen(object).click = Bind(this, &FaceItem::OnFaceClick); }

void FaceItem::SetSymbol(const Symbol& symbol) {
  mSymbol = symbol;
  Child<Sprite>("Sprite_icon")->SetSpriteName(symbol.spriteName);
}

void FaceItem::OnFaceClick() {
  if (input && isDelButton) {
    DeleteLast();
  } else if (input) {
    input->SetValue(input->Value() + mSymbol.sequence);
    // The list is static, so the delete button can see what the other buttons have written.
    lastInput.push_back(mSymbol.sequence);
  }
  ChatManager::HideEmoticon();
}

// Deletes the last face as a whole, or else the last character.
void FaceItem::DeleteLast() {
  const std::string text = input->Value();
  if (text.empty()) return;
  int length = 1;
  // If ":a:" was written last, "hi:a:" loses three characters and becomes "hi". With "hi:a:!" only
  // the "!" goes and the entry stays, so the next press can still take the face whole.
  if (!lastInput.empty() && text.ends_with(lastInput.back())) {
    LogInfo("symbol found: True");
    length = TextLength(lastInput.back());
    lastInput.pop_back();
  }
  input->SetValue(TextPart(text, 0, TextLength(text) - length));
}

// --- over the head

void Panel_Emoticon::OnAwake() {
  constexpr int Most = 26;
  UI::AddPanel(this);
  auto table = DataListManager::inst.GetDataList("Emoticon");
  FillList<ListItem_Emoticon>(Child("_Group_Emoticon"), std::min(table ? table->Count() : 0, Most),
                              [&](auto& cell, int i) { cell.Bind(table->GetByIndex(i)); });
}

void ListItem_Emoticon::Bind(Row info) {
  m_emoticon_info = info;
  if (info) Child<Sprite>("Sprite_icon")->SetSpriteName(info.Get("SpriteName"));
  // Qualified, because the member Bind hides the free function inside this class.
  Listen(object).click = base::Bind(this, &ListItem_Emoticon::OnClick);
}

void ListItem_Emoticon::OnClick() {
  if (!PLAYER::CurrentActor()) return;
  NET::GAME_REQ::Emoticon(m_emoticon_info.ID());
  if (auto hud = UI::Hud()) hud->action->ResetPanelLimitTime();
}

void ListItem_Pose::Bind(Row info) {
  m_pose = info;
  if (info) Child<Sprite>("Sprite_icon")->SetSpriteName(info.Get("SpriteName"));
  Listen(object).click = base::Bind(this, &ListItem_Pose::OnClick);
}

void ListItem_Pose::OnClick() {
  if (m_pose && PLAYER::CurrentActor()) NET::GAME_REQ::Pose(m_pose.ID());
}
