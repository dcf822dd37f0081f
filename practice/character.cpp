#include "practice/character.h"

#include <pugixml.hpp>

#include "base/date_time.h"
#include "base/log.h"

namespace practice {

namespace fs = std::filesystem;

namespace {
// One list of the plain fields serves reading and writing.
template <class C, class Field>
void EachField(C& c, Field&& field) {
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
  field("mount", c.mount);
  field("guide", c.guide);
  field("quest", c.quest);
  field("questCount", c.questCount);
  field("code", c.code);
  field("codeUsed", c.codeUsed);
  field("codeUntil", c.codeUntil);
}

struct Reader {
  pugi::xml_node node;
  void operator()(const char* name, int& v) const { v = node.attribute(name).as_int(v); }
  void operator()(const char* name, bool& v) const { v = node.attribute(name).as_bool(v); }
  void operator()(const char* name, float& v) const { v = node.attribute(name).as_float(v); }
  void operator()(const char* name, double& v) const { v = node.attribute(name).as_double(v); }
  void operator()(const char* name, std::string& v) const { v = node.attribute(name).as_string(); }
};

std::map<int, int> ReadPairs(pugi::xml_node node, const char* name) {
  std::map<int, int> pairs;
  for (auto one : node.children(name)) pairs[one.attribute("id").as_int()] = one.attribute("value").as_int();
  return pairs;
}

void WritePairs(pugi::xml_node node, const char* name, const std::map<int, int>& pairs) {
  for (auto [id, value] : pairs) {
    auto one = node.append_child(name);
    one.append_attribute("id") = id;
    one.append_attribute("value") = value;
  }
}
}  // namespace

void Character::NewCode() {
  code = static_cast<int>(base::RAND::SecureSeed() % 2'000'000'000) + 1;
  codeUsed = false;
  KeepCode();
}

void Character::KeepCode() { codeUntil = base::DateTime::Now().Unix() + 300; }

bool Character::Opens(int given, bool used) const {
  return code != 0 && given == code && used == codeUsed && base::DateTime::Now().Unix() < codeUntil;
}

Characters::Characters(fs::path file) : m_file(std::move(file)) {
  pugi::xml_document saved;
  if (m_file.empty() || !fs::exists(m_file)) return;
  if (!saved.load_file(m_file.c_str())) {  // kept aside: the next save would replace it by what is known now
    std::error_code failed;
    fs::rename(m_file, m_file.string() + ".damaged", failed);
    base::LogError("the characters in " + m_file.string() + " can't be read; the file is kept as .damaged");
    if (failed) m_file.clear();
  }
  m_last = saved.child("Characters").attribute("last").as_int(m_last);
  for (auto node : saved.child("Characters").children("Character")) {
    auto character = std::make_shared<Character>();
    EachField(*character, Reader{node});
    character->currencies = ReadPairs(node, "Currency");
    character->stages = ReadPairs(node, "Stage");
    character->skills = ReadPairs(node, "Skill");
    character->skillBar = ReadPairs(node, "SkillPlace");
    m_last = std::max(m_last, character->uid);
    m_all.push_back(std::move(character));
  }
}

// First beside the old file and then in its place, so that there is always a whole one.
void Characters::Save() const {
  if (m_file.empty()) return;
  pugi::xml_document file;
  auto all = file.append_child("Characters");
  all.append_attribute("last") = m_last;
  for (const auto& character : m_all) {
    auto node = all.append_child("Character");
    EachField(*character, [&](const char* name, const auto& value) {
      if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string>)
        node.append_attribute(name) = value.c_str();
      else node.append_attribute(name) = value;
    });
    WritePairs(node, "Currency", character->currencies);
    WritePairs(node, "Stage", character->stages);
    WritePairs(node, "Skill", character->skills);
    WritePairs(node, "SkillPlace", character->skillBar);
  }
  std::error_code failed;
  if (m_file.has_parent_path()) fs::create_directories(m_file.parent_path(), failed);
  const fs::path next = m_file.string() + ".new";
  std::ofstream(next).flush();
  fs::permissions(next, fs::perms::owner_read | fs::perms::owner_write, failed);
  if (file.save_file(next.c_str())) fs::rename(next, m_file, failed);
  if (failed || !fs::exists(m_file)) base::LogError("the characters can't be written to " + m_file.string());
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

bool Characters::NameTaken(const std::string& name) const {
  return std::any_of(m_all.begin(), m_all.end(), [&](auto& c) { return c->name == name; });
}

std::shared_ptr<Character> Characters::Add(Character character) {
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
  std::uint32_t sum = 2166136261u;
  for (unsigned char c : account) sum = (sum ^ c) * 16777619u;
  return static_cast<int>(sum >> 2) + 1;
}

}  // namespace practice
