/*
 * Answers HTTP requests that arrive on a Stream. AnswerHttp waits until head and body are
 * complete, lets Answer choose the reply, sends it and finishes the stream. Answer first asks the
 * service registered under exactly that path, then books a posted order, and at last looks for a
 * file, where the earlier folder wins. WebService objects fill one shared map, so they have to be
 * constructed before a request for their path comes.
 */
#include "practice/web_files.h"

#include "base/number.h"
#include "base/text.h"
#include "practice/clock.h"
#include "practice/recharge.h"

namespace practice {

namespace {
namespace fs = std::filesystem;

// Only plain names lead to files: nothing outside the folders can be requested.
bool IsPlain(std::string_view path) {
  return !path.empty() && path.front() != '.' && path.front() != '/' && path.find("..") == path.npos &&
         path.find("/.") == path.npos && std::all_of(path.begin(), path.end(), [](unsigned char c) {
           return std::isalnum(c) || c == '.' || c == '_' || c == '-' || c == '/';
         });
}

// The map is created at the first call, so a global WebService can register itself in whatever
// order the source files are initialized.
auto& Services() {
  static std::map<std::string, WebService::Answer, std::less<>> services;
  return services;
}
// The text between the two; empty when one of them is missing.
std::string_view Between(std::string_view text, std::string_view before, std::string_view after) {
  const auto begin = text.find(before);
  if (begin == text.npos) return {};
  text.remove_prefix(begin + before.size());
  const auto end = text.find(after);
  return end == text.npos ? std::string_view() : text.substr(0, end);
}

std::string Answer(std::string_view request, std::string_view body, World& world,
                   const std::vector<fs::path>& folders) {
  const auto respond = [](std::string_view status, std::string_view body) {
    return "HTTP/1.1 " + std::string(status) +
           "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + std::string(body);
  };
  const bool post = request.starts_with("POST /");
  // A browser names the page that posts something; the game doesn't.
  if (post && base::ToLower(request).find("\norigin:") != std::string::npos) return respond("403 Forbidden", "");
  // "GET /a/b.png?x=1 HTTP/1.1" gives the target "a/b.png?x=1" and the path "a/b.png"; the query
  // that a service gets still begins with the question mark.
  const std::string_view target = Between(request.substr(0, request.find('\r')), " /", " ");
  const std::string_view path = target.substr(0, target.find('?'));
  if (const auto service = Services().find(path); service != Services().end()) {
    const auto answer = service->second(world, {post, target.substr(path.size()), body});
    return answer ? respond("200 OK", *answer) : respond("404 Not Found", "");
  }
  if (const auto order = base::SplitInts(path, "/"); post && path.starts_with("pay/") && order.size() == 3)
    return respond("200 OK", BookOrder(world, order[1], order[2]));
  if (!request.starts_with("GET /")) return respond("405 Method Not Allowed", "");
  if (IsPlain(path))
    for (const fs::path& folder : folders) {
      std::ifstream file(folder / path, std::ios::binary);
      // On some platforms a folder can be opened like a file, hence the second test.
      if (!file || !fs::is_regular_file(folder / path)) continue;
      const std::string text((std::istreambuf_iterator<char>(file)), {});
      return respond("200 OK", WithDates(text, world));
    }
  return respond("404 Not Found", "");
}
}  // namespace

WebService::WebService(std::string path, Answer answer) { Services()[std::move(path)] = answer; }

std::string_view WebService::Request::Field(std::string_view name) const {
  if (!post) {
    const auto at = query.find(std::string(name) + "=");
    const std::string_view rest = at == query.npos ? "" : query.substr(at + name.size() + 1);
    return rest.substr(0, rest.find('&'));
  }
  // A form begins with its boundary line, and each part ends with a line break and that boundary,
  // which therefore marks where a value stops.
  const std::string border = "\r\n" + std::string(body.substr(0, body.find('\r')));
  const auto part = body.find("; name=\"" + std::string(name) + "\"");
  return part == body.npos ? std::string_view() : Between(body.substr(part), "\r\n\r\n", border);
}

void AnswerHttp(std::shared_ptr<Stream> stream, World& world, const std::vector<fs::path>& folders) {
  // The callback holds a plain reference: a shared_ptr to the stream inside its own callback would
  // keep it alive forever.
  stream->received = [&stream = *stream, &world, folders](std::string_view bytes) -> std::size_t {
    const auto blank = bytes.find("\r\n\r\n");
    if (blank == bytes.npos) return 0;
    // The head keeps the line break of its last header, so that Between finds the end of
    // Content-Length even when that header stands last.
    const std::string_view head = bytes.substr(0, blank + 2), body = bytes.substr(blank + 4);
    if (std::ssize(body) < base::ToInt(Between(head, "\nContent-Length:", "\r"))) return 0;
    stream.Send(Answer(head, body, world, folders));
    stream.Finish();
    return bytes.size();
  };
}

}  // namespace practice
