#pragma once

namespace tour {

void WatchHero();  // after each frame: whether the hero's life, level and power are the server's

}  // namespace tour
