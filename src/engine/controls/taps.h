#pragma once
#include "engine/core/component.h"

// Which taps count. Who taps on where something lay, less than a second apart, means that.
// - So what pays or destroys doesn't hear a tap there, nor does a screen that has come up by itself hear somebody who
//   strikes; nor, for a moment, does what lies behind something that has gone.
// - The second tap of a double one doesn't count, nor one on an object that rests, nor one on a screen that came up
//   just before.
// - Who has chosen something in vain, and taps on, believes to have it: nothing else that pays hears that.
// Strokes that begin there work as always.
namespace engine {
struct Touch;

// On what is made to be tapped fast, like an attack button or a "+": there each tap counts. Text fields don't need it.
// Who still taps when it has just gone doesn't mean the world or the HUD behind it.
class FastTaps final : public Component {};

// On what pays, destroys or can't be undone, and on what would lead away somebody who only taps on. Off while it does
// nothing of the kind.
class Costly final : public Component {
 public:
  // What it takes, or for how much, where it doesn't say so itself: who taps on there means no other one.
  std::string takes;
  bool takesMoney = false;  // real one: what it costs is read at leisure
  base::Ref<Object> price;  // where that stands beside it
  // It says something else from now on, but goes on with what the tap there has asked for: who taps on means that, too.
  void StandForTheSame() { m_meant = Meaning(); }
  bool NamesPrice() const;                                             // a number of any kind, also beside it
  bool IsSame() const { return !IsActive() || m_meant == Meaning(); }  // as when it was tapped

 protected:
  void Pressed(bool down) override { down ? StandForTheSame() : void(); }

 private:
  std::string Meaning() const;
  std::string m_meant;
};

// Keeps taps away from an object that has asked for something, until the answer is there.
class TapRest final : public Component {
 public:
  enum class WhenHidden { Ends, GoesOn };  // shown anew, most things may stand for something else
  void Begin(float seconds, WhenHidden whenHidden = WhenHidden::Ends);
  void AwaitPause();  // until no finger has tapped anywhere for a second
  void End();
  bool Rests() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  double m_end = 0, m_hidden = -1;
  double m_since = 0;
  bool m_awaitsPause = false;
  WhenHidden m_whenHidden = WhenHidden::Ends;
};

// On a screen. What has just come up under the finger isn't what it was aimed at.
class NewOnScreen final : public Component {
 public:
  bool isAsked = false;  // a tap has led to it; what comes by itself is kept from those who tap again and again
  bool hides = false;    // what lies behind it is new when it goes
  float Seen() const;    // for how many seconds
  float PageSeen() const;
  void TurnPage();
  double Page() const { return m_page; }  // which one: since when it shows that

 protected:
  void Enabled() override;
  void Disabled() override;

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
  std::vector<std::pair<Vector2, base::Ref<Object>>> m_kept;  // hear the tap when it has gone, unless they pay
};

namespace Taps {
void Remember(const Touch& touch);  // it has ended as a tap
// While a finger lies there, it may begin to rest, or to cost something else.
bool IsStillMeant(const Touch& touch, bool hasMoved);
bool DoesNothing(const Object& tapped);   // a window's ground, or a curtain
float Pause();                            // for how many seconds nobody has tapped, heard or not
void RestPayments(const Object& screen);  // which has changed by itself, or come to light: that is seen first
void AwaitPause(const Object& screen);    // the same, and who taps on there believes to pay for what was there before
}  // namespace Taps

}  // namespace engine
