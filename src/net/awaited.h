#pragma once
#include <utility>

#include "engine/core/frame.h"

// A flag that is set while an answer is awaited. It clears itself after a while: the answer may get lost or be a
// refusal, and one that comes much later belongs to another request.
//   Awaited list;  …  list.Begin(), Ask();  …  if (list.Take()) Open();
class Awaited {
 public:
  void Begin(float longest = 30) { m_end = engine::Time::Real() + longest; }  // seconds
  void End() { m_end = 0; }
  bool Take() { return engine::Time::Real() < std::exchange(m_end, 0.0); }  // whether it was set; clears it
  explicit operator bool() const { return engine::Time::Real() < m_end; }

 private:
  double m_end = 0;
};
