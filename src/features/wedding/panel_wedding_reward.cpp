#include "features/wedding/panel_wedding_reward.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "features/wedding/wedding_manager.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_WeddingReward)

static constexpr struct WeddingPrize {
  const char *card, *title, *rule, *count;
  float delay;
} kWeddingPrizes[] = {{"Card2", "RewardFirst", "WeddingAllNum", "RewardFirstCnt", 2},
                      {"Card1", "RewardSecond", "WeddingTwoNum", "RewardSecondCnt", 1},
                      {"Card3", "RewardThird", "WeddingEndNum", "RewardThirdCnt", 0}};

void Panel_WeddingReward::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_WeddingReward::OnCloseClick}});
}

void Panel_WeddingReward::OnOpen() {
  canClose = false;
  for (auto& prize : kWeddingPrizes) {
    const auto card = Child(prize.card);
    card->Find("Label_Prize")->Get<Label>()->SetText(TEXT::LABEL(prize.title));
    card->Find("Label_Rule")->Get<Label>()->SetText(TEXT::LABEL(prize.rule));
    card->Find("Back")->SetActive(true);
    for (auto part : {"Face", "Sprite_Count", "Turning"}) card->Find(part)->SetActive(false);
  }
  Child<Label>("Label_Text")->SetText(TEXT::LABEL("WeddingPrompt"));
  UpdateMyNums();
}

void Panel_WeddingReward::UpdateMyNums() {
  std::vector<std::string> numbers;
  for (const int number : WeddingManager::myNums) numbers.push_back(ToText(number));
  Child<Label>("Label_Title")->SetText(Format(TEXT::LABEL("WeddingRewardTitle"), Join(numbers, "、")));
}

void Panel_WeddingReward::ShowCard(int prize, const std::string& number, int count) {
  Child<Label>("Label_Text")->SetText("");
  Start(Reveal(prize, number, count));  // which ends when the screen is hidden
}

Routine Panel_WeddingReward::Reveal(int index, std::string number, int count) {
  constexpr int Second = 1;
  const WeddingPrize& prize = kWeddingPrizes[index];
  if (prize.delay > 0) co_await Seconds(prize.delay);
  const auto card = Child(prize.card);
  card->Find("Back")->SetActive(false);
  card->Find("Turning")->SetActive(true);
  card->Find("Face")->SetActive(true);
  card->Find("Face/Sprite_Highlight")->SetActive(count > 0);
  card->Find("Face/Label_Num")->Get<Label>()->SetText(number);
  co_await Seconds(0.1);
  card->Find("Sprite_Count")->SetActive(true);
  card->Find("Sprite_Count/Label_Count")->Get<Label>()->SetText(Format(TEXT::LABEL(prize.count), count));
  card->Find("Sprite_Count/Eff_ui_saoguang")->SetActive(count > 0);
  if (index == Second) canClose = true;
}

void Panel_WeddingReward::OnCloseClick() {
  if (canClose) SetVisible(false);
  else UI::FloatingMessage("WeddingRewardClose");
}
