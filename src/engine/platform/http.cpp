/*
 * Carries out each request on a detached thread of its own. HttpWork::Begin hands the caller an
 * HttpRequest at once, and the thread picks the way by the address: a local file, a shipped file
 * or curl. Both sides share the request: the thread fills in the bytes and finishes with End, and
 * the caller must not read the results before Done. Ping works in the same manner with a
 * PingAnswer, whose time is stored before its `done`.
 */
#include "engine/platform/http.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <openssl/crypto.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"

namespace engine {
namespace {
constexpr long kSlowest = 200;  // bytes a second; anything slower counts as stuck: nobody could play like that
constexpr std::size_t kLargest = 512u << 20;
// Downloads and checks of archives go on to the very end of the program, so OpenSSL must not clean up earlier. Only
// the first call can set this.
[[maybe_unused]] const int g_staysUsable = OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);

// Keeps the characters that an address may hold, and encodes all others.
std::string EncodeAddress(std::string_view address) {
  // A percent sign stays as it is, so parts that went through Http::Encode aren't encoded twice. A
  // blank becomes %20, and é, two bytes in UTF-8, becomes %C3%A9.
  std::string out;
  for (char c : address) {
    auto byte = static_cast<unsigned char>(c);
    if (byte > 0x20 && byte < 0x7F && c != '"' && c != '<' && c != '>' && c != '\\') {
      out += c;
    } else {
      char code[4];
      std::snprintf(code, sizeof code, "%%%02X", byte);
      out += code;
    }
  }
  return out;
}

std::string_view AfterScheme(std::string_view address) {
  const auto end = address.find("://");
  return end == address.npos ? address : address.substr(end + 3);
}
bool IsThisMachine(std::string_view host) { return host.starts_with("127.") || host.starts_with("localhost"); }
}  // namespace

struct HttpWork {
  std::shared_ptr<HttpRequest> request;
  std::optional<std::string> body;

  // m_done must come last: it is atomic, and a thread that sees it true also sees the error and
  // the bytes written before it. Nothing may write to them afterwards.
  void End(std::string error) {
    request->m_error = std::move(error);
    request->m_done = true;
  }
  void ReadFile(std::string_view path) {
    // Any number of leading slashes becomes exactly one: "tmp/a" and "///tmp/a" both give
    // "/tmp/a". For slashes alone find_first_not_of gives npos, which min turns into the length.
    std::string file(path.substr(std::min(path.find_first_not_of('/'), path.size())));
    file.insert(0, "/");
    if (!Files::Exists(file)) return End("there is no file " + file);
    request->m_bytes = Files::Read(file);
    End("");
  }
  void ReadPackage(std::string_view address) {
    constexpr std::string_view assets = "!/assets/";
    auto at = address.find(assets);
    if (at == address.npos || !Resource::Read(address.substr(at + assets.size()), request->m_bytes))
      return End("there is no such shipped file: " + std::string(address));
    End("");
  }

  // curl calls this for each piece that arrives. Returning fewer bytes than it offered makes it
  // end the transfer with an error.
  static std::size_t Take(char* data, std::size_t size, std::size_t count, void* self) {
    auto& bytes = static_cast<HttpWork*>(self)->request->m_bytes;
    if (bytes.size() + size * count > kLargest) return 0;
    bytes.append(data, size * count);
    return size * count;
  }
  // curl calls this again and again during the transfer, provided that CURLOPT_NOPROGRESS is 0. A
  // result other than 0 ends the transfer, which is how Cancel takes effect. `all` is 0 while the
  // length is unknown; the progress then stays as it was.
  static int Watch(void* self, curl_off_t all, curl_off_t done, curl_off_t, curl_off_t) {
    auto& request = *static_cast<HttpWork*>(self)->request;
    if (all > 0) request.m_progress = static_cast<float>(done) / static_cast<float>(all);
    return request.m_cancelled;
  }
  void Fetch(const std::string& address, const std::vector<FormField>* form) {
    CURL* curl = curl_easy_init();
    if (!curl) return End("no HTTP");
    curl_easy_setopt(curl, CURLOPT_URL, EncodeAddress(address).c_str());
    if (IsThisMachine(AfterScheme(address))) curl_easy_setopt(curl, CURLOPT_PROXY, "");  // a proxy is another machine
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    // Without this, an answer such as 404 would count as a success, with the error page as its
    // bytes.
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, Http::patience.load());
    // Together with the time below, this ends a transfer that stays slower than kSlowest for
    // `patience` seconds. The whole duration has no limit, so a long download may go on while it
    // moves.
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, kSlowest);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, Http::patience.load());
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, Take);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, Watch);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    curl_mime* mime = form ? curl_mime_init(curl) : nullptr;
    for (std::size_t i = 0; form && i < form->size(); ++i) {
      const FormField& field = (*form)[i];
      curl_mimepart* part = curl_mime_addpart(mime);
      curl_mime_name(part, field.name.c_str());
      curl_mime_data(part, field.value.data(), field.value.size());
      if (!field.fileName.empty()) curl_mime_filename(part, field.fileName.c_str());
    }
    if (mime) curl_easy_setopt(curl, CURLOPT_MIMEPOST, mime);
    if (body) {
      // With the size given, the body may contain zero bytes; otherwise curl would stop at the
      // first one. curl doesn't copy the body, so it must live until the transfer is over, as this
      // member does.
      curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE, static_cast<long>(body->size()));
      curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body->data());
    }
    CURLcode result = curl_easy_perform(curl);
    curl_mime_free(mime);
    curl_easy_cleanup(curl);
    End(result == CURLE_OK ? "" : curl_easy_strerror(result));
  }

  static std::shared_ptr<HttpRequest> Begin(std::string_view address, std::optional<std::vector<FormField>> form,
                                            std::optional<std::string> body = {}) {
    // curl must be set up before a thread uses it. A local static is initialised once, even when
    // several callers arrive together.
    static const bool ready = curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
    auto request = std::make_shared<HttpRequest>();
    std::thread([request, address = std::string(address), form = std::move(form), body = std::move(body)] {
      HttpWork work{request, body};
      if (address.starts_with("file://")) work.ReadFile(std::string_view(address).substr(7));
      else if (address.starts_with("jar:")) work.ReadPackage(address);
      else if (ready) work.Fetch(address, form ? &*form : nullptr);
      else work.End("no HTTP");
    }).detach();
    return request;
  }
};

std::string HttpRequest::Text() const { return m_bytes.starts_with("\xEF\xBB\xBF") ? m_bytes.substr(3) : m_bytes; }
base::Shared<Texture> HttpRequest::Picture() const { return Texture::Decode(m_bytes); }

namespace Http {
std::shared_ptr<HttpRequest> Get(std::string_view address) { return HttpWork::Begin(address, {}); }
std::shared_ptr<HttpRequest> Post(std::string_view address, std::vector<FormField> form) {
  return HttpWork::Begin(address, std::move(form));
}
std::shared_ptr<HttpRequest> PostText(std::string_view address, std::string body) {
  return HttpWork::Begin(address, {}, std::move(body));
}
std::string Encode(std::string_view text) {
  std::string out;
  for (char c : text) {
    // Unlike EncodeAddress, this also encodes characters that have a meaning in an address:
    // "a/b&c" becomes "a%2Fb%26c". The cast is needed because isalnum must not get negative
    // values.
    if (std::isalnum(static_cast<unsigned char>(c)) || std::string_view("-_.~").find(c) != std::string_view::npos) {
      out += c;
    } else {
      char code[4];
      std::snprintf(code, sizeof code, "%%%02X", static_cast<unsigned char>(c));
      out += code;
    }
  }
  return out;
}
}  // namespace Http

namespace Network {
bool Reachable(std::string_view host) {
  if (IsThisMachine(host)) return true;
  ifaddrs* list = nullptr;
  if (getifaddrs(&list) != 0) return false;
  bool found = false;
  for (ifaddrs* i = list; i; i = i->ifa_next) {
    bool usable = i->ifa_addr && (i->ifa_addr->sa_family == AF_INET || i->ifa_addr->sa_family == AF_INET6);
    // One interface that is up, has an IPv4 or IPv6 address and isn't the loopback is enough; the
    // host itself isn't contacted.
    found |= usable && (i->ifa_flags & IFF_UP) && !(i->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(list);
  return found;
}

// The time until a connection is accepted or refused. This needs no rights, and works where pings are blocked.
static int Measure(const std::string& host) {
  addrinfo hints{}, *found = nullptr;
  hints.ai_socktype = SOCK_STREAM;
  if (getaddrinfo(host.c_str(), "80", &hints, &found) != 0) return -1;
  int milliseconds = -1;
  // As the socket doesn't block, connect can return at once with EINPROGRESS, and poll limits the
  // wait to 5 seconds. The clock starts after the name lookup, so the lookup isn't counted.
  int socket = ::socket(found->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  if (socket >= 0) {
    auto start = std::chrono::steady_clock::now();
    int result = connect(socket, found->ai_addr, found->ai_addrlen) == 0 ? 0 : errno;
    if (result == EINPROGRESS) {
      pollfd wait{socket, POLLOUT, 0};
      socklen_t size = sizeof result;
      if (poll(&wait, 1, 5000) == 1) getsockopt(socket, SOL_SOCKET, SO_ERROR, &result, &size);
    }
    // A refusal is an answer too, so its time counts. After a timeout `result` is still
    // EINPROGRESS, and the function returns -1.
    if (result == 0 || result == ECONNREFUSED) {
      auto time = std::chrono::steady_clock::now() - start;
      milliseconds = static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
    }
    close(socket);
  }
  freeaddrinfo(found);
  return milliseconds;
}
std::shared_ptr<PingAnswer> Ping(std::string host) {
  auto answer = std::make_shared<PingAnswer>();
  std::thread([answer, host = std::move(host)] {
    answer->milliseconds = Measure(host);
    answer->done = true;
  }).detach();
  return answer;
}
}  // namespace Network

}  // namespace engine
