// The game playing itself, without a window: each chapter in processes of its own, several at once.
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/stage.h"

namespace tour {
namespace {
namespace fs = std::filesystem;

constexpr const char* kUsage =
    "vek_tour [CHAPTER …] [--size 1024x768] [--no-pictures] [--only WORD] [--fine] [--seed N] [--jobs N] [--to "
    "FOLDER]\n"
    "vek_tour [CHAPTER …] --touches and/or --lies [--seed N] [--seeds COUNT] [--effort N] [--jobs N] [--to FOLDER]\n";

fs::path BuildFolder() { return fs::canonical("/proc/self/exe").parent_path().parent_path(); }

// A chapter's process, which ends at its next restart.
struct Run {
  const Chapter* chapter;
  Options options;
  double seconds = 0;  // of the processor, in all its processes

  fs::path Folder() const { return options.folder / chapter->name; }
  std::string Name() const {  // the words that play it again
    if (options.rough == Rough::No) return chapter->name;
    return chapter->name + (options.rough == Rough::Lies ? " --lies" : " --touches") + " --seed " +
           std::to_string(options.seed) + (options.effort > 1 ? " --effort " + std::to_string(options.effort) : "");
  }
};

// As given on the command line.
struct Plan {
  Options options;
  std::vector<const Chapter*> chapters;
  std::set<Rough> roughs;
  int seeds = 1;

  std::deque<Run> Runs() const {
    std::deque<Run> runs;
    if (roughs.empty())
      for (const Chapter* chapter : chapters) runs.push_back({chapter, options});
    for (int seed = options.seed; seed < options.seed + seeds; ++seed)
      for (Rough rough : roughs) {
        Options own = options;
        own.seed = seed;
        own.rough = rough;
        own.folder /= (rough == Rough::Lies ? "lies-" : "touches-") + std::to_string(seed);
        for (const Chapter* chapter : chapters) runs.push_back({chapter, own});
      }
    return runs;
  }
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
std::size_t Tell(const Run& run) {
  const fs::path folder = run.Folder();
  const Report report(folder);
  fs::remove_all(folder / "device");
  double played = 0;
  for (const std::string& seconds : report.All("played")) played += std::stod(seconds);
  const auto mistakes = report.All("mistake");
  std::printf("%-12s %s  (%.0f s of play in %.1f s)\n", run.Name().c_str(), mistakes.empty() ? "ok" : "FAILED", played,
              run.seconds);
  for (const std::string& line : mistakes) std::printf("  MISTAKE %s\n", line.c_str());
  return mistakes.size();
}

std::size_t PlayAll(std::deque<Run> waiting, int jobs) {
  std::map<pid_t, Run> running;
  std::size_t mistakes = 0;
  while (!waiting.empty() || !running.empty()) {
    for (; !waiting.empty() && std::ssize(running) < jobs; waiting.pop_front()) {
      const Run& run = waiting.front();
      fs::remove_all(run.Folder());
      fs::create_directories(run.Folder());
      running[Start(*run.chapter, 0, run.options)] = run;
    }
    int status = 0;
    rusage used{};
    const pid_t ended = wait4(-1, &status, 0, &used);
    if (!running.contains(ended)) continue;
    Run run = running.extract(ended).mapped();
    for (const timeval& time : {used.ru_utime, used.ru_stime}) run.seconds += time.tv_sec + time.tv_usec / 1e6;
    const Report report(run.Folder());
    if (status != 0) {
      const std::string how = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "an error";
      report.Add("mistake", report.Last("step") + ": the game ended with: " + how);
    } else if (const int next = std::atoi(report.Last("next").c_str())) {
      running[Start(*run.chapter, next, run.options)] = run;
      continue;
    }
    mistakes += Tell(run);
  }
  return mistakes;
}

std::vector<std::string> Gather(const std::deque<Run>& runs, const char* kind) {
  std::vector<std::string> all;
  for (const Run& run : runs) std::ranges::copy(Report(run.Folder()).All(kind), std::back_inserter(all));
  return all;
}

std::set<std::string> AllScreens() {
  std::set<std::string> screens;
  for (const auto& file : fs::recursive_directory_iterator(BuildFolder().parent_path() / "content/UI/Panel"))
    if (file.path().extension() == ".xml" && file.path().stem().string().starts_with("Panel_"))
      screens.insert(file.path().stem());
  return screens;
}

void TellWhatWasMissed(const char* what, std::set<std::string> all, const std::vector<std::string>& reached) {
  const std::size_t count = all.size();
  for (const std::string& one : reached) all.erase(one);
  std::printf("%zu of %zu %s%s", count - all.size(), count, what, all.empty() ? "" : "; not:");
  for (const std::string& one : all) std::printf(" %s", one.c_str());
  std::printf("\n");
}

std::size_t TellUnshownScreens(const std::vector<std::string>& shown) {
  std::set<std::string> unshown = AllScreens();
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
bool Read(std::deque<std::string> words, Plan& plan) {
  Options& options = plan.options;
  const auto take = [&] {
    const std::string word = words.empty() ? "" : words.front();
    if (!words.empty()) words.pop_front();
    return word;
  };
  while (!words.empty()) {
    const std::string word = take();
    const auto named = std::ranges::find(Chapter::All(), word, &Chapter::name);
    if (named != Chapter::All().end()) plan.chapters.push_back(*named);
    else if (word == "--touches") plan.roughs.insert(Rough::Touches);
    else if (word == "--lies") plan.roughs.insert(Rough::Lies);
    else if (word == "--seeds") plan.seeds = std::atoi(take().c_str());
    else if (word == "--effort") options.effort = std::max(1, std::atoi(take().c_str()));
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
  Plan plan{
      {.folder = BuildFolder() / "tour", .jobs = std::max(1, static_cast<int>(std::thread::hardware_concurrency()))}};
  Options& options = plan.options;
  if (!Read({arguments + 1, arguments + count}, plan)) {
    std::printf("%sThe chapters:", kUsage);
    for (const Chapter* chapter : Chapter::All()) std::printf(" %s", chapter->name.c_str());
    std::printf("\n");
    return 2;
  }
  const bool whole = plan.chapters.empty(), rough = !plan.roughs.empty();
  options.fine |= whole && !rough;
  if (whole) plan.chapters.assign(Chapter::All().begin(), Chapter::All().end());
  const std::deque<Run> runs = plan.Runs();

  const auto start = std::chrono::steady_clock::now();
  std::size_t mistakes = PlayAll(runs, options.jobs);
  if (whole && rough)
    TellWhatWasMissed("screens were open to the random player", AllScreens(), Gather(runs, "roughed"));
  else if (whole) mistakes += TellUnshownScreens(Gather(runs, "shown"));
  if (whole && plan.roughs.contains(Rough::Lies))
    TellWhatWasMissed("types of messages were forged", AllReceivedTypes(), Gather(runs, "lie"));
  TellSlowestFrames(Gather(runs, "slow"), whole ? 10 : 3);
  if (!rough)
    for (const std::string& line : Gather(runs, "figure")) std::printf("%s\n", line.c_str());
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  std::printf("The tour took %.0f s and found %zu mistakes; its pictures are in %s\n", took.count(), mistakes,
              options.folder.c_str());
  return mistakes > 0;
}
