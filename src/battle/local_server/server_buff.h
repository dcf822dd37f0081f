#pragma once
#include <memory>

#include "battle/rules/buff.h"
#include "config/data_list.h"

struct PKS_ZC_BUFFS;
struct PKS_ZC_BUFF_ITEM;

namespace local_server {

// A live buff on a unit of the local battle: its figures from the row of the table "Buff", and its behaviour.
class ServerBuff : public IBuff {
 public:
  ServerBuff(Row row, unsigned uid);

  Row data;
  int BuffType = 0, SubType = 0;
  int OverlayType = 0, StackLimit = 0;  // how it joins the buffs that are there already
  bool IsSpecial = false;               // updated in every tick, not once a second
  bool isvisible = true;                // reported to the clients
  bool IsDebuff = false;
  bool isNotDissipate = false;  // nothing dispels it
  int level = 1;                // of a buff that the unit has by nature
  double ratio = 1;
  float HoldingTime = 0;  // of the skill that added it
  bool isGone = false;    // removed; it only waits until the calls into it have returned

  // Who made it, for whom, and under which skill.
  void Bind(const SkillCast& cast, Ptr<IFieldObject> target, Ptr<IFieldObject> owner);
  // Gives it its behaviour; its figures must be final. A buff without a behaviour does nothing.
  void Start() { m_control = BuffControl::Init(Id, *this, Owner); }

  void ResetTime();
  void OnFirst();
  void OnFunc(BattleEvent event);
  void OnUpdate(float dt);
  void OnRemove();

  PKS_ZC_BUFF_ITEM Packet() const;  // with the time that is left
  PKS_ZC_BUFFS Msg() const;         // this buff alone

 private:
  std::unique_ptr<IBuffWrapper> m_control;
  float m_elapsedTime = 0;  // since it was added or renewed
};

namespace BuffManager {

// Null, and a line in the log, when the table "Buff" has no such row.
std::unique_ptr<ServerBuff> CreateBuff(std::string_view key, unsigned uid);

// --- nothing in the game calls this
// A card buff goes by the id of its row, also as its uid.
std::unique_ptr<ServerBuff> CreatCardeBuff(int rowId, int levelFirst, int levelLast);

}  // namespace BuffManager

}  // namespace local_server
