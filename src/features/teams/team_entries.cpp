/*
 * Counts a day's entries to the team dungeons, sells more of them and takes a team in. A dungeon's
 * type is looked up in one fixed table, whose row names the counters and columns that the rest
 * works with. CheckEnterCount and EnterTeamDungeon lead a player without entries through a chain
 * of boxes: a first question, then the price, then the request to buy. A successful purchase comes
 * back in OnTeamNormalDungeonBuy.
 */
#include "features/teams/team_entries.h"

#include <algorithm>

#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "net/messages/teams.h"
#include "net/requests/dungeons.h"
#include "net/requests/teams.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/panel.h"
#include "ui/purchase.h"
#include "ui/wait.h"

const TeamDungeonKind& TeamDungeonKind::Of(int dungeonType) {
  using enum CurrenciesType;
  // Columns left out stay null, so the boss, guard, key and tower kinds aren't sold, though the
  // guard kind has a counter of purchases. The table is static because the boxes' callbacks keep
  // references to its rows.
  static constexpr TeamDungeonKind None,
      Kinds[] = {{DEF_DUNGEON::TeamNormal_1, TeamNormalDungeonCount_1, TeamNormalDungeonBuyFreq_1,
                  "TeamNormalDungeonCount_1", "TeamNormalDungeonBuyFreq_1", "TeamNormal_1", LIMIT::TeamMaterials},
                 {DEF_DUNGEON::TeamNormal_2, TeamNormalDungeonCount_2, TeamNormalDungeonBuyFreq_2,
                  "TeamNormalDungeonCount_2", "TeamNormalDungeonBuyFreq_2", "TeamNormal_2", LIMIT::TeamJewels},
                 {DEF_DUNGEON::TeamNormal_3, TeamNormalDungeonCount_3, TeamNormalDungeonBuyFreq_3,
                  "TeamNormalDungeonCount_3", "TeamNormalDungeonBuyFreq_3", "TeamNormal_3", LIMIT::TeamEquipment},
                 {DEF_DUNGEON::TeamBoss, TeamBossDungeonCount},
                 {DEF_DUNGEON::TeamGuard, TeamGuardDungeonCount, TeamGuardDungeonBuyFreq},
                 {DEF_DUNGEON::TeamByKey, TreasureTeamDungeonCount},
                 {DEF_DUNGEON::Tower, TowerDungeonCount}};
  auto found = std::ranges::find(Kinds, dungeonType, &TeamDungeonKind::type);
  return found == std::end(Kinds) ? None : *found;
}

static int TodaysTeamCount(CurrenciesType counter) {
  using enum RefreshTimer::RefreshType;
  for (auto group :
       {REFRESH_TEAM, TeamNormalDungeonBuyFreq, REFRESH_BOSSTEAM, TeamGuard, TreasureTeamDungeon, TowerCount})
    RefreshTimer::RefreshRestTime(group);
  return PLAYER::HeldCoin(counter);
}
int TeamDungeonKind::EntriesLeft() const { return TodaysTeamCount(entries); }
int TeamDungeonKind::Bought() const { return TodaysTeamCount(purchases); }
int TeamDungeonKind::Allowance() const { return IsSold() ? Actor_Info::VIPData().GetInt(purchasesColumn) : 0; }
// Counts from 1 and stops at the allowance: with 2 bought of 5 it is 3, with 5 of 5 it stays 5. An
// allowance of 0 gives 0.
int TeamDungeonKind::NextPurchase() const { return std::min(std::max(Bought() + 1, 1), Allowance()); }
int TeamDungeonKind::Price() const {
  Row prices = DataListManager::inst.GetData("DungeonCost", NextPurchase());
  return prices && IsSold() ? prices.GetInt(priceColumn) : 0;
}

// --- buying

static void OfferHigherVip() {
  UI::MessageBox_YesNo(TEXT::LABEL("WonderLandTimeNotEnough"), "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack);
}
// True means that the player has already been asked to pay, so callers just stop. Having exactly
// the price is enough.
static bool LacksEntryPrice(int price) {
  if (PLAYER::HeldCoin(CurrenciesType::Diamond) >= price) return false;
  UI::AskToPay(TEXT::LABEL("BuyDiamond"));
  return true;
}

// After "no entries are left". `number` is what the question says of today's purchases.
static void QuoteEntry(const TeamDungeonKind& kind, int number) {
  auto answer = [&kind](bool isYes) {
    if (!isYes) return;
    // Counted again, as the box may have stood open for a while; at the allowance the answer leads
    // to the VIP question.
    if (kind.Bought() < kind.Allowance()) NET::GAME_REQ::Request_BuyTeamDungeonCnt(kind.type);
    else UI::MessageBox_YesNo("TeamVIPLevel", UI::PayBoxCallBack);
  };
  if (LacksEntryPrice(kind.Price())) return;
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("TeamCntBuy"), kind.Price(), number), "MESSAGE_YES", "MESSAGE_NO", false,
                      "UI", Bind(&GameManager::Host(), answer));
}

void AskToBuyEntry(const TeamDungeonKind& kind) {
  if (!kind.IsSold() || kind.Bought() > kind.Allowance()) return;
  // The VIP offer comes exactly at the allowance. With 3 allowed, 2 bought leads on to the price
  // and 3 to the offer.
  if (kind.Bought() == kind.Allowance()) return OfferHigherVip();
  // The price is fixed when the question is asked, but the diamonds are counted at the answer.
  auto answer = [type = kind.type, price = kind.Price()](bool isYes) {
    if (isYes && !LacksEntryPrice(price)) NET::GAME_REQ::Request_BuyTeamDungeonCnt(type);
  };
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("TeamNormalDungeonBuy"), kind.Price()), "MESSAGE_YES", "MESSAGE_NO", false,
                      "UI_Overstory", Bind(&GameManager::Host(), answer));
}

namespace NET::GAME_RES {

void OnTeamNormalDungeonBuy(const PKS_ZC_BUY_TEAM_DUNGEON_COUNT& m) {
  if (m.result == PKS_ZC_BUY_TEAM_DUNGEON_COUNT::RESULT::SUCCESS) PLAYER::ReflushTeamRest(m.dungeonType);
}

}  // namespace NET::GAME_RES

// --- entering

// The answer may come when the screen that has asked is gone.
static void AskOfEntries(std::string_view message, auto answer) {
  UI::MessageBox_YesNo(message, MessageCallback_YesNo(Bind(&GameManager::Host(), answer)));
}

void CheckEnterCount() {
  // Needs myTeam: the callers set or test it first.
  auto dungeon = PLAYER::GetTeamDungeon(TeamManager::myTeam->teamType);
  if (!dungeon) return;
  auto& kind = TeamDungeonKind::Of(dungeon->DungeonType);
  if (kind.EntriesLeft() > 0) return;
  if (kind.type == DEF_DUNGEON::Tower) UI::MessageBox_YesNo("TowerTeamCntIsZero");
  if (TeamManager::helpFlag || !kind.IsSold()) return;
  if (kind.Allowance() < 1) return OfferHigherVip();
  AskOfEntries("TeamCntNotEnough", [&kind](bool isYes) {
    if (isYes) QuoteEntry(kind, kind.NextPurchase());
  });
}

void EnterTeamDungeon(const DungeonInfo& dungeon, EnterFrom from) {
  if (dungeon.DungeonType == DEF_DUNGEON::TeamBoss) {
    // Set for both ways in. Only a row goes on to the boss's own checks; a full team takes the
    // common path below, where this unsold kind enters at once.
    PLAYER::curTBDInfo = TeamBossDungeon::OfDungeon(dungeon.ID);
    if (from == EnterFrom::Row) return PLAYER::EnterTeamBossDungeon(PLAYER::BossChecks::Captain);
  }
  // Holds the id by value, because the dungeon may be gone when a box is answered.
  auto enter = [id = dungeon.ID] {
    NET::GAME_REQ::Request_EnterDungeon(id, PLAYER::current_character_uid,
                                        PKS_CZ_ENTER_DUNGEON::DungeonIdType::Dungeon);
    UI::Wait();
  };
  auto& kind = TeamDungeonKind::Of(dungeon.DungeonType);
  const bool isTower = kind.type == DEF_DUNGEON::Tower;
  // Kinds without a price go in even at 0 entries; the tower asks first.
  if (kind.EntriesLeft() > 0 || (!kind.IsSold() && !isTower)) return enter();
  if (isTower) {
    AskOfEntries("TowerTeamCntIsZero", [enter](bool isYes) {
      if (isYes) enter();
    });
  } else if (from == EnterFrom::Row && Actor_Info::VIPData().GetInt(kind.entriesColumn) < 1) {
    // A VIP level that grants no entries of this kind gets the offer instead of the question; a
    // full team isn't tested for it.
    OfferHigherVip();
  } else {
    auto answer = [&kind, enter](bool buys) {
      if (buys) QuoteEntry(kind, kind.NextPurchase() - 1);
      else enter();
    };
    const auto box =
        UI::MessageBox_YesNo("TeamCntNotEnough", "BUY_ENTRY", "JUST_HELP", Bind(&GameManager::Host(), answer));
    if (box) box->object->Find("Button_No")->Add<engine::Costly>();  // both answers lead on
  }
}
