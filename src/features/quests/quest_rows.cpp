/*
 * Fills the rows of two quest lists and passes their taps on. A journal row hands a tap to the
 * callback it was given. A camp row finds its labels and sprites by name when created, then OnInit
 * writes texts, stars, price and rewards from the shared quest. The held count of free draws
 * decides both the price shown and whether a tap on refresh asks for diamonds.
 */
#include "features/quests/quest_rows.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/panel_enter_world_map.h"
#include "features/quests/quest_manager.h"
#include "net/requests/quests.h"
#include "notify/red_event_manager.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/verification.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(ListItem_QuestNew)
COMPONENT(ListItem_Quest2)

// --- the journal

void ListItem_QuestNew::Created() { Clicks({{"Sprite_Bg", &ListItem_QuestNew::Choose}}); }
// Whatever isn't a main quest gets the label and colour of a branch. The row ends up unmarked, so
// Select(true) has to come after this call, not before.
void ListItem_QuestNew::OnInit(Shared<Quest> info, Callback<void()> chosen) {
  quest = info;
  m_chosen = std::move(chosen);
  const bool main = quest->Type() == QuestTag::Main;
  Child<Label>("Label_Type")->SetText(main ? "主线" : "支线");
  Child<Sprite>("Sprite_Type")->SetSpriteName(main ? "SPyellow" : "SPgreen");
  Child<Label>("Label_Name")->SetText(quest->Name());
  Child("done")->SetActive(quest->IsComplete);
  Select(false);
}
void ListItem_QuestNew::Select(bool chosen) { Child("chosen")->SetActive(chosen); }

// --- the camp's daily ones

static constexpr int MostStars = 5;
static int FreeRefreshes() { return PLAYER::HeldCoin(CurrenciesType::CampDailyQuestRefreshFreq); }

void ListItem_Quest2::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Refresh", &ListItem_Quest2::OnRefreshClick},
          {"StarDiamond", &ListItem_Quest2::OnCostStarClick},
          {"Func", &ListItem_Quest2::OnGoClick},
          {"Finish", &ListItem_Quest2::OnFinishClick}});
}

void ListItem_Quest2::OnInit(Shared<Quest> info) {
  quest = info;
  mLabels["Name"]->SetText(quest->Name());
  mLabels["Content"]->SetText((quest->IsComplete ? quest->Complete() : quest->Objective()) + " [5CB85C](" +
                              ToText(quest->CurCount) + "/" + ToText(quest->TotalCnt()) + ")[-]");
  mSprites["Func"]->object->SetActive(!quest->IsComplete);
  mSprites["Finish"]->object->SetActive(quest->IsComplete);
  if (Row wanted = DataListManager::inst.GetData("Monster", quest->TargetID()))
    UI::UpdateItemIconSprite(mSprites["Wanted"], wanted.Get("AtlasDungeon"), wanted.Get("HudIconName"));
  else UI::UpdateItemIconSprite(mSprites["Wanted"], "Common", "flag_star");  // for flags, which no monster carries
  UpdateStars();
  UpdateReward();
}

// Three states: full at five stars, paid when no free draw is held, else free. With 3 stars and 2
// free draws the button stays, the price label tells of the 2 and "Diamond" is hidden; at 5 stars
// the button and both diamond signs go.
void ListItem_Quest2::UpdateStars() {
  const int free = FreeRefreshes();
  const bool full = quest->StarCount >= MostStars;
  for (int i = 0; i < MostStars; ++i)
    mSprites["Star" + ToText(i)]->SetSpriteName(i < quest->StarCount ? "star_full" : "star_empty");
  const auto refresh = mSprites["Refresh"]->object;
  refresh->SetActive(!full);
  auto& takes = refresh->Get<engine::Costly>()->takes;
  // The exchange writes the new mark and hands back the old one, so the rest begins when the row
  // turns from free to paid: held 1 to 0 starts it, a refill of a row already paid does not.
  const bool wasFree = std::exchange(takes, free < 1 ? "diamonds" : "").empty();
  if (free < 1 && wasFree) refresh->GetOrAdd<engine::TapRest>()->Begin(1.5f);  // all bounties share the free draws
  mSprites["Diamond"]->object->SetActive(!full && free < 1);
  mLabels["Price"]->SetText(full       ? TEXT::LABEL("QuestCondiPass")
                            : free < 1 ? ToText(Quest::CampRefreshCost())
                                       : Format(TEXT::LABEL("QuestFree"), free));
  auto price = mLabels["Price"]->object;
  // Without the button the text moves to x 0; otherwise it goes back to the button's x, since a
  // row can be filled again.
  price->SetLocalPosition({full ? 0 : mSprites["Refresh"]->object->LocalPosition().x, price->LocalPosition().y, 0});
  mSprites["StarDiamond"]->object->SetActive(!full && Verification::Verify(LIMIT::CampDailies));
  mLabels["CostDiamondValue"]->SetText(ToText(ConstConfig().GetInt("QuickDailyQuestRefreshCost")));
}

// Experience, gold, and coins of the camp or an item.
void ListItem_Quest2::UpdateReward() {
  // Rewards are read by place. A missing or null entry shows "0" for the first two and leaves the
  // third blank.
  auto& rewards = quest->RewardList;
  auto count = [&](int i) { return i < rewards.Count() && rewards[i] ? rewards[i]->Num : "0"; };
  mLabels["EXP"]->SetText(count(0));
  mLabels["Gold"]->SetText(count(1));
  auto third = rewards.Count() > 2 ? rewards[2] : nullptr;
  const bool coins = third && third->Type == PLAYER::RewardInfo::RewardType::CAMP_COIN;
  mSprites["CampCoin"]->object->SetActive(coins);
  mLabels["CampCoin"]->SetText(coins ? third->Num : "");
  mLabels["Material"]->SetText(third && !coins ? "【" + third->DataInfo.GetString("ItemName") + "】x" + third->Num
                                               : "");
}

void ListItem_Quest2::OnRefreshClick() {
  // With a free draw left the diamond check is skipped by short circuit. Without one, a true
  // answer from CheckDiamondEnough ends the tap before Refresh.
  if (FreeRefreshes() <= 0 && UI::CheckDiamondEnough(Quest::CampRefreshCost())) return;
  quest->Refresh();
}
void ListItem_Quest2::OnCostStarClick() {
  const int cost = ConstConfig().GetInt("QuickDailyQuestRefreshCost");
  // The id and the cost are copied now, so a yes counts for the quest and price that were asked
  // about, even if the row holds another quest by then.
  UI::MessageBoxInfo1(Format(TEXT::MESSAGE("BountyRefreshStarCost"), cost), "MESSAGE_YES", "MESSAGE_NO", false,
                      "UI_Overstory", Bind(this, [id = quest->ID, cost](bool isYes) {
                        if (!isYes) return;
                        NET::GAME_REQ::Request_RefreshDailyQuestStars(id);
                        UI::CheckDiamondEnough(cost);  // a refusal isn't shown otherwise
                      }));
}

void ListItem_Quest2::OnFinishClick() {
  quest->Commit();
  RedEventManager::Raise(RedEvent::CampDaily);
}
void ListItem_Quest2::OnGoClick() {
  // The flag sits on the shared quest and is set before FollowQuest gets it. CloseAll has to stay
  // last, as no member may be used after it.
  quest->isCampQuest = true;
  PLAYER::FollowQuest(quest);
  UI::HidePanel<Panel_EnterWorldMap>();    // which may have led here, and would hide the way
  object->GetAbove<IPanel>()->CloseAll();  // removes this row
}
