#include "engine/core/component.h"

#include "engine/core/describe.h"
#include "engine/core/scheduler.h"

namespace engine {

Component::~Component() {
  if (m_listed) FrameLoop::Leave(this);
}

// The base versions run only in classes that don't override them, and take the component off that hook's list.
void Component::Frame() { m_hooks &= ~kFrameHook; }
void Component::LateFrame() { m_hooks &= ~kLateFrameHook; }
void Component::PhysicsStep() { m_hooks &= ~kPhysicsHook; }
void Component::Dragged(Vector2) { m_dragIgnored = true; }

void Component::SetEnabled(bool enabled) {
  if (m_enabled == enabled) return;
  m_enabled = enabled;
  if (!object || !m_created || m_dead) return;
  Object::Switch(*this, enabled && object->ActiveInScene());
  if (!m_dead) base::Guarded("Switched", [&] { Switched(); });
}

void Component::WatchMoves() {
  object->m_watched = true;
  object->World();  // computed, so that the next move is noticed
}

const ComponentType* Component::Type() const {
  if (!m_type) m_type = ComponentType::Of(*this);
  return m_type;
}

TaskHandle Component::Start(std::string name, Routine routine) {
  auto task = std::make_shared<Task>();
  auto handle = routine.Release();
  task->root = task->next = handle;
  handle.promise().task = task.get();
  task->name = std::move(name);
  if (m_dead || !object || !object->ActiveInScene()) {
    task->End();
    return task;
  }
  std::erase_if(m_tasks, [](auto& t) { return t->ended; });
  m_tasks.push_back(task);
  task->Step();
  return task;
}
void Component::Stop(const TaskHandle& task) {
  if (task) task->End();
}
void Component::Stop(std::string_view name) {
  auto tasks = m_tasks;  // a copy: ending a routine runs destructors, which may change the list
  for (auto& t : tasks)
    if (t->name == name) t->End();
}
void Component::StopAll() {
  if (m_tasks.empty()) return;
  auto tasks = std::exchange(m_tasks, {});
  for (auto& t : tasks) t->End();
}
void Component::After(double seconds, base::Callback<void()> call) {
  if (!m_dead) CallLater(*this, seconds, std::move(call));
}

void Destroy(base::Ptr<Component> component) {
  Component* c = component.Get();
  if (!c || c->m_dead || c->m_ended) return;
  c->StopAll();
  if (c->m_on) Object::Switch(*c, false);
  if (c->m_dead || std::exchange(c->m_ended, true)) return;  // its own hook has destroyed it already
  if (c->m_created) base::Guarded("Destroyed", [&] { c->Destroyed(); });
  c->m_dead = true;
  c->StopAll();
  c->EndLife();
  if (c->object) FrameLoop::BuryComponent(c->object.Get());
}

}  // namespace engine
