#pragma once
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/guide_hook.h"
#include "ui/elements.h"
#include "ui/panel.h"

// Who the player is: attributes, skills and titles, and the ways to another job, name or face.
class Panel_RoleInfo final : public IPanel {
 public:
  enum class Mode { None, PropInfo, SkillPreview, Title };
  Mode Sepcified = Mode::None;  // the tab of the next opening
  void Specify(Mode tab) { Sepcified = tab; }

  void Refresh();  // the job or a title has changed
  void SetName();
  void SetSkillRedDot(bool on) { mSprites["SkillEvent"]->object->SetActive(on); }
  static inline GuideCallBackWrapper GuideDoneList;

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  Callback<void()> PageNow() override;
  void OnTabChange();
  void OnClickClose() { SetVisible(false); }

  // --- nothing in the game calls this
  void checkRedDot();

 private:
  void ChooseTab(Mode tab);
  Routine DelayChangeTab(Mode tab);
  void UpdateMode();
  void CreateCharacter();
  void SetLabels();
  void OnPropClick(Ptr<Object> row);
  void OnTipClose() { Child("PropInfo/Tip")->SetActive(false); }
  void OnEditIcon();
  void OnEditName();
  void OnEquip();
  void OnJobInfo();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> characterObj;
  Mode mCurTab = Mode::PropInfo;
};
