/*
 * Lays out the three cards of the draw face down and turns each when its result comes in. ShowCard
 * stores the result and starts CardEff, which waits for the card's turn and hands over to Reveal;
 * that one reads the stored result and uncovers first the face, then the count. canClose makes
 * both ways of closing answer with a message until it is set, here or by the ceremony's own panel.
 */
#include "features/wedding/panel_wedding_reward.h"

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "features/wedding/wedding_manager.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_WeddingReward)

static constexpr struct WeddingPrize {
  const char *title, *rule, *count;
  // Seconds before the card turns. With all three results given together, card 3 turns at once,
  // card 1 after one second and card 2 after two.
  float delay;
} kWeddingPrizes[] = {{"RewardSecond", "WeddingTwoNum", "RewardSecondCnt", 1},
                      {"RewardFirst", "WeddingAllNum", "RewardFirstCnt", 2},
                      {"RewardThird", "WeddingEndNum", "RewardThirdCnt", 0}};

Ptr<Object> Panel_WeddingReward::Card(int card) const { return Child("Card" + ToText(card)); }

void Panel_WeddingReward::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_WeddingReward::OnCloseClick}});
}

void Panel_WeddingReward::OnOpen() {
  canClose = false;
  for (int number = 0; auto& prize : kWeddingPrizes) {
    const auto card = Card(++number);
    card->Find("Label_Prize")->Get<Label>()->SetText(TEXT::LABEL(prize.title));
    card->Find("Label_Rule")->Get<Label>()->SetText(TEXT::LABEL(prize.rule));
    card->Find("Back")->SetActive(true);
    card->Find("Back")->SetLocalScale(1);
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

void Panel_WeddingReward::ShowCard(int card, const std::string& number, int count) {
  // Stored before the routine starts, because only the card's number is passed on. Cards count
  // from 1, the array from 0.
  m_drawn[card - 1] = {number, count};
  Child<Label>("Label_Text")->SetText("");
  Start(CardEff(card));  // which ends when the screen is hidden
}

Routine Panel_WeddingReward::CardEff(int card) {
  if (const float delay = kWeddingPrizes[card - 1].delay; delay > 0) co_await Seconds(delay);
  Card(card)->Find("Turning")->SetActive(true);
  Start(Reveal(card));
}

// Its back is seen from the edge before its face shows.
Routine Panel_WeddingReward::RotateCard(int card) {
  Tween::Scale(Card(card)->Find("Back"), rotate_duration, {0, 1, 1});
  co_await Seconds(rotate_duration);
  Start(Reveal(card));
}

Routine Panel_WeddingReward::Reveal(int card) {
  const Ref<Object> part = Card(card);
  // A copy, so that number and count stay a pair across the wait below even if ShowCard is called
  // again meanwhile.
  const Drawn drawn = m_drawn[card - 1];
  part->Find("Back")->SetActive(false);
  part->Find("Face")->SetActive(true);
  // A player without the winning number still gets to see it, and a count of 0, but no highlight.
  part->Find("Face/Sprite_Highlight")->SetActive(drawn.count > 0);
  part->Find("Face/Label_Num")->Get<Label>()->SetText(drawn.number);
  co_await Seconds(rotate_duration);
  part->Find("Sprite_Count")->SetActive(true);
  part->Find("Sprite_Count/Label_Count")
      ->Get<Label>()
      ->SetText(Format(TEXT::LABEL(kWeddingPrizes[card - 1].count), drawn.count));
  part->Find("Sprite_Count/Eff_ui_saoguang")->SetActive(drawn.count > 0);
  if (card == 1) canClose = true;
}

void Panel_WeddingReward::OnCloseClick() {
  if (canClose) SetVisible(false);
  else UI::FloatingMessage("WeddingRewardClose");
}
