/*
 * Turns the command line into StartOptions, starts the game with them and runs its window until
 * that ends. The process returns 2 for an argument it can't read, 1 when the start fails and 0
 * after a normal end.
 */
#include <csignal>

#include "app/start.h"
#include "engine/platform/window.h"

static constexpr const char* kUsage =
    "vek [--window WIDTHxHEIGHT] [--full-screen] [--quality high|medium|low] [--no-update] [--practice-pay]\n"
    "    [--data FOLDER] [--photo FILE]\n";

// An unknown word leaves 3 in quality and returns false. In main the chain of options then goes on
// to its last branch, which prints the usage, so the 3 never reaches the game.
static bool Read(std::string_view word, int& quality) {
  constexpr std::string_view kWords[] = {"high", "medium", "low"};  // in the order of CFG::Quality
  const auto found = std::ranges::find(kWords, word);
  quality = static_cast<int>(found - kWords);
  return found != std::end(kWords);
}
int main(int argc, char** argv) {
  StartOptions options;
  for (int i = 1; i < argc; ++i) {
    std::string_view option = argv[i];
    // Steps i past the value, so the loop doesn't read it as an option.
    auto next = [&] { return ++i < argc ? argv[i] : ""; };
    if (option == "--full-screen") options.fullScreen = true;
    else if (option == "--no-update") options.update = false;
    else if (option == "--practice-pay") options.practicePay = true;
    else if (option == "--data") options.data = next();
    else if (option == "--photo") options.photo = next();
    else if (option == "--quality" && Read(next(), options.quality)) continue;
    else if (option != "--window" || std::sscanf(next(), "%dx%d", &options.width, &options.height) != 2) {
      std::printf("%.*s isn't understood. This is:\n%s", static_cast<int>(option.size()), option.data(), kUsage);
      return 2;
    }
  }
  // Closing the terminal ends the game like Ctrl-C, unless it was started with nohup.
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  if (!StartGame(options)) return 1;
  Window::Run();
  Window::Close();
}
