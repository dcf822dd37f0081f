#pragma once
#include <charconv>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/date_time.h"
#include "base/random.h"
#include "net/wire.h"

// What a feature keeps between two runs of the server. It is declared in the feature's own file:
//
//   struct Garden {
//     int seeds = 3;
//     std::map<int, base::DateTime> sown;
//     KEEP(seeds, sown)
//   };
//   const Kept<Garden> gardens("Garden");   // gardens(me) is the player's, gardens(world) the one of the whole world
//
// A field may be a number, a flag, an enumeration, a text, a DateTime, a Point, a message, a struct with KEEP, or a
// vector, List, deque, set or map of those. One that an older file lacks keeps its first value.
#define KEEP(...)                                       \
  template <class Visit>                                \
  void KeptFields(Visit&& visit) {                      \
    visit(std::string_view(#__VA_ARGS__), __VA_ARGS__); \
  }

namespace practice {

// A value as it stands in the file.
struct Page {
  std::string name = "Entry", id, value;
  std::vector<Page> pages;
  const Page* Find(std::string_view name) const;
};

namespace keeping {

std::string NextName(std::string_view& names);  // takes the first off "a, b, c"
std::string ToHex(std::string_view bytes);
std::string FromHex(std::string_view text);
[[noreturn]] void Unreadable(std::string_view text);

template <class T>
void Write(const T& value, Page& page) {
  if constexpr (std::is_same_v<T, bool> || std::is_enum_v<T>) {
    page.value = std::to_string(static_cast<int>(value));
  } else if constexpr (std::is_arithmetic_v<T>) {
    char text[32];
    page.value.assign(text, std::to_chars(text, text + sizeof text, value).ptr);
  } else if constexpr (std::is_base_of_v<std::string, T>) {
    page.value = value;
  } else if constexpr (std::is_same_v<T, base::DateTime>) {
    if (value) page.value = value.ToString();
  } else if constexpr (std::is_same_v<T, base::Point>) {
    Write(std::vector{value.x, value.y}, page);
  } else if constexpr (requires { T::schema; }) {
    page.value = ToHex(wire::Encode(value));
  } else if constexpr (requires { typename T::mapped_type; }) {
    for (const auto& [key, mapped] : value) {
      Page id;
      Write(key, id);
      Write(mapped, page.pages.emplace_back(Page{.id = id.value}));
    }
  } else if constexpr (requires { typename T::value_type; }) {
    for (const typename T::value_type& one : value) Write(one, page.pages.emplace_back());
  } else {
    const_cast<T&>(value).KeptFields([&](std::string_view names, const auto&... fields) {
      (Write(fields, page.pages.emplace_back(Page{.name = NextName(names)})), ...);
    });
  }
}

// Throws when the page holds something else.
template <class T>
void Read(const Page& page, T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    value = page.value == "1" || page.value == "true";
  } else if constexpr (std::is_enum_v<T>) {
    int number = 0;
    Read(page, number);
    value = static_cast<T>(number);
  } else if constexpr (std::is_arithmetic_v<T>) {
    const char* end = page.value.data() + page.value.size();
    const auto read = std::from_chars(page.value.data(), end, value);
    if (read.ec != std::errc() || read.ptr != end) Unreadable(page.value);
  } else if constexpr (std::is_base_of_v<std::string, T>) {
    value = page.value;
  } else if constexpr (std::is_same_v<T, base::DateTime>) {
    value = {};
    if (!page.value.empty() && !base::DateTime::TryParse(page.value, value)) Unreadable(page.value);
  } else if constexpr (std::is_same_v<T, base::Point>) {
    Read(page.pages.at(0), value.x);
    Read(page.pages.at(1), value.y);
  } else if constexpr (requires { T::schema; }) {
    value = wire::Decode<T>(FromHex(page.value));
  } else if constexpr (requires { typename T::mapped_type; }) {
    value.clear();
    for (const Page& entry : page.pages) {
      typename T::key_type key{};
      Read(Page{.value = entry.id}, key);
      Read(entry, value[key]);
    }
  } else if constexpr (requires { typename T::value_type; }) {
    value.clear();
    for (const Page& entry : page.pages) {
      typename T::value_type one{};
      Read(entry, one);
      value.insert(value.end(), std::move(one));
    }
  } else {
    value.KeptFields([&](std::string_view names, auto&... fields) {
      auto read = [&](auto& field) {
        if (const Page* found = page.Find(NextName(names))) Read(*found, field);
      };
      (read(fields), ...);
    });
  }
}

// One declaration, without its type.
struct Sort {
  std::shared_ptr<void> (*make)();
  void (*read)(const Page&, void*);
  void (*write)(const void*, Page&);
};
void Declare(const char* name, Sort sort);

}  // namespace keeping

// All that the features keep of one character, or of the world.
class Keepings {
 public:
  void* Of(const std::string& name);  // made at the first call
  void Read(const Page& page);        // throws for a damaged one
  std::vector<Page> Write() const;

 private:
  std::map<std::string, std::shared_ptr<void>> m_values;
  std::vector<Page> m_unknown;  // of features that this version lacks: written back as they are
};

template <class T>
class Kept {
 public:
  explicit Kept(const char* name) : m_name(name) {  // the name of its element in the file
    keeping::Declare(name,
                     {[]() -> std::shared_ptr<void> { return std::make_shared<T>(); },
                      [](const Page& page, void* value) { keeping::Read(page, *static_cast<T*>(value)); },
                      [](const void* value, Page& page) { keeping::Write(*static_cast<const T*>(value), page); }});
  }
  // Of a Player, a Character or the World.
  template <class Owner>
  T& operator()(Owner& owner) const {
    return *static_cast<T*>(owner.AllKept().Of(m_name));
  }

 private:
  std::string m_name;
};

}  // namespace practice
