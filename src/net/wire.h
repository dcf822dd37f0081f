#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "base/list.h"

// What the generated messages consist of, and the one codec that reads and writes them all by their tables.
namespace wire {

// Bytes that aren't the message they should be.
struct Unreadable : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A text that knows whether it holds a value: one without is not sent, an empty one is.
class Text : public std::string {
 public:
  Text() = default;
  Text(const char* s) : std::string(s), m_given(true) {}
  Text(std::string_view s) : std::string(s), m_given(true) {}
  Text(std::string s) : std::string(std::move(s)), m_given(true) {}
  bool HasValue() const { return m_given || !empty(); }
  void Set(const char* data, std::size_t size) {
    assign(data, size);
    m_given = true;
  }

 private:
  bool m_given = false;
};

// A record inside a message. An absent one is not sent, and using it throws MissingValue.
template <class T>
class Record {
 public:
  Record() = default;
  Record(T value) : m_value(std::move(value)), m_given(true) {}
  explicit operator bool() const { return m_given; }
  const T* operator->() const { return &**this; }
  T* operator->() { return &**this; }
  const T& operator*() const {
    if (!m_given) base::ThrowMissing();
    return m_value;
  }
  T& operator*() {
    if (!m_given) base::ThrowMissing();
    return m_value;
  }
  T& Give() {  // from now on it is there
    m_given = true;
    return m_value;
  }

 private:
  T m_value;     // the codec relies on this order
  bool m_given = false;
};

// The fields of a received message that its type doesn't know, as they came; they go out again with it.
class Extension {
 public:
  Extension() = default;
  Extension(const Extension& o) : m_bytes(o.m_bytes ? std::make_unique<std::string>(*o.m_bytes) : nullptr) {}
  Extension(Extension&&) noexcept = default;
  Extension& operator=(Extension o) noexcept {
    m_bytes = std::move(o.m_bytes);
    return *this;
  }
  std::string_view Bytes() const { return m_bytes ? std::string_view(*m_bytes) : std::string_view(); }
  void Add(const char* data, std::size_t size) {
    if (!m_bytes) m_bytes = std::make_unique<std::string>();
    m_bytes->append(data, size);
  }

 private:
  std::unique_ptr<std::string> m_bytes;
};

enum class Kind : std::uint8_t {
  Int32, UInt32, UInt64, Bool, Enum, Float, Double, Text, Record,
  Int32s, UInt64s, Bools, Floats, Texts, Records,
};

struct Schema;

// The numbers that an enumeration lists: all from first to last, or those at `listed`.
struct Numbers {
  std::int32_t first, last;
  std::span<const std::int32_t> listed;
};

struct Array {
  const void* data;
  std::size_t count;
};

constexpr std::uint16_t KeyOf(int tag, Kind kind) {
  int type = 0;  // varint
  if (kind == Kind::Double) type = 1;
  if (kind == Kind::Text || kind == Kind::Texts || kind == Kind::Record || kind == Kind::Records) type = 2;
  if (kind == Kind::Float || kind == Kind::Floats) type = 5;
  return static_cast<std::uint16_t>(tag << 3 | type);
}

struct Field {
  std::uint16_t key;  // what stands before it: the tag and the kind of its bytes
  Kind kind;
  std::uint32_t offset;
  const Schema* record;         // Record, Records
  const Numbers* numbers;       // Enum
  void* (*append)(void* list);  // Records
  Array (*elements)(const void* list);

  constexpr Field(int tag, Kind k, std::size_t at, const Schema* r = nullptr, const Numbers* n = nullptr,
                  void* (*add)(void*) = nullptr, Array (*all)(const void*) = nullptr)
      : key(KeyOf(tag, k)), kind(k), offset(static_cast<std::uint32_t>(at)), record(r), numbers(n), append(add),
        elements(all) {}
};

struct Schema {
  const char* name;
  std::uint32_t id;    // 0: travels only inside others
  std::uint32_t size;  // of the struct
  std::uint32_t extension;
  std::span<const Field> fields;  // by tag
};

template <class T>
void* Append(void* list) {
  return &static_cast<base::List<T>*>(list)->emplace_back();
}
template <class T>
Array Elements(const void* list) {
  auto& all = *static_cast<const base::List<T>*>(list);
  return {all.data(), all.size()};
}

void Encode(const Schema& schema, const void* message, std::string& out);  // appends
void Decode(const Schema& schema, void* message, std::string_view bytes);  // throws Unreadable

template <class T>
std::string Encode(const T& message) {
  std::string out;
  Encode(T::schema, &message, out);
  return out;
}
template <class T>
T Decode(std::string_view bytes) {
  T message;
  Decode(T::schema, &message, bytes);
  return message;
}

}  // namespace wire
