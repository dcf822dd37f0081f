#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/renderer.h"
#include "engine/world/model.h"

namespace engine {

// Shows a model. Its parts and named places ("Dummy_Head") are objects below, so that things can be found by name and
// attached there. A figure is drawn in one call with all figures attached to it.
class Figure final : public Renderer {
 public:
  const std::string& ModelPath() const { return m_path; }
  // "Models/knight_m": makes the objects, and an Animator when the model has clips.
  void SetModel(const std::string& path);
  const base::Shared<Model>& GetModel() const { return m_model; }
  void SetInk(std::string_view name, const Color& colour);  // "hair", "skin", "coat" …
  bool castsShadow = true;                                  // the topmost figure decides for those attached to it

  // The node of that name in the model, and in `at` its object; null for an unknown name.
  const Model::Node* FindNode(std::string_view name, base::Ptr<Object>& at) const;

  // A whole figure in a line: "knight_m Dummy_Head=hair_1 Dummy_WeaponR=sword_1 coat:7A3A4A", or one of
  // Models/outfits.txt by name. Null when the body is missing.
  static base::Ptr<Figure> Dress(std::string_view outfit, base::Ptr<Object> parent);
  void Wear(const std::string& things);  // "Dummy_Head=hair_1 coat:7A3A4A"

  Figure();
  ~Figure() override;
  bool IsSkinned() const override { return true; }
  Bounds WorldBounds() const override;
  void Draw(const DrawPass& pass) const override;
  static void DrawAll(std::span<const Figure* const> figures, const DrawPass& pass);  // alike ones in one call
  const Object& Root() const override;

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Rehomed() override;

 private:
  friend struct FigureGroups;
  void Build();
  std::vector<Matrix> Pose() const;  // where its parts are now
  std::string m_path;
  base::Shared<Model> m_model;
  std::vector<base::Ref<Object>> m_nodes;  // as the model lists them
  std::vector<std::size_t> m_parts;        // those with triangles
  std::vector<Color> m_inks;               // alpha 1 = shines by itself
  struct Group;
  struct Crowd;
  std::unique_ptr<Group> m_group;  // of the topmost figure: all that are drawn with it
};

}  // namespace engine
