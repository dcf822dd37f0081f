/*
 * Edits text from key strokes and shows it in a label with a caret. StepTyping hands the strokes
 * to the field in typedIn, Type turns them into insertions, erasures or cursor moves, and the
 * edits meet in Change, which applies the limit, redraws and raises the event. Show then builds
 * the visible text from the value, the input method's unfinished text or the hint, and ShowCaret
 * puts the caret where the cursor stands. Cursor positions count UTF-16 units, while FirstPlace
 * and the cutting in Show work with byte offsets.
 */
#include "engine/controls/input_field.h"

#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/input_steps.h"
#include "engine/text/text_measure.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"

namespace engine {
using base::TextLength;
using base::TextPart;

namespace {
// The first position from which isSo holds, else the end of the text. A binary search, as measuring is slow.
std::size_t FirstPlace(std::string_view text, const auto& isSo) {
  // Holds the byte offset at which each character starts, so a cut there never splits one. isSo
  // must stay true once it is true, or the binary search ends at a wrong place.
  std::vector<std::size_t> places;
  for (std::size_t at = 0; at < text.size(); base::NextCharacter(text, at)) places.push_back(at);
  const auto first = std::ranges::partition_point(places, [&](std::size_t at) { return !isSo(at); });
  return first == places.end() ? text.size() : *first;
}

float WidthOf(const Label& label, std::string_view text) {
  auto& shared = TextMeasure::Current();
  // The measuring settings are shared, so the label's are swapped in for one measurement and the
  // former ones put back.
  auto before =
      std::exchange(shared, {label.Font(), label.FontSize(), label.FontStyle(), 1, label.Spacing(), label.Markup()});
  float width = TextMeasure::Size(text).x;
  shared = before;
  return width;
}
// Drops control characters, and line breaks too unless the field has several lines. Without the
// cast, the bytes of a multi-byte character would be negative where char is signed, and would be
// lost.
std::string Printable(std::string_view text, bool multiLine) {
  std::string clean;
  for (char c : text)
    if (static_cast<unsigned char>(c) >= 32 || (c == '\n' && multiLine)) clean += c;
  return clean;
}
}  // namespace

void Input::Created() {
  change.BindOperation(*this, changeOperation);
  submit.BindOperation(*this, submitOperation);
  if (!label) label = object->GetBelow<Label>();
  if (!label) return;
  label->SetMarkup(false);  // shows the typed text literally
  // Show does nothing before this, so a value or hint that was set earlier first appears here.
  m_ready = true;
  Show();
}

// Raises the change event just as typing does, if the text differs, and puts the cursor at the
// end.
void Input::SetValue(std::string_view text) {
  std::string value(text == m_hint ? "" : text);
  Change(value, TextLength(value));
}
void Input::SetHint(std::string_view text) {
  m_hint = text;
  Show();
}
void Input::SetCursor(int position) {
  m_cursor = std::clamp(position, 0, TextLength(m_value));
  m_allSelected = false;
  m_blink = 0;
  Show();
}
void Input::Change(std::string text, int cursor) {
  if (limit > 0) text = TextPart(text, 0, limit);
  m_cursor = std::clamp(cursor, 0, TextLength(text));
  m_allSelected = false;
  m_blink = 0;
  // Must be compared before the move below. An equal text still moves the cursor and redraws, but
  // raises no event.
  bool changed = m_value != text;
  m_value = std::move(text);
  Show();
  if (!changed) return;
  // Putting the former field back keeps current right when a listener changes another field: after
  // the inner event it names the outer one again.
  auto before = std::exchange(current, this);
  change(object);
  current = before;
}

void Input::Insert(std::string_view text) {
  std::string part = Printable(text, multiLine);
  if (m_allSelected) return Change(part, TextLength(part));
  // With a limit of 10 and 8 units in the value, "abc" goes in as "ab". Cutting the new part here,
  // and not the result in Change, keeps the text behind the cursor.
  int room = limit > 0 ? limit - TextLength(m_value) : TextLength(part);
  part = TextPart(part, 0, std::max(0, room));
  Change(TextPart(m_value, 0, m_cursor) + part + TextPart(m_value, m_cursor), m_cursor + TextLength(part));
}
// Takes out the units from `from` up to `to`, or the whole value when all is selected. An empty
// range changes nothing and raises no event.
void Input::Erase(int from, int to) {
  if (m_allSelected) return Change("", 0);
  from = std::max(0, from);
  if (from < to) Change(TextPart(m_value, 0, from) + TextPart(m_value, to), from);
}

// --- typing

void Input::Select() {
  if (Selected() || !IsActive()) return;
  // Deselect sets typedIn to null, so it has to run before this field is stored there.
  if (typedIn) typedIn->Deselect();
  typedIn = this;
  if (auto frame = object->Get<Sprite>(); frame && !selectedSprite.empty()) {
    m_ownSprite = frame->SpriteName();
    frame->SetSpriteName(selectedSprite);
  }
  // Also redraws, which takes the hint away and brings up the caret.
  SetCursor(TextLength(m_value));
}
void Input::Deselect() {
  if (!Selected()) return;
  // Cleared before Show, which asks Selected() whether the hint may return and the caret must go.
  typedIn = nullptr;
  InputDevice::entry.wanted = false;
  if (auto frame = object->Get<Sprite>(); frame && !selectedSprite.empty()) frame->SetSpriteName(m_ownSprite);
  Show();
}
void Input::Pressed(bool down) {
  if (!down) return;
  // The first press only selects the field, with the cursor at the end; a further press places the
  // cursor.
  if (!Selected()) return Select();
  if (!label || multiLine || password) return;
  // Moves the cursor to the gap between characters that is nearest to the finger.
  float wanted = Pointer::LocalPoint(*label->object, Pointer::Touch().position).x - label->Area().x, nearest = 1e30f;
  int length = TextLength(m_value), place = length, shown = TextLength(label->Text());
  for (int i = length - shown; i <= length; ++i) {
    float distance = std::abs(WidthOf(*label, TextPart(m_value, length - shown, i - length + shown)) - wanted);
    if (distance < nearest) {
      nearest = distance;
      place = i;
    }
  }
  SetCursor(place);
}

void Input::Frame() {
  if (!Selected()) return;
  // Unscaled time, so the caret blinks at the same pace when the game is slowed. Showing the text
  // each frame also picks up what the input method is composing.
  m_blink += static_cast<double>(Time::RealFrame());
  Show();
}

void StepTyping() {
  base::Ref<Input> field = Input::typedIn;
  if (!field) return;
  if (InputDevice::NewTouch()) {  // a touch elsewhere ends the typing
    auto& pressed = Pointer::Touch().pressed;
    if (!pressed || !pressed->IsBelow(*field->object)) field->Deselect();
  }
  // A stroke may select another field, which gets the rest. The back key only ends the typing.
  for (auto& stroke : InputDevice::Strokes())
    if (Input::typedIn) base::Guarded("typing", [&] { Input::typedIn->Type(stroke); });
  // Reached only if a field was typing when this step began, even if a stroke or touch has ended
  // that since.
  if (InputDevice::BackKey()) InputDevice::Swallow(Key::Back);
}

void Input::Type(const Stroke& stroke) {
  if (stroke.key != Key::Count && !InputDevice::Composing().empty()) return;  // meant for the input method
  // The next gap on either side of a position, never inside a surrogate pair.
  auto before = [&](int position) { return TextLength(TextPart(m_value, 0, position - 1)); };
  // Take a letter and a surrogate pair, three units in all. A step right from 1 tries 2, finds
  // that only one unit can be cut off whole, and goes to 3; a step left from 3 asks for 2 units
  // and gets 1. SetCursor clamps a result beyond the end.
  auto behind = [&](int position) {
    int next = position + 1;
    return TextLength(TextPart(m_value, 0, next)) < next ? next + 1 : next;
  };
  switch (stroke.key) {
    case Key::Count: return Insert(stroke.text);
    case Key::Paste: return Insert(InputDevice::ReadClipboard());
    case Key::Backspace: return Erase(before(m_cursor), m_cursor);
    case Key::Delete: return Erase(m_cursor, behind(m_cursor));
    case Key::Left: return SetCursor(before(m_cursor));
    case Key::Right: return SetCursor(behind(m_cursor));
    case Key::Home: return SetCursor(0);
    case Key::End: return SetCursor(TextLength(m_value));
    // The selection is all or nothing; SetCursor and Change end it.
    case Key::SelectAll: m_allSelected = !m_value.empty(); return;
    case Key::Copy:
    case Key::Cut:
      // Without a selection there is nothing to copy, and a password field does not give out its
      // text here.
      if (!m_allSelected || password) return;
      InputDevice::WriteClipboard(m_value);
      if (stroke.key == Key::Cut) Change("", 0);
      return;
    case Key::Tab: return SelectNext();
    case Key::Back: return Deselect();
    case Key::Enter:
      if (multiLine) return Insert("\n");
      {
        auto others = std::exchange(current, this);
        submit(object);
        current = others;
      }
      return;
    case Key::Up:
    case Key::Down: return;
  }
}

// The next field of the same screen that can be typed in.
void Input::SelectNext() {
  // The loop below climbs to the root without stopping at the first DrawPanel, so the outermost
  // one counts as the screen and fields in sibling panels are found too. Without a panel the
  // search stays on the field's own object.
  base::Ptr<Object> screen = object;
  for (auto o = object; o; o = o->Parent())
    if (o->Get<DrawPanel>()) screen = o;
  auto fields = screen->AllBelow<Input>();
  std::erase_if(fields, [](auto& f) { return !f->IsActive(); });
  auto self = std::find(fields.begin(), fields.end(), base::Ptr<Input>(this));
  // After the last field comes the first again; a lone field stays selected.
  if (fields.size() > 1 && self != fields.end()) (self + 1 == fields.end() ? fields.front() : self[1])->Select();
}

// --- what the player sees

void Input::Show() {
  if (!m_ready || !label) return;
  std::string text = m_value;
  std::string composing(Selected() ? InputDevice::Composing() : "");
  if (password) {
    text.clear();
    // One star for each UTF-16 unit, not for each character, so that m_cursor fits the stars as it
    // fits the value.
    for (int i = 0, n = TextLength(m_value); i < n; ++i) text += '*';
  }
  bool hint = text.empty() && composing.empty() && !Selected();
  if (hint) text = m_hint;
  // The composing text is shown at the cursor but is not part of m_value, so neither the limit nor
  // the change event knows of it yet.
  std::string before = TextPart(text, 0, m_cursor) + composing;
  text = before + TextPart(text, m_cursor);

  // A line that is too long shows the part in which the cursor stands.
  if (auto field = object->Get<Widget>(); field && !multiLine && !hint) {
    Rect area = field->Area();
    float left = object->ToLocal(label->object->Position()).x - area.x;
    // The margin comes off both sides. A left-pivoted label gives its own distance from the
    // field's edge, at most a quarter of the width: 10 in a field of 200 leaves 180. Other pivots
    // use 8.
    float room = area.width - 2 * (label->PivotPoint() == Pivot::Left || label->PivotPoint() == Pivot::TopLeft
                                       ? std::clamp(left, 0.0f, area.width / 4)
                                       : 8.0f);
    const auto fits = [&](std::string_view part) { return WidthOf(*label, part) <= room; };
    if (!fits(text)) {
      // Cuts from the left until the text up to the cursor fits, then from the right until the
      // rest fits, so the cursor stays in view. Both strings lose the same bytes, as text begins
      // with before.
      const std::size_t first = FirstPlace(before, [&](std::size_t at) { return fits(before.substr(at)); });
      before.erase(0, first);
      text.erase(0, first);
      const std::size_t last = FirstPlace(text, [&](std::size_t at) {
        // Steps over the character, so the test asks whether the text including it still fits.
        // What stands before the cursor is never cut here.
        base::NextCharacter(text, at);
        return at > before.size() && !fits(text.substr(0, at));
      });
      text.resize(last);
    }
  }
  if (label->Text() != text) label->SetText(text);
  if (hint != m_showsHint) {
    m_showsHint = hint;
    // Stored only on the way into the hint; in a later call the label already has the hint's
    // colour.
    if (hint) m_colour = label->Colour();
    label->SetColour(hint ? hintColour : m_colour);
  }
  ShowCaret(before);
}

void Input::ShowCaret(std::string_view before) {
  // Visible in the first half of each second. Edits and cursor moves set m_blink to 0, so the
  // caret shows right after them.
  bool shown = Selected() && std::fmod(m_blink, 1.0) < 0.5;
  if (!m_caret) {
    if (!shown) return;
    // Made when it is first needed, beside the text's label and one depth above it, with the
    // label's font and size as they are then.
    auto place = Object::Make("caret", label->object->Parent());
    place->SetLayer(object->Layer());
    m_caret = place->Add<Label>();
    m_caret->SetMarkup(false);
    m_caret->SetFont(label->Font());
    m_caret->SetFontSize(label->FontSize());
    m_caret->SetText("|");
    m_caret->SetDepth(label->Depth() + 1);
    m_caret->SetPivot(Pivot::Left);
  }
  if (m_caret->IsEnabled() != shown) m_caret->SetEnabled(shown);
  if (!Selected()) return;
  m_caret->SetColour(label->Colour());
  Rect area = label->Area();
  // Without a line break rfind gives npos, and adding 1 wraps to 0: the whole text is the line.
  auto line = before.substr(before.rfind('\n') + 1);
  float lines = static_cast<float>(std::count(before.begin(), before.end(), '\n'));
  // Each line gets an equal share of the label's height. In a label 40 high with two lines, a
  // caret in the second stands 1.5 * 20 = 30 below the top.
  float height = area.height / static_cast<float>(std::max(1, label->LineCount()));
  Vector3 local{area.x + WidthOf(*label, line) - static_cast<float>(m_caret->Width()) / 2 + 1,
                area.Top() - (lines + 0.5f) * height};
  Vector3 world = label->object->ToWorld(local);
  m_caret->object->SetPosition(world);
  InputDevice::entry.wanted = true;
  if (auto camera = Pointer::Camera()) {
    // The caret's lower and upper ends in screen pixels give the entry a place one pixel wide.
    Vector3 low = camera->WorldToScreen(label->object->ToWorld({local.x, local.y - height / 2}));
    Vector3 high = camera->WorldToScreen(label->object->ToWorld({local.x, local.y + height / 2}));
    InputDevice::entry.place = {low.x, low.y, 1, high.y - low.y};
  }
}

DESCRIBE(Input) {
  type.Member("change", &T::changeOperation).Member("submit", &T::submitOperation).Member("label", &T::label);
  type.Member("limit", &T::limit).Member("password", &T::password).Member("multiLine", &T::multiLine);
  type.Member("hintColour", &T::hintColour).Member("selectedSprite", &T::selectedSprite);
  type.Property("hint", &T::Hint, &T::SetHint).Property("value", &T::Value, &T::SetValue);
}

}  // namespace engine
