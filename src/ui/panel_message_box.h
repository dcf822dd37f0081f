#pragma once
#include "ui/message_box.h"
#include "ui/panel.h"

namespace engine {
class Label;
class Sprite;
class Toggle;
}  // namespace engine

enum class MESSAGETYPE { WAIT, INFO, YESNO, ERROR };

// A notice with a close button, a yes/no question, or a text to wait by.
class Panel_MessageBox : public IPanel {
 public:
  void SetMessage(MESSAGETYPE type, std::string_view message);
  bool Tells(std::string_view message) const;  // shows this message, and asks nothing
  void SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey);
  void SetFontSize(int size);
  void BindCallback(MessageCallback callback) { m_callback = std::move(callback); }
  void BindCallback(MessageCallback_YesNo callback) { m_callback_yesno = std::move(callback); }
  void BindCallback(MessageCallback_YesNoParam callback, int param);

  void OnYes() { Answer(true); }
  void OnNo() { Answer(false); }
  virtual void OnClickYes() {}
  virtual void OnClickNo() {}

  void OnAwake() override;
  void AfterClose() override;

 private:
  void Answer(bool isYes);
  Ref<Label> m_label_message;
  Ref<Object> m_frame_dark, m_button_close, m_button_yes, m_button_no;
  MESSAGETYPE m_type = MESSAGETYPE::INFO;
  MessageCallback m_callback;
  MessageCallback_YesNo m_callback_yesno;
  MessageCallback_YesNoParam m_callback_yesnoParam;
  int myParam = 0;
};

class Panel_MessageBoxCheckBox final : public Panel_MessageBox {
 public:
  using Panel_MessageBox::BindCallback;
  void SetCheckboxText(std::string_view msg);
  void BindCallback(MessageCallback_YesNoCheckbox callback, bool isChecked = false);
  void OnAwake() override;
  void OnClickYes() override;
  void OnClickNo() override;

 private:
  Ref<Label> checkbox_message;
  Ref<Toggle> myTog;
  MessageCallback_YesNoCheckbox m_callback_yesnoCheckbox;
};

// A question with small pictures in its text, and a toggle when it is asked for.
class Panel_MessageBoxInfo1 final : public IPanel {
 public:
  void SetMessage(std::string_view message, bool isUseToggle);
  void SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey);
  void BindCallback(MessageCallback_YesNo callback) { m_callback_yesno = std::move(callback); }
  void BindToggle(MessageCallback_Toggle callback) { m_callback_toggle = std::move(callback); }

  void OnYes() { Answer(true); }
  void OnNo() { Answer(false); }
  void OnToggleValChanged();
  void OnAwake() override;
  void AfterClose() override;

  // --- nothing in the game calls this
  void BindCallback(MessageCallback callback) { m_callback = std::move(callback); }

 private:
  void Answer(bool isYes);
  Ref<Label> m_label_message;
  Ref<Toggle> m_toggle;
  Ref<Object> m_frame_dark, m_button_close, m_button_yes, m_button_no;
  Ref<Sprite> m_sprite_ico;  // copied for each picture in the text
  std::vector<Ref<Object>> m_icons;
  MessageCallback m_callback;
  MessageCallback_YesNo m_callback_yesno;
  MessageCallback_Toggle m_callback_toggle;
};
