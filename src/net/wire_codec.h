#pragma once
#include <algorithm>
#include <bit>
#include <cstring>
#include <protozero/exception.hpp>
#include <protozero/varint.hpp>

#include "net/wire.h"

// How one field is written and read. wire.cpp runs this over the tables; messages with the option `often` also get code
// of their own, in which the compiler knows the table and nothing of it is left to look up.
//
// Positions in the bytes are passed along and handed back instead of being kept in members: they then stay in
// registers, which is most of the speed.
#define WIRE_INLINE [[gnu::always_inline]] inline

namespace wire {

static_assert(std::endian::native == std::endian::little, "numbers of fixed size are copied as they are");

template <class T>
WIRE_INLINE const T& At(const void* message, const Field& field) {
  return *reinterpret_cast<const T*>(static_cast<const char*>(message) + field.offset);
}
template <class T>
WIRE_INLINE T& At(void* message, const Field& field) {
  return *reinterpret_cast<T*>(static_cast<char*>(message) + field.offset);
}

// Record<T> holds the value first and then the flag that tells whether it is there.
WIRE_INLINE bool Given(const void* record, const Schema& schema) {
  return *reinterpret_cast<const bool*>(static_cast<const char*>(record) + schema.size);
}
WIRE_INLINE void Give(void* record, const Schema& schema) {
  *reinterpret_cast<bool*>(static_cast<char*>(record) + schema.size) = true;
}

class Writer {
 public:
  static constexpr std::size_t kNumber = 12;  // two bytes of key, ten of number

  char* Begin() { return m_begin; }
  std::string_view Written(const char* to) const { return {m_begin, static_cast<std::size_t>(to - m_begin)}; }
  char* Message(char* to, const void* message, const Schema& schema);

  // At `to` there must be room for a number; longer values make more. Afterwards at least `room` bytes are free.
  WIRE_INLINE char* Value(char* to, const Field& field, const void* message, std::size_t room) {
    switch (field.kind) {
      case Kind::Int32:
      case Kind::Enum: return Varint(Key(to, field), Signed(At<std::int32_t>(message, field)));
      case Kind::Bool: return Varint(Key(to, field), At<bool>(message, field));
      case Kind::UInt32: return Varint(Key(to, field), At<std::uint32_t>(message, field));
      case Kind::UInt64: return Varint(Key(to, field), At<std::uint64_t>(message, field));
      case Kind::Float: return Fixed(Key(to, field), At<float>(message, field));
      case Kind::Double: return Fixed(Key(to, field), At<double>(message, field));
      case Kind::Text:
        if (auto& text = At<wire::Text>(message, field); text.HasValue()) to = Bytes(to, field, text);
        break;
      case Kind::Record: {
        const void* record = &At<char>(message, field);
        if (Given(record, *field.record)) to = Part(to, field, record);
        break;
      }
      default: to = Elements(to, field, message); break;
    }
    return Room(to, room);
  }

  char* Room(char* to, std::size_t size = kNumber) {
    return static_cast<std::size_t>(m_end - to) >= size ? to : Grow(to, size);
  }

 private:
  static std::uint64_t Signed(std::int32_t value) { return static_cast<std::uint64_t>(std::int64_t{value}); }
  static char* Key(char* to, const Field& field) {
    const std::size_t size = field.keySize;
    std::memcpy(to, &field.key, 2);
    return to + size;
  }
  static char* Varint(char* to, std::uint64_t value) {
    while (value >= 0x80) {
      *to++ = static_cast<char>(value | 0x80);
      value >>= 7;
    }
    *to++ = static_cast<char>(value);
    return to;
  }
  template <class T>
  static char* Fixed(char* to, T value) {
    std::memcpy(to, &value, sizeof value);
    return to + sizeof value;
  }

  char* Grow(const char* to, std::size_t size);
  char* Bytes(char* to, const Field& field, std::string_view bytes);
  char* Part(char* to, const Field& field, const void* record);
  char* Elements(char* to, const Field& field, const void* message);

  char m_small[1000];
  std::unique_ptr<char[]> m_large;
  char* m_begin = m_small;
  char* m_end = m_small + sizeof m_small;
};

WIRE_INLINE std::uint64_t Varint(const char*& at, const char* end) {
  if (at != end && static_cast<signed char>(*at) >= 0) return static_cast<std::uint64_t>(*at++);
  if (end - at >= 3) {
    const std::uint32_t first = at[0] & 0x7F, second = static_cast<std::uint8_t>(at[1]);
    const std::uint32_t third = static_cast<std::uint8_t>(at[2]);
    if (second < 0x80) {
      at += 2;
      return first | second << 7;
    }
    if (third < 0x80) {
      at += 3;
      return first | (second & 0x7F) << 7 | third << 14;
    }
  }
  const char* from = at;  // a copy, or `at` could not stay in its register
  const std::uint64_t value = protozero::decode_varint(&from, end);
  at = from;
  return value;
}
template <class T>
WIRE_INLINE T Fixed(const char*& at, const char* end) {
  if (static_cast<std::size_t>(end - at) < sizeof(T)) throw Unreadable("a number is cut off");
  T value;
  std::memcpy(&value, at, sizeof value);
  at += sizeof value;
  return value;
}

[[noreturn]] void ThrowUnlisted(std::int32_t value);
const char* ReadLonger(const char* at, const char* end, const Field& field, void* message);  // texts, records and lists

// What stands behind the key.
WIRE_INLINE const char* ReadValue(const char* at, const char* end, const Field& field, void* message) {
  switch (field.kind) {
    case Kind::Int32: At<std::int32_t>(message, field) = static_cast<std::int32_t>(Varint(at, end)); return at;
    case Kind::Enum: {
      const auto value = static_cast<std::int32_t>(Varint(at, end));
      const Numbers& numbers = *field.numbers;
      if (value < numbers.first || value > numbers.last ||
          (!numbers.listed.empty() && !std::binary_search(numbers.listed.begin(), numbers.listed.end(), value)))
        ThrowUnlisted(value);
      At<std::int32_t>(message, field) = value;
      return at;
    }
    case Kind::Bool: At<bool>(message, field) = Varint(at, end) != 0; return at;
    case Kind::UInt32: At<std::uint32_t>(message, field) = static_cast<std::uint32_t>(Varint(at, end)); return at;
    case Kind::UInt64: At<std::uint64_t>(message, field) = Varint(at, end); return at;
    case Kind::Float: At<float>(message, field) = Fixed<float>(at, end); return at;
    case Kind::Double: At<double>(message, field) = Fixed<double>(at, end); return at;
    default: return ReadLonger(at, end, field, message);
  }
}

WIRE_INLINE bool StartsWith(const Field& field, const char* at, const char* end) {
  if (end - at < 2) return false;  // not even an empty field
  std::uint16_t start;
  std::memcpy(&start, at, 2);
  return field.Starts(start);
}

// The code of one message: its table is a constant here, so each step is compiled for its field.
template <const auto& kFields>
struct Often {
  static char* Write(Writer& writer, char* to, const void* message) {
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
      ((to = writer.Value(to, kFields[I], message, (sizeof...(I) - I - 1) * Writer::kNumber)), ...);
      return to;
    }(std::make_index_sequence<std::size(kFields)>());
  }
  // The fields that come in order; stops at the first that doesn't.
  static const char* Read(const char* at, const char* end, void* message) {
    [&]<std::size_t... I>(std::index_sequence<I...>) {
      (Next<I>(at, end, message), ...);
    }(std::make_index_sequence<std::size(kFields)>());
    return at;
  }

 private:
  template <std::size_t I>
  WIRE_INLINE static void Next(const char*& at, const char* end, void* message) {
    constexpr const Field& field = kFields[I];
    if constexpr (field.kind < Kind::Int32s) {
      if (StartsWith(field, at, end)) at = ReadValue(at + field.keySize, end, field, message);
    } else {
      while (StartsWith(field, at, end)) at = ReadValue(at + field.keySize, end, field, message);
    }
  }
};

}  // namespace wire
