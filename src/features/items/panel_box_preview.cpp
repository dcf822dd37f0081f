/*
 * Shows the rewards of the chest in myInfo in up to three slots, and opens the details of a reward
 * on a tap. The slots are tied to the list by the digit at the end of their names, which OnOpen
 * writes and ShowRewardDetail reads back.
 */
#include "features/items/panel_box_preview.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/welfare/activity_box.h"
#include "features/welfare/panel_activity_reward_info.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_BoxPreview)

void Panel_BoxPreview::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Mask", &Panel_BoxPreview::OnCloseClick}});
}

void Panel_BoxPreview::OnOpen() {
  mLabels["Title"]->SetText(TEXT::LABEL("ReceiveReward"));
  // Without a chest only the title is set.
  if (!myInfo) return;
  auto& rewards = myInfo->RewardList;
  constexpr std::size_t places = 3;
  for (std::size_t i = 0; i < places; ++i) {
    std::string number = ToText(static_cast<int>(i));
    auto& slot = mSprites["CurReward" + number];
    slot->object->Parent()->SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    mLabels["Count" + number]->SetText("x" + ToText(rewards[i]->pileNum));
    PLAYER::UpdateItemEdge(mSprites["CurBorder" + number], *rewards[i]);
    UI::UpdateItemIconSprite(slot, rewards[i]->AtlasName(), rewards[i]->IconName());
    Listen(slot).click = Bind(this, &Panel_BoxPreview::ShowRewardDetail);
  }
  // Closes the gaps after unused slots were hidden.
  object->FindDeep("curBox")->Get<Grid>()->Reposition();
}

void Panel_BoxPreview::ShowRewardDetail(Ptr<Object> slot) {
  // "CurReward2" ends in '2', which gives index 2, the third reward. This works only with single
  // digits.
  Panel_ActivityRewardInfo::Show(myInfo->RewardList[static_cast<std::size_t>(slot->name.back() - '0')], slot);
}
