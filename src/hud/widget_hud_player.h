#pragma once
#include "features/quests/guide_hook.h"
#include "hud/hud_card.h"

// Who the player is: its face opens the menu.
class Widget_Hud_Player final : public HudCard {
 public:
  void OnInit(std::string_view hudIcon, std::string_view name, int lv, int hp, int maxHp, int power);
  void OnInitValues(std::string_view hudIcon, std::string_view name, int lv, int hp, int maxHp, int power);
  void OnInitHud(std::string_view hudIcon, bool isNewIcon);  // the face
  void OnInvalidate(int hp, int maxHp, int lv, int vipLevel);
  void OnInvalidateExp();
  void PlaceExp(Vector2 screen);  // along its whole bottom; the HUD has placed the card
  void OnUpdateName(std::string_view name);
  void ShowCaptain(bool isVisible);
  void SetClickEnable(bool enable);
  void SetEvent(bool flag);  // its red dot, where it may show
  static GuideCallBackWrapper GuideDoneList;

 protected:
  void Created() override;

 private:
  void OnFaceClick();
  void OpenVip();
  void SetTexts(int lv, int power);
  Ref<Label> lable_power, label_VIP;
  Ref<Sprite> sprite_event, sprite_Captain, spriteExp;
  Ref<Picture> Texture_job;
  int m_faceSize = 0;
};
