/*
 * Runs the family tab, which switches between two child panels: the list of families to join and
 * the details of the player's own. AskForPage only sends the request and resets the panels, while
 * Init fills one of them from what FamilyManager holds once the reply is in. The buttons for
 * ranks, party and shop check their conditions before they leave the page.
 */
#include "features/family/family_parent.h"

#include "base/format.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp.h"
#include "features/family/family_manager.h"
#include "features/family/family_party.h"
#include "features/family/panel_family_apply.h"
#include "features/family/panel_family_detail.h"
#include "features/ranks/panel_ranks.h"
#include "net/requests/family.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(FamilyParent)

void FamilyParent::Created() {
  mApplyPanel = Child<Panel_FamilyApply>("Apply/Panel_FamilyApply");
  mDetailPanel = Child<Panel_FamilyDetail>("Detail/Panel_FamilyDetail");
  Clicks({{"Detail/Sprite_Rank", &FamilyParent::OnRankClick},
          {"Detail/Sprite_Party", &FamilyParent::OnPartyClick},
          {"Detail/Texture_FamilyShop", &FamilyParent::OnStoreClick}});
}

void FamilyParent::AskForPage() {
  // Emptied first, because the number of families held decides which page is asked for next, and
  // the list starts again from page 0.
  FamilyManager::FamilyList.Clear();
  FamilyManager::RequestFamliyPage();
  FamilyManager::InitPractice();
  mDetailPanel->ResetScrollPos();
  mApplyPanel->ResetScrollPos();
}

void FamilyParent::Init(bool alreadyJoin) {
  // Exactly one of the two is active, and only that one is filled.
  Child("Apply")->SetActive(!alreadyJoin);
  Child("Detail")->SetActive(alreadyJoin);
  if (alreadyJoin) mDetailPanel->Init(FamilyManager::CurInfo);
  else mApplyPanel->Init(FamilyManager::GetFamilyList());
}

void FamilyParent::UpdateFamilyDungeonRedEvent() { mDetailPanel->UpdateFamilyDungeonRedEvent(); }
void FamilyParent::SetApplyBtnEvent(bool enable) { mDetailPanel->UpdateApplyBtnEvent(enable); }
void FamilyParent::UpdateSearchInfo(const List<Shared<FamilyInfo>>& list, bool isEnermy) {
  // Results of a search for enemies aren't meant for this list and are dropped.
  if (!isEnermy) mApplyPanel->OnSearchResult(list);
}

void FamilyParent::MakeWayFor(IPanel& screen) {
  auto society = UI::GetPanel<Panel_Camp>();
  // The society screen has to be open on the family tab before it can step aside, so that closing
  // the other screen leads back here even if the player came from elsewhere.
  if (!society->IsVisible()) society->Init(Panel_Camp::FamilyTab);
  screen.OnCloseEvent = society->StepAside();
}

void FamilyParent::OnRankClick() {
  auto board = UI::GetPanel<Panel_Ranks>();
  MakeWayFor(*board);
  board->SetMode(Panel_Ranks::Mode::Family);
  board->SetVisible(true);
  // Without a family there is no camp to preselect, and the board keeps its own choice.
  if (PLAYER::IsAlreadyJoin())
    board->SetSelect("Family", PLAYER::campType == Util::CampType::Freedom ? "Freedom" : "Royal", "Family");
}

// Whether the player doesn't meet that row of "Limit" yet; a message then says so.
static bool IsTooYoungFor(int limit) {
  if (Verification::Verify(limit)) return false;
  UI::FloatingBox(Format(TEXT::MESSAGE("MonsterCardSlotLevelLimit"), Verification::GetLimitLevel(limit)));
  return true;
}

void FamilyParent::OnPartyClick() {
  // The level is checked before the time, so a player below the limit learns of the level and not
  // of the next party.
  if (IsTooYoungFor(LIMIT::FamilyParty)) return;
  if (GameManager::CanJoinFamilyParty()) NET::GAME_REQ::Request_EnterFamilyBar();
  else UI::FloatingBox(GameManager::GetFamilyPartyStartTime());
}

void FamilyParent::OnStoreClick() {
  constexpr int FamilyShop = 13;
  // GetOpenID turns the shop's number into the row of "Limit" that unlocks it. Returning here
  // keeps the page in place, as nothing has been opened yet.
  if (IsTooYoungFor(PLAYER::GetOpenID(FamilyShop))) return;
  MakeWayFor(*PLAYER::OpenScreen("Panel_ShopSystem", FamilyShop));
}
