// Game time runs hundreds of times faster than the wall clock, but sockets, downloads and tables are served by threads.
// So no frame begins while one of them has work: an answer then takes the same frames on any machine, however busy.
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "tour/stage.h"

namespace tour {
namespace {

// The files in which the system tells what our other threads do. They stay open, as they are read in every frame.
class Threads {
 public:
  bool HaveWork() {
    struct stat folder;
    if (fstat(m_folder, &folder) != 0) return false;
    if (folder.st_nlink != m_links) List();
    for (int file : m_files) {
      const std::string line = Read(file);
      if (line.empty()) m_links = 0;  // it has ended, and another may have come in its place
      if (line.empty() || line.find(") R") != line.npos || line.find(") D") != line.npos) return true;
    }
    return false;
  }

 private:
  static std::string Read(int file) {  // "4711 (name) R …": it runs; D: it waits for the disk
    char bytes[32];
    return std::string(bytes, std::max<ssize_t>(pread(file, bytes, sizeof bytes, 0), 0));
  }

  // The folder has two links, and one for each thread. They are counted here, as one may end meanwhile: its successor
  // would then make the number look unchanged, and work unnoticed.
  void List() {
    m_links = 3;
    for (int file : std::exchange(m_files, {})) close(file);
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
      if (thread.path().filename() == std::to_string(getpid())) continue;
      const int file = open((thread.path() / "stat").c_str(), O_RDONLY | O_CLOEXEC);
      if (file < 0) continue;
      ++m_links;
      const std::string line = Read(file);
      const bool ofADriver = line.find("(SDLAudio") != line.npos || line.find(":disk") != line.npos;
      if (ofADriver) close(file);
      else m_files.push_back(file);
    }
  }

  int m_folder = open("/proc/self/task", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  nlink_t m_links = 0;
  std::vector<int> m_files;
};

}  // namespace

void WaitForOtherThreads() {
  static Threads threads;
  for (int pause = 20; threads.HaveWork(); pause = std::min(pause * 2, 2000)) usleep(pause);
}

}  // namespace tour
