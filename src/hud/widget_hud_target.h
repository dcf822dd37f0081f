#pragma once
#include "hud/hud_card.h"

struct Actor_Info;

// The player's target. A touch on another player's face lists what one can do with them
// (hud/target_actions.cpp).
class Widget_Hud_Target final : public HudCard {
 public:
  void OnInit(Shared<Actor_Info> target_info);
  void OnInitPcHud(std::string_view hudIcon, const std::string& faceUrl);  // the face alone
  void OnInvalidate(int hp, int maxHp, int lv);
  Shared<Actor_Info> TargetInfo;

  // --- the list of what one can do with a player
  void InitBtnEvents();
  void ShowPopList();
  Ref<Object> popList;
  Ref<Sprite> friendBtn;

 protected:
  void Disabled() override;

 private:
  void FindTargetParts();
  void ShowPicture();
  void ShowLevel(int level);
  Ref<Label> tLable_name, tLable_lv;  // on the list
  Ref<Sprite> sprite_petIcon;
  Ref<Picture> Texture_job, Texture_monicon, Texture_npc;
  int m_faceSize = 0;
};
