#pragma once
#include "engine/core/component.h"

// Players tap fast. Two rules drop the taps that they never meant:
// - Nothing is tapped before it can have been seen: a window hears no tap at first, and its payments hear one a little
//   later still.
// - A player who taps on means what it has tapped. When something else has come up there, that hears no double tap, and
//   a payment hears nothing before the player has paused for a second.
// Strokes are never dropped.
namespace engine {
struct Touch;

// For a part that pays, destroys, can't be undone or leads away: the rules call all of this a payment. It is switched
// off while the part does nothing of the kind.
class Costly final : public Component {
 public:
  std::string takes;  // the thing or the price, if the part doesn't say it; with another one it is another payment
  void StandForTheSame() { m_meant = Meaning(); }  // it has new words, but goes on with what the last tap has asked for
  bool IsSame() const { return !IsActive() || m_meant == Meaning(); }  // as when it was tapped

 protected:
  void Pressed(bool down) override { down ? StandForTheSame() : void(); }

 private:
  std::string Meaning() const;
  std::string m_meant;
};

// For a part that is made to be tapped fast, like an attack button or a "+". Text fields don't need it.
class FastTaps final : public Component {};

// Keeps taps away from an object for a while: until it has the answer that it has asked for, or a result has been seen.
class TapRest final : public Component {
 public:
  enum class WhenHidden { Ends, GoesOn };  // shown anew, most things may stand for something else
  void Begin(float seconds, WhenHidden whenHidden = WhenHidden::Ends);
  void AwaitPause();  // it stands for another thing from now on, and a player who still taps on means the last one
  void End();
  bool Rests() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  double m_end = 0, m_hidden = -1, m_changed = -1;
  WhenHidden m_whenHidden = WhenHidden::Ends;
};

// For a screen: tells how long the player has seen it.
class NewOnScreen final : public Component {
 public:
  bool isAsked = false;  // a tap has led to it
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

// For a cover that lies over everything for a moment, like the sign for waiting. A finger that rests there touches the
// world as soon as the curtain has gone.
class Curtain final : public Component {
 public:
  bool isSeenThrough = false;  // the player taps what lies behind it, and doesn't know yet that this isn't heard

 protected:
  void Pressed(bool down) override;
  void DragStarted() override;
  void Disabled() override;

 private:
  base::Ref<Object> m_tapped;  // the latest such thing, unless it pays: it hears the tap when the curtain has gone
  Vector2 m_spot;
};

namespace Taps {
void Remember(const Touch& touch);                     // it has ended as a tap
bool IsStillMeant(const Touch& touch, bool hasMoved);  // the part may have changed while the finger lay there
bool DoesNothing(const Object& tapped);                // a window's ground, or a curtain
float Pause();                                         // seconds since the last tap, heard or not
void AwaitPause(const Object& screen);                 // … for each payment on it
}  // namespace Taps

}  // namespace engine
