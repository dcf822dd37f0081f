// Treasure maps: the character walks to the place on the map and digs. What it finds, the server decides: a reward, or
// monsters that guard one.
#include "features/quests/treasure.h"

#include "actors/actor.h"
#include "actors/own_way.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "config/world_types.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/panel_treasure_reward.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/quests.h"
#include "net/requests/chat.h"
#include "net/requests/quests.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/notices.h"
#include "ui/ui.h"

bool QuestManager::FindTreasureState = false;
bool QuestManager::IsTreasuring = false;
bool QuestManager::isHuntLeft = false;
Vector3 QuestManager::treasurePos;
static int treasureMap = 0;
enum class MapReading { None, Begun, Overtaken };
static auto reading = MapReading::None;  // of a map whose place the server hasn't sent yet
int QuestManager::ItemId = 0;
int QuestManager::TreasureMonsterID = -1;
int QuestManager::MonsterCount = 0;
int QuestManager::CurKillCnt = 0;
int QuestManager::EventID = 0;
Ref<Object> PLAYER::SearchTreasure;

void ReadTreasureMap(const Share::CardInfo& item) {
  constexpr int TreasureMap = 6;
  if (item.Type == Share::Consumable && item.ItemType == TreasureMap) reading = MapReading::Begun;
}
void QuestManager::StartTreasure(int itemId, int mapID, Vector3 targetPos) {
  const bool isHere = mapID == MapManager::zoneID;
  if (isHere) MapManager::BeginJourney();
  else MapManager::Teleport(mapID);
  ItemId = itemId;
  treasurePos = targetPos;
  treasureMap = mapID;
  FindTreasureState = true;
  if (isHere) GameManager::DoFindTreasure();
}
bool QuestManager::SearchesHere() { return FindTreasureState && MapManager::zoneID == treasureMap; }
// The search goes on there, also after a dungeon. Anywhere else the player would dig in vain.
void ArrivalDone::Treasure() {
  TeamManager::UseTreasure = false;
  if (PLAYER::IsInDungeonMode()) return;
  QuestManager::FindTreasureState = QuestManager::SearchesHere();
  if (QuestManager::FindTreasureState) GameManager::Host().After(0.5, GameManager::DoFindTreasure);
}
void GameManager::DoFindTreasure() {
  if (!PLAYER::CurrentActor()) return;  // the player has left the zone
  if (!PLAYER::SearchTreasure)
    PLAYER::SearchTreasure =
        OBJ::CreateObject("Effect/Eff_Prefab/Eff_UI/Eff_UI_ShuiJing/Eff_UI_XZBC", UI::GetRoot(), true);
  NET::GAME_REQ::WalkTo(QuestManager::treasurePos);
}
// Ends the search, or the player would dig right here, or for the next map's treasure. A dungeon only interrupts it.
void JourneyOff::Treasure() {
  if (reading == MapReading::Begun) reading = MapReading::Overtaken;
  QuestManager::IsTreasuring = false;
  QuestManager::isHuntLeft = true;
  if (!PLAYER::IsInDungeon) QuestManager::FindTreasureState = false;
}
void QuestManager::FindTreasureFinish() {
  NET::GAME_REQ::Request_TreasureRandomEvent(ItemId);
  IsTreasuring = false;
}
void QuestManager::CheckTreasureType3Finish() {
  if (++CurKillCnt < MonsterCount) return;
  NET::GAME_REQ::Request_TreasureKillMonster(EventID);
  MonsterCount = CurKillCnt = 0;
  TreasureMonsterID = -1;
}

namespace NET {

// A player who has set out elsewhere meanwhile keeps the map for later.
void OnStartTreasure(const PKS_ZC_USE_TREASURE& m) {
  if (std::exchange(reading, MapReading::None) == MapReading::Overtaken) return;
  QuestManager::StartTreasure(m.ItemId, m.ZoneId, {m.PosX, 0, m.PosY});
}

void OnTreasureKillMonster(const PKS_ZC_TREASURE_KILL_MONSTER& m) {
  auto& tables = DataListManager::inst;
  QuestManager::TreasureMonsterID = m.MonsterId;
  QuestManager::MonsterCount = m.MonsterNum;
  QuestManager::CurKillCnt = 0;
  QuestManager::EventID = m.EventId;
  UI::FloatingBox(TEXT::LABEL(tables.GetData("RandomEvent", m.EventId).GetInt("InfomationTextId")));
  GAME_REQ::Emoticon(tables.GetData("ActivityConfig", 1).GetInt("EmotionType3"));
  PLAYER::auto_hunt = true;
  if (auto hud = UI::Hud()) hud->SetAutoHuntWork(true);
}

void OnTreasureEventReward(const PKS_ZC_TREASURE_EVENT_REWRD& m) {
  UI::GetPanel<Panel_TreasureReward>()->Init(QuestManager::GetRewardList(m.Ids, m.Nums), m.Type);
  UI::SetVisiblePanel<Panel_TreasureReward>(true);
}

}  // namespace NET
