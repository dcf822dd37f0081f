/*
 * Shows what a family party has brought, and leaves the dungeon once it closes. Opening starts two
 * things side by side: a redraw that merges the rewards into cells, and a timed routine that
 * slides the panel in and may close it. Sending the leave from AfterClose gives the confirm button
 * and the timer the same way out.
 */
#include "features/family/panel_family_party_res.h"

#include <algorithm>

#include "app/screens.h"
#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/run_rewards.h"
#include "features/family/family_party_rewards.h"
#include "hud/auto_hunt.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyPartyRes, CloseUI)

void Panel_FamilyPartyRes::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Confirm", &Panel_FamilyPartyRes::OnButtonClose}});
}

void Panel_FamilyPartyRes::OnOpen() {
  PLAYER::StopAutoHunt();
  SOUND::PlaySound("Sound/system/jjc_huanhu");
  Invalidate();
  Start(SlideIn());
}

void Panel_FamilyPartyRes::AfterClose() {
  PLAYER::StopAutoHunt();
  PLAYER::SendDungeonLeave();
}

// The steps wait 0.15, 0.2 and 0.06 seconds, so the slide begins after about 0.41. With CloseUI
// set, the panel closes itself roughly 6.4 seconds after opening.
Routine Panel_FamilyPartyRes::SlideIn() {
  constexpr float Above = 925, SlideSeconds = 0.25f;
  object->SetLocalPosition({0, Above, 0});
  co_await Seconds(0.15f);
  SOUND::PlaySound("Sound/system/dun_complete2");
  co_await Seconds(0.2f);
  for (auto hud : {"Panel_Attack", "Panel_MiniMap", "Panel_PlayerInfoSimple"}) ShowScreen(hud, false);
  co_await Seconds(0.06f);
  SlowMotion::EndAll();
  SOUND::PlaySound("Sound/system/sys_status_wiz_up");
  for (float left = SlideSeconds; left > 0; left -= Time::Frame()) {
    // Height follows the time left: with 0.125 of 0.25 seconds to go it is 462.5, half of Above.
    object->SetLocalPosition({0, Above * left / SlideSeconds, 0});
    co_await NextFrame();
  }
  // The loop ends at or below zero without drawing that last position, so it is set exactly here.
  object->SetLocalPosition({});
  co_await Seconds(1 - SlideSeconds);
  isFinish = true;
  co_await Seconds(5);
  if (CloseUI) SetVisible(false);
}

void Panel_FamilyPartyRes::OnInvalidate() {
  using Type = PLAYER::RewardInfo::RewardType;
  // Holds copies, so adding up below leaves FamilyPartyRewards unchanged and a second redraw does
  // not count anything twice.
  List<PLAYER::RewardInfo> things;
  for (auto& reward : PLAYER::FamilyPartyRewards) {
    if (reward->Type != Type::ITEM && reward->Type != Type::PET) continue;
    const auto same = std::ranges::find(things, reward->DataInfo, &PLAYER::RewardInfo::DataInfo);
    if (same == things.end()) things.push_back(*reward);
    else same->Num = ToText(ToLong(same->Num) + ToLong(reward->Num));
  }
  const auto show = [&](auto& cell, int i) {
    cell.Show(things[i]);
    cell.Start(cell.PlayItemAnimator(0.8f));
  };
  FillList<ListItem_DungeonItem>(Child("Item/ItemRoot/GridRoot"), things.Count(), show,
                                 {.folder = "UI/ListItem/Dungeon/"});
  Child("Item/Label_Nothing")->SetActive(things.empty());
  Child<Label>("Label_EXP")->SetText(Format(TEXT::LABEL("ReceiveEXP"), PLAYER::FamilyPartyExp));
}
