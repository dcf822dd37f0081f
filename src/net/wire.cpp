#include "net/wire.h"

#include <algorithm>
#include <cstring>
#include <protozero/exception.hpp>
#include <protozero/varint.hpp>

#include "base/list.h"

using base::List;

namespace wire {
namespace {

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
  return *(static_cast<const bool*>(record) + schema.size);
}
void Give(void* record, const Schema& schema) { *(static_cast<bool*>(record) + schema.size) = true; }

constexpr std::size_t kField = 16;  // room for a key and a number

class Writer {
 public:
  explicit Writer(std::string& out) : m_out(out), m_size(out.size()) { out.resize(m_size + 240); }
  ~Writer() { m_out.resize(m_size); }

  void Message(const void* message, const Schema& schema) {
    for (const Field& field : schema.fields) {
      char* to = Room(kField);
      switch (field.kind) {
        case Kind::Int32:
        case Kind::Enum: Number(to, field.key, Signed(At<std::int32_t>(message, field))); break;
        case Kind::UInt32: Number(to, field.key, At<std::uint32_t>(message, field)); break;
        case Kind::UInt64: Number(to, field.key, At<std::uint64_t>(message, field)); break;
        case Kind::Bool: Number(to, field.key, At<bool>(message, field)); break;
        case Kind::Float: Fixed(to, field.key, At<float>(message, field)); break;
        case Kind::Double: Fixed(to, field.key, At<double>(message, field)); break;
        case Kind::Text:
          if (auto& text = At<wire::Text>(message, field); text.HasValue()) Bytes(field.key, text);
          break;
        case Kind::Record: {
          const void* record = &At<char>(message, field);
          if (Given(record, *field.record)) Part(field, record);
          break;
        }
        case Kind::Int32s:
          for (auto value : At<List<std::int32_t>>(message, field)) Number(Room(kField), field.key, Signed(value));
          break;
        case Kind::UInt64s:
          for (auto value : At<List<std::uint64_t>>(message, field)) Number(Room(kField), field.key, value);
          break;
        case Kind::Bools:
          for (bool value : At<List<bool>>(message, field)) Number(Room(kField), field.key, value);
          break;
        case Kind::Floats:
          for (float value : At<List<float>>(message, field)) Fixed(Room(kField), field.key, value);
          break;
        case Kind::Texts:
          for (auto& text : At<List<wire::Text>>(message, field)) Bytes(field.key, text);
          break;
        case Kind::Records: {
          const Array all = field.elements(&At<char>(message, field));
          for (std::size_t i = 0; i < all.count; ++i)
            Part(field, static_cast<const char*>(all.data) + i * field.record->size);
          break;
        }
      }
    }
    const auto& extension = *reinterpret_cast<const Extension*>(static_cast<const char*>(message) + schema.extension);
    if (auto bytes = extension.Bytes(); !bytes.empty()) Append(bytes);
  }

 private:
  static std::uint64_t Signed(std::int32_t value) { return static_cast<std::uint64_t>(std::int64_t{value}); }

  char* Room(std::size_t size) {
    if (m_out.size() - m_size < size) m_out.resize(m_out.size() * 2 + size);
    return m_out.data() + m_size;
  }
  static char* Varint(char* to, std::uint64_t value) {
    while (value >= 0x80) {
      *to++ = static_cast<char>(value | 0x80);
      value >>= 7;
    }
    *to++ = static_cast<char>(value);
    return to;
  }
  void End(const char* to) { m_size = static_cast<std::size_t>(to - m_out.data()); }
  void Number(char* to, std::uint32_t key, std::uint64_t value) { End(Varint(Varint(to, key), value)); }
  template <class T>
  void Fixed(char* to, std::uint32_t key, T value) {
    static_assert(std::endian::native == std::endian::little);
    to = Varint(to, key);
    std::memcpy(to, &value, sizeof value);
    End(to + sizeof value);
  }
  void Append(std::string_view bytes) {
    char* to = Room(bytes.size());
    std::memcpy(to, bytes.data(), bytes.size());
    m_size += bytes.size();
  }
  void Bytes(std::uint32_t key, std::string_view bytes) {
    char* to = Varint(Varint(Room(kField + bytes.size()), key), bytes.size());
    std::memcpy(to, bytes.data(), bytes.size());
    End(to + bytes.size());
  }
  // One byte is left for the length; longer records move over once they are written.
  void Part(const Field& field, const void* record) {
    End(Varint(Room(kField), field.key) + 1);
    const std::size_t start = m_size;
    Message(record, *field.record);
    const std::size_t length = m_size - start;
    const std::size_t extra = static_cast<std::size_t>(protozero::length_of_varint(length)) - 1;
    if (extra) {
      Room(extra);
      std::memmove(m_out.data() + start + extra, m_out.data() + start, length);
      m_size += extra;
    }
    Varint(m_out.data() + start - 1, length);
  }

  std::string& m_out;
  std::size_t m_size;
};

class Reader {
 public:
  Reader(const char* at, const char* end) : m_at(at), m_end(end) {}

  void Message(void* message, const Schema& schema) {
    const Field* expected = schema.fields.data();  // fields come in order, as a rule
    while (m_at != m_end) {
      const char* const start = m_at;
      const std::uint64_t key = Varint();
      if (const Field* field = Find(schema, expected, key)) {
        Value(*field, message);
        expected = field + (field->kind < Kind::Int32s);
      } else {
        Unknown(start, key, message, schema);
      }
    }
  }

 private:
  std::uint64_t Varint() {
    if (m_at != m_end && static_cast<signed char>(*m_at) >= 0) return static_cast<std::uint64_t>(*m_at++);
    return protozero::decode_varint(&m_at, m_end);
  }
  std::string_view Bytes() {
    const std::uint64_t size = Varint();
    if (size > static_cast<std::uint64_t>(m_end - m_at)) throw Unreadable("a field is longer than its message");
    const char* data = m_at;
    m_at += size;
    return {data, static_cast<std::size_t>(size)};
  }
  template <class T>
  T Fixed() {
    if (static_cast<std::size_t>(m_end - m_at) < sizeof(T)) throw Unreadable("a number is cut off");
    T value;
    std::memcpy(&value, m_at, sizeof value);
    m_at += sizeof value;
    return value;
  }
  static const Field* Find(const Schema& schema, const Field* from, std::uint64_t key) {
    const Field* const first = schema.fields.data();
    const Field* const last = first + schema.fields.size();
    for (const Field* field = from; field != last; ++field)
      if (field->key == key) return field;
    for (const Field* field = first; field != from; ++field)
      if (field->key == key) return field;
    return nullptr;
  }
  static void Part(std::string_view bytes, void* record, const Schema& schema) {
    Reader(bytes.data(), bytes.data() + bytes.size()).Message(record, schema);
  }

  void Value(const Field& field, void* message) {
    switch (field.kind) {
      case Kind::Int32: At<std::int32_t>(message, field) = static_cast<std::int32_t>(Varint()); break;
      case Kind::UInt32: At<std::uint32_t>(message, field) = static_cast<std::uint32_t>(Varint()); break;
      case Kind::UInt64: At<std::uint64_t>(message, field) = Varint(); break;
      case Kind::Bool: At<bool>(message, field) = Varint() != 0; break;
      case Kind::Enum: {
        const auto value = static_cast<std::int32_t>(Varint());
        const Numbers& numbers = *field.numbers;
        if (value < numbers.first || value > numbers.last ||
            (!numbers.listed.empty() && !std::binary_search(numbers.listed.begin(), numbers.listed.end(), value)))
          throw Unreadable("an enumeration does not list " + std::to_string(value));
        At<std::int32_t>(message, field) = value;
        break;
      }
      case Kind::Float: At<float>(message, field) = Fixed<float>(); break;
      case Kind::Double: At<double>(message, field) = Fixed<double>(); break;
      case Kind::Text: {
        const auto bytes = Bytes();
        At<wire::Text>(message, field).Set(bytes.data(), bytes.size());
        break;
      }
      case Kind::Record: {
        void* record = &At<char>(message, field);
        Give(record, *field.record);
        Part(Bytes(), record, *field.record);
        break;
      }
      case Kind::Int32s: At<List<std::int32_t>>(message, field).push_back(static_cast<std::int32_t>(Varint())); break;
      case Kind::UInt64s: At<List<std::uint64_t>>(message, field).push_back(Varint()); break;
      case Kind::Bools: At<List<bool>>(message, field).push_back(Varint() != 0); break;
      case Kind::Floats: At<List<float>>(message, field).push_back(Fixed<float>()); break;
      case Kind::Texts: At<List<wire::Text>>(message, field).emplace_back(Bytes()); break;
      case Kind::Records: Part(Bytes(), field.append(&At<char>(message, field)), *field.record); break;
    }
  }

  void Unknown(const char* start, std::uint64_t key, void* message, const Schema& schema) {
    if (key >> 3 == 0 || key >> 32) throw Unreadable("no such tag");
    if (Packed(key, message, schema)) return;
    switch (key & 7) {
      case 0: Varint(); break;
      case 1: Fixed<std::uint64_t>(); break;
      case 2: Bytes(); break;
      case 5: Fixed<std::uint32_t>(); break;
      default: throw Unreadable("no such kind of field");
    }
    auto& extension = *reinterpret_cast<Extension*>(static_cast<char*>(message) + schema.extension);
    extension.Add(start, static_cast<std::size_t>(m_at - start));
  }

  // Nobody should send lists of numbers in one piece, but every reader of this format takes them.
  bool Packed(std::uint64_t key, void* message, const Schema& schema) {
    if ((key & 7) != 2) return false;
    for (const Field& field : schema.fields) {
      if (field.key >> 3 != static_cast<int>(key >> 3) || field.kind < Kind::Int32s || field.kind > Kind::Floats) continue;
      const auto bytes = Bytes();
      for (Reader part(bytes.data(), bytes.data() + bytes.size()); part.m_at != part.m_end;) part.Value(field, message);
      return true;
    }
    return false;
  }

  const char* m_at;
  const char* m_end;
};

}  // namespace

void Encode(const Schema& schema, const void* message, std::string& out) { Writer(out).Message(message, schema); }

void Decode(const Schema& schema, void* message, std::string_view bytes) try {
  Reader(bytes.data(), bytes.data() + bytes.size()).Message(message, schema);
} catch (const protozero::exception& e) {
  throw Unreadable(std::string(schema.name) + ": " + e.what());
} catch (const Unreadable& e) {
  throw Unreadable(std::string(schema.name) + ": " + e.what());
}

}  // namespace wire
