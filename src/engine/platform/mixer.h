#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

// Adds up all that sounds. What is heard as a crackle can't come about: a loudness that changes from one sample to the
// next, or a sum that is cut off because it is too loud.
class Mixer {
 public:
  using Samples = std::shared_ptr<const std::vector<std::int16_t>>;  // left and right in turn
  static constexpr int Rate = 44100;

  int Play(Samples samples, bool loop, float gain);  // its number from now on; 0: there are too many
  void SetGain(int voice, float gain);
  void Pause(int voice);
  void Resume(int voice);
  void Stop(int voice);
  void SetMasterGain(float gain);         // of all together
  void Mix(std::span<std::int16_t> out);  // the next moment; any thread may call this

 private:
  struct Voice {
    int number;
    Samples samples;
    bool loop;
    float gain;       // as loud as it is to be
    float now, step;  // as loud as it is, and how that changes with each sample
    bool paused = false, stopped = false;
    std::size_t at = 0;

    float Aim() const { return paused || stopped ? 0 : gain; }
    bool Add(std::span<float> sum);  // false: it has ended
  };
  template <class Change>
  void Alter(int voice, Change change);

  std::mutex m_lock;
  std::vector<Voice> m_voices;
  std::vector<float> m_sum;
  int m_last = 0;
  float m_master = 1, m_masterNow = 1;
  float m_room = 1;  // what the sum is multiplied by, so that it fits
};

}  // namespace engine
