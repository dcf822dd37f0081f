#pragma once
#include "config/data_list.h"
#include "engine/text/font.h"
#include "ui/panel.h"

namespace engine {
class Input;
}

// The faces that can stand in a line of the chat.
class Panel_ChatEmoticon final : public IPanel {
 public:
  void OnAwake() override;
  void SetShowMode(bool channelMode);  // before it is shown: above the window's bar, or that of private talks

 private:
  void UpdateInput(Ptr<Input> field);
};

// The faces that the player's character can make, for everybody near to see.
class Panel_Emoticon final : public IPanel {
 public:
  void OnAwake() override;
};

// A button that writes a face at the end of a field, or takes the last thing there away.
class FaceItem final : public View {
 public:
  Ref<Input> input;
  bool isDelButton = false;
  void SetSymbol(const Symbol& symbol);

 protected:
  void Created() override;

 private:
  void OnFaceClick();
  void DeleteLast();
  Symbol mSymbol;
  static inline std::vector<std::string> lastInput;  // the sequences that were written, the oldest first
};

class ListItem_ChatEmoticon final : public View {
 public:
  void Bind(Row info);  // of "ChatEmoticon"
};

class ListItem_Emoticon final : public View {
 public:
  void Bind(Row info);  // of "Emoticon"

 private:
  void OnClick();
  Row m_emoticon_info;
};

// The same for a pose, which the player's character takes. No screen lists poses.
class ListItem_Pose final : public View {
 public:
  void Bind(Row info);  // of "Pose"

 private:
  void OnClick();
  Row m_pose;
};
