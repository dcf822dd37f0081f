#include "engine/core/frame.h"

#include <algorithm>
#include <array>

#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/core/scheduler.h"

namespace engine {
namespace {
struct Clocks {
  double now = 0, real = 0, frame = 0, realFrame = 0;
  double scale = 1, physicsStep = 0.03, physicsDebt = 0;
  long count = 0;
};
Clocks g_time;
bool g_quitting = false;

struct LateDestroy {
  base::Ref<Object> object;
  double until;
};
struct Lists {
  std::vector<Component*> frame;  // in order of creation; null where one has been freed
  std::vector<Component*> joining;
  std::vector<Object*> graves, withDeadComponents;
  std::vector<LateDestroy> late;
  unsigned order = 0;
};
Lists& lists() {
  static Lists l;
  return l;
}

auto& Steps() {
  static std::array<std::vector<void (*)()>, static_cast<std::size_t>(Step::Count)> steps;
  return steps;
}
void Run(Step step) {
  for (auto run : Steps()[static_cast<std::size_t>(step)]) base::Guarded("frame", run);
}
}  // namespace

namespace Time {
double Now() { return g_time.now; }
float Frame() { return static_cast<float>(g_time.frame); }
double Real() { return g_time.real; }
float RealFrame() { return static_cast<float>(g_time.realFrame); }
long FrameCount() { return g_time.count; }
float Scale() { return static_cast<float>(g_time.scale); }
void SetScale(float scale) { g_time.scale = std::max(0.0f, scale); }
float PhysicsStep() { return static_cast<float>(g_time.physicsStep); }
void SetPhysicsStep(float seconds) { g_time.physicsStep = std::max(0.001f, seconds); }
}  // namespace Time

FrameStep::FrameStep(Step step, void (*run)()) { Steps()[static_cast<std::size_t>(step)].push_back(run); }

unsigned FrameLoop::NextOrder() { return ++lists().order; }
void FrameLoop::Join(Component& c) {
  if (c.m_listed) return;
  c.m_listed = true;
  lists().joining.push_back(&c);
}
void FrameLoop::Leave(Component* c) {
  for (auto* list : {&lists().frame, &lists().joining})
    std::replace(list->begin(), list->end(), c, (Component*)nullptr);
}
void FrameLoop::BuryObject(Object* o) { lists().graves.push_back(o); }
void FrameLoop::BuryComponent(Object* o) { lists().withDeadComponents.push_back(o); }
void FrameLoop::DestroyLater(base::Ref<Object> object, double seconds) {
  lists().late.push_back({std::move(object), g_time.now + seconds - 1e-6});
}

// Sorts new components in by age, so the order of creation always holds.
void FrameLoop::Merge() {
  auto& l = lists();
  std::erase_if(l.frame, [](Component* c) {
    if (c && (c->m_hooks & 7u)) return false;
    if (c && c->m_started) c->m_listed = false;  // it has none of these hooks
    return !c || c->m_started;
  });
  if (l.joining.empty()) return;
  // Components that were hidden again before their start come back when they are shown.
  std::erase_if(l.joining, [](Component* c) { return !c || (!c->m_on && !c->m_started && !(c->m_listed = false)); });
  auto older = [](Component* a, Component* b) { return a->m_order < b->m_order; };
  std::sort(l.joining.begin(), l.joining.end(), older);
  auto joining = std::exchange(l.joining, {});
  auto middle = static_cast<std::ptrdiff_t>(l.frame.size());
  l.frame.insert(l.frame.end(), joining.begin(), joining.end());
  std::inplace_merge(l.frame.begin(), l.frame.begin() + middle, l.frame.end(), older);
  for (Component* c : joining)
    if (c->m_on && !std::exchange(c->m_started, true)) base::Guarded("Started", [&] { c->Started(); });
}
void FrameLoop::Hook(unsigned hook) {
  auto& frame = lists().frame;
  for (std::size_t i = 0, n = frame.size(); i < n; ++i) {
    Component* c = frame[i];
    if (!c || !(c->m_hooks & hook) || !c->m_on || !c->m_started) continue;
    try {
      if (hook == kFrameHook) c->Frame();
      else if (hook == kLateFrameHook) c->LateFrame();
      else c->PhysicsStep();
    } catch (...) { base::LogCurrentException(typeid(*c).name()); }
  }
}

void FrameLoop::EndOfFrame() {
  RunWaiting(Stage::EndOfFrame);
  auto& l = lists();
  auto late = std::exchange(l.late, {});
  for (auto& d : late) {
    if (g_time.now >= d.until) Destroy(d.object);
    else if (d.object) l.late.push_back(d);
  }
  ChangeScene();
  auto partly = std::exchange(l.withDeadComponents, {});
  for (Object* o : partly)
    if (!o->m_dead) std::erase_if(o->m_components, [](auto& c) { return c->m_dead; });
  while (!l.graves.empty()) {
    auto graves = std::exchange(l.graves, {});
    for (Object* o : graves)  // children added to dead objects end with them
      for (Object* child : std::vector(o->m_children)) Destroy(base::Ptr<Object>(child));
    for (Object* o : graves) delete o;
  }
}

void FrameLoop::Run(double seconds) {
  auto& t = g_time;
  ++t.count;
  t.realFrame = seconds;
  t.real += seconds;
  t.frame = seconds * t.scale;
  t.now += t.frame;
  engine::Run(Step::Input);

  t.physicsDebt = std::min(t.physicsDebt + t.frame, 0.34);  // after a long pause the world doesn't catch up
  while (t.physicsDebt >= t.physicsStep - 1e-9) {
    t.physicsDebt -= t.physicsStep;
    Hook(kPhysicsHook);
    RunWaiting(Stage::PhysicsStep);
  }
  Merge();
  Hook(kFrameHook);
  engine::Run(Step::Tweens);
  RunWaiting(Stage::Due);
  if (!lists().joining.empty()) Merge();  // components that joined since take part in the rest of the frame
  engine::Run(Step::Animation);
  engine::Run(Step::Particles);
  Hook(kLateFrameHook);
  engine::Run(Step::Draw);
  EndOfFrame();
  static bool told = false;
  if (g_quitting && !std::exchange(told, true)) TellQuitting(Scene::Root());
}

// Includes hidden objects, which may have something to save.
void FrameLoop::TellQuitting(Object& o) {
  for (std::size_t i = 0; i < o.m_components.size(); ++i)
    if (Component& c = *o.m_components[i]; c.m_created && !c.m_dead) base::Guarded("Quitting", [&] { c.Quitting(); });
  auto children = o.m_children;  // a copy; the dead stay until the next frame ends
  for (Object* child : children) TellQuitting(*child);
}

void RunFrame(double seconds) { FrameLoop::Run(seconds); }

void Quit() { g_quitting = true; }
bool IsQuitting() { return g_quitting; }

}  // namespace engine
