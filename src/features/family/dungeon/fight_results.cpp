/*
 * Fills the two screens that end a boss fight and lets the victory screen close by itself. Init
 * writes the texts and, when the boss was left alive, also stands up a figure of the family's best
 * fighter. The victory countdown starts on opening and touches only its own label, so it doesn't
 * matter that the caller runs Init afterwards.
 */
#include "features/family/dungeon/fight_results.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/widgets/label.h"
#include "features/character/stage_figure.h"
#include "ui/elements.h"
#include "ui/text_format.h"
#include "ui/ui.h"

COMPONENT(Panel_FamilyDungeonRes)
COMPONENT(Panel_FamilyVictory)

void Panel_FamilyDungeonRes::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_FamilyDungeonRes::OnButtonClose}});
}

void Panel_FamilyDungeonRes::Init(const Result& result) {
  const auto labels = UI::GetUIElement<Label>(object);
  constexpr std::pair<const char*, const char*> captions[] = {{"Title", "FamilyDungeonResTitle"},
                                                              {"DeathTime", "MyDeathTime"},
                                                              {"MyDamage", "MyDamage"},
                                                              {"MyTotalDamage", "FamilyDungeonMDamage"},
                                                              {"Congratulation", "FamilyRewardGradeMax"}};
  for (auto [label, key] : captions) labels[label]->SetText(TEXT::LABEL(key));
  labels["DeathTimeValue"]->SetText(ToText(result.deathTime));
  labels["MyDamageValue"]->SetText(std::to_string(result.damage));
  labels["MyTotalDamageValue"]->SetText(UI::CoinFormat(result.totalDamage));
  labels["FamilyRank"]->SetText(Format(TEXT::LABEL("RankInFamilyDungeon"), result.rankInFamily));
  // A rank of 0 means none, so the line is filled but switched off.
  labels["FamilyRank"]->object->SetActive(result.rankInFamily > 0);
  labels["Congratulation"]->object->SetActive(result.isMaxGrade);

  const auto& best = result.best;
  // At the highest grade the congratulation is on, and the line about the current top is left
  // blank.
  labels["CurrentTop"]->SetText(result.isMaxGrade ? "" : Format(TEXT::LABEL("FamilyDungeonCurTop"), best.damage));
  labels["Level"]->SetText(Format("Lv{0}  {1}", best.level, best.title));
  labels["Name"]->SetText(best.name);
  labels["OnceDamageValue"]->SetText(UI::CoinFormat(best.damage));
  // Init may run again on the same panel; without this the former figure would stay beside the new
  // one.
  if (characterObj) engine::Destroy(characterObj);
  characterObj = StandFigure(best.job, best.looks, Child("Figure/MainModel"));
}

void Panel_FamilyVictory::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_FamilyVictory::OnButtonClose}});
}

void Panel_FamilyVictory::Init(const std::vector<UI::Reward>& rewards, std::int64_t exp, std::int64_t gold) {
  Child<Label>("Sprite_Exp/Label_ExpValue")->SetText(ToText(exp));
  Child<Label>("Sprite_Exp/Label_GoldValue")->SetText(ToText(gold));
  FillRewards(Child("Rewards"), rewards, {.shimmer = true});
}

// Counts from 15 down to 0 and waits a second after each number, 0 included, so the screen closes
// after about 16 seconds.
Routine Panel_FamilyVictory::DoTimer() {
  constexpr int waitSeconds = 15;
  for (int left = waitSeconds; left >= 0; --left) {
    Child<Label>("Label_Time")->SetText(ToText(left));
    co_await Seconds(1);
  }
  SetVisible(false);
}
