#pragma once
#include "config/data_list.h"
#include "ui/panel.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}  // namespace engine

// Somebody who has side quests.
class ListItem_NPCHistory final : public View {
 public:
  void Init(const Row& npc);
  void SetChosen(bool chosen);

 protected:
  void Created() override;

 private:
  Ref<Label> npcName;
  Ref<Sprite> npcIcon, icon, spriteBG;
};

// One of these quests.
class ListItem_NPCQuest final : public View {
 public:
  void Init(const Row& quest);

 protected:
  void Created() override;

 private:
  Ref<Label> questName, startTime, endTime, questItem;
};

// Who gives side quests, at which hours, what for and what they pay.
class Panel_NPCHistory final : public IPanel {
 public:
  void OnAwake() override;

 protected:
  void Enabled() override { Choose(nullptr); }

 private:
  void OnBtnClick(Ptr<Object> row) { Choose(row); }
  void Choose(Ptr<Object> row);  // null: nobody
  void ShowQuestList(std::string_view table);

  Ref<Grid> qustListGrid, npcListGrid;
};
