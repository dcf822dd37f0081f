/*
 * Shows the selected target, whether player, NPC, pet or monster, with its level, health and
 * fitting picture. The card is reused: each OnInit stores the new target, rewrites the texts and
 * lets ShowPicture choose one of four pictures, while OnInvalidate only refreshes level and
 * health. The pop-up list closes on a new target and when the card is disabled.
 */
#include "hud/widget_hud_target.h"

#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/character/change_icon_manager.h"
#include "player/actor_info.h"
#include "scene/map_manager.h"

COMPONENT(Widget_Hud_Target)

void Widget_Hud_Target::FindTargetParts() {
  // A found name label marks the whole search as done. Searching again would also read the face
  // width after a photo had reduced it, so 80 would become 70, then 61.
  if (lable_name) return;
  FindParts();
  popList = Child("PopList");
  friendBtn = popList->FindDeep("Sprite_Friend")->Get<Sprite>();
  tLable_name = popList->FindDeep("Label_TargetName")->Get<Label>();
  tLable_lv = popList->FindDeep("Label_TargetLevel")->Get<Label>();
  sprite_petIcon = Child<Sprite>("Sprite_Pet");
  Texture_job = Child<Picture>("Texture_job");
  Texture_monicon = Child<Picture>("Texture_monicon");
  Texture_npc = Child<Picture>("Texture_npc");
  m_faceSize = Texture_job->Width();
}

void Widget_Hud_Target::OnInit(Shared<Actor_Info> target_info) {
  FindTargetParts();
  popList->SetActive(false);
  TargetInfo = target_info;
  lable_name->SetText(target_info->name);
  tLable_name->SetText(target_info->name);
  ShowLevel(target_info->level);
  tLable_lv->SetText(LevelText(target_info->level));
  SetHealth(target_info->hp, target_info->nature[NatureType::PRO_MAX_HP]);
  ShowPicture();
  InitBtnEvents();
}
void Widget_Hud_Target::ShowLevel(int level) {
  const bool hidden = TargetInfo->IsTrigger || (TargetInfo->isPet && level == 0);
  lable_lv->SetText(hidden ? "" : LevelText(level));
}

void Widget_Hud_Target::ShowPicture() {
  Actor_Info& info = *TargetInfo;
  // The kinds are tested in order, each excluding those before it, so exactly one picture shows. A
  // trigger that is also a pet counts as an NPC, and whatever is left is a monster.
  const bool isPlayer = info.isPc || info.isAPC || info.isWeddingModel;
  const bool isNpc = !isPlayer && info.IsTrigger, isPet = !isPlayer && !isNpc && info.isPet;
  const bool isMonster = !isPlayer && !isNpc && !isPet;
  // This must come before OnInitPcHud, which does nothing while the player's picture is inactive.
  Texture_job->object->SetActive(isPlayer);
  Texture_npc->object->SetActive(isNpc);
  Texture_monicon->object->SetActive(isMonster);
  sprite_petIcon->object->SetActive(isPet);

  const std::string folder = "UI/Texture/Hud_Icon/";
  if (isPlayer) {
    auto& listeners = Listen(Texture_job);
    const bool canAct = !info.isWeddingModel && MapManager::PVPType != Util::PVPType::Server;
    if (canAct) listeners.click = Bind(this, &Widget_Hud_Target::ShowPopList);
    else listeners.click = nullptr;
    OnInitPcHud(info.hudIcon, info.faceUrl);
  } else if (isNpc) {
    // A world boss that is a trigger lands in this branch too, but its picture lies with the
    // monsters.
    Texture_npc->SetMaterial(Resource::Load<Material>(folder + (info.IsWorldBoss ? "mon/" : "npc/") + info.hudIcon));
  } else if (isPet) {
    // All forms of a pet share the picture of the first.
    const std::string& id = info.jobID;
    // The last two characters give way to "01", so "12305" becomes "12301". The minimum keeps the
    // unsigned subtraction from wrapping on shorter ids: "7" simply becomes "01".
    sprite_petIcon->SetSpriteName(id.substr(0, id.size() - std::min<std::size_t>(2, id.size())) + "01");
  } else {
    Texture_monicon->SetMaterial(Resource::Load<Material>(folder + "mon/" + info.hudIcon));
  }
}
void Widget_Hud_Target::OnInitPcHud(std::string_view hudIcon, const std::string& faceUrl) {
  if (!Texture_job->object->Active()) return;  // the target is no player, and has no such face
  const int size = faceUrl.empty() ? m_faceSize : m_faceSize * 7 / 8;
  Texture_job->SetSize(size, size);
  ChangeIconManager::UpdateFaceIcon(Texture_job, faceUrl, hudIcon);
}
void Widget_Hud_Target::OnInvalidate(int hp, int maxHp, int lv) {
  ShowLevel(lv);
  FollowHealth(hp, maxHp);
}
void Widget_Hud_Target::Disabled() {
  HudCard::Disabled();
  // The card may be disabled before its first OnInit, when the list hasn't been found yet.
  if (popList) popList->SetActive(false);
}
