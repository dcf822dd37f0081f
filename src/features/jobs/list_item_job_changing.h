#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/jobs/job_changing.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/view.h"

// One job of a line, with a figure of it. The next one has the button that leads to its conditions, and back.
class ListItem_JobChanging final : public View {
 public:
  void Init(const JobChangingInfo& job);
  void BtnChangeJob();
  void BtnReturn();
  void ShowFigure(bool shown) { mainModel->SetActive(shown); }

  JobChangingInfo myInfo;
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

 private:
  void Created() override;
  void CreateCharacter();
  void ShowButton(std::string_view caption, bool usable);
  void OnOpenCJPanel();
  void OnReturn();
  void OnSwitchJob();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> mainModel, m_gleam;
};
