#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "net/messages/records.h"
#include "practice/ground.h"
#include "practice/kept.h"

namespace practice {

// What is kept of every character between two visits.
struct Character {
  int uid = 0;
  std::string account;
  int server = 0;  // the game server that it lives on
  std::string name, job;
  int hair = 0, hairColor = 0, eyes = 0;
  int zone = 1;
  Point at;
  int angle = 0;
  std::map<int, int> currencies;  // by their ids; the ledger changes them, and the items
  base::List<PKS_ZC_ITEM> items;  // worn and carried
  base::DateTime born;            // on the server's clock
  base::DateTime day;             // the start of the latest day for which BeginDay has run
  bool begun = false;             // it has what a character begins with

  // Many features show these values of a character. One feature sets each; 0: none.
  int camp = 0, family = 0, vip = 0;
  std::string familyName;

  int lastUid = 0;
  std::uint64_t NewUid() { return std::uint64_t(uid) << 24 | std::uint64_t(++lastUid); }  // for an item, a pet, a mail

  Keepings kept;  // what the features keep, see kept.h
  Keepings& AllKept() { return kept; }

  // The one-time code lets the character into the world once, and back in after a lost connection.
  int code = 0;  // 0: none
  bool codeUsed = false;
  double codeUntil = 0;  // Unix time
  void NewCode();
  void KeepCode();  // extends it by a few minutes
  bool IsCode(int given, bool used) const { return code != 0 && given == code && used == codeUsed; }
  bool Opens(int given, bool used) const;  // the same, but false for an expired code
};

bool IsFitName(std::string_view name);  // for a character or a family

// All characters of all accounts, in one file that only its owner may read.
class Characters {
 public:
  explicit Characters(std::filesystem::path file);  // no path: nothing is saved
  ~Characters() { Save(); }

  std::vector<std::shared_ptr<Character>> Of(const std::string& account, int server) const;
  std::vector<int> ServersOf(const std::string& account) const;  // the latest first
  std::shared_ptr<Character> Find(int uid) const;
  std::shared_ptr<Character> Add(Character character);  // gives it its uid
  void Remove(int uid);
  int AccountUid(const std::string& account) const;  // never 0, always the same
  const std::vector<std::shared_ptr<Character>>& All() const { return m_all; }
  bool Save();  // when anything has changed; false: the file can't be written

  Keepings ofTheWorld;

 private:
  void Load();
  void PutAside(const std::string& why);

  std::filesystem::path m_file;
  std::string m_saved;  // what the file holds
  std::vector<std::shared_ptr<Character>> m_all;
  int m_last = 10000;
};

}  // namespace practice
