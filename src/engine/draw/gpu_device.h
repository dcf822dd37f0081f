#pragma once
#include "base/ref.h"

// What the parts of the drawing layer tell each other. Beside them only the window and the shadow map include this.
namespace engine {
class RenderTexture;

namespace gpu {
void SetAvailable(bool available);  // the context has been made, or is about to go
void ForgetState();                 // somebody else has used OpenGL directly

// Puts back at its end where drawing went at its beginning.
class TargetKeeper {
 public:
  TargetKeeper();
  ~TargetKeeper();

 private:
  int m_read = 0, m_draw = 0, m_view[4] = {};
};
}  // namespace gpu

// What cameras without a target draw into; none while there is no window.
const base::Shared<RenderTexture>& ScreenTarget();
// Fills the target that drawing goes to with a texture.
void FillTarget(const class Texture& from);
int SamplesOf(const RenderTexture& target);
// Nothing more will be drawn into it: its picture can be read, and the card need not keep anything else.
void FinishTarget(const RenderTexture& target);

}  // namespace engine
