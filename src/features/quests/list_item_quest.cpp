/*
 * Fills one row of a quest list from the server's message and the "Quest" table, then counts down
 * its time limit frame by frame. Bind sets the texts, the reward card, the clock and the button;
 * Frame works from the clock that Bind started, and the button sends the quest's id to the server.
 * A duration of 0 is what keeps Frame idle.
 */
#include "features/quests/list_item_quest.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/requests/quests.h"

COMPONENT(ListItem_Quest)

void ListItem_Quest::Bind(const PKS_ZC_QUEST& quest) {
  m_quest_info = quest;
  Row row = DataListManager::inst.GetData("Quest", quest.quest_id);
  if (!row) return;
  const bool done = quest.is_complete;
  Child<Label>("Label_Title")
      ->SetText("[FFFF00]" + row.GetString("caption_title") + "[-]" + (done ? " (完成)" : "") + "\n" +
                row.GetString(done ? "caption_complete" : "caption_objective"));
  Child<Label>("Label_Exp")->SetText("Exp " + row.GetString("exp"));
  Child<Label>("Label_Gold")->SetText("Gold " + row.GetString("gold"));
  ShowReward(row);
  m_begin_time = Time::Now();
  // A negative limit counts as none.
  m_duration = std::max(0, row.GetInt("time_limit"));
  Child("Group_LeftTime")->SetActive(m_duration > 0);
  // A quest whose row names a complete_trigger gets no button here, even when it is done.
  Child("Button_Complete")->SetActive(done && row.Get("complete_trigger").empty());
  Clicks({{"Button_Complete", &ListItem_Quest::OnButton_Complete}});
}

void ListItem_Quest::ShowReward(const Row& quest) {
  constexpr int Low = 160, High = 200;
  const int id = quest.GetInt("card_id"), level = quest.GetInt("card_level");
  // An id of 0 or less gives an empty row, which hides the card and lowers the frame from 200 to
  // 160.
  Row card = id > 0 ? ItemRow(id) : Row();
  Child("Group_Card")->SetActive(bool(card));
  Child<Sprite>("Sprite_Frame")->SetHeight(card ? High : Low);
  if (!card) return;
  Child<Sprite>("Group_Card/Sprite_Icon")->SetSpriteName("s_" + card.GetString("icon"));
  Child<Label>("Group_Card/Label_Name")
      ->SetText(card.GetString("ItemName") + (level > 0 ? "[00CC00] +" + ToText(level) + "[-]" : ""));
}

void ListItem_Quest::Frame() {
  if (m_duration <= 0) return;
  if (m_quest_info.is_complete) {
    // With the duration at 0, later frames return at once.
    m_duration = 0;
    return Child("Group_LeftTime")->SetActive(false);
  }
  const double passed = Time::Now() - m_begin_time;
  // With a limit of 60 and 15 seconds passed, the gauge stands at 1 - 15/60 = 0.75 and the label
  // counts 45; max stops the label at 0.
  Child<Sprite>("Group_LeftTime/Gauge")->SetFillAmount(static_cast<float>(1 - passed / m_duration));
  Child<Label>("Group_LeftTime/Label")
      ->SetText("剩余时间为: " + ToText(Saturate(std::max(0.0, m_duration - passed))) + " 秒");
}

void ListItem_Quest::OnButton_Complete() {
  if (m_quest_info.is_complete) NET::GAME_REQ::QuestComplete(m_quest_info.quest_id);
}
