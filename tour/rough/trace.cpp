// Where the game was when it threw, crashed or hung.
#include <sys/resource.h>
#include <sys/time.h>
#include <unistd.h>

#include <csignal>

#include "base/text.h"
#include "base/trace.h"
#include "tour/rough/rough.h"

namespace tour {
namespace {

#if __has_feature(address_sanitizer)
constexpr bool kSanitized = true;  // the sanitizer reports crashes itself
#else
constexpr bool kSanitized = false;
#endif

std::string Names(const Trace& trace) {
  constexpr std::size_t Most = 7, Longest = 80;
  const std::string program = "/proc/" + std::to_string(getpid()) + "/exe";
  const std::string command = "addr2line -Cfe " + program + trace.Addresses() + " </dev/null";  // perhaps no addresses
  std::vector<std::string> names;
  if (FILE* lines = popen(command.c_str(), "r")) {
    for (char function[4096], place[4096]; std::fscanf(lines, " %4095[^\n] %4095[^\n]", function, place) == 2;) {
      std::string name = Replace(function, "(anonymous namespace)::", "");
      name.resize(std::min({name.find('('), name.size(), Longest}));
      constexpr std::string_view telling_nothing[] = {
          "??", "__", "std::", "base::", "engine::FrameLoop", "engine::Window", "tour::Frame"};
      if (names.size() < Most &&
          std::ranges::none_of(telling_nothing, [&](auto start) { return name.starts_with(start); }))
        names.push_back(name);
    }
    pclose(lines);
  }
  return Join(names, " < ");
}

// Not all of this is safe in a signal; the alarm ends what gets stuck.
void Crash(int signal) {
  alarm(30);
  Trace trace;
  trace.Take();
  Fault((signal == SIGVTALRM ? "a frame that doesn't end" : strsignal(signal)) + (", in " + Names(trace)));
  _exit(1);
}

}  // namespace

void WatchForCrashes() {
  static char room[1 << 18];  // the fault may be that the stack is full
  const stack_t spare{.ss_sp = room, .ss_size = sizeof room};
  struct sigaction action {};
  action.sa_handler = Crash;
  action.sa_flags = SA_ONSTACK | SA_RESETHAND;
  sigaction(SIGVTALRM, &action, nullptr);
  if (kSanitized) return;
  sigaltstack(&spare, nullptr);
  for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGABRT}) sigaction(signal, &action, nullptr);
  constexpr rlimit MostMemory{rlim_t{3} << 29, rlim_t{3} << 29};
  setrlimit(RLIMIT_DATA, &MostMemory);
}

void StillAlive() {
  constexpr itimerval LongestFrame{.it_value = {.tv_sec = kSanitized ? 90 : 5}};  // of the processor's time
  setitimer(ITIMER_VIRTUAL, &LongestFrame, nullptr);
  LatestThrow().count = 0;
}

std::string WhereItWasThrown() {
  static auto& known = *new std::map<decltype(Trace::calls), std::string>;
  const Trace trace = std::exchange(LatestThrow(), {});
  if (trace.count == 0) return "";
  auto [entry, isNew] = known.try_emplace(trace.calls);
  if (isNew) entry->second = Names(trace);
  return entry->second;
}

}  // namespace tour

// The drivers keep what they have until the end. Fresh memory is slow to get, so what is freed rests only for the next
// 64 MB.
extern "C" const char* __asan_default_options() {
  return "detect_leaks=0:allow_addr2line=1:hard_rss_limit_mb=3000:quarantine_size_mb=64:malloc_context_size=12";
}
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1:allow_addr2line=1"; }
