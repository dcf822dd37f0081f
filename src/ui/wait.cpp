#include "ui/wait.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "login/zone_connection.h"
#include "ui/panel_message_box.h"
#include "ui/panel_wait.h"
#include "ui/ui.h"

COMPONENT(Panel_Wait)
COMPONENT(Panel_Fade)

void Panel_Wait::OnAwake() {
  m_icon = Child("Sprite_Icon");
  EnableFade(0, 0.3f);
}
void Panel_Wait::OnUpdate() {  // two turns a second
  m_icon->SetLocalRotation(m_icon->LocalRotation() * Quaternion::Euler(0, 0, -720 * Time::Frame()));
}
void Panel_Wait::AfterClose() { engine::Destroy(object); }

void Panel_Fade::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.5f, 0.5f);
}

namespace UI {
namespace {
constexpr double kLongest = 5;
Ref<IPanel> m_panel_wait;
MessageCallback m_callback_wait;
int m_waits = 0;  // that have begun
Ref<Panel_Fade> m_panel_fade;

void EndWaitPanel() {
  ++m_waits;
  if (m_panel_wait) engine::Destroy(m_panel_wait->object);
  m_panel_wait = nullptr;
}
// It ends this wait, never a later one. On the root, since the sign goes with its scene.
void Limit(double seconds, void (*end)()) {
  if (auto root = GetRootPanel())
    root->After(seconds, Bind(root.Get(), [end, wait = m_waits] {
                  if (m_waits == wait) end();
                }));
}
void GiveUp() {
  if (m_panel_wait) NET::GAME_RES::RefuseWorld("DISCONNECTED");
}
Ptr<Panel_Fade> FadePanel() {
  if (!m_panel_fade) {
    m_panel_fade = BindPanel<Panel_Fade>();
    m_panel_fade->object->SetLocalPosition({});
  }
  return m_panel_fade;
}
}  // namespace

static void ShowSign(MessageCallback callback, double seconds, void (*end)()) {
  EndWaitPanel();
  auto earlier = std::exchange(m_callback_wait, std::move(callback));
  if (auto panel = CreatePanel<Panel_Wait>("UI/Panel/Panel_Wait")) {
    m_panel_wait = panel;
    panel->SetVisible(true);
    auto place = panel->object->LocalPosition();
    panel->object->SetLocalPosition({place.x, place.y, -500});
  }
  if (end) Limit(seconds, end);
  earlier();  // that wait is over; one that it begins now takes the place of this one
}
void BeginWait(bool autoRelease, MessageCallback callback) {
  if (autoRelease) ShowSign(std::move(callback), kLongest, ReleaseWait);
  else ShowSign(std::move(callback), kPatience, GiveUp);
}
void WaitInLine() { ShowSign(nullptr, 0, nullptr); }
void Wait(std::string_view message) {
  EndWaitPanel();
  auto box = CreatePanel<Panel_MessageBox>("UI/Panel/Panel_MessageBox");
  if (!box) return;
  box->SetVisible(true);
  box->SetMessage(MESSAGETYPE::WAIT, MessageText(message));
  m_panel_wait = box;
  Limit(kPatience, GiveUp);
}
void ReleaseWait() {
  if (auto panel = std::exchange(m_panel_wait, nullptr)) panel->SetVisible(false);
  std::exchange(m_callback_wait, nullptr)();
}

bool IsWaiting() { return bool(m_panel_wait); }

void FadeOut() { FadePanel()->SetVisible(true); }
void FadeIn() { FadePanel()->SetVisible(false); }
bool IsFadeEnd() { return !m_panel_fade || m_panel_fade->IsFadedIn() || !GetRoot()->ActiveInScene(); }

}  // namespace UI
