#pragma once
#include "ui/panel.h"
#include "ui/preview_model.h"
#include "ui/rewards.h"

// The two ends of a fight with the family's boss. The code that shows one sets `switchedOff` to lead the player on.

// The player has left the boss alive.
class Panel_FamilyDungeonRes final : public IPanel {
 public:
  struct Result {
    int deathTime = 0;
    std::uint64_t damage = 0, totalDamage = 0;
    bool isMaxGrade = false;
    int rankInFamily = 0;
    struct {  // of the family, in one fight
      std::string name, title, job;
      int level = 0, damage = 0;
      VekUtil::LookIds looks{};
    } best;
  };
  void OnAwake() override;
  void Init(const Result& result);

 private:
  Ref<Object> characterObj;
};

// The boss has fallen.
class Panel_FamilyVictory final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { Start(DoTimer()); }
  void Init(const std::vector<UI::Reward>& rewards, std::int64_t exp, std::int64_t gold);

 private:
  Routine DoTimer();
};
