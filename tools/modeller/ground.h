// Flat land: grass, earth and laid stones.
#pragma once
#include "model.h"
using Road = std::function<float(float, float)>;  // below 0: on the road
// Below `water` on the road it lies a hair higher: the surveyor lets nobody walk there.
void ground(Model& m, Vec2 lo, Vec2 hi, Road road, float cell, bool pebbles = true, float water = -1e9f);
void paving(Model& m, Vec2 lo, Vec2 hi, Road road, int a = 0xDCC59A, int b = 0xCDB388);
Vec3 grass(float x, float z);
