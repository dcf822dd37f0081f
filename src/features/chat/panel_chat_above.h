#pragma once
#include "features/chat/chat_channels.h"
#include "ui/panel.h"

class InputModule;
class TabBar;

// The chat with its channels. It slides in from the left edge.
class Panel_ChatAbove final : public IPanel {
 public:
  void Show(bool enable, DEF_CHAT::Type type);  // on that tab; or out, and that tab is left chosen
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;
  void CloseAll() override;

 private:
  void SelectTab(DEF_CHAT::Type type);
  void OnTab(int index);
  Routine HideAfterSlide(DEF_CHAT::Type type);
  void OnSettingClick();
  void OnFriendClick();

  Ref<TabBar> mTabAll;
  Ref<InputModule> inputModule;
  std::vector<std::pair<DEF_CHAT::Type, Ref<Object>>> m_redMarks;
};
