#pragma once
#include <string>
#include <vector>

#include "actors/actor_part.h"
#include "base/ref.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class Comment;
class Effect;
class Emoticon;
class VekGauageBar;
namespace engine {
class Object;
}

// What floats over the actor and around it: its bar with name and title, emoticons, speech bubbles, effects.
class ActorDisplay : public ActorPart<ActorDisplay> {
 public:
  // --- the bar over its head
  void SetVisibleTitle(bool isVisible);  // makes it or takes it away
  void UpdateGuage();
  std::string GetTitle(bool& isTexture) const;
  engine::Color GetTitleEffColor() const;
  void ChangeTitle(int titleId);
  Routine DelayChangeTitle(int title);  // as soon as there is a bar
  void ShowHealth();                    // every frame
  Ref<VekGauageBar> m_gaugeBar;
  void CheckShowMinimap();

  // --- effects
  void AddEffect(const std::string& path, float lifeTime, float scale);
  void AddEffect(Ptr<engine::Object> effect);  // a special one: it turns with the actor, but for sharp turns
  void DestroyEffects();
  void CheckEffectParent(float angle);
  void SetEffectParent();
  void ProcessCheckEffects(float deltaTime);
  void ProcessCheckBuffEffects();
  float m_lefttime_revive = 0;

  // --- emoticons, poses, speech
  void PlayEmoticon(int emoticon_id);
  void DestroyEmoticon();
  void ProcessCheckEmoticon(float deltaTime);
  void PlayPose(int pose_id);
  void PlayComment(const std::string& actor_name, const std::string& comment, float duration);
  void DestroyComment();
  void ProcessCheckComment(float deltaTime);

  void AddCampBattleFlagTip(Ptr<engine::Object> obj) { mCampBattleFlag = obj; }
  Ptr<engine::Object> GetCampBattleFlag() const { return mCampBattleFlag; }

  // --- nothing in the game calls these
  void AddEffect(const std::string& path, const engine::Vector3& position, float lifeTime, float scale);
  void OnLevelUp() { AddEffect("System/Eff_LevelUp", 3, 1); }
  void OnJobChange() { AddEffect("System/Eff_JobChange", 3, 1); }
  void PlayEmoticon(int emoticon_id, int mode);  // at a fixed height
  Ptr<Effect> GetEffectByName(const std::string& name) const;
  void OnBeginRevive();

 private:
  void MakeBar();
  engine::Color NameColour() const;
  bool IsOnMinimap() const;
  void Keep(Ptr<Effect> effect, float lifeTime, float scale);
  void ShowEmoticon(int id, float height);

  std::vector<Ref<Effect>> m_effects;
  Ref<engine::Object> mSpecialEff, mCampBattleFlag;
  Ref<Emoticon> m_emoticon;
  Ref<Comment> m_comment;
  float CheckRange = 10, mPreEulerAngle = 0;
  bool mChangeParent = false;
};
