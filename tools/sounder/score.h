// A small band that plays from text.
//   Chords: "G | D/F# | Am D7 |", the chords of a bar share it evenly.
//   Tunes:  "D5:3 E5:1 G5 - |", lengths in half beats (2 when none is given), "-" rests.
//   Steps:  one sign per half beat, over and over. For strings: r root, f fifth, o octave,
//           0 to 9 up the chord; for drums: X loud, x soft. "." lets the last one ring.
#pragma once

#include "sound.h"

struct Note {
  double at, length;  // in beats
  int key;
};

struct Chord {
  double at, length;
  int bass;
  std::vector<int> tones;  // led from chord to chord by the shortest way
  std::string name;
};

class Band {
 public:
  Band(int tempo, int meter, std::string_view chords);

  // Every line is played by itself, measured, and set to its level in LUFS.
  void tune(Player player, double lufs, double pan, int bar, std::string_view text, int shift = 0);
  void second(Player player, double lufs, double pan, int bar, std::string_view text, int shift = 0);
  void steps(Player player, double lufs, double pan, int from, int to, std::string_view signs);
  void hold(Player player, double lufs, double pan, int from, int to, int shift = 0);
  void beat(Player player, double hertz, double seconds, double lufs, double pan, int from, int to,
            std::string_view signs);

  Clip finish(double hallSeconds, double echoes) const;  // echoes: LU against the band

 private:
  struct Event {
    double at, hertz, length, force;
  };
  const Chord& chord(double at) const;
  std::vector<Note> read(int bar, std::string_view text) const;
  void play(Player player, double lufs, double pan, const std::vector<Event>& events);

  double m_beatSeconds;
  int m_meter;
  std::vector<Chord> m_chords;
  Wave m_left, m_right, m_echo;
  Dice m_dice{1};
};
