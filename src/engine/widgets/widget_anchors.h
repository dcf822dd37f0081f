#pragma once

namespace engine {
class Object;

void FollowAnchors();                 // widgets whose edges are tied to others
float AlphaOf(const Object& object);  // of all widgets and panels on it and above

}  // namespace engine
