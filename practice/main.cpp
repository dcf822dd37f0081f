// The practice server: everything that the game talks to, on this machine alone.
#include <csignal>

#include "base/log.h"
#include "base/number.h"
#include "practice/clock.h"
#include "practice/server.h"

namespace {
constexpr const char* Usage =
    "vek_practice [--accounts PORT] [--zones PORT] [--web PORT] [--characters FILE] [--wanderers COUNT]\n"
    "             [--at \"sat 19:58\"] [--until-empty]\n"
    "A port of 0 is any free one; the ports are printed. --until-empty closes it after its last guest.\n";

// A signal handler may do very little, so it just sets this flag, of a type that it may write; the
// condition given to Run reads it.
volatile std::sig_atomic_t stopped = 0;

// A variable that is set but empty counts as missing. With just HOME=/home/me the result is
// /home/me/.local/share/vek/practice_characters.xml.
std::filesystem::path DefaultFile() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const char* home = std::getenv("HOME");
  std::filesystem::path folder = data && *data ? std::filesystem::path(data)
                                               : std::filesystem::path(home && *home ? home : "/tmp") / ".local/share";
  return folder / "vek" / "practice_characters.xml";
}
}  // namespace

int main(int count, char** arguments) {
  practice::Ports ports;
  std::filesystem::path characters = DefaultFile();
  // Below 0 means not given, and the world keeps its own number; 0 is a real choice.
  int wanderers = -1;
  std::string at;
  bool untilEmpty = false, wasVisited = false;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    if (name == "--until-empty") {
      untilEmpty = true;
      continue;
    }
    // Steps over the value as well. A missing value and an empty one both end in the usage text.
    const std::string_view value = ++i < count ? arguments[i] : "";
    if (value.empty()) return std::fputs(Usage, stdout), 2;
    if (name == "--accounts") ports.accounts = base::ToInt(value);
    else if (name == "--zones") ports.zones = base::ToInt(value);
    else if (name == "--web") ports.web = base::ToInt(value);
    else if (name == "--at") at = value;
    else if (name == "--characters") characters = value;
    else if (name == "--wanderers") wanderers = base::ToInt(value);
    else return std::fputs(Usage, stdout), 2;
  }
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { stopped = 1; });  // it saves first
  try {
    practice::Server server(ports, characters, at.empty() ? base::DateTime() : practice::ParseMoment(at));
    if (wanderers >= 0) server.GetWorld().wanderers = wanderers;
    const auto& open = server.Open();
    std::printf("The practice server is open: accounts %d, zones %d, web %d\n", open.accounts, open.zones, open.web);
    // Output to a pipe is buffered, and a program that waits there for the ports would otherwise
    // not see them while the server runs.
    std::fflush(stdout);
    server.Run([&] {
      const bool isEmpty = server.IsEmpty();
      wasVisited |= !isEmpty;
      // Run goes on while this is true. wasVisited keeps a server with --until-empty open before
      // its first guest: empty, it stays; visited, it stays; empty again, it closes.
      return !stopped && !(untilEmpty && wasVisited && isEmpty);
    });
  } catch (const std::exception& e) {
    base::LogError(std::string("the practice server can't start: ") + e.what());
    return 1;
  }
}
