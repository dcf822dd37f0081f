#pragma once
#include "base/ref.h"

// Shared by the parts of the drawing layer. Outside of it, only the window and the shadow map include this.
namespace engine {
class RenderTexture;

namespace gpu {
void SetAvailable(bool available);  // the context has been made, or is about to go
void ForgetState();                 // other code has used OpenGL directly

// Its destructor restores the target of drawing.
class TargetKeeper {
 public:
  TargetKeeper();
  ~TargetKeeper();

 private:
  int m_read = 0, m_draw = 0, m_view[4] = {};
};
}  // namespace gpu

// What cameras without a target draw into; null while there is no window.
const base::Shared<RenderTexture>& ScreenTarget();
// Fills the current target with a texture.
void FillTarget(const class Texture& from);
int SamplesOf(const RenderTexture& target);
// Call this when nothing more will be drawn into it: its picture can be read, and the card may drop everything else.
void FinishTarget(const RenderTexture& target);

}  // namespace engine
