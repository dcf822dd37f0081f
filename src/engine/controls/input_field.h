#pragma once
#include <string>
#include <string_view>

#include "engine/core/math.h"
#include "engine/core/operation.h"

namespace engine {
class Label;
struct Stroke;

// A text field. A tap begins typing; only one field at a time takes the keys.
class Input : public Component {
 public:
  WidgetEvent change, submit;                    // submit: enter, on a single line
  std::string changeOperation, submitOperation;  // named by the template
  base::Ref<Label> label;                        // null: the first one on or below its object
  int limit = 0;                                 // UTF-16 units; 0 = any number
  bool password = false, multiLine = false;
  Color hintColour = Color::Hex(0xC1B5A6);
  std::string selectedSprite;  // shown by the object's sprite while typing; "" = no change

  const std::string& Value() const { return m_value; }
  void SetValue(std::string_view text);  // a text equal to the hint empties the field
  const std::string& Hint() const { return m_hint; }
  void SetHint(std::string_view text);

  bool Selected() const { return typedIn == this; }
  void Select();
  void Deselect();
  void Insert(std::string_view text);      // at the cursor
  int Cursor() const { return m_cursor; }  // in UTF-16 units
  void SetCursor(int position);

  static inline base::Ref<Input> current;  // the field whose event is running
  static inline base::Ref<Input> typedIn;  // the field that takes the keys, or null

 protected:
  void Created() override;
  void Disabled() override { Deselect(); }
  void Pressed(bool down) override;
  void Frame() override;

 private:
  friend void StepTyping();
  void Change(std::string text, int cursor);
  void Erase(int from, int to);
  void Type(const Stroke& stroke);
  void SelectNext();
  void Show();
  void ShowCaret(std::string_view before);
  std::string m_value, m_hint, m_ownSprite;
  Color m_colour;  // of the label, while it shows the hint
  base::Ref<Label> m_caret;
  int m_cursor = 0;
  bool m_allSelected = false, m_ready = false, m_showsHint = false;
  double m_blink = 0;
};

}  // namespace engine
