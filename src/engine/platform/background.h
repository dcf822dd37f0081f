#pragma once
#include <future>
#include <type_traits>

namespace engine {

void RunInBackground(std::packaged_task<void()> work);

// Runs work on one of a few lasting threads: starting one would cost the frame more than small work saves. The work
// must own all that it uses. Unlike with std::async, dropping the future doesn't wait for it.
template <class Work>
auto InBackground(Work work) {
  std::packaged_task<std::invoke_result_t<Work>()> task(std::move(work));
  auto result = task.get_future();
  RunInBackground(std::packaged_task<void()>(std::move(task)));
  return result;
}

template <class T>
bool IsUnderWay(const std::future<T>& result) {
  return result.valid() && result.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
}

}  // namespace engine
