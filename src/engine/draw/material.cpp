/*
 * Stores what a surface looks like and reads it from files. Input names become numbers that are
 * the same everywhere, and each set of inputs is a short list searched by number, with the global
 * set as a fallback. The loader at the end builds a material through the same Make and Set calls
 * that other code uses.
 */
#include "engine/draw/material.h"

#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/draw/shader.h"
#include "engine/draw/texture.h"

namespace engine {
namespace {
// The keys are views into texts. A deque doesn't move its elements when it grows at the end, so
// they stay valid; a vector would break them.
struct Names {
  std::unordered_map<std::string_view, int> numbers;
  std::deque<std::string> texts;
};
Names& names() {
  // Never deleted, so names also work while other static objects are made or destroyed.
  static auto* n = new Names;
  return *n;
}
}  // namespace

InputName::InputName(std::string_view name) {
  auto& n = names();
  auto it = n.numbers.find(name);
  // A new name's number is its place in texts, which Text() relies on: the first gets 0, the
  // second 1.
  if (it == n.numbers.end())
    it = n.numbers.emplace(n.texts.emplace_back(name), static_cast<int>(n.numbers.size())).first;
  m_number = it->second;
}
const std::string& InputName::Text() const { return names().texts[static_cast<std::size_t>(m_number)]; }

const InputValue* ShaderInputs::Find(InputName name) const {
  for (auto& [known, value] : m_values)
    if (known == name) return &value;
  // The global set ends the search; without this test it would call itself for ever.
  return this == &Material::Global() ? nullptr : Material::Global().Find(name);
}
void ShaderInputs::Write(InputName name, InputValue value) {
  for (auto& [known, old] : m_values)
    if (known == name) {
      // The new value may be of another type than the old one.
      old = std::move(value);
      return;
    }
  m_values.emplace_back(name, std::move(value));
}
float ShaderInputs::Float(InputName name) const {
  auto* value = Find(name);
  // A value of another type reads like one that was never set.
  auto* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : 0;
}
Vector4 ShaderInputs::Vector(InputName name) const {
  auto* value = Find(name);
  auto* vector = value ? std::get_if<Vector4>(value) : nullptr;
  return vector ? *vector : Vector4();
}
Color ShaderInputs::Colour(InputName name) const {
  Vector4 v = Vector(name);
  return {v.x, v.y, v.z, v.w};
}
base::Shared<Texture> ShaderInputs::TextureValue(InputName name) const {
  auto* value = Find(name);
  auto* texture = value ? std::get_if<base::Shared<Texture>>(value) : nullptr;
  return texture ? *texture : nullptr;
}

base::Shared<Material> Material::Make(std::string_view shader) {
  auto material = base::Make<Material>();
  material->SetShader(shader);
  return material;
}
ShaderInputs& Material::Global() {
  static auto* global = new ShaderInputs;
  return *global;
}
base::Shared<Material> Material::Copy() const { return base::Make<Material>(*this); }
void Material::SetShader(std::string_view name) {
  m_shaderName = name;
  m_shader = &Shader::Find(name);
}

// A material file: the shader's name, then a line for each input.
//   VekEffect/3D/Additive(3D)
//   _MainTex Effect/spark
//   _TintColor #FFD080
//   _RangeMinH 0.5
// A picture without a .material beside it also loads as a material, which just shows that picture.
static const AssetLoader g_loader(typeid(Material), {".material", ".png", ".jpg"}, [](auto& bytes, auto& file) {
  if (!file.ends_with(".material")) {
    auto picture = Material::Make("Picture");
    // The texture is asked for without its ending: "Effect/spark.png" loads "Effect/spark".
    picture->Set("_MainTex", Resource::Load<Texture>(file.substr(0, file.rfind('.'))));
    return base::Shared<Asset>(picture.Get());
  }
  std::istringstream lines(bytes);
  std::string line;
  std::getline(lines, line);
  // Make would accept an unknown shader, so a misspelt name is reported here.
  if (!Shader::Exists(line)) throw std::runtime_error("there is no shader \"" + line + "\"");
  auto material = Material::Make(line);
  for (int number = 2; std::getline(lines, line); ++number) {
    if (line.empty()) continue;
    // In "_RangeMinH 0.5" the blank is at 10 and the text starts at 11. Without a blank the whole
    // line is the name and the text is empty; both limits keep substr from throwing.
    auto blank = std::min(line.find(' '), line.size());
    std::string name = line.substr(0, blank), text = line.substr(std::min(line.size(), blank + 1));
    float value = 0;
    Color colour;
    Vector4 vector;
    // The name is tested first, because the text of a texture is a path.
    if (name.ends_with("Tex")) material->Set(name, Resource::Load<Texture>(text));
    else if (name == "offset" && Parse(text, material->textureOffset)) continue;
    else if (name == "scale" && Parse(text, material->textureScale)) continue;
    else if (text.starts_with('#') && Parse(text.substr(1), colour)) material->Set(name, colour);
    else if (Parse(text, value)) material->Set(name, value);
    else if (Parse(text, vector)) material->Set(name, vector);
    else base::LogWarning(file + ":" + std::to_string(number) + ": can't read \"" + line + "\"");
  }
  return base::Shared<Asset>(material.Get());
});

}  // namespace engine
