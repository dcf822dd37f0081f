#pragma once
#include <string>
#include <vector>

#include "base/ref.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "resources/pool_object.h"

// Components of one class, each on an object of its own, that are used again and again.
template <class T>
class MemoryPool {
 public:
  // Starts anew: what the pool had is destroyed.
  void Create(base::Ptr<engine::Object> root, const std::string& type, int count) {
    for (PoolObject& entry : m_table)
      if (entry.t) engine::Destroy(entry.t->object);
    m_table.clear();
    m_root = root;
    m_type = type;
    Grow(count);
  }

  base::Ptr<T> NewItem() {
    PoolObject* free = Free();
    if (!free) {
      std::size_t next = m_table.size();
      Grow(5);
      free = &m_table[next];
    }
    free->active = true;
    base::Ptr<T> item = free->t.Get();
    item->Activate();
    return item;
  }

  // Puts the component back into the pool, or destroys one that the pool hasn't made.
  void RemoveItem(base::Ref<T> item) {
    if (!item) return;
    item->Deactivate();
    for (PoolObject& entry : m_table)
      if (entry.t == item) {
        entry.active = false;
        return;
      }
    engine::Destroy(item->object);
  }

  std::vector<base::Ptr<T>> Active() const {  // in the order in which they were made
    std::vector<base::Ptr<T>> items;
    for (const PoolObject& entry : m_table)
      if (entry.active && entry.t) items.push_back(entry.t.Get());
    return items;
  }

  // --- nothing in the game calls these
  bool NewAble() { return Free() != nullptr; }
  const std::string& GetTypeString() const { return m_type; }

 private:
  struct PoolObject {
    bool active = false;  // handed out
    base::Ref<T> t;
  };
  PoolObject* Free() {
    for (PoolObject& entry : m_table)
      if (!entry.active && entry.t) return &entry;
    return nullptr;
  }
  void Grow(int count) {
    for (int i = 0; i < count; ++i) {
      auto object = engine::Object::Make("", m_root.Get());
      object->SetLayer(engine::Layer::Character);
      auto item = object->template Add<T>();
      m_table.push_back({false, item.Get()});
      item->Build(m_type);
    }
  }

  std::string m_type;
  base::Ref<engine::Object> m_root;
  std::vector<PoolObject> m_table;
};
