/*
 * Shows a value and lets the player pick another from rows copied from a sample. Open makes a row
 * for each item, and Choose turns the tapped row into an index, closes the list and hands the item
 * to SetValue. While the list is open, items must keep its order, since rows and items are matched
 * by index.
 */
#include "engine/controls/popup_list.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/platform/input_device.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"

namespace engine {

void PopupList::Created() {
  change.BindOperation(*this, changeOperation);
  if (sample) sample->SetActive(false);
  if (list) list->SetActive(false);
  StartWith(m_value);
}
void PopupList::StartWith(std::string item) {
  m_value = std::move(item);
  if (label) label->SetText(m_value);
}
void PopupList::SetValue(std::string item) {
  if (m_value == item) return;
  StartWith(std::move(item));
  auto before = std::exchange(current, this);
  change(object);
  current = before;
}

bool PopupList::IsOpen() const { return list && list->Active(); }
void PopupList::Open() {
  if (!list || !sample || !IsActive() || IsOpen()) return;
  auto shape = sample->GetBelow<Widget>();
  float height = shape ? static_cast<float>(shape->Height()) : 40;
  for (std::size_t i = 0; i < items.size(); ++i) {
    auto row = Copy(sample, sample->Parent());
    // The first row lies on the sample; at a height of 40 the third is 80 lower.
    row->SetLocalPosition(sample->LocalPosition() - Vector3(0, height * static_cast<float>(i)));
    row->SetActive(true);
    row->GetBelow<Label>()->SetText(items[i]);
    Listen(row).click = base::Bind(this, &PopupList::Choose);
    m_rows.push_back(row);
  }
  list->SetActive(true);
}
void PopupList::Close() {
  if (!IsOpen()) return;
  list->SetActive(false);
  for (auto& row : m_rows) Destroy(row);
  m_rows.clear();
}
void PopupList::Choose(base::Ptr<Object> row) {
  // Has to be found before Close empties m_rows.
  auto index =
      static_cast<std::size_t>(std::find(m_rows.begin(), m_rows.end(), base::Ref<Object>(row)) - m_rows.begin());
  Close();
  if (index < items.size()) SetValue(items[index]);
}
// A touch anywhere else closes the list.
void PopupList::Frame() {
  if (!IsOpen() || !InputDevice::NewTouch()) return;
  auto& pressed = Pointer::Touch().pressed;
  // Touches on the object itself are left to Clicked: closed here, the list would be opened again
  // by the click that follows.
  if (!pressed || !(pressed->IsBelow(*object) || pressed->IsBelow(*list))) Close();
}

DESCRIBE(PopupList) {
  type.Member("items", &T::items).Member("change", &T::changeOperation);
  type.Member("label", &T::label).Member("list", &T::list).Member("sample", &T::sample);
  type.Property("value", &T::Value, &T::StartWith);
}

}  // namespace engine
