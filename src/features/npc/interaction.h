#pragma once
#include <string>

#include "base/ref.h"

class Actor;

// Talking to people, gathering things.
namespace INTERACTION {
void Response(const std::string& message, const std::string& argString, int argInt, float argFloat);
void OnNPCCollect(base::Ptr<Actor> goods, int skillID);  // none: the player digs for treasure
}  // namespace INTERACTION
