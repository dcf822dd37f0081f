// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/jobs/job_changing_manager.h"

MISSING_VALUE bool JobChangingManager::isViewCameraEnabled = false;
