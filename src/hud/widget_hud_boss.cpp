/*
 * Shows a boss's name, level, health and portrait. OnInit has to run first, as it finds the parts
 * and stores the target; OnInvalidate then follows the changing health and rewrites the level only
 * when it differs.
 */
#include "hud/widget_hud_boss.h"

#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "player/actor_info.h"
#include "ui/icons.h"

COMPONENT(Widget_Hud_Boss)

void Widget_Hud_Boss::OnInit(Shared<Actor_Info> target_info) {
  FindParts();
  sprite_monicon = Child<Sprite>("Sprite_monicon");
  Texture_monicon = Child<Picture>("Texture_monicon");
  // ShowLevel reads TargetInfo, so it must be set before the call below.
  TargetInfo = target_info;
  lable_name->SetText(target_info->name);
  ShowLevel(target_info->level);
  SetHealth(target_info->hp, target_info->nature[NatureType::PRO_MAX_HP]);

  auto picture = Resource::Load<Material>("UI/Texture/Hud_Icon/mon/" + target_info->hudIcon);
  Texture_monicon->SetMaterial(picture);
  sprite_monicon->object->SetActive(!picture);
  // Without a material for this icon, the atlas sprite takes the place of the picture.
  if (!picture) UI::UpdateItemIconSprite(sprite_monicon, target_info->atlasName, target_info->hudIcon);
}
void Widget_Hud_Boss::ShowLevel(int level) {
  m_level = level;
  lable_lv->SetText(TargetInfo->IsTrigger ? "" : LevelText(level));
}
void Widget_Hud_Boss::OnInvalidate(int hp, int maxHp, int lv) {
  if (lv != m_level) ShowLevel(lv);
  FollowHealth(hp, maxHp);
}
