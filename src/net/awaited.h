#pragma once
#include <utility>

#include "engine/core/frame.h"

// Something that was asked for, and decides what its answer does. The wait ends by itself: answers can be refusals, or
// get lost, and what comes much later was asked for by somebody else.
//   Awaited list;  …  list.Begin(), Ask();  …  if (list.Take()) Open();
class Awaited {
 public:
  void Begin(float longest = 30) { m_end = engine::Time::Real() + longest; }  // seconds
  void End() { m_end = 0; }
  bool Take() { return engine::Time::Real() < std::exchange(m_end, 0.0); }  // the answer has come
  explicit operator bool() const { return engine::Time::Real() < m_end; }

 private:
  double m_end = 0;
};
