/*
 * Copies an object with everything below it in several passes. Build makes the objects and
 * components and notes each original with its copy in `copies`; CopyReferences uses that map to
 * point fields into the new tree; Finish settles which objects are active, and Create gets the
 * components going. Copy runs all these passes and joins the new tree to its parent in between,
 * while Values stops after the references.
 */
#include <unordered_map>

#include "engine/core/copy.h"
#include "engine/core/scheduler.h"

namespace engine {

// Builds the whole tree first, with all values; only then does Created run, root first.
struct Copier final : CopyMap {
  std::unordered_map<const Object*, Object*> copies;
  bool references = false;

  // A reference that leads out of the copied tree keeps its original target.
  Object* Counterpart(Object* original) const override {
    auto it = copies.find(original);
    return it == copies.end() ? original : it->second;
  }
  Component* Counterpart(Component* original) const override {
    if (!original) return nullptr;
    auto it = copies.find(original->object.Get());
    if (it == copies.end()) return original;
    auto& from = it->first->m_components;
    // Build makes one component for each original, in the same order, so the index finds the
    // counterpart.
    for (std::size_t i = 0; i < from.size(); ++i)
      if (from[i].get() == original) return it->second->m_components[i].get();
    return nullptr;
  }

  Object* Build(const Object& from, Object* parent) {
    auto* o = new Object(from.name);
    o->m_building = true;
    o->tag = from.tag;
    o->m_layer = from.m_layer;
    o->m_active = from.m_active;
    o->m_position = from.m_position;
    o->m_rotation = from.m_rotation;
    o->m_scale = from.m_scale;
    o->m_parent = parent;
    copies.emplace(&from, o);
    o->m_components.reserve(from.m_components.size());
    for (auto& c : from.m_components) {
      const ComponentType* type = c->Type();
      Component* made = type ? type->make() : nullptr;
      // It holds the place, so that the indices in both lists stay equal, and is marked dead
      // below.
      if (!made) made = new Component;  // in place of a class without COMPONENT, which can't be copied
      made->m_type = type;
      made->object = o;
      made->m_order = FrameLoop::NextOrder();
      made->m_enabled = c->m_enabled;
      made->m_dead = !type || c->m_dead;
      o->m_components.emplace_back(made);
      if (!type) continue;
      for (auto& field : type->fields) {
        // The target may not be built yet, for example when it is in a later sibling;
        // CopyReferences does these fields afterwards.
        if (field.reference) references = true;
        else field.copy(field, *c, *made, *this);
      }
    }
    o->m_children.reserve(from.m_children.size());
    // Children enter their parent's list here; the root of the copy is entered by the caller, when
    // it is ready for that.
    for (const Object* child : from.m_children) o->m_children.push_back(Build(*child, o));
    return o;
  }
  void CopyReferences() {
    if (!references) return;
    for (auto& [from, to] : copies)
      for (std::size_t i = 0; i < from->m_components.size(); ++i)
        if (auto* type = from->m_components[i]->Type())
          for (auto& field : type->fields)
            if (field.reference) field.copy(field, *from->m_components[i], *to->m_components[i], *this);
  }
  static void Finish(Object& o) {
    o.m_building = false;
    // Uses the parent's result, so a parent has to be finished before its children. The root needs
    // a parent too.
    o.m_activeInScene = o.m_active && o.m_parent->m_activeInScene;
    for (Object* child : o.m_children) Finish(*child);
  }
  static void Create(Object& o) {
    // Goes by index and asks for the size and m_dead again each time, because the hooks may add
    // components or destroy the object.
    for (std::size_t i = 0; i < o.m_components.size() && !o.m_dead; ++i) Object::Ready(*o.m_components[i]);
    if (o.m_dead || o.m_children.empty()) return;
    auto children = o.m_children;  // a copy; the dead are freed at the end of the frame
    for (Object* child : children)
      if (!child->m_dead) Create(*child);
  }

  static void Values(const Object& from, Object& parent) {
    Copier copier;
    parent.m_children.push_back(copier.Build(from, &parent));
    copier.CopyReferences();
  }
  static base::Ptr<Object> Copy(const Object& from, base::Ptr<Object> parent, std::string name,
                                InstanceOptions options) {
    Copier copier;
    Object* to = parent ? parent.Get() : Scene::Home().Get();
    Object* o = copier.Build(from, to);
    copier.CopyReferences();
    o->name = std::move(name);
    // Done before any component is created, so the hooks already find the final transform, layer
    // and switch.
    if (options.resetTransform) o->ResetLocal();
    if (options.parentLayer) o->SetLayer(to->m_layer, Reach::Tree);
    if (options.switchedOff) o->m_active = false;
    to->m_children.push_back(o);
    Finish(*o);
    Create(*o);
    return o->m_dead ? nullptr : o;  // it may have destroyed itself
  }
};

base::Ptr<Object> CopyTree(const Object& from, base::Ptr<Object> parent, std::string name, InstanceOptions options) {
  return Copier::Copy(from, parent, std::move(name), options);
}
void CopyValues(const Object& from, Object& parent) { Copier::Values(from, parent); }
base::Ptr<Object> Copy(base::Ptr<Object> original, base::Ptr<Object> parent, InstanceOptions options) {
  return original ? CopyTree(*original, parent, original->name + "(Clone)", options) : nullptr;
}

}  // namespace engine
