#pragma once
#include "hud/hud_card.h"

struct Actor_Info;

// A fighter of the arena.
class Widget_Hud_PVP final : public HudCard {
 public:
  void OnInit(Shared<Actor_Info> target_info);
  void OnInvalidate(int hp, int maxHp) { FollowHealth(hp, maxHp); }
  void Mirror();  // for the right-hand side
  Shared<Actor_Info> HudActor;

 private:
  bool m_mirrored = false;
};

// A plain card, which the right-hand side shows mirrored.
class Widget_Hud final : public HudCard {
 public:
  // --- nothing in the game calls these
  void OnInit(std::string_view job, std::string_view name, int lv, int hp, int maxHp, bool isTarget);
  void OnInitValues(std::string_view job, std::string_view name, int lv, int hp, int maxHp, bool isTarget);
  void OnInvalidate(int hp, int maxHp, int lv);

 private:
  void Mirror();
  bool m_mirrored = false;
};
