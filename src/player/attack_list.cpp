/*
 * Steps through a job's chain of ordinary attacks. GetNextID moves the place but leaves CurData
 * alone, so the caller reports the attack that really starts through SetCurID.
 */
#include "player/attack_list.h"

#include "base/text.h"
#include "config/rows.h"
#include "player/actor_info.h"

void AttackList::InitList(const Actor_Info& info) {
  Row job = JobRow(info.jobID);
  if (!job) return;
  mInfoList = SplitInts(job.Get("ATTACK"), "-");
  constexpr std::size_t steps = 3;  // the charge attack follows
  // "11-12-13-14" gives the steps 11, 12, 13 and the charge attack 14.
  if (mInfoList.size() > steps) ChargeAttackID = mInfoList.back();
  mInfoList.resize(std::min(mInfoList.size(), steps));
  BackToFirID();
}

int AttackList::GetNextID() {
  if (mInfoList.empty()) return CurID();
  int next = 1;  // after the charge attack
  for (std::size_t i = 0; i < mInfoList.size(); ++i)
    if (mInfoList[i] == CurID()) next = static_cast<int>(i) + 1;
  mCurAttackIndex = next < static_cast<int>(mInfoList.size()) ? next : 0;
  // IsNeedCharge stays set until a later call lands beyond the first step.
  if (IsNeedCharge && IsFirAttackID()) return ChargeAttackID;
  IsNeedCharge = false;
  return mInfoList[static_cast<std::size_t>(mCurAttackIndex)];
}

void AttackList::BackToFirID() {
  mCurAttackIndex = 0;
  SetCurID(mInfoList.empty() ? 0 : mInfoList.front());
}
void AttackList::SetCurID(int id) { CurData = SkillRow(id); }
