#pragma once
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/math.h"

// A thin layer over OpenGL ES 3.0. While nothing can be drawn (headless, or before the window is open) all of it may be
// called and does nothing, so drawing code needs no test for it.
namespace engine::gpu {

bool Available();
bool& ByProcessor();  // there is no graphics card: a pixel costs more than a call

enum class Blend : std::uint8_t { None, Alpha, Premultiplied, Add, Multiply };
enum class Depth : std::uint8_t { None, Test, Write, Overwrite };  // Write also tests; Overwrite doesn't
enum class Cull : std::uint8_t { None, Back, Front };

struct State {
  Blend blend = Blend::Alpha;
  Depth depth = Depth::None;
  Cull cull = Cull::None;
  bool colour = true;  // false: only depth is written
  bool operator==(const State&) const = default;
};
void Use(const State& state);
void Clip(const Rect& pixels);  // limits drawing to these pixels, counted from the bottom left
void NoClip();
void DepthRange(float near, float far);  // 0 and 1 for the whole range

enum class Kind : std::uint8_t { Float, Byte, UByte, Index };  // Byte −1…1, UByte 0…1, Index a whole number in a byte

struct Attribute {
  int location, count;
  Kind kind;
  int offset;  // in the vertex
};

enum class Usage : std::uint8_t { Static, Dynamic };

// Vertices with their layout, and the order in which they form triangles.
class Geometry {
 public:
  Geometry(std::initializer_list<Attribute> layout, int stride) : m_layout(layout), m_stride(stride) {}
  Geometry(const Geometry&) = delete;
  Geometry& operator=(const Geometry&) = delete;
  ~Geometry();
  void SetVertices(const void* data, std::size_t bytes, Usage usage = Usage::Static);
  void SetIndices(std::span<const std::uint16_t> indices, Usage usage = Usage::Static);
  void SetIndices(std::span<const std::uint32_t> indices, Usage usage = Usage::Static);
  void Draw(int first, int count, int copies = 1) const;  // indices; with the program and state in use
  void Draw() const { Draw(0, m_count); }
  int Count() const { return m_count; }

 private:
  void Fill(unsigned target, unsigned& buffer, const void* data, std::size_t bytes, Usage usage);
  void SetIndices(const void* data, std::size_t count, int size, Usage usage);
  std::vector<Attribute> m_layout;
  std::size_t m_vertexRoom = 0, m_indexRoom = 0;
  unsigned m_array = 0, m_vertices = 0, m_indices = 0;
  int m_stride, m_count = 0, m_indexSize = 2;
};

// A compiled pair of shaders. Sources have no #version line; `options` are words that become #defines.
class Program {
 public:
  Program(std::string name, std::string_view vertex, std::string_view fragment, std::string_view options = "");
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;
  ~Program();
  void Use() const;
  int Find(const std::string& input) const;  // −1 for an unknown one; setting that is harmless
  // These set inputs of the program in use.
  static void Set(int input, int value);
  static void Set(int input, float value);
  static void Set(int input, const Vector3& value);
  static void Set(int input, const Vector4& value);
  static void Set(int input, const Color& value) { Set(input, Vector4{value.r, value.g, value.b, value.a}); }
  static void Set(int input, const Matrix& value);
  static void Set(int input, std::span<const Vector4> values);
  template <class T>
  void Set(const std::string& input, const T& value) const {
    Set(Find(input), value);
  }

 private:
  std::string m_name;
  unsigned m_program = 0;
  mutable std::unordered_map<std::string, int> m_inputs;
};

// What has been drawn since the frame began.
struct Counts {
  int calls = 0, triangles = 0;
};
Counts& Drawn();

}  // namespace engine::gpu
