/*
 * Shows one message with the buttons that suit its type and passes the click on to a bound
 * callback. SetMessage chooses what is visible; CloseClick and Answer end the dialog in different
 * ways.
 */
#include "login/panel_check_version.h"

#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "ui/ui.h"
#include "ui/ui_label.h"

COMPONENT(Panel_CheckVersion, CloseClick, OnYes, OnNo)

void Panel_CheckVersion::OnAwake() {
  UI::AddPanel(this);
  m_label_message = Child<Label>("Label_Message");
  m_frame_dark = Child("Sprite_Background_Dark");
  m_button_close = Child("Button_Close");
  m_button_yes = Child("Button_Yes");
  m_button_no = Child("Button_No");
  Clicks({{"Button_Close", &Panel_CheckVersion::CloseClick}});
}

// YESNO shows both answers on the dark frame, WAIT the dark frame without a button, INFO and ERROR
// just the close button.
void Panel_CheckVersion::SetMessage(VERSION_MSG_TYPE type, std::string_view message) {
  const bool asks = type == VERSION_MSG_TYPE::YESNO, waits = type == VERSION_MSG_TYPE::WAIT;
  m_button_yes->SetActive(asks);
  m_button_no->SetActive(asks);
  m_button_close->SetActive(!asks && !waits);
  m_frame_dark->SetActive(asks || waits);
  m_label_message->SetText(message);
}
void Panel_CheckVersion::SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey) {
  m_button_yes->Find("Label")->GetOrAdd<UI_Label>()->SetText(yesKey);
  m_button_no->Find("Label")->GetOrAdd<UI_Label>()->SetText(noKey);
}

// Hides the panel and keeps it, so it can show another message; Answer destroys it.
void Panel_CheckVersion::CloseClick() {
  m_callback();
  SetVisible(false);
}
void Panel_CheckVersion::Answer(bool isYes) {
  m_callback_yesno(isYes);
  engine::Destroy(object);
}
