/*
 * Shows a camp's leader as a preview figure and offers worship for gold or diamonds, or to the
 * leader itself a reward of its own. Init stores the looks and picks the leader's or the members'
 * half of the screen; opening the panel builds the figure from those looks, so Init has to run
 * first. Prices, rewards and what is still open are filled in by OnInvalidate. A click sends a
 * request, and its answer ends up in OnWorshipped.
 */
#include "features/camps/panel_worship.h"

#include "app/refresh_timer.h"
#include "base/number.h"
#include "base/text.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/world/animator.h"
#include "engine/world/collider.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_rewards.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/preview_model.h"
#include "ui/purchase.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/ui.h"

COMPONENT(Panel_Worship)

// The three kinds of worship, by their places on the screen.
static constexpr std::string_view kByLeader = "Leader", kForGold = "Member/Gold", kForDiamonds = "Member/Diamond";

// The column holds rewards separated by "|". Empty parts are dropped, so a blank cell gives an
// empty list and a trailing separator adds nothing.
std::vector<UI::Reward> CampRewards(std::string_view column) {
  List<Shared<PLAYER::RewardInfo>> rewards;
  for (auto& entry : Split(CampManager::Config().Get(column), "|", EmptyParts::Drop))
    rewards.push_back(PLAYER::ParseReward(entry));
  return UI::RewardsOf(rewards);
}

void Panel_Worship::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_Worship::OnButtonClose},
          {"Close", &Panel_Worship::OnButtonClose},
          {"LeaderGold", &Panel_Worship::OnLeaderGoldClick},
          {"LeaderDiamond", &Panel_Worship::OnLeaderDiamondClick},
          {"MemberGold", &Panel_Worship::OnMemberGoldClick},
          {"MemberDiamond", &Panel_Worship::OnMemberDiamondClick}});
  Follow(RefreshTimer::Resets);
}

void Panel_Worship::Init(const PKS_ZC_OPEN_CAMP_WORSHIP& m) {
  const PKS_ZC_CAMP_CANDIDATES& info = *m.Info;
  Child<Label>("Label_Name")->SetText(info.name);
  Child<Label>("Label_Level")->SetText("Lv" + ToText(info.level));
  Child<Label>("Label_Peerage")->SetText(CampManager::GetPeerage(info.prestige));
  jobId = info.jobId;
  // Positions matter here: the four values land in places 3, 5, 6 and 9 of the look ids, counted
  // from 0, and the other places are 0.
  actorInfoAry = {0, 0, 0, info.dummyBLWeapon, 0, info.dummyHeadTop, info.dummyHeadMiddle, 0, 0, info.dummyRoot};

  // Exactly one half is shown, depending on whether the message describes the player's own
  // character.
  const bool leads = info.uid == PLAYER::current_character_uid;
  Child("Leader")->SetActive(leads);
  Child("Member")->SetActive(!leads);
  Invalidate();
}

void Panel_Worship::OnInvalidate() {
  // Gold and diamonds have separate daily counts and limits, so a member who has used up one can
  // still use the other.
  const bool goldLeft = CampManager::DoneToday(CurrenciesType::CampWorship) < CampManager::CampWorshipCount();
  const bool diamondsLeft =
      CampManager::DoneToday(CurrenciesType::CampDiamondWorship) < CampManager::CampDiamondWorshipCount();
  // Fills one group with its rewards, its price and its state; group is the path of the widget,
  // the other names are columns of the camp's config.
  auto fill = [&](std::string_view group, const char* rewards, CurrenciesType coin, const char* cost, bool open) {
    FillRewards(Child(group)->Find("Rewards"), CampRewards(rewards));
    Child(group)->Find("Price")->Get<PriceTag>()->Show(coin, CampManager::Config().GetInt(cost));
    Offer(group, open);
  };
  // The leader's two buttons are two ways to pay for the same reward, so both counts must be below
  // their limits. With a gold limit of 1, one gold worship closes the diamond button too.
  fill(kByLeader, "LeaderReward", CurrenciesType::GOLD, "LeaderCost", goldLeft && diamondsLeft);
  // A group gets a single price from fill, so the leader's second button is priced here, from the
  // same column as the members' diamonds.
  Child<PriceTag>("Leader/Btns/Sprite_LeaderDiamond/Price")
      ->Show(CurrenciesType::Diamond, CampManager::Config().GetInt("DiamondCost"));
  fill(kForGold, "MemberGoldReward", CurrenciesType::GOLD, "GoldCost", goldLeft);
  fill(kForDiamonds, "MemberDiamondReward", CurrenciesType::Diamond, "DiamondCost", diamondsLeft);
}

// Buttons and tip take each other's place, so one of the two is active at a time.
void Panel_Worship::Offer(std::string_view group, bool open) {
  Child(group)->Find("Btns")->SetActive(open);
  Child(group)->Find("Label_Tip")->SetActive(!open);
}

void Panel_Worship::CreateCharacter() {
  characterObj = VekUtil::MakePreviewCharacter(jobId, actorInfoAry, Child("MainModel"), true, true);
  // Without a figure there is nothing to place or animate, and OnClose has nothing to destroy.
  if (!characterObj) return;
  constexpr Vector3 localPos{0, -113, 0};
  constexpr float scaleFactor = 280;
  characterObj->SetLocalPosition(localPos);
  characterObj->SetLocalScale(scaleFactor);
  if (auto collider = characterObj->Get<Collider>()) engine::Destroy(collider);
  Start(playAnim(0.2f));
}

// The clip is chosen by the sex that belongs to the job, and blended in over 0.03 seconds once the
// delay has passed.
Routine Panel_Worship::playAnim(float delay) {
  co_await Seconds(delay);
  if (auto animator = characterObj->GetBelow<Animator>())
    animator->CrossFade("First_" + Actor_Info::GetSex(jobId), 0.03f);
}

void Panel_Worship::OnClose() {
  if (characterObj) engine::Destroy(characterObj);
}

void Panel_Worship::OnLeaderGoldClick() { CampManager::Worship(false, Bind(this, &Panel_Worship::OnWorshipSelf)); }
void Panel_Worship::OnLeaderDiamondClick() { CampManager::Worship(true, Bind(this, &Panel_Worship::OnWorshipSelf)); }
void Panel_Worship::OnMemberDiamondClick() { CampManager::Worship(true, Bind(this, &Panel_Worship::OnDiamondWorship)); }
// Gold is compared with the price before anything is sent, and a shortage leads to a question
// instead of a request. A shortage of diamonds is learned only from the answer.
void Panel_Worship::OnMemberGoldClick() {
  if (PLAYER::HeldCoin(CurrenciesType::GOLD) >= CampManager::Config().GetInt("GoldCost"))
    return CampManager::Worship(false, Bind(this, &Panel_Worship::OnGoldWorship));
  UI::MessageBox_YesNo(TEXT::LABEL("NOT_ENOUGH_GOLD"), "MESSAGE_YES", "MESSAGE_NO", UI::MsgBoxCallback);
}

// OnWorshipped has to be told which group to close, so each kind of click binds a handler that
// supplies its own.
void Panel_Worship::OnWorshipSelf(const PKS_ZC_CAMP_WORSHIP& m) { OnWorshipped(kByLeader, m); }
void Panel_Worship::OnGoldWorship(const PKS_ZC_CAMP_WORSHIP& m) { OnWorshipped(kForGold, m); }
void Panel_Worship::OnDiamondWorship(const PKS_ZC_CAMP_WORSHIP& m) { OnWorshipped(kForDiamonds, m); }

void Panel_Worship::OnWorshipped(std::string_view group, const PKS_ZC_CAMP_WORSHIP& m) {
  using Result = PKS_ZC_CAMP_WORSHIP::RESULT;
  if (m.Result == Result::NO_TIMES) UI::FloatingMessage("DUNGEONFAILED_RESTTIME");
  // Worship for gold doesn't lead to the offer to buy diamonds.
  if (m.Result == Result::NO_DIAMOND && group != kForGold)
    UI::MessageBox_YesNo("NOTENOUGH_DIAMOND", "MESSAGE_YES", "MESSAGE_NO", UI::PayBoxCallBack, SOUND_PATH::BuyFaild);
  if (m.Result != Result::SUCCESS) return;
  // Closes the group at once; the next OnInvalidate decides it afresh from the day's counts.
  Offer(group, false);
  UI::TradeSucceeded(group == kByLeader ? TRADE_TYPE::BoxGetSuccess() : TRADE_TYPE::WorshipSuccess(),
                     SOUND_PATH::GetReward);
}
