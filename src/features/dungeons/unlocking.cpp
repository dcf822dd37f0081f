/*
 * Decides whether the player may enter a kind of dungeon, and if not, which reason to show. A
 * static table ties dungeon types to the row that Verification checks and to a message key, and
 * LimitOf searches it. The open checks use the row alone, while Reason goes through the obstacles
 * in a fixed order and returns the text of the first it meets. ShowLimitInfomation floats that
 * text, and an empty one means that no notice appears.
 */
#include "features/dungeons/unlocking.h"

#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/notices.h"

static constexpr DungeonLimit Limits[] = {
    {DEF_DUNGEON::Normal, LIMIT::NormalDungeons, "NormalDungeonNotOpen"},
    {DEF_DUNGEON::Elite, LIMIT::EliteDungeons, "EliteDungeonNotOpen"},
    {DEF_DUNGEON::Coin, LIMIT::GoldDungeon, "CoinDungeonNotOpen"},
    {DEF_DUNGEON::Exp, LIMIT::ExpDungeon, "ExpDungeonNotOpen"},
    {DEF_DUNGEON::Treasure, LIMIT::TreasureDungeon, "TreasureDungeonNotOpen"},
    {DEF_DUNGEON::TeamNormal_1, LIMIT::TeamMaterials, "TeamDungeonNotOpen"},
    {DEF_DUNGEON::TeamNormal_2, LIMIT::TeamJewels, "TeamDungeonNotOpen"},
    {DEF_DUNGEON::TeamNormal_3, LIMIT::TeamEquipment, "TeamDungeonNotOpen"},
    {DEF_DUNGEON::TeamGuard, LIMIT::TeamGuard, "TeamGuardDungeonNotOpen"},
    {DEF_DUNGEON::TeamTreasure, LIMIT::TeamTreasure, "TeamTreasureDungeonNotOpen"},
    {DEF_DUNGEON::Tower, LIMIT::Tower, nullptr},
};

const DungeonLimit* LimitOf(int dungeonType) {
  for (auto& limit : Limits)
    if (limit.type == dungeonType) return &limit;
  return nullptr;
}

namespace PLAYER {

bool CheckStamina(int need) { return HeldCoin(CurrenciesType::Physical) >= need; }
// The result of LimitOf is used without a null check, so Normal and Elite have to keep their
// entries in Limits.
bool IsDungeonOpen() { return Verification::Verify(LimitOf(DEF_DUNGEON::Normal)->row); }
bool IsEliteDungeonOpen() { return Verification::Verify(LimitOf(DEF_DUNGEON::Elite)->row); }

static std::string Reason(const DungeonInfo& info) {
  if (info.DungeonStat == DungeonInfo::Lock) return TEXT::MESSAGE("PreDungeonNotOpen");
  auto limit = LimitOf(info.DungeonType);
  // Tower has an entry but no message, so it gets no notice from here on, even while its row isn't
  // verified.
  if (!limit || !limit->notOpen) return "";
  if (!Verification::Verify(limit->row)) return TEXT::MESSAGE(limit->notOpen);
  // The level is only compared once the row of the whole kind is verified, so a player who lacks
  // both reads about the kind first.
  if (CurrentActorInfo()->level < info.LevelReq)
    return Format(TEXT::MESSAGE("FunctionOpenLevelLimit"), info.OpenLevel());
  auto main = QuestManager::curMainQuest;
  if (main && main->ID >= info.TaskReq && main->IsComplete) return "";
  // The colours of the quest list are too dark for a notice.
  std::string title = DataListManager::inst.GetData("Quest", info.TaskReq).GetString("caption_title");
  title = Replace(Replace(title, "[735a4e]", "[70DF54]"), "[f05e31]", "[FF9C51]");
  return Format(TEXT::MESSAGE("Dungeon_TaskNotComplete1"), title);
}
void ShowLimitInfomation(const DungeonInfo& info) {
  if (auto reason = Reason(info); !reason.empty()) UI::FloatingBox(reason);
}

}  // namespace PLAYER
