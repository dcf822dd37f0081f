#pragma once
#include <string>
#include <vector>

#include "engine/core/operation.h"

namespace engine {
class Label;

// A drop-down list: shows the chosen value; a tap opens the items to choose from.
class PopupList : public Component {
 public:
  std::vector<std::string> items;
  WidgetEvent change;           // when a tap or code changes the value, never at the start
  std::string changeOperation;  // named by the template
  base::Ref<Label> label;       // shows the value
  base::Ref<Object> list;       // shown while it is open
  base::Ref<Object> sample;     // a row in `list` with a Label, copied downwards for each item

  const std::string& Value() const { return m_value; }
  void SetValue(std::string item);
  void StartWith(std::string item);  // the template's value: raises no event

  bool IsOpen() const;
  void Open();
  void Close();

  static inline base::Ref<PopupList> current;  // the one whose event is running

 protected:
  void Created() override;
  void Disabled() override { Close(); }
  void Clicked() override {
    if (IsOpen()) Close();
    else Open();
  }
  void Frame() override;

 private:
  void Choose(base::Ptr<Object> row);
  std::string m_value;
  std::vector<base::Ref<Object>> m_rows;
};

}  // namespace engine
