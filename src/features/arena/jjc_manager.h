#pragma once
#include <array>
#include <string>

#include "app/singleton.h"
#include "base/list.h"
#include "config/vec2.h"
#include "features/arena/battle_script.h"

class Actor;

// Plays a fight that the server has worked out, on a stage that is loaded on top of the zone: a record of the arena,
// or a friend's challenge. Meanwhile the left fighter counts as the player's character. It ends with its scene.
class JJCManager final : public Singleton<JJCManager> {
 public:
  static bool isJJC;      // the player fights in the arena, or watches a fight
  static bool isPlaying;  // the scripts run
  static bool IsReplay() { return Exists() && inst().m_staged; }
  static bool NeedsActor(int id);  // a fighter, or the player's own character, which waits in the zone meanwhile

  static void AwaitFight();  // a fight was requested: the loading screen covers the wait
  struct Fight {
    std::string info1, info2, script1, script2;  // the left fighter's first
  };
  // With `needFirActor` the actor of id 0, the arena's best, poses beside the ring.
  static void Init(const Fight& fight, bool backToArena, bool needFirActor = false);
  static void Reset();  // takes the stage and all that stand on it away, and gives the screens back
  static void OnEndScene();

  Ptr<Actor> Fighter(int side) const { return actorList[static_cast<std::size_t>(side)]; }  // 0 is the left one
  Ptr<Actor> FirstActor() const { return firstActor; }
  List<int> moveSkillIdList;          // skills that are cast as charges
  Callback<void()> OnActorHPChanged;  // after each line that may have changed life or buffs, and at the end

 private:
  // --- jjc_manager.cpp
  void HideScreens();
  Routine LosePatience();
  void GiveUp();
  void StartPVP();
  Routine DoUpdate();
  void CheckPlay();
  bool IsPlaying() const;
  void Over();
  void Clear();

  // --- jjc_stage.cpp
  static Routine LoadStage();
  static void DestroyStage();
  Routine AddMap();
  Routine Seat(int id, Util::Vec2 middle);
  Routine SetActors(bool needFirActor);
  Routine SetFirstActor();
  void ChanageHud();

  // --- jjc_lines.cpp
  void Play(int side, const ScriptLine& line);
  void PlayOfLiving(int side, const ScriptLine& line);
  void PlayOfUnit(int side, const ScriptLine& line);
  Ptr<Actor> GetTargetActor(int side) const { return Fighter(1 - side); }
  Ptr<Actor> TargetOf(int side, int reference) const;
  void Cast(int side, const ScriptLine& line);
  void BeginSkill(int side, int skillId);
  Routine StartChargeSkill(int side, int skillId, Util::Vec2 to);
  void SummonUnit(int side, const ScriptLine& line);
  Routine DoBendDerive(int side, int type, int id, Util::Vec2 at);
  Routine DoDerive(int side, int id);

  std::array<BattleScript, 2> battleScriptDic;
  double startTime = 0;
  std::array<Ref<Actor>, 2> actorList;
  std::array<List<Ref<Actor>>, 2> m_units;  // what each fighter has summoned, in this order
  List<int> m_staffIds;                     // of all that the registry has been given
  Ref<Actor> firstActor;
  Ref<Object> mapGO;
  Util::Vec2 YSKLSkillInputPos;
  int mOriginPlayerSpeed = 0;  // of the left fighter, whose lines change it
  bool m_hidesScreens = false, m_staged = false, isWin = false, mBackToArena = false;
};
