/*
 * Gives classes a table of members that can be set, copied and called by name. DESCRIBE registers
 * a class at program start and runs its body with a Describe, whose Member and Property append
 * fields and operations. Such an entry holds the raw member pointer in `access` and plain
 * functions that know the exact types, so users of the table need to know neither. Texts go
 * through ParseField and the Parse overloads, copies through Counterpart and a CopyMap, arguments
 * of operations through As.
 */
#pragma once
#include <array>
#include <cstring>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/core/object.h"

// Templates, animation clips and device answers set and call members by name. Each class names them once, in its .cpp:
//   COMPONENT(Panel_Shop, OnTabChanged, UseIPhoneXMask);
// Functions become operations, fields can be set by templates and are copied with the object. Classes with properties
// write the long form:
//   DESCRIBE(Label) { type.Property("text", &T::Text, &T::SetText); }
// A derived class has everything that its base has.
namespace engine {

// An operation gets nothing, a text, a number or the object that calls it.
using Argument = std::variant<std::monostate, std::string, float, int, Object*>;

// References in a template name objects by their path from its root.
struct FieldContext {
  // The path "." means this object itself.
  base::Ptr<Object> root;
};

// Finds the counterpart in the copy for anything inside a copied tree.
class CopyMap {
 public:
  // Both are also asked about null, when the field that is copied refers to nothing.
  virtual Object* Counterpart(Object* original) const = 0;
  virtual Component* Counterpart(Component* original) const = 0;

 protected:
  ~CopyMap() = default;
};

// A field or property without its C++ type. The two functions come from lambdas that capture
// nothing, so they get the entry itself as their first parameter and take the member pointer out
// of `access`.
struct ComponentField {
  std::string name;
  bool (*parse)(const ComponentField&, Component&, std::string_view text, const FieldContext&);  // false = unreadable
  void (*copy)(const ComponentField&, const Component& from, Component& to, const CopyMap&);
  alignas(16) char access[64];  // the member pointers
  bool reference = false;       // to an object or component: copied when the whole tree is there
};

struct ComponentOperation {
  std::string name;
  void (*call)(const ComponentOperation&, Component&, const Argument&);
  // The bytes of one method pointer. Describe::Member checks at compile time that it fits.
  alignas(16) char access[16];
};

// What is known of a class. Its own fields and operations come first in the lists; those of its
// bases follow when Find or Of first returns it, so the lists of an entry reached in another way
// may be incomplete.
struct ComponentType {
  std::string name;
  // For the exact class, whereas `matches` is also true for components of derived classes.
  const std::type_info* id = nullptr;
  Component* (*make)() = nullptr;
  bool (*matches)(const Component&) = nullptr;
  std::vector<ComponentField> fields;
  std::vector<ComponentOperation> operations;

  const ComponentField* Field(std::string_view fieldName) const;
  const ComponentOperation* Operation(std::string_view operationName) const;

  static const ComponentType* Find(std::string_view name);
  static const ComponentType* Of(const Component& component);
  static std::vector<std::string> Names();
  static ComponentType& Register(std::string_view name, const std::type_info& id, Component* (*make)(),
                                 bool (*matches)(const Component&));
};

// Runs the operation on the first component of the object that has it; false when none has.
bool Call(base::Ptr<Object> object, std::string_view operation, const Argument& argument = {});

// Reading a field's text. Other modules add overloads for their own types in namespace engine, above the DESCRIBE that
// needs them.
bool Parse(std::string_view text, int& out);
bool Parse(std::string_view text, float& out);
bool Parse(std::string_view text, double& out);
bool Parse(std::string_view text, bool& out);
bool Parse(std::string_view text, std::string& out);
bool Parse(std::string_view text, Vector2& out);  // "1,2"
bool Parse(std::string_view text, Vector3& out);
bool Parse(std::string_view text, Vector4& out);
bool Parse(std::string_view text, Color& out);  // "FFEFDC", "FFEFDC80"
bool Parse(std::string_view text, Rect& out);
template <class T>
bool Parse(std::string_view text, std::vector<T>& out) {  // parts with ";" between
  out.clear();
  while (!text.empty()) {
    auto part = text.substr(0, text.find(';'));
    // The last part has no ";" behind it, so the end of the text limits what is removed. "1;2" and
    // "1;2;" both give two elements, and an empty text gives none.
    text.remove_prefix(std::min(text.size(), part.size() + 1));
    // The element is added before it is read, so after a failure `out` ends with the unreadable
    // one.
    if (!Parse(part, out.emplace_back())) return false;
  }
  return true;
}

// The names of an enumeration's first values, as the compiler knows them: "TopLeft".
template <auto Value>
constexpr std::string_view EnumName() {
  std::string_view s = __PRETTY_FUNCTION__;  // "… [Value = engine::Pivot::TopLeft]", "… [Value = (engine::Pivot)9]"
  // Cuts "engine::Pivot::TopLeft]" down to "TopLeft". For a value without a name "Pivot)9"
  // remains, and its bracket shows that there is no name. Without a colon rfind gives npos, and
  // npos + 1 is 0, which keeps the whole text.
  s = s.substr(s.find("Value = ") + 8);
  s.remove_suffix(1);
  s = s.substr(s.rfind(':') + 1);
  return s.find(')') == s.npos ? s : std::string_view();
}
int EnumValue(std::string_view text, const std::string_view* names, int count);  // −1 for an unknown one
template <class T>
  requires std::is_enum_v<T>
bool Parse(std::string_view text, T& out) {
  // Names are looked up for the values 0 to 31; an enumerator outside that range can't be read by
  // its name.
  constexpr int kCount = 32;
  static constexpr auto names = []<int... I>(std::integer_sequence<int, I...>) {
    return std::array<std::string_view, kCount>{EnumName<static_cast<T>(I)>()...};
  }(std::make_integer_sequence<int, kCount>());
  int value = EnumValue(text, names.data(), kCount);
  if (value >= 0) out = static_cast<T>(value);
  return value >= 0;
}

// Tells references from plain values: Target is the class referred to for a base::Ref and void for
// other types.
template <class V>
struct ReferenceTo {
  using Target = void;
};
template <class V>
struct ReferenceTo<base::Ref<V>> {
  using Target = V;
};

// Collects the members of class T into its entry. The functions made here cast the component to T,
// which also holds for derived classes, so their entries can take these over unchanged.
template <class T>
struct Describe {
  ComponentType& type;

  // C may be a base of T, since &T::field has the type of the class that declares the field. A
  // method pointer would match V C::* as well; the condition leaves it to the overload for
  // operations.
  template <class V, class C>
    requires(!std::is_function_v<V>)
  Describe& Member(std::string name, V C::*field) {
    struct Access {
      V C::*field;
    };
    auto parse = [](const ComponentField& f, Component& c, std::string_view text, const FieldContext& context) {
      // Writes straight into the field, without telling the component.
      V& value = static_cast<T&>(c).*reinterpret_cast<const Access&>(f.access).field;
      return ParseField(text, value, context);
    };
    auto copy = [](const ComponentField& f, const Component& from, Component& to, const CopyMap& map) {
      auto field = reinterpret_cast<const Access&>(f.access).field;
      static_cast<T&>(to).*field = Counterpart(static_cast<const T&>(from).*field, map);
    };
    return Add(std::move(name), parse, copy, Access{field}, kIsReference<V>);
  }
  template <class G, class C1, class R, class C2, class V>
  Describe& Property(std::string name, G (C1::*get)() const, R (C2::*set)(V)) {
    // Getter and setter may be declared in different bases of T, hence C1 and C2.
    struct Access {
      G (C1::*get)() const;
      R (C2::*set)(V);
    };
    using Value = std::remove_cvref_t<G>;
    auto parse = [](const ComponentField& f, Component& c, std::string_view text, const FieldContext& context) {
      // Read into a value of its own first, so the setter isn't called for an unreadable text.
      Value value{};
      if (!ParseField(text, value, context)) return false;
      (static_cast<T&>(c).*reinterpret_cast<const Access&>(f.access).set)(std::move(value));
      return true;
    };
    // Copies through the getter and the setter. In a copied tree this happens before Created, so a
    // setter used here must work on a component that hasn't been created yet.
    auto copy = [](const ComponentField& f, const Component& from, Component& to, const CopyMap& map) {
      auto& access = reinterpret_cast<const Access&>(f.access);
      (static_cast<T&>(to).*access.set)(Counterpart<Value>((static_cast<const T&>(from).*access.get)(), map));
    };
    return Add(std::move(name), parse, copy, Access{get, set}, kIsReference<Value>);
  }
  template <class C, class R, class... A>
    requires(sizeof...(A) <= 1)
  Describe& Member(std::string name, R (C::*method)(A...)) {
    // Takes methods with one parameter or none. What they return is dropped.
    ComponentOperation o{std::move(name), nullptr, {}};
    static_assert(sizeof method <= sizeof o.access);
    std::memcpy(o.access, &method, sizeof method);
    o.call = [](const ComponentOperation& op, Component& c, const Argument& argument) {
      R (C::*m)(A...);
      // The bytes go back into a pointer of the very type they were copied from, as `m` is
      // declared with the same R, C and A.
      std::memcpy(&m, op.access, sizeof m);
      if constexpr (sizeof...(A) == 0) (static_cast<T&>(c).*m)();
      else (static_cast<T&>(c).*m)(As<std::remove_cvref_t<A>>(argument)...);
    };
    type.operations.push_back(std::move(o));
    return *this;
  }

 private:
  template <class V>
  using Target = typename ReferenceTo<V>::Target;
  // References count if they are base::Ref to an Object or to a class derived from Component.
  // Other types are copied as plain values and read by Parse.
  template <class V>
  static constexpr bool kIsReference = std::is_same_v<Target<V>, Object> || std::is_base_of_v<Component, Target<V>>;

  template <class V>
  static V Counterpart(const V& value, const CopyMap& map) {
    // The cast to Component* chooses the right overload of the map and is undone for the result.
    if constexpr (!kIsReference<V>) return value;
    else if constexpr (std::is_same_v<Target<V>, Object>) return map.Counterpart(value.Get());
    else return static_cast<Target<V>*>(map.Counterpart(static_cast<Component*>(value.Get())));
  }
  template <class V>
  static bool ParseField(std::string_view text, V& value, const FieldContext& context) {
    if constexpr (kIsReference<V>) {
      // For a reference to a component the path leads to its object, and the component is then
      // fetched from there by its class.
      auto found = text == "." ? context.root : context.root->Find(text);
      if constexpr (std::is_same_v<Target<V>, Object>) value = found;
      else if (found) value = found->template Get<Target<V>>();
      return value != nullptr;
    } else {
      return Parse(text, value);
    }
  }
  // Turns the argument into the type of the method's parameter. A kind that doesn't fit gives
  // null, an empty text or V{} where the parameter can hold that, so an operation may be called
  // without an argument although it takes one.
  template <class V>
  static V As(const Argument& argument) {
    if constexpr (std::is_same_v<V, Object*> || std::is_same_v<V, base::Ptr<Object>> ||
                  std::is_same_v<V, base::Ref<Object>>) {
      auto* o = std::get_if<Object*>(&argument);
      return o ? *o : nullptr;
    } else if constexpr (std::is_same_v<V, Object>) {
      auto* o = std::get_if<Object*>(&argument);
      // This parameter needs an object, so a missing one ends the call here, before the method
      // runs.
      if (!o || !*o) base::ThrowMissing();
      return **o;
    } else if constexpr (std::is_constructible_v<V, std::string>) {
      auto* s = std::get_if<std::string>(&argument);
      return s ? V(*s) : V();
    } else {
      // Numbers are converted with static_cast: 2.7 for an int parameter becomes 2. A text is read
      // like that of a field, so "true" works for a bool.
      if (auto* f = std::get_if<float>(&argument)) return static_cast<V>(*f);
      if (auto* i = std::get_if<int>(&argument)) return static_cast<V>(*i);
      V value{};
      if (auto* s = std::get_if<std::string>(&argument)) Parse(*s, value);
      return value;
    }
  }
  template <class Access>
  Describe& Add(std::string name, decltype(ComponentField::parse) parse, decltype(ComponentField::copy) copy,
                Access access, bool reference) {
    ComponentField f{std::move(name), parse, copy, {}, reference};
    // `access` is a fixed buffer, so an Access that is too large must stop the build here instead
    // of being written past its end.
    static_assert(sizeof access <= sizeof f.access);
    std::memcpy(f.access, &access, sizeof access);
    type.fields.push_back(std::move(f));
    return *this;
  }
};

}  // namespace engine

// Declares the describing function, registers the class in the initialiser of a static, then opens
// the function's definition, for which the braces after the macro are the body. As a template it
// can call the class T. Belongs in a .cpp: in a header, each file that includes it would register
// the class again. Class must be a plain name without "::", since it becomes part of identifiers,
// and needs a constructor without parameters.
#define DESCRIBE(Class)                                                                          \
  template <class T>                                                                             \
  static void Describe_##Class([[maybe_unused]] engine::Describe<T> type);                       \
  [[maybe_unused]] static const bool registered_##Class = [] {                                   \
    Describe_##Class<Class>({engine::ComponentType::Register(                                    \
        #Class, typeid(Class), []() -> engine::Component* { return new Class; },                 \
        [](const engine::Component& c) { return dynamic_cast<const Class*>(&c) != nullptr; })}); \
    return true;                                                                                 \
  }();                                                                                           \
  template <class T>                                                                             \
  static void Describe_##Class([[maybe_unused]] engine::Describe<T> type)

// Fields and methods are written alike; the overloads of Describe::Member tell them apart.
#define VEK_MEMBER(name) type.Member(#name, &T::name);
#define VEK_PAREN ()
// A macro isn't expanded inside itself, so the list is worked off by repeated scanning: the nested
// levels make the preprocessor go over the text again and again, and VEK_EACH gets one member
// further each time. The number of levels limits how many members one COMPONENT can list.
#define VEK_EXPAND(...) VEK_EXPAND3(VEK_EXPAND3(VEK_EXPAND3(__VA_ARGS__)))
#define VEK_EXPAND3(...) VEK_EXPAND2(VEK_EXPAND2(VEK_EXPAND2(__VA_ARGS__)))
#define VEK_EXPAND2(...) VEK_EXPAND1(VEK_EXPAND1(VEK_EXPAND1(__VA_ARGS__)))
#define VEK_EXPAND1(...) __VA_ARGS__
// For (a, b) this leaves the member a and then VEK_AGAIN () (b). The name and its brackets meet
// only after this expansion, so the next scan turns them into VEK_EACH(b). After the last member
// __VA_OPT__ leaves nothing and the chain ends.
#define VEK_EACH(a, ...) VEK_MEMBER(a) __VA_OPT__(VEK_AGAIN VEK_PAREN(__VA_ARGS__))
#define VEK_AGAIN() VEK_EACH
// Without members the body is empty, but the class is still registered and can be made and copied
// by name.
#define COMPONENT(Class, ...) \
  DESCRIBE(Class) { __VA_OPT__(VEK_EXPAND(VEK_EACH(__VA_ARGS__))) }
