/*
 * Builds figures of characters, monsters and pets to stand on screens. Each public function
 * describes its figure in an Actor_Info. Characters and monsters then go through Build, which
 * dresses a common prefab, while a pet is put together on a new object. Both paths do their work
 * inside Built, so a failure halfway removes the model and gives the caller null. Build may also
 * fix the game camera's rig in place and switch it off.
 */
#include "ui/preview_model.h"

#include "actors/actor.h"
#include "base/log.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/core/scene.h"
#include "engine/draw/material.h"
#include "engine/draw/renderer.h"
#include "engine/platform/window.h"
#include "engine/widgets/widget.h"
#include "player/actor_info.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/vek_game_camera.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

namespace VekUtil {
namespace {
// ByKind stands for figures described by monType instead of by looks; it has its own treatment of
// cutoff, camera and shader.
enum class Kind { Character, Monster, ByKind };

void SetLooks(Actor_Info& info, const LookIds& ids) {
  // The order must match that of LookIds: ids[0] goes to hairId, ids[5] to headTopId and ids[9] to
  // rootId. All are plain ints, so the compiler wouldn't notice two that are swapped.
  int* fields[] = {&info.hairId,    &info.hairColorId,  &info.eyeId,        &info.weaponBL, &info.weaponBR,
                   &info.headTopId, &info.headMiddleId, &info.headBottomId, &info.mountId,  &info.rootId};
  for (std::size_t i = 0; i < ids.size(); ++i) *fields[i] = ids[i];
}

void SetOutline(const Object& model, Kind kind) {
  static const InputName outline("_outlinesize"), cutOff("_Cutoff");
  bool wide = Screen::DeviceVersion() == "OpenGL 4.3 [4.3.0]";  // this version measures outlines in other units
  for (auto& renderer : model.AllBelow<Renderer>(true))
    for (auto& material : renderer->Materials()) {
      material->Set(outline, wide ? 5.0f : 0.2f);
      // The cutoff is touched only along with the narrow outline, and for ByKind it keeps the
      // material's own value.
      if (!wide && kind != Kind::ByKind) material->Set(cutOff, 0.5f);
    }
}

// The rig stands in front of the model, at a fixed distance.
void HoldCamera(Kind kind) {
  if (!VekGameCamera::Exists()) return;
  auto& rig = VekGameCamera::inst();
  // For ByKind the rig stays where it stands; only its scale and its being switched off apply.
  if (kind != Kind::ByKind) {
    rig.object->SetPosition({0, -0.1f, 0});
    rig.object->SetRotation({});
  }
  rig.object->SetLocalScale(13);
  rig.SetEnabled(false);
}

// Runs the builder; an exception destroys the unfinished model.
template <class F>
Ptr<Object> Built(Ptr<Object> model, const F& build) {
  try {
    build();
    return model;
  } catch (...) {
    // The exception ends here, so callers have only null to check for.
    LogCurrentException("preview");
    engine::Destroy(model);
    return nullptr;
  }
}

Ptr<Object> Build(const Shared<Actor_Info>& info, Kind kind, Ptr<Object> root, bool isPreviewModel, bool isShowWeapon) {
  auto model = OBJ::CreateObject("Character/BasePrefab/Character", nullptr, false);
  // Returns before Built, since there is nothing to destroy yet.
  if (!model) return nullptr;
  return Built(model, [&] {
    auto actor = model->Get<Actor>();
    actor->isPreviewModel = isPreviewModel;
    actor->m_current_animID = "std";
    actor->SetActorInfo(info);
    actor->SetVisibleTitle(false);
    actor->SetEnabled(false);
    SetOutline(*model, kind);
    // A preview of a character or monster leaves the camera alone; ByKind takes hold of it in
    // either case.
    if (!isPreviewModel || kind == Kind::ByKind) HoldCamera(kind);
    model->SetParent(root, Parenting::KeepLocal);
    model->SetLocalPosition({});
    model->SetLocalRotation({});
    // Begins at the root, not at the model as for pets, so whatever else hangs below the root
    // changes its layer too.
    ChangeLayersRecursively(root, "UI");
    actor->SetHeadCosMOD(*info);
    if (!root->Get<Widget>()) actor->PlayAnim("std", true);
    // Monsters come with isShowWeapon false, so without this test HideWeapon would run for them.
    if (kind != Kind::Monster) {
      if (isShowWeapon) model->SetLocalEuler({0, -15, 0});
      else actor->HideWeapon();
    }
    if (isShowWeapon && kind == Kind::ByKind) actor->UsePreviewShader(true);
    actor->SetEnabled(false);  // dressing has switched it on again
  });
}
}  // namespace

Ptr<Object> MakePreviewCharacter(std::string_view type, const LookIds& infoId, Ptr<Object> root, bool isPreviewModel,
                                 bool isShowWeapon) {
  auto info = Make<Actor_Info>();
  info->jobID = type;
  info->isPc = true;
  SetLooks(*info, infoId);
  info->lastMount = info->mountId;
  // Has to follow SetLooks, which would overwrite the job's head with the 0.
  if (info->headTopId == 0) info->headTopId = JobRow(type).GetInt("head");
  return Build(info, Kind::Character, root, isPreviewModel, isShowWeapon);
}
Ptr<Object> MakePreviewMonster(std::string_view type, const LookIds& infoId, Ptr<Object> root, bool isPreviewModel) {
  auto info = Make<Actor_Info>();
  info->jobID = type;
  SetLooks(*info, infoId);
  return Build(info, Kind::Monster, root, isPreviewModel, false);
}
Ptr<Object> MakePreviewCharacter(std::string_view type, int monType, Ptr<Object> root, bool isPreviewModel,
                                 bool isShowWeapon) {
  auto info = Make<Actor_Info>();
  info->jobID = type;
  // The values count on from 1, so 2 is Derived and 3 is Pet; a monType of 0 or 4 leaves all three
  // flags false.
  enum { Trigger = 1, Derived, Pet };
  info->IsTrigger = monType == Trigger;
  info->isDerive = monType == Derived;
  info->isPet = monType == Pet;
  return Build(info, Kind::ByKind, root, isPreviewModel, isShowWeapon);
}

Ptr<Object> MakePreviewPet(std::string_view petName, Ptr<Object> root, bool isPreviewModel, bool isEff) {
  Row row = DataListManager::inst.GetData("Pet", petName);
  // "PetMounts" is asked only when "Pet" has no such row, so a name found in both means the pet.
  if (!row) row = DataListManager::inst.GetData("PetMounts", petName);
  // Checked before anything is made, so an unknown name or a null root leaves nothing to clean up.
  if (!row || !root) return nullptr;
  auto info = Make<Actor_Info>();
  info->id = row.ID();
  info->jobID = petName;
  info->isPet = true;
  info->type = static_cast<ActorType>(4);

  std::string name = ToText(row.ID());
  auto model = Object::Make(name);
  return Built(model, [&] {
    model->SetLayer(Layer::Character);
    auto actor = model->Add<Actor>();
    actor->isPreviewModel = isPreviewModel;
    actor->SetActorInfo(info);
    actor->SetVisibleTitle(false);
    actor->SetEnabled(false);
    // With isEff false the loop isn't entered. Columns count from 1 and slots from 0: "PetEff1"
    // fills m_pet_eff[0], and an empty column leaves its slot as it was.
    for (std::size_t n = 0; isEff && n < actor->m_pet_eff.size(); ++n)
      if (auto key = row.Get("PetEff" + std::to_string(n + 1)); !key.empty())
        actor->m_pet_eff[n] = EFF::Effect2(actor, key, {.canHide = true, .isPetCreate = true});
    model->SetParent(root, Parenting::KeepLocal);
    model->SetLocalPosition({});
    model->SetLocalRotation({});
    // The path is built from the row's ID: for 7 it is "7(Clone)/Boundingbox". A model without
    // that part, or without a renderer on it, is left as it is.
    if (auto box = model->Find(name + "(Clone)/Boundingbox"))
      if (auto mesh = box->Get<Renderer>()) mesh->SetEnabled(false);
    // Replaces the Character layer set at the start, and comes last to reach the parts added
    // since.
    ChangeLayersRecursively(model, "UI");
  });
}

}  // namespace VekUtil
