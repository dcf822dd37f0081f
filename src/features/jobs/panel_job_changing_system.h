#pragma once
#include "base/list.h"
#include "config/data_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class Actor;

// Beside the character's sheet: what the next job asks of the player, and then the jobs to choose from, or what
// the one next job adds.
class Panel_JobChangingSystem final : public IPanel {
 public:
  enum class Mode { ChangeJob, Promote };
  Mode FunctionMode = Mode::ChangeJob;
  int OffsetX = 188, OffsetY = 0;  // where the sheet slides it
  void Init(Ptr<Actor> actor) { mActor = actor; }
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

  void OnAwake() override;
  void OnOpen() override;
  void OnInvalidate() override;
  void UpdateRequire() { mConditionPassed = CheckCanChangeJob(); }

 private:
  bool CheckCanChangeJob();
  void SetConditionStatus(const std::string& row, bool met);
  void UpdateJobIcon();
  void EnableJobIcon(int slot, bool passed);
  void SetJobIcon(int slot, const Row& job);
  void SetSelectionEnable(int chosen);  // that slot alone is marked; −1: none
  void UpdateProperty();
  void UpdatePropChanged();
  List<int> GetPossibleJobIDs() const;
  Row JobInSlot(int slot) const;

  void OnConditionClick(Ptr<Object> row);
  void OnClickJob(int slot);
  void ShowPreview(int slot);
  void OnSendJobPromote();
  void OnClickClose();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Actor> mActor;
  Row mJobInfo;
  bool mConditionPassed = false;
};
