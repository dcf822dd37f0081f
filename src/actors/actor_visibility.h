#pragma once
#include <array>

#include "actors/actor_part.h"
#include "base/ref.h"

class Effect;
namespace engine {
struct Vector3;
}

// Whether the actor is near enough to be shown, and whether a crowd leaves room for its model.
class ActorVisibility : public ActorPart<ActorVisibility> {
 public:
  bool IsVisible = true;
  bool IsMask = false;  // one of the few players and pets that are shown with their models; PLAYER::AddNeighbor decides

  void CheckVisible();  // every frame
  bool GetVisible(const engine::Vector3& delta) const;
  void Mask(bool d);
  void SetRenderVisible(bool visible);  // without touching any object
  void SetWeaponEffVisible(bool isVisible, bool holdShield);
  void SetPetEffVisible(bool isVisible);

  std::array<Ref<Effect>, 3> m_pet_eff;

  // --- nothing in the game calls this
  void SetRenderVisible() { SetRenderVisible(true); }

 private:
  void HideObserver();
};
