#pragma once
#include <string>

#include "base/ref.h"

class Actor;
class Quest;

// Talking to people, gathering things, taking flags. The zone's server leads the conversation: it answers with a word
// for what is to happen now, and its arguments.
namespace INTERACTION {

void Response(const std::string& message, const std::string& argString, int argInt, float argFloat);

void OnInteraction(base::Ptr<Actor> actor, const std::string& message, const std::string& argString, int argNumber,
                   float argFloat);
// What everybody near the actor sees; `actor` may be null.
void OnInteractionBroadCast(base::Ptr<Actor> actor, const std::string& message, const std::string& argString,
                            int argNumber, float argFloat);

// A talk that begins with that line, or with that of a quest that is to be handed in here.
void OnNPCJobQuestInfo(base::Ptr<Actor> npc, const std::string& argString, int argNumber, float argFloat);
void OnNPCCollect(base::Ptr<Actor> goods, int skillID);  // null: the player digs for treasure
void OnGrab(const Actor& flag, int skillID);
bool IsCurNPC(const Quest& quest, const Actor& npc);  // whether the quest is handed in to this NPC

// The priest who was asked last, and what he says when the two can't marry.
extern int CurNpcId, CurNpcDialogId;

}  // namespace INTERACTION
