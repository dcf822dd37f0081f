#pragma once
#include <map>
#include <string>
#include <utility>

#include "actors/actor_part.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "engine/core/routine.h"

class Actor;
namespace engine {
class Object;
}
struct PKS_ZC_DAMAGE;

// Blows. The server tells what each one did; it waits at its target until the attack's clip has come that far.
class ActorHits : public ActorPart<ActorHits> {
 public:
  ActorHits();
  ~ActorHits();

  enum HitKind { NOTHING, NORMAL, CRITICAL, HEAL, MISS };
  using Damage = std::pair<int, int>;  // how much, and a HitKind
  struct HitInfo {
    float left_time = 0;  // seconds
    int attacker_id = 0;  // 0: nobody
    int left_hp = 0;
    bool is_dead = false;
    std::string hit_effect;
    bool hit_by_buff = false;
    Damage damage;
  };

  void OnHit(float hit_delay, Ptr<Actor> attacker, Damage damage, int left_hp, bool is_dead,
             const std::string& hit_effect, bool hit_by_buff);
  void ProcessHit(float deltaTime);
  void SettleHits();   // applies their results at once, without showing the blows
  void OnDamageHit();  // the model flinches
  void CheckHitFinish(float deltaTime);

  // Blows of this actor.
  using DamageList = base::List<PKS_ZC_DAMAGE>;
  static Damage DamageOf(const PKS_ZC_DAMAGE& entry, HitKind avoided = NOTHING);
  void ProcessDamageList(const DamageList& damage, const std::string& effect, float delay);
  void OnDamageTargets(const DamageList& target_list, const std::string& effect, float hitDelay);
  void OnCheckDamageTargets(float hit_delay, const DamageList& target_list, const std::string& buff_effect,
                            bool hit_by_buff);

  void ClearBuffDamageList(int key);
  void DamageSkillTarget();
  Routine DoTargetDamage();
  Routine DoTargetBuffDamage(int targetId);

  Ptr<engine::Object> GetDummyHit();

  base::List<HitInfo> m_hit_list;
  bool IsHitFinish = true;  // it doesn't flinch now
  DamageList damageList;
  std::map<int, DamageList> buffDamageDic;
  int curSkillStep = 0;
  float delay = 0;

  // --- nothing in the game calls these
  // Of a skill that hits several times: from the left to the right, one after another.
  void OnDamageSkillTargetsOrder(int splitCount, float split_tick, const std::string& buffEffect,
                                 const DamageList& target_list);
  int CompareBySweep(const PKS_ZC_DAMAGE& a, const PKS_ZC_DAMAGE& b, bool fromTheRight) const;
  void OnDamageBuffTargets(float hit_delay, const std::string& effect_target, const DamageList& target_list);
  void ProcessDamageListOrder(DamageList damageList, const Row& data, std::string buffEffect);
  // Shown step by step once the attack's clip says so.
  void SaveDamageList(const DamageList& damageList);
  void ClearDamageList();
  void SaveBuffDamageList(const DamageList& damageList);

 private:
  void OnHit(const HitInfo& hitInfo);
  void LoseHealth(const HitInfo& hit);
  void DieOf(const HitInfo& hit);
  void ShowOnHud();
  void CheckInHonorBattle(const Actor& target, bool isDead) const;
  float HitAnimTime = 0;
  engine::TaskHandle m_showing;                      // DoTargetDamage
  std::map<int, engine::TaskHandle> m_showingBuffs;  // DoTargetBuffDamage, by target
};
