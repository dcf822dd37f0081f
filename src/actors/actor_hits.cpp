/*
 * Carries damage from the server's lists to the actors it strikes, and shows it at the right
 * moment. An attacker's methods turn each entry into a hit and queue it at the target by OnHit
 * with a delay; the target's ProcessHit counts the delays down and applies at most one due hit per
 * call: health first, then effects, then death or flinching, then the HUD. Skills with several
 * packets share a running delay, and saved lists are played one by one in routines. SettleHits
 * applies whatever still waits, without showing it.
 */
#include "actors/actor_hits.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/frame.h"
#include "features/arena/panel_pvp.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

using Result = PKS_ZC_DAMAGE::RESULT_TYPE;

ActorHits::ActorHits() = default;
ActorHits::~ActorHits() = default;

// --- blows that are on their way to this actor

void ActorHits::OnHit(float hit_delay, Ptr<Actor> attacker, Damage damage, int left_hp, bool is_dead,
                      const std::string& hit_effect, bool hit_by_buff) {
  std::string effect = hit_effect;
  // The attacker's own effect is looked up only for normal and critical hits; a heal or a miss
  // without an effect keeps the empty name.
  if (effect.empty() && attacker && (damage.second == NORMAL || damage.second == CRITICAL)) {
    // An attacker in a costume still strikes like its job.
    Row row = attacker->Info->rootId
                  ? DataListManager::inst.GetData("Action", Actor_Info::GetJob(attacker->Info->jobID))
                  : attacker->data;
    effect = row.GetString(damage.second == NORMAL ? "hitEffect" : "CriticalhitEffect");
  }
  // The attacker is stored by id, with 0 for nobody, because it may be gone before the delay has
  // passed.
  m_hit_list.push_back({.left_time = hit_delay,
                        .attacker_id = attacker ? attacker->Info->id : 0,
                        .left_hp = left_hp,
                        .is_dead = is_dead,
                        .hit_effect = std::move(effect),
                        .hit_by_buff = hit_by_buff,
                        .damage = damage});
}

void ActorHits::ProcessHit(float deltaTime) {
  for (auto it = m_hit_list.begin(); it != m_hit_list.end(); ++it) {
    it->left_time -= deltaTime;
    // Entries behind a due hit aren't counted down in this call. If two hits have 0.05 left and
    // the frame lasts 0.1, the first lands now and the second, still at 0.05, in the next call.
    if (it->left_time > 0) continue;
    // The hit is moved out of the list first, since erasing ends the entry.
    HitInfo due = std::move(*it);
    it = m_hit_list.erase(it);
    // Hits can land in another order than they were queued. Say a heal to 80 waits 0.5 seconds and
    // a later blow leaving 50 waits 0.2: the blow lands first and changes the heal's value to 50,
    // so the heal doesn't bring back outdated health.
    for (auto before = m_hit_list.begin(); before != it; ++before) before->left_hp = due.left_hp;  // the newest counts
    return OnHit(due);  // one a frame, so that each can be seen
  }
}

void ActorHits::SettleHits() {
  // The queue is emptied before the hits are applied, in the order in which they came.
  for (auto& hit : std::exchange(m_hit_list, {})) {
    LoseHealth(hit);
    if (hit.is_dead) DieOf(hit);
  }
}

void ActorHits::LoseHealth(const HitInfo& hit) {
  Actor_Info& info = *me().Info;
  const int kind = hit.damage.second;
  // Death means 0 whatever the hit says. With 40 health, a blow that reports 60 leaves 40, while a
  // heal that reports 60 gives 60.
  info.hp = hit.is_dead ? 0 : kind == HEAL ? hit.left_hp : std::min(hit.left_hp, info.hp);  // late news heals nobody
  // The attribute table holds a second copy of the health, which has to change along with it.
  info.nature.Set(NatureType::CAL_HP, info.hp);
  if (info.nature.ContainKey(NatureType::PRO_MAX_HP))
    me().UpdateDungeonCondition(info.hp, info.nature[NatureType::PRO_MAX_HP]);
}
void ActorHits::DieOf(const HitInfo& hit) {
  // Several fatal hits may be waiting, but the actor dies once.
  if (me().AlreadyOnDead) return;
  // The killer is set before OnDead, so that it is known there.
  me().Killer = hit.attacker_id ? CharacterManager::GetActor(hit.attacker_id) : nullptr;
  me().OnDead();
}

void ActorHits::OnHit(const HitInfo& hit) {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  auto [amount, kind] = hit.damage;
  // Health changes first, so everything below already works with the new value.
  LoseHealth(hit);

  Ref<Actor> attacker = hit.attacker_id ? CharacterManager::GetActor(hit.attacker_id) : nullptr;
  const bool fights = actor.TargetActor() && !actor.TargetActor()->IsDead();  // it keeps facing its own target
  // Only monsters turn towards whoever struck them, and only if that attacker is still present and
  // not dead.
  if (attacker && attacker->State() != CharacterState::DEAD && info.IsMonster() && !fights)
    actor.SetForward(actor.Pos(), attacker->Pos());
  if (attacker) EFF::Damage(attacker, &actor, amount, kind, hit.hit_effect, hit.hit_by_buff);
  else EFF::BossDamage(&actor, amount, kind, hit.hit_effect, hit.hit_by_buff);

  if (hit.is_dead && !actor.AlreadyOnDead) {
    DieOf(hit);
  } else if (amount > 0 && kind != HEAL && info.isCanHit) {
    OnDamageHit();
  }
  ShowOnHud();
}

void ActorHits::ShowOnHud() {
  bool mine = me().IsMyActor();
  auto arena = UI::GetPanelExist<Panel_PVP>();
  // In the arena its panel takes the place of the HUD; the argument is true for the opponent.
  if (arena && arena->IsVisible()) return arena->UpdateLife(!mine);
  auto hud = UI::Hud();
  if (!hud) return;
  if (mine) hud->Invalidate_PlayerHud();
  else if (me().IsMyTarget() && hud->IsVisible_TargetHud()) hud->Invalidate_TargetHud();
}

void ActorHits::OnDamageHit() {
  // A flinch starts only from standing still and after the last one has finished, so quick hits
  // don't restart the animation again and again.
  if (me().State() != CharacterState::IDLE || !IsHitFinish) return;
  me().PlayAnim("hit", true);
  IsHitFinish = false;
}
void ActorHits::CheckHitFinish(float deltaTime) {
  if (IsHitFinish) return;
  HitAnimTime += deltaTime;
  // With 0.5 in the data and frames of 0.2, the third call, at 0.6, ends the flinch.
  if (HitAnimTime < me().data.GetFloat("onHitAnimTime")) return;
  IsHitFinish = true;
  HitAnimTime = 0;
}

Ptr<Object> ActorHits::GetDummyHit() { return me().GetDummyByName(DEF::DUMMY_HIT); }

// --- blows of this actor

ActorHits::Damage ActorHits::DamageOf(const PKS_ZC_DAMAGE& entry, HitKind avoided) {
  // The caller decides how an avoided hit is shown: for a dodged 30, MISS gives 30 as a miss and
  // NOTHING gives 0.
  if (entry.type == Result::BLOCKED || entry.type == Result::DODGE)
    return {avoided == NOTHING ? 0 : entry.damage, avoided};
  return {entry.damage, entry.type == Result::ADDHP ? HEAL : entry.is_critical ? CRITICAL : NORMAL};
}

void ActorHits::ProcessDamageList(const DamageList& damage, const std::string& effect, float delay) {
  OnDamageTargets(damage, effect, delay);
}
void ActorHits::OnDamageTargets(const DamageList& target_list, const std::string& effect, float hitDelay) {
  for (auto& entry : target_list) {
    auto target = CharacterManager::GetActor(entry.target_id);
    if (!target || entry.damage == 0) continue;
    bool dead = entry.type == Result::DEAD;
    // Kills are counted when the list arrives, not when the delayed hit lands.
    CheckInHonorBattle(*target, dead);
    target->OnHit(hitDelay, &me(), DamageOf(entry), entry.hp_result, dead, effect, false);
  }
}
void ActorHits::OnCheckDamageTargets(float hit_delay, const DamageList& target_list, const std::string& buff_effect,
                                     bool hit_by_buff) {
  // Unlike OnDamageTargets, this passes on entries with a damage of 0, and avoided hits arrive as
  // MISS.
  for (auto& entry : target_list)
    if (auto target = CharacterManager::GetActor(entry.target_id))
      target->OnHit(hit_delay, &me(), DamageOf(entry, MISS), entry.hp_result, entry.type == Result::DEAD, buff_effect,
                    hit_by_buff);
}
void ActorHits::OnDamageBuffTargets(float hit_delay, const std::string& effect_target, const DamageList& target_list) {
  for (auto& entry : target_list)
    if (auto target = CharacterManager::GetActor(entry.target_id))
      target->OnHit(hit_delay, &me(), DamageOf(entry), entry.hp_result + entry.damage, entry.type == Result::DEAD,
                    effect_target, true);
}

void ActorHits::CheckInHonorBattle(const Actor& target, bool isDead) const {
  bool killed = me().IsMyActor(), died = target.IsMyActor();
  // The battle counts only deaths between the player's character and somebody else, so exactly one
  // of the two must be the player's.
  if (!isDead || killed == died || !HonorBattleManager::InBattle()) return;
  using Honor = HonorBattleManager;
  ++(killed ? Honor::OwnKill : Honor::OwnDead);
  bool freedom = PLAYER::campType == Util::CampType::Freedom;
  // The kill goes to the killer's camp. If a Freedom player kills, both values are true and
  // Freedom scores; if a Royal player dies, both are false and Freedom scores again.
  ++(freedom == killed ? Honor::FreedomKill : Honor::RoyalKill);
}

// --- skills that hit several times

int ActorHits::CompareBySweep(const PKS_ZC_DAMAGE& a, const PKS_ZC_DAMAGE& b, bool fromTheRight) const {
  auto first = CharacterManager::GetActor(a.target_id), second = CharacterManager::GetActor(b.target_id);
  // Zero means that the two can't be ordered, and the sort then leaves them as they are.
  if (!first || !second || first == second) return 0;
  Vector3 right = me().object->Right();
  auto sideways = [&](const Actor& target) {
    Vec2 way = target.Pos() - me().Pos();
    float length = way.magnitude();
    // Dividing by the distance leaves only the direction, from -1 at the left to 1 at the right.
    // With the right side along x, a target 3 across and 4 ahead gives 0.6, and one at -3 and 4
    // gives -0.6, so the left one comes first unless the sweep is reversed.
    return length > 0 ? (way.x * right.x + way.y * right.z) / length : 0;
  };
  float side = sideways(*first) - sideways(*second);
  if (side != 0) return (fromTheRight ? -side : side) > 0 ? 1 : -1;
  // In the same direction the nearer one comes first. Equal distances give 1 both ways round; that
  // is why the sort also compares in reverse before it swaps, so such a pair keeps its order.
  return VekUtil::GetDistance(me().Pos(), first->Pos()) >= VekUtil::GetDistance(me().Pos(), second->Pos()) ? 1 : -1;
}

void ActorHits::ProcessDamageListOrder(DamageList damageList, const Row& data, std::string buffEffect) {
  ++curSkillStep;
  // There is at least one packet, even if a split skill has a count of 0.
  int packets = data.GetInt("IsSplit") == 1 ? std::max(1, data.GetInt("Split_Count")) : 1;
  if (buffEffect.empty()) buffEffect = data.GetString("Effect_Target");
  // Only the last of several packets sweeps from the right. With a count of 3, steps 1 and 2 go
  // from left to right and step 3 goes back.
  bool fromTheRight = curSkillStep == packets && curSkillStep > 1;
  // Insertion sort: the comparison has no order for missing actors.
  for (std::size_t i = 1; i < damageList.size(); ++i)
    for (std::size_t j = i; j > 0 && CompareBySweep(damageList[j - 1], damageList[j], fromTheRight) > 0 &&
                            CompareBySweep(damageList[j], damageList[j - 1], fromTheRight) < 0;
         --j)
      std::swap(damageList[j - 1], damageList[j]);
  OnDamageSkillTargetsOrder(packets, data.GetFloat("Split_Tick"), buffEffect, damageList);
}
void ActorHits::OnDamageSkillTargetsOrder(int splitCount, float split_tick, const std::string& buffEffect,
                                          const DamageList& target_list) {
  for (auto& entry : target_list) {
    auto target = CharacterManager::GetActor(entry.target_id);
    if (!target) continue;
    target->OnHit(delay, &me(), DamageOf(entry), entry.hp_result, entry.type == Result::DEAD, buffEffect, false);
    // The delay belongs to the actor and runs on through all packets. With a tick of 0.1, three
    // targets get 0, 0.1 and 0.2, and the next packet starts at 0.3. Missing targets take no tick.
    delay += split_tick;
  }
  // Until the last packet has come, step and delay must be kept; afterwards both start afresh for
  // the next skill.
  if (curSkillStep < splitCount) return;
  curSkillStep = 0;
  delay = 0;
}

// --- shown one by one

void ActorHits::SaveDamageList(const DamageList& list) {
  damageList.insert(damageList.end(), list.begin(), list.end());
}
void ActorHits::ClearDamageList() { damageList.clear(); }
void ActorHits::SaveBuffDamageList(const DamageList& list) {
  // Each target has its own queue, which DoTargetBuffDamage takes from the front.
  for (auto& entry : list) buffDamageDic[entry.target_id].push_back(entry);
}
void ActorHits::ClearBuffDamageList(int key) { buffDamageDic.erase(key); }

void ActorHits::DamageSkillTarget() {
  if (m_showing && !m_showing->ended) return;  // it will show the new ones, too
  m_showing = me().Start(DoTargetDamage());
}
Routine ActorHits::DoTargetDamage() {
  while (damageList.empty()) co_await NextFrame();
  // The list can grow while the routine waits, so it goes by index and asks for the count each
  // time; iterators could become invalid.
  for (int i = 0; i < damageList.Count(); ++i) {
    PKS_ZC_DAMAGE entry = damageList[i];
    if (auto target = CharacterManager::GetActor(entry.target_id)) {
      // Death is passed on only with the entry that is last in the list at this moment, so nobody
      // dies while more hits are to be shown.
      bool dead = i == damageList.Count() - 1 && entry.type == Result::DEAD;
      target->OnHit(0, &me(), DamageOf(entry), entry.hp_result, dead, "atk_warriorhit2", false);
      auto& showing = m_showingBuffs[entry.target_id];
      // A target whose buff damage is still being shown doesn't get a second routine, which would
      // take from the same queue.
      if (!showing || showing->ended) showing = me().Start(DoTargetBuffDamage(entry.target_id));
    }
    // The pause follows each entry, even one whose target is gone. With frames of 0.125 seconds it
    // takes three frames.
    for (float waited = 0; waited < 0.3f; waited += Time::Frame()) co_await EndOfFrame();
  }
  me().SetTargetInfo(nullptr);
  me().SetTarget(nullptr);
  me().ResetTargetList();
  damageList.clear();
}

Routine ActorHits::DoTargetBuffDamage(int targetId) {
  auto waiting = [&] {
    // Looking with find leaves the map alone, whereas the index operator would add an empty queue.
    auto queue = buffDamageDic.find(targetId);
    return queue != buffDamageDic.end() && !queue->second.empty();
  };
  while (!waiting()) co_await NextFrame();
  // If the attacker has left its skill by now, or the target is gone, the queue is dropped without
  // being shown.
  if (me().State() == CharacterState::SKILL && CharacterManager::GetActor(targetId)) {
    double began = Time::Now(), lasts = me().skill_info.GetFloat("BuffTime1");
    me().SetChaseTarget(targetId);
    // Starting at 1 lets the first hit show at once; after that at least a second lies between two
    // hits, until BuffTime1 is over.
    for (float sinceLast = 1; Time::Now() - began <= lasts; sinceLast += Time::Frame()) {
      // The target is looked up anew in each frame, since it may vanish during the wait. Its entry
      // is used up even then.
      auto target = CharacterManager::GetActor(targetId);
      if (sinceLast >= 1 && waiting()) {
        auto& queue = buffDamageDic[targetId];
        // A copy is needed, because the next line removes the entry from the queue.
        PKS_ZC_DAMAGE entry = queue[0];
        queue.erase(queue.begin());
        sinceLast = 0;
        if (target && entry.target_id == targetId)
          target->OnHit(0, &me(), DamageOf(entry), entry.hp_result, entry.type == Result::DEAD, "", true);
      }
      co_await EndOfFrame();
    }
  }
  // Hits that found no time to be shown are discarded, so they don't turn up with the next skill.
  ClearBuffDamageList(targetId);
}
