#pragma once
#include <string>
#include <string_view>

#include "engine/component.h"

// The screen of the launcher and the updater: a line of text, the progress of a download, and a box with two buttons.
class GuideUI final : public engine::Component {
 public:
  enum Box { Question = 2, Failure = 3, WriteFailure = 4 };  // they differ in the words on the buttons
  void CreateBackPanel();
  void ShowInfo(std::string_view strInfo);
  base::Ptr<engine::Object> ShowMBox(int iType, std::string_view strInfo, base::Callback<void()> onMok,
                                     base::Callback<void()> onMCancel, std::string_view strTitle = {});
};
