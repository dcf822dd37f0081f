/*
 * Slides the chat window in and out and switches between its channels. ShowChat is the way in for
 * other screens: Show moves the panel and chooses a tab, and OnTab then makes that channel current
 * and gives its view the shared input box. Pages, tabs and channel types are tied by position, a
 * type being its index plus one. The family's unread count is cleared when its channel is left, by
 * another tab or by closing.
 */
#include "features/chat/panel_chat_above.h"

#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/chat_texts.h"
#include "features/chat/input_module.h"
#include "features/chat/msg_view.h"
#include "features/chat/panel_chat.h"
#include "features/chat/panel_chat_setting.h"
#include "features/chat/voice_item.h"
#include "features/friends/panel_friends.h"
#include "scene/sound.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_ChatAbove)

static constexpr float TweenInDuration = 0.2f;
static Vector3 SlidIn() { return IPanel::GetLeft(UI::GetRootPanel()); }
static Vector3 SlidOut() { return SlidIn() - Vector3(700, 0); }

void ShowChat(DEF_CHAT::Type channel) { UI::GetPanel<Panel_ChatAbove>()->Show(true, channel); }

void Panel_ChatAbove::OnAwake() {
  UI::AddPanel(this);
  InitTab();
  InitInput();
  InitListener();
}

void Panel_ChatAbove::InitTab() {
  mTabAll = Child<TabBar>("Tab");
  mTabAll->chosen = Bind(this, &Panel_ChatAbove::OnTab);
  int number = 0;
  // The first page gets type 1, so the pages must stand in the order of the types; OnTab and
  // SelectTab count the same way.
  for (Object* view : mTabAll->pages->Children()) InitChannel(DEF_CHAT::Type{++number}, *view->Get<MsgView>());
}

void Panel_ChatAbove::InitChannel(DEF_CHAT::Type type, MsgView& view) {
  view.Init(type);
  // A tab without a red mark gets no entry, and SetEvent passes over it.
  if (auto mark = Child("Tab")->Find(DEF_CHAT::NameOf(type) + std::string("/Sprite_Red"))) m_redMarks[type] = mark;
}

void Panel_ChatAbove::InitInput() {
  // Also stored in ChatManager, through which a MsgView gives unsent text back.
  ChatManager::Inst().Input = inputModule = Child<InputModule>("Input");
  UpdateInputMode(false);
}
void Panel_ChatAbove::UpdateInputMode(bool voiceMode) { inputModule->SetIsTextInput(!voiceMode); }

void Panel_ChatAbove::InitListener() {
  Clicks({{"Hide", &Panel_ChatAbove::OnHideClick},
          {"Mask", &Panel_ChatAbove::OnHideClick},
          {"Setting", &Panel_ChatAbove::OnSettingClick},
          {"Friend", &Panel_ChatAbove::OnFriendClick}});
}

// --- sliding in and out

void Panel_ChatAbove::Show(bool enable, DEF_CHAT::Type type) {
  // Reopening during the slide out would otherwise end with the waiting routine hiding the window.
  Stop("hide");
  if (enable) {
    if (!IsVisible()) {
      SetVisible(true);
      // After SetVisible, because OnOpen puts the panel in its final place. A panel still sliding
      // out skips this and turns back from where it is.
      object->SetLocalPosition(SlidOut());
    }
    if (object->LocalPosition() != SlidIn()) SOUND::PlaySound("Sound/system/skill_window_close");
    Tween::Position(object, TweenInDuration, SlidIn());
    SelectTab(type);
  } else if (IsVisible()) {
    ChatManager::HideEmoticon();
    SOUND::PlaySound("Sound/system/skill_window_open");
    Tween::Position(object, TweenInDuration, SlidOut());
    curType = type;
    // Hiding waits for the slide to finish; curType keeps the channel that Display selects just
    // before.
    Start("hide", Display(TweenInDuration, false));
  }
}

Routine Panel_ChatAbove::Display(float duration, bool enable) {
  co_await Seconds(duration);
  SelectTab(curType);
  SetVisible(enable);
}

// Shown without the slide, it stands in its place, even if an earlier slide was cut short.
void Panel_ChatAbove::OnOpen() {
  Tween::Position(object, 0, SlidIn());
  inputModule->OfferVoiceMode(DataListManager::inst.GetData("GameConfig", "IsOpenSwitch").GetBoolean("default"));
  // An index below 0 means no tab has been chosen yet; later openings keep the last one.
  if (mTabAll->Index() < 0) SelectTab(DEF_CHAT::Type::Camp);
}

void Panel_ChatAbove::LeaveShownChannel() {
  // m_familyWasSeen comes from OnUpdate, so the count is cleared only if the family channel was
  // current during an update.
  if (std::exchange(m_familyWasSeen, false)) Panel_Chat::FamilyUnread = 0;
}

void Panel_ChatAbove::OnClose() {
  LeaveShownChannel();
  ChatManager::HideEmoticon();
}

// --- channels

void Panel_ChatAbove::SelectTab(DEF_CHAT::Type type) {
  // Types outside this range have no tab and change nothing; type 3 chooses index 2.
  if (type >= DEF_CHAT::Type::Camp && type <= DEF_CHAT::Type::All) mTabAll->Choose(static_cast<int>(type) - 1);
}

void Panel_ChatAbove::OnTab(int index) {
  auto& chats = ChatManager::Inst();
  const DEF_CHAT::Type type{index + 1};
  SOUND::PlaySound(type == chats.CurType() ? "Sound/system/button_pick_up" : SOUND_PATH::BtnClick3);
  // This and the choice of sound compare with the old channel, so both must come before
  // SetCurType. Choosing the same tab again lets speech play on.
  if (type != chats.CurType()) VoiceItem::StopCurrent();
  LeaveShownChannel();
  chats.SetCurType(type);
  auto view = mTabAll->pages->Child(index)->Get<MsgView>();
  view->TakeInput(*inputModule);
  // Bound anew with each tab, so that the switch for automatic play acts on the view now shown.
  AutoPlayCB = Bind(view.Get(), &MsgView::ChangeAutoPlay);
}

void Panel_ChatAbove::OnUpdate() {
  auto& chats = ChatManager::Inst();
  m_familyWasSeen = chats.CurType() == DEF_CHAT::Type::Family;
  // The current channel gets no mark, even if lines are still waiting in it.
  for (const ChannelInfo& channel : chats.Dic())
    SetEvent(channel.Type, channel.Type != chats.CurType() && channel.Unread.Count() > 0);
}

void Panel_ChatAbove::SetEvent(DEF_CHAT::Type type, bool enable) {
  if (auto mark = m_redMarks.find(type); mark != m_redMarks.end()) mark->second->SetActive(enable);
}

void Panel_ChatAbove::SetTargetFriend(Shared<ChatPlayer> target) {
  ChatManager::Inst().CurrentTarget = target;
  // Without a target the label falls back to its general text.
  Child<Label>("Label_Target")
      ->SetText(target ? TEXT::LABEL("To") + ShownName(target->NickName) + TEXT::LABEL("Say")
                       : TEXT::LABEL("ChatTarget"));
}

void Panel_ChatAbove::OnSettingClick() { UI::SetVisiblePanel<Panel_ChatSetting>(true); }

void Panel_ChatAbove::OnFriendClick() {
  // Set before the panel is made visible, so the flag is in place when it opens.
  UI::GetPanel<Panel_Friends>()->isChat = true;
  UI::SetVisiblePanel<Panel_Friends>(true);
}
