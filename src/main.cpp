#include "app/start.h"
#include "engine/platform/window.h"

// vek [--window WIDTHxHEIGHT] [--full-screen] [--no-update] [--practice-pay] [--data FOLDER] [--photo FILE]
int main(int argc, char** argv) {
  StartOptions options;
  for (int i = 1; i < argc; ++i) {
    std::string_view option = argv[i];
    const char* value = i + 1 < argc ? argv[i + 1] : "";
    if (option == "--full-screen") options.fullScreen = true;
    else if (option == "--no-update") options.update = false;
    else if (option == "--practice-pay") options.practicePay = true;
    else if (option == "--data") options.data = value, ++i;
    else if (option == "--photo") options.photo = value, ++i;
    else if (option == "--window" && std::sscanf(value, "%dx%d", &options.width, &options.height) == 2) ++i;
    else
      return std::printf(
                 "vek [--window WIDTHxHEIGHT] [--full-screen] [--no-update] [--practice-pay] "
                 "[--data FOLDER] [--photo FILE]\n"),
             2;
  }
  if (!StartGame(options)) return 1;
  Window::Run();
  Window::Close();
}
