// The next step of a quest: the character walks to the next place by itself, or the screen opens that the quest needs.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/world_types.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/panel_wonder_land_stage.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/quest_manager.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/function_router.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

namespace PLAYER {

bool NeedWrap = false;
int WrapToWorldMapIndex = -1;

namespace {

// The first number of the cell "Guide".
enum GuideKind { ToMonster = 1, ToDungeon, ToScreen, ToContent, ToWonderland, ToHandIn, ToGoods };

Row RowOf(std::string_view table, int id) { return DataListManager::inst.GetData(table, id); }
void WalkTo(const std::string& name, int kind) { NET::GAME_REQ::Request_AutoPathFinding(name, kind); }
// An id without a row sends no request, so the character simply stays where it is.
void WalkTo(std::string_view table, int id, int kind) {
  if (Row place = RowOf(table, id)) WalkTo(place.Name(), kind);
}
std::string HandInNpc(const Quest& quest) { return quest.data.GetString("complete_trigger"); }

// Its place lies on another map: the character is teleported there first, and goes on from there.
bool TeleportsFirst(Quest& quest) {
  // Index 0 is the way to the work, index 1 the way once the quest is complete.
  const auto& way = quest.TransStatus[quest.IsComplete ? 1 : 0];
  if (!quest.NeedTransmit() || WrapInSameMap(way)) return false;
  // Flags for the camp are gathered by themselves as soon as the player is on their map.
  BattleAssistManager::AutoFlagInPVP1 = quest.isCampQuest && way.Status == Quest::TRANS_GOODS &&
                                        RowOf("ZoneGoods", way.TargetID).Get("zoneName") == DEF_PVP::ZoneName1;
  NET::GAME_REQ::Request_PlayWrap(current_character_Id);
  return true;
}

Ptr<IPanel> OpenWonderland(int id) {
  auto stage = UI::GetPanel<Panel_WonderLandStage>();
  // AreaID counts from 1 and pages from 0, so area 3 opens page 2. Page and selection are set
  // before the panel is shown.
  stage->PageIndex = RowOf("Wonderland", id).GetInt("AreaID") - 1;
  stage->SelectedIndex = id;
  stage->SetVisible(true);
  return stage;
}

// The cell "Guide" says how to go about a quest: a kind and a number. Returns the screen that was opened.
Ptr<IPanel> Work(const Quest& quest) {
  // A cell "3:205" gives the kind ToScreen and the target 205, so OpenPanel(205) runs. A missing
  // target becomes 0. An empty cell becomes kind 0, which matches no case and returns null, as the
  // walks do.
  const auto guide = SplitInts(quest.data.Get("Guide"), ":");
  const int target = guide.size() > 1 ? guide[1] : 0;
  switch (guide.empty() ? 0 : guide[0]) {
    case ToMonster: WalkTo("ZoneMonster", target, PathTarget::Monster); break;
    case ToDungeon: return Panel_DungeonEntry::Open(target);
    case ToScreen: return OpenPanel(target);
    case ToContent: return OpenContent(target);
    case ToWonderland: return OpenWonderland(target);
    case ToHandIn: WalkTo(HandInNpc(quest), PathTarget::Npc); break;
    case ToGoods: WalkTo("ZoneGoods", target, PathTarget::Goods); break;
    default: break;
  }
  return nullptr;
}

// Blessed builders gather better goods.
void GatherForCamp(const Quest& quest) {
  // With "7:12:15" a full blessing count leads to the goods 12, any other count to 15. With fewer
  // than three numbers no walk is requested.
  const auto guide = SplitInts(quest.data.Get("Guide"), ":");
  const bool blessed = CampManager::BlessingCount == CampManager::BlessingCntMax();
  if (guide.size() > 2) WalkTo("ZoneGoods", guide[blessed ? 1 : 2], PathTarget::Goods);
}

}  // namespace

// Needs a quest in curQuestInfo, as it is dereferenced at once. A complete treasure quest is
// committed on the spot, before a teleport is considered. After a teleport request nothing else
// may follow, since the walk would begin on the old map.
void OnPressDo() {
  auto quest = curQuestInfo;
  if (quest->IsComplete && quest->Type() == QuestTag::Treasure) return quest->Commit();
  if (TeleportsFirst(*quest)) return;
  if (quest->IsComplete) {
    // A complete quest without a "complete_trigger" has nobody to walk to. It still returns here,
    // or Work would start its task again.
    if (!HandInNpc(*quest).empty()) WalkTo(HandInNpc(*quest), PathTarget::Npc);
    return;
  }
  if (quest->Type() == QuestTag::CampBuild) return GatherForCamp(*quest);
  auto opened = Work(*quest);
  // The flag is cleared only when a screen was opened, because && stops before the exchange
  // otherwise; after a walk it stays set for the next press.
  if (opened && std::exchange(quest->isCampQuest, false)) opened->OnCloseEvent = Panel_QuestDetail::ShowQueslPanel;
}

bool WrapInSameMap(const Quest::Transfer& info) {
  static constexpr const char* tables[] = {"", "ZoneNPC", "ZoneMonster", "ZoneGoods"};
  // Status is the index into the tables, so its range is checked before the lookup. A status
  // outside it, or a place without a row, answers true, and TeleportsFirst then asks for no
  // teleport.
  if (info.Status < Quest::TRANS_TRIGGER || info.Status > Quest::TRANS_GOODS) return true;
  Row place = RowOf(tables[info.Status], info.TargetID);
  return !place || place.Get("zoneName") == MapManager::zoneName;
}

void OnPressQuestWrap(int questID) {
  Row row = RowOf("Quest", questID);
  const auto kind = row.Get("prog_type1");
  const auto guide = SplitInts(row.Get("Guide"), ":");
  if (kind != "KILL" && kind != "TRIGGER") return OnPressQuest();
  // A KILL quest goes on from here only if its guide is empty or leads to a monster or a hand-in;
  // one of kind ToDungeon returns without a request.
  if (kind == "KILL" && !guide.empty() && guide[0] != ToMonster && guide[0] != ToHandIn) return;
  NET::GAME_REQ::Request_ChangeState(PKS_CZ_CHANGE_STATE::CharacterState::IDLE);
  MapManager::Vanish();
}
// The request takes the type first and the target second, the reverse of the order here. Both are
// plain ints, so a swap would compile unnoticed.
Routine SendQuestWrap(float delayTime, int targetID, int wrapType) {
  co_await Seconds(delayTime);
  NET::GAME_REQ::Request_QuestWrap(wrapType, targetID);
}

// --- whom to slay

static List<std::string> quest_kill_monster_list, camp_quest_kill_monster_list;

// A quest can name two targets, and a name that several quests share is kept once. Complete quests
// are left out, so their monsters vanish from the list at the next rebuild.
static List<std::string> Prey(const OrderedMap<int, Shared<Quest>>& quests) {
  List<std::string> names;
  for (auto& [id, quest] : quests) {
    if (quest->IsComplete) continue;
    for (auto [type, target] : {std::pair("prog_type1", "prog_id1"), std::pair("prog_type2", "prog_id2")}) {
      const std::string name = quest->data.GetString(target);
      if (quest->data.Get(type) == "KILL" && !name.empty() && !names.Contains(name)) names.push_back(name);
    }
  }
  return names;
}
// IsQuestMonster answers from these stored lists, so a change in either dictionary counts only
// after this call. The icons come last, so that anything asking during their update gets the new
// names.
void UpdateKillMonsterList() {
  quest_kill_monster_list = Prey(QuestManager::questDic);
  camp_quest_kill_monster_list = Prey(QuestManager::campDailyDic);
  CharacterManager::UpdateMiniMapIcon();
}
bool IsQuestMonster(std::string_view monster) {
  auto asksFor = [&](auto& names) { return std::ranges::find(names, monster) != names.end(); };
  return asksFor(quest_kill_monster_list) || asksFor(camp_quest_kill_monster_list);
}

}  // namespace PLAYER
