#include "practice/web_files.h"

#include "base/text.h"
#include "practice/clock.h"
#include "practice/recharge.h"

namespace practice {

namespace {
namespace fs = std::filesystem;

// Only plain names lead to files: nothing outside the folders can be asked for.
bool IsPlain(std::string_view path) {
  return !path.empty() && path.front() != '.' && path.front() != '/' && path.find("..") == path.npos &&
         path.find("/.") == path.npos && std::all_of(path.begin(), path.end(), [](unsigned char c) {
           return std::isalnum(c) || c == '.' || c == '_' || c == '-' || c == '/';
         });
}

std::string Answer(std::string_view request, World& world, const std::vector<fs::path>& folders) {
  const auto respond = [](std::string_view status, std::string_view body) {
    return "HTTP/1.1 " + std::string(status) +
           "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + std::string(body);
  };
  if (!request.starts_with("GET /")) return respond("405 Method Not Allowed", "");
  const std::string_view path = request.substr(5, request.find_first_of(" ?\r\n", 5) - 5);
  if (const auto order = base::SplitInts(path, "/"); path.starts_with("pay/") && order.size() == 3)
    return respond("200 OK", BookOrder(world, order[1], order[2]));
  if (IsPlain(path))
    for (const fs::path& folder : folders) {
      std::ifstream file(folder / path, std::ios::binary);
      if (!file || !fs::is_regular_file(folder / path)) continue;
      const std::string text((std::istreambuf_iterator<char>(file)), {});
      return respond("200 OK", WithDates(text, world));
    }
  return respond("404 Not Found", "");
}
}  // namespace

void AnswerHttp(std::shared_ptr<Stream> stream, World& world, const std::vector<fs::path>& folders) {
  stream->received = [&stream = *stream, &world, folders](std::string_view bytes) -> std::size_t {
    if (bytes.find("\r\n\r\n") == bytes.npos) return 0;
    stream.Send(Answer(bytes, world, folders));
    stream.Finish();
    return bytes.size();
  };
}

}  // namespace practice
