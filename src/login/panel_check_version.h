/*
 * Declares a message dialog that either reports something or asks a yes/no question, each with its
 * own callback.
 */
#pragma once
#include "ui/panel.h"

namespace engine {
class Label;
}

// WAIT leaves the player no button, so other code has to replace the message or hide the panel.
enum class VERSION_MSG_TYPE { WAIT, INFO, YESNO, ERROR };
using VersionCallback = Callback<void()>;
using VersionCallback_YesNo = Callback<void(bool isYes)>;

// Tells that the client is too old, or asks whether to update.
class Panel_CheckVersion final : public IPanel {
 public:
  void SetMessage(VERSION_MSG_TYPE type, std::string_view message);
  // Replaces the callback bound before; it stays bound after a click.
  void BindCallback(VersionCallback callback) { m_callback = std::move(callback); }

  void OnAwake() override;
  void CloseClick();
  void OnYes() { Answer(true); }
  void OnNo() { Answer(false); }

  // --- nothing in the game calls these
  void BindCallback(VersionCallback_YesNo callback) { m_callback_yesno = std::move(callback); }
  void SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey);

 private:
  // Both answers end here: the callback gets the choice, then the object is destroyed.
  void Answer(bool isYes);
  Ref<Label> m_label_message;
  Ref<Object> m_frame_dark, m_button_close, m_button_yes, m_button_no;
  VersionCallback m_callback;
  VersionCallback_YesNo m_callback_yesno;
};
