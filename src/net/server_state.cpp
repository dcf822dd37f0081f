/*
 * Fetches the list of game servers over TCP, or reads it from the configuration, and publishes it.
 * Ask starts a thread with Query, where Exchange gets the bytes, ParseServerStates makes a list of
 * them and SetServers puts it in place. Readers take a shared pointer to a list that never changes
 * afterwards, so a new one can't disturb them. m_running admits one query at a time.
 */
#define ASIO_STANDALONE
#include "net/server_state.h"

#include <asio/buffer.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>
#include <thread>

#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "engine/platform/storage.h"
#include "net/quick_lz.h"
#include "resources/config.h"

namespace {

// The reply's own length is at 0 and the mark for a packed payload at 4.
constexpr std::size_t kHeader = 8;
// The number of texts is in the four bytes just before, at 16.
constexpr std::size_t kTexts = 20;           // where the texts begin in the payload
constexpr std::uint32_t kLongest = 1 << 20;  // of a reply, both packed and unpacked
// For each single operation. Connecting, writing and the two reads can so take 60 s together.
constexpr auto kPatience = std::chrono::seconds(15);

// Reads four bytes, lowest first: 2C 01 00 00 gives 0x2C + (1 << 8) = 300. The step through
// uint8_t keeps bytes from 0x80 up from turning negative and filling the higher bits.
std::uint32_t Number(std::string_view bytes, std::size_t at) {
  if (bytes.size() < at + 4) throw std::runtime_error("the reply is too short");
  std::uint32_t value = 0;
  for (int i = 0; i < 4; ++i) value |= static_cast<std::uint32_t>(static_cast<std::uint8_t>(bytes[at + i])) << 8 * i;
  return value;
}

// The name is the key. A later server of the same name replaces the earlier one but keeps its
// place in the list.
void Put(ServerList& servers, ServerInfo server) {
  auto same = std::find_if(servers.begin(), servers.end(), [&](auto& s) { return s.Name == server.Name; });
  if (same == servers.end()) servers.push_back(std::move(server));
  else *same = std::move(server);
}

// The ampersand must be replaced first, or the one in "&lt;" would itself be escaped and give
// "&amp;lt;".
std::string Attribute(const std::string& text) {
  return Replace(Replace(Replace(Replace(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;"), "\"", "&quot;");
}

// The whole reply, or an exception.
std::string Exchange(const std::string& address, int port) {
  // Declared before the socket, so that it is destroyed after it; the socket uses it to the end.
  asio::io_context io;
  asio::ip::tcp::socket link(io);
  const asio::ip::tcp::endpoint server(asio::ip::make_address(address), static_cast<std::uint16_t>(port));
  const std::array<char, 5> request{};
  std::string reply(kHeader, '\0');
  asio::error_code error = asio::error::timed_out;
  auto wait = [&](auto start) {  // runs one operation to its end
    // Only the operation's handler overwrites this. If it hasn't run when the time is up, the
    // timeout remains and is thrown.
    error = asio::error::timed_out;
    start([&](const asio::error_code& e, auto...) { error = e; });
    // A context that has run out of work stays stopped, and the next operation wouldn't run
    // without this.
    io.restart();
    io.run_for(kPatience);
    if (error) throw std::runtime_error(error.message());
  };
  try {
    wait([&](auto done) { link.async_connect(server, done); });
    wait([&](auto done) { asio::async_write(link, asio::buffer(request), done); });
    wait([&](auto done) { asio::async_read(link, asio::buffer(reply), done); });
    // The length includes the header: with 300, another 292 bytes are read. Less than 8 would make
    // that subtraction wrap around, and the upper limit bounds the memory a reply can claim.
    const std::uint32_t length = Number(reply, 0);
    if (length < kHeader || length > kLongest) throw std::runtime_error("the reply has no sensible length");
    reply.resize(length);
    wait([&](auto done) { asio::async_read(link, asio::buffer(reply.data() + kHeader, length - kHeader), done); });
  } catch (...) {
    asio::error_code ignored;
    link.close(ignored);
    io.restart();
    io.run();  // pending operations end now, while their buffers still exist
    throw;
  }
  return reply;
}

}  // namespace

ServerList ParseServerStates(std::string_view reply) {
  // Owns the unpacked bytes. The payload is only a view of them, so this must live as long.
  std::string expanded;
  std::string_view payload = reply.substr(std::min(reply.size(), kHeader));
  if (static_cast<std::int32_t>(Number(reply, 4)) >= 1) payload = expanded = QuickLZDecompress(payload, kLongest);

  ServerList servers;
  int position = 0;
  // Signed, so a negative count gives an empty list. Too large a count does no harm either, as the
  // loop also ends with the payload.
  const auto count = static_cast<std::int32_t>(Number(payload, kTexts - 4));
  std::size_t at = kTexts;
  for (std::int32_t i = 0; i < count && at < payload.size(); ++i) {
    // If the last text has no closing zero, substr takes all that is left, and the next position
    // lies behind the end.
    const std::string text(payload.substr(at, payload.find('\0', at) - at));
    at += text.size() + 1;
    if (text.empty()) continue;
    const auto parts = Split(text, "/");
    // Counted before the text is checked. An empty text takes no number, but a faulty one does:
    // good, empty, faulty, good gives the last server No 2.
    const int no = position++;
    int port, style, running, load;
    if (parts.size() < 7 || !TryParse(parts[3], port) || !TryParse(parts[4], style) || !TryParse(parts[5], running) ||
        !TryParse(parts[6], load)) {
      LogWarning("the state server describes no server: " + text);
      continue;
    }
    // The load counts only for a running server: running 1 with load 2 gives State 2, while
    // running 0 gives Stopped, whatever the load. The one style number fills both Recommend and
    // NewService.
    Put(servers, {.ID = parts[0],
                  .Name = parts[1],
                  .IP = parts[2],
                  .No = no,
                  .Port = port,
                  .State = running == 1 ? load : ServerInfo::Stopped,
                  .Recommend = style,
                  .NewService = style});
  }
  return servers;
}

ServerStateManager& ServerStateManager::GetInstance() {
  static ServerStateManager manager;
  return manager;
}

// The configured value must have at least three parts. If it is missing or too short, this is
// logged and no query starts, so onServerListOK isn't called.
void ServerStateManager::RequestServerState() {
  const auto configured =
      Config::GetUpdaterConfig(Config::mbVerifyVersion ? "VerifyStateServerPath" : "StateServerPath", "Value");
  if (configured.empty()) return LogError("RequestServerState --> ipinfo not in config!");
  const auto parts = Split(configured, ":");  // address, port and an issuer's number that isn't sent
  if (parts.size() < 3) return LogError("RequestServerState -->ipinfo config Error");
  Ask(parts[0], StrictInt(parts[1]));
}

void ServerStateManager::Ask(const std::string& address, int port) {
  // The result isn't needed: a bad address throws here, on the caller's thread and before
  // m_running is set.
  asio::ip::make_address(address);
  // Tests and sets in one step, so two threads can't both start a query.
  if (m_running.exchange(true)) return;
  dataIsReady = false;
  // The thread is detached and uses this object, which must therefore outlive the query.
  std::thread([this, address, port] { Query(address, port); }).detach();
}

// A failure is logged and leaves the former list in place. An exception that left the thread would
// end the program, so onServerListOK, which is called outside the try, mustn't throw.
void ServerStateManager::Query(const std::string& address, int port) {
  bool ok = false;
  try {
    SetServers(ParseServerStates(Exchange(address, port)));
    // Set after the list is in place, so whoever sees true finds the new servers.
    ok = dataIsReady = true;
  } catch (const std::exception& e) { LogError("Can't get server list data from " + address + ": " + e.what()); }
  // Cleared before the callback, so that the callback can itself ask again.
  m_running = false;
  if (onServerListOK) onServerListOK(ok);
}

// The list is built before the lock is taken, which then covers only the change of the pointer.
void ServerStateManager::SetServers(ServerList servers) {
  auto list = std::make_shared<const ServerList>(std::move(servers));
  std::lock_guard lock(m_lock);
  m_servers = std::move(list);
}

std::shared_ptr<const ServerList> ServerStateManager::Servers() const {
  std::lock_guard lock(m_lock);
  return m_servers;
}

// Compares the addresses as text. If several servers share one, the first in the list is returned,
// as a copy.
ServerInfo ServerStateManager::GetServerByIP(std::string_view address) const {
  const auto servers = Servers();  // held, for another thread may replace the list
  for (auto& server : *servers)
    if (server.IP == address) return server;
  return {};
}

bool ServerStateManager::ReadLocalServerList() {
  if (Config::mDictServerList.empty()) {
    LogInfo("Servers.xml not configure or can't get Servers.xml");
    SetServers({});
    return false;
  }
  ServerList servers;
  // A row without one of the needed keys makes at() throw. As the list is published only after the
  // loop, the former one then stays.
  for (auto& row : Config::mDictServerList) {
    if (Config::mbVerifyVersion) {  // such a version sees only the servers that are made for it
      auto use = row.find("Useage");
      if (use == row.end() || use->second != Config::GetVersionUseage()) continue;
    }
    auto number = [&](const char* key) { return StrictInt(row.at(key)); };
    Put(servers, {.ID = row.at("ID"),
                  .Name = row.at("Name"),
                  .IP = row.at("IP"),
                  .No = number("No"),
                  .Port = number("Port"),
                  .State = number("State"),
                  .Recommend = number("Recommended"),
                  .NewService = number("New")});
  }
  SetServers(std::move(servers));
  // Also true when the filter above has left no server at all.
  return dataIsReady = true;
}

void ServerStateManager::SaveLocalServerList() const {
  std::string text = "<Servers>\n";
  // The list is held by its pointer and not by the lock, so a query can publish a new one during
  // the writing.
  const auto servers = Servers();
  for (auto& s : *servers)
    text += "\t\t<Server ID=\"" + Attribute(s.ID) + "\" No=\"" + std::to_string(s.No) + "\" Name=\"" +
            Attribute(s.Name) + "\" IP=\"" + Attribute(s.IP) + "\" Port=\"" + std::to_string(s.Port) + "\" State=\"" +
            std::to_string(s.State) + "\" Recommended=\"" + std::to_string(s.Recommend) + "\" New=\"" +
            std::to_string(s.NewService) + "\" />\n";
  text += "</Servers>\n";
  const std::string path = Folders::Data() + "/ServerList.xml";
  if (!Files::WriteSafely(path, text)) throw std::runtime_error("can't write " + path);
}
