#pragma once
#include "ui/elements.h"
#include "ui/view.h"

class Quest;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// A quest of the journal.
class ListItem_QuestNew final : public View {
 public:
  void OnInit(Shared<Quest> quest, Callback<void()> chosen);
  void Select(bool chosen);
  Shared<Quest> quest;

 protected:
  void Created() override;

 private:
  void Choose() { m_chosen(); }
  Callback<void()> m_chosen;
};

// A daily quest of the camp: its stars can be drawn anew, for free or for diamonds, and more stars pay more.
class ListItem_Quest2 final : public View {
 public:
  void OnInit(Shared<Quest> quest);

 protected:
  void Created() override;

 private:
  void UpdateStars();
  void UpdateReward();
  void OnRefreshClick();
  void OnCostStarClick();
  void OnGoClick();
  void OnFinishClick();

  Shared<Quest> quest;
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};
