#include "ui/presentation.h"

#include "engine/core/frame.h"
#include "net/questions.h"
#include "ui/panel.h"

namespace {
std::vector<Presentation*> g_running;
Ref<IPanel> g_glimpsed;
double g_glimpseEnds = 0;
}  // namespace

Presentation::Presentation(IPanel& screen) : m_screen(&screen) { g_running.push_back(this); }
Presentation::~Presentation() {
  constexpr float Glimpse = 0.5f;  // seconds to see the end, or an impatient player's next press would close it unseen
  std::erase(g_running, this);
  if (!m_isHurried) return;
  g_glimpsed = m_screen;
  g_glimpseEnds = Time::Real() + Glimpse;
}

engine::Wait Presentation::Pause(double seconds) const {
  return engine::Until([this, end = Time::Now() + seconds] { return m_isHurried || Time::Now() >= end; });
}

bool Presentation::Hurry(const IPanel& screen) {
  bool stays = g_glimpsed == &screen && Time::Real() < g_glimpseEnds;
  for (Presentation* show : g_running)
    if (show->m_screen == &screen) show->m_isHurried = stays = true;
  return stays;
}

engine::Routine Presentation::Await(Ptr<IPanel> screen, std::uint32_t request) {
  constexpr float HandedOver = 4;  // seconds; a character may act out the answer before it is shown
  const Presentation wait(*screen);
  co_await engine::Until([=] { return !NET::IsAsked(request); });
  co_await engine::Seconds(HandedOver);
}
