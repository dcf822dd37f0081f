/*
 * Turns the events in a model's clips into sounds, effects and calls on its actor. Init must
 * supply that actor; without one the events do nothing. Effect reads its text word by word and
 * makes an effect that lives for a fixed time, while Effect2 takes a table row and remembers the
 * object, so that ProcessDamage can remove it when the blow lands.
 */
#include "scene/vek_animation_event.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "base/number.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/templates/template.h"
#include "engine/world/animator.h"
#include "features/dungeons/dungeon_info.h"
#include "player/actor_info.h"
#include "scene/effect_parts.h"
#include "scene/effect_setup.h"
#include "scene/shader_mananger.h"
#include "scene/sound.h"

COMPONENT(VekAnimationEvent, Sound, Effect, Effect2, ProcessDamage, HitDelay, Emoticon, Damage, Astd, DoAnim,
          CheckhHitDelay);

namespace {

constexpr float EffectSeconds = 2;

// "voice/voice_m_laugh": the 13th character is the speaker's sex.
bool IsVoice(std::string_view path) { return path.size() > 12 && path.substr(6, 5) == "voice"; }

Vector3 PointOf(std::string_view text) {
  const auto numbers = Split(text, ",");
  // Numbers left out count as 0: "1,2" gives (1, 2, 0).
  auto number = [&](std::size_t i) { return i < numbers.size() ? ToFloat(numbers[i]) : 0; };
  return {number(0), number(1), number(2)};
}

// The words of an event, one after the other; "" at the end.
class Words {
 public:
  explicit Words(std::string_view text) : m_words(Split(text, " ")) {}
  std::string Next() { return m_at < m_words.size() ? m_words[m_at++] : std::string(); }
  // Lets Effect test an optional word without using it up, so that a word which doesn't fit is
  // still there for the next test.
  std::string Peek() const { return m_at < m_words.size() ? m_words[m_at] : std::string(); }

 private:
  std::vector<std::string> m_words;
  std::size_t m_at = 0;
};

struct Place {
  Vector3 position;
  Quaternion rotation;
  Ref<Object> dummy;
};

// Returns false if there is no place to show the effect.
bool ReadPlace(Words& words, Actor& at, bool isSelf, Place& place) {
  const std::string kind = words.Next();
  if (kind.empty()) return false;
  if (kind != "DUMMY" && kind != "POSITION") return true;  // in the middle of the world
  const std::string where = words.Next();
  if (where.empty()) return false;
  if (kind == "DUMMY") {
    place.dummy = at.GetDummyByName(where);
    // A model without this dummy shows no effect at all, rather than one in the wrong place.
    if (!place.dummy) return false;
    place.position = place.dummy->Position();
    place.rotation = place.dummy->LocalRotation();
  } else {
    // For THIS the point is relative to the actor and turns with it; for TARGET it is a point in
    // the world.
    place.position = isSelf ? at.object->ToWorld(PointOf(where)) : PointOf(where);
    if (isSelf) place.rotation = at.object->Rotation();
  }
  return true;
}

}  // namespace

void VekAnimationEvent::Init(Ptr<Actor> actor) { m_actor = actor; }

void VekAnimationEvent::Sound(const std::string& data) {
  if (!CFG::isEnableSound || !m_actor) return;
  const auto& info = *m_actor->Info;
  std::string path = data;
  if (IsVoice(path) && !info.IsMonster()) {
    if (!m_actor->IsMyActor() && GameManager::CurrentScene() != DEF::SCENE_CREATECHARACTER) {
      // Other players' voices are heard only in the arena, or while a character is being created.
      // One's own voice and those of monsters don't come this way.
      if (!PLAYER::CurDungeonInfo || PLAYER::DungeonModeInfo != PLAYER::DungeonMode::Arena) return;
      if (info.isPc && m_actor->IsDead()) m_slowMotion.Begin();  // the last blow of a fight
    }
    // IsVoice has made sure that this index exists. The clip names one sex, and the actor's own
    // replaces it: "voice/voice_m_laugh" becomes "voice/voice_w_laugh" unless the sex is "M".
    path[12] = info.sex == "M" ? 'm' : 'w';
  }
  SOUND::PlaySound("Sound/" + path, false, nullptr, SOUND::VolumeOf(*m_actor));
}

// The order of the words is fixed: path, whom, place, CHILD, scale, SPEED, SPD. "Common/Hit THIS
// DUMMY Dummy_Hit CHILD 1.5 SPEED" hangs the effect on the actor's dummy, scales it by 1.5 and
// links it to the actor's animator.
void VekAnimationEvent::Effect(const std::string& data) {
  if (!m_actor) return;
  Words words(data);
  const std::string path = words.Next(), who = words.Peek();
  Place place;
  Ref<Actor> at;
  if (who == "THIS" || who == "TARGET") {
    words.Next();
    at = who == "THIS" ? m_actor : m_actor->TargetActor();
    if (!at || !ReadPlace(words, *at, who == "THIS", place)) return;
  } else {
    // Any other word in this position is used up too, and the effect appears at the origin of the
    // world.
    words.Next();
  }
  // CHILD counts only after a dummy, as only that can be a parent. Elsewhere the word isn't used
  // up, and it then blocks the scale and speed words behind it.
  const bool isChild = place.dummy && words.Peek() == "CHILD";
  auto effect = Instantiate("Effect/" + path, isChild ? Ptr<Object>(place.dummy.Get()) : nullptr,
                            {.resetTransform = isChild, .parentLayer = isChild});
  if (!effect) return;
  if (isChild) {
    words.Next();
  } else {
    effect->SetPosition(place.position);
    effect->SetRotation(place.rotation);
  }
  if (float scale = 0; TryParse(words.Peek(), scale)) {
    words.Next();
    EffectSetup::Scale(*effect, scale);
  }
  if (words.Peek() == "SPEED") {
    words.Next();
    effect->Add<VekEffectSpeed>()->Init(m_actor->mAnimator.Get());
  }
  // The factor follows the first three letters: "SPD1.5" makes every animator of the effect run
  // 1.5 times as fast.
  if (const std::string speed = words.Peek(); speed.find("SPD") != speed.npos)
    for (auto& animator : effect->AllBelow<Animator>(true)) animator->speed *= ToFloat(speed.substr(3));
  if (at && at->sm) at->sm->addMaterial(effect, EffectSeconds);
  Destroy(effect, EffectSeconds);
}

void VekAnimationEvent::Effect2(const std::string& fxName) {
  if (!m_actor || EffectSetup::Hidden(*m_actor, false) || (m_actor->isPreviewModel && m_actor->Info->isPet)) return;
  const auto made =
      EffectSetup::Make(*m_actor, EffectSetup::RowOf(fxName),
                        {.turned = true, .flies = true, .attached = true, .speedLinked = true, .ownAnchors = true});
  if (!made.object) return;
  instEffect = made.object;
  tt = made.flight;
  instEffect->SetActive(true);
  // The actor also keeps hold of the effect of an attack, told by "atk" in its name.
  if (fxName.find("atk") != fxName.npos && made.owner) made.owner->currentatkeffect = instEffect;
}

void VekAnimationEvent::ProcessDamage() {
  Destroy(instEffect.Get());
  if (m_actor) m_actor->DamageSkillTarget();
}

void VekAnimationEvent::HitDelay(float delay) { Start(Freeze(delay)); }
Routine VekAnimationEvent::Freeze(float delay) {
  auto animator = m_actor ? m_actor->mAnimator : nullptr;
  if (!animator) co_return;
  // The old speed lives in this routine, not in the component, so that each freeze has its own.
  const float speed = std::exchange(animator->speed, 0.0f);
  co_await Seconds(delay);
  // If something else has set a speed meanwhile, that one stays. A second freeze during the first
  // has stored 0, so it can't bring the clip back to life; the first one does, when its own time
  // is over.
  if (animator && animator->speed == 0) animator->speed = speed;
}

void VekAnimationEvent::Emoticon(int id) {
  if (m_actor) m_actor->PlayEmoticon(id);
}

void VekAnimationEvent::Astd() {
  if (m_actor) m_actor->Astd();
}
void VekAnimationEvent::DoAnim(const std::string& animStateName) {
  if (m_actor) m_actor->DoAnim(animStateName);
}
void VekAnimationEvent::CheckhHitDelay(int weaponID) {
  if (m_actor) m_actor->CheckhHitDelay(weaponID);
}
