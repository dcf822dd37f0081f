// The server's messages about the family's dungeon. Replies don't name their stage: it is the one that is open.
#include "base/number.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/victory.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/dungeon/fight_results.h"
#include "features/family/dungeon/panel_family_dungeon_entry.h"
#include "features/family/dungeon/stage_rewards.h"
#include "features/family/family_info.h"
#include "features/family/reward_lists.h"
#include "features/ranks/panel_ranks.h"
#include "net/messages/family.h"
#include "net/questions.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {

using Bosses = FamilyDungeonManager;

// Messages carry damage as a signed int. A negative one is cut to 0 before widening; cast as it
// is, -1 would turn into 18446744073709551615.
std::uint64_t AsDamage(int damage) { return static_cast<std::uint64_t>(std::max(damage, 0)); }

// The ranking replies end here, after their lists are filled, because the board draws from the
// lists in FamilyDungeonManager. If the board doesn't exist, the data is kept and only the wait is
// released.
void RedrawStageRanking() {
  UI::ReleaseWait();
  if (auto board = UI::GetPanelExist<Panel_Ranks>()) board->Refresh();
}

// Without Info the damage, total and rank keep their zeros, and the player stands in as the
// family's best with damage 0. A rank of 0 also makes the screen hide its rank line.
Panel_FamilyDungeonRes::Result ReadFightResult(const PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD& m) {
  if (!m.Info) {  // nobody has struck the boss yet
    const auto me = PLAYER::CurrentActorInfo();
    return {.deathTime = m.DeadCount,
            .best = {.name = me->name,
                     .title = CampManager::CampLvName(),
                     .job = me->jobID,
                     .level = me->level,
                     .looks = {0, 0, 0, 0, 0, me->headTopId, me->headMiddleId, 0, 0, me->rootId}}};
  }
  const auto& best = *m.Info;
  return {.deathTime = m.DeadCount,
          .damage = AsDamage(m.Damage),
          .totalDamage = m.AccumulateDamage,
          .isMaxGrade = m.IsBreak,
          .rankInFamily = m.DamageRank,
          .best = {.name = best.name,
                   .title = CampManager::GetPeerage(best.prestige),
                   .job = best.jobId,
                   .level = best.level,
                   .damage = best.Damage,
                   .looks = {0, 0, 0, 0, 0, best.dummyHeadTop, best.dummyHeadMiddle, 0, 0, best.dummyRoot}}};
}

void ShowLeaveReward(const Panel_FamilyDungeonRes::Result& result) {
  PLAYER::DecideRun(false);
  if (UI::IsPanelVisible<Panel_FamilyVictory>()) return;  // the boss has fallen just when the player was leaving
  auto screen = UI::SetVisiblePanel<Panel_FamilyDungeonRes>(true);
  // The exchange reads LeaveFromRevive and clears it in one step, so the flag steers this one
  // screen: true leads to RequestRevive, false to RequesetLeaveConfirm.
  screen->switchedOff =
      std::exchange(Bosses::LeaveFromRevive, false) ? Bosses::RequestRevive : Bosses::RequesetLeaveConfirm;
  screen->Init(result);
}

void ShowKillBoss(const Bosses::Rewards& rewards, std::int64_t exp, std::int64_t gold) {
  PLAYER::DecideRun(true);
  PLAYER::LetBossFall();
  if (auto left = UI::GetPanelExist<Panel_FamilyDungeonRes>()) {  // the others have won meanwhile
    // Cleared first, closed second: leading the player out is now up to the victory screen set up
    // below.
    left->switchedOff = nullptr;                                  // it would lead out
    left->CloseAll();
  }
  auto screen = UI::SetVisiblePanel<Panel_FamilyVictory>(true);
  screen->switchedOff = Bosses::RequesetLeaveConfirm;
  screen->Init(rewards, exp, gold);
}

}  // namespace

namespace NET::GAME_RES {

// --- entries

void OnFamilyDungeonEnter(const PKS_ZC_ENTER_FAMILY_DUNGEON& m) {
  using enum PKS_ZC_ENTER_FAMILY_DUNGEON::RESULT;
  // Released before the result is looked at, so a refusal ends the wait just as a success does.
  UI::ReleaseWait();
  switch (m.Result) {
    case SUCCESS: break;  // the dungeon begins like any other
    case FULL: UI::FloatingMessage("FullPC"); break;
    case COUNT_ERROR: UI::FloatingMessage("NOTENOUGH_DUNGEONENTEREDTIME"); break;
    case IS_CREATE: UI::FloatingBox("FamilyDungeonErr IS_CREATE"); break;
    case DUNGEON_ERROR: UI::FloatingBox("FamilyDungeonErr DUNGEON_ERROR"); break;
    default: UI::FloatingBox("FamilyDungeonErr " + ToText(static_cast<int>(m.Result)));
  }
}

void OnRecFamilyDungeonBuy(const PKS_ZC_BUY_FAMILY_DUNGEON_COUNT& m) {
  using enum PKS_ZC_BUY_FAMILY_DUNGEON_COUNT::RESULT;
  if (m.result == SUCCESS) UI::TradeSucceeded(TEXT::LABEL("BuySuccess"), SOUND_PATH::BuySuccess);
  if (m.result == DIAMOND) UI::FloatingBox(TEXT::LABEL("DiamondNotEnough"));
  if (m.result == COUNT) UI::FloatingBox(TEXT::LABEL("WonderLandTimeNotEnough"));
}

// --- rankings; the first two list all their places, even empty ones

void OnFamilyDungeonRecFastPassHis(const PKS_ZC_FAMILY_DUNGEON_FIRST_WIN_LIST& m) {
  Bosses::PassedFamily.clear();
  // The length comes from FirPassShowCnt, not from the message. With 3 places to show and 2 infos,
  // the third gets Rank 3 and no FamilyName, by which its row knows it is not held. Infos beyond
  // the last place are dropped.
  for (int i = 0; i < Bosses::FirPassShowCnt(); ++i) {
    auto& place = Bosses::PassedFamily.emplace_back();
    place.Rank = i + 1;
    if (i >= m.Infos.Count()) continue;
    place.FamilyName = m.Infos[i].familyName;
    place.CheifName = m.Infos[i].chiefName;
    place.PassTime = DateTime::Parse(m.Infos[i].time);
  }
  RedrawStageRanking();
}

void OnFamilyDungeonRecSingleHis(const PKS_ZC_FAMILY_DUNGEON_SINGLE_DAMAGE_LIST& m) {
  Bosses::SingleDamage.clear();
  Bosses::MSingleHis = {};
  // Myself gives only rank and damage. If the player is also found in the list below, that full
  // place replaces this one.
  if (m.Myself) Bosses::MSingleHis = {.Rank = m.Myself->rank, .Damage = AsDamage(m.Myself->singleDamage)};
  for (int i = 0; i < Bosses::SingleShowCnt(); ++i) {
    auto& place = Bosses::SingleDamage.emplace_back();
    place.Rank = i + 1;
    if (i >= m.Infos.Count()) continue;
    const auto& holder = m.Infos[i];
    place = {holder.name, i + 1, FaceOfJob(holder.job), holder.faceUrl, AsDamage(holder.singleDamage), 0, holder.uid};
    if (holder.uid == PLAYER::current_character_uid) Bosses::MSingleHis = place;
  }
  RedrawStageRanking();
}

void OnFamilyDungeonRecFamilyDamageHis(const PKS_ZC_FAMILY_DUNGEON_ACCUMULATE_DAMAGE_LIST& m) {
  Bosses::MFamilyHis = {.Rank = m.rank, .Damage = m.myself ? m.myself->accumulateDamage : 0};
  Bosses::TotalDamageRankCnt = m.totle;
  // Pages are appended: with 20 holders known, the first of the next page gets rank 21. Nothing is
  // cleared here, so TotalDamage must be empty before a first page arrives.
  int rank = Bosses::TotalDamage.Count();
  for (auto& holder : m.Infos) {
    // Must be asked before the subscript, which makes the entry. Name, job face and uid are set
    // once; rank, damage and face URL are renewed for a known holder too.
    const bool isNew = !Bosses::TotalDamage.Contains(holder.uid);
    auto& place = Bosses::TotalDamage[holder.uid];
    if (isNew) place = {.Name = holder.name, .Hud = FaceOfJob(holder.job), .Uid = holder.uid};
    place.Rank = ++rank;
    place.Damage = holder.accumulateDamage;
    place.faceUrl = holder.faceUrl;
    if (isNew && holder.uid == PLAYER::current_character_uid) Bosses::MFamilyHis = place;
  }
  RedrawStageRanking();
}

// --- the fight

void OnFamilyDungeonBattleInfo(const PKS_ZC_FAMILY_DUNGEON_VIEW& m) {
  // The two lists are kept differently. BattleMemHis is rebuilt each time and ranked in the order
  // received. BattleMem is updated by uid: whoever is missing from the message or comes with
  // damage 0 keeps the earlier entry.
  auto& best = Bosses::BattleMemHis;
  best.clear();
  for (auto& one : m.Single)
    best.push_back({.Name = one.name, .Rank = best.Count() + 1, .Damage = AsDamage(one.damage), .Camp = one.camp});
  for (auto& one : m.Current)
    if (one.damage != 0)
      Bosses::BattleMem.Set(one.uid,
                            {.Name = one.name, .Damage = AsDamage(one.damage), .Camp = one.camp, .Uid = one.uid});
  // If CurId names no stage in Infos, the counters are skipped. The player's own damage changes
  // only once BattleMem has an entry for them.
  if (auto* stage = Bosses::Infos.Find(Bosses::CurId)) {
    stage->BattleMemCnt = m.pcNum;
    if (const auto* me = Bosses::BattleMem.Find(PLAYER::current_character_uid)) stage->MSingleDamage = me->Damage;
  }
  if (Bosses::IsInFamilyDungeon()) Bosses::ShowBattleInfo();
}

void OnFamilyDungeonLeaveReward(const PKS_ZC_FAMILY_DUNGEON_LEAVE_REWARD& m) {
  UI::ReleaseWait();
  ShowLeaveReward(ReadFightResult(m));
}

void OnFamilyDungeonKillReward(const PKS_ZC_FAMILY_DUNGEON_KILL_REWARD& m) {
  // Exp and gold may come in several entries and are shown as one sum each: gold of 100 and 50
  // makes 150. The rest go to the screen as a list.
  std::int64_t exp = 0, gold = 0;
  Bosses::Rewards others;
  for (auto& reward : AsRewards(m.Rewards)) {
    if (reward.id == static_cast<int>(CurrenciesType::Exp)) exp += reward.count;
    else if (reward.id == static_cast<int>(CurrenciesType::GOLD)) gold += reward.count;
    else others.push_back(reward);
  }
  ShowKillBoss(others, exp, gold);
  Bosses::UpdateNextDungeon();
}

// --- the reward of a stage that is passed

void OnFamilyDungeonReward(const PKS_ZC_FAMILY_DUNGEON_REWARD& m) {
  // The stage asked about comes first, as another may have been opened since; CurId serves when
  // AnsweredAbout has no value. RewardGot is set before the event is raised, so that listeners
  // find the new state.
  if (auto* stage = Bosses::Infos.Find(NET::AnsweredAbout().value_or(Bosses::CurId))) stage->RewardGot = true;
  RedEventManager::Raise(RedEvent::FamilyDungeonRefresh);
  auto screen = UI::SetVisiblePanel<Panel_FamilyDungeonRewardReceive>(true);
  screen->Init(AsRewards(m.First), AsRewards(m.Damage), AsRewards(m.Pass), m.rank);
  if (auto entry = UI::GetPanelExist<Panel_FamilyDungeonEntry>()) entry->HideBossBehind(*screen);
}

}  // namespace NET::GAME_RES
