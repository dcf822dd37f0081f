#pragma once
#include "base/ref.h"

class Actor;
struct Actor_Info;
namespace engine {
class Object;
}

// The actor of that record, with its model; null for a kind that nobody sees. `monsters` is the object that monsters,
// pets and summoned units stand below.
Ptr<Actor> MakeActor(const Shared<Actor_Info>& info, Ptr<engine::Object> monsters);
