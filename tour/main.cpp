// The game playing itself, without a window: each chapter in processes of its own, several at once.
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tour/report.h"
#include "tour/stage.h"

namespace tour {
namespace {
namespace fs = std::filesystem;

constexpr const char* kUsage =
    "vek_tour [CHAPTER …] [--size 1024x768] [--no-pictures] [--only WORD] [--fine] [--seed N] [--jobs N] [--to "
    "FOLDER]\n";

fs::path BuildFolder() { return fs::canonical("/proc/self/exe").parent_path().parent_path(); }

// A chapter's process, which ends at its next restart.
struct Run {
  const Chapter* chapter;
  double seconds = 0;  // of the processor, in all its processes
};

// Nothing of the game has been started in this process, so a copy of it is as good as a new one.
pid_t Start(const Chapter& chapter, int from, const Options& options) {
  std::fflush(stdout);
  const pid_t child = fork();
  if (child < 0) throw std::runtime_error("no process for " + chapter.name);
  if (child > 0) return child;
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  constexpr rlimit MostWork{600, 610};  // seconds: a chapter that hangs fails
  setrlimit(RLIMIT_CPU, &MostWork);
  alarm(1800);
  const int next = Walk(chapter, from, options);
  Report(options.folder / chapter.name).Add("next", std::to_string(next));
  std::exit(0);
}

// Gives the number of its mistakes.
std::size_t Tell(const Run& run, const Options& options) {
  const fs::path folder = options.folder / run.chapter->name;
  const Report report(folder);
  fs::remove_all(folder / "device");
  double played = 0;
  for (const std::string& seconds : report.All("played")) played += std::stod(seconds);
  const auto mistakes = report.All("mistake");
  std::printf("%-12s %s  (%.0f s of play in %.1f s)\n", run.chapter->name.c_str(), mistakes.empty() ? "ok" : "FAILED",
              played, run.seconds);
  for (const std::string& line : mistakes) std::printf("  MISTAKE %s\n", line.c_str());
  return mistakes.size();
}

std::size_t PlayAll(std::deque<const Chapter*> waiting, const Options& options) {
  std::map<pid_t, Run> running;
  std::size_t mistakes = 0;
  while (!waiting.empty() || !running.empty()) {
    for (; !waiting.empty() && std::ssize(running) < options.jobs; waiting.pop_front()) {
      const Chapter& chapter = *waiting.front();
      fs::remove_all(options.folder / chapter.name);
      fs::create_directories(options.folder / chapter.name);
      running[Start(chapter, 0, options)] = {&chapter};
    }
    int status = 0;
    rusage used{};
    const pid_t ended = wait4(-1, &status, 0, &used);
    if (!running.contains(ended)) continue;
    Run run = running.extract(ended).mapped();
    for (const timeval& time : {used.ru_utime, used.ru_stime}) run.seconds += time.tv_sec + time.tv_usec / 1e6;
    const Report report(options.folder / run.chapter->name);
    if (status != 0) {
      const std::string how = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "an error";
      report.Add("mistake", report.Last("step") + ": the game ended with: " + how);
    } else if (const int next = std::atoi(report.Last("next").c_str())) {
      running[Start(*run.chapter, next, options)] = run;
      continue;
    }
    mistakes += Tell(run, options);
  }
  return mistakes;
}

std::vector<std::string> Gather(const std::deque<const Chapter*>& chapters, const Options& options, const char* kind) {
  std::vector<std::string> all;
  for (const Chapter* chapter : chapters)
    std::ranges::copy(Report(options.folder / chapter->name).All(kind), std::back_inserter(all));
  return all;
}

std::size_t TellUnshownScreens(const std::vector<std::string>& shown) {
  std::set<std::string> unshown;
  for (const auto& file : fs::recursive_directory_iterator(BuildFolder().parent_path() / "content/UI/Panel"))
    if (file.path().extension() == ".xml" && file.path().stem().string().starts_with("Panel_"))
      unshown.insert(file.path().stem());
  for (const std::string& screen : shown) unshown.erase(screen);
  for (const std::string& screen : unshown) std::printf("MISTAKE no chapter has shown %s\n", screen.c_str());
  return unshown.size();
}

void TellSlowestFrames(std::vector<std::string> frames, std::size_t most) {
  std::ranges::sort(frames, std::greater(), [](const std::string& line) { return std::stod(line); });
  bool seen = false;  // every chapter has this step: once is enough
  std::erase_if(frames,
                [&](auto& line) { return line.find(": the way in") != line.npos && std::exchange(seen, true); });
  frames.resize(std::min(frames.size(), most));
  std::printf("The slowest frames outside loading screens, without drawing:\n");
  for (const std::string& line : frames) std::printf("  %s\n", line.c_str());
}

// False when the words make no sense.
bool Read(std::deque<std::string> words, Options& options, std::deque<const Chapter*>& chapters) {
  const auto take = [&] {
    const std::string word = words.empty() ? "" : words.front();
    if (!words.empty()) words.pop_front();
    return word;
  };
  while (!words.empty()) {
    const std::string word = take();
    const auto named = std::ranges::find(Chapter::All(), word, &Chapter::name);
    if (named != Chapter::All().end()) chapters.push_back(*named);
    else if (word == "--to") options.folder = fs::absolute(take());
    else if (word == "--no-pictures") options.pictures = false;
    else if (word == "--fine") options.fine = true;
    else if (word == "--only") options.only = take();
    else if (word == "--seed") options.seed = std::atoi(take().c_str());
    else if (word == "--jobs") options.jobs = std::max(1, std::atoi(take().c_str()));
    else if (word != "--size" || std::sscanf(take().c_str(), "%dx%d", &options.width, &options.height) != 2)
      return false;
  }
  return true;
}

}  // namespace
}  // namespace tour

int main(int count, char** arguments) {
  using namespace tour;
  Options options{.folder = BuildFolder() / "tour",
                  .jobs = std::max(1, static_cast<int>(std::thread::hardware_concurrency()))};
  std::deque<const Chapter*> chapters;
  if (!Read({arguments + 1, arguments + count}, options, chapters)) {
    std::printf("%sThe chapters:", kUsage);
    for (const Chapter* chapter : Chapter::All()) std::printf(" %s", chapter->name.c_str());
    std::printf("\n");
    return 2;
  }
  const bool whole = chapters.empty();
  options.fine |= whole;
  if (whole) chapters.assign(Chapter::All().begin(), Chapter::All().end());

  const auto start = std::chrono::steady_clock::now();
  std::size_t mistakes = PlayAll(chapters, options);
  if (whole) mistakes += TellUnshownScreens(Gather(chapters, options, "shown"));
  TellSlowestFrames(Gather(chapters, options, "slow"), whole ? 10 : 3);
  for (const std::string& line : Gather(chapters, options, "figure")) std::printf("%s\n", line.c_str());
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  std::printf("The tour took %.0f s and found %zu mistakes; its pictures are in %s\n", took.count(), mistakes,
              options.folder.c_str());
  return mistakes > 0;
}
