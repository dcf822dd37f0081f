/*
 * Keeps what the server last said about a buff and counts its time down between messages. The
 * effect it shows is requested once and kept until Destroy(), after which it can be requested
 * again.
 */
#include "actors/buff.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "net/messages/combat.h"
#include "scene/eff.h"
#include "scene/effect.h"

Buff::Buff(const PKS_ZC_BUFF& message, const Row& row) : Info(row) {
  UpdatePacket(message);
  Packet.IsNotMove = row.GetInt("IsNotMove") == 1;
}

void Buff::UpdatePacket(const PKS_ZC_BUFF& m) {
  Packet.InstanceID = m.buff_instanceid;
  Packet.OwnerID = m.owner_instance_id;
  Packet.ID = m.id;
  Packet.Level = m.level;
  Packet.CasterID = m.caster_instance_id;
  Packet.LifeTime = m.remnanttime;
  // A remainder longer than the table's duration raises the total: 10 in the table and 15 left
  // give 15, so LifeTime never starts above it.
  Packet.TotalActiveTime = std::max(Info.GetFloat("DurationTime"), m.remnanttime);
}

bool Buff::Process(float deltaTime) {
  // The call that uses up the time still returns false; the next one returns true.
  if (Packet.LifeTime <= 0 || IsInterrupt()) return true;
  Packet.LifeTime -= deltaTime;
  return false;
}

bool Buff::IsInterrupt() const {
  auto owner = CharacterManager::GetActor(Packet.OwnerID);
  return !owner || owner->IsDead();
}

void Buff::SetVisible(Ptr<Actor> owner, bool visible) {
  if (!visible) return Destroy();
  bool shows = Info.Get("EffType") == "2" && !Info.Get("EffID").empty();
  if (!shows || std::exchange(m_asked, true)) return;
  if (auto effect = EFF::Effect2(owner, Info.Get("EffID"))) effectList.push_back(effect);
}

void Buff::Destroy() {
  m_asked = false;
  for (auto& effect : std::exchange(effectList, {})) EFF::DestroyEffect(effect);
}
