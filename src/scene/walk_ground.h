#pragma once
#include <string>
#include <vector>

#include "config/walk_grid.h"
#include "engine/world/collider.h"

// The ground on which one can walk, as flat as the floor. Rays hit it on the walkable cells of its map only.
class WalkGround final : public Collider {
 public:
  std::vector<Vector3> corners;  // of its triangles, three each

  const std::string& Map() const { return m_map; }
  void SetMap(const std::string& map);
  Bounds Box() const override { return m_box; }
  std::optional<float> Hit(const Ray& ray, float longest) const override;

 private:
  std::string m_map;
  WalkGrid m_grid{{}};
  Bounds m_box;
};
