// The buffs of a unit of the local battle, and the times for which it may not do something.
#include "battle/local_server/field_object.h"

#include "base/callback.h"
#include "battle/local_server/server_buff.h"
#include "battle/local_server/skill_library.h"
#include "battle/rules/skill.h"

namespace local_server {

using Util::TYPE;

namespace {

// The column "OverlayType": which buffs a new one meets.
namespace Overlay {
// The values start at 1, so a buff with 0 in that column matches no case in Meet and is added
// beside the others.
enum : int { SameType = 1, SameSubType, SameKey, SameCast, Stacking };
}
// None lets both buffs live. Renew restarts the time of the old one and drops the new one, Stack
// also raises the old one's count, and Refuse drops the new one and leaves the old one as it is.
enum class Meeting { None, Renew, Stack, Refuse };

// What a new buff does to one that is there already.
Meeting Meet(const ServerBuff& added, const ServerBuff& old) {
  const auto sameCast = [&] {
    // A buff without a skill counts as skill 0, so two such buffs with the same key and caster are
    // the same cast.
    const auto skillId = [](const ServerBuff& b) { return b.Skill ? b.Skill->Id : 0; };
    return added.Key == old.Key && added.Caster == old.Caster && skillId(added) == skillId(old);
  };
  switch (added.OverlayType) {
    case Overlay::SameType: return added.BuffType == old.BuffType ? Meeting::Renew : Meeting::None;
    case Overlay::SameSubType: return added.SubType == old.SubType ? Meeting::Renew : Meeting::None;
    case Overlay::SameKey: return added.Key == old.Key ? Meeting::Renew : Meeting::None;
    case Overlay::SameCast: return sameCast() ? Meeting::Refuse : Meeting::None;
    // Without a positive StackLimit, casts of this kind don't meet at all and lie side by side.
    case Overlay::Stacking: return added.StackLimit > 0 && sameCast() ? Meeting::Stack : Meeting::None;
  }
  return Meeting::None;
}

// A shorter time than the one running changes nothing.
void Hold(bool& flag, float& left, float time) {
  // With 3 seconds left, a call for 2 changes nothing and a call for 5 sets 5. Times are never
  // added up.
  if (left >= time) return;
  left = time;
  flag = true;
}

void RunDown(bool& flag, float& left, float dt) {
  if (!flag && left <= 0) return;
  left -= dt;
  // The flag falls only once the time drops below zero. With 0.5 left and a dt of 0.5 the rest is
  // exactly 0 and the flag stays up until the next tick.
  if (left >= 0) return;
  left = 0;
  flag = false;
}

}  // namespace

void FieldObject::AddBuff(std::string_view key, const SkillCast& cast, Ptr<IFieldObject> target) {
  if (key.empty()) return;
  auto added = BuffManager::CreateBuff(key, ++buffuid);
  if (!added) return;
  // This must come before CheckAdd, which compares the caster and the skill of the new buff with
  // those of the old ones.
  added->Bind(cast, target, this);
  auto buff = CheckAdd(*added);
  if (!buff) return;
  // CheckAdd returns the new buff itself only if it is to live. Otherwise it returns an older,
  // renewed buff, and the new one is destroyed at the end of this method without having started.
  if (buff == added.get()) {
    if (cast.skill) {
      SkillControl::Handler(cast.skill->Id).MakeBuff(*added);
      // Pets don't hold their pose.
      if (type != TYPE::PET) added->HoldingTime = static_cast<Skill&>(*cast.skill).HoldTime;
    }
    added->Start();
    added->OnFirst();
    // The list decides the pace: OnUpdateBuff updates special buffs in each tick and ordinary ones
    // about once a second.
    BuffMap& list = added->IsSpecial ? m_special_buff_list : m_buff_list;
    list.Set(buff->uid, std::move(added));
  }
  // A renewed buff is sent again too, not only a new one.
  if (buff->isvisible) BroadCastNearby(buff->Msg());
}

// The buff that goes on living: the new one, or one that was there before. Null when the new one is refused.
Ptr<ServerBuff> FieldObject::CheckAdd(ServerBuff& added) {
  // Immunity is checked before the lists, so a refused buff can't renew or stack an old one.
  if (isImmuneControl && (added.Key == "XuanYun" || added.Key == "KongJu")) return nullptr;
  if (isImmunityDebuff && added.IsDebuff) return nullptr;
  // The first old buff that meets the new one decides, with the ordinary list searched before the
  // special one. Further matches stay untouched.
  for (auto list : {&m_buff_list, &m_special_buff_list})
    for (auto& [uid, old] : *list) switch (Meet(added, *old)) {
        case Meeting::None: break;
        case Meeting::Refuse: return nullptr;
        case Meeting::Stack:
          // At the limit only the time is renewed: with a StackLimit of 3, a fourth cast leaves
          // the count at 3.
          if (old->StackCount < added.StackLimit) ++old->StackCount;
          [[fallthrough]];
        case Meeting::Renew: {
          Ptr<ServerBuff> renewed = old.get();
          renewed->ResetTime();
          return renewed;
        }
      }
  return &added;
}

void FieldObject::AddCardBuff(std::unique_ptr<ServerBuff> buff) {
  if (!buff) return;
  // The unit is attacker, target and owner of its card buffs, and the level range comes from the
  // buff itself.
  buff->Bind({.attacker = this, .levelFirst = buff->LevelFirst, .levelLast = buff->LevelLast}, this, this);
  buff->Start();
  if (!CheckCardBuffAdd(*buff)) return;
  buff->OnFirst();
  const unsigned uid = buff->uid;
  cardBuffList.Set(uid, std::move(buff));
}

// Unlike in Meet, a match here refuses the new buff and never renews the old one. SameCast needs
// only the key, as AddCardBuff binds each card buff to this unit. Stacking matches nothing.
bool FieldObject::CheckCardBuffAdd(const ServerBuff& added) const {
  for (auto& [uid, old] : cardBuffList) {
    if (added.OverlayType == Overlay::SameType && added.BuffType == old->BuffType) return false;
    if (added.OverlayType == Overlay::SameSubType && added.SubType == old->SubType) return false;
    if ((added.OverlayType == Overlay::SameKey || added.OverlayType == Overlay::SameCast) && added.Key == old->Key)
      return false;
  }
  return true;
}

// Gives the buff just a level and an owner. It skips CheckAdd, Bind, Start and OnFirst, so the
// same key may be in the list more than once. The key "None" stands for no buff, like an empty
// one.
void FieldObject::AddBaseBuff(std::string_view key, int level) {
  if (key.empty() || key == "None") return;
  auto buff = BuffManager::CreateBuff(key, ++buffuid);
  if (!buff) return;
  buff->level = level;
  buff->Owner = this;
  m_buff_list.Set(buffuid, std::move(buff));
}

// The walk over a list ends when a handler adds or removes buffs.
void FieldObject::Tell(BuffMap& list, BattleEvent event) {
  const int changes = list.Changes();
  for (auto& entry : list) {
    ServerBuff& buff = *entry.value;
    Guarded("buff", [&] { buff.OnFunc(event); });
    // The count is compared before the loop steps on, because a change may have made its iterator
    // invalid. The buffs further on in the list miss this event.
    if (list.Changes() != changes) return;
  }
}

void FieldObject::BuffApply(BattleEvent event) {
  Tell(m_buff_list, event);
  Tell(m_special_buff_list, event);
  if (cardBuffList.Empty()) return;
  // Card buffs are told from a copy of the pointers, so a change to the list doesn't end the walk.
  // The pointers stay valid because Drop moves ended buffs to m_ended, and isGone skips those that
  // an earlier handler ended.
  List<ServerBuff*> cards;
  for (auto& [uid, buff] : cardBuffList) cards.push_back(buff.get());
  for (ServerBuff* buff : cards)
    if (!buff->isGone) Guarded("card buff", [&] { buff->OnFunc(event); });
}

// The buff itself stays alive for the rest of the tick: it may be the one that ends itself.
void FieldObject::Drop(BuffMap& list, unsigned uid, bool lastWords) {
  auto found = list.Find(uid);
  if (!found || (*found)->isGone) return;
  ServerBuff& buff = **found;
  // Set before OnRemove, so that a handler which removes its own buff again returns at the check
  // above instead of recursing.
  buff.isGone = true;
  if (lastWords) Guarded("end of a buff", [&] { buff.OnRemove(); });
  // OnRemove may have changed the list, so the earlier pointer into it can't be used any more.
  found = list.Find(uid);
  if (!found) return;
  m_ended.push_back(std::move(*found));
  list.Remove(uid);
}

// Ordinary and special buffs take their numbers from the same counter, so the number fits at most
// one of the two lists.
void FieldObject::BuffRemove(unsigned uid) {
  Drop(m_buff_list, uid, true);
  Drop(m_special_buff_list, uid, true);
}

// The address is compared as well as the number, because a card buff and an ordinary buff may have
// the same number.
void FieldObject::BuffRemove(IBuff& buff) {
  // Card buffs have numbers of their own.
  if (auto card = cardBuffList.Find(buff.uid); card && card->get() == &buff) Drop(cardBuffList, buff.uid, true);
  else BuffRemove(buff.uid);
}

void FieldObject::DropWhere(BuffMap& list, auto&& which, bool lastWords) {
  // The numbers are collected first because Drop changes the list. If an OnRemove has already
  // ended a chosen buff, Drop finds it gone and does nothing.
  List<unsigned> chosen;
  for (auto& [uid, buff] : list)
    if (which(*buff)) chosen.push_back(uid);
  for (unsigned uid : chosen) Drop(list, uid, lastWords);
}

void FieldObject::BuffRemove(std::string_view name, Ptr<IFieldObject> caster) {
  for (auto list : {&m_buff_list, &m_special_buff_list})
    DropWhere(
        *list, [&](const ServerBuff& b) { return b.Key == name && b.Caster == caster; }, true);
}

void FieldObject::BuffStop(ServerBuff& stopped) {
  // GetBuffs returns a separate list, so removing during this loop is possible. The message can
  // still be built after the removal, since m_ended keeps the buff alive.
  for (auto buff : GetBuffs(stopped.Key)) {
    if (buff->Caster != stopped.Caster) continue;
    BuffRemove(buff->uid);
    BroadCastNearby(buff->Msg());
  }
}

// Removes what other units have cast. The unit's own buffs and those without a caster stay.
// OnRemove isn't called, so the buffs get no chance to act on their end.
void FieldObject::RemoveAllBuffs() {
  for (auto list : {&m_buff_list, &m_special_buff_list})
    DropWhere(
        *list, [&](const ServerBuff& b) { return b.Caster && b.Caster->Uid != Uid; }, false);
}

void FieldObject::RemoveCardBuff(unsigned uid) { Drop(cardBuffList, uid, true); }

void FieldObject::RemoveAllCardBuff() {
  DropWhere(
      cardBuffList, [](const ServerBuff&) { return true; }, true);
}

void FieldObject::Dissipate(int num, bool isDebuff) {
  for (auto list : {&m_buff_list, &m_special_buff_list})
    DropWhere(
        *list, [&](const ServerBuff& b) { return !b.isNotDissipate && b.IsDebuff == isDebuff && num-- > 0; }, true);
}

List<Ptr<ServerBuff>> FieldObject::GetBuffs(std::string_view key) const {
  List<Ptr<ServerBuff>> found;
  for (auto list : {&m_buff_list, &m_special_buff_list})
    for (auto& [uid, buff] : *list)
      if (buff->Key == key) found.push_back(buff.get());
  return found;
}

// Searches the ordinary list only, so BuffActivate sends nothing for a special or card buff.
Ptr<ServerBuff> FieldObject::GetBuff(unsigned uid) const {
  auto found = m_buff_list.Find(uid);
  return found ? found->get() : nullptr;
}

void FieldObject::BuffActivate(unsigned uid) {
  if (auto buff = GetBuff(uid)) BroadCastNearby(buff->Packet());
}

void FieldObject::OnBindBuff() {
  for (const char* digit : {"1", "2", "3"})
    AddBaseBuff(GetDataString(std::string("Buff_") + digit), GetDataInt(std::string("BuffLevel_") + digit));
}

// Empties the ordinary list without calling OnRemove and then adds the base buffs afresh. Special
// and card buffs are kept.
void FieldObject::BindBuff() {
  DropWhere(
      m_buff_list, [](const ServerBuff&) { return true; }, false);
  OnBindBuff();
}

PKS_ZC_BUFFS FieldObject::Packet_Buff() const {
  PKS_ZC_BUFFS message{.OwnerId = Instance_id};
  for (auto list : {&m_buff_list, &m_special_buff_list})
    for (auto& [uid, buff] : *list)
      if (buff->isvisible) message.Buffs.push_back(buff->Packet());
  return message;
}

void FieldObject::UpdateBuffs(BuffMap& list, float dt) {
  if (list.Empty()) return;
  // The vector is moved out of the member to reuse its memory. Should an OnUpdate lead back here,
  // the inner call has a vector of its own and can't disturb this walk.
  std::vector<ServerBuff*> walk = std::move(m_walk);  // the list may change while it is walked
  walk.clear();
  for (auto& [uid, buff] : list) walk.push_back(buff.get());
  for (ServerBuff* buff : walk)
    if (!buff->isGone) Guarded("buff", [&] { buff->OnUpdate(dt); });
  m_walk = std::move(walk);
}

void FieldObject::OnUpdateBuff(float dt) {
  constexpr float m_buff_tick = 1;
  m_buff_elasped_tick_time += dt;
  if (m_buff_elasped_tick_time >= m_buff_tick) {
    // Ordinary buffs get the whole time gathered since their last round: with a dt of 0.3 they run
    // in the fourth tick and receive 1.2.
    UpdateBuffs(m_buff_list, m_buff_elasped_tick_time);
    UpdateBuffs(cardBuffList, dt);
    // Interpolate sums up the distance. It is cleared only after the buffs have run, so they can
    // still read how far the unit went since the last round.
    m_move_distance = 0;
    m_buff_elasped_tick_time = 0;
  }
  UpdateBuffs(m_special_buff_list, dt);
  SpecialStatusTime(dt);
}

void FieldObject::SetNotMove(float time) { Hold(isNotMove, timeNotMove, time); }
void FieldObject::SetNotAttack(float time) { Hold(isNotAttack, timeNotAttack, time); }
void FieldObject::SetNotSkill(float time) { Hold(isNotSkill, timeNotSkill, time); }
void FieldObject::SetNotUseItem(float time) { Hold(isNotUseItem, timeNotUseItem, time); }
void FieldObject::SetInvincible(float time) { Hold(isInvincible, timeInvincible, time); }
void FieldObject::SetImmuneControl(float time) { Hold(isImmuneControl, timeImmuneControl, time); }
void FieldObject::SetImmunityDebuff(float time) { Hold(isImmunityDebuff, timeImmunityDebuff, time); }

void FieldObject::SpecialStatusTime(float dt) {
  // Attack and movement can be blocked Forever. That value is a mark and must not be counted down.
  if (timeNotAttack != Forever) RunDown(isNotAttack, timeNotAttack, dt);
  if (timeNotMove != Forever) RunDown(isNotMove, timeNotMove, dt);
  RunDown(isNotSkill, timeNotSkill, dt);
  RunDown(isNotUseItem, timeNotUseItem, dt);
  RunDown(isInvincible, timeInvincible, dt);
  RunDown(isImmuneControl, timeImmuneControl, dt);
  RunDown(isImmunityDebuff, timeImmunityDebuff, dt);
}

}  // namespace local_server
