/*
 * Gathers the particle systems of an effect object, plays them together and works out whether the
 * effect is over. CheckAlived() only updates a flag; whoever polls it has to call Destroy().
 */
#include "scene/effect.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/world/particles.h"

COMPONENT(Effect);

void Effect::Created() {
  auto add = [this](const Object& from) {
    if (auto system = from.Get<ParticleSystem>()) particles.push_back(system);
  };
  add(*object);
  for (auto* child : object->Children()) add(*child);
  // Holds the particles back until Play(), which also sets the time that the lifetime counts from.
  for (auto& system : particles) system->Stop();
}

std::string Effect::Name() const { return myData.GetString("name"); }
bool Effect::CanBreakByKnockFly() const { return myData.GetInt("KnockFlyBreak") == 1; }
bool Effect::CanBreakByGiddy() const { return myData.GetInt("GiddyBreak") == 1; }

void Effect::Play() {
  IsPlayed = true;
  m_startTime = Time::Now();
  for (auto& system : particles)
    if (system) system->Play();
}

void Effect::Stop(bool isInstantly) {
  for (auto& system : particles) {
    if (!system) continue;
    // Without the loop, a system runs out by itself; the instant way also removes the particles
    // already in the air.
    system->SetLoop(false);
    if (!isInstantly) continue;
    system->Stop();
    system->Clear();
  }
}

// One live system is enough. With no particles, or with m_canHide, the flag stays true, so such an
// effect needs a lifetime to end.
void Effect::CheckAlived() {
  IsAlived = true;
  if (!m_canHide)
    for (auto& system : particles) {
      if (!system) break;
      IsAlived = system->Alive();
      if (IsAlived) break;
    }
  if (m_lifeTime != 0 && m_startTime + m_lifeTime < Time::Now()) IsAlived = false;
}

void Effect::Destroy() { engine::Destroy(object); }
void Effect::SetPosition(const Vector3& position) { object->SetPosition(position); }
Vector3 Effect::GetPosition() const { return object->Position(); }
void Effect::SetFoward(const Vector3& foward) { object->SetForward(foward); }
