/*
 * Holds the two panels that lie over a replayed fight. Panel_PVP shows the fighters, with index 0
 * for the left side and 1 for the right in its cards, its buffs and the calls to JJCManager. A
 * change of buffs just sets a flag, which the next OnUpdate acts on, while life is written at once
 * by UpdateLife. Panel_PVPSkillSlot shows the player's own skills; its icons share one detail
 * card, which a held icon reaches through the panel above it.
 */
#include "features/arena/panel_pvp.h"

#include "actors/actor.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/arena/jjc_manager.h"
#include "features/skills/skill_cards.h"
#include "features/skills/skill_info.h"
#include "features/skills/skill_slots.h"
#include "hud/widget_buff_list.h"
#include "hud/widget_hud_pvp.h"
#include "player/actor_info.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_PVP)
COMPONENT(ListItem_PVPSkillIcon)
COMPONENT(JJCSkillDetailInfo)
COMPONENT(Panel_PVPSkillSlot)

// --- the fighters

static Ptr<Actor> StagedFighter(std::size_t side) {
  // Null when no replay is running.
  return JJCManager::IsReplay() ? JJCManager::inst().Fighter(static_cast<int>(side)) : nullptr;
}

void Panel_PVP::OnAwake() {
  UI::AddPanel(this);
  m_cards = {UI::CreateObjectItem<Widget_Hud_PVP>(Child("Top/Left")),
             UI::CreateObjectItem<Widget_Hud_PVP>(Child("Top/Right"))};
  m_buffs = {UI::CreateObjectItem<Widget_BuffList>(Child("Top/LeftBuffs")),
             UI::CreateObjectItem<Widget_BuffList>(Child("Top/RightBuffs"))};
}

void Panel_PVP::OnOpen() {
  auto& fight = JJCManager::inst();
  fight.OnActorHPChanged = Bind(this, &Panel_PVP::Invalidate);
  const auto best = fight.FirstActor();
  Child("Top/Sprite_FirstName")->SetActive(bool(best));
  Child<Label>("Top/Sprite_FirstName/Label_FirstName")->SetText(best ? best->Info->name : "");
  // The lists are cleared below, so the flag makes the first OnUpdate bind them to the new
  // fighters.
  Invalidate_Buff();
  for (std::size_t side : {0, 1}) {
    // Both fighters have to be on stage before the panel opens, since their info is read here.
    m_cards[side]->OnInit(StagedFighter(side)->Info);
    m_buffs[side]->Clear();
  }
  m_cards[1]->Mirror();
  // The group titles are hidden while this panel is open, and OnClose brings them back.
  if (auto titles = UI::GetGroupTitle()) titles->SetActive(false);
}

void Panel_PVP::OnClose() {
  if (auto titles = UI::GetGroupTitle()) titles->SetActive(true);
}

void Panel_PVP::OnUpdate() {
  // The flag is read and cleared once for both sides. Clearing it before the work means that a
  // change reported during the binding is handled in the next frame instead of being lost.
  const bool buffsChanged = std::exchange(isInvalidateBuff, false);
  for (std::size_t side : {0, 1}) {
    m_cards[side]->OnUpdate();
    if (buffsChanged && StagedFighter(side)) m_buffs[side]->Bind(StagedFighter(side), side == 1);
    m_buffs[side]->Process(Time::Frame());
  }
}

void Panel_PVP::UpdateLife(bool target) {
  auto& card = *m_cards[target ? 1 : 0];
  // A last blow can take life below zero, which is shown as 0. A card that has no fighter yet is
  // left alone.
  if (auto info = card.HudActor) card.OnInvalidate(std::max(0, info->hp), info->nature[NatureType::PRO_MAX_HP]);
}

// --- the skills

void ListItem_PVPSkillIcon::Init(Shared<SkillInfo> skill) {
  skillInfo = skill;
  auto icon = Child<Sprite>("Sprite_icon");
  icon->object->SetActive(bool(skill));
  if (skill) UI::UpdateItemIconSprite(icon, skill->AtlasName, skill->icon);
  Child<Sprite>("Sprite_coolTime")->SetFillAmount(0);
  Listen(object).press = Bind(this, &ListItem_PVPSkillIcon::ShowDetail);
}

void ListItem_PVPSkillIcon::Play() {
  // A sweep still running has to end first, or two of them would write the same cover in turn.
  Stop("sweep");
  Start("sweep", Sweep());
}

Routine ListItem_PVPSkillIcon::Sweep() {
  auto cover = Child<Sprite>("Sprite_coolTime");
  // The sweep lasts 92% of the cool-down: 10 seconds give 9.2, and after 2.3 of them the cover
  // stands at 6.9 / 9.2 = 0.75. It follows the clock, so slow frames don't stretch it. With a
  // cool-down of 0 the loop is never entered, and nothing is divided by zero.
  const double length = 0.92 * static_cast<double>(skillInfo->totalCooltime), end = Time::Now() + length;
  while (Time::Now() < end) {
    cover->SetFillAmount((end - Time::Now()) / length);
    co_await NextFrame();
  }
  cover->SetFillAmount(0);
}

void ListItem_PVPSkillIcon::ShowDetail(Ptr<Object>, bool press) {
  // An empty slot has nothing to tell, so neither press nor release touches the card.
  if (!skillInfo) return;
  auto card = object->GetAbove<Panel_PVPSkillSlot>()->DetailInfo();
  card->SetVisible(press);
  if (press) card->OnInvalidate(skillInfo.Get());
}

void JJCSkillDetailInfo::OnInvalidate(Ptr<const SkillInfo> info) {
  Child("Basic")->SetActive(bool(info));
  if (info) Child<ListItem_SkillBasicInfo>("Basic")->OnInvalidate(*info);
}

void Panel_PVPSkillSlot::OnAwake() { UI::AddPanel(this); }

void Panel_PVPSkillSlot::OnOpen() {
  constexpr int Slots = 6;
  // All six places are made even when fewer skills are equipped; an empty one just hides its
  // picture, so the others keep their positions.
  FillList<ListItem_PVPSkillIcon>(Child("Bottom/EquipSlotRoot"), Slots,
                                  [](auto& icon, int slot) { icon.Init(PLAYER::GetEquippedSkill(slot)); });
  DetailInfo()->SetVisible(false);
}

void Panel_PVPSkillSlot::ShowCDAni(int skillId) {
  for (auto& icon : object->AllBelow<ListItem_PVPSkillIcon>(false))
    if (icon->skillInfo && icon->skillInfo->skillID == skillId) icon->Play();
}

Ptr<JJCSkillDetailInfo> Panel_PVPSkillSlot::DetailInfo() const {
  return Child<JJCSkillDetailInfo>("Bottom/SkillDetailInfo");
}
