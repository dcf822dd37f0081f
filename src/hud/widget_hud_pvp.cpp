/*
 * Two fighter cards that can be mirrored for the right-hand side. In both, OnInit finds the parts
 * and writes the values, and OnInvalidate follows the health. Widget_Hud_PVP is mirrored by its
 * owner through Mirror, whereas Widget_Hud does it itself when its values are set for a target.
 */
#include "hud/widget_hud_pvp.h"

#include <utility>

#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "player/actor_info.h"

COMPONENT(Widget_Hud_PVP)
COMPONENT(Widget_Hud)

void Widget_Hud_PVP::OnInit(Shared<Actor_Info> target_info) {
  HudActor = target_info;
  m_separator = " / ";
  FindParts();
  lable_name->SetText(target_info->name);
  lable_lv->SetText(LevelText(target_info->level));
  SetHealth(target_info->hp, target_info->nature[NatureType::PRO_MAX_HP]);
  Child<Picture>("Sprite_job")->SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + target_info->hudIcon));
}

void Widget_Hud_PVP::Mirror() {
  // Mirroring twice would move the parts back while the gauges stayed reversed, so the flag is
  // tested and set in one step.
  if (std::exchange(m_mirrored, true)) return;
  lable_name->SetPivot(Pivot::Right);
  lable_lv->SetPivot(Pivot::Left);
  for (auto* part : object->Children()) {
    const Vector3 place = part->LocalPosition();
    // Only x changes sign, so a part at (40, 5) goes to (-40, 5).
    part->SetLocalPosition({-place.x, place.y, place.z});
  }
  for (auto& gauge : {m_health.gauge, m_health.shadow}) gauge->object->SetLocalScale({-1, 1, 1});
}

void Widget_Hud::OnInit(std::string_view job, std::string_view name, int lv, int hp, int maxHp, bool isTarget) {
  m_separator = " / ";
  m_clampsText = false;
  m_health.speed = 10;
  m_health.lag = 0.5f;
  m_health.dropsAtOnce = true;
  FindParts();
  OnInitValues(job, name, lv, hp, maxHp, isTarget);
}
void Widget_Hud::OnInitValues(std::string_view /*job*/, std::string_view name, int lv, int hp, int maxHp,
                              bool isTarget) {
  lable_name->SetText(name);
  lable_lv->SetText(std::to_string(lv));
  SetHealth(hp, maxHp);
  // Values may be set repeatedly, but the places may be negated only once. A mirrored card stays
  // mirrored, even if isTarget is false later.
  if (isTarget && !m_mirrored) Mirror();
}
void Widget_Hud::OnInvalidate(int hp, int maxHp, int lv) {
  lable_lv->SetText(std::to_string(lv));
  FollowHealth(hp, maxHp);
}
void Widget_Hud::Mirror() {
  m_mirrored = true;
  lable_name->SetPivot(Pivot::Right);
  Child<Sprite>("Sprite_bg")->SetSpriteName("char_target_mon_bg");
  // Only these parts change sides; the name keeps its place and just gets another pivot.
  for (const Ref<Object>& part :
       {Ref<Object>(lable_lv->object), Ref<Object>(label_hp->object), Ref<Object>(m_health.gauge->object),
        Ref<Object>(m_health.shadow->object), Child("Sprite_job")}) {
    Vector3 place = part->LocalPosition();
    part->SetLocalPosition({-place.x, place.y, place.z});
  }
  for (auto& gauge : {m_health.gauge, m_health.shadow}) {
    gauge->object->SetLocalScale({-1, 1, 1});
    // The negative scale swaps left and right, and the half turn about x also swaps top and
    // bottom.
    gauge->object->SetLocalEuler({180, 0, 0});
  }
}
