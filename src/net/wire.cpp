/*
 * Turns messages into bytes and back by walking the field tables of their schemas. Encode runs
 * Writer::Message, which calls Value for the fields and is entered again through Part for nested
 * records. Decode runs ReadMessage, which likewise reaches itself through ReadValue and
 * ReadLonger. Where a schema has code of its own, that goes first, and the reading loop takes up
 * what it left. Fields that the table doesn't know are kept in the message's Extension and written
 * after the others.
 */
#include "net/wire_codec.h"

using base::List;

namespace wire {

// --- writing ---

char* Writer::Message(char* to, const void* message, const Schema& schema) {
  // Reserves for all fields at once, so plain numbers need no check. With 5 fields that is 60
  // bytes, and after the first one Value leaves at least 48 free for the other four.
  std::size_t room = schema.fields.size() * kNumber;
  to = Room(to, room);
  if (schema.write) {
    to = schema.write(*this, to, message);
  } else {
    for (const Field& field : schema.fields) to = Value(to, field, message, room -= kNumber);
  }
  const auto& extension = *reinterpret_cast<const Extension*>(static_cast<const char*>(message) + schema.extension);
  if (auto bytes = extension.Bytes(); !bytes.empty()) {
    to = Room(to, bytes.size());
    std::memcpy(to, bytes.data(), bytes.size());
    to += bytes.size();
  }
  return to;
}

char* Writer::Grow(const char* to, std::size_t size) {
  const auto written = Written(to);
  // With 990 bytes written and 12 wanted this gives 1992, so repeated growth copies seldom.
  const std::size_t room = written.size() * 2 + size;
  auto larger = std::make_unique_for_overwrite<char[]>(room);
  std::memcpy(larger.get(), written.data(), written.size());
  m_begin = larger.get();
  m_end = m_begin + room;
  // Frees the former large block, so this must follow the copying. Callers have to go on from the
  // returned position, since older ones point into the old buffer.
  m_large = std::move(larger);
  return m_begin + written.size();
}

char* Writer::Bytes(char* to, const Field& field, std::string_view bytes) {
  // The room covers key, length and content together, so nothing moves between the steps.
  to = Varint(Key(Room(to, kNumber + bytes.size()), field), bytes.size());
  std::memcpy(to, bytes.data(), bytes.size());
  return to + bytes.size();
}

// One byte is reserved for the length; a record that needs more is moved once it is written.
char* Writer::Part(char* to, const Field& field, const void* record) {
  to = Key(Room(to), field) + 1;
  // An offset and not a pointer, because writing the record may move the buffer.
  const std::size_t start = Written(to).size();
  to = Message(to, record, *field.record);
  const std::size_t length = Written(to).size() - start;
  // A length of 100 fits the reserved byte. One of 300 takes two, so the content moves up by one
  // and the length is written in front of it.
  if (const std::size_t extra = static_cast<std::size_t>(protozero::length_of_varint(length)) - 1) {
    to = Room(to, extra) + extra;
    std::memmove(m_begin + start + extra, m_begin + start, length);
  }
  Varint(m_begin + start - 1, length);
  return to;
}

// Each element goes out with its own key, and an empty list leaves no trace in the bytes.
char* Writer::Elements(char* to, const Field& field, const void* message) {
  switch (field.kind) {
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
  return to;
}

void Encode(const Schema& schema, const void* message, std::string& out) {
  Writer writer;
  out.append(writer.Written(writer.Message(writer.Begin(), message, schema)));
}

// --- reading ---

namespace {

std::string_view Bytes(const char*& at, const char* end) {
  const std::uint64_t size = Varint(at, end);
  // Compared with what is left before `at` moves, so a huge size can't carry it past the end.
  if (size > static_cast<std::uint64_t>(end - at)) throw Unreadable("a field is longer than its message");
  const char* data = at;
  at += size;
  return {data, static_cast<std::size_t>(size)};
}

template <class T>
void Add(void* message, const Field& field, T value) {
  auto& list = At<List<T>>(message, field);
  if (list.capacity() == 0) list.reserve(4);
  list.push_back(value);
}

enum WireType { VarintField = 0, Fixed64Field = 1, BytesField = 2, Fixed32Field = 5 };  // the lowest bits of a key

// Packed lists of numbers: no peer should send them, but every reader of this format takes them.
bool ReadPacked(const char*& at, const char* end, std::uint64_t key, const Schema& schema, void* message) {
  if ((key & 7) != BytesField) return false;
  for (const Field& field : schema.fields) {
    // Compares tags alone, as the key in the table has the form of a single number and not that of
    // a packed list. The range test relies on the order of Kind.
    if (field.Tag() != static_cast<int>(key >> 3) || field.kind < Kind::Int32s || field.kind > Kind::Floats) continue;
    const auto bytes = Bytes(at, end);
    for (const char *one = bytes.data(), *last = one + bytes.size(); one != last;)
      one = ReadLonger(one, last, field, message);
    return true;
  }
  return false;
}

const char* ReadUnknown(const char* at, const char* end, void* message, const Schema& schema) {
  const char* const start = at;
  const std::uint64_t key = Varint(at, end);
  // Tag 0 is not valid, and a key has to fit into 32 bits.
  if (key >> 3 == 0 || key >> 32) throw Unreadable("no such tag");
  if (ReadPacked(at, end, key, schema, message)) return at;
  // The values are read just to find where they end. Kinds 3 and 4, the old groups, are refused.
  switch (key & 7) {
    case VarintField: Varint(at, end); break;
    case Fixed64Field: Fixed<std::uint64_t>(at, end); break;
    case BytesField: Bytes(at, end); break;
    case Fixed32Field: Fixed<std::uint32_t>(at, end); break;
    default: throw Unreadable("no such kind of field");
  }
  auto& extension = *reinterpret_cast<Extension*>(static_cast<char*>(message) + schema.extension);
  // The key is included, so that Message can write the bytes back unchanged.
  extension.Add(start, static_cast<std::size_t>(at - start));
  return at;
}

// Fields come in order, as a rule, so the search begins where the last one ended.
const Field* Find(const Schema& schema, const Field* from, const char* at, const char* end) {
  // Starting at index 2 of 5, the search tries 2, 3, 4, 0, 1. The whole key has to match, so a
  // known tag with another form of value ends in ReadUnknown.
  const Field* const first = schema.fields.data();
  const Field* const last = first + schema.fields.size();
  for (const Field* field = from; field != last; ++field)
    if (StartsWith(*field, at, end)) return field;
  for (const Field* field = first; field != from; ++field)
    if (StartsWith(*field, at, end)) return field;
  return nullptr;
}

void ReadMessage(std::string_view bytes, void* message, const Schema& schema) {
  const char* at = bytes.data();
  const char* const end = at + bytes.size();
  if (schema.read) at = schema.read(at, end, message);
  const Field* expected = schema.fields.data();
  while (at != end) {
    if (const Field* field = Find(schema, expected, at, end)) {
      at = ReadValue(at + field->keySize, end, *field, message);
      // Adds 1 after a single value and 0 after a list element. Past the last field this is the
      // end of the table, from where Find starts over at the front.
      expected = field + (field->kind < Kind::Int32s);  // a list may go on with the same field
    } else {
      at = ReadUnknown(at, end, message, schema);
    }
  }
}

}  // namespace

void ThrowUnlisted(std::int32_t value) { throw Unreadable("an enumeration does not list " + std::to_string(value)); }

const char* ReadLonger(const char* at, const char* end, const Field& field, void* message) {
  switch (field.kind) {
    case Kind::Text: At<wire::Text>(message, field).Set(Bytes(at, end)); break;
    case Kind::Record: {
      void* record = &At<char>(message, field);
      // Marked as present first, so even a record of zero bytes counts as given. If it comes
      // twice, both are read into the same one: later single values replace earlier ones and lists
      // grow.
      Give(record, *field.record);
      ReadMessage(Bytes(at, end), record, *field.record);
      break;
    }
    case Kind::Int32s: Add(message, field, static_cast<std::int32_t>(Varint(at, end))); break;
    case Kind::UInt64s: Add(message, field, Varint(at, end)); break;
    case Kind::Bools: Add(message, field, Varint(at, end) != 0); break;
    case Kind::Floats: Add(message, field, Fixed<float>(at, end)); break;
    case Kind::Texts: At<List<wire::Text>>(message, field).emplace_back(Bytes(at, end)); break;
    // The new element is appended first and then filled in place.
    case Kind::Records: ReadMessage(Bytes(at, end), field.append(&At<char>(message, field)), *field.record); break;
    default: break;
  }
  return at;
}

// Failures at any depth arrive here and get the name of the outermost message. The fields read
// until then stay set in `message`.
void Decode(const Schema& schema, void* message, std::string_view bytes) try {
  ReadMessage(bytes, message, schema);
} catch (const protozero::exception& e) {
  throw Unreadable(std::string(schema.name) + ": " + e.what());
} catch (const Unreadable& e) { throw Unreadable(std::string(schema.name) + ": " + e.what()); }

}  // namespace wire
