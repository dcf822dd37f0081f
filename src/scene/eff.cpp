/*
 * Starts effects, keeps track of them and ends them. Table effects get their object from
 * EffectSetup, and Begin() then adds the Effect component, shows and plays it and files it under
 * its actor; effects by path are instantiated here and have no row. What passes through Watch() is
 * polled by Process() and ended there, while the other table effects end by the delayed
 * destruction that EffectSetup orders. The watch list and the dictionary both hold references that
 * can turn null when an object goes, so they are tested before use and swept now and then.
 */
#include "scene/eff.h"

#include "actors/actor.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"
#include "player/actor_info.h"
#include "scene/effect.h"
#include "scene/effect_setup.h"
#include "scene/vek_game_camera.h"
#include "ui/ui.h"

namespace EFF {
namespace {

std::vector<Ref<Effect>> effects;  // watched by Process(), in order of creation

// Supplies the hash alone; whether two keys are equal is decided by the references' own
// comparison.
struct SameRef {
  std::size_t operator()(const Ref<Actor>& actor) const { return actor.Hash(); }
};
// Keys of actors that have gone stay until RemoveEffectFromDic() sweeps them out.
std::unordered_map<Ref<Actor>, ActorEffects, SameRef> actorEffDic;

// Null passes straight through, so callers can wrap a creation that may have failed.
Ptr<Effect> Watch(Ptr<Effect> effect) {
  if (effect) effects.push_back(effect);
  return effect;
}

// The last steps for every effect of the table.
Ptr<Effect> Begin(const EffectSetup::Made& made, const Row& row, Ptr<Actor> actor) {
  if (!made.object) return nullptr;
  auto effect = made.object->Add<Effect>();
  effect->myData = row;
  // Make() delivers the object switched off, so it becomes visible here, with its row already set.
  // One from MakeAt() is active before it gets here.
  made.object->SetActive(true);
  effect->Play();
  AddEffectToActor(actor, effect);
  return effect;
}

}  // namespace

void InitScene() {}

void Process(float) {
  // An entry whose object has already gone is simply dropped. One that has just ended leaves the
  // actors' lists first, while its pointer can still be compared with their entries, and is
  // destroyed after that.
  std::erase_if(effects, [](Ref<Effect>& effect) {
    if (effect) effect->CheckAlived();
    if (effect && effect->IsAlived) return false;
    if (effect) {
      RemoveEffectFromDic(effect.Get());
      effect->Destroy();
    }
    return true;
  });
}

// Forgets the references without destroying the effects themselves.
void TerminateScene() {
  effects.clear();
  actorEffDic.clear();
}

// --- by name

Ptr<Effect> Effect2(Ptr<Actor> actor, std::string_view key, const EffectOptions& options) {
  const Row row = EffectSetup::RowOf(key);
  // Null is a normal result here: the player's settings may hide the effects of this actor.
  if (!actor || !row || EffectSetup::Hidden(*actor, options.isPetCreate)) return nullptr;
  // Not timed, because Watch() hands the effect to Process(), which would otherwise compete with a
  // delayed destruction.
  const auto made = EffectSetup::Make(
      *actor, row,
      {.mountTemplate = true, .turned = true, .flies = true, .attached = true, .speedLinked = true, .timed = false});
  auto effect = Watch(Begin(made, row, actor));
  if (!effect) return nullptr;
  // A life given by the caller wins over the row's: 0 with a "Life" of 1.5 gives 1.5, and 3 gives
  // 3. If both are 0, the effect lasts as long as its particles.
  effect->SetLifeTime(options.life != 0 ? options.life : row.GetFloat("Life"));
  effect->SetCanHide(options.canHide);
  return effect;
}

void Effect3(Ptr<Actor> actor, std::string_view key, float life) {
  if (!actor) return;
  const Row row = EffectSetup::RowOf(key);
  // The aim is a point on the ground plane, so its second coordinate becomes z. The height is left
  // to MakeAt().
  const Vector3 aim(actor->SkillInputPosX, 0, actor->SkillInputPosY);
  Begin({EffectSetup::MakeAt(aim, row, life), nullptr, nullptr}, row, actor);
}

void Effect35(float x, float z, std::string_view key, float life) {
  // Without an Effect component or an entry under an actor, the object depends entirely on the
  // delayed destruction in MakeAt().
  EffectSetup::MakeAt({x, 0, z}, EffectSetup::RowOf(key), life);
}

void Effect4(Ptr<Actor> actor, std::string_view key, float life) {
  if (!actor) return;
  const Row row = EffectSetup::RowOf(key);
  // With `continues`, a row that names a predecessor shows nothing unless that one is found in the
  // scene.
  const EffectSetup::Spec spec{.life = life, .turned = true, .flies = true, .attached = true, .continues = true};
  Begin(EffectSetup::Make(*actor, row, spec), row, actor);
}

void Effect5(Ptr<Actor> actor, std::string_view key, float life) {
  if (!actor) return;
  const Row row = EffectSetup::RowOf(key);
  const auto made = EffectSetup::Make(*actor, row, {.life = life, .attached = true});
  // The actor receives the object while it is still switched off; Begin() shows it afterwards.
  if (made.object) actor->AddEffect(made.object.Get());
  Begin(made, row, actor);
}

Ptr<Effect> ScreenEffect(std::string_view key) {
  const Row row = EffectSetup::RowOf(key);
  // A filled "QcPrefabPath" wins here whether or not anybody rides, whereas Make() also asks for a
  // mount.
  const std::string_view path = row.Get(row.Get("QcPrefabPath").empty() ? "PrefabPath" : "QcPrefabPath");
  if (path.empty()) return nullptr;
  auto object = Instantiate("Effect/" + std::string(path), VekGameCamera::inst().object);
  if (!object) return nullptr;
  const float scale = row.GetFloat("Scale");
  // The row's start offset and angles are relative to the camera, the parent of this object.
  object->SetLocal(EffectSetup::Triple(row, "S_Pos"), Quaternion::Euler(EffectSetup::Triple(row, "S_Rot")),
                   {scale, scale, scale});
  object->SetLayer(Layer::Effect, Reach::Tree);  // in front of everything in the world
  auto effect = object->Add<Effect>();
  effect->myData = row;
  effect->SetLifeTime(row.GetFloat("Life"));
  effect->Play();
  // No actor owns it, so it is watched but has no entry in the dictionary.
  return Watch(effect);
}

void InterruptEffectFromActor(Ptr<Actor> actor, Interrupt type) {
  if (!actor || actor->skill_id == 0) return;
  float longest = -1;  // until the last part of the skill begins
  // The parts of skill 120 are the rows 1201, 1202 and 1203; those that don't exist are passed
  // over.
  for (int part = 1; part <= 3; ++part)
    if (Row row = DataListManager::inst.GetData("Effect", ToText(actor->skill_id * 10 + part)))
      longest = std::max(longest, row.GetFloat("Delay"));
  // Time left until the last part begins, with two frames to spare, kept between 0 and `longest`.
  // With a longest delay of 0.9 and frames of 0.02, 0.5 seconds into the skill leave 0.9 - 0.5 +
  // 0.04 = 0.44; at its very start 0.94 is cut to 0.9.
  const float left = longest - (Time::Now() - actor->startSkillTime) + 2 * Time::Frame();
  const float window = left < 0 ? 0 : std::min(left, longest);
  const Ref<Actor> owner = actor;
  actor->StartInterruptEffect(
      window, Bind(actor.Get(), [owner, type] {
        auto found = actorEffDic.find(owner);
        if (found == actorEffDic.end()) return;
        // Walks a copy, so that changes to the actor's list during the destruction can't upset the
        // loop. The row's column for this kind of interruption decides which effects go.
        for (auto& effect : ActorEffects(found->second))
          if (effect && (type == Interrupt::KnockFly ? effect->CanBreakByKnockFly() : effect->CanBreakByGiddy()))
            effect->Destroy();
      }));
}

// --- by path

Ptr<Effect> CreateEffectObject(std::string_view path) {
  // The other overloads build on this one and pass its null on.
  if (path.empty()) return nullptr;
  auto object = OBJ::CreateObject("Effect/" + std::string(path), nullptr, false);
  return object ? object->Add<Effect>() : nullptr;
}

Ptr<Effect> CreateEffectObject(std::string_view path, const Vector3& position) {
  auto effect = CreateEffectObject(path);
  if (effect) effect->object->SetPosition(position);
  return effect;
}

Ptr<Effect> CreateEffectObject(std::string_view path, const Vector3& position, const Quaternion& rotation) {
  auto effect = CreateEffectObject(path, position);
  if (effect) effect->object->SetRotation(rotation);
  return effect;
}

Ptr<Effect> CreateEffectObject(std::string_view path, Ptr<Object> parent, float scale) {
  auto effect = CreateEffectObject(path);
  if (!effect) return nullptr;
  effect->object->SetParent(parent, Parenting::KeepLocal);
  // The scale stretches the z axis alone: 3 gives {1, 1, 3}, which makes the effect longer but not
  // thicker.
  effect->object->SetLocal({}, {}, {1, 1, scale});
  return effect;
}

// Hands the effect to Process(), which destroys it after `duration`, or when its particles are
// done if that is 0.
static Ptr<Effect> PlayFor(Ptr<Effect> effect, float duration) {
  if (!effect) return nullptr;
  effect->Play();
  effect->SetLifeTime(duration);
  return Watch(effect);
}
Ptr<Effect> PlayEffect(std::string_view path, const Vector3& position, float duration) {
  return PlayFor(CreateEffectObject(path, position), duration);
}
Ptr<Effect> PlayEffect(std::string_view path, const Vector3& position, const Quaternion& rotation, float duration) {
  return PlayFor(CreateEffectObject(path, position, rotation), duration);
}
Ptr<Effect> PlayEffect(std::string_view path, Ptr<Object> parent, float duration, float scale) {
  return PlayFor(CreateEffectObject(path, parent, scale), duration);
}

// --- the effects of each actor

void AddEffectToActor(Ptr<Actor> actor, Ptr<Effect> effect) {
  if (!actor) return;
  auto& list = actorEffDic[actor.Get()];
  // Sweeping at every addition keeps the list of a busy actor from filling up with effects that
  // have gone.
  std::erase_if(list, [](auto& one) { return !one; });
  list.push_back(effect);
}

// An effect that isn't in the list is no error; nothing happens then.
static void Remove(ActorEffects& list, Ptr<Effect> effect) {
  auto found = std::find(list.begin(), list.end(), effect);
  if (found != list.end()) list.erase(found);
}
void RemoveEffectFromActor(Ptr<Actor> actor, Ptr<Effect> effect) {
  auto found = actorEffDic.find(actor.Get());
  if (found != actorEffDic.end()) Remove(found->second, effect);
}
// An effect doesn't know its actor, so the lists of all actors are searched, after the entries of
// vanished actors have been dropped.
void RemoveEffectFromDic(Ptr<Effect> effect) {
  std::erase_if(actorEffDic, [](auto& one) { return !one.first; });
  for (auto& [actor, list] : actorEffDic) Remove(list, effect);
}

// `choose` sees the actor's whole list, which may contain null references, and may return null to
// spare them all. The chosen effect keeps its entries here; they are swept later, once they are
// null.
void DestroyEffectToActor(Ptr<Actor> actor, const std::function<Ptr<Effect>(const ActorEffects&)>& choose) {
  auto found = actorEffDic.find(actor.Get());
  if (found == actorEffDic.end()) return;
  if (auto effect = choose(found->second)) effect->Destroy();
}

void DestroyEffect(Ptr<Effect> effect) {
  auto found = std::find(effects.begin(), effects.end(), effect);
  // Null is refused even if the search succeeds, since it could match an entry whose effect has
  // gone. Effects that aren't watched are left alone.
  if (!effect || found == effects.end()) return;
  effects.erase(found);
  RemoveEffectFromDic(effect);
  effect->Destroy();
}

void EndEffect(Ptr<Effect> effect) {
  // The counterpart of DestroyEffect(): watched effects are refused here, because Process() ends
  // those.
  if (!effect || std::find(effects.begin(), effects.end(), effect) != effects.end()) return;
  effect->object->SetParent(nullptr);
  effect->Stop(true);
  effect->Destroy();
}

}  // namespace EFF
