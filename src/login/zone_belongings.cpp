/*
 * Replaces the player's cards, skills, pets and quests with the lists that the zone server sent.
 * Cards, pets and quests are cleared first, so nothing from an earlier list remains. Follow-up
 * work such as binding equipment or sorting waits until a list is complete.
 */
#include "config/rows.h"
#include "features/equipment/quick_equip.h"
#include "features/mounts/mount_list.h"
#include "features/quests/quest_messages.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_slots.h"
#include "login/zone_connection.h"
#include "net/messages/quests.h"
#include "net/messages/records.h"
#include "notify/red_event_manager.h"
#include "player/inventory.h"
#include "ui/delayed_refresh.h"

namespace NET::GAME_RES {

void BindCardList(const List<PKS_ZC_ITEM>& items) {
  PLAYER::ClearCardList();
  for (auto& item : items) {
    const bool isVisible = ItemRow(item.type_id).GetInt("IsVisible") == 1;
    if (isVisible) PLAYER::AddCard(item);
    else PLAYER::AddInVisibleCard(item);
  }
  PLAYER::BindEquipList();
  PLAYER::RememberWhatIsOff();
  // Reset after the cards are in, so a mark set during the filling doesn't stay.
  PLAYER::hasNewItem = false;
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine);
}

// An empty place in the list is an empty place on the skill bar.
void BindSkill(const List<PKS_ZC_SKILL_EW>& skills) {
  // A place is the count so far, empty ones included: a skill, a gap and a skill get 0, null and
  // 2.
  List<Shared<SkillInfo>> bar;
  for (auto& skill : skills)
    bar.push_back(PLAYER::IsEmptySkillID(skill.Id) ? nullptr : Make<SkillInfo>(skill.Id, skill.Level, bar.Count()));
  PLAYER::UpdateBasicSkillList(bar);
  RedEventManager::Raise(RedEvent::SkillLevel);
  UI::Delay(UI::DelayType::UPDATE_SKILLLOCK);
}

void BindPetList(const List<PKS_ZC_MOUNT_PET>& pets) {
  PLAYER::ClearPetList();
  for (auto& pet : pets) PLAYER::AddPet(pet);
  PLAYER::SortPetInfoList();
}

void BindQuestList(const List<PKS_ZC_QUEST>& quests) {
  PLAYER::ClearQuestList();
  for (auto& quest : quests) PLAYER::AddQuest(quest);
  PLAYER::is_invalidate_quest = true;
}

}  // namespace NET::GAME_RES
