/*
 * Answers for a single stage whether the player may enter it, which level to name as required, and
 * how to show it, from the config tables and the player's level and main quest.
 */
#include "features/dungeons/dungeon_info.h"

#include "config/data_list_manager.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/unlocking.h"
#include "features/quests/quest_manager.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/ui.h"

bool DungeonInfo::CanEnter() const {
  const DungeonLimit* limit = LimitOf(DungeonType);
  if (!limit || !Verification::Verify(limit->row) || PLAYER::CurrentActorInfo()->level < LevelReq) return false;
  auto quest = QuestManager::curMainQuest;
  // The quest must be past TaskReq, not at it: with TaskReq 7, quest 7 fails and quest 8 passes.
  // Without a main quest 1 is used, so only stages with TaskReq below 1 pass.
  return TaskReq < (quest ? quest->ID : 1);
}

int DungeonInfo::OpenLevel() const {
  int level =
      Verification::GetLimitLevel(DungeonType == DEF_DUNGEON::Normal ? LIMIT::NormalDungeons : LIMIT::EliteDungeons);
  return PLAYER::CurrentActorInfo()->level < level ? level : LevelReq;
}

std::string DungeonInfo::Description() const {
  return DataListManager::inst.GetData("DungeonText", ID).GetString("DescriptionCHS");
}

void DungeonInfo::Go() {
  Panel_DungeonEntry::Open(ID);
  if (UI::IsPanelVisible<Panel_DungeonEntry>()) UI::GetPanel<Panel_DungeonEntry>()->OpenForPet();
}
