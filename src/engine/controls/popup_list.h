#pragma once
#include <string>
#include <vector>

#include "engine/core/operation.h"

namespace engine {
class Label;

// Shows its value; a tap opens the list of items to choose from.
class PopupList : public Component {
 public:
  std::vector<std::string> items;
  WidgetEvent change;           // on a real change by tap or code, never at the start
  std::string changeOperation;  // named by the template
  base::Ref<Label> label;       // shows the value
  base::Ref<Object> list;       // shown while it is open
  base::Ref<Object> sample;     // in it: one row with a Label, copied for each item, downwards

  const std::string& Value() const { return m_value; }
  void SetValue(std::string item);
  void StartWith(std::string item);  // the template's value: nobody is told

  bool IsOpen() const;
  void Open();
  void Close();

  static inline base::Ref<PopupList> current;  // the one notifying now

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
