#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/routine.h"
#include "features/jobs/job_changing.h"
#include "ui/view.h"

class Actor;
class ListItem_Job;
namespace engine {
class Input;
class Label;
class Sprite;
class Toggle;
}  // namespace engine

// The scene in which a character is made: its gender, its first job, its looks and its name. The figure on the stage
// also shows what the job may become.
class Barracks final : public View {
 public:
  static inline Ref<Barracks> Instance;

  void ChangeBaseJobGrid(const JobChangingManager::Jobs& jobs, int position);
  void BaseJobChange();                   // a toggle of the upper grid has changed
  void BaseJobChange(ListItem_Job& row);  // chooses that base job
  void ChangeJobGrid(ListItem_Job& baseRow);
  void JobChange();  // a toggle of the lower grid has changed
  void ChangeChar(const std::string& jobID, int weaponL, int weaponR);
  void RefreshView() { ChangeChar(selectJob, 0, 0); }

  void OnMenuBtnClick(Ptr<Object> button);
  void OnSelectHaircolorBtn(Ptr<Object> button);  // "Hair_2": the number behind the "_" counts
  void OnSelectEyeBtn(Ptr<Object> button);
  void Mark(const std::string& group, const Object& chosen);
  void MsgBoxCallback(bool isYes);

  std::string GetName(bool man) const;    // a random one
  std::string baseSelectJob = "ChuXinZ";  // the job that the character will have …
  std::string selectJob = "ChuXinZ";      // … and the one that is shown

  // --- nothing in the game calls this
  void Clear();

 protected:
  void Created() override;
  void Started() override;

 private:
  using Rows = std::vector<Ref<ListItem_Job>>;
  using Names = std::vector<std::string>;
  void AddRow(Rows& rows, Ptr<Object> grid, const JobChangingInfo& job, int group, Callback<void()> change,
              Ref<ListItem_Job> previous);
  static void ClearJobGrid(Rows& rows);
  void PlaceRole();
  void ShowColours();
  void Create();
  void ChooseGender(bool man);
  void Zoom();
  Ptr<Actor> Figure() const;
  float PlayAnim(const std::string& animation);
  Routine PlayPreviewAnim();
  Routine PlayPreviewStd(float delay);
  Routine Do();  // the dice rolls

  Ref<Object> bg, roleNode, modelBox, btnCreate, tipObj;
  Ref<Object> _Hc, _Hc1;  // hidden while the player looks closely
  Ref<Object> baseJobGrid, jobGrid;
  Ref<Input> inputName;
  Ref<Label> jobName, desc, curJobName, curJobDetail, jobPreview, pleaseWait;
  Ref<Sprite> curJobIcon, Sz;
  std::array<Ref<Sprite>, 2> sexCheck_icon;  // man, woman
  Rows baseJobItemList, jobItemList;
  Ref<Object> modelFBX;
  int ihair = 1, ihairColor = 1, ieye = 1;
  bool aa = true;            // a man
  bool previewFlag = false;  // the lower grid shows the last jobs, not the next ones
  int curBaseJobIdx = 0;
  Names o_o_Names, g_x_Names, g_m_Names, b_x_Names, b_m_Names;
};

// A job to choose.
class ListItem_Job final : public View {
 public:
  JobChangingInfo MyInfo;
  Ref<ListItem_Job> prevItem;  // of a later job: the base job that leads there
  int myIdx = 0;

  void Init(const JobChangingInfo& info, int group, Callback<void()> change, Ref<ListItem_Job> previous);
  void Select(bool flag);
  void ReturnToBaseJob();

 protected:
  void Created() override;

 private:
  Ref<Toggle> tog;
  Ref<Sprite> icon, selectIcon;
};
