// The small people: players, townspeople, and monsters that walk upright.
#pragma once
#include "model.h"

struct Person {
  int coat = 0x3F6B6B, trim = 0xE6C98C, skin = 0xF6CDA6, pants = 0x574A48, boots = 0x6B4630, eye = 0x7A4E34,
      brow = 0x5A3826, belt = 0x5B3A28;
  bool woman = false;
  float skirt = .40f;  // where the hem hangs
  int scarf = 0;
  int cuff = 0;      // colour of the cuffs, if not that of the trim
  bool boot = true;  // turned-down boot tops
};
void person(Model& m, const Person& p);  // body, face, dummies
void walkClips(Model& m);                // std, run and the rest that everyone shares
void playerClips(Model& m, char job);    // k knight, m mage, a archer
Field torso(const Person& p);
void hair(Model& m, int style, int colour, std::string slot = "hair");  // into the current part
void mantle(Model& m, int colour, int hem, float y0, float wide = 1);   // a cape as its own part
