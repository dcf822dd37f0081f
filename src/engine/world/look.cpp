/*
 * Hands out the light settings of the world's places and the quality settings, each made once on
 * the first call and then shared by reference. The presets are constant, so a scene picks one by
 * copying it into the writable World(), which starts as a copy of Day(). The Look objects are
 * created with new and not deleted here, so references to them also hold while other static
 * objects are destroyed at exit.
 */
#include "engine/world/look.h"

namespace engine {

// The world is always seen along yaw 135; the sun stands to the left behind the camera.
const Look& Look::Day() {
  // The initialisers must stand in the order in which Look declares its fields, or C++20 refuses
  // them. Fields left out keep the defaults of the struct, here fogStart 17, fogLength 60 and
  // fogMost 1.
  static const auto* look = new Look{.toSun = Vector3(0.092f, 0.86f, 0.686f).Normalised(),
                                     .sun = {1.10f, 1.03f, 0.90f},
                                     .shade = {0.62f, 0.60f, 0.72f},
                                     .sky = {0.055f, 0.062f, 0.07f},
                                     .bounce = {0.16f, 0.12f, 0.06f},
                                     .fog = Color::Hex(0xD9E4D2),
                                     .zenith = Color::Hex(0xA9D0DC),
                                     .tilt = 0.1f};
  return *look;
}
const Look& Look::Cave() {
  static const auto* look = new Look{.toSun = Vector3(-0.106f, 0.9f, 0.601f).Normalised(),
                                     .sun = {0.80f, 0.74f, 0.78f},
                                     .shade = {0.42f, 0.42f, 0.62f},
                                     .sky = {0.03f, 0.04f, 0.07f},
                                     .bounce = {0.10f, 0.08f, 0.12f},
                                     .fog = Color::Hex(0x2A2740),
                                     .zenith = Color::Hex(0x1A1828),
                                     .fogStart = 12,
                                     .fogLength = 34,
                                     .lampColour = {0.95f, 0.62f, 0.32f}};
  return *look;
}
const Look& Look::Mist() {
  static const auto* look = new Look{.toSun = Vector3(0.092f, 0.86f, 0.686f).Normalised(),
                                     .sun = {0.90f, 0.95f, 0.98f},
                                     .shade = {0.54f, 0.58f, 0.80f},
                                     .sky = {0.04f, 0.06f, 0.08f},
                                     .bounce = {0.06f, 0.14f, 0.14f},
                                     .fog = Color::Hex(0xA4C4DC),
                                     .zenith = Color::Hex(0x8C94CC),
                                     .fogStart = 10,
                                     .fogLength = 24,
                                     .lampColour = {0.50f, 0.42f, 0.20f}};
  return *look;
}
const Look& Look::Embers() {
  static const auto* look = new Look{.toSun = Vector3(-0.106f, 0.9f, 0.601f).Normalised(),
                                     .sun = {1.00f, 0.90f, 0.84f},
                                     .shade = {0.54f, 0.44f, 0.56f},
                                     .sky = {0.03f, 0.03f, 0.05f},
                                     .bounce = {0.60f, 0.22f, 0.06f},
                                     .fog = Color::Hex(0x48242C),
                                     .zenith = Color::Hex(0x22141E),
                                     .fogStart = 14,
                                     .fogLength = 36,
                                     .lampColour = {0.95f, 0.55f, 0.24f}};
  return *look;
}
// Seen by a camera that looks along z.
const Look& Look::Stage() {
  // The z of toSun is negative because this camera looks along z: the light comes from the
  // viewer's side, from above and the left. With fogMost at 0 instead of the default 1, fog and
  // zenith need no colours here.
  static const auto* look = new Look{.toSun = Vector3(-0.5f, 0.75f, -0.8f).Normalised(),
                                     .sun = {1.10f, 1.03f, 0.92f},
                                     .shade = {0.66f, 0.60f, 0.68f},
                                     .sky = {0.05f, 0.05f, 0.055f},
                                     .bounce = {0.16f, 0.12f, 0.07f},
                                     .fogMost = 0};
  return *look;
}
Look& Look::World() {
  // The copy is made on the first call only, and writing to it leaves Day() as it was. Assigning a
  // whole preset later also replaces lamps, spots and watched, which the presets leave empty, so a
  // scene must fill those in afterwards.
  static auto* look = new Look(Day());
  return *look;
}
Quality& Quality::Settings() {
  static Quality settings;
  return settings;
}

}  // namespace engine
