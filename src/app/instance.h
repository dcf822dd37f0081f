#pragma once
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "engine/core/component.h"

// One object for each type, for code that looks an object up by its type. Components register themselves and are never
// made here; plain objects are made when they are first asked for.
class Instance {
  template <class T>
  static constexpr bool IsComponent = std::is_base_of_v<engine::Component, T>;

 public:
  template <class T>
  static void Set(base::Ptr<T> component, bool bReWriter) {
    static_assert(IsComponent<T>);
    Put(typeid(T), {component.Get(), nullptr}, bReWriter);
  }
  template <class T>
  static void Set(std::shared_ptr<T> object, bool bReWriter) {
    Put(typeid(T), {nullptr, std::move(object)}, bReWriter);
  }
  // Under the type that the object really has, unless there is one.
  static void Create(base::Ptr<engine::Component> component) {
    if (!component) return;
    engine::Component& object = *component;
    Put(typeid(object), {&object, nullptr}, false);
  }

  template <class T>
  static base::Ptr<T> Get() {
    if constexpr (IsComponent<T>) {
      auto it = s_table.find(typeid(T));
      return it == s_table.end() ? nullptr : static_cast<T*>(it->second.component.Get());
    } else {
      Entry& entry = s_table[typeid(T)];
      if (!entry.plain) entry.plain = std::make_shared<T>();
      return static_cast<T*>(entry.plain.get());
    }
  }
  template <class T>
  static bool IsHave() {
    return s_table.count(typeid(T)) != 0;
  }
  template <class T>
  static void Clean() {
    s_table.erase(typeid(T));
  }
  static void ClearAll() { s_table.clear(); }

  // --- nothing in the game calls these
  static void CleanLogic() {  // keeps the components
    std::erase_if(s_table, [](auto& entry) { return entry.second.plain != nullptr; });
  }

 private:
  struct Entry {
    base::Ref<engine::Component> component;
    std::shared_ptr<void> plain;
  };
  static void Put(std::type_index type, Entry entry, bool replace) {
    if (replace || !s_table.count(type)) s_table[type] = std::move(entry);
  }
  inline static std::unordered_map<std::type_index, Entry> s_table;
};
