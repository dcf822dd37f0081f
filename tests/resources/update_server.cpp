/*
 * Runs a small HTTP server in a forked process and lets the test steer it. The folder is the
 * channel between the two: the test writes archives, lists and marker files, and the server looks
 * at them anew for each request and logs the path. Markers ending in .cut, .drip and .held spoil
 * or delay the answer for one file. The list and the plain contents are kept up to date in the
 * test's process alone, and Publish must follow each change of the list so that Res.xml agrees
 * with it.
 */
#include "update_server.h"

#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/text.h"
#include "engine/platform/storage.h"
#include "net/loopback.h"
#include "resources/asset_file_utils.h"
#include "resources/config.h"
#include "resources/lz4_util.h"

std::string Compressed(const std::string& contents) {
  std::stringstream plain(contents), packed;
  LZ4Util::Compress(plain, packed);
  return packed.str();
}

UpdateServer::UpdateServer(std::string folder) : m_folder(std::move(folder)) {
  Files::Write(m_folder + "/Version.xml", "<Versions><Version RemoteVer=\"\" /></Versions>");
  Files::Write(m_folder + "/Servers.xml", "<Servers><Server ID=\"7\" IsOpen=\"1\" /></Servers>");
  Publish();
  // The socket is opened before the fork, so that the test learns the port and the child inherits
  // the listener. The test then closes its own copy, or the port would stay open after the server
  // is killed.
  int listener = socket(AF_INET, SOCK_STREAM, 0);
  m_port = ListenOnLoopback(listener);
  m_process = fork();
  if (m_process == 0) Serve(listener);
  close(listener);
}
UpdateServer::~UpdateServer() {
  kill(m_process, SIGKILL);
  waitpid(m_process, nullptr, 0);
}

// Sends a byte every 20 milliseconds, so 1000 bytes take 20 seconds. It stops as soon as send
// fails because the client hung up.
static void Drip(int client, std::string_view answer) {  // until the client has enough of it
  for (const char& byte : answer)
    if (send(client, &byte, 1, 0) < 1 || usleep(20'000) != 0) return;
}

void UpdateServer::Serve(int listener) {
  // Ends the server together with the test's process, even if that dies without running the
  // destructor.
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  // Without this, writing to a client that has hung up would kill the server.
  signal(SIGPIPE, SIG_IGN);
  while (true) {
    int client = accept(listener, nullptr, nullptr);
    std::string request;
    char buffer[4096];
    for (ssize_t got = 1; got > 0 && request.find("\r\n\r\n") == request.npos;) {
      got = recv(client, buffer, sizeof buffer, 0);
      if (got > 0) request.append(buffer, static_cast<std::size_t>(got));
    }
    // "GET /Res.xml?v=1 HTTP/1.1" is cut at the question mark, then behind the first slash, which
    // leaves "Res.xml". Without a query the first cut falls at the line's end, and the last step
    // removes " HTTP/1.1".
    std::string path = request.substr(0, request.find_first_of("?\r"));
    path = Replace(path.substr(path.find('/') + 1), "%20", " ");
    path = path.substr(0, path.find(" HTTP"));
    // Opened and closed for each request, so the line is in the file before the answer goes out. A
    // request that is held back is logged too.
    std::ofstream(m_folder + "/requests.log", std::ios::app) << path << "\n";
    const std::string held = m_folder + "/" + path + ".held";
    const bool wasHeld = Files::Exists(held);
    if (wasHeld) {  // the others are served meanwhile
      if (fork() > 0) {
        close(client);
        continue;
      }
      // A forked child doesn't inherit this setting, so it has to be made again.
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      while (Files::Exists(held)) usleep(1000);
    }
    std::string answer = Answer(path);
    if (Files::Exists(m_folder + "/" + path + ".drip")) Drip(client, answer);
    else send(client, answer.data(), answer.size(), 0);
    close(client);
    // This process was forked for a single request and must not go back to accepting others.
    if (wasHeld) _exit(0);
  }
}
std::string UpdateServer::Answer(const std::string& path) const {
  std::string file = m_folder + "/" + path;
  // The page takes the place of any file, even of one that doesn't exist.
  if (std::string page = m_folder + "/everything.html"; Files::Exists(page)) file = page;
  bool cut = Files::Exists(file + ".cut");
  if (!Files::Exists(file)) return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
  std::string body = Files::Read(file);
  std::string head = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n";
  // A cut answer still announces the full length: of 100 bytes it sends 50, and the client sees
  // the connection end too early.
  return head + body.substr(0, cut ? body.size() / 2 : body.size());
}

void UpdateServer::Publish() {
  std::string list = Config::ResourceListText(m_list);
  // Swaps everything before the first '>' for an opening tag with a fixed version; the rest of the
  // list stays.
  list.replace(0, list.find('>'), "<Resources Version=\"7\"");
  Files::Write(m_folder + "/Res.xml", list);
}
void UpdateServer::Put(const std::string& path, const std::string& id, const std::string& contents, Served served) {
  auto archive = Make<VersionAssetData>();
  archive->ID = id;
  archive->Path = path;
  std::string file = archive->StaysAsServed() ? contents : Compressed(contents);
  // Size and checksums are taken before any flaw is added, so the list describes the right file,
  // and a plain or damaged one doesn't match it.
  archive->Size = static_cast<int>(file.size());
  archive->Md5 = AssetFileUtils::GetMd5(file);
  archive->DeCompressMd5 = AssetFileUtils::GetMd5(contents);
  if (served == Served::Plain) file = contents;
  // Flips one bit in the middle. The size stays right, so only the contents can give the damage
  // away.
  if (served == Served::Damaged) file[file.size() / 2] ^= 1;
  std::string name = Config::GetAssetName(id, path);
  m_list.Set(name, archive);
  m_contents[name] = contents;
  // An archive "a" in "Resource/UI" is served from Resource_7/UI/a.orvel.
  std::string place = m_folder + "/" + Replace(path, "Resource", "Resource_7") + "/" + id + ".orvel";
  Files::Write(place, file);
  // Markers from an earlier Put of the same archive would otherwise spoil the new one.
  for (const char* flaw : {".cut", ".drip"}) Files::Delete(place + flaw);
  if (served == Served::Cut) Files::Write(place + ".cut", "");
  if (served == Served::Dripping) Files::Write(place + ".drip", "");
  Publish();
}
// Takes the archive off the list and out of what Compare expects; the file itself stays in the
// folder.
void UpdateServer::Withdraw(const std::string& path, const std::string& id) {
  m_list.Remove(Config::GetAssetName(id, path));
  m_contents.erase(Config::GetAssetName(id, path));
  Publish();
}
void UpdateServer::HoldBack(const std::string& file, bool held) {
  if (held) Files::Write(m_folder + "/" + file + ".held", "");
  else Files::Delete(m_folder + "/" + file + ".held");
}
void UpdateServer::AnswerEverythingWith(const std::string& page) {
  if (page.empty()) Files::Delete(m_folder + "/everything.html");
  else Files::Write(m_folder + "/everything.html", page);
}
std::vector<std::string> UpdateServer::Requests() {
  auto lines = Split(Files::Read(m_folder + "/requests.log"), "\n");
  Files::Delete(m_folder + "/requests.log");
  std::erase(lines, "");
  return lines;
}

std::string UpdateServer::Compare(const std::string& folder) const {
  std::string wrong;
  for (auto& [name, contents] : m_contents) {
    std::string file = folder + "/" + name + ".orvel";
    if (!Files::Exists(file)) wrong += name + " is missing; ";
    else if (Files::Read(file) != contents) wrong += name + " is wrong; ";
  }
  // With an error code, a missing Resource folder gives an empty walk instead of an exception.
  std::error_code none;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder + "/Resource", none)) {
    // Cuts off the folder and its slash, then the extension, so that Resource/UI/a.orvel is looked
    // up as "Resource/UI/a". A file with another ending keeps its whole name and is reported as
    // left over.
    std::string name = entry.path().string().substr(folder.size() + 1);
    if (entry.is_regular_file() && !m_contents.contains(name.substr(0, name.rfind(".orvel"))))
      wrong += name + " is left over; ";
  }
  return wrong;
}
