#pragma once
#include "base/callback.h"
#include "engine/core/object.h"

// The notice over a button that records speech. There is one at a time.
namespace ToastManager {
enum class Toast { RecordAnim = 1, ShortTime, ReleaseToCancel, FinishRecord };
// An empty msg: the text of its kind. Without a timeOut it stays.
void Show(Ptr<Object> anchor, Toast toast, std::string_view msg = {}, float timeOut = 0,
          Callback<void()> onTimeOut = nullptr);
void Hide();
}  // namespace ToastManager
