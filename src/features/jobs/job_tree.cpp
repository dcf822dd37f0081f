/*
 * Answers questions about the job tree from the rows of "Job". Forward steps read NextJob, whose
 * ids are split at "|", and the way back reads the player's PreJobList, split at ":". The lists of
 * jobs are built from the ids that these steps return.
 */
#include "actors/actor.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/jobs/job_changing.h"
#include "player/player.h"

static Row Job(int id) { return DataListManager::inst.GetData("Job", id); }

List<int> JobChangingInfo::NextJobIDList() const { return SplitInts(mData.Get("NextJob"), "|"); }
List<int> JobChangingInfo::FinalJobIDList() const {
  constexpr int kNone = -7;
  List<int> ends;
  for (int id : NextJobIDList()) {
    Row job = Job(id);
    // A damaged table may lead round in circles.
    for (int steps = 0; steps < 100 && job.GetInt("NextJob") != kNone; ++steps) job = Job(job.GetInt("NextJob"));
    // Each next job adds exactly one end, so both lists have the same length and order.
    ends.push_back(job.ID());
  }
  return ends;
}
static Row PlayerJob() { return PLAYER::CurrentActor()->jobData; }
bool JobChangingInfo::IsPlayerCurJob() const { return ID() == PlayerJob().ID(); }

namespace JobChangingManager {

static const Jobs& BaseJobs(bool men) {
  static Jobs lists[2];
  // Filled at the first call that finds the table; until then each call tries again. Index 1 holds
  // the men.
  if (lists[0].empty() && lists[1].empty())
    if (auto table = DataListManager::inst.GetDataList("Job"))
      for (Row row : *table)
        if (row.Get("NextJob").find('|') != std::string_view::npos)
          lists[row.Get("Gender") == "m"].push_back(JobChangingInfo(row));
  return lists[men];
}
const Jobs& BaseJobMList() { return BaseJobs(true); }
const Jobs& BaseJobFList() { return BaseJobs(false); }

// An id without a row still gets an entry, so the result matches the ids one for one.
static Jobs JobsOf(const List<int>& ids) {
  Jobs jobs;
  for (int id : ids) jobs.push_back(JobChangingInfo(Job(id)));
  return jobs;
}
Jobs GetNextJobs(const JobChangingInfo& job) { return JobsOf(job.NextJobIDList()); }
Jobs GetFinalJobs(const JobChangingInfo& job) { return JobsOf(job.FinalJobIDList()); }
JobChangingInfo GetNextJob(const JobChangingInfo& job) {
  Row next = Job(job.mData.GetInt("NextJob"));
  return next ? JobChangingInfo(next) : JobChangingInfo();
}

static List<int> PassedJobs() { return SplitInts(PlayerJob().Get("PreJobList"), ":"); }
// The first job passed is the basic one: "11:12:13" gives 11. With none passed, the player is
// still in it.
JobChangingInfo GetBasicJob() {
  const auto passed = PassedJobs();
  return JobChangingInfo(passed.empty() ? PlayerJob() : Job(passed[0]));
}
bool IsJobUnlock(int id) { return std::ranges::count(PassedJobs(), id) > 0; }

}  // namespace JobChangingManager
