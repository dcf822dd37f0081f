#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/callback.h"
#include "base/ref.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

namespace engine {
class Object;
class Component;
struct ComponentType;

void Destroy(base::Ptr<Component> component);

// Gives an object its behaviour. Override the hooks that you need; the others cost nothing. An exception thrown by a
// hook ends only that call.
class Component : public base::Tracked {
 public:
  virtual ~Component();

  base::Ptr<Object> object;  // its owner; set before Created, never changes

  bool IsEnabled() const { return m_enabled; }  // its own flag
  void SetEnabled(bool enabled);
  bool IsActive() const { return m_on; }  // enabled, and its object active in the scene

  // Starts a routine of this component, inside this call. On an object that isn't active nothing runs.
  TaskHandle Start(Routine routine) { return Start({}, std::move(routine)); }
  TaskHandle Start(std::string name, Routine routine);
  void Stop(std::string_view name);
  void Stop(const TaskHandle& task);
  void StopAll();

  // Runs the callback later, even while the object is hidden; only destroying the component cancels it. 0 = next frame.
  void After(double seconds, base::Callback<void()> call);

  // The class as templates know it; null for classes without COMPONENT.
  const ComponentType* Type() const;

 protected:
  virtual void Created() {}    // once, inside the call that makes it, also on hidden objects
  virtual void Enabled() {}    // inside the call that makes it active …
  virtual void Disabled() {}   // … or inactive
  virtual void Switched() {}   // its own flag has changed, also on hidden objects
  virtual void Started() {}    // once, before its first Frame
  virtual void PhysicsStep();  // this one, Frame and LateFrame run only while it is active
  virtual void Frame();
  virtual void LateFrame();
  virtual void Destroyed() {}  // inside the destroying call
  virtual void Quitting() {}   // the program ends; everything still exists

  // Touches on the object (events.h), before its listeners get them; only while the component is active.
  virtual void Pressed(bool /*down*/) {}
  virtual void PressLost() {}  // the touch goes on as a drag or is over for the object: no click will follow
  virtual void Clicked() {}
  virtual void DragStarted() {}
  virtual void Dragged(Vector2 pixels);  // calling the base version means: this drag is not for me
  virtual void DragEnded() {}
  virtual void Dropped(base::Ptr<Object> /*dragged*/) {}  // something was let go over the object
  virtual void Hovered(bool /*over*/) {}                  // by the mouse

  // For components that depend on where they are, such as widgets. After a call of WatchMoves(), Moved is called when
  // the world matrix has changed since Object::World() was last read.
  virtual void Moved() {}
  virtual void Rehomed() {}  // the object or one above it has a new parent
  // Called before Enabled and Disabled. For the engine's own classes: game classes that derive from them may override
  // those two without calling the base's.
  virtual void Switched(bool /*on*/) {}
  void WatchMoves();

 private:
  friend class Object;
  friend class FrameLoop;
  friend struct Copier;
  friend struct TemplateBuilder;
  friend class Touches;
  friend void Destroy(base::Ptr<Component>);
  static inline bool m_dragIgnored = false;
  mutable const ComponentType* m_type = nullptr;
  std::vector<TaskHandle> m_tasks;
  unsigned m_order = 0;  // of creation
  std::uint8_t m_hooks = 0xFF;
  bool m_enabled = true, m_on = false, m_created = false, m_started = false, m_listed = false;
  bool m_ended = false;  // Destroyed has run; the others in its tree can still reach it …
  bool m_dead = false;   // … until here
};

}  // namespace engine
