#pragma once
#include <string>

#include "base/callback.h"
#include "base/list.h"
#include "config/data_list.h"

struct PKS_CC_CHANGEJOB;

// One thing that a job asks of the player, and whether the player had it when this was made.
struct JobChangingCondition {
  enum Type { Level = 1, MainQuest, MonsterCards, Skills, Pet, Pieces };
  explicit JobChangingCondition(std::string_view item);  // "type:count:threshold"
  static std::string getGrade(int quality);              // of monster cards

  int type = 0, sp1 = 0, sp2 = 0;
  std::string detail;
  bool isPass = false;
};

// A job of the table "Job", as a step of the tree in which characters rise. Base jobs branch; every later one has one
// successor, up to the last.
class JobChangingInfo {
 public:
  using Answer = base::Callback<void(const PKS_CC_CHANGEJOB&)>;
  JobChangingInfo() = default;
  explicit JobChangingInfo(const Row& row);

  Row mData;
  base::List<JobChangingCondition> condiList;  // empty while there is no player

  int ID() const { return mData.ID(); }
  std::string Name() const { return mData.Name(); }
  std::string JobID() const { return Name(); }
  std::string Flag() const { return mData.GetString("Flag"); }
  std::string Icon() const { return mData.GetString("Icon"); }
  std::string JobName() const { return mData.GetString("JobName"); }
  std::string Desc() const { return mData.GetString("Desc"); }
  std::string LevelCondi() const { return Desc(); }
  std::string Detail() const { return mData.GetString("Detail"); }
  std::string Grade() const { return mData.GetString("Grade"); }
  int JobStage() const { return mData.GetInt("Level"); }
  int PreviewWeaponL() const { return mData.GetInt("PreviewWeaponL"); }
  int PreviewWeaponR() const { return mData.GetInt("PreviewWeaponR"); }

  bool IsPlayerCurJob() const;
  bool IsChuXinZ() const { return mData.Get("NextJob").find('|') != std::string_view::npos; }  // a base job
  base::List<int> NextJobIDList() const;
  base::List<int> FinalJobIDList() const;  // where each of these ends

  // The first condition is the level.
  int JobLevel() const { return condiList.empty() ? 0 : condiList[0].sp2; }
  bool IsEnable() const { return condiList.empty() || condiList[0].isPass; }
  bool CanChange() const;
  bool Change(Answer changed) const;  // asks the server, when the player can; only a yes is passed on
  void ChangeResult(const PKS_CC_CHANGEJOB& answer) const { changeCallback(answer); }

  // --- nothing in the game calls these
  const Row& Info() const { return mData; }
  std::string Job() const { return mData.GetString("Job"); }  // the same for all stages of a line
  std::string Guide() const { return mData.GetString("Guide"); }
  std::string FlagBg() const { return mData.GetString("FlagBg"); }
  bool IsFinal() const { return mData.Get("NextJob").empty(); }

 private:
  Answer changeCallback;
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
bool IsMyNextJob(int id);
bool CanSwitchJob();  // has two lines to choose from

// --- the job screen shows one line, from the base job to the last one
extern bool isViewCameraEnabled;  // from Init to Reset; touches on the world don't move the player meanwhile
void Init();
void Reset();
const Jobs& CurList();
int CurJobIdx();  // of the player's job in it, or −1
void SwitchList();
void OnJobChange(const PKS_CC_CHANGEJOB& answer);  // the server has said yes

// Leads to where the player can work on a job's condition, the first being 1. `leave` runs before another screen opens.
void HelpWithCondition(const Row& job, int number, const base::Callback<void()>& leave);

}  // namespace JobChangingManager
