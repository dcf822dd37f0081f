#pragma once
#include <utility>

#include "engine/core/frame.h"

// Remembers that a request was made, when that decides what its answer does. The wait ends by itself: the answer may
// get lost or be a refusal, and one that comes much later belongs to another request.
//   Awaited list;  …  list.Begin(), Ask();  …  if (list.Take()) Open();
class Awaited {
 public:
  void Begin(float longest = 30) { m_end = engine::Time::Real() + longest; }  // seconds
  void End() { m_end = 0; }
  bool Take() { return engine::Time::Real() < std::exchange(m_end, 0.0); }  // true if an answer was awaited; ends that
  explicit operator bool() const { return engine::Time::Real() < m_end; }

 private:
  double m_end = 0;
};
