#pragma once
#include <string>

#include "actors/anim_clip_path.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "engine/world/animator.h"

// Figures and what they wear, by resource path; null when there is no such template.
Ptr<Object> MakeModel(const std::string& path);
std::string PetModelPath(const Row& pet);  // of a row in "Pet" or "PetMounts"
void HideBoundingBox(Ptr<Object> model);

// A list of clips, or none.
struct ClipList {
  std::vector<AnimClipPath::Named> anims;
  bool is_legacy = false;
  explicit operator bool() const { return !anims.empty(); }
};
ClipList LoadClipList(const std::string& path);
ClipList ClipsOf(Ptr<Object> model);  // those that came with the model

// The states that all of a kind have, with clips of one's own.
enum class BaseController { Pc, Monster, Mount };
Shared<AnimationController> OverrideWith(BaseController base, const ClipList& clips);
