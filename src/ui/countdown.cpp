/*
 * Counts towards a fixed end in real time, so slow or missed frames don't lengthen the wait. Begin
 * sets that end; Frame then calls Show, which writes only when the whole second has changed.
 */
#include "ui/countdown.h"

#include "base/format.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"

COMPONENT(Countdown)

void Countdown::Created() { m_label = object->Get<Label>(); }
void Countdown::Begin(double seconds, CountdownOptions options) {
  m_options = std::move(options);
  m_end = Time::Real() + std::max(0.0, seconds);
  // No time left gives -1, so the first text is always written.
  m_shown = -1;
  m_running = true;
  Show();
}
void Countdown::End() { m_running = false; }
double Countdown::Left() const { return m_running ? std::max(0.0, m_end - Time::Real()) : 0; }

void Countdown::Show() {
  // Rounded up: 2.1 seconds show as 3, and 0 appears only when the time is over.
  long seconds = std::lround(std::ceil(Left()));
  if (std::exchange(m_shown, seconds) == seconds || !m_label) return;
  m_label->SetText(Format(m_options.format, TimeSpan::FromSeconds(static_cast<double>(seconds)), seconds / 3600));
  m_options.changed(m_label->Text());
}
void Countdown::Frame() {
  if (!m_running) return;
  Show();
  if (m_shown > 0) return;
  m_running = false;
  // Both the flag and the callback are cleared before the call, so `finished` may call Begin again
  // without losing the new countdown.
  std::exchange(m_options.finished, nullptr)();
}
