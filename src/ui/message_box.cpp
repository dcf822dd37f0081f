/*
 * Makes the boxes for notices and questions and hands each the caller's callback. The functions
 * share one path: Open() creates the panel, moves it to its layer and shows it, then the text,
 * captions and callback are set on it. If the panel can't be made they return null and the
 * callback is dropped without a call, so a caller must not count on an answer. A notice without a
 * callback may return a box that is already open.
 */
#include "ui/message_box.h"

#include "config/text.h"
#include "scene/sound.h"
#include "ui/panel_dialog.h"
#include "ui/panel_message_box.h"
#include "ui/ui.h"
#include "ui/usable.h"
#include "ui/vek_util.h"

namespace UI {
namespace {
// Set on a box only after Open() has shown it.
constexpr Vector3 kFront{0, 0, -200};  // in front of the panels that a question covers

// T's class name is also the name of its prefab below UI/Panel/, so renaming the class breaks the
// path.
template <class T>
Ptr<T> Open(std::string_view layerName) {
  auto box = CreatePanel<T>(std::string("UI/Panel/") + std::string(NameOf<T>()));
  if (!box) return nullptr;  // reported by the factory
  // The whole object tree has to change, because children carry layers of their own.
  if (layerName != "UI") VekUtil::ChangeLayersRecursively(box->object, layerName);
  box->SetVisible(true);
  return box;
}
Ptr<Panel_MessageBox> OpenQuestion(std::string_view message, std::string_view layerName) {
  auto box = Open<Panel_MessageBox>(layerName);
  if (box) box->SetMessage(MESSAGETYPE::YESNO, MessageText(message));
  return box;
}
}  // namespace

std::string MessageText(std::string_view message) {
  // An empty result counts as "no such key". A key whose text is empty therefore shows its own
  // name.
  std::string text(TEXT::MESSAGE(message));
  return text.empty() ? std::string(message) : text;
}

// Only a notice without a callback may share an open box. With one, the open box would answer its
// own callback and the new one would never be called.
Ptr<IPanel> MessageBox(std::string_view message, MessageCallback callback, std::string_view layerName) {
  // If the same notice is open already, it comes to the top: the button that caused it can be tapped again.
  if (!callback)
    for (auto& open : GetRoot()->AllBelow<Panel_MessageBox>())
      if (open->Tells(MessageText(message))) {
        // The box stays on the layer it was opened on; layerName counts only for a new box.
        open->SetVisible(true);  // above what has opened since
        return open;
      }
  auto box = Open<Panel_MessageBox>(layerName);
  if (!box) return nullptr;
  box->SetMessage(MESSAGETYPE::INFO, MessageText(message));
  box->BindCallback(std::move(callback));
  return box;
}
Ptr<IPanel> MessageBox_YesNo(std::string_view message, MessageCallback_YesNo callback, std::string_view layerName) {
  auto box = OpenQuestion(message, layerName);
  if (!box) return nullptr;
  box->BindCallback(std::move(callback));
  box->object->SetLocalPosition(kFront);
  return box;
}
// The number travels with the callback and comes back as its second argument, so one handler can
// serve several questions.
Ptr<IPanel> MessageBox_YesNo(std::string_view message, MessageCallback_YesNoParam callback, int param,
                             std::string_view layerName) {
  auto box = OpenQuestion(message, layerName);
  if (!box) return nullptr;
  box->BindCallback(std::move(callback), param);
  box->object->SetLocalPosition(kFront);
  return box;
}
// Unlike the two forms above, this one takes no layer and leaves the box where its prefab puts it,
// without kFront. The sound plays even if the box can't be made.
Ptr<IPanel> MessageBox_YesNo(std::string_view message, std::string_view yesKey, std::string_view noKey,
                             MessageCallback_YesNo callback, std::string_view SoundPath) {
  if (!SoundPath.empty()) SOUND::PlaySound(SoundPath);
  auto box = OpenQuestion(message, "UI");
  if (!box) return nullptr;
  box->SetYesNoMsgKey(yesKey, noKey);
  box->BindCallback(std::move(callback));
  return box;
}
Ptr<IPanel> AskToLeave(std::string_view message, MessageCallback_YesNo callback) {
  auto box = MessageBox_YesNo(message, "QUIT_OK", "QUIT_CANCEL", std::move(callback));
  if (!box) return nullptr;
  // The buttons are found by name in the prefab of Panel_MessageBox. Only the look changes: the
  // callback still gets true for Button_Yes, which here means leaving.
  SetGold(box->object->Find("Button_Yes"), false);
  SetGold(box->object->Find("Button_No"), true);
  return box;
}
Ptr<IPanel> MessageBox_YesNoCheckBox(std::string_view message, std::string_view checkboxMsg,
                                     MessageCallback_YesNoCheckbox callback, std::string_view layerName) {
  auto box = Open<Panel_MessageBoxCheckBox>(layerName);
  if (!box) return nullptr;
  box->SetMessage(MESSAGETYPE::YESNO, MessageText(message));
  box->SetCheckboxText(checkboxMsg);
  box->BindCallback(std::move(callback));
  box->object->SetLocalPosition(kFront);
  return box;
}
// The toggle has a callback of its own, so its state reaches the caller apart from the answer.
Ptr<IPanel> MessageBoxInfo1(std::string_view message, std::string_view yesKey, std::string_view noKey, bool isUseTog,
                            std::string_view layerName, MessageCallback_YesNo callback,
                            MessageCallback_Toggle callbackTog) {
  auto box = Open<Panel_MessageBoxInfo1>(layerName);
  if (!box) return nullptr;
  box->SetYesNoMsgKey(yesKey, noKey);
  box->SetMessage(MessageText(message), isUseTog);
  box->BindCallback(std::move(callback));
  box->BindToggle(std::move(callbackTog));
  return box;
}

void Dialog(std::string_view key) {
  // The test comes first, so "None" neither creates nor shows the panel.
  if (key != "None") SetVisiblePanel<Panel_Dialog>(true)->BindDialog(key);
}

}  // namespace UI
