#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "base/ref.h"

namespace engine {

// The places in a frame where waiting routines go on.
enum class Stage { Due, EndOfFrame, PhysicsStep };

struct Wait {
  Stage stage = Stage::Due;
  double until = 0;  // game time
  long frame = 0;    // not before this one
  std::function<bool()> condition;
};

// Something that ends by itself: a scene load, a resource, a request. Routines wait for it.
class Operation {
 public:
  virtual ~Operation() = default;
  virtual bool Done() const = 0;
};

// One started routine: the coroutine with everything that it awaits.
struct Task : std::enable_shared_from_this<Task> {
  std::coroutine_handle<> root;  // owned
  std::coroutine_handle<> next;  // innermost coroutine, resumed next
  std::string name;
  bool running = false, parked = false, ended = false;
  void Step();  // to the next wait
  void End();   // at once, or at the next co_await when it is running
  ~Task() {
    if (root) root.destroy();
  }
};
using TaskHandle = std::shared_ptr<Task>;
Wait NextFrame();
void Park(Task&, Wait);

template <class T>
constexpr bool kClosure = requires { &std::remove_cvref_t<T>::operator(); };

// A coroutine that game code writes to spread its work over frames. Give it to Component::Start(): it begins inside
// that call and ends when its object is hidden or destroyed. `co_await` takes a wait from below, another routine, the
// handle of a running one, or an Operation.
class [[nodiscard("give it to Start()")]] Routine {
 public:
  struct promise_type {
    Task* task = nullptr;
    std::coroutine_handle<> parent;
    using Handle = std::coroutine_handle<promise_type>;
    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    // A routine outlives the statement that starts it. So it takes its parameters by value, and a lambda captures
    // nothing; only a member function keeps a reference: to its own object.
    promise_type() = default;
    template <class First, class... A>
    promise_type(First&, A&...) {
      static_assert(!kClosure<First> || std::is_empty_v<std::remove_cvref_t<First>>,
                    "a lambda routine captures nothing: pass what it needs as parameters");
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      void await_suspend(Handle h) noexcept { h.promise().task->next = h.promise().parent; }
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();
    struct AwaitTime {
      Task* task;
      Wait wait;
      bool await_ready() { return !task->ended && wait.frame == 0 && wait.condition && wait.condition(); }
      void await_suspend(Handle h) {
        task->next = h;
        Park(*task, std::move(wait));
      }
      void await_resume() {}
    };
    struct AwaitChild {
      Handle child;
      explicit AwaitChild(Handle c) : child(c) {}
      AwaitChild(const AwaitChild&) = delete;
      ~AwaitChild() { child.destroy(); }
      bool await_ready() { return false; }
      void await_suspend(Handle h) {
        child.promise().task = h.promise().task;
        child.promise().parent = h;
        h.promise().task->next = child;  // Task::Step goes on there: no recursion
      }
      void await_resume() {}
    };
    AwaitTime await_transform(Wait w) { return {task, std::move(w)}; }
    AwaitTime await_transform(TaskHandle t) {
      return {task, {.condition = [t] { return !t || t->ended; }}};
    }
    // Another thread may finish it at once. The routine still goes on in the next frame at the earliest.
    template <std::derived_from<Operation> T>
    AwaitTime await_transform(std::shared_ptr<T> o) {
      return {task, {.frame = NextFrame().frame, .condition = [o] { return !o || o->Done(); }}};
    }
    AwaitChild await_transform(Routine&& r) { return AwaitChild(r.Release()); }
  };
  Routine(Routine&& o) noexcept : m_handle(o.Release()) {}
  ~Routine() {
    if (m_handle) m_handle.destroy();
  }
  promise_type::Handle Release() { return std::exchange(m_handle, nullptr); }

 private:
  explicit Routine(promise_type::Handle h) : m_handle(h) {}
  promise_type::Handle m_handle;
};

Wait Seconds(double s);                       // of game time; 0 or less = NextFrame()
Wait EndOfFrame();                            // after drawing
Wait NextPhysicsStep();                       // after the next step's hooks
Wait Until(std::function<bool()> condition);  // doesn't wait if it is true already; else tests it every frame

}  // namespace engine

template <class First, class... A>
struct std::coroutine_traits<engine::Routine, First, A...> {
  static_assert((!std::is_reference_v<A> && ...), "a routine takes its parameters by value");
  using promise_type = engine::Routine::promise_type;
};
