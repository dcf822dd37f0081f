/*
 * Chooses what an NPC says and shows it under the NPC's name through PlayComment. A line comes
 * from the NPC's own row, from a label that the caller names, or from the table called after its
 * jobID, by the hour of the synchronised clock. The public functions differ in where they look
 * first, whether they fall back on the usual line, and how long it stays.
 */
#include "actors/npc/comments.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/date_time.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "player/actor_info.h"
#include "ui/text_format.h"

namespace INTERACTION {

static std::string OwnComment(const Actor& npc) { return TEXT::LABEL(npc.npcData.GetInt("CommentID")); }

// The last row that holds for this hour, or an empty one.
static Row CurrentSlot(const Actor& npc) {
  auto hours = DataListManager::inst.GetDataList(npc.Info->jobID);
  if (!hours) return {};
  const int now = RefreshTimer::GetSyncTime().Hour();
  // The end hour is excluded: 8 to 12 holds from 8 until 11:59. A span over midnight takes two
  // rows, such as 22 to 24 and 0 to 6.
  Row slot;
  for (Row row : *hours)
    if (row.GetInt("StartTime") <= now && now < row.GetInt("EndTime")) slot = row;
  return slot;
}

static void Say(Actor& npc, const std::string& text, float seconds) {
  npc.PlayComment(npc.npcData.GetString("NpcName"), text, seconds);
}

void SayOwn(Actor& npc, float seconds) { Say(npc, OwnComment(npc), seconds); }

void SayOfThisHour(Actor& npc) {
  Row slot = CurrentSlot(npc);
  std::string text = slot ? TEXT::LABEL(slot.Get("TextID")) : OwnComment(npc);
  // Whole seconds, as the division drops the rest: 45 characters give 45 / 20 + 2 = 4, and fewer
  // than 20 give 2.
  constexpr int ReadInASecond = 20;
  Say(npc, text, static_cast<float>(TextLength(text) / ReadInASecond + 2));
}

void SayLabel(Actor& npc, int labelId) {
  constexpr int LineLength = 15;
  std::string text = labelId ? TEXT::LABEL(labelId) : OwnComment(npc);
  if (!text.empty()) Say(npc, UI::WordWrap(text, LineLength), 2);
}

// Unlike SayOfThisHour it has no fallback: without a row for this hour the NPC keeps silent.
void SayQuestDone(Actor& npc, float seconds) {
  if (Row slot = CurrentSlot(npc)) Say(npc, TEXT::LABEL(slot.Get("TextID")), seconds);
}

}  // namespace INTERACTION
