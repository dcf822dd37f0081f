// What slimes, beasts and upright monsters share.
#pragma once
#include "model.h"

void clip(Model& m, const char* name, float length, bool loop, std::vector<Key> keys, std::string base = "");
void eyes(Model& m, float x, float y, float size, int colour, Vec3 dir = {0, 0, -1});  // painted on the current part
void hooks(Model& m, float height, float radius);  // the dummies of a simple round body

// How bosses strike besides atk1 (clips_bosses.cpp): atk2, and the special atk3.
void backhand(Model& m);                                       // armed, and walking upright
void wideSwing(Model& m, float slow, std::string ready = "");  // … with its bare left
void pound(Model& m, float leap);                              // … with both arms on the ground
void pound(Model& m, float leap, float lands, std::string ready);
void slimeBlows(Model& m);
void tuskOrClaw(Model& m);  // beasts, from the side
void stomp(Model& m);
void howl(Model& m);
void sweep(Model& m, float slow = 1);  // with wings or arms, from the side
void dive(Model& m, float height);
