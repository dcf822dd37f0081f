#pragma once
#include "practice/world.h"

// News for everybody: it runs along the lower edge of the screen, and appears in the chat.
namespace practice {

// Rows of the table Announce, and what their texts name.
enum class News {
  FirstInArena = 3,    // who, and whom it has beaten
  PetFound = 4,        // who, what
  PetHatched = 5,      // who, the pet, and what it is now
  GearFound = 8,       // who, what
  PetImproved = 10,    // who, what it is now
  FamilyFounded = 25,  // who, its name
  LeaderElected = 36,  // the name, the camp
  HonorBattleInHalfAnHour = 38,
  HonorBattleInAQuarter,
  HonorBattleInFiveMinutes,
  Streak = 51,         // who, nothing; the next seven are for longer ones
  StreakIsOver = 61,   // who has ended it, whose, how long it was
  RechargePrize = 62,  // who, the slot of the wheel, how many; the same for the other wheels
  CampBattleBegins = 63,
  CampBattleIsWon = 64,  // the sign of the camp
  MountFound = 65,       // who, what
  GreatRechargePrize = 66,
  DiamondPrize,
  GreatDiamondPrize,
  WorldBossSlain = 97,    // who, the monster
  FamilyDungeonWon = 99,  // the family, the stage, nothing
  FamilySemifinalsAreNear = 101,
  FamilySemifinalsBegin,
  FamilySemifinalWon,  // the family
  FamilyFinalIsNear,
  FamilyFinalBegins,
  FamilyFinalWon,         // the family
  PacketOpened = 107,     // who, its stars
  WeddingIsBooked = 109,  // who, the time
  Married = 110,          // who, and its spouse's name
};
constexpr int Orange = 5;  // a quality; what is worse is no news

std::string SignOf(int camp);  // in the format of the texts

struct NewsPart {
  NewsPart(const Player& who);  // its sign, and its name
  NewsPart(int id) : texts{std::to_string(id)} {}
  NewsPart(std::string text) : texts{std::move(text)} {}
  std::vector<std::string> texts;
};
// Players in a dungeon, a battle or a ceremony get it afterwards, if that is within five minutes; or within one,
// if the news names the minutes until something begins.
void TellNews(World& world, News what, std::initializer_list<NewsPart> parts = {});
void TellNews(Instance& place, News what, std::initializer_list<NewsPart> parts = {});  // to those who are there

}  // namespace practice
