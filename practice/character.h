#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "practice/ground.h"

namespace practice {

// What is kept of a character between two visits.
struct Character {
  int uid = 0;
  std::string account;
  int server = 0;  // the game server that it lives on
  std::string name, job;
  int hair = 0, hairColor = 0, eyes = 0;
  int zone = 1;
  Point at;
  int angle = 0;
  std::map<int, int> currencies;  // by their ids: 1 is experience, 3 gold, 4 diamonds
  std::map<int, int> stages;      // finished dungeons → stars
  std::map<int, int> skills;      // by their ids: their levels, where they are above 1
  std::map<int, int> skillBar;    // place → skill, once the player has arranged it
  int mount = 0;                  // that it sits on; 0: none
  int guide = 0;                  // how far the introduction has come
  int quest = 0, questCount = 0;  // of the main story, and how much of it is done

  // The one-time code lets it into the world once, and then back in after a lost connection.
  int code = 0;  // 0: none
  bool codeUsed = false;
  double codeUntil = 0;  // Unix time
  void NewCode();
  void KeepCode();  // a few minutes longer
  bool Opens(int code, bool used) const;
};

// All characters of all accounts, in one file that only its owner may read.
class Characters {
 public:
  explicit Characters(std::filesystem::path file);  // no path: they are forgotten at the end
  ~Characters() { Save(); }

  std::vector<std::shared_ptr<Character>> Of(const std::string& account, int server) const;
  std::vector<int> ServersOf(const std::string& account) const;  // the latest first
  std::shared_ptr<Character> Find(int uid) const;
  bool NameTaken(const std::string& name) const;
  std::shared_ptr<Character> Add(Character character);  // gives it its uid
  void Remove(int uid);
  int AccountUid(const std::string& account) const;  // never 0, always the same
  void Save() const;

 private:
  std::filesystem::path m_file;
  std::vector<std::shared_ptr<Character>> m_all;
  int m_last = 10000;
};

}  // namespace practice
