#pragma once
#include "hud/hud_card.h"

struct Actor_Info;

// The boss of the map, as long as it lives.
class Widget_Hud_Boss final : public HudCard {
 public:
  void OnInit(Shared<Actor_Info> target_info);
  void OnInvalidate(int hp, int maxHp, int lv);
  Shared<Actor_Info> TargetInfo;

 private:
  void ShowLevel(int level);
  Ref<Sprite> sprite_monicon;
  Ref<Picture> Texture_monicon;
  int m_level = -1;
};
