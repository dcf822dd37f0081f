/*
 * Turns chords and melodies written as text into a stereo loop. The constructor lays out the
 * chords and sets the length of three equal buffers; the part methods then turn tunes or patterns
 * into events counted in beats, and play() adds each part to the left and right mix and to a mono
 * copy for the hall. finish() comes last and joins the dry sides with the hall. All parts draw on
 * the same dice, so a part added early changes the small timing errors of those after it.
 */
#include "score.h"

#include <algorithm>
#include <iostream>
#include <iterator>
#include <numeric>
#include <sstream>
#include <stdexcept>

namespace {

int keyOf(std::string_view name) {  // "C" is 0, "F#" is 6
  // The place of a letter in this string is its distance from C in semitones, so the blanks
  // matter. "Bb" gives (11 - 1 + 12) % 12 = 10; the 12 keeps "Cb" from going below zero.
  constexpr std::string_view names = "C D EF G A B";
  const char sign = name.size() > 1 ? name[1] : ' ';
  return (int(names.find(name[0])) + (sign == '#') - (sign == 'b') + 12) % 12;
}

std::vector<std::vector<std::string>> bars(std::string_view text) {
  std::vector<std::vector<std::string>> all;
  std::istringstream lines{std::string(text)};
  // A bar line at the very end adds no bar, but one followed by a blank or a line break adds an
  // empty one, which read() refuses as not full.
  for (std::string bar; std::getline(lines, bar, '|');) {
    std::istringstream words(bar);
    all.emplace_back(std::istream_iterator<std::string>(words), std::istream_iterator<std::string>());
  }
  return all;
}

// The position of a chord that moves least from the one before and stays near the middle.
std::vector<int> lead(int root, std::vector<int> steps, const std::vector<int>& before) {
  // Tries each inversion in each octave. After C as 60 64 67, G becomes 59 62 67: the tones move
  // by 1 + 2 + 0, and .67 is added for the distance of their mean from 62. The first chord has
  // nothing to follow, so there the middle counts tenfold.
  std::vector<int> best;
  double least = 1e9;
  for (int base = 36 + root; base < 80; base += 12)
    for (size_t turn = 0; turn < steps.size(); ++turn) {
      std::vector<int> tones;
      for (size_t i = 0; i < steps.size(); ++i)
        tones.push_back(base + steps[(i + turn) % steps.size()] + (i + turn >= steps.size() ? 12 : 0));
      const double middle = std::accumulate(tones.begin(), tones.end(), 0.) / tones.size();
      double way = std::abs(middle - 62) * (before.empty() ? 10 : 1);
      for (size_t i = 0; i < std::min(tones.size(), before.size()); ++i) way += std::abs(tones[i] - before[i]);
      if (way < least) {
        least = way;
        best = tones;
      }
    }
  return best;
}

bool contains(const Chord& chord, int key) {
  // Octaves don't matter, and a key above the tone works too, since -12 % 12 is also 0.
  return std::any_of(chord.tones.begin(), chord.tones.end(), [&](int tone) { return (tone - key) % 12 == 0; });
}

}  // namespace

Band::Band(int tempo, int meter, std::string_view text) : m_beatSeconds(60. / tempo), m_meter(meter) {
  double at = 0;
  for (const auto& bar : bars(text))
    for (const std::string& name : bar) {
      const std::string kind = name.substr(0, name.find('/'));
      const bool minor = kind.find('m') != std::string::npos;
      std::vector<int> tones{0, minor ? 3 : 4, 7};
      if (kind.back() == '7') tones.push_back(10);
      // Without a slash find() gives npos, and npos + 1 is 0, so the whole name is read and the
      // root becomes the bass.
      const int root = keyOf(kind), low = keyOf(name.substr(name.find('/') + 1));
      // The chords of a bar share it equally. The bass is folded into 40 to 51: E gives 40, C
      // gives 48 and D sharp 51.
      m_chords.push_back({at, double(m_meter) / bar.size(), 40 + (low + 8) % 12,
                          lead(root, tones, m_chords.empty() ? std::vector<int>{} : m_chords.back().tones), name});
      at += m_chords.back().length;
    }
  m_left.resize(size_t(std::lround(at * 60 * rate / tempo)));
  m_right = m_echo = m_left;
}

const Chord& Band::chord(double at) const {
  // Needs at least one chord and a time not below zero; a time past the end gets the last chord.
  // The 1e-6 absorbs rounding where chords divide a bar into thirds.
  return *std::prev(std::upper_bound(m_chords.begin(), m_chords.end(), at + 1e-6,
                                     [](double time, const Chord& chord) { return time < chord.at; }));
}

std::vector<Note> Band::read(int bar, std::string_view text) const {
  std::vector<Note> notes;
  for (const auto& words : bars(text)) {
    // bar counts from 0 on entry; after the ++ it is the number for messages, and bar * m_meter is
    // the end of this bar.
    double at = bar++ * m_meter;
    for (const std::string& word : words) {
      const size_t colon = word.find(':');
      // Lengths are written in eighths: "A4:3" lasts 1.5 beats, and "A4" alone one beat.
      const double length = colon == std::string::npos ? 1 : std::stod(word.substr(colon + 1)) / 2;
      const std::string name = word.substr(0, colon);
      if (name != "-") {
        // "A4" gives 9 + 48 + 12 = 69. The octave is the last character, so it has just one digit.
        const int key = keyOf(name) + 12 * (name.back() - '0') + 12;
        const bool strong = std::fmod(at - chord(at).at, m_meter % 2 ? m_meter : 2) == 0;
        if (strong && length >= 1 && !contains(chord(at), key))  // nobody proofreads by ear
          std::cerr << "bar " << bar << ": " << name << " on " << chord(at).name << '\n';
        notes.push_back({at, length, key});
      }
      at += length;
    }
    if (std::abs(at - bar * m_meter) > 1e-6)
      throw std::runtime_error("bar " + std::to_string(bar) + " isn't full: " + std::string(text));
  }
  return notes;
}

void Band::play(Player player, double lufs, double pan, const std::vector<Event>& events) {
  Clip line{Wave(m_left.size()), {}, true};
  for (const auto& [at, hertz, length, force] : events) {  // people are never quite on time
    // The .011 leaves room for the scatter: a roll of -1 still puts a note on beat 0 at .006,
    // inside the buffer.
    const double time = at * m_beatSeconds + .011 + .005 * m_dice.roll();
    lay(line.left, player(hertz, length * m_beatSeconds, force * (1 + .08 * m_dice.roll())), time, 1);
  }
  // Tails that ring past the end are cut here, so that the line matches the buffers again.
  line.left.resize(m_left.size());
  // The part is measured alone and brought to lufs. pan runs from -1, left, to 1, right; at 0 both
  // factors are 1, and at -1 they are 1.41 and 0, so the power stays the same.
  const double gain = std::pow(10, (lufs - loudness(line, true)) / 20), turn = tau / 8 * (1 + pan);
  for (size_t i = 0; i < m_left.size(); ++i) {
    line.left[i] *= float(swell(double(i) / rate, double(m_left.size()) / rate, 1e-9, .09));
    m_left[i] += float(line.left[i] * gain * std::cos(turn) * std::sqrt(2));
    m_right[i] += float(line.left[i] * gain * std::sin(turn) * std::sqrt(2));
    m_echo[i] += float(line.left[i] * gain);
  }
}

void Band::tune(Player player, double lufs, double pan, int bar, std::string_view text, int shift) {
  std::vector<Event> events;
  for (const Note& note : read(bar, text))
    events.push_back({note.at, pitch(note.key + shift), note.length, std::fmod(note.at, m_meter) == 0 ? .78 : .67});
  play(player, lufs, pan, events);
}

// A second voice: the next tone of the chord below the tune, held while the tune runs on.
void Band::second(Player player, double lufs, double pan, int bar, std::string_view text, int shift) {
  std::vector<Event> events;
  for (const Note& note : read(bar, text)) {
    // A note shorter than a beat starts no new tone but stretches the held one to its own end,
    // unless it is the very first.
    if (note.length < 1 && !events.empty()) {
      events.back().length = note.at + note.length - events.back().at;
      continue;
    }
    // Starts three semitones down, so the voices keep at least a minor third apart: over C, a tune
    // on 72 passes 69 and 68 and finds 67.
    int key = note.key - 3;
    while (!contains(chord(note.at), key)) --key;
    events.push_back({note.at, pitch(key + shift), note.length, .65});
  }
  play(player, lufs, pan, events);
}

void Band::steps(Player player, double lufs, double pan, int from, int to, std::string_view signs) {
  std::vector<Event> events;
  for (int step = 0; step < (to - from) * m_meter * 2; ++step) {
    const double at = from * m_meter + step / 2.;
    const char sign = signs[step % signs.size()];
    if (sign == '.') {
      if (!events.empty()) events.back().length += .5;
      continue;
    }
    const Chord& now = chord(at);
    int key = now.bass + (sign == 'o' ? 12 : 0);
    if (sign == 'f')
      for (key += 5; !contains(now, key);) ++key;
    if (sign >= '0' && sign <= '9')
      key = now.tones[(sign - '0') % now.tones.size()] + 12 * int((sign - '0') / now.tones.size());
    events.push_back({at, pitch(key), .5, std::fmod(at, m_meter) == 0 ? .75 : .6});
  }
  play(player, lufs, pan, events);
}

void Band::hold(Player player, double lufs, double pan, int from, int to, int shift) {
  std::vector<Event> events;
  // Holds indices into events, because pointers would break when events grows.
  std::vector<std::pair<int, size_t>> held;  // a tone that two chords share sounds on
  for (const Chord& now : m_chords) {
    if (now.at < from * m_meter || now.at >= to * m_meter) continue;
    std::vector<std::pair<int, size_t>> next;
    for (const int tone : now.tones) {
      const auto old = std::find_if(held.begin(), held.end(), [&](const auto& one) { return one.first == tone; });
      // The length is tested before it grows, so in 4/4 a tone of 4 beats may still become 8, and
      // then it is struck anew.
      if (old != held.end() && events[old->second].length < 2 * m_meter) {
        events[old->second].length += now.length;
        next.push_back(*old);
      } else {
        next.emplace_back(tone, events.size());
        events.push_back({now.at, pitch(tone + shift), now.length, .6});
      }
    }
    held = next;
  }
  play(player, lufs, pan, events);
}

void Band::beat(Player player, double hertz, double seconds, double lufs, double pan, int from, int to,
                std::string_view signs) {
  std::vector<Event> events;
  for (int step = 0; step < (to - from) * m_meter * 2; ++step)
    if (const char sign = signs[step % signs.size()]; sign != '.')
      events.push_back({from * m_meter + step / 2., hertz, seconds / m_beatSeconds, sign == 'X' ? .8 : .45});
  play(player, lufs, pan, events);
}

// At the end the hands damp the strings and only the hall rings on, into the start. There the
// ends meet at zero for a moment, so that neither the first note nor the loop can click.
Clip Band::finish(double hallSeconds, double echoes) const {
  Clip clip = hall(m_echo, hallSeconds, true);
  // echoes is the level of the hall against the dry mix in dB: at -12 the hall ends up at a
  // quarter of its amplitude.
  const double wet = std::pow(10, (loudness({m_left, m_right, true}, true) + echoes - loudness(clip, true)) / 20);
  for (auto [side, dry] : {std::pair(&clip.left, &m_left), std::pair(&clip.right, &m_right)}) {
    Filter light;
    for (size_t i = 0; i < side->size(); ++i) {
      const double ends = swell(double(i) / rate, double(side->size() - 1) / rate, .006, .006);
      // The fade goes on before the filter and once more after it, because the filter still rings
      // when its input has reached zero.
      light.run(ends * ((*dry)[i] + wet * (*side)[i]), 2200);
      (*side)[i] = float(ends * (light.low + light.band / .7 + 1.7 * light.high));  // a little sun on top
    }
  }
  return clip;
}
