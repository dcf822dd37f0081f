// The game playing itself, without a window: each chapter in processes of its own, several at once.
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/format.h"
#include "base/number.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/rough/ways.h"
#include "tour/stage.h"

namespace tour {
namespace {
namespace fs = std::filesystem;

constexpr const char* kUsage =
    "vek_tour [CHAPTER …] [--size 1024x768] [--notch PIXELS] [--no-pictures] [--only WORD] [--fine] [--low]\n"
    "         [--seed N] [--seeds COUNT] [--jobs N] [--to FOLDER]\n"
    "vek_tour [CHAPTER …] --touches and/or --lies [--seed N] [--seeds COUNT] [--effort N] [--jobs N] [--to FOLDER]\n"
    "vek_tour CHAPTER --touches --visit SCREEN [--seed N] [--effort N]\n"
    "vek_tour [CHAPTER …] --double, --slow, --back, --losses, --drumming and/or --late SECONDS\n"
    "         [--share N] [--seed N] [--jobs N] [--to FOLDER]\n";

struct NamedMishap {
  std::string_view word;  // on the command line
  Mishap mishap;
};
constexpr NamedMishap kMishaps[] = {{"--double", Mishap::DoubleTaps}, {"--slow", Mishap::SlowServer},
                                    {"--back", Mishap::BackKey},      {"--losses", Mishap::Losses},
                                    {"--drumming", Mishap::Drumming}, {"--late", Mishap::LateAnswers}};

// Links are resolved first. With the program at /p/build/bin/vek_tour this gives /p/build, and
// ProjectFolder() then gives /p, so the depth of the program below the project matters.
fs::path BuildFolder() { return fs::canonical("/proc/self/exe").parent_path().parent_path(); }

// A chapter's process, which ends at its next restart.
struct Run {
  const Chapter* chapter;
  Options options;
  double seconds = 0;  // of the processor, in all its processes

  // Two runs in one PlayAll must not share this folder, since it is emptied at the start and holds
  // the run's report. That is why seeds, mishaps and visits put a folder of their own into
  // options.folder.
  fs::path Folder() const { return options.folder / chapter->name; }
  std::string Name() const {  // the words that play it again
    const std::string seed = " --seed " + std::to_string(options.seed);
    const std::string seedIfOther = options.seed == Options().seed ? "" : seed;
    // Mishaps are looked up before roughness, because --back and --drumming also set
    // Rough::Touches and would otherwise be printed as --touches.
    for (const auto& [word, mishap] : kMishaps)
      if (mishap == options.mishap)
        return chapter->name + " " + std::string(word) +
               (mishap == Mishap::LateAnswers ? Format(" {0}", options.late) : "") + seedIfOther;
    // An ordinary run names its seed only when it differs from the default; a rough one names it
    // in any case.
    if (options.rough == Rough::No) return chapter->name + seedIfOther;
    return chapter->name + (options.rough == Rough::Lies ? " --lies" : " --touches") + seed +
           (options.effort > 1 ? " --effort " + std::to_string(options.effort) : "") +
           (options.visit.empty() ? "" : " --visit " + options.visit);
  }
};

// Why a whole run leaves a chapter out, or "". One that the command line names is played anyway.
std::string_view WhyLeftOut(const Chapter& chapter, const Options& own) {
  const Setting& setting = chapter.setting;
  // A visit counts as careful although its player is rough. So the search in VisitTheRest, which
  // sets visit to "none", also gets the chapters marked OrdinaryTour.
  const bool isCareful = own.rough == Rough::No || !own.visit.empty();
  if (setting.tours == LyingTour && own.rough != Rough::Lies) return "it is for a lying server";
  if (setting.tours == OrdinaryTour && !isCareful) return "it would lead a random player nowhere new";
  // The chapter's own reason for being spared counts only under a mishap. An empty one lets it
  // take part.
  return own.mishap == Mishap::None ? "" : setting.spared;
}

// As given on the command line.
struct Plan {
  Options options;
  std::vector<const Chapter*> chapters;
  std::set<Rough> roughs;
  std::vector<NamedMishap> mishaps;
  int share = 1;  // with mishaps: so many days pass until each chapter has had its turn
  int seeds = 1;

  bool IsWhole() const { return chapters.empty(); }

  Options With(Rough rough, int seed) const {
    Options own = options;
    own.seed = seed;
    own.rough = rough;
    // For example tour/touches-7 and tour/lies-7, so that both kinds can run at once with the same
    // seed.
    if (rough != Rough::No) own.folder /= (rough == Rough::Lies ? "lies-" : "touches-") + std::to_string(seed);
    return own;
  }

  // Named chapters are taken without asking WhyLeftOut. The second loop adds something only if
  // none was named.
  std::deque<Run> Runs(const Options& own) const {
    std::deque<Run> runs;
    for (const Chapter* chapter : chapters) runs.push_back({chapter, own});
    for (const Chapter* chapter : Chapter::All())
      if (IsWhole() && WhyLeftOut(*chapter, own).empty()) runs.push_back({chapter, own});
    // The short ones last, so that all cores are busy to the end.
    std::ranges::stable_sort(runs, std::greater(), [](const Run& run) {
      // The pair is compared from the left: lengthy decides first, and the number of steps only
      // among equals. The stable sort keeps the remaining order, on which the daily shares of
      // PlayWithMishaps rely.
      return std::pair(run.chapter->setting.lengthy, run.chapter->steps.size());
    });
    return runs;
  }
};

// The game has not been started in this process, so a copy of it is as good as a new one.
pid_t Start(const Chapter& chapter, int from, const Options& options) {
  // Text still in the buffer would be copied by the fork and printed a second time when the child
  // exits.
  std::fflush(stdout);
  const pid_t child = fork();
  if (child < 0) throw std::runtime_error("no process for " + chapter.name);
  if (child > 0) return child;
  // The child is killed if the tour itself dies, so that no chapters play on unattended.
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  // At 600 s of processor time comes SIGXCPU, and at 610 s SIGKILL. The count begins anew in each
  // process, so a chapter with restarts may use more in all.
  constexpr rlimit MostWork{600, 610};  // seconds: a chapter that hangs fails
  setrlimit(RLIMIT_CPU, &MostWork);
  // This is time on the clock, for a child that hangs without using the processor, which the limit
  // above would not notice.
  alarm(1800);
  const int next = Walk(chapter, from, options);
  // Parent and child share no memory after the fork, so the place to go on from travels through
  // the report. PlayAll reads it, and 0 means that the chapter is done.
  Report(options.folder / chapter.name).Add("next", std::to_string(next));
  // The child must end here: if it returned, it would go on in the loop of PlayAll and start
  // chapters itself. Status 0 tells the parent that Walk came to its end.
  std::exit(0);
}

// Returns the number of its mistakes.
std::size_t Tell(const Run& run) {
  const fs::path folder = run.Folder();
  const Report report(folder);
  // This is done after the chapter's last process, not between restarts, so what one process
  // leaves in this folder is there for the next.
  fs::remove_all(folder / "device");
  double played = 0;
  for (const std::string& seconds : report.All("played")) played += std::stod(seconds);
  const auto mistakes = report.All("mistake");
  std::printf("%-12s %s  (%.0f s of play in %.1f s)\n", run.Name().c_str(), mistakes.empty() ? "ok" : "FAILED", played,
              run.seconds);
  for (const std::string& line : mistakes) std::printf("  MISTAKE %s\n", line.c_str());
  // This can matter for a chapter named on the command line, which is played even if a whole run
  // would skip it.
  const std::string_view why = WhyLeftOut(*run.chapter, run.options);
  if (!mistakes.empty() && !why.empty()) std::printf("  (a whole run leaves it out: %s)\n", why.data());
  return mistakes.size();
}

// Keeps up to jobs processes going and returns the mistakes of all runs. A run stays in running,
// under the pid of its current process, until it has crashed or has no next step.
std::size_t PlayAll(std::deque<Run> waiting, int jobs) {
  std::map<pid_t, Run> running;
  std::size_t mistakes = 0;
  while (!waiting.empty() || !running.empty()) {
    for (; !waiting.empty() && std::ssize(running) < jobs; waiting.pop_front()) {
      const Run& run = waiting.front();
      // The folder is emptied only before the first process. Those after a restart add to the same
      // report.
      fs::remove_all(run.Folder());
      fs::create_directories(run.Folder());
      // Start returns only in the parent. The run is copied before pop_front ends the life of the
      // reference.
      running[Start(*run.chapter, 0, run.options)] = run;
    }
    int status = 0;
    rusage used{};
    // Waits for whichever child ends first, and gets the time used by that child alone.
    const pid_t ended = wait4(-1, &status, 0, &used);
    // An interrupted wait gives -1, and a child may also be none of the chapters. Neither frees a
    // place.
    if (!running.contains(ended)) continue;
    Run run = running.extract(ended).mapped();
    // Time in the program and in the system are both added. The run is carried over a restart, so
    // the sum grows across its processes.
    for (const timeval& time : {used.ru_utime, used.ru_stime}) run.seconds += time.tv_sec + time.tv_usec / 1e6;
    const Report report(run.Folder());
    if (status != 0) {
      const std::string how = WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "an error";
      // A crashed child can't report its own end, so the parent adds the mistake, with the last
      // step that was noted. The chapter isn't restarted, whatever "next" an earlier process has
      // left.
      report.Add("mistake", report.Last("step") + ": the game ended with: " + how);
    } else if (const int next = std::atoi(report.Last("next").c_str())) {
      // The latest "next" counts, as each process that ends well adds one. A missing one or 0
      // converts to 0 and falls through to Tell. The restart takes the place just freed, ahead of
      // the waiting runs.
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

// A file such as Panel_Quit.xml in any folder below gives "Panel_Quit". The same name in two
// folders counts once.
std::set<std::string> AllScreens() {
  std::set<std::string> screens;
  for (const auto& file : fs::recursive_directory_iterator(ProjectFolder() / "content/UI/Panel"))
    if (file.path().extension() == ".xml" && file.path().stem().string().starts_with("Panel_"))
      screens.insert(file.path().stem());
  return screens;
}

// Works on its own copy. Names that aren't in the set, or come twice, do no harm.
std::set<std::string> Without(std::set<std::string> all, const std::vector<std::string>& reached) {
  for (const std::string& one : reached) all.erase(one);
  return all;
}

std::size_t TellWhatWasMissed(const char* what, const std::set<std::string>& missed) {
  for (const std::string& one : missed) std::printf("MISTAKE %s %s\n", what, one.c_str());
  return missed.size();
}

void TellSlowestFrames(std::vector<std::string> frames, std::size_t most) {
  // The lines must begin with a number; std::stod throws at one that doesn't.
  std::ranges::sort(frames, std::greater(), [](const std::string& line) { return std::stod(line); });
  bool seen = false;  // every chapter has this step: once is enough
  // The frames are sorted by now, so the one line of this step that stays is its slowest. The flag
  // is touched only by lines that match.
  std::erase_if(frames,
                [&](auto& line) { return line.find(": the way in") != line.npos && std::exchange(seen, true); });
  frames.resize(std::min(frames.size(), most));
  std::printf("The slowest frames outside loading screens, without drawing:\n");
  for (const std::string& line : frames) std::printf("  %s\n", line.c_str());
}

Ways WaysOf(const std::deque<Run>& runs) {
  Ways ways;
  for (const Run& run : runs) ways.Learn(run.chapter->name, Report(run.Folder()));
  return ways;
}

std::size_t PlayOrdinarily(const Plan& plan) {
  std::deque<Run> runs;
  for (int seed = plan.options.seed; seed < plan.options.seed + plan.seeds; ++seed) {
    Options own = plan.options;
    own.seed = seed;
    // With --seed 5 --seeds 3 the folders 5, 6 and 7 are used. A single seed plays directly in the
    // tour's folder.
    if (plan.seeds > 1) own.folder /= std::to_string(seed);
    std::ranges::copy(plan.Runs(own), std::back_inserter(runs));
  }
  // PlayAll uses up a copy, as the list is needed below to find the reports. The runs of all seeds
  // share one queue, so no core waits for a seed to end.
  std::size_t mistakes = PlayAll(runs, plan.options.jobs);
  // Chapters picked by name can't be expected to show all screens. In a whole run it is enough
  // that a screen was shown with one of the seeds.
  if (plan.IsWhole()) {
    mistakes += TellWhatWasMissed("no chapter has shown", Without(AllScreens(), Gather(runs, "shown")));
    WaysOf(runs).Write(plan.options.folder / "ways.txt");
  }
  TellSlowestFrames(Gather(runs, "slow"), plan.IsWhole() ? 10 : 3);
  for (const std::string& line : Gather(runs, "figure")) std::printf("%s\n", line.c_str());
  return mistakes;
}

// The screens that the random player has missed get a visit each. Where the known ways don't lead to them any more,
// all chapters are played to find new ones.
std::size_t VisitTheRest(const Plan& plan, const Options& options, std::set<std::string> missed) {
  std::size_t mistakes = 0;
  // Called once with the known ways and perhaps again with new ones. A screen without a way gets
  // no visit and stays in missed.
  const auto visit = [&](const Ways& ways) {
    std::deque<Run> visits;
    for (const std::string& screen : missed)
      if (const Chapter* chapter = ways.To(screen)) {
        visits.push_back({chapter, options});
        visits.back().options.visit = screen;
        // One chapter may lead to several screens, so the folder is named after the screen.
        visits.back().options.folder /= screen;
      }
    mistakes += PlayAll(visits, options.jobs);
    // What any of the visits has touched is struck off, even if it wasn't the aim of that visit.
    missed = Without(missed, Gather(visits, "touched"));
  };
  // Static, so that ways found by a search also serve the seeds that follow.
  static Ways ways = Ways::Read(ProjectFolder() / "tour/rough/ways.txt");
  visit(ways);
  // At most one search is made in the whole tour, even with many seeds. If nothing is missed the
  // flag stays unset, so a later seed can still search.
  if (static bool searched = false; !missed.empty() && !std::exchange(searched, true)) {
    Options searching = options;
    searching.visit = "none";
    searching.folder /= "search";
    const std::deque<Run> runs = plan.Runs(searching);
    mistakes += PlayAll(runs, options.jobs);
    ways = WaysOf(runs);
    ways.Write(plan.options.folder / "ways.txt");
    std::printf("The way to %s had to be searched for. To save that time, copy %s to tour/rough/\n",
                missed.begin()->c_str(), (plan.options.folder / "ways.txt").c_str());
    visit(ways);
  }
  return mistakes + TellWhatWasMissed("the random player has not touched", missed);
}

std::size_t PlayRoughly(const Plan& plan, int seed) {
  // Both kinds are prepared from the same seed, but only those asked for get runs. They are played
  // in one queue.
  const Options honest = plan.With(Rough::Touches, seed), lying = plan.With(Rough::Lies, seed);
  std::deque<Run> touches, lies;
  if (plan.roughs.contains(Rough::Touches)) touches = plan.Runs(honest);
  if (plan.roughs.contains(Rough::Lies)) lies = plan.Runs(lying);
  std::deque<Run> all = touches;
  all.insert(all.end(), lies.begin(), lies.end());
  std::size_t mistakes = PlayAll(all, plan.options.jobs);
  if (!plan.IsWhole()) return mistakes;
  if (!touches.empty()) mistakes += VisitTheRest(plan, honest, Without(AllScreens(), Gather(touches, "touched")));
  // Lying runs are judged by the types of messages that were forged, not by screens, and get no
  // visits afterwards.
  if (!lies.empty())
    mistakes += TellWhatWasMissed("nobody has forged", Without(AllReceivedTypes(), Gather(lies, "forged")));
  return mistakes;
}

void TellWhoIsLeftOut(std::string_view mishap, const Options& own) {
  std::map<std::string_view, std::string> chapters;  // by reason
  for (const Chapter* chapter : Chapter::All()) chapters[WhyLeftOut(*chapter, own)] += " " + chapter->name;
  // Chapters that take part were gathered under the empty reason.
  chapters.erase("");
  for (const auto& [why, names] : chapters)
    std::printf("%s leaves out%s: %s\n", mishap.data(), names.c_str(), why.data());
}

// Each mishap in all chapters; or in a share of them, which is another one each day.
std::size_t PlayWithMishaps(const Plan& plan) {
  // Whole days since the epoch, so the share changes at midnight UTC.
  const auto today = std::chrono::system_clock::now().time_since_epoch() / std::chrono::days(1);
  std::deque<Run> runs;
  for (const auto& [word, mishap] : plan.mishaps) {
    Options own = plan.options;
    own.mishap = mishap;
    const bool losesItsWay = mishap == Mishap::BackKey || mishap == Mishap::Drumming;
    own.rough = losesItsWay ? Rough::Touches : Rough::No;  // a rough player finds its way again
    own.pictures = false;
    // The folder is the word without its dashes: "--double" plays in "double".
    own.folder /= std::string(word).substr(2);
    if (plan.IsWhole()) TellWhoIsLeftOut(word, own);
    // With a share of 3 on day 20000, the count runs 20001, 20002, 20003 and so on, and the first,
    // fourth and seventh chapters are played. The next day it is the third, sixth and ninth. A
    // share of 1 plays all.
    auto turn = today;
    for (Run& run : plan.Runs(own))
      if (++turn % plan.share == 0) runs.push_back(std::move(run));
  }
  return PlayAll(std::move(runs), plan.options.jobs);
}

// False when the words make no sense.
bool Read(std::deque<std::string> words, Plan& plan) {
  Options& options = plan.options;
  // Gives "" when no words are left, so a --late or --size at the end fails its check instead of
  // reading past the end.
  const auto take = [&] {
    const std::string word = words.empty() ? "" : words.front();
    if (!words.empty()) words.pop_front();
    return word;
  };
  bool isClear = true;
  // The word is taken even if an earlier one was wrong, because &= always evaluates its right
  // side. Reading thus stays in step.
  const auto takeNumber = [&](int& value, int least) { isClear &= base::TryParse(take(), value) && value >= least; };
  while (!words.empty()) {
    const std::string word = take();
    const auto named = std::ranges::find(Chapter::All(), word, &Chapter::name);
    const auto mishap = std::ranges::find(kMishaps, word, &NamedMishap::word);
    // Stands apart from the chain below, where the same word is also found in kMishaps and added
    // to the plan. "--late 2.5" therefore sets the seconds here and the mishap there.
    if (word == "--late") isClear &= (options.late = std::strtof(take().c_str(), nullptr)) > 0;
    if (named != Chapter::All().end()) plan.chapters.push_back(*named);
    else if (mishap != std::end(kMishaps)) plan.mishaps.push_back(*mishap);
    else if (word == "--share") takeNumber(plan.share, 1);
    else if (word == "--touches") plan.roughs.insert(Rough::Touches);
    else if (word == "--lies") plan.roughs.insert(Rough::Lies);
    else if (word == "--seeds") takeNumber(plan.seeds, 1);
    else if (word == "--effort") takeNumber(options.effort, 1);
    else if (word == "--visit") options.visit = take();
    else if (word == "--to") options.folder = fs::absolute(take());
    else if (word == "--no-pictures") options.pictures = false;
    else if (word == "--fine") options.fine = true;
    else if (word == "--low") options.low = true;
    else if (word == "--only") options.only = take();
    else if (word == "--seed") takeNumber(options.seed, 0);
    else if (word == "--jobs") takeNumber(options.jobs, 1);
    else if (word == "--notch") takeNumber(options.notch, 0);
    else if (word != "--size" || std::sscanf(take().c_str(), "%dx%d", &options.width, &options.height) != 2)
      return false;
  }
  return isClear;
}

}  // namespace

std::filesystem::path ProjectFolder() { return BuildFolder().parent_path(); }

}  // namespace tour

int main(int count, char** arguments) {
  using namespace tour;
  // The number of cores may be unknown and then comes as 0, but PlayAll needs at least one job to
  // get on.
  Plan plan{
      {.folder = BuildFolder() / "tour", .jobs = std::max(1, static_cast<int>(std::thread::hardware_concurrency()))}};
  Options& options = plan.options;
  if (!Read({arguments + 1, arguments + count}, plan)) {
    std::printf("%sThe chapters:", kUsage);
    for (const Chapter* chapter : Chapter::All()) std::printf(" %s", chapter->name.c_str());
    std::printf("\n");
    return 2;
  }
  const auto start = std::chrono::steady_clock::now();
  std::size_t mistakes = 0;
  // Mishaps come before roughness: with both on the command line, --touches and --lies are not
  // looked at, as each mishap sets its own.
  if (!plan.mishaps.empty()) {
    mistakes = PlayWithMishaps(plan);
  } else if (plan.roughs.empty()) {
    options.fine |= plan.IsWhole();
    mistakes = PlayOrdinarily(plan);
  } else {
    if (!options.fine && (plan.IsWhole() || plan.seeds > 1)) LayInStock();
    // Seeds follow one another here, so that each can use the ways that an earlier one had to
    // search for.
    for (int seed = options.seed; seed < options.seed + plan.seeds; ++seed) mistakes += PlayRoughly(plan, seed);
  }
  const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
  std::printf("The tour took %.0f s and found %zu mistakes; its pictures are in %s\n", took.count(), mistakes,
              options.folder.c_str());
  // The status is 0 or 1, not the count, of which only the lowest 8 bits would arrive: 256
  // mistakes would look like none. A command line that makes no sense gives 2.
  return mistakes > 0;
}
