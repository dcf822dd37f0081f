#pragma once

namespace tour {

void WatchHero();  // after each frame: whether the hero's life, level, power and place are the server's

}  // namespace tour
