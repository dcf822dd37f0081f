#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

class ListItem_JobChanging;
class ViewCameraTween;

// The player's line of jobs as a row of cards that is turned page by page, and the conditions of the next job.
class Panel_JobChangingNew final : public IPanel {
 public:
  static constexpr int kGuide = 106;  // the guide that leads through the first change
  static inline GuideCallBackWrapper GuideDoneList, GuideBackList;

  bool IsCJPanelVisible() const { return CJPanel->Active(); }  // the conditions
  void OpenCJPanel(Ptr<ListItem_JobChanging> card);
  void CloseCJPanel();
  void OnSwitch();  // to the other line

  void OnAwake() override;
  void OnButtonClose() override { OnClickClose(); }
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override;
  void OnUpdate() override;

 private:
  void ShowLine();
  void Refresh();
  void ClearCards();
  Ptr<ListItem_JobChanging> CardAt(int index) const;

  void OnLeftBtnClick() { TurnPage(false); }
  void OnRightBtnClick() { TurnPage(true); }
  void TurnPage(bool forward);
  void OnPage(int stop);
  void OnEventAreaPress(Ptr<Object> area, bool pressed);
  void OnEventAreaDrag(Ptr<Object> area, Vector2 delta);

  void EnableCloseCPBtn(bool on) { mSprites["CloseCP"]->object->SetActive(on); }
  void EnableDragCamera(bool on);
  void ShowConditions();
  void OnConditionClick(Ptr<Object> row);
  void OnClickCloseCP();
  void OnChange();
  void ChangeResult();
  Routine DoChangeRes(int stage);
  void OnClickClose();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> grid, CJPanel;
  Ref<ViewCameraTween> vct;
  Ref<ListItem_JobChanging> curJobItem;  // the job whose conditions are shown
  bool isMoving = false;
  bool isDirty = false;  // the present touch may not turn a page
};
