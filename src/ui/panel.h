#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/math.h"
#include "ui/view.h"

class Widget_MessageLine;
namespace engine {
class DrawPanel;
}
namespace FADE {
class State;
}

namespace UI {
// When a screen is shown, it lies above the others of its band and of the earlier bands. A fixed one keeps its
// template's depth, and the others ignore it. See bands.cpp.
enum class Band { Hud, Window, Box, Toast, Fixed };
}  // namespace UI

// Base of every screen, dialog, box and HUD root. A panel is made once from the template of its name, parked and
// switched off while hidden, placed and switched on when shown. The hooks below say what it does.
class IPanel : public View {
 public:
  IPanel();
  ~IPanel() override;

  // --- hooks
  virtual void OnButtonClose();  // the close button and the back key; here it may ask first
  virtual void OnAwake() {}      // once, when the panel is made
  virtual void OnStart() {}      // once, before its first frame
  virtual void OnOpen() {}       // shown and placed
  // Runs once after each opening, when the panel has been switched off, or when its scene ends. Undo here what the
  // screen has changed outside itself, and make no requests.
  virtual void OnClose() {}
  // Runs right after that, unless the scene ends. Open the next screen, refresh others or tell the server here.
  virtual void AfterClose() {}
  virtual void OnFadeIn(float /*ratio*/) {}
  virtual void OnFadeOut(float /*ratio*/) {}
  virtual void OnInvalidate() {}  // once for all requests, in the next frame in which it is shown
  virtual void OnUpdate() {}      // every frame while it is shown
  virtual void OnSetDepth() {}

  // --- showing
  void SetVisible(bool isVisible, bool isForced = false, bool donotPopStack = false);
  bool IsVisible() const { return m_isVisible; }  // false already while it fades out
  void Invalidate() { m_isInvalidate = true; }
  void CheckValidate();  // runs a pending refresh now
  // `shown` returns a number for something on the screen that changes by itself: the day, the minute, the count of
  // letters. When it changes while the screen is open, `changed` runs; without one, the screen is invalidated.
  void Follow(Callback<std::int64_t()> shown, Callback<void()> changed = nullptr);
  // In seconds. During the delay the panel is there, and takes touches, but can't be seen yet; if it is closed then, it
  // goes at once.
  void EnableFade(float fadeInTime, float fadeOutTime, float delay = 0);
  bool IsSeen() const;     // shown, even if it has only begun to fade in
  bool IsFadedIn() const;  // fully shown
  void SetHide(bool isHide);
  static void EndAll(const std::vector<Ref<IPanel>>& panels);  // their scene is about to end: OnClose, and nothing else

  // --- the way back, see README.md
  Callback<void()> OnCloseEvent;  // shows the next screen after this one has closed
  void CloseAll();                // closes it because the player goes elsewhere: no next screen
  // Hides this screen for another one. Returns the way back: a callback that shows it again, with its own way back.
  //   shop->OnCloseEvent = StepAside();
  Callback<void()> StepAside();
  virtual Callback<void()> PageNow() { return nullptr; }  // opens the present page again, when the screen comes back
  Callback<void()> switchedOff;                           // once, however it closes: undoes what its opener did for it

  // The object that the player tapped to open this, and may tap again. What a box opens takes over the box's object.
  Ref<Object> openedBy;

  // --- place
  Ptr<DrawPanel> GetUIPanel() const { return m_panel; }
  // Replaces the depth that its band would give it, until the panel is hidden; for every showing if set in OnAwake.
  void SetDepth(int depth);
  int Depth() const;
  void SetShowPosition(Vector2 position) { m_ShowPosition = position; }  // from the next showing on
  // Edges and corners of a draw panel's final clip region, around its own centre.
  static Vector2 GetTop(Ptr<const DrawPanel> panel);
  static Vector2 GetBottom(Ptr<const DrawPanel> panel);
  static Vector2 GetLeft(Ptr<const DrawPanel> panel);
  static Vector2 GetRight(Ptr<const DrawPanel> panel);
  static Vector2 GetTopLeft(Ptr<const DrawPanel> panel) { return GetTop(panel) + GetLeft(panel); }
  static Vector2 GetTopRight(Ptr<const DrawPanel> panel) { return GetTop(panel) + GetRight(panel); }
  static Vector2 GetBottomLeft(Ptr<const DrawPanel> panel) { return GetBottom(panel) + GetLeft(panel); }
  static Vector2 GetBottomRight(Ptr<const DrawPanel> panel) { return GetBottom(panel) + GetRight(panel); }
  Vector2 GetTop() const { return GetTop(m_panel); }
  Vector2 GetBottom() const { return GetBottom(m_panel); }
  Vector2 GetLeft() const { return GetLeft(m_panel); }
  Vector2 GetTopLeft() const { return GetTopLeft(m_panel); }
  Vector2 GetTopRight() const { return GetTopRight(m_panel); }
  Vector2 GetBottomLeft() const { return GetBottomLeft(m_panel); }
  Vector2 GetBottomRight() const { return GetBottomRight(m_panel); }
  void SetShowPosition_Right() { ShowAt(GetRight); }  // lays its right edge on that of the screen
  // The distance that a pop-up of that size beside `target` must move to stay on the screen.
  static Vector3 GetScrConstraintOffset(Vector2 dir, float halfScrHeight, Ptr<Object> target, Vector2 size);

  // --- helpers
  void ShowMessage(std::string_view message, bool useFadeIn);  // on its message line, when it has one
  void ShowMessage_Delay(float time, std::string message, float showtime, std::string soundpath, std::string ico);
  static Ptr<Object> CreateEff(std::string_view effPath, Ptr<Object> parent);

  Ref<Widget_MessageLine> messageLine;
  bool isFinish = false;  // result panels: their presentation has ended
  bool UseIPhoneXMask = false;
  UI::Band band = UI::Band::Window;
  bool showsMoney = false;  // gold and diamonds lie above it while it is shown
  bool risesAgain = false;  // showing it while it is shown brings it to the top

  // --- nothing in the game calls these
  Vector2 GetRight() const { return GetRight(m_panel); }
  void Destroy();  // takes it out of the registry; the object stays
  // Lay that edge of the panel on the same edge of the screen.
  void SetShowPosition_Top() { ShowAt(GetTop); }
  void SetShowPosition_TopRigth() { ShowAt(GetTopRight); }
  void SetShowPosition_Bottom() { ShowAt(GetBottom); }
  void SetShowPosition_Left() { ShowAt(GetLeft); }
  void SetShowPosition_BottomRight() { ShowAt(GetBottomRight); }
  void SetShowPosition_BottomLeft() { ShowAt(GetBottomLeft); }

 protected:
  // These run the hooks above, so a panel that overrides one must also call the one here.
  void Created() override;
  void Started() override { OnStart(); }
  void Frame() override;
  void Destroyed() override;

 private:
  void ShowAt(Vector2 (*edge)(Ptr<const DrawPanel>));
  void FadedIn(float ratio);
  void FadedOut(float ratio);
  void EndHide();
  void ComeToTop();
  void NoteOpener();
  void AddNotchMask();
  void LookAround(bool isOpening);

  struct Followed {
    Callback<std::int64_t()> shown;
    Callback<void()> changed;
    std::int64_t last;
  };
  std::vector<Followed> m_followed;
  Ref<DrawPanel> m_panel;
  Vector2 m_ShowPosition;
  std::optional<int> m_setDepth, m_awakeDepth;
  std::unique_ptr<FADE::State> m_fadeState;
  float m_fadesFrom = 1;  // its alpha when it closed
  bool m_isVisible = false, m_isInvalidate = true;
  bool m_isOpen = false;  // since OnOpen; OnClose is still to come
};
