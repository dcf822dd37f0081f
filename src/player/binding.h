#pragma once

struct PKS_ZC_CHARACTER_INFO;
struct PKS_ZC_CHARACTER_STAT;
struct PKS_ZC_NATURELIST;
struct PKS_ZC_CHAR_SIMPLE_INFO;

// The three messages that describe a character, and how they enter the record of its actor.
namespace NET::GAME_RES {

// In a battle of the client's own the player keeps its id over a lost connection. The one that the server has given it
// since is nobody's there, or a monster's.
int IdOfHere(const PKS_ZC_CHARACTER_INFO& info);
void BindCharacterInfo(const PKS_ZC_CHARACTER_INFO& msg, bool needDestoryActor);
void BindCharacterStat(const PKS_ZC_CHARACTER_STAT& msg);
void BindNature(const PKS_ZC_NATURELIST& msg);

// News of a level or of other looks also name a place, but the actor has walked on since.
template <class Info, class Actor>
Info Here(Info info, const Actor& actor) {
  info.posX = actor.Pos().x;
  info.posY = actor.Pos().y;
  return info;
}

// The same three from the short description of somebody else.
PKS_ZC_CHARACTER_INFO GetCharInfo(const PKS_ZC_CHAR_SIMPLE_INFO& info);
PKS_ZC_CHARACTER_STAT GetCharStat(const PKS_ZC_CHAR_SIMPLE_INFO& info);
PKS_ZC_NATURELIST GetCharNature(const PKS_ZC_CHAR_SIMPLE_INFO& info);

}  // namespace NET::GAME_RES

namespace PLAYER {

extern int exp_min, exp_max;  // the experience at which the player's level began, and at which the next one does
void BindExp();
void ReflushTargetHud();

}  // namespace PLAYER
