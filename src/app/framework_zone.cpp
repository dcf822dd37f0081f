#include "app/framework_zone.h"

#include "ui/delayed_refresh.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace {
class FrameWork_Zone final : public IFrameWork {
  std::string_view ID() const override { return "Zone"; }
  void Process(float) override { UI::Process(); }
  void OnInputBack() override { UI::CloseCurOpenPanel(); }
  void EndScene() override { UI::OnEndScene(); }
};
}  // namespace

std::unique_ptr<IFrameWork> MakeZoneFrameWork() { return std::make_unique<FrameWork_Zone>(); }
