#pragma once
#include <vector>

#include "config/data_list.h"

struct Actor_Info;

// The ordinary attacks of a character, which follow each other while the player keeps attacking. Ids are of "Skill".
class AttackList {
 public:
  void InitList(const Actor_Info& info);  // by the character's job
  int GetNextID();                        // moves on; the charge attack in place of the first when it is due
  void BackToFirID();

  int CurID() const { return CurData.ID(); }
  void SetCurID(int id);  // the attack that plays now; the place in the row stays
  bool IsFirAttackID() const { return mCurAttackIndex == 0; }

  Row CurData;
  bool IsLongPressed = false;  // the attack button is held
  bool IsNeedCharge = false;   // the next round begins with the charge attack
  float ChargeSearchRange = 3;
  int ChargeAttackID = 0;

 private:
  std::vector<int> mInfoList;
  int mCurAttackIndex = 0;
};
