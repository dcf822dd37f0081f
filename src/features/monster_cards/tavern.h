#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "engine/core/component.h"
#include "engine/core/routine.h"
#include "engine/world/animator.h"

class Actor;

// The hunters' room with its figures, as long as the player is there. HunterManager runs the trade.
class Tavern final : public engine::Component {
 public:
  Routine DoMap();  // lays it far off, seats the hunters and takes the camera there
  void GiveUpUnlessReady();
  void Leave();
  bool IsReady() const;
  void Pose(int hunter, const std::string& clip);
  Routine DoAnim(int hunter, std::string clip, std::string after, base::Callback<void()> then);

 private:
  void Destroyed() override;
  void Seat(Actor& actor, const engine::Object& place);

  base::List<Ref<engine::Object>> m_parts;
  base::List<Ref<engine::Animator>> animList;
  bool m_watched = false;  // by the camera
};
