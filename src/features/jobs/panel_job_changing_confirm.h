#pragma once
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

// The last question before a job of the preview is taken.
class Panel_JobChangingConfirm final : public IPanel {
 public:
  std::string NextJobName;                                             // its row in "Job"
  void Init(const std::string& srcJob, const std::string& targetJob);  // as players call them; then show it
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

  void OnAwake() override;
  void OnButtonClose() override { OnClickCancel(); }
  void OnOpen() override;

 private:
  void OnClickConfirm();
  void OnClickCancel();

  std::string mSrcText, mDstText;
};
