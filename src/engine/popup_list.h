#pragma once
#include <string>
#include <vector>

#include "engine/operation.h"

namespace engine {
class Label;

// Shows its value; a tap opens the list of items to choose from.
class PopupList : public Component {
 public:
  std::vector<std::string> items;
  WidgetEvent change;  // on a real change by tap or code, never at the start
  std::string changeOperation;
  base::Ref<Label> label;     // shows the value
  base::Ref<Object> list;     // shown while open
  base::Ref<Object> sample;   // one row of it, with a Label; copied for each item

  const std::string& Value() const { return m_value; }
  void SetValue(std::string item);
  void SetItems(std::vector<std::string> names) { items = std::move(names); }
  bool IsOpen() const;
  void Open();
  void Close();

  static inline base::Ref<PopupList> current;  // the one notifying now

 protected:
  void Created() override;
  void Disabled() override;
  void Clicked() override;
  void Frame() override;

 private:
  void Choose(base::Ptr<Object> row);
  std::string m_value;
  std::vector<base::Ref<Object>> m_rows;
};

}  // namespace engine
