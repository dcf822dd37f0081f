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
  void Set(std::string_view text) {
    assign(text);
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
  T m_value;  // the codec relies on this order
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
  Int32,
  Enum,
  Bool,
  UInt32,
  UInt64,
  Float,
  Double,
  Text,
  Record,
  Int32s,
  UInt64s,
  Bools,
  Floats,
  Texts,
  Records,
};

struct Schema;
class Writer;

// The numbers that an enumeration lists: all from first to last, or those at `listed`.
struct Numbers {
  std::int32_t first, last;
  std::span<const std::int32_t> listed;
};

struct Array {
  const void* data;
  std::size_t count;
};

// A field in the table of its message. `key` is what stands before it on the wire, its tag and the form of its bytes,
// as the one or two bytes that this takes; `mask` covers them.
struct Field {
  std::uint16_t key, mask, offset;
  std::uint8_t keySize;
  Kind kind;
  const Schema* record;         // Record, Records
  const Numbers* numbers;       // Enum
  void* (*append)(void* list);  // Records
  Array (*elements)(const void* list);

  consteval Field(int tag, Kind k, std::size_t at, const Schema* r = nullptr, const Numbers* n = nullptr,
                  void* (*add)(void*) = nullptr, Array (*all)(const void*) = nullptr)
      : key(static_cast<std::uint16_t>(tag < 16 ? tag << 3 | Form(k)
                                                : (tag & 15) << 3 | Form(k) | 0x80 | tag >> 4 << 8)),
        mask(tag < 16 ? 0xFF : 0xFFFF),
        offset(static_cast<std::uint16_t>(at)),
        keySize(tag < 16 ? 1 : 2),
        kind(k),
        record(r),
        numbers(n),
        append(add),
        elements(all) {
    if (at > 0xFFFF || tag > 0x7FF) throw "too large for this table";
  }
  constexpr bool Starts(std::uint16_t bytes) const { return ((bytes ^ key) & mask) == 0; }
  constexpr int Tag() const { return (key >> 3 & 15) | key >> 8 << 4; }

 private:
  static constexpr int Form(Kind k) {
    if (k == Kind::Double) return 1;
    if (k == Kind::Text || k == Kind::Texts || k == Kind::Record || k == Kind::Records) return 2;
    if (k == Kind::Float || k == Kind::Floats) return 5;
    return 0;  // varint
  }
};

struct Schema {
  const char* name;
  std::uint32_t id;    // 0: travels only inside others
  std::uint32_t size;  // of the struct
  std::uint32_t extension;
  std::span<const Field> fields;  // by tag

  // Code of its own, see wire_codec.h.
  char* (*write)(Writer& writer, char* to, const void* message) = nullptr;
  const char* (*read)(const char* at, const char* end, void* message) = nullptr;
};

template <class T>
void* Append(void* list) {
  auto& all = *static_cast<base::List<T>*>(list);
  if (all.capacity() == 0) all.reserve(4);
  return &all.emplace_back();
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
