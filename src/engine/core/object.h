#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/ref.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
namespace Scene {
Object& Root();
}

enum class Parenting { KeepWorld, KeepLocal };
enum class Reach { Object, Tree, ActiveTree };

// A node of the scene: a name, a place in space, components and children.
//
// Look-ups return a Ptr: null when nothing fits, and using a null Ptr throws MissingValue. To keep one for longer than
// the call, store it in a Ref.
class Object final : public base::Tracked {
 public:
  explicit Object(std::string name);  // use Make(): it puts the object into the scene
  ~Object();
  static base::Ptr<Object> Make(std::string name, base::Ptr<Object> parent = nullptr);

  std::string name;
  std::string tag;
  int Id() const { return m_id; }  // never reused

  // --- tree
  base::Ptr<Object> Parent() const { return m_parent; }
  void SetParent(base::Ptr<Object> parent, Parenting how = Parenting::KeepWorld);
  const std::vector<Object*>& Children() const { return m_children; }  // in order, hidden ones too
  int ChildCount() const { return static_cast<int>(m_children.size()); }
  base::Ptr<Object> Child(int index) const;
  int Index() const;  // among its siblings
  void SetIndex(int index);
  bool IsBelow(const Object& other) const;  // or is the same

  bool Active() const { return m_active; }  // its own flag
  void SetActive(bool active);
  bool ActiveInScene() const { return m_activeInScene; }

  int Layer() const { return m_layer; }
  void SetLayer(int layer, Reach reach = Reach::Object);  // an unknown layer changes nothing

  // --- look-ups
  base::Ptr<Object> Find(std::string_view path) const;      // "A/B", inactive ones too; the first of equal names
  base::Ptr<Object> FindDeep(std::string_view name) const;  // itself or a descendant, depth first

  template <class T>
  base::Ptr<T> Get() const {
    for (std::size_t i = 0; i < m_components.size(); ++i)  // Created may add more of them
      if (Component& c = *m_components[i]; T* found = Cast<T>(c))
        if (Ready(c)) return found;
    return nullptr;
  }
  template <class T>
  base::Ptr<T> GetBelow() const {  // on it or below, inactive ones too
    if (auto found = Get<T>()) return found;
    for (Object* child : m_children)
      if (auto found = child->GetBelow<T>()) return found;
    return nullptr;
  }
  template <class T>
  base::Ptr<T> GetAbove() const {  // on it or above
    for (const Object* o = this; o; o = o->m_parent)
      if (auto found = o->Get<T>()) return found;
    return nullptr;
  }
  // This object first, depth first in child order; inactive = false leaves out objects switched off and all below them.
  template <class T>
  std::vector<base::Ptr<T>> AllBelow(bool inactive = false) const {
    std::vector<base::Ptr<T>> found;
    Collect(found, inactive);
    return found;
  }

  template <class T>
  base::Ptr<T> Add() {
    auto* c = new T;
    Attach(c);
    return c;
  }
  template <class T>
  base::Ptr<T> GetOrAdd() {
    if (auto found = Get<T>()) return found;
    return Add<T>();
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return m_components; }

  // --- place
  const Vector3& LocalPosition() const { return m_position; }
  void SetLocalPosition(const Vector3& p);
  const Quaternion& LocalRotation() const { return m_rotation; }
  void SetLocalRotation(const Quaternion& q);
  Vector3 LocalEuler() const { return m_rotation.ToEuler(); }
  void SetLocalEuler(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
  const Vector3& LocalScale() const { return m_scale; }
  void SetLocalScale(const Vector3& s);
  void SetLocalScale(float s) { SetLocalScale({s, s, s}); }
  void SetLocal(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  void ResetLocal() { SetLocal({}, {}, {1, 1, 1}); }

  const Matrix& World() const;  // from own to world coordinates
  Vector3 Position() const { return World().Position(); }
  void SetPosition(const Vector3& p);
  Quaternion Rotation() const;
  void SetRotation(const Quaternion& q);
  Vector3 Euler() const { return Rotation().ToEuler(); }
  void SetEuler(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
  Vector3 WorldScale() const;
  Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
  Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
  Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
  void SetForward(const Vector3& direction) { SetRotation(Quaternion::Look(direction)); }
  void LookAt(const Vector3& point) { SetForward(point - Position()); }
  Vector3 ToWorld(const Vector3& point) const { return World().Point(point); }
  Vector3 ToLocal(const Vector3& point) const { return World().Inverse().Point(point); }

 private:
  friend class Component;
  friend class FrameLoop;
  friend class Pose;
  friend struct Copier;
  friend struct TemplateBuilder;
  friend void Destroy(base::Ptr<Object>);
  friend void Destroy(base::Ptr<Component>);
  friend Object& Scene::Root();

  template <class T>
  static T* Cast(Component& c) {
    if constexpr (std::is_final_v<T>) return typeid(c) == typeid(T) ? static_cast<T*>(&c) : nullptr;
    else return dynamic_cast<T*>(&c);
  }
  template <class T>
  void Collect(std::vector<base::Ptr<T>>& found, bool inactive) const {
    if (!inactive && !m_active) return;
    for (std::size_t i = 0; i < m_components.size(); ++i)
      if (Component& c = *m_components[i]; T* one = Cast<T>(c))
        if (Ready(c)) found.push_back(one);
    for (std::size_t i = 0; i < m_children.size(); ++i) m_children[i]->Collect(found, inactive);
  }
  static bool Ready(Component& c);  // runs its Created if that hasn't run yet; false if it is destroyed
  static void Switch(Component& c, bool on);
  void Attach(Component* c);
  void Refresh();
  void RunEnd();
  void EndTree();
  void Unlink();
  void MarkMoved();
  void TellRehomed();

  // The members that moving objects use lie together: a busy scene has thousands that move in every frame.
  Object* m_parent = nullptr;
  std::vector<Object*> m_children;
  int m_id;
  std::int8_t m_layer = 0;
  mutable bool m_worldKnown = false;
  bool m_watched = false, m_posed = false;
  bool m_active = true, m_activeInScene = false, m_building = false, m_dead = false;
  Vector3 m_position, m_scale{1, 1, 1};
  Quaternion m_rotation;
  mutable Matrix m_world;
  std::vector<std::unique_ptr<Component>> m_components;
  static inline unsigned s_posedDeaths = 0;  // tells poses when to check their objects again
};

// Destroys the object and all below it inside the call; the memory is freed at the end of the frame.
void Destroy(base::Ptr<Object> object);
// The same after so much game time, at the end of the frame, whether the object is hidden or not.
void Destroy(base::Ptr<Object> object, double seconds);

}  // namespace engine
