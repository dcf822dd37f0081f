/*
 * Runs queued tasks on three detached threads that share one queue under one lock: Add puts a task
 * at the end, and a free thread takes the oldest, runs it and comes back for the next.
 */
#include "engine/platform/background.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {
namespace {

class Workers {
 public:
  Workers() {
    constexpr int kThreads = 3;
    for (int i = 0; i < kThreads; ++i) std::thread(&Workers::Work, this).detach();
  }
  void Add(std::packaged_task<void()> work) {
    const std::lock_guard guard(m_lock);
    m_waiting.push_back(std::move(work));
    m_added.notify_one();
  }

 private:
  // The lock ends with this function, so other threads can add and take tasks while this one runs.
  std::packaged_task<void()> Take() {
    std::unique_lock guard(m_lock);
    m_added.wait(guard, [this] { return !m_waiting.empty(); });
    auto work = std::move(m_waiting.front());
    m_waiting.pop_front();
    return work;
  }
  void Work() {
    while (true) Take()();
  }

  std::mutex m_lock;
  std::condition_variable m_added;
  std::deque<std::packaged_task<void()>> m_waiting;
};

}  // namespace

void RunInBackground(std::packaged_task<void()> work) {
  static auto& workers = *new Workers;  // they live as long as the program
  workers.Add(std::move(work));
}

}  // namespace engine
