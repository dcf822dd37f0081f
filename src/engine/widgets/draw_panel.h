#pragma once
#include <memory>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
struct PanelMesh;

// Draws all widgets below it, down to the next panel. Panels are ordered by depth, wherever they stand in the tree; at
// equal depth the one with the smaller world z is above, then the later one in the tree.
// A panel can be made a screen. The panels inside a screen go with it: their depths follow its own, and order them only
// among each other. In a template, the depth of such a panel counts from the panel above it.
class DrawPanel final : public Component {
 public:
  DrawPanel();
  ~DrawPanel() override;

  int Depth() const;
  void SetDepth(int depth);
  int OwnDepth() const { return m_depth; }  // as a template gives it
  void SetOwnDepth(int depth);
  void BringForward();  // makes it a screen, above all other screens of its depth
  bool IsBelow(const DrawPanel& other) const;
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
  Vector4 FinalClip() const;               // clip and offset together; without clipping the whole screen, centred on 0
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
  const DrawPanel* ItsScreen() const;  // itself outside of screens

  Vector4 m_clip{0, 0, 300, 200};
  Vector2 m_clipOffset;
  float m_alpha = 1;
  int m_depth = 0;
  int m_turn = 0;  // screens: the later it was brought forward, the greater
  bool m_clipping = false;
  std::unique_ptr<PanelMesh> m_mesh;
};

}  // namespace engine
