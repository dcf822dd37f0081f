/*
 * Finds the row of "Job" that belongs to a job's common name and a sex, and loads the face texture
 * named by that row's icon and gender.
 */
#include "features/jobs/job_faces.h"

#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/world_types.h"

// A woman's row has a "2" at the end of its name. An unknown job gives an empty name.
std::string JobCharacter::GetJobName(std::string_view jobName, int sex) {
  Row character = DataListManager::inst.GetData("JobCharacter", jobName);
  return character ? character.GetString("JobName") + (sex == PlayerSex::Woman ? "2" : "") : "";
}
Shared<Texture> JobCharacter::FaceOf(std::string_view jobName, int sex) {
  Row job = JobRow(GetJobName(jobName, sex));
  if (!job) return nullptr;
  return Resource::Load<Texture>(Format("UI/Texture/Job/face_{0}_{1}", job.Get("Icon"), job.Get("Gender")));
}
