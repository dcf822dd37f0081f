// Runs every test case in a process of its own, several at once, so that global state never leaks from one into
// another.
//   vek_tests [filter]           all cases that match: Login*:Shop.Opens. --gtest_filter= says the same
//   vek_tests --here [filter]    in this process, for a debugger
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/random.h"

// The search for leaks would follow what it takes for the variables of the graphics driver's threads, and can crash
// there.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

namespace {
struct Running {
  std::string name, log;
  double start;
};

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// What a case saves must not end up among the settings of the person who runs it.
void SaveIn(const std::string& folder) { setenv("XDG_DATA_HOME", folder.c_str(), 1); }

pid_t RunOne(const std::string& name, const std::string& log) {
  pid_t child = fork();
  if (child != 0) return child;
  int file = open(log.c_str(), O_CREAT | O_TRUNC | O_WRONLY, 0600);
  dup2(file, 1);
  dup2(file, 2);
  close(file);
  SaveIn(log + ".saved");
  alarm(600);  // a case that hangs fails, one on a busy machine does not
  GTEST_FLAG_SET(filter, name);
  int result = RUN_ALL_TESTS();
  std::fflush(nullptr);
  std::exit(result);
}

// One line that is written again and again; only on a terminal.
void ShowProgress(std::size_t done, std::size_t all) {
  static const bool watched = isatty(1);
  if (!watched) return;
  std::cout << "\r\033[K";
  if (done < all) std::cout << done << " of " << all;
  std::cout << std::flush;
}

void Print(const std::string& path) {
  std::ifstream file(path);
  std::cout << file.rdbuf() << std::flush;
}
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);  // which takes its own flags out
  const bool here = argc > 1 && std::string_view(argv[1]) == "--here";
  if (argc > 1 + here) GTEST_FLAG_SET(filter, argv[1 + here]);
  SaveIn((std::filesystem::temp_directory_path() / "vek_tests").string());
  base::RAND::Source().Seed(1);  // each case has the same luck every time
  if (here || GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
  const std::string filter = GTEST_FLAG_GET(filter);

  std::vector<std::string> waiting;
  auto& all = *testing::UnitTest::GetInstance();
  for (int s = 0; s < all.total_test_suite_count(); ++s) {
    auto& suite = *all.GetTestSuite(s);
    for (int t = 0; t < suite.total_test_count(); ++t)
      waiting.push_back(std::string(suite.name()) + "." + suite.GetTestInfo(t)->name());
  }
  auto matches = [](std::string_view name, std::string_view patterns) {
    auto one = [](auto& self, std::string_view n, std::string_view p) -> bool {
      if (p.empty()) return n.empty();
      if (p[0] == '*') return self(self, n, p.substr(1)) || (!n.empty() && self(self, n.substr(1), p));
      return !n.empty() && (p[0] == '?' || p[0] == n[0]) && self(self, n.substr(1), p.substr(1));
    };
    while (true) {
      auto end = patterns.find(':');
      if (one(one, name, patterns.substr(0, end))) return true;
      if (end == patterns.npos) return false;
      patterns.remove_prefix(end + 1);
    }
  };
  std::erase_if(waiting, [&](auto& name) { return !matches(name, filter); });
  if (waiting.empty()) std::cout << "No test is called " << filter << "\n";
  std::reverse(waiting.begin(), waiting.end());

  std::string folder = (std::filesystem::temp_directory_path() / ("vek_tests_" + std::to_string(getpid()))).string();
  std::filesystem::create_directories(folder);
  setenv("TMPDIR", folder.c_str(), 1);  // what a case leaves behind goes with it, also after a crash
  const char* jobs = std::getenv("VEK_TEST_JOBS");
  std::size_t width = jobs ? std::max(1, std::atoi(jobs)) : std::max(2u, std::thread::hardware_concurrency());
  std::map<pid_t, Running> running;
  int passed = 0, failed = 0, skipped = 0;
  const std::size_t cases = waiting.size();
  std::vector<std::pair<double, std::string>> slow;
  while (!waiting.empty() || !running.empty()) {
    while (!waiting.empty() && running.size() < width) {
      Running next{waiting.back(), folder + "/" + std::to_string(waiting.size()), Now()};
      waiting.pop_back();
      running.emplace(RunOne(next.name, next.log), next);
    }
    int status = 0;
    auto it = running.find(wait(&status));
    if (it == running.end()) continue;
    const Running& done = it->second;
    slow.emplace_back(Now() - done.start, done.name);
    std::ifstream log(done.log);
    std::string text((std::istreambuf_iterator<char>(log)), {});
    ShowProgress(slow.size(), cases);
    if (status != 0) {
      ++failed;
      ShowProgress(1, 1);
      std::cout << "FAILED " << done.name << (WIFSIGNALED(status) ? ", signal " + std::to_string(WTERMSIG(status)) : "")
                << "\n";
      Print(done.log);
    } else if (text.find("[  SKIPPED ]") != text.npos) {
      ++skipped;
    } else {
      ++passed;
    }
    running.erase(it);
  }
  std::filesystem::remove_all(folder);
  std::sort(slow.rbegin(), slow.rend());
  for (std::size_t i = 0; i < slow.size() && i < 5 && slow[i].first > 5; ++i)
    std::printf("slow: %s took %.1f s\n", slow[i].second.c_str(), slow[i].first);
  std::printf("%d passed, %d failed", passed, failed);
  if (skipped) std::printf(", %d skipped", skipped);
  std::printf("\n");
  return failed != 0 || passed + skipped == 0;
}
