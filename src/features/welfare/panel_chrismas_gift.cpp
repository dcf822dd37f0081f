/*
 * Lists what a gift box contains, with its name and text. Init draws everything from the gift and
 * keeps no reference to it, so reopening without Init shows the previous box again.
 */
#include "features/welfare/panel_chrismas_gift.h"

#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/welfare/welfare.h"
#include "player/card_info.h"
#include "scene/sound.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_ChrismasGift)

void Panel_ChrismasGift::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  Clicks({{"Close", &Panel_ChrismasGift::OnButtonClose}, {"Mask", &Panel_ChrismasGift::OnButtonClose}});
}

void Panel_ChrismasGift::Init(Shared<Share::CardInfo> gift) {
  object->FindDeep("Label_Title")->Get<Label>()->SetText(gift->CNName());
  Child<Label>("Label_Content")->SetText(gift->SpecDescribe());
  // The contents come from the "ItemUse" row with the gift's own ID, not from the gift object.
  const auto contents = PLAYER::ParseGiftRewards(DataListManager::inst.GetData("ItemUse", gift->ID()).Get("Reward"));
  FillRewards(Child("ScrollView"), UI::RewardsOf(contents), {.centred = true, .shimmer = true});
}

void Panel_ChrismasGift::OnOpen() { SOUND::PlaySound(SOUND_PATH::BtnClick6); }
