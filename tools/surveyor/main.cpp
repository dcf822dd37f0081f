// Finds out where one can walk: surveyor CONTENT [SCENE]
// Reads the scenes in Zone/ with their models and writes the cells to Grid/. With a scene's name it draws that map
// instead, so that whoever places a person or a monster can see where there is room.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

namespace fs = std::filesystem;

struct Point {
  float x, y, z;
};
using Triangle = std::array<Point, 3>;
using Cell = std::pair<int, int>;  // x, z

// The triangles of a model at rest. Its parts may be moved, not turned.
std::vector<Triangle> ReadModel(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  const std::string bytes(std::istreambuf_iterator<char>(in), {});
  if (bytes.size() < 28) throw std::runtime_error(file.string() + ": no model");
  uint32_t length = 0;
  std::memcpy(&length, &bytes[12], 4);
  const auto json = nlohmann::json::parse(bytes.substr(20, length));
  const char* data = bytes.data() + 28 + length;
  const auto start = [&](const nlohmann::json& accessor) {
    return data + json["bufferViews"][accessor["bufferView"].get<int>()].value("byteOffset", 0) +
           accessor.value("byteOffset", 0);
  };
  std::vector<Triangle> triangles;
  const std::function<void(int, Point)> read = [&](int index, Point at) {
    const auto& node = json["nodes"][index];
    const auto move = node.value("translation", std::vector<float>{0, 0, 0});
    at = {at.x + move[0], at.y + move[1], at.z + move[2]};
    if (node.contains("mesh"))
      for (const auto& part : json["meshes"][node["mesh"].get<int>()]["primitives"]) {
        const auto& places = json["accessors"][part["attributes"]["POSITION"].get<int>()];
        const auto& corners = json["accessors"][part["indices"].get<int>()];
        const int stride = json["bufferViews"][places["bufferView"].get<int>()].value("byteStride", 12);
        for (int i = 0; i + 2 < corners["count"].get<int>(); i += 3) {
          Triangle triangle;
          for (int k = 0; k < 3; ++k) {
            uint16_t corner = 0;
            std::memcpy(&corner, start(corners) + (i + k) * 2, 2);
            std::memcpy(&triangle[k], start(places) + size_t(corner) * stride, sizeof(Point));
            triangle[k] = {triangle[k].x + at.x, triangle[k].y + at.y, triangle[k].z + at.z};
          }
          triangles.push_back(triangle);
        }
      }
    for (const int child : node.value("children", std::vector<int>{})) read(child, at);
  };
  read(0, {0, 0, 0});
  return triangles;
}

// Light, and blades that bend.
bool IsInNobodysWay(const std::string& model) {
  return model == "light" || model == "glow" || model.starts_with("grass") || model.starts_with("flowers");
}

class Map {
 public:
  Map(const fs::path& content, const std::string& scene) {
    std::map<std::string, std::vector<Triangle>> models;
    std::ifstream in(content / "Zone" / (scene + ".scene"));
    for (std::string text; std::getline(in, text);) {
      std::istringstream line(text.substr(0, text.find('#')));
      std::string model;
      float x = 0, y = 0, z = 0, yaw = 0, scale = 1;
      if (!(line >> model) || IsInNobodysWay(model)) continue;
      if (model == "walk") {
        float right = 0, bottom = 0;
        line >> x >> z >> right >> bottom;
        m_limits.push_back({x, z, right, bottom});
        continue;
      }
      line >> x >> y >> z >> yaw >> scale;
      if (model == "hero") {
        m_hero = {int(std::lround(x)), int(std::lround(z))};
        continue;
      }
      if (!models.contains(model)) models[model] = ReadModel(content / "Models" / (model + ".glb"));
      const float c = std::cos(yaw * float(M_PI) / 180), s = std::sin(yaw * float(M_PI) / 180);
      for (Triangle triangle : models[model]) {
        for (Point& p : triangle)
          p = {x + (p.x * c + p.z * s) * scale, y + p.y * scale, z + (p.z * c - p.x * s) * scale};
        Mark(triangle);
      }
    }
    Reach();
    CloseNiches();
  }

  const std::set<Cell>& Walkable() const { return m_walkable; }

  void Draw() const {
    int left = 0, right = 0, top = 0, bottom = 0;
    for (const auto& [x, z] : m_walkable) {
      left = std::min(left, x);
      right = std::max(right, x);
      top = std::min(top, z);
      bottom = std::max(bottom, z);
    }
    std::printf("x from %d to %d; @ is 0 0\n", left, right);
    for (int z = top; z <= bottom; ++z) {
      std::printf("%4d ", z);
      for (int x = left; x <= right; ++x)
        std::putchar(!x && !z ? '@' : m_walkable.contains({x, z}) ? (x % 10 && z % 10 ? '.' : ',') : '#');
      std::putchar('\n');
    }
  }

 private:
  static constexpr int kFine = 4;          // samples to a cell's side
  static constexpr float kShoulder = .4f;  // half the width of a walker

  // Notes where a triangle is ground, and where it stands in the way of a walker.
  void Mark(const Triangle& t) {
    const auto [a, b, c] = t;
    const float low = std::min({a.y, b.y, c.y}), high = std::max({a.y, b.y, c.y});
    if (low > 1.5f || (high > .015f && high < .12f)) return;  // a roof; or clover, which one walks over
    const float length =
        std::max({std::hypot(b.x - a.x, b.y - a.y, b.z - a.z), std::hypot(c.x - a.x, c.y - a.y, c.z - a.z),
                  std::hypot(c.x - b.x, c.y - b.y, c.z - b.z)});
    const int steps = std::max(1, int(length * kFine * 2));
    for (int i = 0; i <= steps; ++i)
      for (int j = 0; i + j <= steps; ++j) {
        const float u = float(i) / steps, v = float(j) / steps, w = 1 - u - v;
        const float y = a.y * w + b.y * u + c.y * v;
        const Cell place{int(std::floor((a.x * w + b.x * u + c.x * v) * kFine)),
                         int(std::floor((a.z * w + b.z * u + c.z * v) * kFine))};
        if (high <= .015f) m_ground.insert(place);
        else if (y > .1f && y < 1.5f) m_blocked.insert(place);
      }
  }

  bool Free(const Cell& cell) const {
    const auto [x0, z0] = cell;
    const auto holds = [&](const std::array<float, 4>& limit) {
      return x0 >= limit[0] && z0 >= limit[1] && x0 <= limit[2] && z0 <= limit[3];
    };
    if (!m_limits.empty() && std::none_of(m_limits.begin(), m_limits.end(), holds)) return false;
    const int reach = int(std::ceil(kShoulder * kFine));
    for (int x = -reach; x <= reach; ++x)
      for (int z = -reach; z <= reach; ++z) {
        const Cell place{cell.first * kFine + x, cell.second * kFine + z};
        if (std::hypot(x, z) <= reach && (m_blocked.contains(place) || !m_ground.contains(place))) return false;
      }
    return true;
  }

  // The cells that can be reached from where the player stands.
  void Reach() {
    std::vector<Cell> open{m_hero};
    if (Free(m_hero)) m_walkable.insert(m_hero);
    while (!open.empty()) {
      const auto [x, z] = open.back();
      open.pop_back();
      for (const Cell& next : {Cell{x + 1, z}, Cell{x - 1, z}, Cell{x, z + 1}, Cell{x, z - 1}})
        if (!m_walkable.contains(next) && Free(next)) {
          m_walkable.insert(next);
          open.push_back(next);
        }
    }
  }

  // A player who slides along a wall would be caught in a gap that leads nowhere.
  void CloseNiches() {
    const auto isNiche = [&](const Cell& cell) {
      const auto [x, z] = cell;
      return m_walkable.contains({x + 1, z}) + m_walkable.contains({x - 1, z}) + m_walkable.contains({x, z + 1}) +
                 m_walkable.contains({x, z - 1}) <
             2;
    };
    while (std::erase_if(m_walkable, isNiche) > 0) {}
  }

  Cell m_hero{0, 0};
  std::vector<std::array<float, 4>> m_limits;  // left, top, right, bottom
  std::set<Cell> m_ground, m_blocked, m_walkable;
};

// The version 0.1, the number of cells, and x and z of each, all little-endian.
void Write(const fs::path& file, const std::set<Cell>& cells) {
  fs::create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  const auto number = [&](uint64_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.put(char(value >> 8 * i));
  };
  number(std::bit_cast<uint64_t>(0.1), 8);
  number(cells.size(), 4);
  for (const auto& [x, z] : cells) {
    number(uint32_t(x), 4);
    number(uint32_t(z), 4);
  }
}

}  // namespace

int main(int count, char** words) try {
  if (count < 2) {
    std::puts("surveyor CONTENT [SCENE]");
    return 2;
  }
  const fs::path content = words[1];
  if (count > 2) {
    Map(content, words[2]).Draw();
    return 0;
  }
  for (const auto& entry : fs::directory_iterator(content / "Zone")) {
    if (entry.path().extension() != ".scene") continue;
    const std::string scene = entry.path().stem();
    const Map map(content, scene);
    // Large monsters ask for a grid of their own; the same cells serve them here.
    for (const char* size : {"", "Big"}) Write(content / "Grid" / (scene + size + ".bytes"), map.Walkable());
    std::printf("%-8s %zu cells\n", scene.c_str(), map.Walkable().size());
  }
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
