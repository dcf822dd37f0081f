#pragma once
#include "engine/core/component.h"

// Which taps count, however fast somebody taps:
// - What nobody can have seen takes none: a window at first, and what pays there a little longer.
// - Who taps on means what it has tapped. What has come up there since takes no double tap, and what pays takes none at
//   all until a pause of a second.
// Strokes that begin there work as always.
namespace engine {
struct Touch;

// On what pays, destroys or can't be undone, and on what would lead away somebody who only taps on. Off while it does
// nothing of the kind.
class Costly final : public Component {
 public:
  std::string takes;  // what or how much, where it doesn't say so itself: with another one it is another thing
  // It says something else from now on, but goes on with what the tap there has asked for: who taps on means that, too.
  void StandForTheSame() { m_meant = Meaning(); }
  bool IsSame() const { return !IsActive() || m_meant == Meaning(); }  // as when it was tapped

 protected:
  void Pressed(bool down) override { down ? StandForTheSame() : void(); }

 private:
  std::string Meaning() const;
  std::string m_meant;
};

// On what is made to be tapped fast, like an attack button or a "+": there each tap counts. Text fields don't need it.
class FastTaps final : public Component {};

// Keeps taps away from an object that has asked for something, until the answer is there.
class TapRest final : public Component {
 public:
  enum class WhenHidden { Ends, GoesOn };  // shown anew, most things may stand for something else
  void Begin(float seconds, WhenHidden whenHidden = WhenHidden::Ends);
  void AwaitPause();  // it stands for another thing from now on: until nobody taps on who may mean the last one
  void End();
  bool Rests() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  double m_end = 0, m_hidden = -1, m_changed = -1;
  WhenHidden m_whenHidden = WhenHidden::Ends;
};

// On a screen: what has just come up under the finger isn't what it was aimed at.
class NewOnScreen final : public Component {
 public:
  bool isAsked = false;  // a tap has led to it
  float Seen() const;    // for how many seconds
  float PageSeen() const;
  void TurnPage();
  double Page() const { return m_page; }  // which one: since when it shows that

 protected:
  void Enabled() override;

 private:
  double m_since = 0, m_page = 0;
};

// On tabs, and on buttons that show another page of their screen.
class TurnsPage final : public Component {
 protected:
  void Clicked() override;
};

// On what lies over all for a moment, like the sign for waiting. A finger that rests there touches the world as soon as
// the curtain has gone.
class Curtain final : public Component {
 public:
  bool isSeenThrough = false;  // by somebody who taps what lies behind it, and doesn't know yet that it isn't heard

 protected:
  void Pressed(bool down) override;
  void DragStarted() override;
  void Disabled() override;

 private:
  base::Ref<Object> m_tapped;  // the latest behind it that doesn't pay: it hears the tap when the curtain has gone
  Vector2 m_spot;
};

namespace Taps {
void Remember(const Touch& touch);  // it has ended as a tap
// While a finger lies there, it may begin to rest, or to cost something else.
bool IsStillMeant(const Touch& touch, bool hasMoved);
bool DoesNothing(const Object& tapped);  // a window's ground, or a curtain
float Pause();                           // for how many seconds nobody has tapped, heard or not
void AwaitPause(const Object& screen);   // it has changed by itself: who taps on there pays for nothing
}  // namespace Taps

}  // namespace engine
