#pragma once
#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <utility>

namespace base {

struct MissingValue : std::runtime_error {
  using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowMissing();

class Tracked;

// References know their target by this record; it outlives the target, so identity never repeats.
struct Life {
  Tracked* target;
  std::uint32_t refs = 0;    // Ref and Shared
  std::uint32_t owners = 0;  // Shared only
  void (*destroy)(Tracked*) = nullptr;
};

// Base of everything that a Ref, a Shared or a Callback may point at. Main thread only.
class Tracked {
 public:
  Tracked() = default;
  Tracked(const Tracked&) {}  // a copy has its own life
  Tracked& operator=(const Tracked&) { return *this; }
  Life* GetLife() const;

 protected:
  ~Tracked() { EndLife(); }
  void EndLife();  // from now on every reference to it is null, also those made later

 private:
  mutable Life* m_life = nullptr;
};

class LifeRef {  // the untyped half: no template code for counting
 public:
  LifeRef() = default;
  explicit LifeRef(Life* life) : m_life(life) {
    if (m_life) ++m_life->refs;
  }
  LifeRef(const LifeRef& o) : LifeRef(o.m_life) {}
  LifeRef(LifeRef&& o) noexcept : m_life(std::exchange(o.m_life, nullptr)) {}
  LifeRef& operator=(LifeRef o) noexcept {
    std::swap(m_life, o.m_life);
    return *this;
  }
  ~LifeRef() {
    if (m_life && --m_life->refs == 0 && !m_life->target) delete m_life;
  }
  bool Alive() const { return m_life && m_life->target; }
  Life* Get() const { return m_life; }

 private:
  Life* m_life = nullptr;
};

template <class T>
class Ptr;

// A weak reference: null once its target is destroyed.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : m_target(target), m_life(target ? target->GetLife() : nullptr) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& o) : m_target(o.m_target), m_life(o.m_life) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ptr<U>& o) : Ref(o.Get()) {}
  T* Get() const { return m_life.Alive() ? m_target : nullptr; }
  T* operator->() const {
    if (!m_life.Alive()) ThrowMissing();
    return m_target;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return m_life.Alive(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
  friend bool operator==(const Ref& a, const Ref& b) { return a.m_life.Get() == b.m_life.Get(); }  // dead or alive
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, const Ptr<T>& b) { return a.Get() == b.Get(); }
  std::size_t Hash() const { return std::hash<const void*>()(m_life.Get()); }

 private:
  template <class U>
  friend class Ref;
  T* m_target = nullptr;
  LifeRef m_life;
};

void AddOwner(Life*);
void DropOwner(Life*);

// Shared ownership of a record; copying and dropping need no complete type.
template <class T>
class Shared {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  explicit Shared(T* record) : m_life(record ? record->GetLife() : nullptr) {
    if (m_life.Alive()) m_record = record;  // stays null for an object that is being destroyed
    Own();
  }
  Shared(const Shared& o) : m_record(o.m_record), m_life(o.m_life) { Own(); }
  Shared(Shared&& o) noexcept : m_record(std::exchange(o.m_record, nullptr)), m_life(std::move(o.m_life)) {}
  Shared& operator=(Shared o) noexcept {
    std::swap(m_record, o.m_record);
    std::swap(m_life, o.m_life);
    return *this;
  }
  ~Shared() {
    if (m_record) DropOwner(m_life.Get());
  }
  T* Get() const { return m_record; }
  T* operator->() const {
    if (!m_record) ThrowMissing();
    return m_record;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return m_record != nullptr; }
  operator Ref<T>() const { return m_record; }
  friend bool operator==(const Shared& a, const Shared& b) { return a.m_record == b.m_record; }
  friend bool operator==(const Shared& a, std::nullptr_t) { return !a; }

 private:
  void Own() {
    if (m_record) AddOwner(m_life.Get());
  }
  T* m_record = nullptr;
  LifeRef m_life;
};
inline bool operator==(const LifeRef& a, const LifeRef& b) { return a.Get() == b.Get(); }

template <class T, class... A>
Shared<T> Make(A&&... a) {
  T* record = new T(std::forward<A>(a)...);
  record->GetLife()->destroy = [](Tracked* t) { delete static_cast<T*>(t); };
  return Shared<T>(record);
}

// A plain pointer to something that outlives its use; using a null one throws.
template <class T>
class Ptr {
 public:
  Ptr() = default;
  Ptr(std::nullptr_t) {}
  Ptr(T* target) : m_target(target) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ptr(const Ptr<U>& o) : m_target(o.Get()) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ptr(const Ref<U>& o) : m_target(o.Get()) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ptr(const Shared<U>& o) : m_target(o.Get()) {}
  T* Get() const { return m_target; }
  T* operator->() const {
    if (!m_target) ThrowMissing();
    return m_target;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return m_target != nullptr; }
  friend bool operator==(const Ptr&, const Ptr&) = default;
  friend bool operator==(const Ptr& a, std::nullptr_t) { return !a; }

 private:
  T* m_target = nullptr;
};

}  // namespace base
template <class T>
struct std::hash<base::Ptr<T>> {
  std::size_t operator()(const base::Ptr<T>& p) const { return std::hash<T*>()(p.Get()); }
};
template <class T>
struct std::hash<base::Shared<T>> {
  std::size_t operator()(const base::Shared<T>& p) const { return std::hash<T*>()(p.Get()); }
};
template <class T>
struct std::hash<base::Ref<T>> {
  std::size_t operator()(const base::Ref<T>& r) const { return r.Hash(); }
};
