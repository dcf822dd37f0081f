#pragma once
#include <cstdint>
#include <vector>

#include "base/ref.h"
#include "config/data_list.h"

class Actor;
class Effect;
struct PKS_ZC_BUFF;

// A buff that lies on an actor, as the server reports it: how long it still lasts, and what it shows.
class Buff : public base::Tracked {
 public:
  Buff(const PKS_ZC_BUFF& message, const Row& row);

  Row Info;  // in the table "Buff"
  struct {
    std::uint32_t InstanceID = 0;  // of this one buff
    int ID = 0, Level = 0;
    int OwnerID = 0, CasterID = 0;
    float LifeTime = 0, TotalActiveTime = 0;  // seconds left, and in all
    bool IsNotMove = false;
  } Packet;

  void UpdatePacket(const PKS_ZC_BUFF& message);
  bool Process(float deltaTime);  // true once it is over
  bool IsInterrupt() const;       // the owner has gone or is dead
  void SetVisible(base::Ptr<Actor> owner, bool visible);
  void Destroy();  // what it shows

 private:
  std::vector<base::Ref<Effect>> effectList;
  bool m_asked = false;  // its effect was requested; it may not come
};
