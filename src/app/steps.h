#pragma once

// Moments at which many features have something to do, always in the same order. steps.inc lists the steps; a feature
// defines its own:   void CharacterEnd::Quests() { … }
// A step that throws is logged; the others still run.
#define STEP(moment, name) \
  namespace moment {       \
  void name();             \
  }
#include "app/steps.inc"
#undef STEP

enum class Moment {
  TablesReady,     // all tables are parsed: build what is looked up in them
  LoginBegins,     // the login scene is there, its screen not yet
  FirstEntry,      // just before the first visit to the world
  AssetsClosed,    // the archives of the last scene have been closed
  CharacterEnd,    // the player leaves a character: forget all that is known of it
  ZoneBegins,      // the scene of a zone is there …
  DungeonBegins,   // … of a dungeon, an arena, a wedding …
  WorldBegins,     // … or of the open world
  ZoneFirstFrame,  // before the first ZoneFrame
  ZoneFrame,       // every frame
  ZoneEnds,
  WorldLeft,     // … and no other zone follows
  Arrival,       // the loading screen has gone, and the server knows it
  FirstArrival,  // the same for the first zone of a visit, before Arrival
  QuietArrival,  // the same where nothing else asks for the player: no fight, no guide. Waiting screens open
  ArrivalDone,   // after all of these
  JourneyOff,    // the player sets out anew, or has to stay: forget where it was going, and what for
  Count
};

struct NamedStep {
  const char* name;
  void (*run)();
};
std::vector<NamedStep>& StepsOf(Moment moment);
void RunSteps(Moment moment);
