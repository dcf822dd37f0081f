#pragma once

// The show of a new job.
class JobChangingManager {
 public:
  static bool isViewCameraEnabled;  // it has the camera
};
