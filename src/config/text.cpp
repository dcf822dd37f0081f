/*
 * Looks up the player's texts by name or by number in two stores, one for labels and one for
 * messages. BindTable fills both from their tables and has to run before the lookups find
 * anything. A missing label is logged, while a missing message silently reads as empty, and
 * missingReadAsKeys changes what a missing name gives.
 */
#include "config/text.h"

#include "base/list.h"
#include "base/log.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"

namespace TEXT {

bool missingReadAsKeys = false;

namespace {
struct Texts {
  OrderedMap<std::string, std::string> byName;
  OrderedMap<int, std::string> byId;

  // Starts from empty, so binding again replaces the old texts. A missing table leaves the store
  // empty without an error.
  void Bind(const std::string& table) {
    byName.Clear();
    byId.Clear();
    auto rows = DataListManager::inst.GetDataList(table);
    if (!rows) return;
    for (Row row : *rows) {
      std::string name = row.Name();
      // Tested before either map is written, as Set would otherwise meet a name or id that is
      // already there.
      if (byName.Contains(name) || byId.Contains(row.ID()))
        throw std::invalid_argument(table + " has the text " + name + " (" + std::to_string(row.ID()) + ") twice");
      // The language is chosen here, not at lookup: after a change of CFG::Language, BindTable has
      // to run again.
      byName.Set(name, row.GetString(CFG::Language));
      byId.Set(row.ID(), row.GetString(CFG::Language));
    }
  }
  std::string Get(std::string_view key) const {
    if (auto* text = byName.Find(key)) return *text;
    return missingReadAsKeys ? std::string(key) : "";
  }
  std::string Get(int id) const {
    auto* text = byId.Find(id);
    return text ? *text : "";
  }
};
// A local static is built at the first call, so the store exists however early another static
// object asks for it.
Texts& Labels() {
  static Texts texts;
  return texts;
}
Texts& Messages() {
  static Texts texts;
  return texts;
}
}  // namespace

void BindTable() {
  Labels().Bind("StringLabel");
  Messages().Bind("StringMessage");
}

// Not for an empty key, or the 0 of an empty cell: these mean that there is no text.
static void TellOfMissing(std::string_view key) {
  if (!missingReadAsKeys) LogOnce(LogLevel::Warning, "StringLabel has no text \"" + std::string(key) + '"');
}
std::string LABEL(std::string_view key) {
  if (!key.empty() && !HasLABEL(key)) TellOfMissing(key);
  return Labels().Get(key);
}
std::string LABEL(int id) {
  // Zero and negative ids give "" without a warning.
  if (id > 0 && !Labels().byId.Contains(id)) TellOfMissing(std::to_string(id));
  return Labels().Get(id);
}
std::string MESSAGE(std::string_view key) { return Messages().Get(key); }
std::string MESSAGE(int id) { return Messages().Get(id); }
bool HasLABEL(std::string_view key) { return Labels().byName.Contains(key); }
std::string GivenLABEL(std::string_view key) {
  // Asks for the row, not for its text: a row with an empty text passes and gives "".
  if (!HasLABEL(key) && !missingReadAsKeys) ThrowMissing();
  return LABEL(key);
}

OrderedMap<std::string, std::string> ParseIdNum(std::string_view text, char split1, char split2) {
  OrderedMap<std::string, std::string> map;
  if (text.empty()) return map;
  for (const std::string& piece : Split(text, {&split1, 1})) {
    List<std::string> parts = Split(piece, {&split2, 1});
    // Read before the test for a known key, so a repeated key without a value throws as well.
    std::string value = parts[1];
    if (!map.Contains(parts[0])) map.Set(parts[0], value);
  }
  return map;
}

}  // namespace TEXT
