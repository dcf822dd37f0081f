/*
 * Shows the people who give side quests and the quests of whichever of them is chosen. OnAwake
 * builds the rows of people once from the "NPC" table and names each row's object after that
 * person's job. Clicks and the screen's enabling both go through Choose, which marks the row and
 * passes its object's name on as the name of the table of quests. So the screen comes up with
 * nobody marked and no quests listed.
 */
#include "actors/npc/panel_npc_history.h"

#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/list.h"
#include "ui/rewards.h"
#include "ui/ui.h"

COMPONENT(Panel_NPCHistory)
COMPONENT(ListItem_NPCHistory)
COMPONENT(ListItem_NPCQuest)

// --- rows

void ListItem_NPCHistory::Created() {
  npcName = Child<Label>("npcName");
  npcIcon = Child<Sprite>("npcIcon");
  icon = Child<Sprite>("icon");
  spriteBG = Child<Sprite>("spriteBG");
}
void ListItem_NPCHistory::Init(const Row& npc) {
  npcName->SetText(npc.Get("NpcName"));
  npcIcon->SetSpriteName("portrait_" + ToLower(npc.Get("type")));
  icon->SetSpriteName(npc.Get("Icon"));
}
void ListItem_NPCHistory::SetChosen(bool chosen) {
  spriteBG->SetSpriteName(chosen ? "img_ranking_bar_2" : "img_ranking_bar_1");
}

void ListItem_NPCQuest::Created() {
  questName = Child<Label>("questName");
  startTime = Child<Label>("startTime");
  endTime = Child<Label>("endTime");
  questItem = Child<Label>("questItem");
}
void ListItem_NPCQuest::Init(const Row& quest) {
  constexpr int Exp = 1, Gold = 3;  // rows of "Currencies"
  auto number = [&](const char* column) { return ToText(quest.GetInt(column)); };
  questName->SetText(quest.Get("QuestName"));
  startTime->SetText(number("StartTime") + TEXT::LABEL("oclock"));
  endTime->SetText(number("EndTime") + TEXT::LABEL("oclock"));
  // An item called "Herb" with a QuestItemCount of 5 reads "Herb X 5".
  questItem->SetText(ItemRow(quest.GetInt("QuestCard")).GetString("ItemName") + " X " + number("QuestItemCount"));
  FillRewards(Child("Wanted"), {{quest.GetInt("QuestCard"), 0}});
  FillRewards(Child("Paid"),
              {{Gold, quest.GetInt("RewardGold")}, {Exp, quest.GetInt("RewardEXP")}, {quest.GetInt("RewardCard"), 0}});
}

// --- the screen

void Panel_NPCHistory::OnAwake() {
  UI::AddPanel(this);
  qustListGrid = Child<Grid>("Quests/Grid");
  npcListGrid = Child<Grid>("People/Grid");
  auto people = DataListManager::inst.GetDataList("NPC");
  if (!people) return;
  for (Row npc : *people) {
    // The column holds a script call as text and is compared whole, so any other spelling leaves
    // the person out.
    if (npc.Get("scName") != "NPC_SubQuest()") continue;
    auto row =
        UI::CreateListItem<ListItem_NPCHistory>(npcListGrid->object, {}, ::Bind(this, &Panel_NPCHistory::OnBtnClick));
    row->Init(npc);
    // Choose gets nothing but the clicked object, so the job has to travel as its name.
    row->object->name = npc.Get("job");
  }
  npcListGrid->Reposition();
}

void Panel_NPCHistory::Choose(Ptr<Object> chosen) {
  // Goes through all the rows, so the former choice loses its mark without being remembered; null
  // matches no row.
  for (Object* row : npcListGrid->object->Children()) row->Get<ListItem_NPCHistory>()->SetChosen(row == chosen.Get());
  ShowQuestList(chosen ? chosen->name : "");
}

void Panel_NPCHistory::ShowQuestList(std::string_view table) {
  // Without a name or a table the count is 0, and quests, null then, must not be read.
  auto quests = table.empty() ? nullptr : DataListManager::inst.GetDataList(table);
  FillList<ListItem_NPCQuest>(qustListGrid, quests ? quests->Count() : 0,
                              [&](auto& row, int i) { row.Init(quests->GetByIndex(i)); });
}
