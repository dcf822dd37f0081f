#pragma once
#include "base/callback.h"
#include "engine/core/object.h"

// The notice over a button that records speech. There is one at a time.
namespace ToastManager {
enum class Toast { RecordAnim = 1, ShortTime, ReleaseToCancel, FinishRecord };
void Show(Ptr<Object> anchor, Toast toast, float timeOut = 0, Callback<void()> onTimeOut = nullptr);  // 0: it stays
void Hide();
}  // namespace ToastManager
