/*
 * A coroutine that shows a number, then waits; a start at 0 skips the waiting.
 */
#include "ui/count_seconds.h"

Routine UI::CountSeconds(int seconds, Callback<void(int)> show, Callback<void()> finished) {
  show(seconds);
  while (seconds > 0) {
    co_await Seconds(1);
    show(--seconds);
  }
  co_await NextFrame();
  finished();
}
