#pragma once
#include <optional>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {

enum class Shadows : std::uint8_t { None, Spots, Map };  // Spots are round ones under the figures, for slow phones

// The light of a place.
struct Look {
  Vector3 toSun;                                               // direction
  Vector3 sun, shade, sky, bounce;                             // light of each kind; bounce comes up from the ground
  Color fog, zenith;                                           // the sky goes from one to the other
  float fogStart = 17, fogLength = 60, fogMost = 1, tilt = 0;  // tilt moves the horizon on the picture
  Vector3 lampColour;
  std::vector<Vector4> lamps;      // place and strength; the four nearest shine
  std::vector<Matrix> spots;       // soft shadows of still things, for Shadows::Spots
  std::optional<Vector3> watched;  // scenery that would hide this place melts away

  static const Look& Day();
  static const Look& Cave();
  static const Look& Mist();
  static const Look& Embers();
  static const Look& Stage();  // for figures among widgets
  static Look& World();        // what the cameras of the world use; scenes write it
};

// Settings of the picture.
struct Quality {
  Shadows shadows = Shadows::Map;
  bool rim = true, fog = true, bloom = true;
  static Quality& Settings();
  static Quality Low() { return {.shadows = Shadows::Spots, .bloom = false}; }  // for slow devices
};

}  // namespace engine
