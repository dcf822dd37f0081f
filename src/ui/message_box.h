#pragma once
#include <string_view>

#include "base/callback.h"

class IPanel;

using MessageCallback = Callback<void()>;
using MessageCallback_YesNo = Callback<void(bool isYes)>;
using MessageCallback_YesNoParam = Callback<void(bool isYes, int param)>;
using MessageCallback_YesNoCheckbox = Callback<void(bool isYes, bool isChecked)>;
using MessageCallback_Toggle = Callback<void(bool isChecked)>;

// Notices and questions. Each call makes a box of its own, which ends with its answer.
//
// `message` is the key of a message, or finished text. Captions of buttons are keys: "MESSAGE_YES", "MESSAGE_NO",
// "MESSAGE_PAY". Boxes on the layer "UI_Overstory" show above everything.
namespace UI {

std::string MessageText(std::string_view message);  // the key's text, or the text itself

Ptr<IPanel> MessageBox(std::string_view message, MessageCallback callback = nullptr, std::string_view layerName = "UI");

Ptr<IPanel> MessageBox_YesNo(std::string_view message, MessageCallback_YesNo callback = nullptr,
                             std::string_view layerName = "UI");
Ptr<IPanel> MessageBox_YesNo(std::string_view message, MessageCallback_YesNoParam callback, int param,
                             std::string_view layerName = "UI");
Ptr<IPanel> MessageBox_YesNo(std::string_view message, std::string_view yesKey, std::string_view noKey,
                             MessageCallback_YesNo callback = nullptr, std::string_view SoundPath = {});

// Asks whether to leave before the end. The gold button is the one to stay.
Ptr<IPanel> AskToLeave(std::string_view message, MessageCallback_YesNo callback);

// With a box to tick, empty at first.
Ptr<IPanel> MessageBox_YesNoCheckBox(std::string_view message, std::string_view checkboxMsg,
                                     MessageCallback_YesNoCheckbox callback = nullptr,
                                     std::string_view layerName = "UI");
// "%" and the four characters of a sprite's name stand for a small picture in the text.
Ptr<IPanel> MessageBoxInfo1(std::string_view message, std::string_view yesKey, std::string_view noKey, bool isUseTog,
                            std::string_view layerName = "UI", MessageCallback_YesNo callback = nullptr,
                            MessageCallback_Toggle callbackTog = nullptr);

// --- nothing in the game calls this
void Dialog(std::string_view key);  // a row of the table "Dialog"; "None" shows nothing

}  // namespace UI
