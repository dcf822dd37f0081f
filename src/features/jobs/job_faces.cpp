#include "features/jobs/job_faces.h"

#include "base/format.h"
#include "config/data_list_manager.h"

Row JobCharacter::JobOf(std::string_view jobName, int sex) {
  Row character = DataListManager::inst.GetData("JobCharacter", jobName);
  if (!character) return {};
  return DataListManager::inst.GetData("Job", character.GetString("JobName") + (sex == 2 ? "2" : ""));
}
Shared<Texture> JobCharacter::FaceOf(std::string_view jobName, int sex) {
  Row job = JobOf(jobName, sex);
  if (!job) return nullptr;
  return Resource::Load<Texture>(Format("UI/Texture/Job/face_{0}_{1}", job.Get("Icon"), job.Get("Gender")));
}
