#include "features/wedding/wedding_page.h"

#include "config/cfg.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/sprite.h"
#include "features/camps/panel_camp.h"
#include "features/mounts/mount_activation.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/wedding/panel_lover_shop.h"
#include "features/wedding/wedding_manager.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(WeddingPage)

void WeddingPage::Created() {
  const std::pair<const char*, void (*)()> plain[] = {{"WeddingApply", WeddingManager::ShowWeddingRegistryPanel},
                                                      {"LoversGift", WeddingManager::ShowMarriageCertificate},
                                                      {"JoinWedding", WeddingManager::AskToJoinCeremony},
                                                      {"WeddingInvitation", WeddingManager::ShowWeddingInvitationPanel},
                                                      {"WeddingTrumpet", WeddingManager::ShowWeddingTrumpetPanel},
                                                      {"HappyRank", WeddingManager::Request_GetLoverRanking},
                                                      {"LoversRoom", [] { UI::FloatingMessage("LoverRoomNotOpen"); }}};
  const auto sprites = UI::GetUIElement<Sprite>(object);
  for (const auto& [button, action] : plain) Listen(sprites[button]).click = Bind(this, [act = action] { act(); });
  Clicks({{"LoveI", &WeddingPage::OnWeddingRuleClick},
          {"LoversShop", &WeddingPage::OnLoversShopClick},
          {"LoversMount", &WeddingPage::OnLoversMountClick}});
}

void WeddingPage::Refresh() {
  constexpr int MountLimit = 156;
  WeddingManager::GetWeddingInfo();
  const auto sprites = UI::GetUIElement<Sprite>(object);
  for (auto button : {"WeddingInvitation", "LoversRoom", "HappyRank"})
    sprites[button]->object->SetActive(CFG::isWeddingFunctionOpen());
  sprites["LoversMount"]->object->SetActive(Verification::Verify(MountLimit));
  Child<Grid>("More")->Reposition();
}

void WeddingPage::OnWeddingRuleClick() {
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(TEXT::LABEL("WeddingRuleTitle"), TEXT::LABEL("WeddingRuleDetail"));
}

void WeddingPage::OnLoversShopClick() {
  auto society = UI::SetVisiblePanel<Panel_Camp>(false);
  UI::SetVisiblePanel<Panel_LoverShop>(true)->mPreviousPanel = society;
}

void WeddingPage::OnLoversMountClick() {
  int mount = 0;
  for (auto& [id, one] : PetTree::Pets)
    if (!mount && MountActivation(*one).kind == MountActivation::LoversItem) mount = id;
  UI::SetVisiblePanel<Panel_Camp>(false);
  auto screen = UI::GetPanel<Panel_MountNew>();
  screen->SetCurMount(mount);
  screen->Invalidate();
  screen->SetVisible(true);
}
