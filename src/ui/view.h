#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/object.h"
#include "ui/class_name.h"

// One click of Clicks(): the name of what is touched and a member function without arguments, or taking the object.
class Click {
 public:
  template <class C, class R, class... A>
  Click(std::string_view name, R (C::*method)(A...)) : name(name) {
    static_assert(sizeof method <= sizeof m_method);
    std::memcpy(m_method, &method, sizeof method);
    m_bind = [](Component& owner, const void* bytes) -> Callback<void(Ptr<Object>)> {
      R (C::*m)(A...);
      std::memcpy(&m, bytes, sizeof m);
      return ::base::Bind(static_cast<C*>(&owner), m);
    };
  }
  std::string_view name;
  Callback<void(Ptr<Object>)> For(Component& owner) const { return m_bind(owner, m_method); }

 private:
  Callback<void(Ptr<Object>)> (*m_bind)(Component&, const void*);
  alignas(8) char m_method[16] = {};
};

// Base of everything that a template shows and code fills: panels, list rows, scroll cells, widgets of the HUD.
class View : public Component {
 protected:
  // A part of the template by its path ("Grid/Input_Id"): the object, or a component of it. A missing name is a fault
  // of the template: it is reported, and using the result throws.
  template <class T = Object>
  Ref<T> Child(std::string_view path) const {
    Object* child = FindChild(path, {}).Get();
    if constexpr (std::is_same_v<T, Object>) {
      return child;
    } else {
      Ptr<T> found = child ? child->Get<T>() : nullptr;
      if (child && !found) FindChild(path, UI::NameOf<T>());
      return found;
    }
  }

  //   Clicks({{"Close", &Panel_Bag::OnCloseClick}, {"Sell", &Panel_Bag::OnSellClick}});
  // By the key of a sprite or button ("Close" is Sprite_Close or Button_Close), or by path when there is a '_' or '/'
  // in the name. Each replaces what listened there.
  void Clicks(std::initializer_list<Click> clicks);

 private:
  Ptr<Object> FindChild(std::string_view path, std::string_view missingComponent) const;
};
