#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/object.h"

namespace UI {

// The named widgets of a screen. An object named "Label_gold" has the key "gold"; of equal keys the last one counts.
//   labels = UI::GetUIElement<Label>(object);   labels["gold"]->SetText("12");
template <class T>
class Elements {
 public:
  // Null for an unknown key: using that throws.
  const Ref<T>& operator[](std::string_view key) const {
    for (auto& [name, element] : m_all)
      if (name == key) return element;
    static const Ref<T> none;
    return none;
  }
  bool Contains(std::string_view key) const { return bool((*this)[key]); }
  void Set(std::string_view key, Ref<T> element) {
    for (auto& [name, old] : m_all)
      if (name == key) return void(old = std::move(element));
    m_all.emplace_back(key, std::move(element));
  }
  auto begin() const { return m_all.begin(); }
  auto end() const { return m_all.end(); }

 private:
  std::vector<std::pair<std::string, Ref<T>>> m_all;
};

// The part between the first and the second "_" of an object's name; "" without one.
std::string_view ElementKey(std::string_view objectName);

template <class T>
Elements<T> GetUIElement(Ptr<Object> root) {
  Elements<T> elements;
  for (auto& one : root->AllBelow<T>(true))
    if (one->object->name.find('_') != std::string::npos) elements.Set(ElementKey(one->object->name), one);
  return elements;
}

}  // namespace UI
