// What slimes, beasts and upright monsters share.
#pragma once
#include "model.h"

void clip(Model& m, const char* name, float length, bool loop, std::vector<Key> keys, std::string base = "");
void eyes(Model& m, float x, float y, float size, int colour, Vec3 dir = {0, 0, -1});  // painted on the current part
void hooks(Model& m, float height, float radius);  // the dummies of a simple round body
