#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/ref.h"
#include "engine/core/routine.h"

namespace engine {
class Texture;

// Fetches one answer from the network or a file in the background. Check it every frame, or `co_await` it. It always
// ends: it gives up after Http::patience without progress.
class HttpRequest final : public Operation {
 public:
  bool Done() const override { return m_done; }
  float Progress() const { return m_done ? 1 : m_progress.load(); }  // 0…1
  // The next four are valid only when it is done.
  const std::string& Error() const { return m_error; }  // "" = success
  const std::string& Bytes() const { return m_bytes; }
  std::string Text() const;               // without a byte-order mark
  base::Shared<Texture> Picture() const;  // null when it is no picture
  void Cancel() { m_cancelled = true; }   // ends it soon, with an error

 private:
  friend struct HttpWork;
  std::string m_error, m_bytes;
  std::atomic<float> m_progress = 0;
  std::atomic<bool> m_done = false, m_cancelled = false;
};

struct FormField {
  std::string name, value;
  std::string fileName;  // if set, the value is the contents of a file
};

namespace Http {
inline std::atomic<long> patience = 15;  // seconds
// http(s)://…, file://… with any number of slashes, jar:file://<package>!/assets/<path> for shipped files. Blanks and
// letters beyond ASCII are percent-encoded as UTF-8.
std::shared_ptr<HttpRequest> Get(std::string_view address);
std::shared_ptr<HttpRequest> Post(std::string_view address, std::vector<FormField> form);
std::shared_ptr<HttpRequest> PostText(std::string_view address, std::string body);  // the body alone, no form
std::string Encode(std::string_view text);                                          // one part of an address
}  // namespace Http

namespace Network {
bool Reachable(std::string_view host);  // whether there is any network; always true for this machine itself

class PingAnswer final : public Operation {
 public:
  bool Done() const override { return done; }
  std::atomic<bool> done = false;
  std::atomic<int> milliseconds = -1;  // negative = failed
};
std::shared_ptr<PingAnswer> Ping(std::string host);
}  // namespace Network

}  // namespace engine
