// The buffs of an actor.
#include "actors/actor.h"
#include "actors/buff.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "engine/core/object.h"
#include "features/arena/panel_pvp.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "ui/ui.h"

namespace {
void Add(Actor_Info& info, const PKS_ZC_BUFF& msg) {
  // An id without a row in the table adds nothing and reports nothing; BuffAdd finds out by
  // comparing the counts.
  if (Row row = DataListManager::inst.GetData("Buff", msg.id)) info.m_buff_list.push_back(Make<Buff>(msg, row));
}

bool SetEffect(const Buff& buff, Actor_Info::EffInfo& eff, const char* typeColumn, const char* idColumn) {
  eff.effType = buff.Info.GetInt(typeColumn);
  eff.effData = DataListManager::inst.GetData("Effect", std::to_string(buff.Info.GetInt(idColumn)));
  eff.restTime = buff.Packet.LifeTime;
  // eff is overwritten even when the effect has no row, so callers have to look at this result
  // before they keep it.
  return static_cast<bool>(eff.effData);
}
}  // namespace

Shared<Buff> Actor_Info::GetBuffByIndex(int index) const {
  // The sign is tested before the cast, which would turn -1 into a huge index.
  return index >= 0 && index < GetBuffCount() ? m_buff_list[static_cast<std::size_t>(index)] : nullptr;
}
Shared<Buff> Actor_Info::GetBuff(std::uint32_t instanceID) const {
  for (auto& buff : m_buff_list)
    if (buff->Packet.InstanceID == instanceID) return buff;
  return nullptr;
}

void Actor_Info::BuffAdd(const PKS_ZC_BUFF& msg) {
  int before = GetBuffCount();
  Add(*this, msg);
  if (GetBuffCount() == before) return;
  if (auto fight = UI::GetPanelExist<Panel_PVP>()) fight->Invalidate_Buff();
}

// Adds and renews but doesn't remove: a held buff that items leaves out stays, unlike in
// BuffUpdate.
void Actor_Info::BuffUpdateStatus(const List<PKS_ZC_BUFF_ITEM>& items, int ownerID, Ptr<Actor> actor) {
  std::optional<float> delay;  // until the first new buff shows
  for (auto& item : items) {
    if (auto buff = GetBuff(item.Uid)) {
      buff->Packet.LifeTime = item.Time;
      continue;
    }
    // The first new buff decides: with holding times of 0.5 and then 2 the delay is 0.5. If all
    // items are already held, delay stays empty and nothing is started.
    if (!delay) delay = item.HoldingTime;
    Add(*this, {.buff_instanceid = item.Uid,
                .owner_instance_id = ownerID,
                .id = item.Id,
                .remnanttime = item.Time,
                .hold_time = item.HoldingTime});
  }
  if (delay && actor && actor->object->ActiveInScene()) actor->Start(actor->DelayAddBuff(*delay));
}

void Actor_Info::BuffUpdate(const List<PKS_ZC_BUFF>& msgs) {
  auto named = [&](std::uint32_t instance) {
    return std::find_if(msgs.begin(), msgs.end(), [&](auto& m) { return m.buff_instanceid == instance; });
  };
  // The list is emptied first and built anew: buffs named in msgs return in their old order, the
  // others are destroyed, and the last loop appends those not held before.
  auto held = std::exchange(m_buff_list, {});
  for (auto& buff : held) {
    auto msg = named(buff->Packet.InstanceID);
    if (msg == msgs.end()) {
      buff->Destroy();
    } else {
      buff->UpdatePacket(*msg);
      m_buff_list.push_back(buff);
    }
  }
  for (auto& msg : msgs)
    if (!GetBuff(msg.buff_instanceid)) Add(*this, msg);
}

void Actor_Info::BuffClear() {
  // The list is already empty when the first buff is destroyed, so code run from Destroy that
  // looks at it finds none.
  for (auto& buff : std::exchange(m_buff_list, {})) buff->Destroy();
}

void Actor_Info::ProcessBuffTime(float deltaTime, int instance_id) {
  // A buff goes when Process returns true: it is destroyed here, and erase_if then drops it from
  // the list. The number dropped becomes ended, true from one upwards.
  bool ended = std::erase_if(m_buff_list, [&](auto& buff) {
    if (!buff->Process(deltaTime)) return false;
    buff->Destroy();
    return true;
  });
  if (!ended || UI::IsPanelVisible("Panel_ArenaResult")) return;
  if (auto hud = UI::Hud()) hud->Invalidate_Buff();
  if (auto actor = CharacterManager::GetActor(instance_id)) actor->isInvalidateBuff = true;
}

void Actor_Info::SaveBuff() {
  // Without buffs, what an earlier call saved stays.
  if (m_buff_list.empty()) return;
  SavedBuff.clear();
  for (auto& buff : m_buff_list) {
    if (buff->Info.GetInt("IsInterrupt") != 0) continue;
    BuffInfo saved;
    EffInfo eff;
    // A buff whose effects both lack a row is still saved, with nothing added to effList.
    if (SetEffect(*buff, eff, "EffType1", "EffID1")) saved.effList.push_back(eff);
    if (SetEffect(*buff, eff, "EffType2", "EffID2")) saved.effList.push_back(eff);
    SavedBuff.push_back(std::move(saved));
  }
}

bool Actor_Info::IsCanMove() const {
  const auto holds = [](const ControlInfo& control) { return control.Type == ControlType::NOTMOVE && control.Active; };
  // Either source is enough to hold the actor: an active NOTMOVE control, or one buff whose packet
  // says so.
  return std::ranges::none_of(ControlAction, holds) &&
         std::none_of(m_buff_list.begin(), m_buff_list.end(), [](auto& buff) { return buff->Packet.IsNotMove; });
}
