/*
 * Keeps the tree of objects, each with its components and a cached world matrix. Making, moving
 * and hiding all meet in Refresh, which compares an object's flags with its parent's state and
 * passes a change on to components and children through Switch. Hooks run in the middle of these
 * walks and may change the tree, so loops go by index or over a copy and check the state again.
 * Destroying has a fixed order: hooks first, then unlinking, then ending the references.
 */
#include "engine/core/object.h"

#include <algorithm>

#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/core/scheduler.h"

namespace engine {
namespace {
Object* SceneHome() { return Scene::Home().Get(); }
// A parent scale of zero has no inverse, so the quotient becomes 0 instead of infinity or NaN.
float Ratio(float a, float b) { return std::abs(b) < 1e-20f ? 0 : a / b; }
}  // namespace

Object::Object(std::string n) : name(std::move(n)) {
  static int last = 0;
  m_id = ++last;
}
Object::~Object() = default;

base::Ptr<Object> Object::Make(std::string name, base::Ptr<Object> parent) {
  auto* o = new Object(std::move(name));
  // With no parent given, the object goes below the current scene's home, which is made on demand.
  o->m_parent = parent ? parent.Get() : SceneHome();
  o->m_parent->m_children.push_back(o);
  // Copied without Refresh, as a new object has no components to tell yet.
  o->m_activeInScene = o->m_parent->m_activeInScene;
  return o;
}

// --- tree

base::Ptr<Object> Object::Child(int index) const {
  return index >= 0 && index < ChildCount() ? m_children[static_cast<std::size_t>(index)] : nullptr;
}
int Object::Index() const {
  if (!m_parent) return 0;
  auto& all = m_parent->m_children;
  return static_cast<int>(std::find(all.begin(), all.end(), this) - all.begin());
}
void Object::SetIndex(int index) {
  if (!m_parent || m_dead) return;
  auto& all = m_parent->m_children;
  // Clamped to the list: with 4 children, index 9 means 3 and −1 means 0.
  auto from = all.begin() + Index(), to = all.begin() + std::clamp(index, 0, static_cast<int>(all.size()) - 1);
  // Rotating moves one entry and keeps the order of the rest: moving a from 0 to 2 in a, b, c, d
  // gives b, c, a, d.
  if (from < to) std::rotate(from, from + 1, to + 1);
  else std::rotate(to, from, from + 1);
  TellRehomed();
}
bool Object::IsBelow(const Object& other) const {
  for (const Object* o = this; o; o = o->m_parent)
    if (o == &other) return true;
  return false;
}

void Object::Unlink() {
  if (m_parent) std::erase(m_parent->m_children, this);
  m_parent = nullptr;
}
void Object::SetParent(base::Ptr<Object> parent, Parenting how) {
  Object* to = parent ? parent.Get() : SceneHome();
  // IsBelow also counts the object itself, so neither it nor a descendant can become its parent;
  // that would close a loop in the tree.
  if (m_dead || to->m_dead || to == m_parent || to->IsBelow(*this)) return;
  Vector3 position, scale;
  Quaternion rotation;
  // Read before Unlink, as the world values come from the old chain of parents.
  if (how == Parenting::KeepWorld) {
    position = Position();
    rotation = Rotation();
    scale = WorldScale();
  }
  Unlink();
  m_parent = to;
  to->m_children.push_back(this);
  if (how == Parenting::KeepWorld) {
    // The world scale is divided by the new parent's, axis by axis: 2 below a parent of 4 becomes
    // a local 0.5.
    Vector3 above = to->WorldScale();
    SetLocal(to->ToLocal(position), to->Rotation().Inverse() * rotation,
             {Ratio(scale.x, above.x), Ratio(scale.y, above.y), Ratio(scale.z, above.z)});
  } else {
    // The local values stay, but the cached matrices still hold the old parent's place.
    MarkMoved();
  }
  TellRehomed();
  // The new parent may be hidden where the old one was not, or the other way round.
  Refresh();
}
void Object::TellRehomed() {
  // By index, because a hook may add components and so move the vector's memory.
  for (std::size_t i = 0; i < m_components.size(); ++i)
    if (m_components[i]->m_created && !m_components[i]->m_dead) m_components[i]->Rehomed();
  for (Object* child : m_children) child->TellRehomed();
}

void Object::SetActive(bool active) {
  if (m_active == active || m_dead) return;
  m_active = active;
  Refresh();
}
void Object::SetLayer(int layer, Reach reach) {
  if (layer < 0 || layer > 31) return;
  m_layer = static_cast<std::int8_t>(layer);
  if (reach == Reach::Object) return;
  // ActiveTree goes by the child's own flag, so a child switched off keeps its layer, and so does
  // everything below it.
  for (Object* child : m_children)
    if (reach == Reach::Tree || child->m_active) child->SetLayer(layer, reach);
}

// Calls Enabled or Disabled in the whole tree, as the flags demand.
void Object::Refresh() {
  // The parent's state must be up to date by now; that is why the walk goes from the top down.
  bool active = !m_dead && m_active && m_parent && m_parent->m_activeInScene;
  if (m_activeInScene == active) return;
  m_activeInScene = active;
  for (std::size_t i = 0; i < m_components.size(); ++i) {
    Component& c = *m_components[i];
    if (!active) c.StopAll();
    // A component whose Created hasn't run is left out here; Ready switches it on later.
    if (c.m_created && !c.m_dead) Switch(c, active && c.m_enabled);
    if (m_activeInScene != active) return;  // a hook has changed it back, with all below
  }
  if (m_children.empty()) return;
  auto children = m_children;  // a copy: a hook may change the list; the dead are freed at the end of the frame
  for (Object* child : children) {
    if (!child->m_dead) child->Refresh();
    if (m_activeInScene != active) return;
  }
}
void Object::Switch(Component& c, bool on) {
  if (c.m_on == on) return;
  // Set before the hook runs, so a nested call for the same state returns at once and the hook
  // isn't run twice.
  c.m_on = on;
  if (on) FrameLoop::Join(c);
  c.Switched(on);
  base::Guarded(on ? "Enabled" : "Disabled", [&] {
    if (on) c.Enabled();
    else c.Disabled();
  });
}

// --- components

bool Object::Ready(Component& c) {
  if (c.m_dead) return false;
  if (!c.m_created && !c.object->m_building) {
    // Set first, so that a look-up from inside Created finds the component without running Created
    // again.
    c.m_created = true;
    base::Guarded("Created", [&] { c.Created(); });
    // Checked after the hook, which may have destroyed or disabled the component or hidden its
    // object.
    if (!c.m_dead && c.m_enabled && c.object->m_activeInScene) Switch(c, true);
  }
  return !c.m_dead;
}
void Object::Attach(Component* c) {
  // The back pointer and the order must be there before Ready, as Created may use them. A dead
  // object still takes ownership of the component but doesn't run its Created.
  c->object = this;
  c->m_order = FrameLoop::NextOrder();
  m_components.emplace_back(c);
  if (!m_dead) Ready(*c);
}

// --- look-ups

base::Ptr<Object> Object::Find(std::string_view path) const {
  // For "A/B" the head is "A" and the search goes on in that child with "B". Only the first child
  // of that name is tried, even if a later one has the rest of the path.
  auto head = path.substr(0, path.find('/'));
  for (Object* o : m_children)
    if (o->name == head) return head.size() == path.size() ? o : o->Find(path.substr(head.size() + 1));
  return nullptr;
}
base::Ptr<Object> Object::FindDeep(std::string_view wanted) const {
  if (wanted.empty()) return nullptr;
  if (name == wanted) return const_cast<Object*>(this);
  for (Object* o : m_children)
    if (auto found = o->FindDeep(wanted)) return found;
  return nullptr;
}

// --- place

// A known world matrix implies that all above are known too, so marking stops at the first unknown one.
void Object::MarkMoved() {
  // Several moves without a reading of World() in between therefore call Moved only once.
  if (!m_worldKnown) return;
  m_worldKnown = false;
  if (m_watched)
    for (std::size_t i = 0; i < m_components.size(); ++i)
      if (!m_components[i]->m_dead) m_components[i]->Moved();
  for (Object* child : m_children) child->MarkMoved();
}
void Object::SetLocalPosition(const Vector3& p) {
  if (m_position == p) return;
  m_position = p;
  MarkMoved();
}
void Object::SetLocalRotation(const Quaternion& q) {
  if (m_rotation == q) return;
  m_rotation = q;
  MarkMoved();
}
void Object::SetLocalScale(const Vector3& s) {
  if (m_scale == s) return;
  m_scale = s;
  MarkMoved();
}
void Object::SetLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
  m_position = position;
  m_rotation = rotation;
  m_scale = scale;
  // Marks once for all three values, and without comparing them to the old ones.
  MarkMoved();
}
const Matrix& Object::World() const {
  if (!m_worldKnown) {
    // Asking the parent first makes its matrix known, too, which keeps the rule that MarkMoved
    // relies on.
    m_world = m_parent ? Matrix::Place(m_parent->World(), m_position, m_rotation, m_scale)
                       : Matrix::Place(m_position, m_rotation, m_scale);
    m_worldKnown = true;
  }
  return m_world;
}
void Object::SetPosition(const Vector3& p) { SetLocalPosition(m_parent ? m_parent->ToLocal(p) : p); }
Quaternion Object::Rotation() const {
  Quaternion q = m_rotation;
  // Built from the local rotations rather than from the matrix, so scales have no influence on it.
  for (const Object* o = m_parent; o; o = o->m_parent) q = o->m_rotation * q;
  return q;
}
void Object::SetRotation(const Quaternion& q) {
  SetLocalRotation(m_parent ? (m_parent->Rotation().Inverse() * q).Normalised() : q);
}
Vector3 Object::WorldScale() const {
  Vector3 s = m_scale;
  // A product per axis that ignores rotations: 2 below 3 gives 6, even if the child is turned.
  for (const Object* o = m_parent; o; o = o->m_parent) s = Scaled(s, o->m_scale);
  return s;
}

// --- the end

// Calls Disabled and Destroyed in the whole tree, while everything in it can still be reached.
void Object::RunEnd() {
  // Set before any hook, so that a hook that destroys this object again has no effect.
  m_dead = true;
  m_activeInScene = false;
  s_posedDeaths += m_posed;
  for (std::size_t i = 0; i < m_components.size(); ++i) {
    Component& c = *m_components[i];
    if (c.m_dead) continue;
    c.StopAll();
    Switch(c, false);
    // A component that was never created gets no Destroyed either; m_ended keeps the hook from
    // running twice for the others.
    c.m_dead |= !c.m_created;
    if (c.m_dead || std::exchange(c.m_ended, true)) continue;
    base::Guarded("Destroyed", [&] { c.Destroyed(); });
    // Destroyed itself may have started something.
    c.StopAll();
  }
  // Copied after the hooks above, which may have removed children. Those destroyed during the loop
  // are skipped by their flag.
  auto children = m_children;
  for (Object* child : children)
    if (!child->m_dead) child->RunEnd();
}
// From now on every Ref into the tree is null.
void Object::EndTree() {
  for (auto& c : m_components) {
    c->m_dead = true;
    c->EndLife();
  }
  EndLife();
  for (Object* child : m_children) child->EndTree();
  // Only handed over here: callers further up may still be running code of this object.
  FrameLoop::BuryObject(this);
}
void Destroy(base::Ptr<Object> object) {
  Object* o = object.Get();
  // The root has no parent, so it can't be destroyed.
  if (!o || o->m_dead || !o->m_parent) return;
  // Hooks still see the parent and live references; unlinking then takes the tree out of look-ups
  // before its references end.
  o->RunEnd();
  o->Unlink();
  o->EndTree();
}
void Destroy(base::Ptr<Object> object, double seconds) {
  if (object) FrameLoop::DestroyLater(object, seconds);
}

}  // namespace engine
