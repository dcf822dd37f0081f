#pragma once
#include <span>

namespace engine {
class Renderer;
struct DrawPass;

// Round shadows under figures and still things. They darken what is there: drawn after everything solid.
void DrawSpots(const DrawPass& pass, std::span<const Renderer* const> figures);

}  // namespace engine
