/*
 * Runs routines and delayed calls from one list of waits. A routine runs in Task::Step until a
 * co_await parks it; RunWaiting, called for a stage of the frame, resumes what is due and keeps
 * the rest.
 */
#include "engine/core/routine.h"

#include "engine/core/frame.h"
#include "engine/core/scheduler.h"

namespace engine {
namespace {
// Either a parked task or, with a null task, a delayed call with its owner.
struct Waiting {
  TaskHandle task;
  Wait wait;
  base::Ref<Component> owner;  // of a delayed call
  base::Callback<void()> call;
};
std::vector<Waiting>& List() {
  static std::vector<Waiting> list;
  return list;
}

bool Due(const Wait& wait, Stage stage) {
  if (wait.stage != stage || Time::FrameCount() < wait.frame || Time::Now() < wait.until) return false;
  // Tested last, so the condition isn't called before its frame and time have come.
  return !wait.condition || wait.condition();
}
}  // namespace

Wait NextFrame() { return {.frame = Time::FrameCount() + 1}; }
Wait Seconds(double s) {
  // A wait of whole frames must not grow by one through a rounding error.
  return {.until = s > 0 ? Time::Now() + s - 1e-6 : 0, .frame = Time::FrameCount() + 1};
}
Wait EndOfFrame() { return {.stage = Stage::EndOfFrame}; }
Wait NextPhysicsStep() { return {.stage = Stage::PhysicsStep}; }
Wait Until(std::function<bool()> condition) { return {.condition = std::move(condition)}; }

void Routine::promise_type::unhandled_exception() { base::LogCurrentException("routine"); }

void Task::Step() {
  if (ended || running) return;
  // The routine may drop the last handle to its own task while it runs.
  auto keep = shared_from_this();
  running = true;
  do {
    parked = false;
    // Cleared first: awaiting sets it again, and a finishing child sets it to its parent. If it
    // stays null, the outermost routine has finished.
    std::exchange(next, nullptr).resume();
  } while (next && !parked && !ended);
  running = false;
  if (!next) ended = true;
  if (ended) std::exchange(root, nullptr).destroy();
}
void Task::End() {
  ended = true;
  // A running coroutine must not be destroyed, so Step does it once control is back.
  if (!running && root) std::exchange(root, nullptr).destroy();
}

void Park(Task& task, Wait wait) {
  task.parked = true;
  if (!task.ended) List().push_back({task.shared_from_this(), std::move(wait), {}, {}});
}
void CallLater(Component& owner, double seconds, base::Callback<void()> call) {
  List().push_back({nullptr, Seconds(seconds), &owner, std::move(call)});
}

void RunWaiting(Stage stage) {
  static std::vector<Waiting> spare;  // keeps its memory
  auto& list = List();
  std::vector<Waiting> batch = std::move(list);  // waits that begin now come next time
  list = std::move(spare);
  list.clear();
  std::size_t kept = 0;
  for (auto& w : batch) {
    // Drops ended tasks, and delayed calls whose owner is gone.
    if (w.task ? w.task->ended : !w.owner) continue;
    bool due = false, failed = true;
    base::Guarded("Until", [&] {
      due = Due(w.wait, stage);
      failed = false;
    });
    if (failed) {
      w.task->End();  // as if the routine itself had thrown
    } else if (!due) {
      // Closes the gaps in order; the check avoids moving an entry onto itself.
      if (&batch[kept] != &w) batch[kept] = std::move(w);
      ++kept;
    } else if (w.task) {
      w.task->Step();
    } else {
      base::Guarded("delayed call", [&] { w.call(); });
    }
  }
  batch.resize(kept);
  // Older waits stay ahead: if B of A, B, C is resumed and parks again, the list becomes A, C, B.
  batch.insert(batch.end(), std::make_move_iterator(list.begin()), std::make_move_iterator(list.end()));
  list.clear();
  spare = std::move(list);
  list = std::move(batch);
}
std::size_t WaitingCount() { return List().size(); }

}  // namespace engine
