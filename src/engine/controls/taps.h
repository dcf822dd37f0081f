#pragma once
#include "engine/core/component.h"

// Players tap fast. Two rules ignore taps that were meant for something else:
// - A new window ignores taps until the player can have seen it, and its payments do so a little longer.
// - A player who keeps tapping one spot means what was there first. Anything that has appeared there since ignores
//   double taps; a payment ignores every tap until the player has paused for a second.
// Drags are never ignored.
namespace engine {
struct Touch;

// Marks a part as a payment for these rules: a tap on it pays, destroys, can't be undone or leads away. Disable this
// while a tap does none of that.
class Costly final : public Component {
 public:
  std::string takes;  // the item or price, if no words on the part name it; a change makes it a different payment
  // Call this when its texts have changed, but a tap still goes on with what the last one asked for.
  void StandForTheSame() { m_meant = Meaning(); }
  bool IsSame() const { return !IsActive() || m_meant == Meaning(); }  // still does what it did when it was tapped

 protected:
  void Pressed(bool down) override { down ? StandForTheSame() : void(); }

 private:
  std::string Meaning() const;
  std::string m_meant;
};

// Marks a part that is made to be tapped fast, like an attack button or a "+". Text fields don't need it.
class FastTaps final : public Component {};

// Makes an object ignore taps for a while: until its request is answered, or the player has seen a result.
class TapRest final : public Component {
 public:
  enum class WhenHidden { Ends, GoesOn };  // Ends: when shown again, it may mean something else
  void Begin(float seconds, WhenHidden whenHidden = WhenHidden::Ends);
  void AwaitPause();  // call this when it changes its meaning: it ignores taps until the player pauses
  void End();
  bool Rests() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  double m_end = 0, m_hidden = -1, m_changed = -1;
  WhenHidden m_whenHidden = WhenHidden::Ends;
};

// For a screen: measures how long the player has seen it.
class NewOnScreen final : public Component {
 public:
  bool isAsked = false;  // a tap has opened it
  float Seen() const;    // in seconds
  float PageSeen() const;
  void TurnPage();

 protected:
  void Enabled() override;

 private:
  double m_since = 0, m_page = 0;
};

// For tabs, and for buttons that show another page of their screen.
class TurnsPage final : public Component {
 protected:
  void Clicked() override;
};

// For a sprite that covers everything for a moment, like the wait sign. A finger that rests on it touches the world as
// soon as the curtain has gone.
class Curtain final : public Component {
 public:
  bool isSeenThrough = false;  // players see what lies behind it, and may try to tap that

 protected:
  void Pressed(bool down) override;
  void DragStarted() override;
  void Disabled() override;

 private:
  base::Ref<Object> m_tapped;  // the last thing tapped behind it, payments aside; gets the tap once the curtain goes
  Vector2 m_spot;
};

namespace Taps {
void Remember(const Touch& touch);                     // call this when a touch has ended as a tap
bool IsStillMeant(const Touch& touch, bool hasMoved);  // false if the part has changed since the press, or ignores taps
bool DoesNothing(const Object& tapped);                // true for a window's background or a curtain
float Pause();                                         // seconds since the last tap, ignored or not
void AwaitPause(const Object& screen);                 // calls TapRest::AwaitPause for each payment on it
}  // namespace Taps

}  // namespace engine
