#pragma once

struct PKS_ZC_CHARACTER_INFO;
struct PKS_ZC_CHARACTER_STAT;
struct PKS_ZC_NATURELIST;
struct PKS_ZC_CHAR_SIMPLE_INFO;

// These copy the three messages that describe a character into its actor's record.
namespace NET::GAME_RES {

// After a lost connection, a battle run by the client keeps the player's old id. The new one from the server belongs to
// nobody there, or to a monster.
int IdOfHere(const PKS_ZC_CHARACTER_INFO& info);
void BindCharacterInfo(const PKS_ZC_CHARACTER_INFO& msg, bool needDestoryActor);
void BindCharacterStat(const PKS_ZC_CHARACTER_STAT& msg);
void BindNature(const PKS_ZC_NATURELIST& msg);

// Messages about a level or look also hold a position, but the actor has walked on since: this puts in the present one.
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
