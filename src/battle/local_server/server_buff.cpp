/*
 * Turns a row of the buff table into a live buff and passes the events of its life on to its
 * behaviour. A buff is created, bound to its cast and units, and then started, which attaches the
 * behaviour. Until then the event calls have nothing to forward to, though OnUpdate still counts
 * time. The elapsed time kept here feeds the remaining time in the messages.
 */
#include "battle/local_server/server_buff.h"

#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "battle/rules/field_object.h"
#include "config/data_list_manager.h"
#include "net/messages/combat.h"

namespace local_server {

ServerBuff::ServerBuff(Row row, unsigned number) : data(row) {
  // A flag counts as set at exactly 1; any other number reads as false.
  const auto isSet = [&](const char* column) { return row.GetInt(column) == 1; };
  Id = row.ID();
  Key = row.Name();
  uid = number;
  BuffType = row.GetInt("Type");
  SubType = row.GetInt("SubType");
  OverlayType = row.GetInt("OverlayType");
  StackLimit = row.GetInt("StackLimit");
  DurationTime = row.GetFloat("DurationTime");
  isvisible = isSet("IsVisible");
  IsSpecial = isSet("IsSpecial");
  isNotDissipate = isSet("IsDissipate");
  IsDebuff = isSet("isDebuff");
  // The text "100|0.5" gives 100 and 0.5. Empty parts are dropped, so later parameters move
  // forward: "1||3" yields two values.
  for (const std::string& part : Split(row.Get("ParamList"), "|", EmptyParts::Drop)) ParamList.push_back(ToFloat(part));
}

// Must come before Start and Msg, because the first hands Owner to the behaviour and the second
// reads its instance id.
void ServerBuff::Bind(const SkillCast& cast, Ptr<IFieldObject> forWhom, Ptr<IFieldObject> owner) {
  Caster = cast.attacker;
  Target = forWhom;
  Owner = owner;
  Skill = cast.skill;
  LevelFirst = cast.levelFirst;
  LevelLast = cast.levelLast;
  ratio = cast.ratio;
}

void ServerBuff::ResetTime() {
  // Both clocks restart together, so that the time reported to clients and the time kept by the
  // behaviour agree.
  m_elapsedTime = 0;
  if (m_control) m_control->ResetKeepTime();
}
void ServerBuff::OnFirst() {
  if (m_control) m_control->onFirst();
}
void ServerBuff::OnFunc(BattleEvent event) {
  if (m_control) m_control->onApply(event);
}
void ServerBuff::OnUpdate(float dt) {
  m_elapsedTime += dt;
  if (m_control) m_control->onUpdate(dt);
}
void ServerBuff::OnRemove() {
  if (m_control) m_control->onRemove();
}

PKS_ZC_BUFF_ITEM ServerBuff::Packet() const {
  // With a duration of 8 and 3 elapsed, 5 is sent; a buff that is gone reports 0, whatever time it
  // had left.
  return {.Uid = uid,
          .Time = isGone ? 0 : DurationTime - m_elapsedTime,
          .Id = Id,
          .Count = StackCount,
          .HoldingTime = HoldingTime};
}
PKS_ZC_BUFFS ServerBuff::Msg() const {
  PKS_ZC_BUFFS message{.OwnerId = Owner->Instance_id};
  message.Buffs.push_back(Packet());
  return message;
}

std::unique_ptr<ServerBuff> BuffManager::CreateBuff(std::string_view key, unsigned uid) {
  const Row row = DataListManager::inst.GetData("Buff", key);
  if (row) return std::make_unique<ServerBuff>(row, uid);
  LogOnce(LogLevel::Error, Format("[ Error ] Buff '{0}' doesn't exist.", key));
  return nullptr;
}

std::unique_ptr<ServerBuff> BuffManager::CreatCardeBuff(int rowId, int levelFirst, int levelLast) {
  const Row row = DataListManager::inst.GetData("Buff", rowId);
  if (!row) {
    LogOnce(LogLevel::Error, Format("[ Error ] Card Buff '{0}' doesn't exist.", rowId));
    return nullptr;
  }
  auto buff = std::make_unique<ServerBuff>(row, rowId);
  // Just the levels are filled in here; caster, target and owner still have to come from Bind.
  buff->LevelFirst = levelFirst;
  buff->LevelLast = levelLast;
  return buff;
}

}  // namespace local_server
