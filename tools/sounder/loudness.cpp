// Loudness after ITU-R BS.1770: the ear's weighting, then the power of 400 ms blocks.
#include <algorithm>
#include <array>

#include "sound.h"

namespace {

// Entry n of the result is the weighted power of the first n samples, so it holds one entry more
// than the wave, and the power from a to b is entry b minus entry a.
std::vector<double> weighted(const Wave& wave) {
  struct Stage {
    std::array<double, 5> k;  // b0 b1 b2 a1 a2
    double s1 = 0, s2 = 0;
    double run(double in) {
      const double out = k[0] * in + s1;
      s1 = k[1] * in - k[3] * out + s2;
      s2 = k[2] * in - k[4] * out;
      return out;
    }
  };
  // Turns an analog filter into a digital one. b0 is its gain far above hertz and b2 its gain far
  // below, so the head lifts the treble by 1.585, or 4 dB, and low, with b2 = 0, takes away the
  // deepest bass.
  const auto shape = [](double hertz, double q, double b0, double b1, double b2) {
    const double g = std::tan(tau / 2 * hertz / rate), a0 = 1 + g / q + g * g;
    return Stage{{(b0 + b1 * g / q + b2 * g * g) / a0, 2 * (b2 * g * g - b0) / a0, (b0 - b1 * g / q + b2 * g * g) / a0,
                  2 * (g * g - 1) / a0, (1 - g / q + g * g) / a0}};
  };
  Stage head = shape(1681.97445, .7071752, 1.5848647, 1.2587209, 1);
  Stage low = shape(38.1354709, .5003270, 1, 0, 0);
  std::vector<double> power{0};  // summed up, so that any block is one subtraction
  for (const float sample : wave) {
    const double out = low.run(head.run(sample));
    power.push_back(power.back() + out * out);
  }
  return power;
}

}  // namespace

double loudness(const Clip& clip, bool whole) {
  const long block = rate * 2 / 5, hop = whole ? rate / 10 : rate / 50;
  // A mono clip counts on both sides. A right side that isn't empty must be as long as the left.
  std::vector<double> left = weighted(clip.left), right = weighted(clip.right.empty() ? clip.left : clip.right);
  std::vector<double> blocks;
  const long size = long(clip.left.size());
  // Without whole, blocks hang over both ends but are still divided by a full block: a sound of
  // 100 ms counts with a quarter of its power.
  for (long at = whole ? 0 : -block; at + (whole ? block : 0) <= size; at += hop) {
    const long from = std::max(at, 0L), to = std::min(at + block, size);
    blocks.push_back((left[to] - left[from] + right[to] - right[from]) / block);
  }
  const auto lufs = [](double power) { return -.691 + 10 * std::log10(power + 1e-12); };
  if (!whole) return lufs(*std::max_element(blocks.begin(), blocks.end()));
  double gate = -70, mean = 0;
  for (int pass = 0; pass < 2; ++pass, gate = lufs(mean) - 10) {
    // The tiny count avoids 0 / 0 when no block passes the gate.
    double sum = 0, count = 1e-9;
    for (const double power : blocks)
      if (lufs(power) > gate) {
        sum += power;
        ++count;
      }
    mean = sum / count;
  }
  return lufs(mean);
}

void level(Clip& clip, double lufs) {
  for (int pass = 0; pass < 2; ++pass) {  // again, for what the rounded peaks have cost
    const double gain = std::pow(10, (lufs - loudness(clip, clip.loop)) / 20);
    for (Wave* wave : {&clip.left, &clip.right})
      for (float& sample : *wave) {
        const double loud = std::abs(sample * gain);
        // Up to .6 a sample passes unbent; above, it nears .88 and never exceeds it: .88 becomes
        // .6 + .28 * tanh(1) = .81.
        const double round = loud < .6 ? loud : .6 + .28 * std::tanh((loud - .6) / .28);
        sample = float(std::copysign(round, sample));
      }
  }
}
