#pragma once
#include <string>
#include <vector>

#include "config/data_list.h"
#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class ParticleSystem;
}

// On every effect object: when it is over.
class Effect : public Component {
 public:
  Row myData;  // in the table "Effect"; none for one made by its path
  bool IsAlived = true, IsPlayed = false;

  std::string Name() const;
  bool CanBreakByKnockFly() const;
  bool CanBreakByGiddy() const;

  void Play();
  void SetLifeTime(float lifeTime) { m_lifeTime = lifeTime; }  // seconds; 0: as long as its particles
  void SetCanHide(bool isCanHide) { m_canHide = isCanHide; }   // only its lifetime ends it
  void CheckAlived();                                          // brings IsAlived up to date
  void Process(float /*deltaTime*/) { CheckAlived(); }
  void Destroy();  // with its object

  // --- nothing in the game calls these
  void Stop(bool isInstantly);  // false: particles in the air fly on
  void SetPosition(const Vector3& position);
  Vector3 GetPosition() const;
  void SetFoward(const Vector3& foward);

 protected:
  void Created() override;

 private:
  std::vector<Ref<ParticleSystem>> particles;  // its own and its children's
  float m_lifeTime = 0;
  double m_startTime = 0;
  bool m_canHide = false;
};
