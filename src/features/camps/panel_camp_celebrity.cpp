/*
 * Shows the player's place among the camp's celebrities and hands out their daily reward. Init
 * draws everything from CampManager and runs again when RefreshTimer resets. A click on the button
 * sends the request, and OnGet then changes just the button.
 */
#include "features/camps/panel_camp_celebrity.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_rank_list.h"
#include "features/camps/panel_worship.h"
#include "net/messages/camps.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_CampCelebrity)

void Panel_CampCelebrity::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Mask", &Panel_CampCelebrity::OnButtonClose},
          {"Close", &Panel_CampCelebrity::OnButtonClose},
          {"Sprite_Get", &Panel_CampCelebrity::OnGetClick},
          {"Rank", &Panel_CampCelebrity::OnRankClick}});
  Follow(RefreshTimer::Resets, Bind(this, &Panel_CampCelebrity::Init));
}

void Panel_CampCelebrity::Init() {
  const auto me = PLAYER::CurrentActorInfo();
  const int rank = CampManager::celebrityRank;
  // The celebrity flag goes before the rank. Without it, a rank below 1 means not on the list:
  // rank 0 takes "CampFamousF1", rank 12 "CampFamousF".
  const char* standing = CampManager::isCelebrity ? "CampFamousT" : rank < 1 ? "CampFamousF1" : "CampFamousF";
  Child<Label>("Label_Name")->SetText(me->name);
  Child<Label>("Label_Peerage")->SetText(CampManager::CampLvName());
  Child<Label>("Label_Desc")->SetText(Format(TEXT::MESSAGE(standing), CampManager::celebrityOffset));
  Child<Label>("Label_RankLevel")->SetText(rank < 1 ? TEXT::LABEL("WeiShangBang") : "NO." + ToText(rank));
  Child<FaceIcon>("Face")->Show(me->faceUrl, me->hudIcon);
  FillRewards(Child("Rewards"), CampRewards("FamousReward"));
  ShowGetButton(CampManager::DoneToday(CurrenciesType::CampCelebrity) < CampManager::CampCelebrityCount());
}

void Panel_CampCelebrity::ShowGetButton(bool waiting) {
  // The button needs both an uncollected reward and a celebrity, while its caption follows the
  // reward alone. Someone who is no celebrity therefore sees the usual caption on an unusable
  // button.
  UI::SetUsable(Child("Sprite_Get"), waiting && CampManager::isCelebrity);
  Child<Label>("Sprite_Get/Label_Get")->SetText(TEXT::LABEL(waiting ? "PetWay1Go" : "AlreadyGet"));
}

void Panel_CampCelebrity::OnGetClick() { CampManager::Celebrity(Bind(this, &Panel_CampCelebrity::OnGet)); }

void Panel_CampCelebrity::OnGet(const PKS_ZC_CAMP_CELEBRITY& m) {
  using Result = PKS_ZC_CAMP_CELEBRITY::RESULT;
  // Having no times left is the one failure with a message; the others leave the panel as it is.
  if (m.Result == Result::NO_TIMES) UI::FloatingMessage("DUNGEONFAILED_RESTTIME");
  if (m.Result != Result::SUCCESS) return;
  CampManager::isGetCelebrityReward = true;
  UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
  // Passing false directly closes the button without relying on today's count having been updated
  // already.
  ShowGetButton(false);
}

void Panel_CampCelebrity::OnRankClick() { UI::SetVisiblePanel<Panel_RankList>(true); }
