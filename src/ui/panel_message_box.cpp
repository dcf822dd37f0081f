/*
 * Fills and lays out the message boxes and passes the player's answer on. A caller sets the text
 * and binds callbacks; a button then leads to Answer, or to closing the panel and so to
 * AfterClose. In Panel_MessageBox these are two separate ends, each destroying the object, while
 * Panel_MessageBoxInfo1 goes from Answer through AfterClose as well. Callbacks are emptied as they
 * are called, so a bound one runs once at most, except the toggle's, which stays bound.
 */
#include "ui/panel_message_box.h"

#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/inline_icons.h"
#include "ui/ui_label.h"

COMPONENT(Panel_MessageBox, OnYes, OnNo)
COMPONENT(Panel_MessageBoxCheckBox)
COMPONENT(Panel_MessageBoxInfo1, OnYes, OnNo, OnToggleValChanged)

namespace {
void SetCaption(const Ref<Object>& button, std::string_view key) {
  button->Find("Label")->GetOrAdd<UI_Label>()->SetText(key);
}
}  // namespace

void Panel_MessageBox::OnAwake() {
  m_label_message = Child<Label>("Label_Message");
  m_frame_dark = Child("Sprite_Background_Dark");
  m_button_close = Child("Button_Close");
  m_button_yes = Child("Button_Yes");
  m_button_no = Child("Button_No");
}
void Panel_MessageBox::SetMessage(MESSAGETYPE type, std::string_view message) {
  m_type = type;
  // ERROR is laid out like INFO, with a close button and the lower clip of 267. WAIT shows none of
  // the three buttons.
  bool asks = type == MESSAGETYPE::YESNO, waits = type == MESSAGETYPE::WAIT;
  m_button_yes->SetActive(asks);
  m_button_no->SetActive(asks);
  m_button_close->SetActive(!asks && !waits);
  m_frame_dark->SetActive(asks || waits);
  if (auto sign = object->Find("wait")) sign->SetActive(waits);
  GetUIPanel()->SetClip({0, 0, 396, asks ? 330.0f : 267.0f});
  if (m_label_message) m_label_message->SetText(message);
}
bool Panel_MessageBox::Tells(std::string_view message) const {
  // Compares with INFO only, so an ERROR box with the same words doesn't count.
  return IsVisible() && m_type == MESSAGETYPE::INFO && m_label_message && m_label_message->Text() == message;
}
void Panel_MessageBox::SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey) {
  SetCaption(m_button_yes, yesKey);
  SetCaption(m_button_no, noKey);
}
void Panel_MessageBox::SetFontSize(int size) { m_label_message->SetFontSize(size); }
void Panel_MessageBox::BindCallback(MessageCallback_YesNoParam callback, int param) {
  m_callback_yesnoParam = std::move(callback);
  myParam = param;
}
// Calls each callback once, in this order. An exception from one of them doesn't keep the box open.
void Panel_MessageBox::Answer(bool isYes) {
  Guarded("answer", [&] { std::exchange(m_callback_yesno, nullptr)(isYes); });
  Guarded("answer", [&] { std::exchange(m_callback_yesnoParam, nullptr)(isYes, myParam); });
  Guarded("answer", [&] {
    if (isYes) OnClickYes();
    else OnClickNo();
  });
  // Destroying the object without hiding it first skips AfterClose, so m_callback isn't called for
  // an answer.
  engine::Destroy(object);
}
void Panel_MessageBox::AfterClose() {
  Guarded("box closed", [&] { std::exchange(m_callback, nullptr)(); });
  engine::Destroy(object);
}

void Panel_MessageBoxCheckBox::OnAwake() {
  // The base class finds the label and the buttons that SetMessage uses.
  Panel_MessageBox::OnAwake();
  checkbox_message = Child<Label>("Label_CheckBox");
  myTog = Child<Toggle>("Toggle");
}
void Panel_MessageBoxCheckBox::SetCheckboxText(std::string_view msg) { checkbox_message->SetText(msg); }
void Panel_MessageBoxCheckBox::BindCallback(MessageCallback_YesNoCheckbox callback, bool isChecked) {
  m_callback_yesnoCheckbox = std::move(callback);
  myTog->SetValue(isChecked);
}
// Answer calls this before it destroys the box, so the toggle can still be read.
void Panel_MessageBoxCheckBox::OnClickYes() { std::exchange(m_callback_yesnoCheckbox, nullptr)(true, myTog->Value()); }
void Panel_MessageBoxCheckBox::OnClickNo() { std::exchange(m_callback_yesnoCheckbox, nullptr)(false, myTog->Value()); }

void Panel_MessageBoxInfo1::OnAwake() {
  m_label_message = Child<Label>("Label_Message");
  m_toggle = Child<Toggle>("Toggle");
  m_frame_dark = Child("Sprite_Background_Dark");
  m_button_close = Child("Button_Close");
  m_button_yes = Child("Button_Yes");
  m_button_no = Child("Button_No");
  m_sprite_ico = Child<Sprite>("Sprite_ICO");
}
void Panel_MessageBoxInfo1::SetYesNoMsgKey(std::string_view yesKey, std::string_view noKey) {
  SetCaption(m_button_yes, yesKey);
  SetCaption(m_button_no, noKey);
}
void Panel_MessageBoxInfo1::SetMessage(std::string_view message, bool isUseToggle) {
  m_button_yes->SetActive(true);
  m_button_no->SetActive(true);
  m_button_close->SetActive(false);
  m_frame_dark->SetActive(true);
  GetUIPanel()->SetClip({0, 0, 396, 330});
  // False leaves the toggle as it is, so the layout below looks at the object and not at this
  // parameter.
  if (isUseToggle) m_toggle->object->SetActive(true);
  if (!m_label_message) return;

  auto layout = UI::LayOutIcons(message, *m_label_message, m_sprite_ico->Atlas().Get());
  m_label_message->SetText(layout.text);
  // The text is in the middle of the sheet, which extends over the toggle's place while there is no toggle.
  const bool small = m_toggle->object->Active();
  // Both layouts share the top edge: 57 + 190 / 2 = 152 and 29 + 246 / 2 = 152. Only the bottom
  // moves, from -38 with the toggle to -94 without it.
  const float middle = small ? 57 : 29;
  auto page = object->Find("page")->Get<Sprite>();
  page->SetSize(page->Width(), small ? 190 : 246);
  page->object->SetLocalPosition({0, middle, 0});
  // Centres the text: a width of 200 starts at x = -100. The pictures are placed from the same
  // point.
  m_label_message->object->SetLocalPosition({-layout.width / 2, middle, 0});
  // A second message would otherwise keep the first one's pictures.
  for (auto& old : m_icons) engine::Destroy(old);
  m_icons.clear();
  for (auto& icon : layout.icons) {
    auto copy = Copy(m_sprite_ico->object, object);
    copy->Get<Sprite>()->SetSpriteName(icon.sprite);
    // With the text at x = -100, an offset of 40 and a gap of 20, the picture is placed at -100 +
    // 40 + 10 = -50.
    copy->SetLocal(m_label_message->object->LocalPosition() + Vector3(icon.offset.x + layout.gap / 2, icon.offset.y),
                   {}, {1, 1, 1});
    copy->SetActive(true);
    m_icons.push_back(copy);
  }
}
void Panel_MessageBoxInfo1::OnToggleValChanged() { m_callback_toggle(m_toggle->Value()); }
void Panel_MessageBoxInfo1::Answer(bool isYes) {
  Guarded("answer", [&] { std::exchange(m_callback_yesno, nullptr)(isYes); });
  // Hiding leads through EndHide to AfterClose, which runs m_callback and destroys the box.
  SetVisible(false);
}
void Panel_MessageBoxInfo1::AfterClose() {
  Guarded("box closed", [&] { std::exchange(m_callback, nullptr)(); });
  engine::Destroy(object);
}
