#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine {

// Adds up all that sounds, without crackles: no loudness jumps from one sample to the next, and no sum is cut off for
// being too loud.
class Mixer {
 public:
  using Samples = std::shared_ptr<const std::vector<std::int16_t>>;  // left and right in turn
  static constexpr int Rate = 44100;

  int Play(Samples samples, bool loop, float gain);  // returns its number; 0: too many are playing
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
    float gain;       // the loudness that it is to reach
    float now, step;  // its present loudness, and how that changes with each sample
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
