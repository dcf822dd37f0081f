#pragma once
#include <cstdint>

#include "base/ref.h"
#include "engine/core/routine.h"

class IPanel;

// A routine that shows step by step what was drawn or bought holds one of these. As long as it lasts, the back key and
// the close button don't close its screen; they cut its pauses short.
//
//   Routine Panel_Chest::Open() {
//     const Presentation show(*this);
//     co_await show.Pause(1);
class Presentation {
 public:
  explicit Presentation(IPanel& screen);
  ~Presentation();
  Presentation(const Presentation&) = delete;

  engine::Wait Pause(double seconds) const;
  bool IsHurried() const { return m_isHurried; }

  // Call this when the player wants to leave the screen. True: it stays, because something is being shown or has only
  // just appeared.
  static bool Hurry(const IPanel& screen);

  // For what was paid for and is still to come: Start("draw", Await(this, PKS_CZ_DRAW::messageId)) after the request,
  // Stop("draw") as soon as it is shown. Else it ends by itself soon after the answer, or when the request is lost.
  static engine::Routine Await(Ptr<IPanel> screen, std::uint32_t request);

 private:
  Ref<IPanel> m_screen;
  bool m_isHurried = false;
};
