#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "actors/actor_part.h"
#include "base/ref.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

namespace engine {
class AnimationController;
class Animator;
class Object;
}  // namespace engine

// What hangs on the model of a character: weapon and shield, head and its ornaments, the mount.
class WornParts : public ActorPart<WornParts> {
 public:
  // Slots are 0 weapon, 6 head, 7 and 8 ornaments, 9 the costume, which the next model build shows. With 0 the weapon
  // is a plain one and the head that of the job.
  void GetEquip(int itemId, int equip_index, bool initShader);
  void BindWeapon();         // in the hands, or where the present clip wants it
  void PreviewBindWeapon();  // as screens show it
  void HideWeapon();
  void ShowWeapon();

  void BindHead(int headId);
  void BindHeadMiddle(int id);
  void BindHeadBottom(int id);
  void InitHeadAnim(Ptr<engine::Object> head, const std::string& animPath);
  Routine PlayHeadAnimDelay(std::string name, float delay);

  // The undyed colour of the hair or the eyes; empty for a model without them.
  static std::optional<engine::Color> OwnColour(Ptr<engine::Object> model, std::string_view ink);

  void BindMount(int mountId);  // 0 leaves it as it is
  Ptr<engine::Object> GetMountObject() const { return m_mount_object; }

  void AttachToDummy(Ptr<engine::Object> obj, Ptr<engine::Object> place);

  int weaponId = 0;
  Ref<engine::Object> m_rweapon_object, m_lsheild_object, m_weapon_eff, m_shield_eff;
  Ref<engine::Object> m_head_object, m_head_top_object, m_head_middle_object, m_head_bottom_object, m_mount_object;
  Ref<engine::Animator> mHeadAnimtor, mountAnimator;
  Shared<engine::AnimationController> mHeadController, mountoverrideController;

  // --- nothing in the game calls these
  Routine WaitForWing(Ref<engine::Animator> animator, Ref<engine::Object> wings);
  void BindHeadTop(int id);
  void SetSkillWings();  // until their clip has played

 private:
  friend class ActorModel;
  Ptr<engine::Object> Place(std::string_view dummyName) const;  // on the model, or null
  void ShowWeapons(int itemId, bool initShader);
  void Wear(Ref<engine::Object>& part, const std::string& path, std::string_view dummyName);
  void UpdateRenderers(bool initShader);
};
