#pragma once
#include <algorithm>
#include <cstring>
#include <memory>
#include <typeinfo>
#include <vector>

#include "base/ref.h"

namespace base {

void LogCurrentException(const char* where);

// Runs game code; an exception ends this call only.
template <class F>
void Guarded(const char* where, F&& f) {
  try {
    f();
  } catch (...) { LogCurrentException(where); }
}

template <class Signature>
class Callback;

// What Bind() returns; turns into any Callback whose arguments fit.
template <class F>
struct Bound {
  Life* owner;
  F call;
  const std::type_info* kind;    // of the member function, null for lambdas
  alignas(8) char identity[16];  // its bytes
};

// A handler may leave out the arguments altogether.
template <class F, class R, class... A>
concept Handler = std::is_invocable_r_v<R, F, A...> || std::is_invocable_r_v<R, F>;

template <class R, class... A>
class Callback<R(A...)> {
  struct Body {
    LifeRef owner;
    bool owned = false;
    const std::type_info* kind = nullptr;
    alignas(8) char identity[16] = {};
    virtual R Run(A... a) = 0;
    virtual ~Body() = default;
  };
  template <class F>
  struct BodyOf final : Body {
    F f;
    explicit BodyOf(F g) : f(std::move(g)) {}
    R Run(A... a) override {
      if constexpr (std::is_invocable_r_v<R, F, A...>) return f(std::forward<A>(a)...);
      else return f();
    }
  };

 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  // Without an owner: functions, and lambdas that capture nothing.
  template <class F>
    requires(Handler<F, R, A...> && (std::is_empty_v<F> || std::is_pointer_v<F>))
  Callback(F f) : m_body(std::make_shared<BodyOf<F>>(f)) {
    m_body->kind = &typeid(F);
    if constexpr (std::is_pointer_v<F>) std::memcpy(m_body->identity, &f, sizeof f);
  }
  template <class F>
    requires Handler<F, R, A...>
  Callback(Bound<F> b) : m_body(std::make_shared<BodyOf<F>>(std::move(b.call))) {
    m_body->owner = LifeRef(b.owner);
    m_body->owned = true;
    m_body->kind = b.kind;
    std::memcpy(m_body->identity, b.identity, sizeof b.identity);
  }

  explicit operator bool() const { return m_body && (!m_body->owned || m_body->owner.Alive()); }

  R operator()(A... a) const {
    if (!*this) return R();
    auto keep = m_body;  // the call may replace or drop this very callback
    Life* life = keep->owned ? keep->owner.Get() : nullptr;
    struct Hold {  // … or drop a record's last owner
      Life* life;
      ~Hold() {
        if (life) DropOwner(life);
      }
    } hold{life && life->destroy ? (AddOwner(life), life) : nullptr};
    return keep->Run(std::forward<A>(a)...);
  }

  // Equal if bound to the same member function of the same owner.
  friend bool operator==(const Callback& a, const Callback& b) {
    if (a.m_body == b.m_body) return true;
    return a.m_body && b.m_body && a.m_body->kind && b.m_body->kind && *a.m_body->kind == *b.m_body->kind &&
           a.m_body->owner == b.m_body->owner && !std::memcmp(a.m_body->identity, b.m_body->identity, 16);
  }
  friend bool operator==(const Callback& a, std::nullptr_t) { return !a; }

 private:
  std::shared_ptr<Body> m_body;
};

template <class T, class C, class R, class... A>
auto Bind(T* owner, R (C::*method)(A...)) {
  auto call = [owner, method](A... a) -> R { return (owner->*method)(std::forward<A>(a)...); };
  Bound<decltype(call)> b{owner->GetLife(), call, &typeid(method), {}};
  static_assert(sizeof method <= sizeof b.identity);
  std::memcpy(b.identity, &method, sizeof method);
  return b;
}
template <class T, class F>
  requires std::is_class_v<F>
Bound<F> Bind(T* owner, F f) {
  return {owner->GetLife(), std::move(f), nullptr, {}};
}

// A list of listeners. Listeners may come and go while it is raised: removed ones are not called any more, added ones
// come next time.
template <class... A>
class Signal {
  struct Slots {
    std::vector<Callback<void(A...)>> list;
    int raising = 0;
  };

 public:
  void operator+=(Callback<void(A...)> c) {
    if (!m_slots) m_slots = std::make_shared<Slots>();
    m_slots->list.push_back(std::move(c));
  }
  void operator-=(const Callback<void(A...)>& c) {
    if (!m_slots) return;
    auto& l = m_slots->list;
    for (auto i = l.size(); i-- > 0;)
      if (l[i] == c) {
        l[i] = nullptr;
        break;
      }
    Tidy(*m_slots);
  }
  Signal& operator=(Callback<void(A...)> only) {  // replaces all
    Clear();
    if (only) *this += std::move(only);
    return *this;
  }
  Signal& operator=(std::nullptr_t) {
    Clear();
    return *this;
  }
  void Clear() {
    if (!m_slots) return;
    for (auto& c : m_slots->list) c = nullptr;
    Tidy(*m_slots);
  }
  void operator()(A... a) const {
    auto slots = m_slots;  // the owner of this signal may go meanwhile
    if (!slots) return;
    ++slots->raising;
    for (std::size_t i = 0, n = slots->list.size(); i < n; ++i) {
      auto one = slots->list[i];  // the list may grow while it runs
      if (one) Guarded("listener", [&] { one(a...); });
    }
    --slots->raising;
    Tidy(*slots);
  }
  std::size_t Count() const {
    return m_slots ? std::count_if(m_slots->list.begin(), m_slots->list.end(), [](auto& c) { return bool(c); }) : 0;
  }
  explicit operator bool() const { return Count() != 0; }

  Signal() = default;
  Signal(const Signal& o) : m_slots(o.m_slots ? std::make_shared<Slots>(Slots{o.m_slots->list}) : nullptr) {}
  Signal& operator=(const Signal& o) {
    auto copy = o;
    std::swap(m_slots, copy.m_slots);
    return *this;
  }

 private:
  static void Tidy(Slots& s) {
    if (!s.raising) std::erase_if(s.list, [](auto& c) { return !c; });
  }
  std::shared_ptr<Slots> m_slots;
};

}  // namespace base
