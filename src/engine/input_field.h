#pragma once
#include <string>
#include <string_view>

#include "engine/math.h"
#include "engine/operation.h"

namespace engine {
class Label;
class Widget;

// A text field. Only one is typed in at a time.
class Input : public Component {
 public:
  WidgetEvent change, submit;  // submit: enter on a single line
  std::string changeOperation, submitOperation;
  base::Ref<Label> label;
  base::Ref<Widget> caret;
  int limit = 0;  // characters; 0 = any number
  bool password = false, multiLine = false;
  Color hintColour{0.6f, 0.6f, 0.6f};

  const std::string& Value() const { return m_value; }
  void SetValue(std::string text);  // the hint's own text empties the field
  const std::string& Hint() const { return m_hint; }
  void SetHint(std::string text);

  bool Selected() const;  // the player types here
  void Select();
  void Deselect();
  void Insert(std::string_view text);  // at the cursor
  int Cursor() const { return m_cursor; }  // in UTF-16 units

  static inline base::Ref<Input> current;  // being typed in, or set by code, during its notice

 protected:
  void Created() override;
  void Disabled() override;
  void Pressed(bool down) override;
  void Frame() override;

 private:
  void Change(std::string text, int cursor);
  void Erase(int from, int to);
  void Show();
  std::string m_value, m_hint;
  int m_cursor = 0;
  Color m_colour;
  bool m_known = false;
};

}  // namespace engine
