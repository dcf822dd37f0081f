#pragma once
#include "ui/panel.h"

namespace engine {
class Label;
}

// One message and one button. The text is finished: callers look it up.
class Panel_Word final : public IPanel {
 public:
  void Init(std::string_view message);
  void OnAwake() override;
  void OnBtnClick() { SetVisible(false); }

 private:
  Ref<Label> mText;
};

// A hint that closes with a touch beside it.
class Panel_Message final : public IPanel {
 public:
  void Init(std::string_view message);
  void OnAwake() override;

 private:
  Ref<Label> mText;
};

// A note with one button.
class Panel_MessageConfirm final : public IPanel {
 public:
  void Init(std::string_view message);
  void OnAwake() override;

 private:
  Ref<Label> mText;
};

// Rules and help, opened by the "?" of many screens; closes with a touch beside the text.
class Panel_Instruction final : public IPanel {
 public:
  void Init(std::string_view title, std::string_view detail);
  void OnAwake() override;
  void OnClickClose() { SetVisible(false); }

 private:
  Ref<Label> mTitle, mDetail;
};

// A plain backdrop.
class Panel_DefaultBack final : public IPanel {
 public:
  void OnAwake() override;
};
