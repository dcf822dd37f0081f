#pragma once

class Actor;

// What people in town say to themselves, or to whoever comes near. The table "NPC" has a line for each of them; some
// also have a table of their own, named like them, with other lines for certain hours.
namespace INTERACTION {

void SayOwn(Actor& npc, float seconds);
void SayOfThisHour(Actor& npc);          // its usual line if it has none for this hour
void SayLabel(Actor& npc, int labelId);  // 0: its usual one
void SayQuestDone(Actor& npc, float seconds);

}  // namespace INTERACTION
