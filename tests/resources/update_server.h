#pragma once
#include <string>
#include <vector>

#include "resources/version_asset_data.h"

// A resource server on this machine, in a process of its own, and the archives that it has.
class UpdateServer {
 public:
  explicit UpdateServer(std::string folder);  // where it keeps its files
  ~UpdateServer();
  UpdateServer(const UpdateServer&) = delete;
  std::string Address() const { return "127.0.0.1:" + std::to_string(m_port); }

  enum class Served { Compressed, Plain, Damaged, Cut, Dripping };
  void Put(const std::string& path, const std::string& id, const std::string& contents,
           Served served = Served::Compressed);
  void Withdraw(const std::string& path, const std::string& id);
  void HoldBack(const std::string& file, bool held = true);  // a request for it isn't answered until this ends
  void AnswerEverythingWith(const std::string& page);        // "": as usual again
  std::vector<std::string> Requests();                       // since the last call

  // What is wrong with the archives below a folder; "" when each is there and nothing else is.
  std::string Compare(const std::string& folder) const;

 private:
  [[noreturn]] void Serve(int listener);
  std::string Answer(const std::string& path) const;
  void Publish();

  std::string m_folder;
  int m_port = 0, m_process = 0;
  ResourceList m_list;
  std::map<std::string, std::string> m_contents;
};

std::string Compressed(const std::string& contents);
