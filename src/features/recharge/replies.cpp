// The server's messages about recharging, VIP gifts and packs.
#include "app/popups.h"
#include "app/sdk_util.h"
#include "base/format.h"
#include "base/log.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/vip_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/recharge.h"
#include "player/coin.h"
#include "ui/ui.h"

namespace {

// Does nothing while the HUD is absent or hidden.
void CheckDiscountEntry() {
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->function->CheckDiscount();
}

// The common end of a claim: the pack of this kind hears whether it succeeded, and the discount
// entry is looked at in either case. A template is needed because each message brings its own
// RESULT type. If there is no such pack, that step is passed over.
template <class Reply>
void AnswerClaim(PackKind kind, const Reply& m) {
  if (auto pack = GiftPacks::Get(kind)) pack->OnGetReward(m.Result == Reply::RESULT::SUCCESS);
  CheckDiscountEntry();
}

// The same as AnswerClaim with a log line before it; the message's name is handed in as text for
// that line.
template <class Reply>
void AnswerTarget(PackKind kind, const Reply& m, std::string_view name) {
  LogInfo(Format("~~rec {0} ", name));
  AnswerClaim(kind, m);
}

std::string NameOfGain(int id) {
  // The range of the id chooses the table: below 1000 is a coin, between 40000000 and 50000000 a
  // pet, and the rest a card. 40032105 is looked up as a pet, but 40000000 itself as a card, since
  // both bounds are outside.
  if (id < 1000) return Coin::QueryCoinNameCN(id);
  const bool isPet = id > 40000000 && id < 50000000;
  return DataListManager::inst.GetData(isPet ? "Pet" : "Card", id).GetString(isPet ? "PetName" : "ItemName");
}

// A milestone is reported when the total crosses it. Going from 400 to 1200 sends 500 and 1000;
// the next recharge starts at 1200 and sends neither again. This needs the total from before the
// message.
void ThankForRecharge(const PKS_ZC_VIP_RECHARGE& m, int totalBefore) {
  for (int milestone : {500, 1000, 2000, 5000})
    if (totalBefore < milestone && m.accumulate_total >= milestone)
      SDKUtil::SendCustomEvent(Format("af_purchase_{0}", milestone));
  std::string text = Format(TEXT::LABEL("GetDiamondCoin"), m.AddDiamond);
  if (m.RechargeType == MemberCard::Month) text += "," + TEXT::MESSAGE("MonthCardTip");
  GameManager::DoMsgDiamond(text, 1);
}

}  // namespace

namespace NET::GAME_RES {

void OnVIPRecharge(const PKS_ZC_VIP_RECHARGE& m) {
  // Read before VIPManager::Update overwrites it with the new total. Afterwards both totals would
  // be equal and no milestone would count as crossed.
  const int totalBefore = VIPManager::VIPExp;
  VIPManager::Update(m);  // first: the HUD's entries after the packs' update depend on the level
  GiftPacks::CatchUp();
  GiftPacks::Manager().Update(m);
  // A message that adds no diamonds still updates the state, but it brings no thanks and reports
  // no milestone.
  if (m.AddDiamond >= 1) ThankForRecharge(m, totalBefore);
  CheckDiscountEntry();
  BonusTreasure::Update(m.current_treasure, m.current_treasure_receive);
}

void OnGetVIPReward(const PKS_ZC_GET_VIP_REWARD& m) { VIPManager::OnGetVIPReward(m); }

void OnRechargeHistory(const PKS_ZC_RECHARGE_HISTORY& m) { VIPManager::OnNextPage(m); }

void OnGetBonusTreasure(const PKS_ZC_GET_BONUS_TREASURE& m) { BonusTreasure::OnGet(m); }

void OnGrowthFund(const PKS_ZC_GET_GROWTH_FUND& m) {
  if (m.Result == PKS_ZC_GET_GROWTH_FUND::RESULT::SUCCESS) {
    std::vector<GameManager::Gain> gains;
    // Ids and Nums belong together by position. The shorter one ends the loop, so an entry without
    // its partner is dropped.
    for (std::size_t i = 0; i < std::min(m.Ids.size(), m.Nums.size()); ++i)
      gains.push_back({NameOfGain(m.Ids[i]), ToText(m.Nums[i])});
    GameManager::DoMsg(std::move(gains));
  }
  // The gains are shown after a success alone, while the pack hears of a failure as well.
  AnswerClaim(PackKind::GrowthFund, m);
}

void OnAccumulateDiamondReward(const PKS_ZC_ACCUMULATE_DIAMOND_REWARD& m) {
  // The offer whose purchase reached this slot stayed open for the claim.
  if (m.Result == PKS_ZC_ACCUMULATE_DIAMOND_REWARD::RESULT::SUCCESS)
    if (auto offer = UI::FindPanel("Panel_GiftPack")) offer->SetVisible(false);
  // A failed claim leaves the offer on the screen, and the pack is told of it too.
  AnswerClaim(PackKind::AccumulateDiamond, m);
}

// These replies differ in nothing but their type and the pack that they belong to.
void OnFirstReward(const PKS_ZC_GET_FIRST_REWARD& m) { AnswerClaim(PackKind::FirstRecharge, m); }
void OnSantoFund(const PKS_ZC_GET_SANTO_FUND& m) { AnswerClaim(PackKind::SantoFund, m); }
void OnAccumulateReward(const PKS_ZC_ACCUMULATE_REWARD& m) { AnswerClaim(PackKind::AccumulateRecharge, m); }
void OnDailyReward(const PKS_ZC_DAILY_REWARD& m) { AnswerClaim(PackKind::DailyRecharge, m); }
void OnDailyCostReward(const PKS_ZC_DAILY_COST& m) { AnswerClaim(PackKind::DailyCost, m); }
void OnDailyCostDiamondReward(const PKS_ZC_DAILY_COST_DIAMOND& m) { AnswerClaim(PackKind::DailyCostDiamond, m); }
void OnPrivilegeReward(const PKS_ZC_GET_PRIVILEGE_GIFT_REWARD& m) { AnswerClaim(PackKind::Privilege, m); }
void OnPowerUpReward(const PKS_ZC_GET_POWER_UP_REWARD& m) {
  AnswerTarget(PackKind::PowerUp, m, "PKS_ZC_GET_POWER_UP_REWARD");
}
void OnEquipStarUpReward(const PKS_ZC_GET_EQUIP_STAR_REWARD& m) {
  AnswerTarget(PackKind::EquipStarUp, m, "PKS_ZC_GET_EQUIP_STAR_REWARD");
}
void OnGetMountsReward(const PKS_ZC_GET_PET_MOUNTS_REWARD& m) {
  AnswerTarget(PackKind::GetMounts, m, "PKS_ZC_GET_PET_MOUNTS_REWARD");
}
void OnPetUpReward(const PKS_ZC_GET_PET_UP_REWARD& m) { AnswerTarget(PackKind::PetUp, m, "PKS_ZC_GET_PET_UP_REWARD"); }
void OnGemUpReward(const PKS_ZC_GET_GEM_UP_REWARD& m) { AnswerTarget(PackKind::GemUp, m, "PKS_ZC_GET_GEM_UP_REWARD"); }

// Hands each list of counts to the pack that it belongs to. They are the same five kinds whose
// claims are answered through AnswerTarget.
void OnActivityRewardCount(const MSG_ZC_ACTIVITY_COUNTER& m) {
  LogInfo(Format("~~rec MSG_ZC_ACTIVITY_COUNTER {0}", m.PowerUpList.size()));
  // Takes the list as auto, so it doesn't depend on the type of any one of them, and skips a kind
  // that has no pack.
  auto tell = [](PackKind kind, auto& counts) {
    if (auto pack = GiftPacks::Get(kind)) pack->SetRestRewardDic(counts);
  };
  tell(PackKind::PowerUp, m.PowerUpList);
  tell(PackKind::EquipStarUp, m.EquipStarList);
  tell(PackKind::GetMounts, m.PetMountsList);
  tell(PackKind::PetUp, m.PetUpList);
  tell(PackKind::GemUp, m.GemUpList);
}

}  // namespace NET::GAME_RES
