#pragma once
#include "config/data_list.h"
#include "net/messages/quests.h"
#include "ui/view.h"

// A quest just as the server sends it, with the time that is left and the button to hand it in.
class ListItem_Quest final : public View {
 public:
  // --- nothing in the game calls this
  void Bind(const PKS_ZC_QUEST& quest);

 protected:
  void Frame() override;

 private:
  void ShowReward(const Row& quest);
  void OnButton_Complete();
  PKS_ZC_QUEST m_quest_info;
  double m_begin_time = 0, m_duration = 0;  // seconds; 0: there is no limit
};
