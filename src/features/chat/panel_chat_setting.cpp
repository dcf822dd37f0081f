/*
 * Shows one switch, for the automatic playing of voice in the current channel, and flips that
 * setting in the ChannelInfo itself.
 */
#include "features/chat/panel_chat_setting.h"

#include "config/game_constants.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "features/chat/chat_manager.h"
#include "features/chat/panel_chat_above.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_ChatSetting)

void Panel_ChatSetting::OnAwake() {
  UI::AddPanel(this);
  Child<Toggle>("Sprite_AutoSelection")->change += Bind(this, &Panel_ChatSetting::AutoToggle);
  Clicks({{"Mask", &Panel_ChatSetting::MaskClick}, {"Close", &Panel_ChatSetting::OnButtonClose}});
}

void Panel_ChatSetting::OnOpen() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  ShowSwitch();
}

void Panel_ChatSetting::AutoToggle() {
  ChannelInfo& channel = ChatManager::Inst().CurChannel();
  channel.AutoPlayVoice = !channel.AutoPlayVoice;
  // The setting has changed by now, whether or not the chat window exists to be told.
  if (auto window = UI::GetPanelExist<Panel_ChatAbove>()) window->AutoPlayCB(channel.AutoPlayVoice);
  ShowSwitch();
}

void Panel_ChatSetting::ShowSwitch() {
  // Set silently, as a change event would call AutoToggle and flip the setting back.
  Child<Toggle>("Sprite_AutoSelection")->SetSilently(ChatManager::Inst().IsAutoPlay());
}
