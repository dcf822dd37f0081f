#pragma once
#include <vector>

#include "features/jobs/job_changing.h"
#include "features/skills/panel_skill_preview.h"
#include "ui/elements.h"

// A job in the tree. A touch shows its skills.
class ListItem_JobItem final : public View {
 public:
  void Init(const JobChangingInfo& job, Panel_SkillPreview::Mode mode);
  void SetSelect(bool isSelected);
  void OnItemBgClick();

 protected:
  void Created() override;

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  JobChangingInfo mJobData;
  Panel_SkillPreview::Mode mMode = Panel_SkillPreview::Mode::Lock;
};

// The tree of the player's jobs: the first one, and the two lines that begin there.
class Panel_JobSkillPreview final : public IPanel {
 public:
  void OnAwake() override;
  void Init();     // for the player as it is now
  void Release();  // before the next Init
  void ReflushSelect(int objectId);

  // --- nothing in the game calls this
  static int GetHeight(Ptr<Object> part);

 private:
  struct Line {
    Ref<ListItem_JobItem> head;
    Ref<Object> second, third;  // where its later jobs hang
  };
  void Show(Ptr<ListItem_JobItem> item, const JobChangingInfo& job, Panel_SkillPreview::Mode mode);
  void ShowLine(const Line& line, const JobChangingInfo& first);
  Ref<ListItem_JobItem> mRoot;
  Line m_left, m_right;
  std::vector<Ref<ListItem_JobItem>> mItemList;      // made for the later jobs
  std::vector<Ref<ListItem_JobItem>> mListenerList;  // all that are shown
};
