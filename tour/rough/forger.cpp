/*
 * Makes protobuf messages that follow a schema's tags and wire forms but carry unlikely values.
 * Learn takes given messages apart and keeps samples, field values, texts and numbers in pools of
 * limited size. Distort reads a body into Fields, changes some and writes it again; Invent starts
 * from a sample or from an empty set of fields. Both end in AnyValue, which calls Invent for a
 * nested record, so m_depth has to bound the recursion.
 */
#include "tour/rough/forger.h"

#include <bit>
#include <protozero/pbf_reader.hpp>
#include <protozero/pbf_writer.hpp>

#include "tour/rough/rough.h"

namespace tour {
namespace {

using wire::Kind;

// This relies on the order of Kind: the list kinds stand together at its end, from Int32s on.
bool IsList(const wire::Field& field) { return field.kind >= Kind::Int32s; }
bool IsText(const wire::Field& field) { return field.kind == Kind::Text || field.kind == Kind::Texts; }
// The low three bits of a protobuf key are the wire type, the rest is the tag: key 18 is tag 2
// with type 2, length-delimited.
auto FormOf(const wire::Field& field) { return static_cast<protozero::pbf_wire_type>(field.key & 7); }

// When there are many, an old one makes room.
template <class Value>
void Remember(std::vector<Value>& known, const Value& value, std::size_t most) {
  // Known values aren't added twice, so frequent ones don't crowd out the rare. In a full pool a
  // random entry is replaced, not the oldest.
  if (std::ranges::count(known, value) > 0) return;
  if (known.size() < most) known.push_back(value);
  else known[Luck().Index(0, static_cast<int>(most))] = value;
}

std::string Repeated(std::string_view text, int times) {
  std::string all;
  while (times-- > 0) all += text;
  return all;
}

double AnyFraction() {
  constexpr double odd[] = {0, -1, 1e-30, 1e9, -1e9, 3e38, -3e38, INFINITY, -INFINITY, NAN};
  return OneIn(2) ? AnyOf(odd) : Luck().RangeFloat(-40, 40);
}

}  // namespace

// Gives one list of values for each schema field, in the schema's order: a body with tags 1, 3, 3
// fills the lists of fields 1, 2 and 3 with one, none and two values. A malformed body makes the
// reader throw.
Forger::Fields Forger::Read(const wire::Schema& type, std::string_view body) {
  using enum protozero::pbf_wire_type;
  Fields fields(type.fields.size());
  for (protozero::pbf_reader in(body.data(), body.size()); in.next();) {
    const auto field = std::ranges::find(type.fields, static_cast<int>(in.tag()), &wire::Field::Tag);
    // The value is read even if the schema lacks its tag, since the reader has to get past it
    // before next(). Such a value is then dropped and won't come back in Write.
    Value value;
    if (in.wire_type() == varint) value.number = in.get_uint64();
    else if (in.wire_type() == fixed32) value.number = in.get_fixed32();
    else if (in.wire_type() == fixed64) value.number = in.get_fixed64();
    else value.bytes = in.get_string();
    if (field != type.fields.end()) fields[field - type.fields.begin()].push_back(std::move(value));
  }
  return fields;
}

// The counterpart of Read. Fields come out in the schema's order, whatever order they were read
// in, and each value of a list gets its own tag.
std::string Forger::Write(const wire::Schema& type, const Fields& fields) {
  using enum protozero::pbf_wire_type;
  std::string body;
  protozero::pbf_writer out(body);
  for (std::size_t i = 0; i < fields.size(); ++i) {
    // The schema's wire form decides whether number or bytes is written, so whoever makes a Value
    // must fill the matching one.
    const auto form = FormOf(type.fields[i]);
    const int tag = type.fields[i].Tag();
    for (const Value& value : fields[i])
      if (form == varint) out.add_uint64(tag, value.number);
      else if (form == fixed32) out.add_fixed32(tag, static_cast<std::uint32_t>(value.number));
      else if (form == fixed64) out.add_fixed64(tag, value.number);
      else out.add_bytes(tag, value.bytes);
  }
  return body;
}

void Forger::Learn(const wire::Schema& type, std::string_view body) {
  constexpr std::size_t OfEachType = 6, OfEachField = 16, OfAll = 200, OfAList = 3;
  Remember(m_samples[&type], {.bytes = std::string(body)}, OfEachType);
  const Fields fields = Read(type, body);
  for (std::size_t i = 0; i < fields.size(); ++i) {
    const wire::Field& field = type.fields[i];
    // At most three random picks are taken from a list, perhaps the same one twice, so that a long
    // list doesn't flood the pools.
    for (std::size_t n = std::min(fields[i].size(), OfAList); n > 0; --n) {
      const Value& value = AnyOf(fields[i]);
      // A nested record is learned under its own type, so its samples serve wherever that type
      // occurs.
      if (field.record) Learn(*field.record, value.bytes);
      else Remember(m_seen[&field], value, OfEachField);
      // These two pools are shared by all fields: a value seen in one message can turn up in quite
      // another.
      if (IsText(field)) Remember(m_texts, value, OfAll);
      else if (FormOf(field) == protozero::pbf_wire_type::varint) Remember(m_numbers, value, OfAll);
    }
  }
}

// --- values

std::int64_t Forger::AnyNumber() {
  constexpr std::int64_t extremes[] = {-1,        -1,          0,         -2,        255,      65536,
                                       1'000'000, 100'000'000, INT32_MAX, INT32_MAX, INT32_MIN};
  // If a pool is still empty, its share falls to the next case: a 3 without known numbers tries
  // the ids, and without those gives a small number.
  const int kind = Luck().Index(0, 10);
  if (kind < 3) return AnyOf(extremes);
  if (kind < 5 && !m_numbers.empty()) return static_cast<std::int64_t>(AnyOf(m_numbers).number);
  if (kind < 7 && !m_ids.empty()) return AnyOf(m_ids);
  return Luck().Range(0, OneIn(2) ? 3 : 30);
}

std::string Forger::AnyText() {
  // Texts that parsers stumble over: unfinished markup, placeholders, broken UTF-8, impossible
  // times, and a number too large for 64 bits.
  constexpr std::string_view odd[] = {"",
                                      "",
                                      " ",
                                      "\n\n\n",
                                      "-1",
                                      "0",
                                      "{0}{1}{9}",
                                      "{",
                                      "%s%n",
                                      "[ff0000",
                                      "[-][-]",
                                      "[url=",
                                      "#1#99#",
                                      "../../x",
                                      "\xff\xfe\xe4\xb8",
                                      "😀😀",
                                      "nan",
                                      "9999-12-31 23:59:59",
                                      "0001-01-01 00:00:00",
                                      "25:61:61",
                                      "99999999999999999999"};
  constexpr std::string_view separators[] = {"|", ":", ",", ";", "_", "-", " ", "/", "*", "#", "$"};
  const int kind = Luck().Index(0, 10);
  if (kind < 3) return std::string(AnyOf(odd));
  if (kind < 4) return Repeated(AnyOf(std::array{"长", "W", "1", "\n", "1:1|", "[b]", "#1"}), Luck().Range(100, 2500));
  if (kind < 6 && !m_texts.empty()) return AnyOf(m_texts).bytes;
  // The rest imitates table cells, mostly with ":" and "|", such as "3:12|7".
  const std::string_view inner = OneIn(2) ? ":" : AnyOf(separators), outer = OneIn(2) ? "|" : AnyOf(separators);
  std::string cells;
  for (int i = Luck().Range(1, 9); i > 0; --i) {
    // A skipped number leaves an empty cell, as in "3::7". The last cell gets a separator only now
    // and then.
    if (!OneIn(6)) cells += std::to_string(AnyNumber());
    if (i > 1 || OneIn(4)) cells += OneIn(2) ? inner : outer;
  }
  return cells;
}

// A text with a form keeps most of it.
std::string Forger::DistortText(std::string text) {
  const auto at = static_cast<std::size_t>(Luck().Index(0, static_cast<int>(text.size())));
  const std::size_t digits = text.find_first_of("0123456789", at);
  // Replaces the run of digits found from `at` on: in "3:12|7" with at = 2, "12" may become "-1",
  // which gives "3:-1|7". If the run reaches the end, the length is huge and replace() stops at
  // the end of the text.
  if (digits != text.npos && !OneIn(3))
    return text.replace(digits, text.find_first_not_of("0123456789", digits) - digits, std::to_string(AnyNumber()));
  // Here `at` counts bytes, so the cut may fall inside a UTF-8 character.
  return OneIn(2) ? text.substr(0, at) : text.insert(at, AnyText());
}

Forger::Value Forger::AnyValue(const wire::Field& field) {
  if (field.record) return {.bytes = Invent(*field.record)};
  if (const Values& seen = m_seen[&field]; !seen.empty() && OneIn(3)) return AnyOf(seen);
  // The cast keeps the sign as protobuf does for negative int32 and int64 values: -1 becomes 64
  // set bits.
  const auto whole = [](std::int64_t number) { return Value{static_cast<std::uint64_t>(number)}; };
  switch (field.kind) {
    case Kind::Text:
    case Kind::Texts: return {.bytes = AnyText()};
    case Kind::Bool:
    case Kind::Bools: return whole(OneIn(2));
    case Kind::Float:
    // Write takes the low 32 bits of number for a fixed32, so the float is stored as its bit
    // pattern: 1.0 as 0x3F800000.
    case Kind::Floats: return {std::bit_cast<std::uint32_t>(static_cast<float>(AnyFraction()))};
    case Kind::Double: return {std::bit_cast<std::uint64_t>(AnyFraction())};
    case Kind::Enum:
      if (OneIn(2)) return whole(field.numbers->first);  // mostly a success
      if (!field.numbers->listed.empty()) return whole(AnyOf(field.numbers->listed));
      return whole(Luck().Range(field.numbers->first, field.numbers->last));
    default: return whole(AnyNumber());
  }
}

// --- messages

void Forger::DistortList(const wire::Field& field, Values& values) {
  // A copy, since the changes below may move or destroy the element. The list must not be empty,
  // which DistortField sees to.
  const Value one = AnyOf(values);
  switch (Luck().Index(0, 5)) {
    case 0: return values.clear();
    case 1: return values.pop_back();
    case 2: return values.push_back(one);
    case 3: return values.push_back(AnyValue(field));
    default:
      // The copies together stay within 8000 bytes: an element of 999 bytes is added at most 8
      // times, while a number, whose bytes are empty, can reach the full count.
      values.insert(values.end(), std::min<std::size_t>(Luck().Range(3, 60), 8000 / (one.bytes.size() + 1)), one);
  }
}

void Forger::DistortField(const wire::Field& field, Values& values) {
  // An absent field can only be filled; everything below needs at least one value.
  if (values.empty()) return values.push_back(AnyValue(field));
  if (IsList(field) && OneIn(2)) return DistortList(field, values);
  if (OneIn(10)) return values.clear();
  Value& value = values[Luck().Index(0, static_cast<int>(values.size()))];
  if (field.record) value.bytes = Distort(*field.record, value.bytes);
  else if (IsText(field) && OneIn(2)) value.bytes = DistortText(value.bytes);
  else value = AnyValue(field);
}

std::string Forger::Distort(const wire::Schema& type, std::string_view body) {
  Fields fields = Read(type, body);
  const int count = static_cast<int>(fields.size());
  // The upper bound grows with the type: 4 rounds for nine fields. The same field may be hit
  // twice, and a type without fields gets no round, as there is nothing to pick.
  for (int i = count == 0 ? 0 : Luck().Range(1, 1 + count / 3); i > 0; --i) {
    const int which = Luck().Index(0, count);
    DistortField(type.fields[which], fields[which]);
  }
  return Write(type, fields);
}

std::string Forger::Invent(const wire::Schema& type) {
  constexpr int Deepest = 4;
  // A type that contains itself would never end otherwise. An empty body is still a valid record,
  // with all its fields absent.
  if (m_depth >= Deepest) return "";
  ++m_depth;
  std::string body;
  if (const Values& samples = m_samples[&type]; !samples.empty() && !OneIn(5)) {
    body = AnyOf(samples).bytes;
    // The outermost message is distorted each time, a nested one only half the time, so that much
    // of the whole stays plausible.
    if (m_depth == 1 || OneIn(2)) body = Distort(type, body);
  } else {
    Fields fields(type.fields.size());
    const int parallel = Luck().Range(0, 4);  // most lists are as long as each other
    for (std::size_t i = 0; i < fields.size(); ++i) {
      const wire::Field& field = type.fields[i];
      // A single field is absent one time in twelve. A list mostly takes the common length, so
      // with parallel = 3 such lists get three entries each; one in four draws its own, with a
      // lower limit in nested records.
      const int count = !IsList(field) ? !OneIn(12) : OneIn(4) ? Luck().Range(0, m_depth == 1 ? 12 : 3) : parallel;
      for (int n = 0; n < count; ++n) fields[i].push_back(AnyValue(field));
    }
    body = Write(type, fields);
  }
  // Balances the increment above, so that sibling records start from the same depth.
  --m_depth;
  return body;
}

}  // namespace tour
