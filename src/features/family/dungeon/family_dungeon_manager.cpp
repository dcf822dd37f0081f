/*
 * Keeps the client's picture of the family's boss chain and of the fight in one of its stages.
 * Server states are written into Infos, from which the lock state of each dungeon is derived;
 * blows are summed by fighter and pushed to the ranking panel. CurId ties the parts together: the
 * rankings, the running fight and the fall of a boss all refer to it, so it has to be set before
 * they are used. The stages must have been filled from the dungeon list before states arrive,
 * since unknown ones are skipped.
 */
#include "features/family/dungeon/family_dungeon_manager.h"

#include <algorithm>

#include "app/steps.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/dungeons/dungeon_store.h"
#include "features/family/dungeon/panel_family_dungeon_entry.h"
#include "features/family/dungeon/panel_family_dungeon_item.h"
#include "features/family/dungeon/panel_family_dungeon_list.h"
#include "features/family/panel_family_detail.h"
#include "features/family/reward_lists.h"
#include "hud/auto_hunt.h"
#include "net/messages/family.h"
#include "net/questions.h"
#include "net/requests/dungeons.h"
#include "net/requests/family.h"
#include "net/requests/world.h"
#include "notify/red_event_manager.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/revive.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

FamilyDungeonManager::DamageInfo FamilyDungeonManager::MSingleHis, FamilyDungeonManager::MFamilyHis;

static Row FamilyDungeonConfig() { return DataListManager::inst.GetData("FamilyDungeonConfig", 1); }
// The result is dereferenced without a check, so the id has to be one of the family's dungeons, as
// the keys of Infos are.
static DungeonInfo& FamilyStage(int id) { return *PLAYER::DungeonsOf(DEF_DUNGEON::Family).At(id); }

// --- the stages

bool FamilyDungeonManager::FamilyDungeonInfo::HasReward() const {
  // UnLock stands for a passed stage here, as UpdateState gives it to those whose boss is dead.
  return FamilyStage(ID).DungeonStat == DungeonInfo::UnLock && !RewardGot && MTotalDamage != 0;
}

void FamilyDungeonManager::InitStages() {
  Infos.Clear();
  if (const auto* ids = PLAYER::DungeonList.Find(DEF_DUNGEON::Family))
    for (int id : *ids) Infos.Set(id, {.ID = id});
}

// Damage, fighter count and record names are left as they are; only the progress and the reward
// mark are reset.
void FamilyDungeonManager::ResetDungeonState() {
  for (auto& [id, stage] : Infos) {
    FamilyStage(id).DungeonStat = DungeonInfo::Lock;
    // Unknown blood must not be 0, because UpdateState takes 0 for a dead boss.
    stage.RestBlood = stage.MaxBlood = -1;
    stage.RewardGot = false;
  }
}

void FamilyDungeonManager::UpdateStages(const List<PKS_ZC_FAMILY_DUNGEON_STATE>& states) {
  // Resetting first means that a stage absent from the reply ends up without blood figures and
  // locked, unless it is the one the family is at.
  ResetDungeonState();
  for (auto& state : states) {
    auto* stage = Infos.Find(state.DungeonId);
    if (!stage) continue;
    stage->RestBlood = state.CurrentHp;
    stage->MaxBlood = state.MaxHp;
    constexpr int Taken = 1;
    stage->RewardGot = state.RewardState == Taken;
    stage->MTotalDamage = state.Damage;
    stage->BattleMemCnt = state.playerNum;
    stage->FastPassFamilyName = state.FirstWin;
    stage->SingleTopDamangeName = state.SingleDamage;
    stage->TotalTopDamageName = state.AccumulateDamage;
  }
  // The lock states have to be derived before the screens below are refreshed, as HasReward
  // depends on them.
  UpdateState();
  if (UI::IsPanelVisible<Panel_FamilyDungeonItem>()) UI::GetPanel<Panel_FamilyDungeonItem>()->Init();
  if (auto page = Panel_FamilyDetail::Shown()) page->UpdateFamilyDungeonRedEvent();
}

// Stages whose boss is dead are passed. The family is at the first living boss that follows a dead one.
void FamilyDungeonManager::UpdateState() {
  if (PLAYER::CurrentActor()) UI::ReleaseWait();  // else the wait is for entering the world
  // The dead are gathered in full before the search, since a stage counts as next only if it is
  // not among them. With 1 and 2 dead in a chain of 1, 2, 3, the successor of 1 is dead too, so 3
  // becomes current.
  List<int> killed;
  for (auto& [id, stage] : Infos)
    if (stage.RestBlood == 0) killed.push_back(id);
  // With no boss dead the family is at the first stage of the table.
  int current = killed.empty() && !Infos.Empty() ? Infos.EntryAt(0).key : 0;
  for (int id : killed) FamilyStage(id).DungeonStat = DungeonInfo::UnLock;
  for (int id : killed)
    if (const int next = FamilyStage(id).NextDungeonID; !killed.Contains(next)) {
      current = next;
      break;
    }
  // After the last boss the successor is no known stage, so none is marked as being fought.
  if (Infos.Contains(current)) FamilyStage(current).DungeonStat = DungeonInfo::Processing;
  RedEventManager::Raise(::RedEvent::FamilyDungeonRefresh);
}

// Marks the boss dead without waiting for new states from the server. No reset is needed: the
// fallen stage changes to passed and its successor takes over.
void FamilyDungeonManager::UpdateNextDungeon() {
  if (auto* stage = Infos.Find(CurId)) stage->RestBlood = 0;
  UpdateState();
}

// The rewards of one kind may be spread over several rows; they are joined in the order of the
// table.
FamilyDungeonManager::Rewards FamilyDungeonManager::RewardsOf(int stage, RewardKind kind) {
  Rewards rewards;
  for (Row row : *DataListManager::inst.GetDataList("FamilyDungeonPreview")) {
    if (row.GetInt("DungeonId") != stage || row.GetInt("Type") != static_cast<int>(kind)) continue;
    for (auto& reward : ParseRewardRanges(row.Get("Reward"))) rewards.push_back(reward);
  }
  return rewards;
}

bool FamilyDungeonManager::RedEvent() {
  for (auto& [id, stage] : Infos)
    if (stage.HasReward()) return true;
  return false;
}

// InitStages has to come before ResetDungeonState, which walks Infos to lock the dungeons. Their
// lock state lives in the player's dungeon data and would otherwise outlast the fresh entries.
void FamilyDungeonManager::Reset() {
  ResetBattleInfo();
  InitStages();
  ResetDungeonState();
  PassedFamily.clear();
  SingleDamage.clear();
  TotalDamage.Clear();
  TotalDamageRankCnt = 0;
  MSingleHis = MFamilyHis = {};
}

// The needed level is written even when the check succeeds.
bool FamilyDungeonManager::IsFamilyLevelUnlock(int familyLevel, int& needed) {
  needed = FamilyDungeonConfig().GetInt("OpenLevel");
  return familyLevel >= needed;
}
bool FamilyDungeonManager::IsActorLevelUnlock(int& needed) {
  needed = Verification::GetLimitLevel(LIMIT::FamilyDungeon);
  return Verification::Verify(LIMIT::FamilyDungeon);
}
bool FamilyDungeonManager::CanBuyCnt() { return FamilyDungeonConfig().Get("ShowAdd") == "true"; }
int FamilyDungeonManager::BattleTotalCnt() { return FamilyDungeonConfig().GetInt("BattleTotalCnt"); }
int FamilyDungeonManager::FirPassShowCnt() { return FamilyDungeonConfig().GetInt("FirstWinViewNum"); }
int FamilyDungeonManager::SingleShowCnt() { return FamilyDungeonConfig().GetInt("SingleDamageViewNum"); }

// --- screens

bool FamilyDungeonManager::OpenIfUnlocked(int familyLevel) {
  int needed = 0;
  // Both checks write to the same variable, and the second runs only if the first has passed. The
  // number in the message therefore belongs to the check that failed.
  const char* lack = !IsFamilyLevelUnlock(familyLevel, needed) ? "FamilyLevelForbidden"
                     : !IsActorLevelUnlock(needed)             ? "LevelForbidden"
                                                               : nullptr;
  if (lack) UI::FloatingBox(Format(TEXT::MESSAGE(lack), needed));
  else RequesetFamilyDungeonInfo();
  return !lack;
}

static void ShowFamilyStages() { UI::SetVisiblePanel<Panel_FamilyDungeonItem>(true)->Init(); }

// The list opens at once with what is known; UpdateStages fills it again when the reply comes, if
// it is still visible.
void FamilyDungeonManager::RequesetFamilyDungeonInfo() {
  UI::Wait();
  NET::GAME_REQ::Request_FamilyDungeonInfo();
  ShowFamilyStages();
}

void FamilyDungeonManager::RequestDungeonInfo(int id) {
  auto stages = UI::GetPanel<Panel_FamilyDungeonItem>();
  // The close events form a chain: the entry screen gets the step back to the list, and the list,
  // if the camp screen was visible, the step back to that.
  if (UI::IsPanelVisible<Panel_Camp>()) stages->OnCloseEvent = UI::GetPanel<Panel_Camp>()->StepAside();
  auto entry = UI::SetVisiblePanel<Panel_FamilyDungeonEntry>(true);
  entry->Init(PLAYER::DungeonsOf(DEF_DUNGEON::Family).At(id));
  entry->OnCloseEvent = stages->StepAside();
}

// --- rankings

void FamilyDungeonManager::RequestFastPassHistory() { NET::GAME_REQ::Request_FamilyDungeonFastPassHis(CurId); }
void FamilyDungeonManager::RequestSingleDamageHistory() { NET::GAME_REQ::Request_FamilyDungeonSingleHis(CurId); }
// The old pages are dropped before page 0 is requested, because the count of held entries decides
// which page comes next.
void FamilyDungeonManager::RequestFamilyDamageRank() {
  TotalDamageRankCnt = 0;
  TotalDamage.Clear();
  NET::GAME_REQ::Request_FamilyDungeonFamilyDamageHis(CurId, 0);
}
void FamilyDungeonManager::RequestFamilyDamageHistory() {
  constexpr int PageSize = 20;
  // Nothing is asked once all ranked entries are held, nor while the total is still 0. Otherwise
  // the held count gives the page: 20 entries lead to page 1, 40 to page 2.
  if (TotalDamage.Count() >= TotalDamageRankCnt) return;
  UI::Wait();
  NET::GAME_REQ::Request_FamilyDungeonFamilyDamageHis(CurId, TotalDamage.Count() / PageSize);
}

// --- the fight

bool FamilyDungeonManager::IsInFamilyDungeon() {
  return PLAYER::IsInDungeonMode() && PLAYER::DungeonResMode == PLAYER::DungeonMode::Dungeon &&
         PLAYER::CurDungeonInfo && PLAYER::CurDungeonInfo->DungeonType == DEF_DUNGEON::Family;
}

// The first blow of a fighter creates its entry. A negative damage adds nothing, so a sum cannot
// fall because of one.
void FamilyDungeonManager::AddDamage(int uid, const std::string& name, int damage) {
  DamageInfo& fighter = BattleMem[uid];
  fighter.Name = name;
  fighter.Damage += std::max(damage, 0);
  // The player's own total is copied to the stage, from which ShowBattleInfo reads it.
  if (auto* stage = Infos.Find(CurId); stage && uid == PLAYER::current_character_uid)
    stage->MSingleDamage = fighter.Damage;
  ShowBattleInfo();
}

List<FamilyDungeonManager::DamageInfo> FamilyDungeonManager::SortBattleRank() {
  List<DamageInfo> best;
  for (auto& [uid, fighter] : BattleMem) best.push_back(fighter);
  // Fighters with equal damage keep the order they have in BattleMem. The sort works on copies, so
  // the map itself is not reordered.
  std::ranges::stable_sort(best, std::greater(), &DamageInfo::Damage);
  // With fewer than three fighters the list stays shorter and is not padded with empty places.
  best.resize(std::min(best.Count(), 3));
  return best;
}

// Without a known stage in CurId the panel is neither opened nor updated.
void FamilyDungeonManager::ShowBattleInfo() {
  if (const auto* stage = Infos.Find(CurId))
    UI::SetVisiblePanel<Panel_FamilyDungeonList>(true)->UpdateInfo(
        static_cast<int>(PLAYER::campType), BattleMemHis, SortBattleRank(), stage->BattleMemCnt, stage->MSingleDamage);
}

void FamilyDungeonManager::ResetBattleInfo() {
  LeaveFromRevive = false;
  // As −1 is no stage, blows and arrivals show nothing until CurId is set again. The stage's
  // MSingleDamage is not touched here; ArrivalDone clears it.
  CurId = -1;
  BattleMem.Clear();
  BattleMemHis.clear();
}

void FamilyDungeonManager::RequestEnterBattle(int id) { NET::GAME_REQ::Request_FamilyDungeonEnter(id); }
void FamilyDungeonManager::RequestReward(int id) {
  // A named local lasts until the method ends, so the stage id is still noted while the request is
  // made.
  const NET::AskingAbout stage(id);
  NET::GAME_REQ::Request_FamilyDungeonReward(id);
}
void FamilyDungeonManager::RequestLeaveDungeon() {
  NET::GAME_REQ::Request_LeaveDungeonFamily();
  PLAYER::StopAutoHunt();
}
void FamilyDungeonManager::RequesetLeaveConfirm() { NET::GAME_REQ::Request_DungeonLeave(CurId, PLAYER::DungeonUid); }
void FamilyDungeonManager::RequestRevive() {
  // If the player can't revive as usual, the request falls back to reviving at home.
  const auto type = PLAYER::CanRevive() ? PLAYER::GetReviveType() : PLAYER::ReviveType::Home;
  NET::GAME_REQ::Revive(static_cast<NET::GAME_REQ::ReviveType>(type));
}

// --- moments

void TablesReady::FamilyDungeon() { FamilyDungeonManager::InitStages(); }
void CharacterEnd::FamilyDungeon() { FamilyDungeonManager::Reset(); }
void WorldBegins::FamilyDungeon() { FamilyDungeonManager::ResetBattleInfo(); }
void ArrivalDone::FamilyDungeon() {
  auto* stage = FamilyDungeonManager::Infos.Find(FamilyDungeonManager::CurId);
  if (!stage || !FamilyDungeonManager::IsInFamilyDungeon()) return;
  // The player's damage from an earlier fight in this stage has to go before the panel is shown,
  // or it would appear as that of the new one.
  stage->MSingleDamage = 0;
  FamilyDungeonManager::ShowBattleInfo();
}
