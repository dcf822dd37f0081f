#pragma once
#include <map>

#include "features/chat/chat_channels.h"
#include "ui/panel.h"

class InputModule;
class MsgView;
class TabBar;
struct ChatPlayer;

// The chat with its channels. It slides in from the left edge.
class Panel_ChatAbove final : public IPanel {
 public:
  void Show(bool enable, DEF_CHAT::Type type);  // on that tab; or out, and that tab is left chosen
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;
  void OnButtonClose() override { OnHideClick(); }
  void UpdateInputMode(bool voiceMode);
  Callback<void(bool enable)> AutoPlayCB;  // tells the shown channel's view that its setting has changed

  // --- nothing in the game calls these
  void SetTargetFriend(Shared<ChatPlayer> target);  // names it above the lines, which still go to the whole channel
  bool HideNonFriendMsg = false;

 private:
  void InitTab();
  void InitChannel(DEF_CHAT::Type type, MsgView& view);
  void InitInput();
  void InitListener();
  void SelectTab(DEF_CHAT::Type type);
  void LeaveShownChannel();
  void OnTab(int index);
  void SetEvent(DEF_CHAT::Type type, bool enable);  // the red mark of its tab
  Routine Display(float duration, bool enable);
  void OnHideClick() { Show(false, DEF_CHAT::Type::Camp); }
  void OnSettingClick();
  void OnFriendClick();

  Ref<TabBar> mTabAll;
  Ref<InputModule> inputModule;
  DEF_CHAT::Type curType = DEF_CHAT::Type::Camp;  // chosen when it has slid out
  std::map<DEF_CHAT::Type, Ref<Object>> m_redMarks;
  bool m_familyWasSeen = false;  // since this was opened, or another channel chosen
};
