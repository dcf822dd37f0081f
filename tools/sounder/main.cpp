// Makes every sound of the game: sounder FOLDER [PART OF A NAME]
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <future>
#include <thread>

#include "sound.h"

namespace {

struct Shape {
  double peak = 0, ends = 0;  // the highest sample, and the higher of the first and the last
};

// An empty right channel is passed over, since front() and back() need at least one sample.
Shape shape(const Clip& clip) {
  Shape found;
  for (const Wave* wave : {&clip.left, &clip.right})
    if (!wave->empty()) {
      for (const float sample : *wave) found.peak = std::max(found.peak, std::abs(double(sample)));
      found.ends = std::max({found.ends, std::abs(double(wave->front())), std::abs(double(wave->back()))});
    }
  return found;
}

}  // namespace

int main(int count, char** words) try {
  if (count < 2) {
    std::puts("sounder FOLDER [PART OF A NAME]");
    return 2;
  }
  std::vector<Sound> sounds = tunes();
  for (const auto& page : {touches(), rewards(), scenes(), battle()})
    sounds.insert(sounds.end(), page.begin(), page.end());
  // The second word may stand anywhere in the name, and upper and lower case are told apart.
  if (count > 2)
    std::erase_if(sounds, [&](const Sound& sound) { return sound.name.find(words[2]) == std::string::npos; });
  const auto path = [&](const Sound& sound) { return words[1] + ("/Sound/" + sound.name) + ".ogg"; };

  // Each worker claims an index in one atomic step, so no sound is made twice. hands is declared
  // after sounds, path and next, and its futures wait when they are destroyed, so the workers
  // never outlive what they use.
  std::atomic<size_t> next = 0;
  std::vector<std::future<void>> hands;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    hands.push_back(std::async(std::launch::async, [&] {
      for (size_t mine; (mine = next++) < sounds.size();) {
        Clip clip = sounds[mine].make();
        level(clip, sounds[mine].loudness);
        write(path(sounds[mine]), clip);
      }
    }));
  // get() throws again what a worker threw, and the catch at the end turns it into a message and
  // exit code 1.
  for (std::future<void>& hand : hands) hand.get();

  // What the files really hold, decoded again.
  std::printf("%-36s %8s %7s %6s %6s %6s\n", "sound", "seconds", "LUFS", "peak", "ends", "KB");
  uintmax_t total = 0;
  for (const Sound& sound : sounds) {
    // read() restores loop from the file's tag, so loudness() measures the decoded clip in the
    // same way as level() did.
    const Clip clip = read(path(sound));
    const uintmax_t size = std::filesystem::file_size(path(sound));
    const auto [peak, ends] = shape(clip);
    total += size;
    std::printf("%-36s %8.3f %7.1f %6.2f %6.3f %6.1f\n", sound.name.c_str(), double(clip.left.size()) / rate,
                loudness(clip, clip.loop), peak, ends, size / 1000.);
  }
  std::printf("%zu sounds, %.2f MB\n", sounds.size(), total / 1e6);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
