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

void Panel_Wait::OnAwake() { m_icon = Child("Sprite_Icon"); }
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
constexpr float kUnnoticed = 0.25f, kFadeIn = 0.15f;
Ref<IPanel> m_panel_wait, m_ended;  // the latter fades out
MessageCallback m_callback_wait;
int m_waits = 0;  // how many have begun
Ref<Panel_Fade> m_panel_fade;

// Returns whether a sign was visible.
bool EndWaitPanel() {
  ++m_waits;
  bool wasSeen = false;
  for (auto* sign : {&m_panel_wait, &m_ended})
    if (auto panel = std::exchange(*sign, nullptr)) {
      wasSeen = wasSeen || panel->IsSeen();
      engine::Destroy(panel->object);
    }
  return wasSeen;
}
// The sign stops touches at once, but shows late: most answers come soon, and it would only flicker. One that follows
// another shows at once.
void Raise(Ptr<IPanel> sign, float fadeOut, bool goesOn) {
  sign->EnableFade(goesOn ? 0 : kFadeIn, fadeOut, goesOn ? 0 : kUnnoticed);
  m_panel_wait = sign;
  sign->SetVisible(true);
  if (goesOn) sign->GetUIPanel()->SetAlpha(1);
}
// Ends this wait, never a later one. The timer is on the root, since the sign goes with its scene.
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
  const bool goesOn = EndWaitPanel();
  auto earlier = std::exchange(m_callback_wait, std::move(callback));
  if (auto panel = CreatePanel<Panel_Wait>("UI/Panel/Panel_Wait")) {
    Raise(panel, 0.3f, goesOn);
    auto place = panel->object->LocalPosition();
    panel->object->SetLocalPosition({place.x, place.y, -500});
  }
  if (end) Limit(seconds, end);
  earlier();  // the earlier wait is over; if its callback begins another, that replaces this one
}
void BeginWait(bool autoRelease, MessageCallback callback) {
  if (autoRelease) ShowSign(std::move(callback), kLongest, ReleaseWait);
  else ShowSign(std::move(callback), kPatience, GiveUp);
}
void WaitInLine() { ShowSign(nullptr, 0, nullptr); }
void Wait(std::string_view message) {
  const bool goesOn = EndWaitPanel();
  auto box = CreatePanel<Panel_MessageBox>("UI/Panel/Panel_MessageBox");
  if (!box) return;
  Raise(box, 0, goesOn);
  box->SetMessage(MESSAGETYPE::WAIT, MessageText(message));
  Limit(kPatience, GiveUp);
}
void ReleaseWait() {
  if (auto panel = std::exchange(m_panel_wait, nullptr)) {
    m_ended = panel;
    panel->SetVisible(false);
  }
  std::exchange(m_callback_wait, nullptr)();
}

bool IsWaiting() { return bool(m_panel_wait); }

void FadeOut() {
  FadePanel()->SetVisible(true);
  // The game goes on: a sign not yet seen mustn't flash up while the screen darkens.
  if (m_panel_wait && !m_panel_wait->IsSeen()) m_panel_wait->EnableFade(kFadeIn, 0, kUnnoticed);
}
void FadeIn() { FadePanel()->SetVisible(false); }
bool IsFadeEnd() { return !m_panel_fade || m_panel_fade->IsFadedIn() || !GetRoot()->ActiveInScene(); }

}  // namespace UI
