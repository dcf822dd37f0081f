#include "features/chat/panel_chat_emoticon.h"

#include "base/log.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/controls/input_field.h"
#include "engine/core/describe.h"
#include "engine/platform/resource.h"
#include "engine/text/font.h"
#include "engine/widgets/sprite.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "net/requests/chat.h"
#include "player/player.h"
#include "ui/close_outside.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_ChatEmoticon)
COMPONENT(Panel_Emoticon)
COMPONENT(ListItem_Emoticon)

void ListItem_Emoticon::Init(std::string_view spriteName, Callback<void()> click) {
  Child<Sprite>("Sprite_icon")->SetSpriteName(spriteName);
  Listen(object).click = Bind(this, [click] { click(); });
}

// --- in a line

void Panel_ChatEmoticon::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Delete", &Panel_ChatEmoticon::OnDeleteClick}});
  auto font = Resource::Load<Font>("UI/Emoticon/Atlas/emotion_font");
  if (!font) return LogError("Face Symbols is Null ,Please check it out!");
  for (auto& symbol : font->symbols) m_sequences.push_back(symbol.sequence);
  auto table = DataListManager::inst.GetDataList("ChatEmoticon");
  const int count = std::min(table ? table->Count() : 0, static_cast<int>(font->symbols.size()));
  FillList<ListItem_Emoticon>(Child("_Group_Emoticon"), count, [&](auto& cell, int i) {
    cell.Init(font->symbols[i].spriteName, Bind(this, [this, i] { Insert(m_sequences[i]); }));
  });
}

void Panel_ChatEmoticon::ShowFor(Ptr<Input> field, Ptr<Object> opener, const Object& bar) {
  input = field;
  object->Get<CloseOutside>()->keep = opener;
  SetShowPosition(object->Parent()->ToLocal(bar.Position()).XY());
  SetVisible(true);
}

void Panel_ChatEmoticon::Insert(const std::string& sequence) {
  if (input) input->SetValue(input->Value() + sequence);
  SetVisible(false);
}

// The last face as a whole, or else the last character.
void Panel_ChatEmoticon::OnDeleteClick() {
  SetVisible(false);
  if (!input || input->Value().empty()) return;
  const std::string text = input->Value();
  const auto face = std::ranges::find_if(m_sequences, [&](auto& sequence) { return text.ends_with(sequence); });
  input->SetValue(TextPart(text, 0, TextLength(text) - (face == m_sequences.end() ? 1 : TextLength(*face))));
}

// --- over the head

static void MakeAFace(int emoticonID) {
  if (!PLAYER::CurrentActor()) return;
  NET::GAME_REQ::Emoticon(emoticonID);
  if (auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>()) hud->action->ResetPanelLimitTime();
}

void Panel_Emoticon::OnAwake() {
  constexpr int Most = 26;
  UI::AddPanel(this);
  auto table = DataListManager::inst.GetDataList("Emoticon");
  FillList<ListItem_Emoticon>(Child("_Group_Emoticon"), std::min(table ? table->Count() : 0, Most),
                              [&](auto& cell, int i) {
                                const Row row = table->GetByIndex(i);
                                cell.Init(row.Get("SpriteName"), Bind(this, [id = row.ID()] { MakeAFace(id); }));
                              });
}
