/*
 * Keeps the characters in one XML file, with trees of Page as the step between the XML and what
 * the features keep. The constructor loads the file; if that throws, everything read so far is
 * dropped and PutAside renames the file. Add, Remove and the destructor end in Save, which builds
 * the whole document again. Callers share the Character objects by pointer, so a change made
 * through one reaches the file at the next Save.
 */
#include "practice/character.h"

#include <pugixml.hpp>

#include "base/date_time.h"
#include "base/file_writer.h"
#include "base/log.h"
#include "base/text.h"

namespace practice {

namespace fs = std::filesystem;

namespace {
// One list of the plain fields serves reading and writing.
template <class C, class Field>
void EachField(C& c, Field&& field) {
  // These strings are the attribute names in the saved files. If one is renamed, ReadCharacter no
  // longer finds the old attribute and the field keeps its default.
  field("uid", c.uid);
  field("account", c.account);
  field("server", c.server);
  field("name", c.name);
  field("job", c.job);
  field("hair", c.hair);
  field("hairColor", c.hairColor);
  field("eyes", c.eyes);
  field("zone", c.zone);
  field("x", c.at.x);
  field("y", c.at.y);
  field("angle", c.angle);
  field("born", c.born);
  field("day", c.day);
  field("begun", c.begun);
  field("camp", c.camp);
  field("family", c.family);
  field("familyName", c.familyName);
  field("vip", c.vip);
  field("lastUid", c.lastUid);
  field("code", c.code);
  field("codeUsed", c.codeUsed);
  field("codeUntil", c.codeUntil);
}

Page ReadPage(pugi::xml_node node) {
  Page page{.name = node.name(), .id = node.attribute("id").value(), .value = node.attribute("value").value()};
  for (auto child : node.children()) page.pages.push_back(ReadPage(child));
  return page;
}

void WritePage(const Page& page, pugi::xml_node parent) {
  auto node = parent.append_child(page.name.c_str());
  // An empty id or value is left out, and ReadPage turns the missing attribute back into an empty
  // string, so nothing is lost.
  if (!page.id.empty()) node.append_attribute("id") = page.id.c_str();
  if (!page.value.empty()) node.append_attribute("value") = page.value.c_str();
  for (const Page& inner : page.pages) WritePage(inner, node);
}

// The first files held these beside the character's own fields.
void ReadEarlyForm(pugi::xml_node node, Keepings& kept) {
  Page best{.name = "best"};
  for (auto stage : node.children("Stage")) {
    // Stars become a mask with the lowest bits set: 1 gives 1, 2 gives 3, 3 gives 7. The clamp
    // makes a missing value count as 1.
    const int mask = (1 << std::clamp(stage.attribute("value").as_int(), 1, 3)) - 1;  // one bit for each star
    best.pages.push_back(
        {.id = stage.attribute("id").value(), .pages = {{.name = "mask", .value = std::to_string(mask)}}});
  }
  if (!best.pages.empty()) kept.Read({.name = "Dungeons", .pages = {best}});
  for (const auto& [element, field] : {std::pair{"Skill", "levels"}, {"SkillPlace", "bar"}}) {
    Page entries{.name = field};
    for (auto entry : node.children(element)) entries.pages.push_back(ReadPage(entry));
    if (!entries.pages.empty()) kept.Read({.name = "Skills", .pages = {entries}});
  }
  for (const char* field : {"quest", "questCount", "guide"})
    if (const auto attribute = node.attribute(field))
      kept.Read({.name = "Story", .pages = {{.name = field, .value = attribute.value()}}});
}

Character ReadCharacter(pugi::xml_node node) {
  Character c;
  EachField(c, [&](const char* name, auto& field) {
    if (const auto attribute = node.attribute(name)) keeping::Read({.value = attribute.value()}, field);
  });
  Page currencies;
  for (auto one : node.children("Currency")) currencies.pages.push_back(ReadPage(one));
  keeping::Read(currencies, c.currencies);
  keeping::Read(ReadPage(node.child("Items")), c.items);
  ReadEarlyForm(node, c.kept);
  for (auto one : node.child("Kept").children()) c.kept.Read(ReadPage(one));
  return c;
}

void WriteCharacter(const Character& c, pugi::xml_node node) {
  EachField(c, [&](const char* name, const auto& field) {
    Page page;
    keeping::Write(field, page);
    node.append_attribute(name) = page.value.c_str();
  });
  for (auto [id, count] : c.currencies)
    WritePage({.name = "Currency", .id = std::to_string(id), .value = std::to_string(count)}, node);
  Page items{.name = "Items"};
  keeping::Write(c.items, items);
  WritePage(items, node);
  WritePage({.name = "Kept", .pages = c.kept.Write()}, node);
}

}  // namespace

bool IsFitName(std::string_view name) {
  // The wide ideographic space is turned into a plain one before trimming, so a name of only such
  // spaces counts as empty.
  const bool isEmpty = base::Trim(base::Replace(name, "　", " ")).empty();
  return !isEmpty && base::TextLength(name) <= 16 && base::ValidUtf8(name) &&
         name.find_first_of("[]|<>\\\n") == name.npos;
}

void Character::NewCode() {
  // The remainder is at most 1,999,999,999, so the code lies between 1 and 2,000,000,000: it fits
  // an int and is never 0, which stands for no code.
  code = static_cast<int>(base::RAND::SecureSeed() % 2'000'000'000) + 1;
  codeUsed = false;
  KeepCode();
}

void Character::KeepCode() { codeUntil = base::DateTime::Now().Unix() + 300; }

bool Character::Opens(int given, bool used) const {
  return IsCode(given, used) && base::DateTime::Now().Unix() < codeUntil;
}

Characters::Characters(fs::path file) : m_file(std::move(file)) {
  if (m_file.empty() || !fs::exists(m_file)) return;
  try {
    Load();
  } catch (const std::exception& e) {
    // Load can throw halfway through, so the part already read is dropped; m_last stays as far as
    // it got.
    m_all.clear();
    ofTheWorld = {};
    PutAside(e.what());
  }
}

void Characters::Load() {
  pugi::xml_document saved;
  if (const auto loaded = saved.load_file(m_file.c_str()); !loaded) throw std::runtime_error(loaded.description());
  const auto all = saved.child("Characters");
  if (!all) throw std::runtime_error("it holds something else");
  m_last = all.attribute("last").as_int(m_last);
  for (auto node : all.children("Character")) {
    m_all.push_back(std::make_shared<Character>(ReadCharacter(node)));
    // Guards against a `last` that is missing or too low: with last 10003 and a character 10007,
    // Add continues at 10008 and doesn't give a uid twice.
    m_last = std::max(m_last, m_all.back()->uid);
  }
  for (auto one : all.child("Kept").children()) ofTheWorld.Read(ReadPage(one));
}

// Renames the unreadable file, or the next save would overwrite it. Files renamed earlier stay as well.
void Characters::PutAside(const std::string& why) {
  std::string aside = m_file.string() + ".damaged";
  for (int number = 2; fs::exists(aside); ++number) aside = m_file.string() + ".damaged" + std::to_string(number);
  std::error_code failed;
  fs::rename(m_file, aside, failed);
  base::LogError("the characters in " + m_file.string() + " can't be read (" + why + "); " +
                 (failed ? "the file is left alone, and nothing is saved" : "the file is kept as " + aside));
  // Save writes nothing without a path, so the file that couldn't be moved is not overwritten.
  if (failed) m_file.clear();
}

bool Characters::Save() {
  constexpr unsigned OwnerOnly = 0600;
  if (m_file.empty()) return true;
  pugi::xml_document file;
  auto all = file.append_child("Characters");
  all.append_attribute("last") = m_last;
  for (const auto& character : m_all) WriteCharacter(*character, all.append_child("Character"));
  WritePage({.name = "Kept", .pages = ofTheWorld.Write()}, all);
  std::ostringstream text;
  file.save(text, " ");
  // m_saved is empty until this run has written once, so the first Save writes even if nothing has
  // changed since loading.
  if (text.view() == m_saved) return true;
  if (!base::ReplaceFile(m_file, text.view(), OwnerOnly)) {
    base::LogOnce(base::LogLevel::Error, "the characters can't be written to " + m_file.string());
    return false;
  }
  // Set only after a successful write, so after a failure the next Save still compares with the
  // last good text and tries again.
  m_saved = text.str();
  return true;
}

std::vector<std::shared_ptr<Character>> Characters::Of(const std::string& account, int server) const {
  std::vector<std::shared_ptr<Character>> found;
  for (const auto& c : m_all)
    if (c->account == account && c->server == server) found.push_back(c);
  return found;
}

std::vector<int> Characters::ServersOf(const std::string& account) const {
  std::vector<int> servers;
  for (const auto& c : m_all)
    if (c->account == account && std::find(servers.begin(), servers.end(), c->server) == servers.end())
      servers.push_back(c->server);
  return servers;
}

std::shared_ptr<Character> Characters::Find(int uid) const {
  auto it = std::find_if(m_all.begin(), m_all.end(), [&](auto& c) { return c->uid == uid; });
  return it == m_all.end() ? nullptr : *it;
}

std::shared_ptr<Character> Characters::Add(Character character) {
  // Overwrites any uid passed in. m_last is saved too, so the uid of a removed character isn't
  // given again after a restart.
  character.uid = ++m_last;
  m_all.push_back(std::make_shared<Character>(std::move(character)));
  Save();
  return m_all.back();
}

void Characters::Remove(int uid) {
  std::erase_if(m_all, [&](auto& c) { return c->uid == uid; });
  Save();
}

int Characters::AccountUid(const std::string& account) const {
  // FNV-1a over the bytes of the account. The unsigned char matters: bytes above 127 could
  // otherwise be sign-extended and change the sum.
  std::uint32_t sum = 2166136261u;
  for (unsigned char c : account) sum = (sum ^ c) * 16777619u;
  // The shift leaves 30 bits, so the result runs from 1 to 1,073,741,824 and is a positive int.
  return static_cast<int>(sum >> 2) + 1;
}

}  // namespace practice
