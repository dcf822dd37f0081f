#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/draw/gpu.h"

namespace engine {
class InputName;
class Material;
struct DrawPass;

// The layout of vertices: a figure's (parts and inks), or a mesh's or particle's.
enum class Vertices : std::uint8_t { Figure, Mesh };

// What the game sets in a figure's material, as light on the figure.
struct Tint {
  Color light;
  float gone = 0;  // 0 there … 1 vanished
  static Tint Of(const Material& material);
  bool operator==(const Tint&) const = default;
};

// A way to draw surfaces, known by name. All of them come from the few programs of shader_sources.h.
class Shader {
 public:
  enum class Family : std::uint8_t { Lit, Effect };
  std::string name;
  Family family = Family::Lit;
  gpu::State state;
  int queue = 2000;      // 2500 and above: drawn after everything solid, far ones first
  std::string options;   // words of shader_sources.h
  bool preview = false;  // lit like a figure on a stage

  static const Shader& Find(std::string_view name);  // the standard one for an unknown name, logged once
  static bool Exists(std::string_view name);

  bool Reads(InputName input) const;  // lets callers skip values that are costly to find

  // Prepares for drawing in this pass; the caller then sets the inputs of each draw.
  const gpu::Program& Begin(const DrawPass& pass, Vertices vertices, const Material& material) const;
  const gpu::Program& Begin(const DrawPass& pass, Vertices vertices, const Material& material, const Tint& tint) const;

 private:
  struct Variant {
    std::unique_ptr<gpu::Program> program;
    long pass = -1;
  };
  mutable std::vector<std::optional<bool>> m_reads;  // by the number of the input
  mutable std::array<Variant, 16> m_variants;        // for figures or meshes, with lamps, with shadows, vanishing
};

}  // namespace engine
