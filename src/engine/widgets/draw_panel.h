#pragma once
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
struct PanelMesh;

// Draws all widgets below it, down to the next panel. Panels are ordered by depth, wherever they stand in the tree; at
// equal depth the one with the smaller world z is above.
class DrawPanel final : public Component {
 public:
  DrawPanel();
  ~DrawPanel() override;

  int Depth() const { return m_depth; }
  void SetDepth(int depth);
  float Alpha() const { return m_alpha; }  // multiplies everything below, nested panels too
  void SetAlpha(float alpha);
  float FinalAlpha() const;

  // Clipping cuts off what lies outside; a clipped panel inside another shows only what both show.
  bool Clipping() const { return m_clipping; }
  void SetClipping(bool on);
  const Vector4& Clip() const { return m_clip; }  // centre x and y, width, height
  void SetClip(const Vector4& clip);
  Vector2 ClipOffset() const { return m_clipOffset; }
  void SetClipOffset(Vector2 offset);
  Vector4 FinalClip() const;               // both together; the whole screen around 0 without clipping
  bool Shows(const Vector3& world) const;  // not clipped away here or by a panel above

  void Prepare();  // puts together what it will draw; the painter calls it before every picture
  PanelMesh& Mesh() { return *m_mesh; }
  // Active ones, the lowest first.
  static const std::vector<DrawPanel*>& InOrder();

 private:
  friend class Widget;
  friend class PanelPainter;
  void Switched(bool on) override;
  void Moved() override;
  void Rehomed() override;
  const DrawPanel* Above() const;

  Vector4 m_clip{0, 0, 300, 200};
  Vector2 m_clipOffset;
  float m_alpha = 1;
  int m_depth = 0;
  bool m_clipping = false;
  std::unique_ptr<PanelMesh> m_mesh;
};

}  // namespace engine
