#pragma once
#include <string>
#include <vector>

#include "engine/core/object.h"

// What a player would call a mistake: texts over texts, texts that leave their ground or the screen.
std::vector<std::string> Findings(const Object& root);
