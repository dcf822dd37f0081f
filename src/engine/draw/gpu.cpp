/*
 * Wraps OpenGL for the rest of the drawing layer and remembers the state and program last set, to
 * skip repeated calls. To draw, fill a Geometry, put a State and a Program in use and set the
 * program's inputs; then Geometry::Draw sends the indices and adds to the counts. Code that calls
 * OpenGL directly must be followed by ForgetState, or the next Use may skip a call that is needed.
 */
#include "engine/draw/gpu.h"

#include <epoxy/gl.h>

#include "base/log.h"
#include "engine/draw/gpu_device.h"

namespace engine::gpu {
namespace {
bool g_available = false, g_byProcessor = false;
const State* g_state = nullptr;  // null: not known
State g_used;
unsigned g_program = 0;

void Switch(unsigned what, bool on) {
  if (on) glEnable(what);
  else glDisable(what);
}

unsigned Compile(const std::string& name, unsigned kind, std::string_view options, std::string_view text) {
  // GLSL wants the version before all else, so it is added here, and the defines follow ahead of
  // the text.
  std::string source = "#version 300 es\n";
  // A processor emulates half precision, which is slower than full precision.
  if (g_byProcessor) source += "#define mediump highp\nprecision highp sampler2D;\n";
  // The last word has no blank after it, hence the limit on what is removed. Two blanks in a row
  // give an empty word, which is skipped.
  while (!options.empty()) {
    auto word = options.substr(0, options.find(' '));
    options.remove_prefix(std::min(options.size(), word.size() + 1));
    if (!word.empty()) source += "#define " + std::string(word) + "\n";
  }
  source += text;
  unsigned shader = glCreateShader(kind);
  const char* start = source.c_str();
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  // A failed shader is still returned. Linking then fails as well, so the log shows both messages.
  if (!good) {
    char why[2000] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    base::LogError("shader " + name + ": " + why);
  }
  return shader;
}
}  // namespace

bool Available() { return g_available; }
bool& ByProcessor() { return g_byProcessor; }
void SetAvailable(bool available) {
  g_available = available;
  // glGetString needs a current context, so the context must be made before this is called with
  // true. llvmpipe is Mesa's renderer on the processor.
  auto* device = available ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : nullptr;
  g_byProcessor = device && std::string_view(device).starts_with("llvmpipe");
  ForgetState();
}
void ForgetState() {
  g_state = nullptr;
  g_program = 0;
}

TargetKeeper::TargetKeeper() {
  if (!g_available) return;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &m_read);
  glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &m_draw);
  glGetIntegerv(GL_VIEWPORT, m_view);
}
TargetKeeper::~TargetKeeper() {
  if (!g_available) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(m_read));
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, static_cast<unsigned>(m_draw));
  glViewport(m_view[0], m_view[1], m_view[2], m_view[3]);
}

void Use(const State& s) {
  if (!g_available || (g_state && g_used == s)) return;
  Switch(GL_BLEND, s.blend != Blend::None);
  // The target's alpha stays its coverage, so that it can be laid over something else.
  if (s.blend == Blend::Alpha)
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // The colour already holds its alpha here, so the source counts in full. Coverage grows as with
  // Blend::Alpha: 0.5 over 0.5 gives 0.5 + 0.5 × 0.5 = 0.75.
  if (s.blend == Blend::Premultiplied) glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Add and Multiply change the colour only; the factors 0 and 1 keep the target's alpha.
  if (s.blend == Blend::Add) glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
  if (s.blend == Blend::Multiply) glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
  Switch(GL_DEPTH_TEST, s.depth != Depth::None);
  // OpenGL writes no depth while the depth test is off. So Overwrite keeps the test on and lets
  // everything pass with GL_ALWAYS.
  glDepthMask(s.depth == Depth::Write || s.depth == Depth::Overwrite);
  glDepthFunc(s.depth == Depth::Overwrite ? GL_ALWAYS : GL_LEQUAL);
  Switch(GL_CULL_FACE, s.cull != Cull::None);
  // Front faces run clockwise, the opposite of OpenGL's default; the index order of meshes must
  // match.
  glFrontFace(GL_CW);
  glCullFace(s.cull == Cull::Front ? GL_FRONT : GL_BACK);
  glColorMask(s.colour, s.colour, s.colour, s.colour);
  // A copy, since the caller's state may be a temporary.
  g_used = s;
  g_state = &g_used;
}
void Clip(const Rect& p) {
  if (!g_available) return;
  glEnable(GL_SCISSOR_TEST);
  // The edges are rounded, not the size, so that neighbours share an edge without gap or overlap:
  // edges at 0.4 and 1.6 give x = 0 and width 2, and a neighbour from 1.6 starts at 2. A negative
  // size would be an OpenGL error, so it becomes 0.
  int x = static_cast<int>(std::lround(p.x)), y = static_cast<int>(std::lround(p.y));
  glScissor(x, y, std::max(0, static_cast<int>(std::lround(p.Right())) - x),
            std::max(0, static_cast<int>(std::lround(p.Top())) - y));
}
void NoClip() {
  if (g_available) glDisable(GL_SCISSOR_TEST);
}

void DepthRange(float near, float far) {
  if (g_available) glDepthRangef(near, far);
}

// --- geometry

Geometry::~Geometry() {
  // Without a vertex array nothing was ever filled. A buffer that is still 0 is ignored by
  // glDeleteBuffers.
  if (!g_available || !m_array) return;
  glDeleteVertexArrays(1, &m_array);
  glDeleteBuffers(1, &m_vertices);
  glDeleteBuffers(1, &m_indices);
}
void Geometry::Fill(unsigned target, unsigned& buffer, const void* data, std::size_t bytes, Usage usage) {
  if (!m_array) glGenVertexArrays(1, &m_array);
  glBindVertexArray(m_array);  // the index buffer is bound to it
  bool first = !buffer;
  if (first) glGenBuffers(1, &buffer);
  glBindBuffer(target, buffer);
  std::size_t& room = target == GL_ARRAY_BUFFER ? m_vertexRoom : m_indexRoom;
  if (usage == Usage::Static) {
    glBufferData(target, static_cast<GLsizeiptr>(room = bytes), data, GL_STATIC_DRAW);
  } else {  // a fresh store each time, so that the card may still read the old one
    // Half as much again is reserved, so that a slowly growing mesh keeps its size for a while:
    // 1000 bytes reserve 1500, and the next 1400 fit.
    if (bytes > room) room = bytes + bytes / 2;
    glBufferData(target, static_cast<GLsizeiptr>(room), nullptr, GL_DYNAMIC_DRAW);
    glBufferSubData(target, 0, static_cast<GLsizeiptr>(bytes), data);
  }
  // The vertex array remembers the buffer's name, not its store, so the layout is set once, when
  // the vertex buffer is made, and survives later fills.
  if (!first || target != GL_ARRAY_BUFFER) return;
  for (auto& a : m_layout) {
    auto location = static_cast<unsigned>(a.location);
    auto* offset = reinterpret_cast<const void*>(static_cast<std::intptr_t>(a.offset));
    glEnableVertexAttribArray(location);
    // An Index reaches the shader as an integer. Other bytes are scaled, so that 255 as UByte
    // becomes 1.
    if (a.kind == Kind::Index) glVertexAttribIPointer(location, a.count, GL_UNSIGNED_BYTE, m_stride, offset);
    else
      glVertexAttribPointer(location, a.count,
                            a.kind == Kind::Float  ? GL_FLOAT
                            : a.kind == Kind::Byte ? GL_BYTE
                                                   : GL_UNSIGNED_BYTE,
                            a.kind != Kind::Float, m_stride, offset);
  }
}
void Geometry::SetVertices(const void* data, std::size_t bytes, Usage usage) {
  if (g_available) Fill(GL_ARRAY_BUFFER, m_vertices, data, bytes, usage);
}
void Geometry::SetIndices(const void* data, std::size_t count, int size, Usage usage) {
  // Kept even when nothing can be drawn, so Count() is right there too.
  m_count = static_cast<int>(count);
  m_indexSize = size;
  if (g_available) Fill(GL_ELEMENT_ARRAY_BUFFER, m_indices, data, count * static_cast<std::size_t>(size), usage);
}
void Geometry::SetIndices(std::span<const std::uint16_t> i, Usage usage) { SetIndices(i.data(), i.size(), 2, usage); }
void Geometry::SetIndices(std::span<const std::uint32_t> i, Usage usage) { SetIndices(i.data(), i.size(), 4, usage); }
void Geometry::Draw(int first, int count, int copies) const {
  if (!g_available || !m_array || count <= 0) return;
  glBindVertexArray(m_array);
  // OpenGL wants the start in bytes: index 6 of 2-byte indices is at offset 12.
  glDrawElementsInstanced(GL_TRIANGLES, count, m_indexSize == 2 ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                          reinterpret_cast<const void*>(static_cast<std::intptr_t>(first) * m_indexSize), copies);
  ++Drawn().calls;
  // 36 indices in 10 copies count as 120 triangles.
  Drawn().triangles += count / 3 * copies;
}

// --- programs

Program::Program(std::string name, std::string_view vertex, std::string_view fragment, std::string_view options)
    : m_name(std::move(name)) {
  if (!g_available) return;
  m_program = glCreateProgram();
  unsigned parts[] = {Compile(m_name, GL_VERTEX_SHADER, options, vertex),
                      Compile(m_name, GL_FRAGMENT_SHADER, options, fragment)};
  for (unsigned part : parts) glAttachShader(m_program, part);
  glLinkProgram(m_program);
  // Attached shaders are only marked here; they go when the program goes.
  for (unsigned part : parts) glDeleteShader(part);
  int good = 0;
  glGetProgramiv(m_program, GL_LINK_STATUS, &good);
  if (good) return;
  char why[2000] = "";
  glGetProgramInfoLog(m_program, sizeof why, nullptr, why);
  base::LogError("shader " + m_name + ": " + why);
}
Program::~Program() {
  if (!g_available || !m_program) return;
  glDeleteProgram(m_program);
  // OpenGL may give the same number to a later program, and Use would then take that one for
  // current.
  if (g_program == m_program) g_program = 0;
}
void Program::Use() const {
  if (!g_available || g_program == m_program) return;
  glUseProgram(m_program);
  g_program = m_program;
}
int Program::Find(const std::string& input) const {
  // The answer is kept, −1 included, so OpenGL is asked once for each name.
  auto [it, fresh] = m_inputs.try_emplace(input, -1);
  if (fresh && g_available) it->second = glGetUniformLocation(m_program, input.c_str());
  return it->second;
}
void Program::Set(int input, int value) {
  // OpenGL would ignore −1 as well, but Find also gives it to a program made without a context,
  // where no call may be made.
  if (input >= 0) glUniform1i(input, value);
}
void Program::Set(int input, float value) {
  if (input >= 0) glUniform1f(input, value);
}
void Program::Set(int input, const Vector3& v) {
  if (input >= 0) glUniform3f(input, v.x, v.y, v.z);
}
void Program::Set(int input, const Vector4& v) {
  if (input >= 0) glUniform4f(input, v.x, v.y, v.z, v.w);
}
void Program::Set(int input, const Matrix& value) {
  if (input >= 0) glUniformMatrix4fv(input, 1, false, value.m);
}
void Program::Set(int input, std::span<const Vector4> values) {
  // An empty span has no first element whose address could be taken.
  if (input >= 0 && !values.empty()) glUniform4fv(input, static_cast<int>(values.size()), &values[0].x);
}

Counts& Drawn() {
  static Counts counts;
  return counts;
}

}  // namespace engine::gpu
