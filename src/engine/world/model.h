#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/platform/resource.h"
#include "engine/world/animator.h"

namespace engine {
namespace gpu {
class Geometry;
}

inline constexpr int kMostParts = 60, kMostInks = 32;  // in one draw call

// A model file: parts that move rigidly, inks, named places, clips.
class Model final : public Asset {
 public:
  struct Corner {  // of a triangle, as the card reads it
    Vector3 place;
    std::int8_t normal[4];
    std::uint8_t colour[4];  // as seen on the screen; alpha is the darkness of corners, 1 in the open
    std::uint8_t part, ink, unused[2];
  };
  struct Node {
    std::string name;
    int parent = -1;
    Vector3 position, scale{1, 1, 1};
    Quaternion rotation;
    int part = -1;  // its number among those with triangles
  };
  struct Ink {
    std::string name;
    Color colour;
    bool glow = false;  // shines by itself
  };
  std::vector<Node> nodes;  // a parent stands before its children
  std::vector<Ink> inks;
  std::vector<Corner> corners;
  std::vector<std::uint32_t> triangles;  // clockwise from the front
  std::vector<base::Shared<Clip>> clips;
  Bounds box;  // at rest
  int parts = 0;

  static base::Shared<Model> Read(const std::string& bytes);        // binary glTF; throws for damaged ones
  std::vector<Matrix> PartsAtRest(const Matrix& place = {}) const;  // by part number, for a model that stands there
  base::Shared<Clip> FindClip(std::string_view name) const;
  // All clips as states, "std" (standing) first; null without clips.
  base::Shared<AnimationController> Controller() const;

 private:
  mutable base::Shared<AnimationController> m_controller;
};

// Triangles of models for the card, from one model or many.
std::unique_ptr<gpu::Geometry> MakeGeometry(const std::vector<Model::Corner>& corners,
                                            const std::vector<std::uint32_t>& triangles);

}  // namespace engine
