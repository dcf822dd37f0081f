#pragma once
#include "config/data_list.h"
#include "features/quests/guide_hook.h"
#include "ui/panel.h"

class Actor;

// The player in another job, with what that job can do. It slides over the character's sheet.
class Panel_JobPreview final : public IPanel {
 public:
  int SelectedJobID = -1;                                         // its row in "Job"
  void Init(Ptr<Actor> actor, int jobCharacter, bool canChange);  // then show it
  void Close_go();                                                // slides back
  static inline GuideCallBackWrapper GuideDoneList;

  void OnAwake() override;
  void OnButtonClose() override;
  void OnOpen() override { StorePanelInfo(); }
  void OnClose() override;
  void OnInvalidate() override;

 private:
  void StorePanelInfo();
  void UpdateInfo();
  void UpdateSkillList();
  void UpdateBtn();
  void OnClickChange();
  Routine Close_wait();
  Routine CloseViewer_wait();
  void GiveFigureBack();

  Ref<Actor> mActor;
  Row mJobInfo;  // of "JobCharacter"
  std::string mPreJobName;
  bool mCanChangeJob = false;
};
