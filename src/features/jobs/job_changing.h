#pragma once
#include <string>

#include "base/list.h"
#include "config/data_list.h"

// A job of the table "Job", as a step of the tree in which characters rise. Base jobs branch; every later one has one
// successor, up to the last.
class JobChangingInfo {
 public:
  JobChangingInfo() = default;
  explicit JobChangingInfo(const Row& row) : mData(row) {}
  Row mData;

  int ID() const { return mData.ID(); }
  std::string JobID() const { return mData.Name(); }
  std::string Flag() const { return mData.GetString("Flag"); }
  std::string JobName() const { return mData.GetString("JobName"); }
  std::string Detail() const { return mData.GetString("Detail"); }
  std::string Grade() const { return mData.GetString("Grade"); }
  bool IsPlayerCurJob() const;
  int PreviewWeaponL() const { return mData.GetInt("PreviewWeaponL"); }
  int PreviewWeaponR() const { return mData.GetInt("PreviewWeaponR"); }

  base::List<int> NextJobIDList() const;
  base::List<int> FinalJobIDList() const;  // where each of these ends
};

namespace JobChangingManager {

using Jobs = base::List<JobChangingInfo>;
const Jobs& BaseJobMList();  // of men
const Jobs& BaseJobFList();  // of women
Jobs GetNextJobs(const JobChangingInfo& job);
Jobs GetFinalJobs(const JobChangingInfo& job);
JobChangingInfo GetNextJob(const JobChangingInfo& job);  // without a row behind the last one

// --- of the player
JobChangingInfo GetBasicJob();  // in which it began
bool IsJobUnlock(int id);       // has had it

}  // namespace JobChangingManager
