/*
 * Turns the clicks on the wedding page into calls to WeddingManager or into other screens. Created
 * binds the buttons; Refresh asks for the marriage's data and decides which of them show. Entering
 * the ceremony takes the most care: one must be running, a player in a team is asked to leave it
 * first, and without a team the last request must be long enough ago.
 */
#include "features/wedding/wedding_page.h"

#include "app/refresh_timer.h"
#include "config/cfg.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/sprite.h"
#include "features/camps/panel_camp.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/teams/team_manager.h"
#include "features/wedding/panel_lover_shop.h"
#include "features/wedding/wedding_manager.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(WeddingPage)

void WeddingPage::Created() {
  Clicks({{"WeddingApply", &WeddingPage::OnWeddingApply},
          {"LoversGift", &WeddingPage::OnMarriageCertificateClick},
          {"JoinWedding", &WeddingPage::OnGoToWeddingClick},
          {"WeddingInvitation", &WeddingPage::OnWeddingInvitationClick},
          {"WeddingTrumpet", &WeddingPage::OnWeddingTrumpClick},
          {"HappyRank", &WeddingPage::OnLoverRankingClick},
          {"LoversRoom", &WeddingPage::OnLoversRoomClick},
          {"LoveI", &WeddingPage::OnWeddingRuleClick},
          {"LoversShop", &WeddingPage::OnLoversShopClick},
          {"LoversMount", &WeddingPage::OnLoversMountClick}});
}

void WeddingPage::Refresh() {
  WeddingManager::GetWeddingInfo();
  const auto sprites = UI::GetUIElement<Sprite>(object);
  for (auto button : {"WeddingInvitation", "LoversRoom", "HappyRank"})
    sprites[button]->object->SetActive(CFG::isWeddingFunctionOpen());
  sprites["LoversMount"]->object->SetActive(Verification::Verify(LIMIT::CoupleMount));
  // Comes last, so that the grid is laid out for the buttons that are still shown.
  Child<Grid>("More")->Reposition();
}

void WeddingPage::OnWeddingApply() { WeddingManager::ShowWeddingRegistryPanel(); }
void WeddingPage::OnMarriageCertificateClick() { WeddingManager::ShowMarriageCertificate(); }
void WeddingPage::OnWeddingInvitationClick() { WeddingManager::ShowWeddingInvitationPanel(); }
void WeddingPage::OnWeddingTrumpClick() { WeddingManager::ShowWeddingTrumpetPanel(); }
void WeddingPage::OnLoverRankingClick() { WeddingManager::Request_GetLoverRanking(); }
void WeddingPage::OnLoversRoomClick() { UI::FloatingMessage("LoverRoomNotOpen"); }

void WeddingPage::OnGoToWeddingClick() {
  using namespace WeddingManager;
  constexpr int Pause = 10;  // seconds between two requests
  const DateTime now = RefreshTimer::GetSyncTime();
  if (CalcCurWeddingNo(now) == 0) return UI::FloatingMessage("WeddingRoomNotOpen");
  if (TeamManager::InTeam()) {
    UI::MessageBox_YesNo("QuitTeamJoinWedding", "MESSAGE_YES", "MESSAGE_NO", &WeddingPage::JoinWeddingCallback);
    return;
  }
  // abs matters if the clock has been set back: with the last request 20 seconds ahead, -20 would
  // count as less than Pause and block the player, while 20 lets the request through.
  if (std::abs((now - lastReqTimeEnterDungeon).TotalSeconds()) < Pause) return UI::FloatingMessage("WeddingEnterWait");
  // Noted only when a request goes out from here, so the refusals above don't start the pause
  // anew.
  lastReqTimeEnterDungeon = now;
  UI::Wait();
  Request_EnterMarriageDungeon();
}

void WeddingPage::JoinWeddingCallback(bool isYes) {
  // The namespace must be named: without it this method would call itself. A no needs no answer.
  if (isYes) WeddingManager::JoinWeddingCallback(true);
}

void WeddingPage::OnWeddingRuleClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("WeddingRuleTitle"), TEXT::LABEL("WeddingRuleDetail"));
}

void WeddingPage::OnLoversShopClick() {
  // The right side of an assignment is evaluated first, so the camp screen steps aside before the
  // shop opens. What StepAside returns becomes the shop's close event.
  UI::SetVisiblePanel<Panel_LoverShop>(true)->OnCloseEvent = UI::GetPanel<Panel_Camp>()->StepAside();
}

void WeddingPage::OnLoversMountClick() {
  int mount = 0;
  // Takes the first such mount in the order of Pets. 0 means that none is found yet, and is what
  // SetCurMount gets if there is none.
  for (auto& [id, one] : PetTree::Pets)
    if (!mount && MountActivation(*one).kind == MountActivation::LoversItem) mount = id;
  auto screen = UI::GetPanel<Panel_MountNew>();
  screen->OnCloseEvent = UI::GetPanel<Panel_Camp>()->StepAside();
  screen->SetCurMount(mount);
  screen->Invalidate();
  screen->SetVisible(true);
}
