/*
 * Keeps markup in text by players from taking effect, by putting an invisible joiner behind each
 * '[' and backslash. ProtectWritten walks a message by its schema and rewrites the listed fields
 * in place. WaysToWritten remembers for each schema which fields lead to such text, so that the
 * rest of a message is not visited.
 */
#include "net/written.h"

#include <unordered_map>

#include "base/text.h"
#include "net/messages/all.h"

namespace NET {
namespace {

constexpr std::string_view kJoiner = "\u2060";

// An entry matches by schema and tag together; schemas are compared by address, not by content.
bool IsWritten(const wire::Schema& schema, const wire::Field& field) {
  struct Entry {
    const wire::Schema* schema;
    int tag;
  };
  static constexpr Entry kWritten[] = {
#include "net/messages/written.inc"
  };
  return std::ranges::any_of(kWritten,
                             [&](const Entry& entry) { return entry.schema == &schema && entry.tag == field.Tag(); });
}

// The fields with text by players, and the records that hold such fields. Most messages have none.
const std::vector<const wire::Field*>& WaysToWritten(const wire::Schema& schema) {
  static std::unordered_map<const wire::Schema*, std::vector<const wire::Field*>> known;
  const auto [place, isNew] = known.try_emplace(&schema);
  auto& ways = place->second;  // the reference stays valid while others are added
  if (isNew)
    for (const wire::Field& field : schema.fields)
      if (IsWritten(schema, field) || (field.record && !WaysToWritten(*field.record).empty())) ways.push_back(&field);
  return ways;
}

}  // namespace

std::string AsShown(std::string_view typed) {
  std::string shown;
  // Old joiners go first, so a second pass gives the same text: "[b]" turns into "[", joiner, "b]"
  // both times.
  for (const char c : AsTyped(typed)) {
    shown += c;
    if (c == '[' || c == '\\') shown += kJoiner;
  }
  return shown;
}
std::string AsTyped(std::string_view shown) { return Replace(shown, kJoiner, ""); }

void ProtectWritten(const wire::Schema& schema, void* message) {
  for (const wire::Field* field : WaysToWritten(schema)) {
    char* const at = static_cast<char*>(message) + field->offset;
    const auto protect = [](wire::Text& text) {
      if (text.find_first_of("[\\") != text.npos) text = AsShown(text);
    };
    if (field->kind == wire::Kind::Text) protect(*reinterpret_cast<wire::Text*>(at));
    if (field->kind == wire::Kind::Texts) std::ranges::for_each(*reinterpret_cast<List<wire::Text>*>(at), protect);
    if (field->kind == wire::Kind::Record) ProtectWritten(*field->record, at);  // a wire::Record begins with its value
    if (field->kind == wire::Kind::Records) {
      // The elements lie one behind the other, record->size bytes apart: with 40 bytes each, the
      // third begins at first + 80.
      const wire::Array all = field->elements(at);
      char* const first = static_cast<char*>(const_cast<void*>(all.data));
      for (std::size_t i = 0; i < all.count; ++i) ProtectWritten(*field->record, first + i * field->record->size);
    }
  }
}

}  // namespace NET
