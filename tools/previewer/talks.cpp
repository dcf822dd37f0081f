/*
 * Shows the conversation panel with a speaker made on the spot, and the gathering panel. Talk
 * binds the speaker and a line to the panel; TalkAtOnce adds a click, and HandIn gets speaker and
 * line from a quest's row. The names are registered before main through ShownByCode.
 */
#include "actors/actor.h"
#include "actors/npc/panel_collection.h"
#include "actors/npc/panel_interaction_info.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "features/quests/quest_manager.h"
#include "player/actor_info.h"
#include "player/reward_info.h"
#include "states.h"
#include "ui/ui.h"

// Somebody in town speaks that line.
static void Talk(const std::string& npc, int line) {
  auto actor = Object::Make(npc)->Add<Actor>();
  actor->Info->jobID = npc;
  auto panel = UI::GetPanel<Panel_Interaction_Info>();
  panel->Bind(actor, line, false);
  panel->SetVisible(true, true);
}
static void TalkAtOnce(const std::string& npc, int line) {
  Talk(npc, line);
  // Calls the click handler of the mask directly, as a tap on it would, with no event object.
  Listen(UI::GetPanel<Panel_Interaction_Info>()->object->Find("Sprite_Mask")).click(nullptr);
}

// … and takes a quest back.
static void HandIn(int id) {
  auto quest = Make<Quest>();
  quest->data = DataListManager::inst.GetData("Quest", id);
  quest->IsComplete = true;
  // A reward has at least three parts between colons, of which the first and third count: "7:0:5"
  // becomes ParseReward("7", 5).
  for (auto& reward : PLAYER::GetRewardList(quest->data, "Reward")) {
    auto parts = Split(reward, ":");
    quest->RewardList.push_back(PLAYER::ParseReward(parts[0], StrictInt(parts[2])));
  }
  // Set before Talk, so that the panel finds the finished quest when it opens.
  QuestManager::curMainQuest = quest;
  Talk(quest->data.GetString("complete_trigger"), quest->data.GetInt("dialog_complete"));
}

static void Gather() {
  auto panel = UI::GetPanel<Panel_Collection>();
  // The text is set before the panel is shown.
  panel->text = "正在采集……";
  panel->SetVisible(true);
}

static const ShownByCode kTalkStates[] = {
    {"talk", [] { TalkAtOnce("TieJiang", 8103); }},
    {"talk-long", [] { TalkAtOnce("MianBaoS", 8102); }},
    {"talk-reward", [] { HandIn(1002); }},
    {"gather", Gather},
};
