#pragma once
#include <string_view>

#include "base/ref.h"

class Actor;
class Effect;

// Effects of the world, by their name in the table "Effect".
namespace EFF {

struct EffectOptions {
  float life = 0;  // seconds; 0: its own
  bool canHide = false;
  bool isPetCreate = false;
};
base::Shared<Effect> Effect2(base::Ptr<Actor> actor, std::string_view key, const EffectOptions& options = {});
void DestroyEffect(base::Shared<Effect> effect);
void ScreenEffect(std::string_view key);  // before the camera

}  // namespace EFF
