/*
 * Dresses an actor: makes the models of its weapon, shield, head, headgear, mount and wings and
 * hangs them on named places of its body. GetEquip handles a change of item by noting the id in
 * the actor's info, replacing the model and binding the renderers, with the actor disabled
 * meanwhile. ShowWeapons makes the weapons, while BindWeapon merely chooses where they hang for
 * the current clip. BindHead also sees to the colours of hair and eyes and gives the head an
 * animator of its own.
 */
#include "actors/worn_parts.h"

#include "actors/actor.h"
#include "actors/dyes.h"
#include "actors/model_source.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "player/actor_info.h"
#include "scene/map_manager.h"
#include "scene/shader_mananger.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

Ptr<Object> WornParts::Place(std::string_view dummyName) const {
  return ActorModel::FindTransform(me().mObject, dummyName);
}

// If either is missing nothing happens, so callers may pass on the result of a failed search or
// load.
void WornParts::AttachToDummy(Ptr<Object> obj, Ptr<Object> place) {
  if (!obj || !place) return;
  obj->SetParent(place, Parenting::KeepLocal);
  // Clears what is left of an earlier position, so the part sits exactly on its new place.
  obj->ResetLocal();
}
void WornParts::Wear(Ref<Object>& part, const std::string& path, std::string_view dummyName) {
  // The old model goes first. If the new one can't be made, the slot is left empty.
  if (part) Destroy(part);
  part = MakeModel(path);
  AttachToDummy(part, Place(dummyName));
}
void WornParts::UpdateRenderers(bool initShader) {
  if (initShader && me().sm) me().sm->BindRenderer();
}

void WornParts::GetEquip(int itemId, int equip_index, bool initShader) {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  actor.SetEnabled(false);
  switch (equip_index) {
    case EquipSlot::Weapon:
      // weaponId must be set before ShowWeapons, since BindWeapon reads it to tell a bow from
      // other weapons.
      info.weaponBL = weaponId = itemId;
      ShowWeapons(itemId, initShader);
      actor.CheckhHitDelay(itemId);  // also for clips that have no event for it
      break;
    case EquipSlot::HeadTop:
      // An id of 0 means no hat: the job's own head comes back, and its id is what gets stored.
      // This slot replaces the whole head, through BindHead and not BindHeadTop.
      if (itemId == 0) itemId = JobRow(info.jobID).GetInt("head");
      info.headTopId = itemId;
      BindHead(itemId);
      UpdateRenderers(initShader);
      break;
    case EquipSlot::HeadMiddle:
      info.headMiddleId = itemId;
      BindHeadMiddle(itemId);
      UpdateRenderers(initShader);
      break;
    case EquipSlot::HeadBottom:
      info.headBottomId = itemId;
      BindHeadBottom(itemId);
      UpdateRenderers(initShader);
      break;
    // Just the id is kept; no model changes here.
    case EquipSlot::Root: info.rootId = itemId; break;
  }
  actor.SetEnabled(true);  // which sets its materials up
}

// --- weapons

void WornParts::ShowWeapons(int itemId, bool initShader) {
  Row card = ItemRow(itemId);
  std::string kind = ActorAnimation::CheckWeaponType(itemId);
  if (m_rweapon_object) Destroy(m_rweapon_object);
  if (m_lsheild_object) Destroy(m_lsheild_object);
  // An item without a row shows the model "weapon0" and no shield. With a row, swords and rods are
  // the kinds that get a shield.
  m_rweapon_object = MakeModel("Character/Weapon/" + (card ? card.GetString("Weapon_Mod_Path") : "weapon0"));
  if (card && (kind == "Sword" || kind == "Rod"))
    m_lsheild_object = MakeModel("Character/Weapon/" + card.GetString("Shield_Mod_Path"));
  BindWeapon();
  UpdateRenderers(initShader);  // before the glow is there, which has its own materials

  auto glow = [&](Ptr<Object> on, std::string_view column) -> Ptr<Object> {
    std::string path = card.GetString(column);
    // No glow without a model to carry it, or when the column is empty or says "None".
    if (!on || path == "None" || path.empty()) return nullptr;
    return OBJ::CreateObject("Effect/Eff_Prefab/Eff_Weapon/" + path, on, true);
  };
  m_weapon_eff = glow(m_rweapon_object, "Eff_Path");
  m_shield_eff = glow(m_lsheild_object, "Eff_Path2");
}

// Makes nothing new, so it can be called again whenever the clip changes.
void WornParts::BindWeapon() {
  Actor& actor = me();
  if (!m_rweapon_object && !m_lsheild_object) return;
  const std::string& clip = actor.m_current_animID;
  bool bow = ActorAnimation::CheckWeaponType(weaponId) == "Bow";
  bool resting =
      clip == "std" || clip == "run_std" || clip == "chuansong1" || clip == "chuansong2" || actor.Info->IsDizzy();
  // The hand places are the default: a bow goes where others hold the shield. The branches below
  // replace them for a dead or resting actor.
  std::string_view weaponAt = bow ? DEF::DUMMY_LShield : DEF::DUMMY_RWeapon, shieldAt = DEF::DUMMY_LShield;
  if (clip == "dead") {
    weaponAt = DEF::DUMMY_Prop_LWeapon;
    shieldAt = DEF::DUMMY_Prop_RWeapon;
  } else if (resting) {
    // A preview model keeps its weapons in its hands even when resting.
    if (!actor.isPreviewModel) {
      weaponAt = DEF::DUMMY_RWeapon;
      shieldAt = DEF::DUMMY_B_RWeapon_Shield;
    }
  } else {
    // For any clip that is neither "dead" nor a resting one, weapons hidden earlier are shown
    // again.
    ShowWeapon();
  }
  AttachToDummy(m_rweapon_object, Place(weaponAt));
  AttachToDummy(m_lsheild_object, Place(shieldAt));
  // Must come last, or ShowWeapon above would undo it in town.
  if (MapManager::IsTown() && !actor.isPreviewModel) HideWeapon();
}

// Takes no account of the clip: the parts go to the hand places, even for a clip that counts as
// resting in BindWeapon.
void WornParts::PreviewBindWeapon() {
  std::string kind = ActorAnimation::CheckWeaponType(weaponId);
  AttachToDummy(m_rweapon_object, Place(kind == "Bow" ? DEF::DUMMY_LShield : DEF::DUMMY_RWeapon));
  if (m_rweapon_object && kind == "Rod") m_rweapon_object->SetActive(true);
  AttachToDummy(m_lsheild_object, Place(DEF::DUMMY_LShield));
  // Parts that have just been made must be put on the layer "UI" along with everything below them.
  for (auto& part : {m_rweapon_object, m_lsheild_object})
    if (part) VekUtil::ChangeLayersRecursively(part, "UI");
  if (!me().sm) return;
  me().sm->BindRenderer();
  me().After(0.2, Bind(&me(), [this] { me().SetRenderVisible(true); }));
}

void WornParts::HideWeapon() {
  if (m_rweapon_object) m_rweapon_object->SetActive(false);
  if (m_lsheild_object) m_lsheild_object->SetActive(false);
}
void WornParts::ShowWeapon() {
  if (m_rweapon_object) m_rweapon_object->SetActive(true);
  if (m_lsheild_object) m_lsheild_object->SetActive(true);
}

// --- head

static void Dye(Ptr<Object> model, int look, const Dyes& dyes) {
  constexpr int Women = 50;  // their looks are numbered from 51 on; each hair has all colours
  const int number = look % Women;
  // Choice 0 is the model's own colour, the others are dyes counted from 1. With four dyes, look
  // 53 gives number 3 and choice 2, thus colours[1]; look 51 gives choice 0, and so does look 6,
  // where the count starts over. Multiples of 50 give number 0 and also leave the model as it is.
  // The remainder keeps the index inside the list.
  const std::size_t choice = number < 1 ? 0 : static_cast<std::size_t>(number - 1) % (dyes.colours.size() + 1);
  if (!model || choice == 0) return;
  for (auto& figure : model->AllBelow<Figure>(true)) figure->SetInk(dyes.ink, Color::Hex(dyes.colours[choice - 1]));
}
// Returns the first ink of that name, or nothing if the model is null or has no such ink.
std::optional<Color> WornParts::OwnColour(Ptr<Object> model, std::string_view ink) {
  if (!model) return {};
  for (auto& figure : model->AllBelow<Figure>(true))
    for (auto& own : figure->GetModel()->inks)
      if (own.name == ink) return own.colour;
  return {};
}

static std::string HeadPath(int id) { return "Character/player/head/head" + ToText(id); }

// A hat comes with hair below it, which takes the colour of the wearer's own.
static void KeepHairColour(Ptr<Object> hat, int ownHead) {
  // The own head is made just to read its hair colour and is destroyed again below.
  Ptr<Object> own = MakeModel(HeadPath(ownHead));
  if (const auto colour = WornParts::OwnColour(own, "hair"); hat && colour)
    for (auto& figure : hat->AllBelow<Figure>(true)) figure->SetInk("hair", *colour);
  if (own) Destroy(own);
}

void WornParts::BindHead(int headId) {
  std::string path = HeadPath(headId);
  me().Info->headName = me().data.Name();
  Wear(m_head_object, path, DEF::DUMMY_Head);
  // Without a place on the body the head isn't attached, so it gets no animation either.
  if (m_head_object && Place(DEF::DUMMY_Head)) InitHeadAnim(m_head_object, path);
  const int own = JobRow(me().Info->jobID).GetInt("head");
  // Comes before the dyes: where both set the same ink, the chosen dye has the last word, and
  // choice 0 leaves the colour copied here.
  if (headId != own) KeepHairColour(m_head_object, own);
  Dye(m_head_object, me().Info->hairColorId, kHairDyes);
  // The eyes are coloured on the body's model, not on the head's.
  Dye(me().mObject, me().Info->eyeId, kEyeDyes);
}
void WornParts::BindHeadTop(int id) {
  Wear(m_head_top_object, "Character/player/headtop/headtop" + ToText(id), DEF::DUMMY_Head_Top);
}
void WornParts::BindHeadMiddle(int id) {
  Wear(m_head_middle_object, "Character/player/headmiddle/headmiddle" + ToText(id), DEF::DUMMY_Head_Middle);
}
void WornParts::BindHeadBottom(int id) {
  Wear(m_head_bottom_object, "Character/player/headbottom/headbottom" + ToText(id), DEF::DUMMY_Head_Bottom);
}

void WornParts::InitHeadAnim(Ptr<Object> head, const std::string& animPath) {
  // The clips lie beside the model: head 12 looks for
  // "Character/player/head/head12_AnimationList".
  ClipList clips = LoadClipList(animPath + "_AnimationList");
  if (!me().mObject || !head || !clips) return;
  mHeadAnimtor = head->Get<Animator>();
  if (!mHeadAnimtor) return;
  mHeadController = OverrideWith(BaseController::Pc, clips);
  mHeadAnimtor->SetController(mHeadController);
  // "NONE" stands for no clip so far, in which case the head begins with "astd". Otherwise it
  // joins in with the clip the body is playing.
  auto& present = me().m_current_animID;
  me().Start(PlayHeadAnimDelay(present == "NONE" ? "astd" : present, 0.2f));
}
// The name is taken by value because the routine outlives the call that starts it. The animator is
// tested again after the wait, as the head may have been replaced by then.
Routine WornParts::PlayHeadAnimDelay(std::string name, float delay) {
  co_await Seconds(delay);
  if (mHeadAnimtor) mHeadAnimtor->CrossFade(name, 0);
}

// --- mount and wings

void WornParts::BindMount(int mountId) {
  // An id of 0 leaves the present mount where it is.
  if (mountId == 0) return;
  if (m_mount_object) Destroy(m_mount_object);
  // An id without a row therefore ends with no mount, and not with a reference to the destroyed
  // one.
  m_mount_object = nullptr;
  if (Row row = DataListManager::inst.GetData("PetMounts", mountId)) m_mount_object = MakeModel(PetModelPath(row));
  if (m_mount_object) HideBoundingBox(m_mount_object);
  AttachToDummy(m_mount_object, Place(DEF::DUMMY_Mount));
}

void WornParts::SetSkillWings() {
  Actor& actor = me();
  actor.SetEnabled(false);
  auto wings = MakeModel("Character/Wings/wings_" + actor.jobData.GetString("JobItemId") + "_skill");
  AttachToDummy(wings, Place(DEF::DUMMY_Wing));
  UpdateRenderers(true);
  actor.SetEnabled(true);
  // The wings aren't kept in a member: the routine holds them, destroys them when their clip has
  // played once and then shows the title again.
  if (auto animator = wings ? wings->Get<Animator>() : nullptr) actor.Start(WaitForWing(animator, wings));
  actor.SetVisibleTitle(false);
}
Routine WornParts::WaitForWing(Ref<Animator> animator, Ref<Object> wings) {
  while (animator && animator->Current().normalisedTime < 1) co_await EndOfFrame();
  // The loop also ends when the animator is gone, so the wings may no longer be there either.
  if (wings) Destroy(wings);
  me().SetVisibleTitle(true);
}
