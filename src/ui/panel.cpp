/*
 * Runs the life of a screen: making it, showing and hiding it, fading, depth, refreshes and the
 * way to the next screen. SetVisible starts both directions. Showing places and raises the object,
 * then runs OnOpen; hiding ends in EndHide, at once or on the last step of a fade, where the close
 * hooks and callbacks run in a fixed order. m_isVisible holds what was last asked for, while
 * m_isOpen says that OnClose is still owed. Refresh requests only set a flag, which Frame or the
 * step for newly opened panels picks up.
 */
#include "ui/panel.h"

#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "net/questions.h"
#include "ui/bands.h"
#include "ui/fade.h"
#include "ui/icons.h"
#include "ui/joystick_hint.h"
#include "ui/message_line.h"
#include "ui/panel_resources.h"
#include "ui/panel_stack.h"
#include "ui/presentation.h"
#include "ui/ui.h"

COMPONENT(IPanel, OnButtonClose, UseIPhoneXMask, band, risesAgain)

IPanel::IPanel() = default;
IPanel::~IPanel() = default;

// Invisible, but not fully transparent, which would let touches through.
static constexpr float kHardly = 0.001f;

void IPanel::Created() {
  m_panel = object->GetOrAdd<DrawPanel>();
  m_panel->BringForward();
  m_panel->SetDepth(UI::DepthOnTop(*this));  // for panels that are used without being shown first
  if (band == UI::Band::Window || band == UI::Band::Box) object->GetOrAdd<engine::NewOnScreen>();
  OnAwake();
  // OnAwake may have called SetDepth. EndHide goes back to this value, so a depth set later lasts
  // for one showing only.
  m_awakeDepth = m_setDepth;
  if (UseIPhoneXMask) AddNotchMask();
}

void IPanel::Frame() {
  if (m_fadeState) m_fadeState->Process(Time::Frame());
  if (!IsActive()) return;  // it has faded out, and may be gone
  // Comes before CheckValidate, so that a change noticed here is refreshed in the same frame.
  LookAround(false);
  CheckValidate();
  OnUpdate();
}
void IPanel::CheckValidate() {
  // The flag is cleared before the call, so a request made inside OnInvalidate is kept for the
  // next check.
  if (std::exchange(m_isInvalidate, false)) OnInvalidate();
}

void IPanel::Follow(Callback<std::int64_t()> shown, Callback<void()> changed) {
  const std::int64_t now = shown();
  m_followed.push_back({std::move(shown), std::move(changed), now});
}
// An opening screen requests its data itself, but may still show outdated values from when it closed.
void IPanel::LookAround(bool isOpening) {
  // Goes by index, and copies the callback before running it, because a callback may call Follow
  // and make the vector move its elements.
  for (std::size_t i = 0; i < m_followed.size(); ++i) {
    const std::int64_t now = m_followed[i].shown();
    if (std::exchange(m_followed[i].last, now) == now) continue;
    // On opening, the new number is stored but its callback is skipped; entries without a callback
    // still ask for a refresh.
    if (const auto changed = m_followed[i].changed; !changed) Invalidate();
    else if (!isOpening) changed();
  }
}

// --- showing

// A panel that opens after its turn, or is made in this frame, is still filled before the frame is drawn.
static std::vector<Ref<IPanel>> opened;
static const FrameStep fill(Step::Particles, [] {
  // Taking the list first leaves an empty one for panels that open during these refreshes; they
  // wait for the next run.
  for (auto& panel : std::exchange(opened, {}))
    if (panel && panel->IsActive()) Guarded("OnInvalidate", [&] { panel->CheckValidate(); });
});

void IPanel::OnButtonClose() {
  if (!Presentation::Hurry(*this)) SetVisible(false);
}
void IPanel::SetVisible(bool isVisible, bool isForced, bool /*donotPopStack*/) {
  if (isVisible == m_isVisible && !isForced) {
    if (isVisible && risesAgain) ComeToTop();
    return;
  }
  m_isVisible = isVisible;
  if (!isVisible) {  // it stays on the stack: the back key passes over hidden panels
    if (band == UI::Band::Window && Pointer::Clicked()) NET::LeaveQuestions();
    if (m_fadeState && m_fadeState->FadesOut() && IsSeen()) {
      m_fadesFrom = m_panel->Alpha();
      m_fadeState->BeginFadeOut(Bind(this, &IPanel::FadedOut));
    } else {
      EndHide();
    }
    return;
  }
  NoteOpener();
  SetHide(false);
  ComeToTop();
  if (m_fadeState) m_fadeState->BeginFadeIn(Bind(this, &IPanel::FadedIn));
  UI::MakeRoomFor(object->name);
  LookAround(true);
  // Set before OnOpen, so that a panel closed from inside its own OnOpen still gets OnClose.
  m_isOpen = true;
  opened.push_back(this);
  OnOpen();
  Panel_Resources::FollowWindows();
}
void IPanel::NoteOpener() {
  const auto clicked = Pointer::Clicked(), tapped = clicked ? clicked : NET::AskedBy();
  const auto from = tapped ? tapped->GetAbove<IPanel>() : nullptr;
  if (auto fresh = object->Get<engine::NewOnScreen>()) fresh->isAsked = tapped && !tapped->Get<engine::FastTaps>();
  if (from && from->band == UI::Band::Window && from->object->Layer() == Layer::UI_Overstory) {
    from->object->SetLayer(Layer::UI, engine::Reach::Tree);  // or it would hide what the player opens from it
    from->ComeToTop();
  }
  // Coming back isn't a new opening: when A's button opened B and B's button shows A again, A
  // keeps the opener it had.
  const bool comesBack = from && from->openedBy && from->openedBy->IsBelow(*object);
  if (!tapped || comesBack || tapped->IsBelow(*object)) return;
  openedBy = from && from->band == UI::Band::Box ? from->openedBy : Ref<Object>(tapped);
}
void IPanel::CloseAll() {
  // Dropped first, since EndHide would otherwise run it.
  OnCloseEvent = nullptr;
  SetVisible(false);
}
Callback<void()> IPanel::StepAside() {
  // Copied now, because CloseAll drops OnCloseEvent. If closing A leads to H and A steps aside for
  // B, closing B shows A with its page, and closing A then still leads to H.
  auto wayBack = OnCloseEvent, page = PageNow();
  CloseAll();
  return Bind(this, [this, wayBack, page] {
    SetVisible(true);
    page();
    OnCloseEvent = wayBack;
  });
}
void IPanel::FadedIn(float ratio) {
  m_panel->SetAlpha(std::max(ratio, kHardly));
  OnFadeIn(ratio);
}
void IPanel::FadedOut(float ratio) {
  // Starts from the alpha at closing: a panel closed at 0.5 has 0.25 halfway through.
  m_panel->SetAlpha(m_fadesFrom * (1 - ratio));
  OnFadeOut(ratio);
  if (ratio >= 1) EndHide();
}
// The object is switched off before the hooks run. The flag and each callback are emptied before
// their call, so that one which closes this panel again doesn't run twice.
void IPanel::EndHide() {
  SetHide(true);
  if (std::exchange(m_isOpen, false)) {
    OnClose();
    AfterClose();
  }
  std::exchange(switchedOff, nullptr)();
  std::exchange(OnCloseEvent, nullptr)();
  // A callback above may have shown the panel again, and then it keeps the depth that it has.
  if (!m_isVisible) m_setDepth = m_awakeDepth;
  Panel_Resources::FollowWindows();
  UI::RestoreJoystickHint();
}
void IPanel::Destroyed() {
  if (std::exchange(m_isOpen, false)) OnClose();
}
void IPanel::EndAll(const std::vector<Ref<IPanel>>& panels) {
  auto open = panels;
  // Cleared for all panels first: one that closes another must not trigger its close event.
  std::erase_if(open, [](auto& panel) {
    panel->OnCloseEvent = panel->switchedOff = nullptr;
    // Clearing the flag here also keeps Destroyed from running OnClose a second time.
    return !std::exchange(panel->m_isOpen, false);
  });
  for (auto& panel : open)
    if (panel) Guarded("OnClose", [&] { panel->OnClose(); });
}
void IPanel::SetHide(bool isHide) {
  object->SetLocalPosition(isHide ? UI::HidePosition : Vector3(m_ShowPosition));
  object->SetActive(!isHide);
}

void IPanel::EnableFade(float fadeInTime, float fadeOutTime, float delay) {
  if (!m_fadeState) m_fadeState = std::make_unique<FADE::State>();
  m_panel->SetAlpha(0);
  m_fadeState->Init(fadeInTime, fadeOutTime, delay);
}
bool IPanel::IsSeen() const { return m_panel->Alpha() > kHardly; }
bool IPanel::IsFadedIn() const { return m_fadeState ? m_fadeState->IsShow() : m_isVisible; }

// --- place

void IPanel::SetDepth(int depth) {
  m_setDepth = depth;
  m_panel->SetDepth(depth);
  OnSetDepth();
  if (showsMoney && m_isVisible) Panel_Resources::FollowWindows();
}
int IPanel::Depth() const { return m_panel->Depth(); }
void IPanel::ComeToTop() {
  if (!m_panel) return;  // destroyed while it was being switched on
  m_panel->SetDepth(m_setDepth ? *m_setDepth : UI::DepthOnTop(*this));
  m_panel->BringForward();
  UI::PushPanel(this);  // the panel on top is closed first
}

// The area that the panel shows; without clipping, the whole screen except the notch.
static Rect Shown(Ptr<const DrawPanel> panel) {
  if (!panel) return {};
  if (auto root = UiRoot::Current(); root && !panel->Clipping()) return root->FreeArea();
  const Vector4 clip = panel->FinalClip();
  // From centre and size to the lower left corner: a clip of {10, 0, 396, 330} gives x = 10 - 198
  // = -188 and y = -165.
  return {clip.x - clip.z / 2, clip.y - clip.w / 2, clip.z, clip.w};
}
Vector2 IPanel::GetTop(Ptr<const DrawPanel> panel) { return {0, Shown(panel).Top()}; }
Vector2 IPanel::GetBottom(Ptr<const DrawPanel> panel) { return {0, Shown(panel).y}; }
Vector2 IPanel::GetLeft(Ptr<const DrawPanel> panel) { return {Shown(panel).x, 0}; }
Vector2 IPanel::GetRight(Ptr<const DrawPanel> panel) { return {Shown(panel).Right(), 0}; }
void IPanel::ShowAt(Vector2 (*edge)(Ptr<const DrawPanel>)) {
  m_ShowPosition = edge(UI::GetRootPanel()) - edge(m_panel);
}

Vector3 IPanel::GetScrConstraintOffset(Vector2 dir, float halfScrHeight, Ptr<Object> target, Vector2 size) {
  if (dir.x == 0 || dir.y == 0) return {};
  // Example with a half height of 360 and a pop-up 200 high: upwards from y = 300 only 60 are
  // left, so it moves 60; downwards from y = -300 it would end at -500, so it moves up by 140.
  float y = target->LocalPosition().y;
  return {dir.x < 0 ? -size.x : 0,
          dir.y > 0 ? std::min(size.y, halfScrHeight - y) : std::max(size.y - y - halfScrHeight, 0.0f)};
}

// Black, behind everything, twice as large as the screen: covers what a notch leaves open at the sides.
void IPanel::AddNotchMask() {
  auto mask = Object::Make("_iphoneXMask", object);
  mask->ResetLocal();
  mask->SetLayer(Layer::UI);
  auto sprite = mask->Add<Sprite>();
  sprite->SetColour({0, 0, 0, 1});
  UI::UpdateItemIconSprite(sprite, "fashion1", "edge_bg");
  Vector2 screen = UiRoot::Current() ? UiRoot::Current()->ScreenSize() : Vector2{1280, 720};
  sprite->SetSize(static_cast<int>(screen.x * 2), static_cast<int>(screen.y * 2));
  sprite->SetDepth(-1);
}

// --- helpers

void IPanel::ShowMessage(std::string_view message, bool useFadeIn) {
  if (messageLine) messageLine->ShowMessage(message, useFadeIn);
}
void IPanel::ShowMessage_Delay(float time, std::string message, float showtime, std::string soundpath,
                               std::string ico) {
  // Makes a line of its own for each call, so it works without messageLine.
  auto line = UI::CreateObjectItem<Widget_MessageLine>(object);
  line->OnInit();
  line->ShowMessage_Delay(time, std::move(message), showtime, std::move(soundpath), std::move(ico));
}
Ptr<Object> IPanel::CreateEff(std::string_view effPath, Ptr<Object> parent) {
  auto effect = Instantiate(effPath, nullptr);
  effect->SetParent(parent, Parenting::KeepLocal);
  effect->SetLocalScale(1);
  return effect;
}
void IPanel::Destroy() { UI::RemovePanel(this); }
