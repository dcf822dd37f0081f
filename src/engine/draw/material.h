#pragma once
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
class Texture;
class Shader;

// The name of a shader input as a number, so that values are found without comparing texts.
class InputName {
 public:
  InputName(std::string_view name);
  InputName(const char* name) : InputName(std::string_view(name)) {}
  InputName(const std::string& name) : InputName(std::string_view(name)) {}
  int Number() const { return m_number; }
  const std::string& Text() const;
  bool operator==(const InputName&) const = default;

 private:
  int m_number;
};

using InputValue = std::variant<float, Vector4, Matrix, base::Shared<Texture>>;

// Values for shader inputs. One that was never set reads as 0 or null; setting one that no shader knows is harmless.
class ShaderInputs {
 public:
  bool Has(InputName name) const { return Find(name) != nullptr; }
  float Float(InputName name) const;
  Vector4 Vector(InputName name) const;
  Color Colour(InputName name) const;
  base::Shared<engine::Texture> TextureValue(InputName name) const;
  void Set(InputName name, float value) { Write(name, value); }
  void Set(InputName name, int value) { Write(name, static_cast<float>(value)); }
  void Set(InputName name, const Vector4& value) { Write(name, value); }
  void Set(InputName name, const Color& c) { Write(name, Vector4{c.r, c.g, c.b, c.a}); }
  void Set(InputName name, const Matrix& value) { Write(name, value); }
  void Set(InputName name, base::Shared<engine::Texture> texture) { Write(name, std::move(texture)); }

 private:
  const InputValue* Find(InputName name) const;
  void Write(InputName name, InputValue value);
  std::vector<std::pair<InputName, InputValue>> m_values;
};

// How a surface looks: a shader and its inputs.
class Material final : public Asset, public ShaderInputs {
 public:
  static base::Shared<Material> Make(std::string_view shader);  // an unknown one draws like the standard one
  static ShaderInputs& Global();                                // for every material that doesn't set them itself
  base::Shared<Material> Copy() const;

  const std::string& ShaderName() const { return m_shaderName; }
  void SetShader(std::string_view name);
  const Shader& UsedShader() const { return *m_shader; }

  base::Shared<Texture> MainTexture() const { return TextureValue("_MainTex"); }
  void SetMainTexture(base::Shared<Texture> texture) { Set("_MainTex", std::move(texture)); }
  Vector2 textureOffset, textureScale{1, 1};
  int renderQueue = 0;  // later ones are drawn above; 0 = the shader's own

 private:
  std::string m_shaderName;
  const Shader* m_shader = nullptr;
};

}  // namespace engine
