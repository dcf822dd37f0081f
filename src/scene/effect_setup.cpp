/*
 * Turns a row of the table "Effect" into an object in the world. Make() finds the start anchor,
 * creates the object switched off, places it and then lets it fly or hangs it onto the anchor, as
 * far as both the Spec and the row ask for it. It returns the parts so that the caller can add its
 * own and switch the object on. MakeAt() is the short way for a point on the ground and shows the
 * object itself.
 */
#include "scene/effect_setup.h"

#include "actors/actor.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/scene.h"
#include "engine/templates/template.h"
#include "engine/world/animator.h"
#include "player/actor_info.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/effect_parts.h"
#include "scene/map_manager.h"
#include "scene/particle_scaler.h"
#include "scene/shader_mananger.h"

namespace EffectSetup {
namespace {

constexpr float FlightSeconds = 0.2f;

Ptr<Object> Instance(std::string_view path) {
  if (path.empty()) return nullptr;
  return Instantiate("Effect/" + std::string(path), nullptr, {.switchedOff = true});
}

// Ends the live effect that this one continues, and returns its place.
std::optional<Vector3> TakeOver(Actor& actor, std::string_view preID) {
  const Row before = DataListManager::inst.GetData("Effect", preID);
  const std::string path = before.GetString("PrefabPath");
  // Instances carry the last part of their path as a name: "skill/fire" is looked up as
  // "fire(Clone)". A path without a slash is used whole, as rfind() then gives npos and adding 1
  // wraps to 0.
  auto found = Scene::Find(path.substr(path.rfind('/') + 1) + "(Clone)");
  if (!found) return {};
  // Read before the destruction, since the new effect begins here.
  const Vector3 place = found->Position();
  Destroy(found);
  EFF::DestroyEffectToActor(&actor, [&](const EFF::ActorEffects& effects) -> Ptr<Effect> {
    for (auto& effect : effects)
      if (effect && effect->Name() == preID) return effect.Get();
    return nullptr;
  });
  return place;
}

}  // namespace

Vector3 Triple(const Row& row, const std::string& prefix) {
  return {row.GetFloat(prefix + "X"), row.GetFloat(prefix + "Y"), row.GetFloat(prefix + "Z")};
}

void Scale(Object& effect, float factor) {
  effect.SetLocalScale(effect.LocalScale() * factor);
  // The scalers get the same factor as the object, on top of the value they already have.
  for (auto& scaler : effect.AllBelow<ParticleScaler>(true)) scaler->particleScale *= factor;
}

bool IsPlayersPet(const Actor& actor) {
  // 0 means no owner; without the first test, ownerless actors would count as pets whenever the
  // current id is 0 as well.
  return actor.Info->owner_instance_id != 0 && actor.Info->owner_instance_id == PLAYER::current_character_Id;
}

bool Hidden(Actor& actor, bool isPetCreate) {
  // The mask hides even the player's own effects, so it comes first. `isPetCreate` lifts only the
  // demand for IsMask; the setting that hides others still holds.
  if (PLAYER::eff_mask) return true;
  if (actor.IsMyActor() || actor.Info->IsMonster() || IsPlayersPet(actor)) return false;
  return PLAYER::HidesOthers() || (!actor.IsMask && !isPetCreate);
}

Anchor FindAnchor(Actor& actor, std::string_view target, const std::string& dummyName, bool ownAnchors) {
  auto at = [&](Ptr<Actor> owner, const std::string& name) {
    return Anchor{name.empty() ? owner->object : owner->GetDummyByName(name), owner};
  };
  if (target == "this") {
    // Riders have their own dummies: "hand" becomes "Qc_hand". The hit dummy and an empty name,
    // which means the actor's object itself, stay as they are.
    const bool onMount = !ownAnchors && actor.Info->mountId != 0 && !dummyName.empty() && dummyName != DEF::DUMMY_HIT;
    return at(&actor, onMount ? "Qc_" + dummyName : dummyName);
  }
  if (target != "target") return {};
  if (auto other = actor.TargetActor()) return at(other.Get(), dummyName);
  if (ownAnchors) return {};
  // Without a target, the effect goes to a dummy of the actor itself. The anchor has no owner, so
  // Make() registers no material for it.
  return {actor.GetDummyByName("null_Bomb"), nullptr};
}

Row RowOf(std::string_view name) {
  const Row row = DataListManager::inst.GetData("Effect", name);
  // An empty name and "None" are ordinary ways to say that there is no effect, so they aren't
  // logged.
  if (!row && !name.empty() && name != "None")
    LogOnce(LogLevel::Warning, "there is no effect \"" + std::string(name) + "\"");
  return row;
}

Made Make(Actor& actor, const Row& row, const Spec& spec) {
  if (!row) return {};
  const bool rides = spec.mountTemplate && actor.Info->mountId != 0 && !row.Get("QcPrefabPath").empty();
  const float life = row.GetFloat("Life");
  const Anchor start = FindAnchor(actor, row.Get("S_Target"), row.GetString("S_Name"), spec.ownAnchors);
  const Vector3 startOffset = Triple(row, "S_Pos"), startTurn = Triple(row, "S_Rot");
  std::optional<Vector3> place = start ? std::optional(start.place->Position()) : std::nullopt;
  const bool continues = spec.continues && row.GetInt("PreID") > 0;
  // The predecessor is ended only if the start anchor exists. If none is found, `place` becomes
  // empty and nothing is shown.
  if (place && continues) place = TakeOver(actor, row.Get("PreID"));
  if (!place) return {};
  Ref<Object> effect = Instance(row.Get(rides ? "QcPrefabPath" : "PrefabPath"));
  if (!effect) return {};

  effect->SetPosition(*place + startOffset);
  if (spec.turned) effect->SetEuler(start.place->Euler() + startTurn);
  Made made{effect, start.owner, nullptr};
  if (spec.flies && row.Get("Force") == "true") {
    made.flight = effect->Add<VekTweenTransform>();
    // Takes the start offset back, because the tween adds `sop` to the position of `from` itself
    // and would count it twice.
    if (continues) effect->SetPosition(*place);
    made.flight->from = continues ? effect : start.place;
    // May be null; the tween then leaves the object where it is.
    made.flight->to = FindAnchor(actor, row.Get("E_Target"), row.GetString("E_Name"), spec.ownAnchors).place;
    made.flight->sop = startOffset;
    made.flight->sor = startTurn;
    made.flight->eop = Triple(row, "E_Pos");
    made.flight->parentWhenFinished = true;
    // Named by its base class, as the static Begin() functions of VekTweenTransform hide this one.
    made.flight->Tween::Begin(FlightSeconds);
  } else if (spec.attached && row.Get("Attach") == "true") {
    // A flying effect never gets here; it becomes a child of its end anchor when the flight is
    // over.
    effect->SetParent(start.place.Get());
    if (start.owner && start.owner->sm) start.owner->sm->addMaterial(effect.Get(), life);
  }
  if (spec.speedLinked && row.Get("AffectParentSpeed") == "true")
    effect->Add<VekEffectSpeed>()->Init(actor.mAnimator.Get());
  Scale(*effect, row.GetFloat("Scale"));
  // An effect that isn't timed must be watched by the caller, or nothing ends it on time.
  if (spec.timed) Destroy(effect.Get(), spec.life != 0 ? spec.life : life);
  return made;
}

Ptr<Object> MakeAt(const Vector3& ground, const Row& row, float life) {
  if (!row) return nullptr;
  auto effect = Instance(row.Get("PrefabPath"));
  if (!effect) return nullptr;
  effect->SetPosition(MapManager::GetViewPosition(ground));
  Scale(*effect, row.GetFloat("Scale"));
  Destroy(effect, life != 0 ? life : row.GetFloat("Life"));
  // Nothing remains to be set up, so it is shown at once.
  effect->SetActive(true);
  return effect;
}

}  // namespace EffectSetup
