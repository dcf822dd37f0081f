// Health, energy, buffs, controls, revival and rewards.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/drops.h"
#include "actors/health.h"
#include "actors/journeys.h"
#include "actors/own_way.h"
#include "app/count_down.h"
#include "base/format.h"
#include "battle/local_server/server_entry.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/dungeons/victory.h"
#include "hud/panel_dead.h"
#include "hud/panel_player_info_simple.h"
#include "net/messages/actors.h"
#include "net/messages/broadcasts.h"
#include "net/messages/combat.h"
#include "notify/notice_manager.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "player/revive.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace NET::GAME_RES {

using namespace CharacterManager;

// --- health and energy

void OnCharacterHP(const PKS_ZC_CHARACTER_HP& m) {
  auto info = GetActorInfo(m.instance_id);
  if (!info) return;
  // The info takes the new health even when its actor isn't made yet; just the displays below need
  // the actor.
  SetHealth(*info, m.hp);
  auto actor = GetActor(m.instance_id);
  auto hud = PLAYER::CurrentActor() ? UI::Hud() : nullptr;
  if (!hud || !actor) return;
  if (actor->IsMyActor()) hud->Invalidate_PlayerHud();
  else if (actor->IsMyTarget()) hud->Invalidate_TargetHud();
}
void OnCharacterHPBroadcast(const PKS_ZC_CHARACTER_HP_BROADCAST& m) {
  for (auto& hp : m.list) OnCharacterHP(hp);
}
void OnCharacterEP(const PKS_ZC_CHARACTER_EP& m) {
  auto actor = GetActor(m.instance_id);
  // Energy is kept for the player alone.
  if (!actor || !actor->IsMyActor()) return;
  Actor_Info& info = *actor->Info;
  // The values are stored twice, in the stat table and in the fields, and the two have to agree.
  info.stat.Set("EP", m.ep);
  info.stat.Set("MaxEP", m.max_ep);
  info.ep = m.ep;
  info.max_ep = m.max_ep;
}
void OnCharacterHPEP(const PKS_ZC_CHARACTER_HPEP& m) {
  for (auto& hp : m.hplist) OnCharacterHP(hp);
  for (auto& ep : m.eplist) OnCharacterEP(ep);
}

// --- back to life

static void GetOnMountAgain(Actor& actor) {
  Actor_Info& info = *actor.Info;
  // There is no mount to return to: none was saved, and none is set.
  if (info.SavedMountID == -1 && info.mountId == 0) return;
  info.IsMounting = true;
  // A saved mount goes before the present one. With 12 saved and 7 set, it gets on 12; with -1
  // saved, it stays 7.
  if (info.SavedMountID != -1) info.mountId = info.SavedMountID;
  actor.m_current_animID = "std";
  StartJourney(GetOnMount(&actor));
}
// The request has closed the screen from which a dead player gets up, so it opens again. To a restarted server the
// player is alive: then it gets up here, too.
static void OnRevivalRefused(bool isAlive) {
  auto player = PLAYER::CurrentActor();
  if (!isAlive) return Panel_Dead::AskAgain();
  // If the player isn't dead here either, both sides agree and nothing is left to do.
  if (!player || !player->AlreadyOnDead) return;
  // A refusal names no place of revival that could be used, so the player gets up where it lies.
  player->Revive(player->Pos());
  UI::HidePanel<Panel_Dead>();
  if (auto hud = UI::Hud()) hud->Invalidate_PlayerHud();
}
void OnRevive(const PKS_ZC_REVIVE& m) {
  // The wait ends with any answer, a refusal included.
  UI::ReleaseWait();
  constexpr int NotDead = 21;
  constexpr struct {
    int result;
    const char* text;
  } Refusals[] = {{NotDead, "ReviveNotDead"},
                  {22, "MapNotRevive"},
                  {23, "ReviveCountLimit"},
                  {24, "ReviveTimeNotReached"},
                  {25, "NOTENOUGH_DIAMOND"}};
  // A result that isn't in the table passes without a text.
  for (auto& refusal : Refusals)
    if (refusal.result == m.result) UI::FloatingMessage(refusal.text);
  // In a battle of the client's own the player is alone, and keeps its id over a lost connection.
  const int id = ServerEntry::inst().IsStart ? PLAYER::current_character_Id : m.instance_id;
  constexpr int Revived = 1;
  if (m.result != Revived) OnRevivalRefused(m.result == NotDead);
  // After a refusal the actor stays null, so the steps for a real revival are skipped.
  auto actor = m.result == Revived ? GetActor(id) : nullptr;
  if (!actor) return;
  actor->Revive({m.revivePosX, m.revivePosY});
  if (id == PLAYER::current_character_Id) {
    ++PLAYER::curReviveTimes;
    GAME_REQ::ResetMovePoint();  // or a walk to the last reported place wouldn't be reported
    SOUND::PlaySound("Sound/system/sys_equipreinforce_jinjie");
    UI::HidePanel<Panel_Dead>();
    if (auto hud = UI::Hud()) hud->Invalidate_PlayerHud();
  }
  // This is for whoever was revived, not just for the player.
  GetOnMountAgain(*actor);
}

// --- rewards

static void AddPVERewards(int id, int num) {
  if (!PLAYER::InPVEDungeon) return;
  if (id == static_cast<int>(CurrenciesType::Exp)) PLAYER::PVEExp += num;
  if (id == static_cast<int>(CurrenciesType::GOLD)) PLAYER::PVEGolds += num;
  // Of the other ids, those above the currencies and up to the cards are gathered one by one.
  // Pets, which lie higher, aren't.
  if (id > DEF::MAX_CURRENCY_ID && id <= DEF::MAX_CARD_ID) PLAYER::AddPVEReward(id, num);
}

std::optional<base::List<Drop>> DropsOf(const PKS_ZC_REWARD& m, bool fromBoss) {
  constexpr int MostDrops = 100, GoldOfBoss = 20;
  using Type = DropItem::DropType;
  base::List<Drop> things;
  int gold = 0, exp = 0;
  // Ids and numbers come in two lists that belong together by index, so the shorter one sets the
  // end.
  for (int i = 0; i < std::min(m.RewardId.Count(), m.RewardNum.Count()); ++i) {
    int id = m.RewardId[i], num = m.RewardNum[i];
    switch (static_cast<CurrenciesType>(id)) {
      // Gold and experience are summed over the whole reward and become drops after the loop.
      case CurrenciesType::GOLD: gold += num; continue;
      case CurrenciesType::Exp: exp += num; continue;
      case CurrenciesType::Diamond:
      case CurrenciesType::WonderlandCoin:
      case CurrenciesType::CampCoin:
      // A single one of these hides the whole reward, even what was gathered before it. The caller
      // can tell this from a reward that merely has no drops.
      case CurrenciesType::FashionCoin: return {};  // these aren't shown
      default: break;
    }
    if (id >= DEF::MAX_CARD_ID) {
      // A pet sent with the number 0 still falls as one.
      things.push_back({Type::PET, num == 0 ? 1 : num, 0, id});
    } else if (Row card = ItemRow(id)) {
      // From a boss, or if it can't be piled, five of an item fall as five boxes of one. Otherwise
      // they fall as one box of five.
      bool single = fromBoss || card.GetInt("pileMaxNum") == 1;
      for (int k = 0; k < (single ? num : 1) && things.Count() < MostDrops; ++k)
        things.push_back({Type::ITEM, single ? 1 : num, 0, id});
    }
  }
  base::List<Drop> drops;
  // A boss scatters its gold: 1000 becomes twenty heaps of 50.
  if (fromBoss) drops.assign(GoldOfBoss, {Type::GOLD, gold / GoldOfBoss});
  else if (gold > 0) drops.push_back({Type::GOLD, gold});
  if (exp > 0) drops.push_back({Type::EXP, exp});
  drops.insert(drops.end(), things.begin(), things.end());
  // Gold and experience stand first, so the cut falls on the things. A boss with twenty heaps,
  // experience and 100 items has 121 drops, and 79 of the items stay.
  if (drops.Count() > MostDrops) drops.resize(MostDrops);
  // The count is set after the cut, so that it matches what really falls.
  for (auto& drop : drops) drop.rewardcount = drops.Count();
  return drops;
}

void OnReward(const PKS_ZC_REWARD& m) {
  auto to = GetActor(m.OwnerId), from = GetActor(m.TargetId);
  // The dungeon's totals come before the checks for actors, so a reward counts even if nobody is
  // there to show it.
  for (int i = 0; i < std::min(m.RewardId.Count(), m.RewardNum.Count()); ++i)
    AddPVERewards(m.RewardId[i], m.RewardNum[i]);
  if (!from) return;
  auto drops = DropsOf(m, from->Info->isBoss);
  if (!drops || !to) return;
  for (auto& drop : *drops) {
    if (drop.type == DropItem::DropType::EXP && !to->IsMyActor()) break;
    // The reward may come before the death is seen. Then each drop waits until the giver is dead.
    if (from->IsDead()) OnDropItem(from, to, drop);
    else Start(DropItemWait(from, to, drop));
  }
}

// --- buffs

// Runs at once, or as soon as the actor is there.
template <class F>
static void WithActor(int id, F action) {
  // Both the info and the actor have to be there. Otherwise the action is kept until later, so it
  // must own what it uses.
  if (GetActorInfo(id) && GetActor(id)) action();
  else WhenMade(id, action);
}

void OnCharacterBuff(const PKS_ZC_CHARACTER_BUFF& m) {
  // The message is copied into the action, which may run long after this call has returned.
  WithActor(m.instance_id, [m] {
    auto info = GetActorInfo(m.instance_id);
    // The info is looked up again when the action runs, because the actor may have left in the
    // meantime.
    if (!info) return;
    info->BuffUpdate(m.buff_list);
    auto player = PLAYER::CurrentActor();
    // The display shows buffs of the player and of its target, so those of others don't redraw it.
    auto hud = player && (player->Info == info || player->TargetInfo == info) ? UI::Hud() : nullptr;
    if (hud) hud->Invalidate_Buff();
  });
}
void OnCharacterBuffs(const PKS_ZC_BUFFS& m) {
  WithActor(m.OwnerId, [m] {
    // The actor is fetched when the action runs, since it may not have existed when the message
    // came.
    if (auto info = GetActorInfo(m.OwnerId)) info->BuffUpdateStatus(m.Buffs, m.OwnerId, GetActor(m.OwnerId));
  });
}
void OnBuff(const PKS_ZC_BUFF&) {}

}  // namespace NET::GAME_RES

namespace NET {

// --- what an actor is kept from

void OnActorControl(const PKS_ZC_CONTRAL& m) {
  auto actor = CharacterManager::GetActor(static_cast<int>(m.InstanceID));
  // A dead actor takes no new controls.
  if (!actor || actor->IsDead()) return;
  using From = PKS_ZC_CONTRAL::Result;
  using To = Actor_Info::ControlType;
  constexpr std::pair<From, To> Types[] = {{From::isNotMove, To::NOTMOVE},
                                           {From::isNotAttack, To::NOTATTACK},
                                           {From::isNotSkill, To::NOTSKILL},
                                           {From::isNotUseItem, To::NOTUSEITEM}};
  // A type that isn't in the table matches no pair and changes nothing.
  for (auto [from, to] : Types)
    if (from == m.controlType) actor->Info->SetControlInfo(to, m.remnanttime, m.value);
}

// --- players against players

static void TellOfFight(const char* key, const std::string& name, bool inChat) {
  std::string text = Format(TEXT::MESSAGE(key), name);
  UI::PVPFloating(text);
  if (inChat) NoticeManager::Inst().AddSystemMsg(text);
}
void OnResponsePVPDead(const PKS_ZC_PVP_DEAD& m) {
  // The gravest loss decides the text: with loseMax and loseItem both set, it is "PVPDeadLoseMax".
  const char* key = m.loseMax ? "PVPDeadLoseMax" : m.loseItem ? "PVPDeadDrop" : "PVPDeadNoDrop";
  // The floating text appears in each case, but the chat keeps just the fights in which something
  // was lost.
  TellOfFight(key, m.killerName, m.loseMax || m.loseItem);
}
void OnResponsePVPKill(const PKS_ZC_PVP_KILL& m) {
  // The same order as for a defeat, seen from the winner's side: robMax goes before robItem.
  const char* key = m.robMax ? "PVPKillRobMax" : m.robItem ? "PVPKillRob" : "PVPKillNoRob";
  TellOfFight(key, m.deadName, m.robMax || m.robItem);
}

void OnMapWaitingEnd(const PKS_ZC_MAP_WAITING_TIME_END&) { GameManager::StartCountDown(); }

}  // namespace NET
