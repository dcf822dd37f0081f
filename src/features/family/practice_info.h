#pragma once
#include <string>

#include "base/ref.h"

// One attribute that members of a family train.
struct PracticeInfo : base::Tracked {
  int Index = 0;
  std::string Name, PropName;  // the latter is its column in "FamilyPractice"
  int UnlockLevel = 0;         // of the family
  int Exp = 0;

  void GetInfo();  // works out all that follows, from the family's level and what the player holds
  int Level = 0, MaxLevel = 0;
  int BaseProp = 0, NextProp = 0;              // percent, at this level and the next
  int NextAddProp = -1, NextAddPropLevel = 0;  // the next bonus; −1: none comes
  int CurExpRange = 0, CurExpInRange = 0;      // of this level
  bool IsLock = false;                         // the family is too young for it
  bool IsLastLevel = false;                    // it waits for the family …
  int NextFamilyLevel = 0;                     // … to reach this level
  bool IsFinalLastLevel = false;               // nothing is left to learn
  int GoldCost = 0, MatId = 0;                 // of one practice: gold, or a book
  int CurMatNum = 0, CurContributionNum = 0;
  bool OneGoldEnough = false, TenGoldEnough = false, OneMatEnough = false, TenMatEnough = false;
};
