// Numbers that fly up from an actor that was hit.
#include "actors/actor.h"
#include "actors/floating.h"
#include "base/number.h"
#include "base/random.h"
#include "engine/controls/events.h"
#include "engine/draw/camera.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "hud/hides_names.h"
#include "hud/vek_gauage_bar.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/effect_setup.h"
#include "scene/shader_mananger.h"
#include "scene/sound.h"
#include "ui/ui.h"

namespace EFF {
namespace {

using namespace NumberKind;

struct Look {
  const char *own, *others;  // templates: of the player's blows, of all others
  float scale;
};
// One row for each kind from Hit to Miss, in the order of their numbers. ShowNumber takes row kind
// - 1, so a new kind needs a row here and a place within the range checked there.
constexpr Look Looks[] = {{"Effect/Damage_Pc", "Effect/Damage_Mon", 1},
                          {"Effect/DamageCRT", "Effect/Damage_Mon", 1.05f},
                          {"Effect/Damage_Heal", "Effect/Damage_Heal", 1},
                          {"Effect/DamageCRT", "Effect/DamageCRT", 0.95f}};

constexpr float Flight = 125;  // how far up a number gets, with half its height

bool IsPlayersSide(const Actor& actor) {
  return actor.IsMyActor() || (actor.Info->isPet && EffectSetup::IsPlayersPet(actor));
}

// The highest place at which a number still flies within the picture.
float Highest(const Object& number) {
  return number.Parent()->ToLocal(Pointer::Camera()->ViewportToWorld({0, 1, 0})).y - Flight;
}

void ShowNumber(Actor& target, int amount, int kind, bool ownBlow) {
  const auto place = OnScreen(target.object->Position() + Vector3(0, 0.2f, 0));
  // The range check has to come before Looks is indexed. A target without a place on the screen
  // gets no number.
  if (kind < Hit || kind > Miss || !place) return;
  const Look& look = Looks[kind - 1];
  auto number = Instantiate(ownBlow ? look.own : look.others, UI::GetGroupDamage(),
                            {.resetTransform = true, .parentLayer = true});
  if (!number) return;
  number->SetLocalScale(look.scale);

  number->SetPosition({place->x, place->y, 0});
  target.BindPosition(false);
  // Over the bar, and never quite at the same place.
  const float x = number->LocalPosition().x + static_cast<float>(RAND::Index(-10, 10));
  // Without a bar the number starts from its own height on the screen.
  const float y = target.m_gaugeBar ? target.m_gaugeBar->object->LocalPosition().y : number->LocalPosition().y;
  // With the bar at 230 and a random 10 the number would start at 240; a limit of 235 holds it
  // there.
  number->SetLocalPosition({x, std::min(y + static_cast<float>(RAND::Index(5, 15)), Highest(*number)), 0});
  HidesNames::BringOut(*number, Flight);
  if (auto label = number->GetBelow<Label>()) label->SetText(kind == Miss ? "Miss" : ToText(amount));
  Destroy(number, 1);
}

// When the target has no bar, its title is switched on first, even if nothing is shown afterwards,
// since ShowNumber reads the bar's height next. An amount of 0 counts only as a miss.
bool CanShow(Ptr<Actor> target, int amount, int kind) {
  if (!target) return false;
  if (!target->m_gaugeBar) target->SetVisibleTitle(true);
  return !target->IsDead() && (amount != 0 || kind == Miss);
}

void Glow(Actor& target, int kind) {
  if ((kind == Hit || kind == Critical) && !target.IsMask && target.sm) target.sm->StartHitGlow();
}

void PlayHitEffect(Ptr<Actor> target, std::string_view key) {
  // Both an empty key and the word "None" stand for no effect.
  if (!key.empty() && key != "None") Effect2(target, key);
}

}  // namespace

// Numbers appear only when the player or the player's pet strikes or is struck, and the attacker's
// side selects the template. Glow and hit effect do not depend on the sides.
void Damage(Ptr<Actor> attacker, Ptr<Actor> target, int amount, int kind, std::string_view hitEffect, bool hitByBuff) {
  if (!attacker || !CanShow(target, amount, kind)) return;
  if (IsPlayersSide(*attacker) || IsPlayersSide(*target)) ShowNumber(*target, amount, kind, IsPlayersSide(*attacker));
  const std::string& sound = attacker->Info->atksound;
  // Only a plain blow makes this sound: a hit or critical, with no skill being played and not
  // caused by a buff.
  if ((kind == Hit || kind == Critical) && !sound.empty() && attacker->m_is_playingskill == SkillPlay::None &&
      !hitByBuff)
    SOUND::PlaySound("Sound/Battle/hit/" + sound, false, nullptr, SOUND::VolumeOf(*attacker));
  Glow(*target, kind);
  PlayHitEffect(target, hitEffect);
}

// There is no attacker here, so the number is shown whoever is struck, with the template for
// others' blows, and no attack sound is played.
void BossDamage(Ptr<Actor> target, int amount, int kind, std::string_view hitEffect, bool) {
  if (!CanShow(target, amount, kind)) return;
  ShowNumber(*target, amount, kind, false);
  Glow(*target, kind);
  PlayHitEffect(target, hitEffect);
}

}  // namespace EFF
