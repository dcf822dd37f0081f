#pragma once
#include <string>
#include <typeinfo>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"

std::string ClassName(const std::type_info& type);

// Remembers the first component of a class.
template <class T>
class FirstOfClass : public engine::Component {
 protected:
  virtual void InitAwake() {}  // sets the manager up, once
  void Created() final {
    if (s_inst) return;
    s_inst = static_cast<T*>(this);
    InitAwake();
  }

  inline static base::Ref<T> s_inst;
};

// Base of managers that exist once and are reached from anywhere: class MapManager : public Singleton<MapManager>.
// One already in the scene is used; otherwise the first use makes an object named like the class. It lives as long as
// its scene unless InitAwake() keeps it; the next use then makes a new one. Main thread only.
template <class T>
class Singleton : public FirstOfClass<T> {
  using FirstOfClass<T>::s_inst;

 public:
  static T& inst() {
    if (!s_inst) engine::Object::Make(ClassName(typeid(T)))->template Add<T>();
    return *s_inst;
  }
  static bool Exists() { return static_cast<bool>(s_inst); }
};

// The same on the shared object "GameManager/Managers"; null while that is missing.
template <class T>
class CustomSingleton : public FirstOfClass<T> {
  using FirstOfClass<T>::s_inst;

 public:
  static base::Ptr<T> inst() {
    if (!s_inst)
      if (auto managers = engine::Scene::Find("GameManager/Managers")) managers->template Add<T>();
    return s_inst ? s_inst.Get() : nullptr;
  }
};

// For managers that are no components: made at the first use, for the whole run.
template <class T>
class PlainSingleton {
 public:
  static T& instance() {
    if (!s_instance) {
      s_instance = new T;
      s_instance->Init();  // may already use instance()
    }
    return *s_instance;
  }
  virtual void Init() {}

 protected:
  PlainSingleton() = default;
  ~PlainSingleton() = default;

 private:
  inline static T* s_instance = nullptr;
};
