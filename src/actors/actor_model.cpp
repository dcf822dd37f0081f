#include "actors/actor_model.h"

#include "actors/actor.h"
#include "actors/character_input.h"
#include "actors/character_manager.h"
#include "actors/model_source.h"
#include "actors/slow_models.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "engine/core/scene.h"
#include "engine/world/collider.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/shader_mananger.h"
#include "scene/vek_animation_event.h"
#include "scene/vek_game_camera.h"
#include "ui/vek_util.h"

float ActorModel::outlineSizeNormal = 0;
// One value is shared by all models. BuildActor reads the setting again each time, so a change
// takes effect with the next build.
void ActorModel::UpdateOutlineSetting() { outlineSizeNormal = CFG::NormalOutline(); }

Ptr<Object> ActorModel::FindTransform(Ptr<Object> node, std::string_view name) {
  return node ? node->FindDeep(name) : nullptr;
}

static Row Find(std::string_view table, std::string_view name) { return DataListManager::inst.GetData(table, name); }

static std::string QuestShape(const Actor& actor) {
  auto quest = QuestManager::curMainQuest;
  return quest && actor.IsMyActor() ? quest->Transformer_Type : "";
}

// People and things have no health of their own: they count as healthy.
static void GiveHealth(Actor_Info& info) {
  info.stat = {};
  info.hp = 100;
  info.nature.Set(NatureType::CAL_HP, 100);
  info.nature.Set(NatureType::PRO_MAX_HP, 100);
}

void ActorModel::BuildActor() {
  Actor& actor = me();
  UpdateOutlineSetting();
  auto standIn = CharacterManager::GetResponseAsyncInfo(actor.Info->jobID);
  if (standIn && (standIn->Loaded || actor.IsMyActor() || actor.isPreviewModel || CFG::DebugMode)) standIn = nullptr;

  float scale = 1;
  std::string actionType = FindRows(standIn ? standIn->JobBase : actor.Info->jobID, scale);
  // FindRows has just set isTriggerWarp, so this can't move further up. A warp keeps the model
  // built here and isn't reloaded.
  if (isTriggerWarp) standIn = nullptr;
  if (actor.Info->IsTrigger || actor.Info->IsGoods) GiveHealth(*actor.Info);
  // FitCollider, ShowModel and UpdateShader read this row, so it has to be in place before them.
  actor.data = Find("Action", actionType);
  FitCollider();

  auto model = CreateActorModel(actionType);
  // When no model can be made, the old one is removed too: the actor stays without a figure, but
  // still gets its position and its state machine.
  if (model) ShowModel(model, model->LocalScale() * scale, actor.data.GetFloat("ObjectOffsetY"), actionType);
  else if (mObject) Destroy(mObject);

  actor.BindPosition(true);
  actor.SetLookAngle();
  actor.InitFSM();
  if (actor.Info->isPc && actor.Info->uid == PLAYER::current_character_uid) InitPlayersActor();
  // The cached places belong to the model that was just replaced; GetDummyByName looks them up
  // anew.
  dummy.clear();
  if (standIn) CharacterManager::ReloadLater(&actor);
  else if (!actor.Info->IsGoods) UpdateObjectTransform();
}

void ActorModel::ShowModel(Ptr<Object> model, const Vector3& scale, float height, const std::string& actionType) {
  Actor& actor = me();
  // Has to be asked before the old model is destroyed. It decides below whether the actor shows at
  // once or after 0.2 seconds.
  const bool takesPlace = mObject && mObject->Active();
  if (mObject) Destroy(mObject);
  mObject = model;
  model->SetLocalScale(scale);
  // Comes before the mount steps: this is where BindMount is called, and both BindMountAnimation
  // and SeatOnMount work on the actor's mount object.
  BindWornParts();
  BindMountAnimation();
  UpdateShader();
  animEventController = model->Add<VekAnimationEvent>();
  animEventController->Init(&actor);
  model->SetParent(actor.object, Parenting::KeepLocal);
  model->SetLocalPosition({0, height, 0});
  // Needs the model under its parent, and replaces the position set just above when the actor
  // rides; without a mount the height offset stays.
  SeatOnMount();
  BindClips(actionType);
  if (!actor.Info->isPc) actor.hitDelay = actor.data.GetFloat("hitDelay");
  if (actor.Info->isBoss) actor.hitDelay2 = actor.data.GetFloat("hitDelay2");
  if (takesPlace) actor.SetRenderVisible(true);  // nobody vanishes while getting on or off a mount
  else actor.After(0.2, Bind(&actor, [&actor] { actor.SetRenderVisible(true); }));
}

std::string ActorModel::FindRows(const std::string& key, float& scale) {
  // The first matching kind wins, so the order of the tests counts. Each branch keeps its row on
  // the actor for later steps. Players, APCs, goods and wedding models leave the scale at the
  // caller's value of 1.
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // A worn costume replaces the job's type with the name of its item row. ModelPath relies on that
  // when it builds a path in the costume folder.
  auto costume = [&](const Row& job) { return info.rootId ? ItemRow(info.rootId).Name() : job.GetString("type"); };
  auto scaled = [&](const Row& row) {
    scale = row.GetFloat("Scale");
    return row.GetString("type");
  };
  if (info.isPc) {
    actor.jobData = Find("Job", key);
    // Previews show the character as it is, without the shape from its main quest.
    std::string shape = actor.isPreviewModel ? "" : QuestShape(actor);
    isTransformer = !shape.empty();
    return isTransformer ? shape : costume(actor.jobData);
  }
  if (info.isAPC) {
    actor.jobData = Find("Job", key);
    return actor.jobData.GetString("type");
  }
  if (info.IsTrigger) {
    actor.npcData = Find("NPC", key);
    isTriggerWarp = actor.npcData.Get("scLeave") == "Leave";
    isTriggerBoss = actor.npcData.Get("Policy") == "DunBoss";
    std::string type = scaled(actor.npcData);
    // A scale of 0 would shrink the NPC to nothing, so anything not above 0 counts as full size.
    if (scale <= 0) scale = 1;
    return type;
  }
  if (info.isDerive) return scaled(actor.deriveData = Find("Derive", key));
  if (info.isPet) {
    actor.petData = Find("Pet", key);
    // A pet's key may belong to either table; the mounts are tried when the pets don't have it.
    if (!actor.petData) actor.petData = Find("PetMounts", key);
    return scaled(actor.petData);
  }
  if (info.IsGoods) {
    actor.GoodsData = Find("Goods", key);
    return actor.GoodsData.GetString("type");
  }
  if (info.isWeddingModel) {
    actor.jobData = Find("Job", key);
    isTransformer = false;
    return costume(actor.jobData);
  }
  // Whatever matched none of the kinds above is looked up as a monster.
  return scaled(actor.monsterData = Find("Monster", key));
}

void ActorModel::FitCollider() {
  Actor& actor = me();
  auto collider = actor.object->Get<Collider>();
  if (!collider || actor.Info->isPet || actor.Info->type == ActorType::DERIVE) return;
  // The box is centred at half the height and then made a quarter larger on each axis. A height of
  // 2 and a width of 1 give a centre at 1 and a box of 1.25 by 2.5 by 1.25. The player's own actor
  // gets a fixed box later, in InitPlayersActor.
  float height = actor.data.GetFloat("col_height"), width = actor.data.GetFloat("col_width");
  collider->SetCentre({0, height * 0.5f, 0});
  collider->SetSize(Vector3{width, height, width} * 1.25f);
}

std::string ActorModel::ModelPath(const std::string& actionType) const {
  Actor_Info& info = *me().Info;
  if (info.isPet) return PetModelPath(me().petData);
  // A transformed character is left out even if it wears a costume: its action type is then the
  // name of the shape, which has no place in the costume folder.
  if (info.rootId && (info.isPc || info.isWeddingModel) && !isTransformer)
    return "Character/player/costume/" + actionType;
  return "Character/" + actionType + "/" + actionType;
}
Ptr<Object> ActorModel::CreateActorModel(const std::string& actionType) const {
  auto model = MakeModel(ModelPath(actionType));
  if (model && me().Info->isPet) HideBoundingBox(model);
  return model;
}

void ActorModel::BindWornParts() {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // A character in a quest shape carries neither mount nor gear, as these belong to its usual
  // body.
  if (isTransformer || !(info.isPc || info.isAPC || info.isWeddingModel)) return;
  actor.BindMount(PLAYER::IsInDungeonMode() ? info.lastMount : info.mountId);
  actor.GetEquip(info.weaponBL, EquipSlot::Weapon, false);
  actor.GetEquip(info.headTopId, EquipSlot::HeadTop, false);
  actor.GetEquip(info.headMiddleId, EquipSlot::HeadMiddle, false);
  actor.GetEquip(info.headBottomId, EquipSlot::HeadBottom, false);
  actor.GetEquip(info.rootId, EquipSlot::Root, false);
}

// --- on a mount

bool ActorModel::SeatsOnMount() const {
  // In a dungeon mountId may be 0 while the mount from lastMount is shown, so there the mount
  // object alone decides.
  return me().m_mount_object && (me().Info->mountId != 0 || PLAYER::IsInDungeonMode());
}
float ActorModel::SeatHeight() const { return mObject && SeatsOnMount() ? mObject->LocalPosition().y : 0; }
void ActorModel::BindMountAnimation() {
  Actor& actor = me();
  if (!SeatsOnMount()) return;
  actor.mountAnimator = actor.m_mount_object->Get<Animator>();
  // Follows the same fallback as the seat: riding with a mountId of 0 means the last mount.
  int mount = actor.Info->mountId ? actor.Info->mountId : actor.Info->lastMount;
  ClipList clips =
      LoadClipList(PetModelPath(DataListManager::inst.GetData("PetMounts", mount)) + "_MountAnimationList");
  // A mount without a clip list of its own plays the clips that its object carries.
  if (!clips) clips = ClipsOf(actor.m_mount_object);
  actor.mountoverrideController = OverrideWith(BaseController::Mount, clips);
  if (actor.mountAnimator) actor.mountAnimator->SetController(actor.mountoverrideController);
}
// The mount stands where the actor stands, with its saddle under the rider.
void ActorModel::SeatOnMount() {
  Ptr<Object> mount = me().m_mount_object, saddle = mount ? FindTransform(mount, DEF::DUMMY_Mount) : nullptr;
  if (!SeatsOnMount() || !saddle) return;
  Ptr<Object> hips = FindTransform(mObject, DEF::DUMMY_Mount);
  // The offset that brings the rider's hips onto the saddle. With the saddle at 1.2 above the
  // mount's origin and the hips at 0.9 above the model's, the rider is lifted by 0.3.
  Vector3 seat = mount->ToLocal(saddle->Position()) - mObject->ToLocal(hips->Position());
  // On a screen the rider keeps its place: a saddle further back would put both behind the widgets.
  mObject->SetLocalPosition(me().isPreviewModel ? Vector3{0, seat.y, 0} : seat);
  mount->SetParent(mObject, Parenting::KeepLocal);
  // Undoes the rider's offset, so an unscaled mount ends where the actor stands: up by 0.3 with
  // the model and down by 0.3 again. It is placed before it may move on to the other parent below.
  mount->SetLocal(-seat, {}, {1, 1, 1});
  if (auto best = FindTransform(mObject, DEF::DUMMY_MountBest)) mount->SetParent(best);
}

// --- animation

std::string ActorModel::ClipListPath(const std::string& actionType) const {
  const Actor& actor = me();
  if (actor.Info->isPet) return PetModelPath(actor.petData) + "_MountAnimationList";
  // A quest shape rules out riding, so its clips come from the ordinary list.
  bool shaped = !QuestShape(actor).empty(), mounted = !shaped && SeatsOnMount();
  bool ownBody = actor.Info->rootId != 0 && (mounted || !shaped);  // costumes move like the job's own body
  // With a costume the action type is an item name, which has no clips of its own, so the job's
  // type is used. For a job type A this gives "Character/A/A_AnimationList", or
  // "_MountAnimationList" when riding.
  std::string family = ownBody ? actor.jobData.GetString("type") : actionType;
  return "Character/" + family + "/" + family + (mounted ? "_MountAnimationList" : "_AnimationList");
}
void ActorModel::BindClips(const std::string& actionType) {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  ClipList clips = LoadClipList(ClipListPath(actionType));
  if (!clips) clips = ClipsOf(mObject);
  actor.m_is_legacy = clips.is_legacy;
  actor.mAnimator = mObject->Get<Animator>();
  // Set to null for clips that aren't legacy, so no component of the previous model stays in use.
  actor.mAnimation = clips.is_legacy ? mObject->GetOrAdd<Animation>() : nullptr;
  if (actor.mAnimation)
    for (auto& named : clips.anims) actor.mAnimation->AddClip(named.clip, named.name);
  // Pets are tested first and share the mount controller, as their clips come from a mount list
  // too.
  BaseController base = info.isPet || info.mountId ? BaseController::Mount
                        : info.IsMonster()         ? BaseController::Monster
                                                   : BaseController::Pc;
  actor.overrideController = OverrideWith(base, clips);
  if (actor.mAnimator) actor.mAnimator->SetController(actor.overrideController);
}

// --- drawing

void ActorModel::UpdateShader() {
  Actor& actor = me();
  if (actor.data.Get("use2Dshader") != "true") return;
  // The shader manager sits on the actor and outlives the model. On a rebuild these two children
  // are removed first, then Init binds it to the new model.
  if (sm)
    for (auto left : {"PersonalCamera", "AxisTransform"}) Destroy(actor.object->Find(left));
  else sm = actor.object->Add<shader_mananger>();
  sm->Init(mObject, FindTransform(mObject, DEF::DUMMY_BIP001));
}
void ActorModel::BindShadow() {
  // Actors whose row doesn't ask for the 2D shader have no manager, and then nothing happens.
  if (sm) sm->BindShadow();
}
void ActorModel::DestroyShadow() {
  if (sm) sm->DestroyShadow();
}

void ActorModel::SetHeadCosMOD(const Actor_Info& info) {
  Actor& actor = me();
  if (!actor.Info->isPc) return;
  // The headpiece comes from the info passed in, not from the actor's own, so a preview can show
  // one that isn't worn.
  actor.GetEquip(info.headMiddleId, EquipSlot::HeadMiddle, true);
  if (actor.m_head_middle_object) VekUtil::ChangeLayersRecursively(actor.m_head_middle_object, "UI");
}
void ActorModel::UpdateObjectTransform() {
  if (mObject) mObject->SetLocalRotation({});
}

void ActorModel::InitPlayersActor() {
  Actor& actor = me();
  // A rebuild comes through here again, and a second input component must not be added.
  actor.object->GetOrAdd<CharacterInput>();
  if (auto collider = actor.object->Get<Collider>()) {
    // Replaces the box that FitCollider made from the row, so it must run after it.
    collider->SetCentre({-0.04f, 0.26f, 0});
    collider->SetSize({0.59f, 0.59f, 0.59f});
  }
  if (!actor.isPreviewModel) InitJ5Camera();
}
void ActorModel::InitJ5Camera() { VekGameCamera::inst().Init(me().object, VekGameCamera::CameraMode::Default); }

std::string ActorModel::GetAnimPath() const {
  Actor_Info& info = *me().Info;
  if (!info.isPc) return "Character/BaseAnimator/BaseAnim/anmu/normal/AnMu_Normal";
  std::string job = info.jobID;
  // Removes each 2 and 3 from the job's name, so its variants share one set: "Abc2" on foot gives
  // "abc/normal/Abc_Normal".
  std::erase_if(job, [](char c) { return c == '2' || c == '3'; });
  std::string folder = job;
  // std::tolower is undefined for negative values, which a plain char may hold; hence the cast.
  for (char& c : folder) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return "Character/BaseAnimator/BaseAnim/" + folder + (info.mountId ? "/mount/" : "/normal/") + job +
         (info.mountId ? "_Mount" : "_Normal");
}

Ptr<Object> ActorModel::GetDummyByName(const std::string& dummyName) {
  // A reference into the map, so the result is stored for the next call. The fallback to the actor
  // is stored as well and stays until BuildActor clears the cache.
  auto& place = dummy[dummyName];
  if (!place) {
    place = FindTransform(me().object, dummyName);
    if (!place) place = me().object;
  }
  return place;
}
