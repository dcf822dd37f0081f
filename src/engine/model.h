#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/animator.h"
#include "engine/renderer.h"

namespace engine {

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
  std::vector<std::uint32_t> triangles;
  std::vector<base::Shared<Clip>> clips;
  Bounds box;  // at rest
  int parts = 0;

  static base::Shared<Model> Read(const std::string& bytes);  // binary glTF; throws for damaged ones
  static base::Shared<Model> Make();
  base::Shared<Clip> FindClip(std::string_view name) const;
  // All clips as the states of layer 0, "std" (standing) first.
  base::Shared<AnimationController> Controller() const;

 private:
  Model() = default;
  mutable base::Shared<AnimationController> m_controller;
};

// Shows a model. Its parts and named places ("Dummy_Head") become objects below, so that things can be found by name
// and attached there. A figure with all figures attached to it is one draw call.
class Figure final : public Renderer {
 public:
  const std::string& ModelPath() const { return m_path; }
  void SetModel(const std::string& path);  // "Models/knight_m"; builds the objects, and an Animator when there are clips
  const base::Shared<Model>& GetModel() const { return m_model; }
  void SetInk(std::string_view name, const Color& colour);  // "hair", "skin", "coat", …
  // A whole figure in one line: "knight_m Dummy_Head=hair_1 Dummy_WeaponR=sword_1 coat:7A3A4A".
  static base::Ptr<Figure> Dress(std::string_view outfit, base::Ptr<Object> parent);

  bool IsSkinned() const override { return true; }
  Bounds WorldBounds() const override;
  void Draw(const DrawPass& pass) const override;

 protected:
  void Created() override;
  void Rehomed() override;

 private:
  friend struct FigureDrawing;
  std::string m_path;
  base::Shared<Model> m_model;
  std::vector<base::Ref<Object>> m_parts;  // by part number
  std::vector<Color> m_inks;
};

}  // namespace engine
