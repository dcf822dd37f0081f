/*
 * Shows the player's figure in another job with its skills, and leads on to the confirmation. The
 * caller sets SelectedJobID, calls Init, shows the panel and invalidates it; opening slides it out
 * and hides the sheet's own figure. Closing by button runs through Close_go, whose routines give
 * the figure back and then hide the panel, and OnClose clears up whatever the slide left.
 */
#include "features/jobs/panel_job_preview.h"

#include "actors/actor.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/character/equip_char_viewer.h"
#include "features/character/panel_character_info.h"
#include "features/jobs/job_faces.h"
#include "features/jobs/panel_job_changing_confirm.h"
#include "features/skills/skill_cards.h"
#include "features/skills/skill_info.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_JobPreview)

namespace {
constexpr Vector3 kPreviewIn{188, 0, 0}, kPreviewOut{-215, 0, 0};
}

void Panel_JobPreview::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({kPreviewIn.x, kPreviewIn.y});
  Clicks({{"ButtonChange", &Panel_JobPreview::OnClickChange}, {"Mask", &Panel_JobPreview::OnButtonClose}});
}
void Panel_JobPreview::Init(Ptr<Actor> actor, int jobCharacter, bool canChange) {
  mActor = actor;
  mCanChangeJob = canChange;
  mJobInfo = DataListManager::inst.GetData("JobCharacter", jobCharacter);
  // The job's name for this sex; the model and the skill list are both looked up by it.
  mPreJobName = JobCharacter::GetJobName(mJobInfo.Name(), actor->GetPlayerSex());
  Child("Character")->SetActive(false);
  Child<EquipCharViewer>("Character")->EnableCreateModelByJob(mPreJobName);
}
void Panel_JobPreview::StorePanelInfo() {
  Tween::Position(object, 0.2f, kPreviewOut);
  Child("Character")->SetActive(true);
  // The sheet's figure gives way to this one until GiveFigureBack().
  if (auto sheet = UI::GetPanelExist<Panel_CharacterInfo>()) sheet->ShowFigure(false);
}
void Panel_JobPreview::OnInvalidate() {
  UpdateInfo();
  UpdateSkillList();
  UpdateBtn();
}
void Panel_JobPreview::UpdateInfo() {
  Child<Label>("Label_Job")->SetText(mJobInfo.Name());
  for (std::string column : {"BloodType", "AttackType", "DamageType"})
    Child<Label>("Label_" + column)->SetText(mJobInfo.Get(column));
}
void Panel_JobPreview::UpdateSkillList() {
  auto skills = SkillInfo::GetBasicSkillIDsByJob(mPreJobName);
  FillList<ListItem_SkillSimpleIcon>(Child("SkillList/Grid"), skills.Count(), [&](auto& icon, int i) {
    icon.Init(skills[i], false);
    icon.OnInvalidate();
  });
  Child<ScrollView>("SkillList")->Reset();
}
void Panel_JobPreview::UpdateBtn() {
  UI::SetUsable(Child("Sprite_ButtonChange"), mCanChangeJob);
  Child<Label>("Sprite_ButtonChange/Label_BtnChange")
      ->SetText(TEXT::LABEL(mCanChangeJob ? "JobPreViewChangeJob" : "JobPreViewChangeError"));
}

void Panel_JobPreview::OnClickChange() {
  auto confirm = UI::GetPanel<Panel_JobChangingConfirm>();
  confirm->NextJobName = JobRow(SelectedJobID).Name();
  confirm->Init(mActor->jobData.GetString("JobName"), mJobInfo.Name());
  confirm->SetVisible(true);
  GuideDoneList.Done();
}

void Panel_JobPreview::OnButtonClose() {
  OnCloseEvent = nullptr;  // another job may be about to take its place
  Close_go();
}
// Leaves OnCloseEvent alone, so that a job clicked on the other panel can follow this one;
// OnButtonClose clears it first.
void Panel_JobPreview::Close_go() {
  // No change can be asked for while the panel slides away.
  Child("Sprite_ButtonChange")->Get<Collider>()->SetEnabled(false);
  Tween::Position(object, 0.25f, kPreviewIn);
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  Start(Close_wait());
}
// The panel is hidden after 0.23 s, just before the 0.25 s slide ends, and OnClose removes the
// rest of the tween. The sheet's figure is already back at 0.15 s.
Routine Panel_JobPreview::Close_wait() {
  Start(CloseViewer_wait());
  co_await Seconds(0.23);
  SetVisible(false);
}
Routine Panel_JobPreview::CloseViewer_wait() {
  co_await Seconds(0.15);
  GiveFigureBack();
}
void Panel_JobPreview::OnClose() {
  engine::Destroy(object->Get<TweenPosition>());
  // Repeats what CloseViewer_wait did, for a panel that is closed without Close_go().
  GiveFigureBack();
}
void Panel_JobPreview::GiveFigureBack() {
  Child("Character")->SetActive(false);
  if (UI::IsPanelVisible<Panel_CharacterInfo>()) UI::GetPanel<Panel_CharacterInfo>()->ShowFigure(true);
}
