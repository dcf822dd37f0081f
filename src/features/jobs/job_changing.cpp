/*
 * Reads jobs and their conditions from the table "Job", holds the lines that the job screen shows,
 * and carries a change of job from the request to the server's answer. Init fills jobInfoList from
 * the player's own job, and CurList picks one line of it by curKeyIdx. Change keeps a copy of the
 * job in curJob, where OnJobChange finds it when the server agrees; Reset forgets it. Conditions
 * are checked once, when a JobChangingInfo is built, so progress shows only after the lists are
 * built anew.
 */
#include "features/jobs/job_changing.h"

#include "actors/actor.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "net/requests/character.h"
#include "player/function_router.h"
#include "player/job_conditions.h"
#include "player/own_job.h"
#include "player/player.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

namespace {
constexpr int kLongestLine = 100;  // a damaged table may lead round in circles

List<int> NextIdsOf(const Row& job) { return SplitInts(job.Get("NextJob"), "|"); }

std::optional<JobChangingInfo> curJob;  // for which the server's answer is awaited
}  // namespace

// An item with fewer than three parts, or of an unknown type, stays unmet and without a text,
// which keeps CanChange false for its job.
JobChangingCondition::JobChangingCondition(std::string_view item) {
  auto parts = Split(item, ":");
  if (parts.size() < 3) return;
  type = ToInt(parts[0]);
  sp1 = ToInt(parts[1]);
  sp2 = ToInt(parts[2]);
  if (type < Level || type > Pieces) return;

  bool counts = type == MonsterCards || type == Skills || type == Pieces;
  // Kinds that are counted pass their amount along, the others repeat the threshold: "4:3:50" asks
  // for {4, 50, 3}, "1:0:15" for {1, 15, 15}.
  isPass = PLAYER::CheckCondition({type, sp2, counts ? sp1 : sp2});
  std::string threshold = ToText(sp2);
  // Players read the quest's title or the grade's name here instead of a bare number.
  if (type == MainQuest) threshold = DataListManager::inst.GetData("Quest", sp2).Get("caption_title");
  if (type == MonsterCards) threshold = getGrade(sp2);
  detail = Format(TEXT::MESSAGE("Condition" + ToText(type)), threshold, sp1);
}
std::string JobChangingCondition::getGrade(int quality) {
  // Quality 3 gives "紫"; one outside 0 to 4 gives an empty text.
  constexpr const char* kGrades[] = {"白", "绿", "蓝", "紫", "金"};
  return quality >= 0 && quality < std::ssize(kGrades) ? kGrades[quality] : "";
}

JobChangingInfo::JobChangingInfo(const Row& row) : mData(row) {
  if (!PLAYER::CurrentActor() || row.Get("Standard").empty()) return;
  for (auto& item : Split(row.Get("Standard"), "|")) condiList.emplace_back(item);
}
bool JobChangingInfo::IsPlayerCurJob() const { return ID() == PLAYER::OwnJob().ID(); }
List<int> JobChangingInfo::NextJobIDList() const { return NextIdsOf(mData); }
// Follows each branch until NextJob leads to no row: 2, then 3, then 4 without a successor gives
// 4. A branch whose own id has no row is left out.
List<int> JobChangingInfo::FinalJobIDList() const {
  List<int> ends;
  for (int id : NextJobIDList()) {
    Row job = JobRow(id);
    for (int steps = 0; steps < kLongestLine && JobRow(job.GetInt("NextJob")); ++steps)
      job = JobRow(job.GetInt("NextJob"));
    if (job) ends.push_back(job.ID());
  }
  return ends;
}
// A job without conditions passes, since all_of is true for an empty list.
bool JobChangingInfo::CanChange() const { return std::ranges::all_of(condiList, &JobChangingCondition::isPass); }
bool JobChangingInfo::Change(Answer changed) const {
  if (!CanChange()) return false;
  // Stored before the request goes out, so that the answer finds it. It is a copy, as the card
  // that holds this job may be gone by then.
  curJob = *this;
  curJob->changeCallback = std::move(changed);
  NET::GAME_REQ::Request_ChangeJob(JobID(), PLAYER::CurrentActor()->GetPlayerSex());
  return true;
}

namespace JobChangingManager {
namespace {
List<Jobs> jobInfoList;  // one for each job that may come next
int curKeyIdx = 0;

// The table is read once. While it is missing both lists stay empty, and the next call tries
// again.
const Jobs& BaseJobs(bool men) {
  static Jobs baseJobDic[2];  // of women, of men
  if (baseJobDic[0].empty() && baseJobDic[1].empty())
    if (auto table = DataListManager::inst.GetDataList("Job"))
      for (Row row : *table)
        if (NextIdsOf(row).Count() > 1) baseJobDic[row.Get("Gender") == "m"].emplace_back(row);
  return baseJobDic[men];
}
Jobs JobsOf(const List<int>& ids) {
  Jobs jobs;
  for (int id : ids)
    if (Row row = JobRow(id)) jobs.emplace_back(row);
  return jobs;
}

// Where the player's line begins: its first stage, and the base job that leads there.
struct LineStart {
  Row base, first;
};
// First finds the player's line by its job and gender, then the branching row that names this
// first stage as a successor. The first match wins, so a line's stages must stand in the table in
// rising order.
LineStart GetFirst() {
  LineStart start;
  const Row mine = PLAYER::OwnJob();
  const DataList& jobs = *DataListManager::inst.GetDataList("Job");
  for (Row row : jobs)
    if (!start.first && row.Get("Job") == mine.Get("Job") && row.Get("Gender") == mine.Get("Gender")) start.first = row;
  for (Row row : jobs)
    if (auto next = NextIdsOf(row); !start.base && next.Count() > 1 && std::ranges::count(next, start.first.ID()))
      start.base = row;
  return start;
}
// The base comes first whatever the id leads to; the screen counts on that when it opens at the
// second card.
Jobs GetList(const Row& base, int id) {
  Jobs line{JobChangingInfo(base)};
  for (Row row = JobRow(id); row && line.Count() < kLongestLine; row = JobRow(row.GetInt("NextJob")))
    line.emplace_back(row);
  return line;
}
}  // namespace

const Jobs& BaseJobMList() { return BaseJobs(true); }
const Jobs& BaseJobFList() { return BaseJobs(false); }
Jobs GetNextJobs(const JobChangingInfo& job) { return JobsOf(job.NextJobIDList()); }
Jobs GetFinalJobs(const JobChangingInfo& job) { return JobsOf(job.FinalJobIDList()); }
JobChangingInfo GetNextJob(const JobChangingInfo& job) { return JobChangingInfo(JobRow(job.mData.GetInt("NextJob"))); }

JobChangingInfo GetBasicJob() {
  return JobChangingInfo(PLAYER::OwnJob().Get("PreJobList").empty() ? PLAYER::OwnJob() : GetFirst().base);
}
// PreJobList is split at ":", unlike NextJob with its "|".
bool IsJobUnlock(int id) { return std::ranges::count(SplitInts(PLAYER::OwnJob().Get("PreJobList"), ":"), id) > 0; }
bool IsMyNextJob(int id) { return std::ranges::count(NextIdsOf(PLAYER::OwnJob()), id) > 0; }
bool CanSwitchJob() { return NextIdsOf(PLAYER::OwnJob()).Count() > 1; }

bool isViewCameraEnabled = false;
// At a branch there is one line for each choice, beginning with the player's own job. Later there
// is a single line, traced back to its base; if no base is found the list stays empty and CurList
// returns an empty line.
void Init() {
  isViewCameraEnabled = true;
  jobInfoList.clear();
  if (CanSwitchJob()) {
    for (int id : NextIdsOf(PLAYER::OwnJob())) jobInfoList.push_back(GetList(PLAYER::OwnJob(), id));
  } else if (auto [base, first] = GetFirst(); base) {
    jobInfoList.push_back(GetList(base, first.ID()));
  }
}
void Reset() {
  isViewCameraEnabled = false;
  curKeyIdx = 0;
  curJob.reset();
}
const Jobs& CurList() {
  static const Jobs none;
  return curKeyIdx < jobInfoList.Count() ? jobInfoList[curKeyIdx] : none;
}
int CurJobIdx() {
  auto mine = std::ranges::find_if(CurList(), &JobChangingInfo::IsPlayerCurJob);
  return mine == CurList().end() ? -1 : static_cast<int>(mine - CurList().begin());
}
// Flips between 0 and 1. With a single line, index 1 makes CurList empty.
void SwitchList() { curKeyIdx = 1 - curKeyIdx; }

void OnJobChange(const PKS_CC_CHANGEJOB& answer) {
  // After the choice Init builds a single line, which is at index 0.
  curKeyIdx = 0;
  if (!curJob) return;
  const JobChangingInfo reached = *curJob;  // a copy: the news may close the screen, which clears curJob
  // Set before the callback runs, so whoever is told of the change already finds the new row on
  // the hero.
  if (auto hero = PLAYER::CurrentActor()) hero->jobData = reached.mData;
  reached.ChangeResult(answer);
}

// With the guide "4:Text|3:12", number 1 shows the message "Text" and number 2 opens panel 12. A
// number without an entry, or an entry without ":", does nothing.
void HelpWithCondition(const Row& job, int number, const Callback<void()>& leave) {
  constexpr int kFunction = 3, kHint = 4;
  auto helps = Split(job.Get("Guide"), "|");
  if (number < 1 || number > std::ssize(helps)) return;
  auto help = Split(helps[static_cast<std::size_t>(number - 1)], ":");
  if (help.size() < 2) return;
  if (ToInt(help[0]) == kHint) {
    UI::SetVisiblePanel<Panel_Message>(true)->Init(TEXT::MESSAGE(help[1]));
  } else if (ToInt(help[0]) == kFunction) {
    leave();
    PLAYER::OpenPanel(ToInt(help[1]));
  }
}

}  // namespace JobChangingManager
