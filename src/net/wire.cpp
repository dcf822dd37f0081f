#include "net/wire.h"

#include <algorithm>
#include <cstring>
#include <protozero/exception.hpp>
#include <protozero/varint.hpp>

using base::List;

// Positions in the bytes are passed along and handed back instead of being kept in members: they then stay in
// registers, which is most of the speed.
namespace wire {
namespace {

static_assert(std::endian::native == std::endian::little, "numbers of fixed size are copied as they are");

template <class T>
const T& At(const void* message, const Field& field) {
  return *reinterpret_cast<const T*>(static_cast<const char*>(message) + field.offset);
}
template <class T>
T& At(void* message, const Field& field) {
  return *reinterpret_cast<T*>(static_cast<char*>(message) + field.offset);
}

// Record<T> holds the value first and then the flag that tells whether it is there.
bool Given(const void* record, const Schema& schema) {
  return *reinterpret_cast<const bool*>(static_cast<const char*>(record) + schema.size);
}
void Give(void* record, const Schema& schema) {
  *reinterpret_cast<bool*>(static_cast<char*>(record) + schema.size) = true;
}

class Writer {
 public:
  char* Begin() { return m_begin; }
  std::string_view Written(const char* to) const { return {m_begin, static_cast<std::size_t>(to - m_begin)}; }

  char* Message(char* to, const void* message, const Schema& schema) {
    // There is always room for a number for each field that is still to come; what can be longer asks for more.
    std::size_t room = schema.fields.size() * kNumber;
    to = Room(to, room);
    for (const Field& field : schema.fields) {
      room -= kNumber;
      if (field.kind <= Kind::Bool) {  // most fields are; comparing is faster than the jump below
        const std::uint64_t value =
            field.kind == Kind::Bool ? At<bool>(message, field) : Signed(At<std::int32_t>(message, field));
        to = Varint(Key(to, field), value);
        continue;
      }
      switch (field.kind) {
        case Kind::UInt32: to = Varint(Key(to, field), At<std::uint32_t>(message, field)); continue;
        case Kind::UInt64: to = Varint(Key(to, field), At<std::uint64_t>(message, field)); continue;
        case Kind::Float: to = Fixed(Key(to, field), At<float>(message, field)); continue;
        case Kind::Double: to = Fixed(Key(to, field), At<double>(message, field)); continue;
        case Kind::Text:
          if (auto& text = At<wire::Text>(message, field); text.HasValue()) to = Bytes(to, field, text);
          break;
        case Kind::Record: {
          const void* record = &At<char>(message, field);
          if (Given(record, *field.record)) to = Part(to, field, record);
          break;
        }
        case Kind::Int32s:
          for (auto value : At<List<std::int32_t>>(message, field)) to = Varint(Key(Room(to), field), Signed(value));
          break;
        case Kind::UInt64s:
          for (auto value : At<List<std::uint64_t>>(message, field)) to = Varint(Key(Room(to), field), value);
          break;
        case Kind::Bools:
          for (bool value : At<List<bool>>(message, field)) to = Varint(Key(Room(to), field), value);
          break;
        case Kind::Floats:
          for (float value : At<List<float>>(message, field)) to = Fixed(Key(Room(to), field), value);
          break;
        case Kind::Texts:
          for (auto& text : At<List<wire::Text>>(message, field)) to = Bytes(to, field, text);
          break;
        case Kind::Records: {
          const Array all = field.elements(&At<char>(message, field));
          for (std::size_t i = 0; i < all.count; ++i)
            to = Part(to, field, static_cast<const char*>(all.data) + i * field.record->size);
          break;
        }
        default: break;
      }
      to = Room(to, room);
    }
    const auto& extension = *reinterpret_cast<const Extension*>(static_cast<const char*>(message) + schema.extension);
    if (auto bytes = extension.Bytes(); !bytes.empty()) to = Copy(Room(to, bytes.size()), bytes);
    return to;
  }

 private:
  static constexpr std::size_t kNumber = 12;  // two bytes of key, ten of number

  static std::uint64_t Signed(std::int32_t value) { return static_cast<std::uint64_t>(std::int64_t{value}); }

  char* Room(char* to, std::size_t size = kNumber) {
    return static_cast<std::size_t>(m_end - to) >= size ? to : Grow(to, size);
  }
  [[gnu::noinline]] char* Grow(const char* to, std::size_t size) {
    const auto written = Written(to);
    const std::size_t room = written.size() * 2 + size;
    auto larger = std::make_unique_for_overwrite<char[]>(room);
    char* copied = Copy(larger.get(), written);
    m_begin = larger.get();
    m_end = m_begin + room;
    m_large = std::move(larger);
    return copied;
  }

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
  static char* Copy(char* to, std::string_view bytes) {
    std::memcpy(to, bytes.data(), bytes.size());
    return to + bytes.size();
  }
  char* Bytes(char* to, const Field& field, std::string_view bytes) {
    return Copy(Varint(Key(Room(to, kNumber + bytes.size()), field), bytes.size()), bytes);
  }
  // One byte is left for the length; longer records move over once they are written.
  char* Part(char* to, const Field& field, const void* record) {
    to = Key(Room(to), field) + 1;
    const std::size_t start = Written(to).size();
    to = Message(to, record, *field.record);
    const std::size_t length = Written(to).size() - start;
    if (const std::size_t extra = static_cast<std::size_t>(protozero::length_of_varint(length)) - 1) {
      to = Room(to, extra) + extra;
      std::memmove(m_begin + start + extra, m_begin + start, length);
    }
    Varint(m_begin + start - 1, length);
    return to;
  }

  char m_small[1000];
  std::unique_ptr<char[]> m_large;
  char* m_begin = m_small;
  char* m_end = m_small + sizeof m_small;
};

void ReadMessage(const char* at, const char* end, void* message, const Schema& schema);

[[gnu::always_inline]] inline std::uint64_t Varint(const char*& at, const char* end) {
  if (at != end && static_cast<signed char>(*at) >= 0) return static_cast<std::uint64_t>(*at++);
  if (end - at >= 3) {
    const std::uint32_t first = at[0] & 0x7F, second = static_cast<std::uint8_t>(at[1]);
    const std::uint32_t third = static_cast<std::uint8_t>(at[2]);
    if (second < 0x80) return at += 2, first | second << 7;
    if (third < 0x80) return at += 3, first | (second & 0x7F) << 7 | third << 14;
  }
  const char* from = at;  // a copy, or `at` could not stay in its register
  const std::uint64_t value = protozero::decode_varint(&from, end);
  return at = from, value;
}
std::string_view Bytes(const char*& at, const char* end) {
  const std::uint64_t size = Varint(at, end);
  if (size > static_cast<std::uint64_t>(end - at)) throw Unreadable("a field is longer than its message");
  const char* data = at;
  at += size;
  return {data, static_cast<std::size_t>(size)};
}
template <class T>
T Fixed(const char*& at, const char* end) {
  if (static_cast<std::size_t>(end - at) < sizeof(T)) throw Unreadable("a number is cut off");
  T value;
  std::memcpy(&value, at, sizeof value);
  at += sizeof value;
  return value;
}
void Part(std::string_view bytes, void* record, const Schema& schema) {
  ReadMessage(bytes.data(), bytes.data() + bytes.size(), record, schema);
}
template <class T>
void Add(void* message, const Field& field, T value) {
  auto& list = At<List<T>>(message, field);
  if (list.capacity() == 0) list.reserve(4);
  list.push_back(value);
}
bool Lists(const Numbers& numbers, std::int32_t value) {
  return value >= numbers.first && value <= numbers.last &&
         (numbers.listed.empty() || std::binary_search(numbers.listed.begin(), numbers.listed.end(), value));
}

const char* ReadOther(const char* at, const char* end, const Field& field, void* message) {
  switch (field.kind) {
    case Kind::UInt32: At<std::uint32_t>(message, field) = static_cast<std::uint32_t>(Varint(at, end)); break;
    case Kind::UInt64: At<std::uint64_t>(message, field) = Varint(at, end); break;
    case Kind::Float: At<float>(message, field) = Fixed<float>(at, end); break;
    case Kind::Double: At<double>(message, field) = Fixed<double>(at, end); break;
    case Kind::Text: At<wire::Text>(message, field).Set(Bytes(at, end)); break;
    case Kind::Record: {
      void* record = &At<char>(message, field);
      Give(record, *field.record);
      Part(Bytes(at, end), record, *field.record);
      break;
    }
    case Kind::Int32s: Add(message, field, static_cast<std::int32_t>(Varint(at, end))); break;
    case Kind::UInt64s: Add(message, field, Varint(at, end)); break;
    case Kind::Bools: Add(message, field, Varint(at, end) != 0); break;
    case Kind::Floats: Add(message, field, Fixed<float>(at, end)); break;
    case Kind::Texts: At<List<wire::Text>>(message, field).emplace_back(Bytes(at, end)); break;
    case Kind::Records: Part(Bytes(at, end), field.append(&At<char>(message, field)), *field.record); break;
    default: break;
  }
  return at;
}

[[gnu::always_inline]] inline const char* ReadValue(const char* at, const char* end, const Field& field,
                                                    void* message) {
  if (field.kind > Kind::Bool) return ReadOther(at, end, field, message);
  const std::uint64_t value = Varint(at, end);
  if (field.kind == Kind::Bool) At<bool>(message, field) = value != 0;
  else if (field.kind == Kind::Int32 || Lists(*field.numbers, static_cast<std::int32_t>(value)))
    At<std::int32_t>(message, field) = static_cast<std::int32_t>(value);
  else throw Unreadable("an enumeration does not list " + std::to_string(static_cast<std::int32_t>(value)));
  return at;
}

// Lists of numbers in one piece: no peer should send them, but every reader of this format takes them.
bool ReadPacked(const char*& at, const char* end, std::uint64_t key, const Schema& schema, void* message) {
  if ((key & 7) != 2) return false;
  for (const Field& field : schema.fields) {
    if (field.Tag() != static_cast<int>(key >> 3) || field.kind < Kind::Int32s || field.kind > Kind::Floats) continue;
    const auto bytes = Bytes(at, end);
    for (const char *one = bytes.data(), *last = one + bytes.size(); one != last;)
      one = ReadValue(one, last, field, message);
    return true;
  }
  return false;
}

const char* ReadUnknown(const char* at, const char* end, void* message, const Schema& schema) {
  const char* const start = at;
  const std::uint64_t key = Varint(at, end);
  if (key >> 3 == 0 || key >> 32) throw Unreadable("no such tag");
  if (ReadPacked(at, end, key, schema, message)) return at;
  switch (key & 7) {
    case 0: Varint(at, end); break;
    case 1: Fixed<std::uint64_t>(at, end); break;
    case 2: Bytes(at, end); break;
    case 5: Fixed<std::uint32_t>(at, end); break;
    default: throw Unreadable("no such kind of field");
  }
  auto& extension = *reinterpret_cast<Extension*>(static_cast<char*>(message) + schema.extension);
  extension.Add(start, static_cast<std::size_t>(at - start));
  return at;
}

// The field that starts with these two bytes. Fields come in order, as a rule, so the search begins where the last
// ended.
const Field* Find(const Schema& schema, const Field* from, std::uint16_t start) {
  const Field* const first = schema.fields.data();
  const Field* const last = first + schema.fields.size();
  for (const Field* field = from; field != last; ++field)
    if (field->Starts(start)) return field;
  for (const Field* field = first; field != from; ++field)
    if (field->Starts(start)) return field;
  return nullptr;
}

void ReadMessage(const char* at, const char* end, void* message, const Schema& schema) {
  const Field* expected = schema.fields.data();
  const Field* const last = expected + schema.fields.size();
  while (end - at >= 2) {
    std::uint16_t start;
    std::memcpy(&start, at, 2);
    const Field* field = expected != last && expected->Starts(start) ? expected : Find(schema, expected, start);
    if (!field) {
      at = ReadUnknown(at, end, message, schema);
      continue;
    }
    at = ReadValue(at + field->keySize, end, *field, message);
    expected = field + (field->kind < Kind::Int32s);  // a list goes on
  }
  if (at != end) throw Unreadable("a field is cut off");
}

}  // namespace

void Encode(const Schema& schema, const void* message, std::string& out) {
  Writer writer;
  out.append(writer.Written(writer.Message(writer.Begin(), message, schema)));
}

void Decode(const Schema& schema, void* message, std::string_view bytes) try {
  Part(bytes, message, schema);
} catch (const protozero::exception& e) {
  throw Unreadable(std::string(schema.name) + ": " + e.what());
} catch (const Unreadable& e) { throw Unreadable(std::string(schema.name) + ": " + e.what()); }

}  // namespace wire
